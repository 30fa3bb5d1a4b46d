/*
 * Fills a confirmation for one stamina recovery paid in gems, working out the price, the gain and
 * the balances once, when Init runs. The OK button hands over to resultPopup.Recover, which sends
 * the request, closes this popup and then opens the result.
 */
namespace BRIO;

/// <summary>Asks whether to pay the price of the moment in gems.</summary>
public sealed class StaminaRecoveryGemPopup : BasePopup
{
    [Authored] private Label titleText;
    [Authored] private ItemIcon itemIcon;
    [Authored] private ItemIcon staminaIcon;
    [Authored] private Label messageText;
    [Authored] private Label beforeStamina;
    [Authored] private Label afterStamina;
    [Authored] private ItemIcon itemIcon2;
    [Authored] private Label beforeGem;
    [Authored] private Label afterGem;
    [Authored] private Button okButton;
    [Authored] private StaminaRecoveryResultPopup resultPopup;

    public void Init(ItemModel useItem, StaminaType staminaType)
    {
        // Without a stamina model nothing is filled in and the OK button gets no action.
        if (UserModelManager.Instance.GetStamina(staminaType) is not { } stamina)
            return;
        var (name, cost, value) = (stamina.Name, stamina.GetGemRecoveryCost(), stamina.GetGemRecoveryValue());
        // Once the reset time has passed, the stored count belongs to an earlier period and the
        // message starts again at 1. Before that, a stored count of 2 is announced as the 3rd
        // recovery.
        var isNewDay = stamina.RecoveryResetAt < TimeManager.Instance.GetCurrentTime();
        titleText.Text = $"{name}回復";
        itemIcon.Init(useItem, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        messageText.Text = $"本日{(isNewDay ? 1 : stamina.RecoveryCount + 1)}回目の{name}回復です\n{useItem.Name}{cost}個で{name}を{value}回復できます。";
        staminaIcon.Init(stamina.CreateItemModel()!, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        beforeStamina.Text = $"{stamina.Current}";
        afterStamina.Text = $"{stamina.Current + value}";
        itemIcon2.Init(useItem, ShowDetailType.None, showFrame: true, showQuantity: false);
        beforeGem.Text = $"{useItem.Quantity:#,0}";
        afterGem.Text = $"{useItem.Quantity - cost:#,0}";
        // The 1 stands for one recovery, not for the number of gems.
        this.OnTap(okButton, () => resultPopup.Recover(this, stamina, useItem, 1));
    }
}
