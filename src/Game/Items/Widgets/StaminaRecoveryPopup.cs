/*
 * Lets the player choose how many recoveries to make, with the slider as the one source of the
 * number. The plus and minus buttons only move the slider, its values lead to UpdateRecoveryCount,
 * and that method stores the count and refreshes the labels and buttons. The OK button passes the
 * stored count to resultPopup.Recover.
 */
namespace BRIO;

/// <summary>Asks how many items to use up.</summary>
public sealed class StaminaRecoveryPopup : BasePopup
{
    private const int RepeatInterval = 4, FirstRepeat = 20;

    [Authored] private Label titleText;
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label useItemName;
    [Authored] private Label itemQuanaity;
    [Authored] private Slider slider;
    [Authored] private Button plusButton;
    [Authored] private Button minusButton;
    [Authored] private ItemIcon staminaIcon;
    [Authored] private Label beforeStamina;
    [Authored] private Label afterStamina;
    [Authored] private Label maxDescription;
    [Authored] private Button okButton;
    [Authored] private StaminaRecoveryResultPopup resultPopup;
    /// <summary>
    /// Starts outside the slider's range, so that a first value of 0 differs from it and passes the
    /// filter in Init.
    /// </summary>
    private int recoveryCount = -1;

    public void Init(ItemModel useItem, StaminaType staminaType)
    {
        if (UserModelManager.Instance.GetStamina(staminaType) is not { } stamina)
            return;
        var costType = useItem.StaminaCostType;
        titleText.Text = $"{stamina.Name}回復";
        itemIcon.Init(useItem, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        useItemName.Text = useItem.Name;
        staminaIcon.Init(stamina.CreateItemModel()!, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        beforeStamina.Text = $"{stamina.Current}";
        maxDescription.Text = $"※{stamina.RecoveryMax}を超える場合は回復できません";

        (slider.WholeNumbers, slider.Minimum, slider.Maximum) = (true, 0, stamina.GetMaxRecoveryCount(useItem, costType));
        // Values equal to the stored count are dropped, which spares the labels a needless
        // refresh.
        slider.Values.Where(value => (int)value != recoveryCount)
            .Subscribe(value => UpdateRecoveryCount((int)value, stamina, useItem, costType)).AddTo(this);
        plusButton.SetRepeat(() => slider.Value++, RepeatInterval, FirstRepeat);
        minusButton.SetRepeat(() => slider.Value--, RepeatInterval, FirstRepeat);
        // The count is read when the button is tapped, not when Init runs.
        this.OnTap(okButton, () => resultPopup.Recover(this, stamina, useItem, recoveryCount));
    }

    public void UpdateRecoveryCount(int count, StaminaModel stamina, ItemModel useItem, StaminaRecoveryCostType type)
    {
        var most = stamina.GetMaxRecoveryCount(useItem, type);
        recoveryCount = Math.Clamp(count, 0, most);
        afterStamina.Text = $"{stamina.Current + count * stamina.GetRecoveryValue(useItem, type)}";
        // Paid in items, one recovery takes one item. Otherwise the gem price is multiplied: at 50
        // gems each, a count of 3 shows 150.
        var price = type == StaminaRecoveryCostType.Item ? recoveryCount : stamina.GetGemRecoveryCost() * count;
        itemQuanaity.Text = $"<color=#e95210><size=25>{price:#,0}</size></color>/{useItem.Quantity:#,0}";
        // At 0 there is nothing to confirm or take away. If the most is 0 as well, all three
        // buttons are disabled.
        okButton.Interactable = minusButton.Interactable = count > 0;
        plusButton.Interactable = count < most;
    }
}
