namespace BRIO;

/// <summary>When a shop is stocked up again.</summary>
public enum Renewal { Never, Daily, Monthly, WithEvents }

/// <summary>An exchange: everything there is paid for with one kind of item.</summary>
public sealed partial record CounterMasterModel(int Id, string Name, ItemType PayType, int PayId, Renewal Renewal);

/// <summary>A ware of an exchange. How often one can have it is counted from each new stock on; 0 for as often as one likes.</summary>
public sealed partial record WareMasterModel(int Id, int CounterId, int Price, RewardMasterModel Item, int Limit);

/// <summary>Several things for gems.</summary>
/// <param name="IsChargeOnly">Only gems from the shop pay for it.</param>
public sealed partial record BundleMasterModel(
    int Id, string Name, string Description, bool IsLarge, bool IsChargeOnly, int Price, int Limit, Renewal Renewal, RewardMasterModel[] Items);

/// <summary>Costumes that are tailored for the same price: for tickets or for gems.</summary>
/// <param name="TicketPrice">The coins for a ticket that a player with all costumes sells.</param>
/// <param name="CostumeIds">Their numbers among those of each heroine.</param>
public sealed partial record RackMasterModel(int Id, string Name, bool IsForTickets, int Price, int TicketPrice, int[] HeroineIds, int[] CostumeIds);
