/*
 * Shows one mission in two forms: a row of a list, and a panel with its details. Init copies most
 * values out of a MissionModel once, so it has to run again to show another mission or new data;
 * the row alone goes on following IsClear. Neither form takes a reward or follows a link itself.
 * They offer their clicks as observables, and MissionPage subscribes to these and does the work.
 */
namespace BRIO.Menu.Mission;

/// <summary>A mission in the list.</summary>
public class MissionIcon : Component
{
    /// <summary>
    /// Holds the watch of the mission now shown. A new value disposes the one before, so a row that
    /// gets a second Init stops following its first mission.
    /// </summary>
    private readonly SerialDisposable watching = new();

    [Authored] private ItemIcon itemIcon;
    [Authored] private Label missionName;
    [Authored] private Label rewardName;
    [Authored] private Button selectButton;
    [Authored] private Button getButton;
    [Authored] private SceneObject selectObject;
    [Authored] private Label progressText;

    /// <summary>
    /// Null until Init. The page compares it by reference with its selected mission to mark the
    /// row.
    /// </summary>
    public MissionModel? Mission { get; private set; }
    public bool IsSelect { set => selectObject.Active = value; }
    public Observable<Unit> SelectAsObservable => selectButton.Clicks.AsUnitObservable();
    public Observable<Unit> GetRewardAsObservable => getButton.OnClickAsObservableWithTime(0.5f);

    public virtual void Init(MissionModel model)
    {
        Mission = model;
        itemIcon.Init(model.RewardItem, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        missionName.Text = model.Name;
        rewardName.Text = $"{model.RewardItem.Name}×{model.RewardItem.Quantity}";
        progressText.Text = $"{model.Progress}/{model.ProgressMax}";
        // Where the reward can be taken nobody needs to know how far it is.
        watching.AddTo(this);
        // One of the two shows at a time: at 3/5 the progress text, at 5/5 the button.
        watching.Disposable = this.Watch(() => model.IsClear, isClear => (getButton.Object.Active, progressText.Object.Active) = (isClear, !isClear));
    }
}

/// <summary>A mission of an event, with its logo.</summary>
public sealed class EventMissionIcon : MissionIcon
{
    [Authored] private Image eventLogo;

    public override void Init(MissionModel model)
    {
        base.Init(model);
        // The property makes a new command at each read, so it is read once here and handed on.
        eventLogo.Show(model.EventLogoResourceCmd);
    }
}

/// <summary>The details of a mission.</summary>
public sealed class MissionDetail : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label description;
    [Authored] private Label rewardName;
    [Authored] private Button getButton;
    [Authored] private Button tryButton;
    [Authored] private Label progressText;
    [Authored] private Image gauge;
    [Authored] private SceneObject clearObject;
    [Authored] private SceneObject? degreeRoot;
    [Authored] private SceneObject linkLockObject;

    public Observable<Unit> GetRewardAsObservable => getButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> TryAsObservable => tryButton.OnClickAsObservableWithTime(0.5f);

    public void Init(MissionModel model)
    {
        description.Text = model.Description;
        (gauge.FillAmount, progressText.Text) = (model.ProgressRate, model.ProgressText);
        itemIcon.Init(model.RewardItem, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        rewardName.Text = $"{model.RewardItem.Name}\n×{model.RewardItem.Quantity}";
        clearObject.Active = model.IsClear;
        // A cleared mission whose reward was already given shows neither button, for the next line
        // asks for one that isn't cleared.
        getButton.Object.Active = model.IsClear && !model.IsGetReward;
        tryButton.Object.Active = !model.IsClear && model.Link.HasLink;
        linkLockObject.Active = !model.Link.IsUnlock;
        // The degree mark is optional in the layout.
        if (degreeRoot.Exists())
            degreeRoot.Active = model.HasDegree;
    }
}
