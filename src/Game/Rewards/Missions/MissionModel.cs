namespace BRIO.Menu.Mission;

public enum MissionType { Beginner = 1, Daily, Weekly, Total, Event }

/// <summary>A task with its reward.</summary>
public sealed class MissionModel(Api.CommonMission.MissionData data)
{
    public MissionModel(Api.MissionBeginnerList.Answer.MissionGroupData.MissionData data) : this((Api.CommonMission.MissionData)data) =>
        IsGetReward = data.is_get_reward;

    public int Id => data.id;
    public string Name => data.name;
    public string Description => data.description;

    /// <summary>In Unix seconds; 0 for ever.</summary>
    public long LimitAt => data.limit_at;
    public bool HasLimit => LimitAt != 0;
    public int Progress => data.progress;
    public int ProgressMax => data.progress_max;
    public bool IsClear => Progress >= ProgressMax;
    public float ProgressRate => (float)Progress / ProgressMax;

    /// <summary>The progress of the mission, for a person to read.</summary>
    public string ProgressText => IsClear ? "達成" : $"あと\n{ProgressMax - Progress}回";

    /// <summary>A title comes with the reward.</summary>
    public bool HasDegree => data.has_degree == 1;
    public ItemModel RewardItem { get; } = new(data.reward_item);

    /// <summary>The place where the mission can be done.</summary>
    public LinkModel Link { get; } = new(data.link_type, data.link_location);
    public int EventId => data.event_id;
    public BannerModel? DetailEventBanner { get; } = data.event_banner is { image_id.Length: > 0 } banner ? new BannerModel(banner) : null;

    /// <summary>Of a mission for beginners: its reward has been given, and the player has yet to see that.</summary>
    public bool IsGetReward { get; private set; }

    /// <summary>A new hold on the event's logo; whoever reads it releases it.</summary>
    public ResourceCommand<Sprite> EventLogoResourceCmd => new(ResourceType.EventLogo, EventId);

    public void SetComplete() => IsGetReward = false;
}

/// <summary>The missions of one kind. Those whose reward waits come first.</summary>
public sealed class MissionGroupModel(MissionType type, Api.CommonMission.MissionData[] dataList)
{
    public MissionType Type => type;
    public MissionModel[] MissionList { get; private set; } = Sort(Array.ConvertAll(dataList, static data => new MissionModel(data)));

    /// <summary>Changes with the list.</summary>
    public int Version { get; private set; }

    public int GettableRewardCount => MissionList.Count(static mission => mission.IsClear && !mission.IsGetReward);

    private static MissionModel[] Sort(IEnumerable<MissionModel> missions) =>
        [.. missions.OrderBy(static mission => !mission.IsClear).ThenBy(static mission => mission.Id)];

    /// <summary>Takes over missions that are new or have changed.</summary>
    public void SetMissionList(Api.CommonMission.MissionData[]? dataList)
    {
        var changed = Array.ConvertAll(dataList ?? [], static data => new MissionModel(data));
        MissionList = Sort([.. MissionList.ExceptBy(changed.Select(static mission => mission.Id), static mission => mission.Id), .. changed]);
        Version++;
    }

    public void SetGetReward(MissionModel mission, Api.MissionGetReward.Answer data, ItemGetResultModel? result)
    {
        MissionList = [.. MissionList.Where(other => other != mission)];
        SetMissionList(data.mission_list);
        result?.AddExtraItemType(mission.RewardItem.Type);
        if (mission.HasDegree)
            result?.AddExtraItemType(ItemType.Degree);
    }

    /// <summary>Answers whether every reward that waited has been given.</summary>
    public bool SetGetRewardAllResult(Api.MissionGetRewardAll.Answer.MissionGroupData data, ItemGetResultModel? result)
    {
        var waiting = MissionList.Count(static mission => mission.IsClear);
        var received = Array.FindAll(MissionList, mission => data.get_mission_id_list.Contains(mission.Id));
        MissionList = [.. MissionList.Except(received)];
        SetMissionList(data.mission_list);
        result?.AddExtraItemType(Array.ConvertAll(received, static mission => mission.RewardItem));
        if (Array.Exists(received, static mission => mission.HasDegree))
            result?.AddExtraItemType(ItemType.Degree);
        return waiting == data.get_mission_id_list.Length;
    }

    /// <summary>Which rewards the player has had, as the server orders them.</summary>
    public async Task<MissionHistoryModel[]> RequestHistory() =>
        Array.ConvertAll((await new Api.MissionHistory((int)Type).Send()).history_list, static entry => new MissionHistoryModel(entry));
}

/// <summary>A reward that the player has had.</summary>
public sealed class MissionHistoryModel(Api.MissionHistory.Answer.HistoryData data)
{
    public string Name => data.name;
    public ItemModel Reward { get; } = new(data.reward_item);
    public long GetAt => data.get_at;
    public int EventId => data.event_id;

    /// <inheritdoc cref="MissionModel.EventLogoResourceCmd"/>
    public ResourceCommand<Sprite> EventLogoResourceCmd => new(ResourceType.EventLogo, EventId);
}
