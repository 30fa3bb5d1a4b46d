/*
 * Lets the player spend the current heroine's skill points in two steps: plus and minus taps plan
 * levels in her bonds model, and the OK button sends the whole plan in one request. OnAwake sets
 * up the watches and the page's buttons, and OnInitialize then takes the model and fills the
 * scroll list from it. The texts and the page's own buttons follow the model through watches, but
 * the plus and minus buttons depend on UpdateButtonState, which has to run after a change of
 * points or levels. A reset passes through a popup that asks first and answers by a callback.
 */
namespace BRIO.Menu.Portal;

/// <summary>The page on which the points from bonds become skills. Levels are planned first, and then bought together.</summary>
public sealed class PortalSkillPresenter : PortalPresenterBase
{
    private const int RepeatInterval = 4, FirstRepeat = 20;

    private readonly ScrollAssistant<PortalSkillIcon> scroll = new();
    [Authored] private PortalSkillView view;
    [Authored] private PortalSkillIcon skillIcon;
    [Authored] private PortalBondsSkillResetPopup resetPopup;
    /// <summary>
    /// Null until OnInitialize has run, so the watches and UpdateButtonState have to cope with
    /// null.
    /// </summary>
    private PortalBondsModel? bonds;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // The model is part of the watched value, so another heroine's model counts as a change
        // even when both have, say, 5 points.
        this.Watch(() => (bonds, Point: bonds?.CurrentSkillPoint ?? 0), now =>
        {
            view.SetSkillPoint(now.Point);
            UpdateButtonState(now.bonds);
        });
        // On while at least one skill is planned above its bought level: levels 2 and 3 with
        // targets 2 and 4 turn it on, and equal pairs turn it off.
        this.Watch(() => bonds is not null && Array.Exists(bonds.BondsSkillList, static skill => skill.Level < skill.TargetLevel), view.EnableOkButton);
        this.Watch(() => bonds?.IsResetOk() ?? false, view.EnableResetButton);
        view.OkAsObservable.Subscribe(_ => this.Perform(async () =>
        {
            await Current.RequestSkillUpdate();
            // Needed beside the watch, which looks at the model and its points alone: levels that
            // change while the points stand still would leave the minus buttons as they were.
            UpdateButtonState(bonds);
        })).AddTo(this);
        view.CancelAsObservable.Subscribe(static _ => SequenceManager.Instance.ChangePresenter<PortalMainPresenter>()).AddTo(this);
        view.ResetAsObservable.Subscribe(_ => AskForReset()).AddTo(this);
        completedEvent();
    }

    private void AskForReset()
    {
        // The pattern fails for a missing item and for an empty one alike, so both end in the
        // notice.
        if (Model.SkillResetItem is not { IsEmpty: false } item)
            PopupManager.Instance.OpenOKSS("絆スキルをリセットするには\nリセットハンマーが必要です。", null);
        else
            PopupManager.Instance.Open(resetPopup).Init(item, () => this.Perform(async () =>
            {
                await Current.RequestSkillReset();
                PopupManager.Instance.OpenOKSS("スキル割り振りをリセットしました。", null);
            }));
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        var model = bonds = Current.Bonds!;
        // The model belongs to the heroine and not to this page, so it is cleared before the rows
        // read it.
        model.ClearSkill();
        scroll.Init(view.ScrollRect, skillIcon);
        scroll.Load(model.BondsSkillList.Length, (icon, i) =>
        {
            var skill = model.BondsSkillList[i];
            icon.Init(Current.Master.FullName, skill);
            icon.PlusButton.SetRepeat(() => Plan(skill, CommonSeType.Select, isAdd: true), RepeatInterval, FirstRepeat);
            icon.MinusButton.SetRepeat(() => Plan(skill, CommonSeType.Cancel, isAdd: false), RepeatInterval, FirstRepeat);
            // Init leaves the plus and minus buttons alone, so a newly filled row gets their state
            // here.
            UpdateButtonState(model);
        });
        completedEvent();

        // The buttons follow at once, so that a held one stops in time.
        void Plan(PortalBondsSkillModel skill, CommonSeType sound, bool isAdd)
        {
            Sound.CriSoundManager.CommonSeManager?.Play(sound);
            model.AddLevel(skill, isAdd);
            UpdateButtonState(model);
        }
    }

    private void UpdateButtonState(PortalBondsModel? model)
    {
        if (model is null)
            return;
        scroll.ForLoop((icon, i) =>
        {
            var skill = model.BondsSkillList[i];
            // A skill without a CostMaster cannot be raised, whatever the points. Otherwise they
            // must cover the price: for a price of 3, 3 points are enough and 2 are not.
            icon.PlusButton.Interactable = skill.CostMaster is { } cost && model.CurrentSkillPoint >= cost.CostPoint;
            // Only planned levels can be taken back: with Level 2 and TargetLevel 4 the button
            // stays on until the target is 2 again.
            icon.MinusButton.Interactable = skill.Level < skill.TargetLevel;
        });
    }
}

public sealed class PortalSkillView : Component
{
    private const float TapTime = 0.5f;

    [Authored] private Button okButton;
    [Authored] private Button cancelButton;
    [Authored] private Button resetButton;
    [Authored] private Label skillPoint;
    [Authored] private ScrollView scrollRect;

    public ScrollView ScrollRect => scrollRect;
    public Observable<Unit> OkAsObservable => okButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> CancelAsObservable => cancelButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> ResetAsObservable => resetButton.OnClickAsObservableWithTime(TapTime);

    public void SetSkillPoint(int point) => skillPoint.Text = $"{point}";
    public void EnableOkButton(bool isEnabled) => okButton.Interactable = isEnabled;
    public void EnableResetButton(bool isEnabled) => resetButton.Interactable = isEnabled;
}

/// <summary>A bonds skill as it is planned.</summary>
public sealed class PortalSkillIcon : Component
{
    [Authored] private Button plusButton;
    [Authored] private Button minusButton;
    [Authored] private Image attribute;
    [Authored] private SpriteList attributeSpriteList;
    [Authored] private Label skillName;
    [Authored] private Label description;
    [Authored] private Label level;
    [Authored] private Label needPoint;

    public Button PlusButton => plusButton;
    public Button MinusButton => minusButton;

    public void Init(string heroineName, PortalBondsSkillModel model)
    {
        attribute.Sprite = attributeSpriteList.Get(model.Skill.Master.EffectId);
        skillName.Text = model.Skill.Master.Name;
        // Both levels are watched, because the gradient depends on the gap between them and must
        // also change when Level catches up with a target that stands still.
        this.Watch(() => (model.TargetLevel, model.Level), now =>
        {
            level.Text = $"<size=16>LV.</size>{(model.IsLevelMax ? "MAX" : $"{now.TargetLevel}")}";
            level.Gradient = UIManager.Instance.ColorPresetList.GetAddtion(now.Level < now.TargetLevel, ColorPresetType.Main);
            description.Text = model.GetTargetDescription(heroineName);
            needPoint.Text = model.CostMaster is { } cost ? $"{cost.CostPoint}" : "-";
        });
    }
}

/// <summary>Asks before a hammer takes all levels back.</summary>
public sealed class PortalBondsSkillResetPopup : BasePopup
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label message;
    [Authored] private Label beforeQuantity;
    [Authored] private Label afterQuantity;
    [Authored] private Button okButton;

    /// <summary>
    /// Shows what the reset will cost, such as 3 before and 2 after. Nothing is spent here: that is
    /// left to onOk.
    /// </summary>
    public void Init(ItemModel item, Action onOk)
    {
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        message.SetTextFormat(item.Name);
        (beforeQuantity.Text, afterQuantity.Text) = ($"{item.Quantity}", $"{item.Quantity - 1}");
        // Closes first, so that the request and the notice that onOk starts do not meet this popup
        // still open.
        this.OnTap(okButton, () =>
        {
            Close();
            onOk();
        });
    }
}
