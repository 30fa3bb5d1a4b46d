/*
 * Lets the player spend the event's coins on draws from numbered boxes. EventGacha first requests
 * the boxes and loads the sounds, and EventGachaPresenter then shows what EventModel.Instance
 * holds, the state that the popups share too. A draw runs from Draw through the confirm popup,
 * which sends the request, to ShowResult, which picks one of two result popups. Retry leads back
 * to Draw, and closing the result offers the next box if this one is empty.
 */
using BRIO.Sound;

namespace BRIO.Menu.Event;

/// <summary>Where the event's coins are drawn for what its boxes hold.</summary>
public sealed class EventGacha : Screen<Destination>
{
    private static EventModel Model => EventModel.Instance;

    protected override int MusicId => EventModel.Instance.BgmId;

    protected override async Task Prepare(Destination to)
    {
        // The index lives in the shared model and would otherwise carry over from an earlier
        // visit.
        Model.ResetSelectedEventGachaCountIndex();
        await EventEnd.AtDoor(Model.RequestGacha());
        await ScreenStep.Await(this, CriSoundManager.Instance.CreateSceneSoundManager<EventGachaSceneSoundManager>(this).Load);
    }
}

/// <summary>
/// Holds the one cue sheet for the draws. Icons reach it through the static PlayOpen, so they need
/// no reference to the screen.
/// </summary>
public sealed class EventGachaSceneSoundManager : SceneSoundManagerBase
{
    private readonly CueSheetCommand effects = new(CueSheetType.LessonSe);

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(1, 1, bgmManager, userSaveData);

    public void Load(Action completedEvent) => Load(effects, completedEvent);

    /// <summary>Something comes out of the box.</summary>
    public static void PlayOpen()
    {
        var sound = CriSoundManager.Find<EventGachaSceneSoundManager>();
        // Without a living sound manager the box opens silently instead of failing.
        if (sound.Exists())
            sound.PlaySe(sound.effects, "lesson_004");
    }
}

public sealed class EventGachaPresenter : PresenterBase
{
    /// <summary>
    /// The largest result that is animated: 10 items still open one by one, 11 go to the list.
    /// </summary>
    private const int MostAnimated = 10;

    [Authored] private Image bgImage;
    [Authored] private EventConsumeItem scoutCoinItem;
    [Authored] private Label eventPeriodText;
    [Authored] private Label boxNumberText;
    [Authored] private Label boxCountText;
    [Authored] private Button boxDetailAllButton;
    [Authored] private Button boxDetailButton;
    [Authored] private Button gachaPlayButton;
    [Authored] private Label gachaOneConsumeText;
    [Authored] private Button gachaPlayNButton;
    [Authored] private Label gachaPlayNText;
    [Authored] private Label gachaTenConsumeText;
    [Authored] private EventGachaConfirmPopup confirmPopup;
    [Authored] private EventGachaDetailPopup detailPopup;
    [Authored] private EventGachaDetailAllPopup detailAllPopup;
    [Authored] private EventGachaAnimPopup animPopup;
    [Authored] private EventGachaListResultPopup listResultPopup;

    private static EventModel Model => EventModel.Instance;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        this.OnTap(boxDetailAllButton, () => PopupManager.Instance.Open(detailAllPopup).Init());
        this.OnTap(boxDetailButton, () => PopupManager.Instance.Open(detailPopup).Init());
        this.OnTap(gachaPlayButton, () => Draw(isGachaCountOne: true));
        this.OnTap(gachaPlayNButton, () => Draw(isGachaCountOne: false));
        bgImage.Show(Model.GachaBgResourceCmd!);
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        scoutCoinItem.Init(Model.ScoutCoin!, 1);
        gachaOneConsumeText.Text = $"{Model.GachaConsumeQuantity}";
        eventPeriodText.Text = TimeManager.Instance.GetLongEndTimeString(Model.EventInfo!.CloseAt);
        // Watches the box number and the items left together, because a draw changes the second
        // and a reset can change both.
        this.Watch(static () => (Model.CurrentBoxId, Model.CurrentGachaInfo?.CurrentTotalItemQuantity ?? 0), box =>
        {
            boxNumberText.Text = $"{box.CurrentBoxId}箱目";
            boxCountText.Text = $"{box.Item2}<size=30>/{Model.CurrentGachaInfo?.TotalMaxItemQuantity}</size>";
        });
        // The tuple only serves to notice a change in coins, items left or chosen number.
        // SetGachaPlayButtons reads the model itself, so the value is dropped.
        this.Watch(static () => (Model.ScoutCoin!.Quantity, Model.CurrentGachaInfo?.CurrentTotalItemQuantity ?? 0, Model.SelectedEventGachaCountIndex),
            _ => SetGachaPlayButtons());
        completedEvent();
    }

    protected override void OnStart() => EventEnd.Guard(this);

    private void SetGachaPlayButtons()
    {
        // Never below 2, as one draw has its own button. With a maximum of 1 and a price of 5 the
        // texts say 2 draws for 10 coins, but the last line of this method hides the button in
        // such cases.
        var count = Math.Max(2, Model.MaxEventGachaCount);
        gachaPlayButton.Interactable = Model.HasEnoughGachaCoin;
        gachaPlayNText.Text = $"<size=30>{count}回\n</size><size=40>抽選</size>";
        gachaTenConsumeText.Text = $"{count * Model.GachaConsumeQuantity:#,0}";
        // Also true while there is no box. With one item left several draws make no sense, so the
        // button goes away; with two left it stays if the coins pay for two.
        var isLast = Model.CurrentGachaInfo is not { CurrentTotalItemQuantity: > 1 };
        gachaPlayNButton.Object.Active = !isLast && Model.ScoutCoin!.Quantity >= 2 * Model.GachaConsumeQuantity;
    }

    /// <summary>An empty box gives way to the next first.</summary>
    private void Draw(bool isGachaCountOne)
    {
        // Retry comes through here too, so a retry after the last item asks for the next box and
        // does not open the confirm popup.
        if (Model.CurrentGachaInfo is { IsBoxItemCompleted: true })
            EventGachaDetailPopup.ConfirmReset(null);
        else
            PopupManager.Instance.Open(confirmPopup).Init(isGachaCountOne, () => ShowResult(isGachaCountOne));
    }

    private void ShowResult(bool isGachaCountOne)
    {
        // Runs once the confirm popup has sent its request and all popups are closed, so the model
        // holds the new items by then.
        if (Model.GetGachaItemList.Length <= MostAnimated)
            PopupManager.Instance.Open(animPopup).Init(() => Draw(isGachaCountOne), OnClosed);
        else
        {
            // The list shows everything at once, so notices may come now. The animated popup
            // presents them itself after its last icon, so as not to give the result away.
            AppNotificationModel.Present();
            PopupManager.Instance.Open(listResultPopup).Init(Model.StackedGetGachaItemList, "抽選で手に入れたアイテムになります。", () => Draw(isGachaCountOne), OnClosed);
        }

        static void OnClosed()
        {
            // Only for closing without a retry, as Draw makes the same check for a retry.
            if (Model.CurrentGachaInfo is { IsBoxItemCompleted: true })
                EventGachaDetailPopup.ConfirmReset(null);
        }
    }
}
