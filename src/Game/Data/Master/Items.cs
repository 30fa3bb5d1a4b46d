namespace BRIO;

/// <summary>An item that the player can own. The meaning of its effect depends on its type.</summary>
public sealed partial record ItemMasterModel(
    ItemType Type, int Id, string Name, string Description,
    int AssetBg, // the frame around its icon
    int DisplayOrder, int EffectType, int EffectValue,
    long ExpireAt) // Unix seconds; 0 for never
{
    /// <summary>For items that have no row.</summary>
    public static ItemMasterModel Dummy { get; } = new(0, 0, "", "", 0, 0, 0, 0, 0);

    public ItemTypeId TypeId => ItemModel.CreateTypeId(Type, Id);
    public bool IsExpirationValid => ExpireAt > 0;
    public DateTime ExpireAtDate => TimeManager.GetDateTimeFromUnixTime(ExpireAt);
}

/// <summary>The coins that it costs to train a skill with the item.</summary>
public sealed partial record ItemCostMasterModel(ItemType Type, int Id, int Cost)
{
    public ItemTypeId TypeId => ItemModel.CreateTypeId(Type, Id);
}

/// <summary>An item that is in a box, or that can be chosen from it.</summary>
public sealed partial record BoxItemMasterModel(ItemType BoxType, int BoxId, RewardMasterModel Item);

public enum DegreeType { Normal, Event }

public enum DegreeUnlockType { Normal = 1, Growth }

/// <summary>Deeds that earn titles. Some titles only come as rewards, and some when one of their conditions is met.</summary>
public enum TitleDeed
{
    Reward, Begin,
    Follow, Give, Learn, Record, Fever, Scout, // so many times
    LearnWithAll, Return, KeepPieces,
    WatchWork, RecordWork, // all of it
    RecordBest, HearAll, // in an event
    Befriend, Train, // so many heroines, up to a level of their bonds; so many cards, to the last level
}

/// <summary>A title that the player can earn and wear.</summary>
/// <param name="Of">The work or the event that the deed is about.</param>
public sealed partial record DegreeMasterModel(
    int Id, DegreeType Type, string Name, string Description, DegreeUnlockType UnlockType, TitleDeed Deed, int Times, int Of);

/// <summary>A condition of a title that grows. Its number begins with the title's.</summary>
public sealed partial record DegreeUnlockConditionMasterModel(int Id, string Description, TitleDeed Deed, int Times, int Of)
{
    public int TitleId => Id / 10;
}
