namespace BRIO.Menu.Mission;

/// <summary>One part of the beginners' ladder.</summary>
public sealed class BeginnerMissionGroupModel(Api.MissionBeginnerList.Answer.MissionGroupData data, int partCount)
{
    public int Part => data.difficulty;
    public bool IsLastPart => Part == partCount;
    public MissionModel[] MissionList { get; } = Array.ConvertAll(data.mission_list, static mission => new MissionModel(mission));

    /// <summary>For all missions of this part.</summary>
    public ItemModel CompleteReward { get; } = new(data.complete_reward);

    /// <summary>The part's turn has not come yet.</summary>
    public bool IsLocked { get; private set; }

    public bool IsCompleted => Array.TrueForAll(MissionList, static mission => mission.IsClear);

    /// <summary>The player has yet to see a reward of this part.</summary>
    public bool IsGetReward => Array.Exists(MissionList, static mission => mission.IsGetReward);
    public bool IsClear1 => Array.Exists(MissionList, static mission => mission.IsClear);

    public void SetComplete() => Array.ForEach(MissionList, static mission => mission.SetComplete());
    public void SetLocked(bool isLocked) => IsLocked = isLocked;
}

/// <summary>The first steps in the agency, part by part.</summary>
public sealed class BeginnerMissionSceneModel
{
    /// <summary>The teacher who guides through them.</summary>
    public const int HeroineId = 101;

    public BeginnerMissionGroupModel[] GroupList { get; private set; } = [];
    public bool IsCompleted => Array.TrueForAll(GroupList, static group => group.IsCompleted);

    public async Task RequestList() => SetData(await new Api.MissionBeginnerList().Send());

    public void SetData(Api.MissionBeginnerList.Answer data)
    {
        GroupList = Array.ConvertAll(data.mission_group_list, group => new BeginnerMissionGroupModel(group, data.mission_group_list.Length));
        var isLocked = false;
        foreach (var group in GroupList)
        {
            group.SetLocked(isLocked);
            isLocked |= !group.IsCompleted;
        }
        UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.AddTemprary(data.app_notification);
        NoticeModel.Instance.Remove(NoticeId.BeginnerMission);
    }

    /// <summary>Where there is a reward to see, or else something to do.</summary>
    public int GetFirstGroupIndex() =>
        Array.FindIndex(GroupList, static group => group.IsGetReward) is >= 0 and var rewarded ? rewarded
        : Array.FindIndex(GroupList, static group => !group.IsCompleted) is >= 0 and var open ? open
        : GroupList.Length - 1;
}
