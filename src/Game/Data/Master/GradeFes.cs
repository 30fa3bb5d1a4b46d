namespace BRIO;

/// <summary>A grade of the festival. Only the server reads it.</summary>
/// <param name="Id">From 1 for F to 7 for S.</param>
/// <param name="Score">What a recording comes to there, in the middle.</param>
/// <param name="PromotionRate">How many of a thousand go up after a season.</param>
/// <param name="DemotionRate">How many go down.</param>
/// <param name="Rewards">For whoever belongs to it after a season.</param>
/// <param name="FirstRewards">For reaching it the first time.</param>
public sealed partial record GradeFesGradeMasterModel(int Id, int Score, int PromotionRate, int DemotionRate, RewardMasterModel[] Rewards, RewardMasterModel[] FirstRewards);
