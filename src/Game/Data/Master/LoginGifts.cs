using BRIO.Menu.Surprise;

namespace BRIO;

/// <summary>The sheets of gifts that players get day by day for coming.</summary>
public enum LoginGifts { Week, SecondWeek, Return, Event, Pass }

public sealed partial record LoginGiftMasterModel(LoginGifts Gifts, int Day, RewardMasterModel Reward);

/// <summary>A day of the month that somebody in the agency never forgets.</summary>
public sealed partial record LoginTreatMasterModel(int Day, string Name, string Picture, int Layout, RewardMasterModel Reward);

/// <summary>What players get for coming on certain occasions.</summary>
/// <param name="Lunch">From eleven; dinner is from six.</param>
/// <param name="GemsForDay">On round days, for each day on which the player has come.</param>
/// <param name="BirthdayGifts">How many of the heroine's favourite food.</param>
/// <param name="SeasonGifts">How many of what there is only in this season.</param>
/// <param name="CountDown">On each of the last days before an event of points.</param>
public sealed partial record LoginRuleMasterModel(
    RewardMasterModel Lunch, RewardMasterModel Dinner, int GemsForDay, int BirthdayGifts, int SeasonGifts, RewardMasterModel CountDown);

/// <summary>A heroine's greeting on some days of the year.</summary>
/// <param name="Id">Players keep it of those that they have seen.</param>
/// <param name="Days">How long the occasion lasts.</param>
/// <param name="Picture">The name of its banner, if it has one.</param>
public sealed partial record GreetingMasterModel(
    int Id, SurpriseType Type, int Month, int Day, int Days, int CostumeId, int BackgroundId, string Title, string Message, string Picture,
    RewardMasterModel Reward);

/// <summary>What a new player has, or finds in the present box if there are words to it.</summary>
public sealed partial record StartGiftMasterModel(RewardMasterModel Reward, string Words);
