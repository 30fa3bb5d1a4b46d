namespace BRIO;

/// <summary>A grade of the festival. Only the server reads it.</summary>
/// <param name="Id">From 1 for F to 7 for S.</param>
/// <param name="Score">What a recording comes to there, in the middle.</param>
/// <param name="PromotionRate">How many of a thousand go up after a season.</param>
/// <param name="DemotionRate">How many go down.</param>
/// <param name="Rewards">For whoever belongs to it after a season.</param>
/// <param name="FirstRewards">For reaching it the first time.</param>
public sealed partial record GradeFesGradeMasterModel(int Id, int Score, int PromotionRate, int DemotionRate, RewardMasterModel[] Rewards, RewardMasterModel[] FirstRewards);

// What a festival's event is made of

/// <summary>A request for the festival's decks.</summary>
/// <param name="Day">Of the event, on which lessons bring it; 0 for one that comes at any time.</param>
/// <param name="Effect">What it asks for.</param>
/// <param name="Value">How many per cent more it gives.</param>
/// <param name="Reward">For the first recording that fulfils it.</param>
/// <param name="Description">What the deck needs for it, in plain words.</param>
public sealed partial record EventFesRequestMasterModel(int Id, int EventId, int Day, EventFesRequestModel.EffectType Effect, int Param1, int Param2, int Value, string Name, RewardMasterModel Reward, string Description);

/// <summary>Points to reach with one recording.</summary>
public sealed partial record EventFesBorderMasterModel(int Id, int EventId, int Value, RewardMasterModel[] Rewards);

/// <summary>What it takes to get from a level to the next, and what that brings. The last one comes again and again.</summary>
public sealed partial record EventFesLevelMasterModel(int EventId, int Level, int Border, RewardMasterModel Reward);

/// <summary>What it brings to have done so many of the event's missions.</summary>
public sealed partial record EventFesMissionRewardMasterModel(int EventId, int Count, RewardMasterModel Reward);
