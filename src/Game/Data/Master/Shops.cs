namespace BRIO;

/// <summary>When a shop is stocked up again.</summary>
public enum Renewal { Never, Daily, Monthly, WithEvents }

/// <summary>An exchange: everything there is paid for with one kind of item.</summary>
public sealed partial record CounterMasterModel(int Id, string Name, ItemType PayType, int PayId, Renewal Renewal);

/// <summary>Something to exchange. How often one can have it is counted from each new stock on; 0 for as often as one likes.</summary>
public sealed partial record WareMasterModel(int Id, int CounterId, int Price, RewardMasterModel Item, int Limit);
