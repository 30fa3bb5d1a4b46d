namespace BRIO;

/// <summary>A way to pay for stamina.</summary>
public sealed class StaminaRecoveryItemModel
{
    public StaminaRecoveryItemModel(Api.PlayerRecoveryItemList.Answer.RecoveryItemData data)
    {
        Item = UserModelManager.Instance.SetItemData(data.item) ?? new ItemModel(data.item);
        CunsumeCount = 1;
        Description = Item.Master?.Description ?? "";
    }

    /// <summary>Gems, at the price of this moment.</summary>
    public StaminaRecoveryItemModel(StaminaType type)
    {
        Item = UserModelManager.Instance.GetItem(ItemTypeId.GemTotal);
        CunsumeCount = UserModelManager.Instance.GetStamina(type)?.GetGemRecoveryCost() ?? 0;
        Description = type == StaminaType.Lesson ? "LPを大きく回復します。" : "RPを大きく回復します。";
    }

    /// <summary>The player's own.</summary>
    public ItemModel Item { get; }

    /// <summary>The number of items that each recovery takes.</summary>
    public int CunsumeCount { get; }

    public string Description { get; }
    public bool IsItemQuantity => Item.Quantity >= CunsumeCount;
}
