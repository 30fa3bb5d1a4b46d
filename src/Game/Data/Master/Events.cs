using BRIO.Menu.Event;

namespace BRIO;

// Tables of events. The server holds them, and tells clients of those that are on.

/// <summary>The name of an event.</summary>
public sealed partial record EventMasterModel(
    int Id, EventType EventType, string Name, string Description,
    int ProductId, // the work that is rehearsed and recorded in it
    int BgmId,
    StaminaType Stamina); // the stamina that a campaign counts

/// <summary>When an event is on. It comes again each year.</summary>
public sealed partial record CalendarMasterModel(
    int EventId, int Month, int Day, int Days,
    int DaysToReceive); // after the last day of playing

/// <summary>A reward: so many of an item.</summary>
public sealed partial record RewardMasterModel(ItemType Type, int Id, int Quantity)
{
    public Api.Common.ItemData Item => new() { type = (int)Type, id = Id, quantity = Quantity };
}

// Where an event has no rows of its own in one of these tables, those of event 0 stand for them.

/// <summary>How an event of points pays.</summary>
/// <param name="Tickets">The price of a recording.</param>
/// <param name="AddedStamina">The stamina for the recording that opens only for a while, whatever its level.</param>
/// <param name="AddedHours">How long that is.</param>
/// <param name="Points">For a recording of the first level, without a rank.</param>
/// <param name="LevelRate">The points for each further level, in thousandths of the first.</param>
/// <param name="RankRate">The points for each rank, in thousandths.</param>
/// <param name="PointsForCoin">The points that bring a coin.</param>
/// <param name="CoinsForDraw">The price of a draw from the boxes.</param>
public sealed partial record EventRuleMasterModel(
    int EventId, int Tickets, int AddedStamina, int AddedHours, int Points, int LevelRate, int RankRate, int PointsForCoin, int CoinsForDraw);

/// <summary>An aptitude that an event rewards, in tenths of a per cent for a card as it was drawn; each time that it was improved adds as much again.</summary>
public sealed partial record EventProperMasterModel(int EventId, int ProperId, int PointRate, int CoinRate);

/// <summary>The reward for so many points.</summary>
public sealed partial record EventPointRewardMasterModel(int EventId, int Point, RewardMasterModel Reward);

/// <summary>The rewards for places at the end of a ranking.</summary>
public sealed partial record EventPlaceRewardMasterModel(int EventId, int First, int Last, RewardMasterModel[] Rewards);

/// <summary>A kind of reward in a box, and how many of it there are. The last box comes again and again.</summary>
public sealed partial record EventBoxMasterModel(int EventId, int Box, int Count, RewardMasterModel Reward, bool IsFeatured);

public enum CampaignKind
{
    StaminaReduce = 1, // of what it costs so much remains
    Coin, TypePiece, DropUp, Exp, Training, Skill, // so much more of it
    WeekLessonOpen,
}

/// <summary>A campaign makes something easier: at certain days of the week, from 1 for Monday, or as long as an event is on.</summary>
/// <param name="Target">The lessons, recordings or trainings that the campaign changes.</param>
/// <param name="Rate">In thousandths.</param>
public sealed partial record CampaignMasterModel(
    CampaignKind Kind, CampaignContentsType Target, int Rate, int[] Weekdays, int EventId, string Name, string Description);
