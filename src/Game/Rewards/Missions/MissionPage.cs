/*
 * Runs one tab of missions: a list of rows, the details of the selected one, and the buttons that
 * take rewards. A selection only sets the mission field; a watch on that field calls
 * UpdateSelection, which fills the details and marks the row. Rewards are requested through the
 * scene model, which changes the groups, then a popup reports the result and its completion
 * rebuilds the list. A change of the group's Version clears IsInitialized, which tells
 * MissionPopup to call Init again when the tab is next selected.
 */
namespace BRIO.Menu.Mission;

/// <summary>The missions of one kind: a list, and what there is to know about the one that is selected.</summary>
public class MissionPage : Component
{
    private const int RowsOfAPage = 12;

    private readonly ScrollAssistant<MissionIcon> list = new();
    /// <summary>
    /// Everything that Init binds to its models, so that the next Init can drop it in one go.
    /// </summary>
    private readonly CompositeDisposable subscriptions = [];

    [Authored] private Button allRecieveButton;
    [Authored] private ScrollView scrollRect;
    [Authored] private MissionIcon iconPrefab;
    [Authored] private SceneObject noMissionObject;
    [Authored] private SceneObject detailRoot;
    [Authored] private MissionDetail detail;
    [Authored] private Label? limitText;
    [Authored] private ItemGetPopupController itemGetPopupController;
    /// <summary>
    /// The selected mission, or null while the list is empty.
    /// </summary>
    private MissionModel? mission;

    /// <summary>Whether it shows its missions as they are.</summary>
    public bool IsInitialized { get; private set; }

    public void Init(MissionSceneModel sceneModel, MissionGroupModel groupModel, Action<LinkModel> onLink)
    {
        IsInitialized = true;
        // Init can run more than once on a page. Without this the old handlers would stay, and one
        // click would send two requests. Clear, unlike Dispose, leaves the collection usable.
        subscriptions.Clear();
        subscriptions.AddTo(this);
        subscriptions.Add(allRecieveButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => this.Perform(async () =>
        {
            var (items, isAll) = await sceneModel.RequestGetRewardAll();
            // The list is rebuilt when the popup completes, not as soon as the answer is there.
            ShoeRecievePopup(items, isWarning: !isAll, () => UpdateList(sceneModel, groupModel));
        })));
        // The field is read at the click, so this is the mission selected then. With no mission
        // detailRoot is hidden, and the button with it.
        subscriptions.Add(detail.GetRewardAsObservable.Subscribe(_ => RecieveReward(sceneModel, groupModel, mission!)));
        subscriptions.Add(detail.TryAsObservable.Subscribe(_ => onLink(mission!.Link)));
        UpdateList(sceneModel, groupModel);
        // Rewards of all kinds can be taken on any page.
        subscriptions.Add(this.Watch(() => sceneModel.HasClearMission, isAny => allRecieveButton.Interactable = isAny));
        subscriptions.Add(this.Watch(() => mission, selected =>
        {
            if (selected is not null)
                UpdateSelection(groupModel, selected);
        }));
        // Taking all rewards can change groups of other tabs too. Their pages notice it here and
        // are filled anew when selected.
        var version = groupModel.Version;
        subscriptions.Add(this.Once(() => groupModel.Version != version, () => IsInitialized = false));
    }

    public void UpdateList(MissionSceneModel sceneModel, MissionGroupModel groupModel)
    {
        var missions = groupModel.MissionList;
        var isAny = missions.Length > 0;
        (noMissionObject.Active, detailRoot.Active, scrollRect.Object.Active) = (!isAny, isAny, isAny);
        // The group sorts cleared missions first, then by Id, so a reward that waits is selected
        // before an unfinished mission.
        mission = missions.FirstOrDefault();
        // Nothing is loaded for an empty list; the rows of before stay in the scroll view, which
        // is now hidden.
        if (!isAny)
        {
            SetLimit("");
            return;
        }
        list.Init(scrollRect, iconPrefab);
        list.Load(missions.Length, RowsOfAPage, (row, i) =>
        {
            var own = missions[i];
            row.Init(own);
            // Marks the row as it is built; later changes of the selection reach it through
            // UpdateSelection.
            row.IsSelect = own == mission;
            // Tied to the row, so the subscription ends with it.
            row.SelectAsObservable.Subscribe(_ => mission = own).AddTo(row);
            row.GetRewardAsObservable.Subscribe(_ => RecieveReward(sceneModel, groupModel, own)).AddTo(row);
        });
    }

    /// <summary>
    /// The parameter hides the field of the same name; the watch passes the field's new value in.
    /// </summary>
    public virtual void UpdateSelection(MissionGroupModel model, MissionModel mission)
    {
        detail.Init(mission);
        list.ForLoop((row, _) => row.IsSelect = row.Mission == mission);
        // A LimitAt of 0 gives an empty text. Otherwise an event counts down to its end, and any
        // other kind to its renewal.
        SetLimit(!mission.HasLimit ? "" : (model.Type == MissionType.Event ? "終了まで" : "更新まで")
            + $" あと<size=28>{TimeManager.Instance.GetTimeToTargetTimeString(mission.LimitAt, TimeStringType.Days, TimeStringType.Minutes, "{0}{1}")}</size>");
    }

    private void SetLimit(string text)
    {
        // Pages without this label skip the text.
        if (limitText.Exists())
            limitText.Text = text;
    }

    /// <summary>
    /// An empty answer means that nothing was given, and the popup then says so.
    /// </summary>
    private void RecieveReward(MissionSceneModel sceneModel, MissionGroupModel groupModel, MissionModel mission) => this.Perform(async () =>
        ShoeRecievePopup(await sceneModel.RequestGetReward(groupModel.Type, mission), isWarning: false, () => UpdateList(sceneModel, groupModel)));

    /// <summary>Tells what the player got, or that there was no room for anything.</summary>
    public void ShoeRecievePopup(ItemModel[] getRewardList, bool isWarning, Action onCompleted)
    {
        // The warning matters only if something was given: with three rewards waiting and two
        // received, the two are listed with the warning. With none, the other popup opens whatever
        // isWarning says.
        if (getRewardList.Length > 0)
            itemGetPopupController.Open(getRewardList, "報酬として以下のアイテムを\n直接付与しました。",
                isWarning ? "所持上限に達するため一部報酬を受け取ることが出来ませんでした。" : "", onCompleted);
        else
            PopupManager.Instance.OpenOKSS("所持上限に達するため\n報酬を受け取ることが出来ませんでした。", onCompleted);
    }
}

/// <summary>Missions of events: each shows its event's banner, and when it ends.</summary>
public sealed class EventMissionPage : MissionPage
{
    private readonly SerialDisposable loading = new();

    [Authored] private Label limit;
    [Authored] private Image banner;
    private BannerModel? shown;

    public override void UpdateSelection(MissionGroupModel model, MissionModel mission)
    {
        base.UpdateSelection(model, mission);
        limit.Text = mission.HasLimit ? TimeManager.Instance.GetLongEndTimeString(mission.LimitAt) : "";
        // The earlier load is let go before its banner is released and the next one starts.
        loading.Disposable = null;
        shown?.Release();
        shown = mission.DetailEventBanner;
        // Hidden until the new picture is there, so the last event's banner doesn't stand beside
        // this mission.
        banner.Enabled = false;
        loading.Disposable = shown?.LoadBanner(picture =>
        {
            // The load may end after the image is gone. A null picture leaves the banner hidden.
            if (banner.Exists())
                (banner.Sprite, banner.Enabled) = (picture, picture is not null);
        });
    }

    protected override void Destroyed()
    {
        loading.Dispose();
        shown?.Release();
        base.Destroyed();
    }
}
