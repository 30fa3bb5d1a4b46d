namespace BRIO;

/// <summary>The stamina before and after a recovery, and its price.</summary>
public sealed class StaminaRecoveryResultPopup : BasePopup
{
    [Authored] private Label message;
    [Authored] private ItemIcon usedItemIcon;
    [Authored] private Label usedItemBefore;
    [Authored] private Label usedItemAfter;
    [Authored] private ItemIcon staminaItemIcon;
    [Authored] private Label staminaBefore;
    [Authored] private Label staminaAfter;

    public void Init(ItemModel usedItem, int beforeQuantity, StaminaModel stamina, int beforeStamina)
    {
        message.Text = $"{stamina.Name}を回復しました";
        usedItemIcon.Init(usedItem, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        (usedItemBefore.Text, usedItemAfter.Text) = ($"{beforeQuantity}", $"{usedItem.Quantity}");
        staminaItemIcon.Init(stamina.CreateItemModel()!, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        (staminaBefore.Text, staminaAfter.Text) = ($"{beforeStamina}", $"{stamina.Current}");
    }

    /// <summary>Recovers; then the popup that asked goes, and a copy of this one follows. If it fails, that one stays.</summary>
    internal async Task Recover(BasePopup asking, StaminaModel stamina, ItemModel item, int count)
    {
        var (quantity, current) = (item.Quantity, stamina.Current);
        await UserModelManager.Instance.RequestStaminaRecovery(stamina, item.StaminaCostType, item, count);
        asking.Close(_ => PopupManager.Instance.Open(this).Init(item, quantity, stamina, current));
    }
}
