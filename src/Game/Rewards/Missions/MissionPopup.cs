/*
 * Loads all missions, opens the popup and gives each tab its group and page. Show waits for
 * RequestIndex before it opens anything, so Init can look up its groups at once. The tabs share
 * one MissionSceneModel, and badges, notices and the closing report follow its state. Pages are
 * filled when their tab is selected, not all at the start.
 */
namespace BRIO.Menu.Mission;

/// <summary>All missions but those for beginners, a tab for each kind.</summary>
public sealed class MissionPopup : BasePopup
{
    private const string TemplateName = "Mission/MissionPopup";

    public sealed class TabInfo
    {
        public MissionType Type = MissionType.Daily;
        public BadgeIcon? Badge;
    }

    [Authored] private TabManager tabManager;
    /// <summary>
    /// In the order of the tabs: a tab's index also picks its group.
    /// </summary>
    [Authored] private TabInfo[] tabInfoList = [];
    [Authored] private Button historyButton;
    [Authored] private MissionHistoryPopup historyPopup;
    /// <summary>
    /// Set at each tab selection, the first included; the history button reads it.
    /// </summary>
    private MissionGroupModel currentGroup = null!;

    /// <summary>Opens it on a kind of missions, once they are there.</summary>
    /// <param name="type">The kind of missions that shows first.</param>
    /// <param name="closed">Hears what is left of them.</param>
    public static void Show(MissionType type, Action<MissionModel[]>? closed = null) => PopupManager.Instance.Perform(async () =>
    {
        var model = new MissionSceneModel();
        await model.RequestIndex();
        OpenFromAssetBundle<MissionPopup>(TemplateName, popup =>
        {
            popup.Init(type, model);
            // Reads the list at closing time, so rewards taken meanwhile are no longer in it.
            popup.AddCloseEvent(_ => closed?.Invoke(model.Find(type)?.MissionList ?? []));
        });
    });

    public void Init(MissionType type, MissionSceneModel model)
    {
        AddCloseEvent(_ =>
        {
            // Stays silent if no reward brought a new or updated kind of item.
            if (model.AddedItemTypeList.Length + model.UpdatedItemTypeList.Length > 0)
                UserModelManager.Instance.OnItemUpdated?.Invoke(model.AddedItemTypeList, model.UpdatedItemTypeList);
        });
        // Without its kind a tab is empty.
        var groups = Array.ConvertAll(tabInfoList, tab => model.Find(tab.Type) ?? new MissionGroupModel(tab.Type, []));
        // A kind without a tab gives -1 from FindIndex, which Max turns into the first tab.
        tabManager.OnStart<MissionPage>(Math.Max(0, Array.FindIndex(tabInfoList, tab => tab.Type == type)), (tab, page, change) =>
        {
            currentGroup = groups[tab];
            // A page whose group has changed since its Init counts as not initialized and is
            // filled again.
            if (!page!.IsInitialized)
                page.Init(model, currentGroup, link => link.DoLink(() => Close()));
            change();
        }, isCallFirstSelect: true);
        foreach (var (tab, group) in tabInfoList.Zip(groups))
            if (tab.Badge.Exists())
                this.Watch(() => group.GettableRewardCount, tab.Badge.SetBadgeNum);
        this.Once(() => !model.HasClearMission, static () => NoticeModel.Instance.Remove(NoticeId.MissionReword));
        this.Once(() => !model.HasDailyMission, static () => NoticeModel.Instance.Remove(NoticeId.Mission));
        this.OnTap(historyButton, async () =>
        {
            // Kept in a local, for the tab may change while the request runs, and title and
            // entries must be of one kind.
            var group = currentGroup;
            var history = await group.RequestHistory();
            PopupManager.Instance.Open(historyPopup).Init(group.Type, history);
        });
    }
}
