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

public enum DegreeType { Normal, Event }

public enum DegreeUnlockType { Normal = 1, Growth }

/// <summary>A title that the player can earn and wear.</summary>
public sealed partial record DegreeMasterModel(int Id, DegreeType Type, string Name, string Description, DegreeUnlockType UnlockType);

/// <summary>A condition of a title that grows.</summary>
public sealed partial record DegreeUnlockConditionMasterModel(int Id, string Description);
