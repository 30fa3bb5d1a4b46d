/*
 * Lets the player put an owned record into the slot selected in HousingMusicSceneModel, or take it
 * out again. The presenter hands the owned records to the wheel controller, which makes a row of
 * each, and passes the record on which the wheel rests to the view. A row watches its music and
 * the slot to keep its buttons right, and glides to the position that the controller gives it. The
 * records must be loaded before Init, which reads them once.
 */
using BRIO.Menu.Home;
using BRIO.Sound;

namespace BRIO.Menu.Housing;

/// <summary>Chooses the record for a slot.</summary>
public sealed class HousingMusicSelectPresenter : PresenterBase
{
    [Authored] private HousingMusicSelectView view;
    [Authored] private HousingMusicSelectUIController uiController;

    public void Init()
    {
        var records = HousingMusicSceneModel.Instance.OwnedMusicList;
        view.Init();
        uiController.Init(records);
        // The index is -1 while the wheel turns, and then the view is left alone. It fits records
        // because the controller makes its rows from this same array, in the same order.
        this.Watch(() => uiController.CurrentSelectedIndex, index =>
        {
            if (index >= 0)
                view.SetView(records[index]);
        });
    }
}

/// <summary>The sleeve of the chosen record, large.</summary>
public sealed class HousingMusicSelectView : Component
{
    private readonly SerialDisposable pending = new();
    [Authored] private Image coverIllustImage;

    /// <summary>Seconds until a sleeve is shown, so that turning the wheel loads only the last one.</summary>
    [Authored] private float showDelay = 0.75f;
    [Authored] private float fadeDuration = 0.5f;

    public void Init() => coverIllustImage.Color = Color.White.WithAlpha(0);

    public void SetView(HomeMusicModel model)
    {
        coverIllustImage.StopTweens();
        coverIllustImage.FadeTo(0, fadeDuration / 4);
        // Assigning pending disposes of the timer before it, which cancels a record that was
        // passed over within showDelay. Clearing first leaves no old sleeve behind when the new
        // record has no Master.
        pending.Disposable = this.After(showDelay, () =>
        {
            coverIllustImage.Clear();
            if (model.Master is { } master)
                coverIllustImage.Show(master.ResourceCmd);
        });
    }
}

/// <summary>A record on the wheel. The chosen one shows what can be done with it.</summary>
public sealed class HousingMusicSelectListItem : Component
{
    private const float StopTime = 0.25f;

    [Authored] private Animator animator;
    [Authored] private Label titleText;
    [Authored] private Label selectedTitleText;
    [Authored] private Label descriptionText;

    /// <summary>Marks the record that is in the slot.</summary>
    [Authored] private SceneObject selectedGroupObj;
    [Authored] private Button baseButton;
    [Authored] private Button purchaseButton;
    [Authored] private Button playButton;
    [Authored] private Button stopButton;
    [Authored] private Button setButton;
    [Authored] private Button unsetButton;

    private HomeMusicModel music = null!;
    private System.Numerics.Vector2 followPos;
    private bool isTempFocused;

    /// <summary>The wheel rests on it.</summary>
    public bool IsFocused { get; set; }

    private static HomeMusicModel Slot => HousingMusicSceneModel.Instance.SelectedSlotMusic;

    public void Init(HomeMusicModel musicInfoModel, float lerpRate, Action onBaseClicked)
    {
        music = musicInfoModel;
        Place.Offset = new(0, 1500);
        titleText.Text = selectedTitleText.Text = music.Master?.Title ?? "";
        descriptionText.Text = music.Master?.Description ?? "";
        purchaseButton.Object.Active = music.IsPurchasable;

        this.Watch(() => IsFocused, ShowFocus);
        this.Watch(() => music.IsPlaying, isPlaying => (playButton.Object.Active, stopButton.Object.Active) = (!isPlaying, isPlaying));
        // The mark can move in two ways, so both are watched: another slot is selected, or the
        // same slot gets another record.
        this.Watch(static () => (HousingMusicSceneModel.Instance.SelectedSlotIndex, Slot.Id), _ => ShowSlot(Slot.Id == music.Id));
        // Each frame covers the share lerpRate of the way that is left: with 0.2, a row 100 away
        // is 80 away, then 64. Within a distance of 1 it stays where it is.
        this.EachUpdate().Subscribe(_ =>
        {
            if (System.Numerics.Vector2.Distance(Place.Offset, followPos) > 1)
                Place.Offset = System.Numerics.Vector2.Lerp(Place.Offset, followPos, lerpRate);
        }).AddTo(this);

        this.OnTap(baseButton, onBaseClicked);
        this.OnTap(playButton, music.Play);
        this.OnTap(stopButton, static () => CriSoundManager.BgmManager.Stop(StopTime));
        this.OnTap(setButton, () => Ask("楽曲設定", "この楽曲を設定しますか？", music.Id));
        this.OnTap(unsetButton, () => Ask("楽曲解除", "この楽曲を解除しますか？", 0));
        this.OnTap(purchaseButton, () => Run.Platform.Browse(music.ExternalLocation));
    }

    public void SetFollowPos(System.Numerics.Vector2 followPos) => this.followPos = followPos;

    /// <summary>For a record that passes the middle while the wheel turns.</summary>
    public void PlayTempFocusAnimation() => SetTempFocus(true, "InToFocusArea");
    public void PlayTempUnfocusAnimation() => SetTempFocus(false, "OutOfFocusArea");

    /// <summary>
    /// Arrange in the controller calls this for the rows whenever the turning wheel moves, so a
    /// state is played only on a change. Otherwise the animation would start over with each move.
    /// </summary>
    private void SetTempFocus(bool isIn, string state)
    {
        if (isTempFocused == isIn)
            return;
        isTempFocused = isIn;
        animator.Play(state, 1);
    }

    private void ShowFocus(bool isFocused)
    {
        // All appear closed.
        if (!animator.Object.ActiveInScene)
            return;
        animator.Play(isFocused ? "Focused" : "Unfocused", 0);
        if (!isFocused)
            return;
        // Resting sets the row to idle and forgets the temporary focus, so that the next turn
        // plays InToFocusArea again if the row is still in the middle.
        animator.Play("FocusAreaIdle", 1);
        isTempFocused = false;
    }

    private void ShowSlot(bool isThere) =>
        (setButton.Object.Active, unsetButton.Object.Active, selectedGroupObj.Active) = (!isThere, isThere, isThere);

    /// <summary>
    /// Slot is looked up after the yes, not when the question opens. An id of 0 takes the record
    /// out. Back waits for the request, so it is not reached if that throws.
    /// </summary>
    private void Ask(string title, string question, int id) => PopupManager.Instance.OpenYesNo(title, question, () => this.Perform(async () =>
    {
        await Slot.RequestUpdate(id);
        SequenceManager.Instance.Back();
    }), null, false);
}
