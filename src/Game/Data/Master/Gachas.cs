using BRIO.Menu.Gacha;

namespace BRIO;

/// <summary>A gacha. Pictures and pages about it have its number too, and players see them in this order.</summary>
/// <param name="Days">After so many it begins anew; 0 for never.</param>
/// <param name="Views">How many pictures take turns behind it.</param>
/// <param name="CounterId">Where cards that nobody needs twice are good for something.</param>
/// <param name="Rates">For two, three and four stars, in tenths of a percent.</param>
/// <param name="Pickups">Cards that take half of their rarity's rate for themselves.</param>
public sealed partial record GachaMasterModel(
    int Id, GachaType Kind, string Name, int Days, int Views, ManualId Guide, int CounterId, int[] Rates, int[] Pickups);

/// <summary>A number of cards for a price.</summary>
/// <param name="Ticket">The ticket that pays for the draw.</param>
/// <param name="Sure">The last card has at least so many stars.</param>
/// <param name="CanRepeat">Whether the cards may be drawn again for a ticket.</param>
/// <param name="Bonus">What comes with the cards.</param>
public sealed partial record GachaOfferMasterModel(
    int Id, int GachaId, int Cards, GachaCostType Cost, int Price, int Ticket, int Sure, GachaLimitType Limit, bool IsSale, bool CanRepeat,
    string Button, RewardMasterModel[] Bonus);

/// <summary>The reward of a stamp of a gacha.</summary>
public sealed partial record GachaStampMasterModel(int GachaId, int Sheet, RewardMasterModel Reward);

/// <summary>The reward below a panel; number 0 is for all of them.</summary>
public sealed partial record GachaPanelMasterModel(int Id, RewardMasterModel Reward);

/// <summary>How likely a draw opens so many panels, in tenths of a percent.</summary>
public sealed partial record GachaPanelChanceMasterModel(int Panels, int Rate);
