namespace BRIO;

/// <summary>A grade of the festival. Only the server reads it.</summary>
/// <param name="Id">From 1 for F to 7 for S.</param>
/// <param name="Score">The usual points of a recording in this grade.</param>
/// <param name="Medals">For a recording, and as many for each of its ranks.</param>
/// <param name="PromotionRate">How many of a thousand go up after a season.</param>
/// <param name="DemotionRate">How many of a thousand go down.</param>
/// <param name="Rewards">For whoever belongs to it after a season.</param>
/// <param name="FirstRewards">For reaching it the first time.</param>
public sealed partial record GradeFesGradeMasterModel(
    int Id, int Score, int Medals, int PromotionRate, int DemotionRate, RewardMasterModel[] Rewards, RewardMasterModel[] FirstRewards);

// Tables of a festival's event

/// <summary>How recordings and lessons count for the event.</summary>
/// <param name="Points">For a recording, towards the next level.</param>
/// <param name="PointsForRank">On top, for each rank.</param>
/// <param name="Rate">How many of a thousand turns of a lesson bring a request; in trainings and fevers there are more.</param>
public sealed partial record EventFesRuleMasterModel(int EventId, int Points, int PointsForRank, int Rate, int TrainingRate, int FeverRate);

/// <summary>A request for the festival's decks.</summary>
/// <param name="Day">Of the event, on which lessons bring it; 0 for one that comes at any time.</param>
/// <param name="Effect">The kind of the request.</param>
/// <param name="Value">The points that the request gives on top, in per cent.</param>
/// <param name="Reward">For the first recording that fulfils it.</param>
/// <param name="Weight">How likely it falls in a lesson, among the others.</param>
/// <param name="DropRank">How much is made of it then.</param>
/// <param name="Description">What the deck needs for it, in plain words.</param>
public sealed partial record EventFesRequestMasterModel(
    int Id, int EventId, int Day, EventFesRequestModel.EffectType Effect, int Param1, int Param2, int Value,
    string Name, RewardMasterModel Reward, int Weight, int DropRank, string Description)
{
    /// <summary>Letters of favour bring it, and fevers on any day.</summary>
    public bool IsFree => Day == 0;
}

/// <summary>Points to reach with one recording.</summary>
public sealed partial record EventFesBorderMasterModel(int Id, int EventId, int Value, RewardMasterModel[] Rewards);

/// <summary>The points from a level to the next, and the reward for them. The last one comes again and again.</summary>
public sealed partial record EventFesLevelMasterModel(int EventId, int Level, int Border, RewardMasterModel Reward);

/// <summary>The reward for so many finished missions of the event.</summary>
public sealed partial record EventFesMissionRewardMasterModel(int EventId, int Count, RewardMasterModel Reward);
