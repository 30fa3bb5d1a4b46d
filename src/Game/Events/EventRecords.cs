using BRIO.Menu.Mission;
using BRIO.Menu.Story;

namespace BRIO.Menu.Event;

/// <summary>The reward for so many points of an event.</summary>
public sealed class EventAchieveRewardModel(Api.EventTop.Answer.AchieveRewardData data)
{
    public int AchievePoint => data.achieve_point;
    public bool IsCompleted => data.is_completed;
    public ItemModel Item { get; } = new(data.item);
}

/// <summary>A story that so many points open.</summary>
public sealed class EventAchieveStoryModel(Api.EventTop.Answer.StoryInfoData data)
{
    public int AchievePoint => data.achieve_point;

    /// <summary>The event's chapter among the stories.</summary>
    public int StoryId => data.story_id;
    public StoryEventScenarioModel Story { get; } = new(data.story_id, data.story);
}

/// <summary>The rewards for the places of a band at the end.</summary>
public sealed class EventRankRewardModel(Api.EventTop.Answer.RankRewardData data)
{
    public int StartRank => data.start_rank;
    public int EndRank => data.end_rank;

    /// <summary>The points of the last place of the band at present; 0 if nobody holds it.</summary>
    public int BorderPoint => data.border_point;
    public ItemModel[] ItemList { get; } = ItemModel.Create(data.reward_list);
}

public sealed class EventMissionModel(Api.CommonEvent.MissionData data)
{
    public int ClearCount => data.clear_count;
    public int MissionCount => data.mission_count;

    /// <summary>The missions whose rewards the player has not fetched.</summary>
    public MissionModel[] MissionList { get; } = Array.ConvertAll(data.mission_list, static mission => new MissionModel(mission));
}
