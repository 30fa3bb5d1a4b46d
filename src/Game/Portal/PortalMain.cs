/*
 * Shows a heroine's level, points and badges, and leads from her room to the other screens and
 * popups. The view offers each button as a stream of taps without knowing where it leads; the
 * presenter subscribes to them in OnAwake and chooses the screen or popup. OnInitialize then takes
 * the bonds of the current heroine, and the watch set up earlier draws them and redraws them
 * whenever they change.
 */
namespace BRIO.Menu.Portal;

/// <summary>A heroine's room, with the ways to all that can be done there.</summary>
public sealed class PortalMainPresenter : PortalPresenterBase
{
    [Authored] private PortalMainView view;
    [Authored] private PortalBondsRewardPopup bondsRewardPopup;
    [Authored] private PortalBondsBonusPopup bondsBonusPopup;
    [Authored] private PortalBondsRankingPopup bondsRankingPopup;
    /// <summary>
    /// Null until OnInitialize has run, which is why the watch checks it before drawing.
    /// </summary>
    private PortalBondsModel? bonds;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // Watches the object as well as its points. Going from one heroine with 500 points to
        // another with 500 still redraws, and so does a gift that raises the total of the same
        // object.
        this.Watch(() => (bonds, bonds?.TotalExp), _ =>
        {
            if (bonds is not null)
                view.SetExp(bonds);
        });
        // No heroine means no badge. The flag falls when PortalHeroineModel has fetched the list,
        // and the badge follows without a call from the screen that fetched it.
        this.Watch(() => Model.CurrentHeroine?.HasNewCostume ?? false, view.SetCostumeBadge);
        this.Watch(() => Model.CurrentHeroine?.HasNewVoice ?? false, view.SetVoiceBadge);
        this.Watch(() => Model.HasNewBackground, view.SetBackgroundBadge);

        Go<PortalGiftPresenter>(view.GiftAsObservable);
        Go<PortalCostumePresenter>(view.CostumeAsObservable);
        Go<PortalCostumePreviewPresenter>(view.PreviewAsObservable);
        Go<PortalVoicePresenter>(view.VoiceAsObservable);
        Go<PortalBackgroundPresenter>(view.BackgroundButtonClickedAsObservable);
        Go<PortalHistoryPresenter>(view.HistoryAsObservable);
        view.BondsSkillAsObservable.Subscribe(_ =>
        {
            // This way does not use Go, because ClearSkill has to run on the bonds before the
            // skill screen opens.
            Current.Bonds!.ClearSkill();
            SequenceManager.Instance.ChangePresenter<PortalSkillPresenter>();
        }).AddTo(this);
        // Current is read at the tap and not when subscribing, so the popup gets the heroine whose
        // room is open by then.
        view.BondsRewardAsObservable.Subscribe(_ => PopupManager.Instance.Open(bondsRewardPopup).Init(Current)).AddTo(this);
        view.BondsBonusAsObservable.Subscribe(_ => PopupManager.Instance.Open(bondsBonusPopup).Init(Current)).AddTo(this);
        view.BondsRankingAsObservable.Subscribe(_ => this.Perform(() => PortalBondsRankingPopup.Show(bondsRankingPopup, Current))).AddTo(this);
        completedEvent();
    }

    /// <summary>
    /// Each way lasts as long as this component, so it is set up once in OnAwake and not on every
    /// entry.
    /// </summary>
    private void Go<T>(Observable<Unit> taps) where T : PresenterBase => taps.Subscribe(static _ => SequenceManager.Instance.ChangePresenter<T>()).AddTo(this);

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        // Setting the field is enough to refresh the level and points: the watch sees the new
        // object and calls SetExp. The name has no watch and is set directly.
        bonds = Current.Bonds;
        view.SetHeroineName(Current.Master);
        completedEvent();
    }
}

public sealed class PortalMainView : Component
{
    private const float TapTime = 0.5f;

    [Authored] private Label heroineName;
    [Authored] private Image namePlate;
    [Authored] private Label bondsLevel;
    [Authored] private Label totalExp;
    [Authored] private Label nextExp;
    [Authored] private Image expGauge;
    [Authored] private BadgeIcon costumeBadge;
    [Authored] private BadgeIcon voiceBadge;
    [Authored] private BadgeIcon backgroundBadge;
    [Authored] private Button giftButton;
    [Authored] private Button costumeButton;
    [Authored] private Button historyButton;
    [Authored] private Button voiceButton;
    [Authored] private Button backgroundButton;
    [Authored] private Button previewButton;
    [Authored] private Button bondsRewardButton;
    [Authored] private Button bondsSkillButton;
    [Authored] private Button bondsBonusButton;
    [Authored] private Button bondsRankingButton;

    /// <summary>
    /// These properties make a new stream each time they are read; the presenter reads each once.
    /// </summary>
    public Observable<Unit> GiftAsObservable => giftButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> CostumeAsObservable => costumeButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> HistoryAsObservable => historyButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> VoiceAsObservable => voiceButton.OnClickAsObservableWithTime(TapTime);
    /// <summary>
    /// Measured in frames, unlike its neighbours: 30 frames are 0.5 seconds at 60 frames a second,
    /// but a full second at 30.
    /// </summary>
    public Observable<Unit> BackgroundButtonClickedAsObservable => backgroundButton.OnClickAsObservableWithFrame(30);
    public Observable<Unit> PreviewAsObservable => previewButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> BondsRewardAsObservable => bondsRewardButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> BondsSkillAsObservable => bondsSkillButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> BondsRankingAsObservable => bondsRankingButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> BondsBonusAsObservable => bondsBonusButton.OnClickAsObservableWithTime(TapTime);

    public void SetCostumeBadge(bool show) => costumeBadge.SetBadge(show);
    public void SetVoiceBadge(bool show) => voiceBadge.SetBadge(show);
    public void SetBackgroundBadge(bool show) => backgroundBadge.SetBadge(show);

    public void SetHeroineName(HeroineMasterModel master)
    {
        (heroineName.Text, heroineName.Color) = (master.FullName, master.FontColor);
        namePlate.Color = master.ImageColor;
    }

    public void SetExp(PortalBondsModel bonds)
    {
        bondsLevel.Text = $"<size=36>LV.</size>{bonds.Level}";
        totalExp.Text = $"{bonds.TotalExp:#,0}";
        // Called without a gift, this gives what is missing now; the gift popup passes its
        // selection to see what would be missing afterwards.
        nextExp.Text = $"あと {bonds.GetNextExp():#,0}";
        // The top level has no next one, so the gauge is filled without asking for a rate.
        expGauge.FillAmount = bonds.IsLevelMax ? 1 : bonds.GetNextExpRate();
    }
}
