namespace BRIO.Menu.Mission;

/// <summary>The missions of all kinds, and what the player gets for them. It lives as long as the popup.</summary>
public sealed class MissionSceneModel
{
    public MissionGroupModel[] MissionGroupList { get; private set; } = [];

    /// <summary>A reward waits.</summary>
    public bool HasClearMission { get; private set; }

    /// <summary>The player has missions of the day left to do.</summary>
    public bool HasDailyMission { get; private set; }

    /// <summary>The items that came with the last rewards.</summary>
    public ItemGetResultModel? ItemGetResult { get; private set; }

    /// <summary>Kinds of which the rewards have brought something new.</summary>
    public ItemType[] AddedItemTypeList { get; private set; } = [];
    public ItemType[] UpdatedItemTypeList { get; private set; } = [];

    public async Task RequestIndex()
    {
        var groups = (await new Api.Mission().Send()).mission_group_list;
        MissionGroupList = Array.ConvertAll(groups, static group => new MissionGroupModel((MissionType)group.type, group.mission_list));
        CheckStatus();
    }

    /// <summary>Takes the reward of a cleared mission. Answers with what it brought, or nothing if the player can't hold it.</summary>
    public async Task<ItemModel[]> RequestGetReward(MissionType type, MissionModel mission)
    {
        var data = await new Api.MissionGetReward(mission.Id).Send();
        ItemGetResult = ItemGetResultModel.Create(data.item_get_result);
        if (data.get_mission_id == 0)
            return [];
        if (Find(type) is { } group)
        {
            group.SetGetReward(mission, data, ItemGetResult);
            NoteEndOfDay(group);
        }
        TakeOver(data.present_count, data.app_notification);
        return ItemModel.Create(data.get_item_list);
    }

    /// <summary>Takes all rewards that wait. Answers with what they brought, and whether that is all of them.</summary>
    public async Task<(ItemModel[] Items, bool IsAll)> RequestGetRewardAll()
    {
        var data = await new Api.MissionGetRewardAll().Send();
        if (data.mission_group_list.Length == 0)
            return ([], false);
        ItemGetResult = ItemGetResultModel.Create(data.item_get_result);
        var isAll = true;
        foreach (var changed in data.mission_group_list)
            if (Find((MissionType)changed.type) is { } group)
            {
                isAll &= group.SetGetRewardAllResult(changed, ItemGetResult);
                NoteEndOfDay(group);
            }
        TakeOver(data.present_count, data.app_notification);
        return (ItemModel.Create(data.get_item_list), isAll);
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
