namespace BRIO.Menu.Mission;

/// <summary>The missions of all kinds, and what the player gets for them. It lives as long as the popup.</summary>
public sealed class MissionSceneModel
{
    public MissionGroupModel[] MissionGroupList { get; private set; } = [];

    /// <summary>A reward waits.</summary>
    public bool HasClearMission { get; private set; }

    /// <summary>There is something left to do today.</summary>
    public bool HasDailyMission { get; private set; }

    /// <summary>What came of the last rewards.</summary>
    public ItemGetResultModel? ItemGetResult { get; private set; }

    /// <summary>Kinds of which the rewards have brought something new.</summary>
    public ItemType[] AddedItemTypeList { get; private set; } = [];
    public ItemType[] UpdatedItemTypeList { get; private set; } = [];

    /// <summary>An error is told to the player, and nothing else happens.</summary>
    public void RequestIndex(Action onCompleted)
    {
        var command = new Api.Mission();
        command.Play(() =>
        {
            MissionGroupList = Array.ConvertAll(command.ResponseData.mission_group_list, static group => new MissionGroupModel((MissionType)group.type, group.mission_list));
            CheckStatus();
            onCompleted();
        }, static error => PopupManager.Instance.Error(error));
    }

    /// <param name="type">The mission's kind.</param>
    /// <param name="mission">A cleared one.</param>
    /// <param name="onCompleted">Gets what it brought, or nothing if the player can't hold it.</param>
    /// <param name="onError">The lists stay as they were.</param>
    public void RequestGetReward(MissionType type, MissionModel mission, Action<ItemModel[]?> onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.MissionGetReward(mission.Id);
        command.Play(() =>
        {
            var data = command.ResponseData;
            ItemGetResult = ItemGetResultModel.Create(data.item_get_result);
            if (data.get_mission_id == 0)
            {
                onCompleted(null);
                return;
            }
            if (Find(type) is { } group)
            {
                group.SetGetReward(mission, data, ItemGetResult);
                NoteEndOfDay(group);
            }
            TakeOver(data.present_count, data.app_notification);
            onCompleted(ItemModel.Create(data.get_item_list));
        }, onError);
    }

    /// <param name="onCompleted">Gets what they brought, or nothing, and whether all have been given.</param>
    /// <param name="onError">The lists stay as they were.</param>
    public void RequestGetRewardAll(Action<ItemModel[]?, bool> onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.MissionGetRewardAll();
        command.Play(() =>
        {
            var data = command.ResponseData;
            if (data.mission_group_list.Length == 0)
            {
                onCompleted(null, false);
                return;
            }
            ItemGetResult = ItemGetResultModel.Create(data.item_get_result);
            var isAll = true;
            foreach (var changed in data.mission_group_list)
                if (Find((MissionType)changed.type) is { } group)
                {
                    isAll &= group.SetGetRewardAllResult(changed, ItemGetResult);
                    NoteEndOfDay(group);
                }
            TakeOver(data.present_count, data.app_notification);
            onCompleted(ItemModel.Create(data.get_item_list), isAll);
        }, onError);
    }

    public void CheckStatus()
    {
        HasClearMission = Array.Exists(MissionGroupList, static group => group.GettableRewardCount > 0);
        HasDailyMission = Find(MissionType.Daily) is { } daily && Array.Exists(daily.MissionList, static mission => !mission.IsClear);
    }

    public MissionGroupModel? Find(MissionType type) => Array.Find(MissionGroupList, group => group.Type == type);

    private static void NoteEndOfDay(MissionGroupModel group)
    {
        if (group is { Type: MissionType.Daily, MissionList.Length: 0 })
            UserModelManager.Instance.DailyMissionCompleteTime = TimeManager.Instance.GetCurrentTime();
    }

    private void TakeOver(int presentCount, Api.Common.AppNotificationData notifications)
    {
        CheckStatus();
        UserModelManager.Instance.SetPresentCount(presentCount);
        AppNotificationModel.Add(notifications);
        AddedItemTypeList = [.. AddedItemTypeList.Union(ItemGetResult?.AddedItemTypeList ?? [])];
        UpdatedItemTypeList = [.. UpdatedItemTypeList.Union(ItemGetResult?.UpdatedItemTypeList ?? [])];
    }
}
