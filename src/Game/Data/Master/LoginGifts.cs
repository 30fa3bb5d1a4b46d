namespace BRIO;

/// <summary>The sheets of gifts that players get day by day for coming.</summary>
public enum LoginGifts { Week, SecondWeek, Return, Event, Pass }

public sealed partial record LoginGiftMasterModel(LoginGifts Gifts, int Day, RewardMasterModel Reward);

/// <summary>A day of the month that somebody in the agency never forgets.</summary>
public sealed partial record LoginTreatMasterModel(int Day, string Name, string Picture, int Layout, RewardMasterModel Reward);
