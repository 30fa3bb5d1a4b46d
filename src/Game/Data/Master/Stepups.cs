namespace BRIO;

/// <summary>The gain from a panel of a step-up board.</summary>
public enum StepPanelType { Param1 = 1, Param2, Param3, Param4, ParamAll, Skill = 7, Proper }

/// <summary>A step-up board: steps of six panels each.</summary>
public sealed partial record StepupMasterModel(int Id, StepMasterModel[] StepList)
{
    public int MaxStep => StepList.Length;
    public int PanelCount => 6;
}

/// <summary>A step, and what completing it adds.</summary>
public sealed partial record StepMasterModel(int Step, ParameterModel Parameter);

public sealed partial record StepPanelMasterModel(int StepupId, int StepNumber, int PositionNumber, int CostId, int EffectId)
{
    public static int Key(int id, int stepNumber, int posId) => id * 10000 + stepNumber * 100 + posId;
}

public sealed partial record StepPanelEffectMasterModel(
    int Id, StepPanelType PanelType,
    int AttributeParam, // how much it adds; for an aptitude, which of the card's additional ones
    string Description)
{
    public bool IsParamPanel => PanelType is >= StepPanelType.Param1 and <= StepPanelType.Param4;

    public AttributeType AttributeType => PanelType switch
    {
        StepPanelType.Param1 => AttributeType.Voice,
        StepPanelType.Param2 => AttributeType.Technic,
        StepPanelType.Param3 => AttributeType.Mental,
        StepPanelType.Param4 => AttributeType.Charisma,
        StepPanelType.ParamAll => AttributeType.ALL,
        _ => AttributeType.Unknown,
    };

    public AttributeType GetEffectParamType() => AttributeType;
}

public sealed partial record StepPanelCostMasterModel(int Id, int CostCoin, StepPanelCostItemModel[] CostItemModels);

/// <summary>Some of a material, which is another item for each unit.</summary>
public sealed partial record StepPanelCostItemModel(int CostItemId, int CostItemQuantity)
{
    public ItemModel GetCostItem(int unitId)
    {
        var item = MasterModelManager.Instance.GetStepPanelCostItem(CostItemId, unitId)!.Item;
        item.SetQuantity(CostItemQuantity);
        return item;
    }
}

/// <summary>The item that a material is for the heroines of one unit.</summary>
public sealed partial record StepPanelCostItemMasterModel(int Id, int TeamId, ItemType ItemType, int ItemId)
{
    public ItemModel Item => new(ItemType, ItemId, 0);

    public static int Key(int id, int teamId) => id * 1000 + teamId;
}
