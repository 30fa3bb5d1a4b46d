namespace BRIO.Menu.Home;

/// <summary>How far the player is with the missions for beginners.</summary>
public sealed class HomeBeginnerMissionModel(Api.Home.Answer.BeginnerMissionData data)
{
    public int Part => data.part;

    /// <summary>For all missions of this part.</summary>
    public ItemModel CompleteReward { get; } = new(data.complete_reward);
    public int ClearCount => data.clear_count;
    public int MissionCount => data.mission_count;

    /// <summary>A reward waits.</summary>
    public bool IsReward => data.is_reward;

    public bool IsCompleted => ClearCount >= MissionCount;
    public float Progress => MissionCount == 0 ? 1 : (float)ClearCount / MissionCount;
    public int RestCount => MissionCount - ClearCount;
}

/// <summary>A picture that pops up once.</summary>
public sealed class HomeAppealBannerModel(Api.Home.Answer.AppealBannerData data) : BannerModel(data)
{
    public int Id => data.id;
    public bool IsRead { get; } = GameManager.Instance.SaveData.IsReadAppealBanner(data.id);
}
