/*
 * Shows one item in a row and keeps its number right without a new list. Init sets name, picture
 * and description once and watches the quantity of the model. A consumable's row follows its link
 * itself, while a usable item's row only reports the tap through UseAsObservable and leaves the
 * choice of popup to its page.
 */
namespace BRIO.Menu.Item;

/// <summary>A row for coins, gems or points, with the way to where they are spent.</summary>
public sealed class ItemConsumeItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemName;
    [Authored] private Label quantity;
    [Authored] private Label description;
    [Authored] private Button moveButton;

    public void Init(ItemModel model)
    {
        itemIcon.Init(model, ShowDetailType.None, showFrame: true, showQuantity: false);
        // The switch binds more tightly than the plus, so it yields only the ending: free and paid
        // gems are told apart, and other names stay bare.
        itemName.Text = model.Name + model.TypeId switch
        {
            ItemTypeId.GemFree => "（無償）",
            ItemTypeId.GemCharge => "（有償）",
            _ => "",
        };
        description.Text = model.Master?.Description ?? "";
        this.Watch(() => model.Quantity, number => quantity.Text = $"{number:#,0}");
        var link = model.Kind.LinkOf(model);
        // Without a link there is nowhere to go, so the button is hidden.
        moveButton.Object.Active = link is not null;
        this.OnTap(moveButton, () => link?.DoLink(null));
    }
}

/// <summary>A row for an item that can be used in the inventory itself.</summary>
public sealed class ItemUsableItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemName;
    [Authored] private Label quantity;
    [Authored] private Label description;
    [Authored] private Button useButton;
    [Authored] private ItemExpirationUi itemExpirationUi;

    public Observable<Unit> UseAsObservable => useButton.OnClickAsObservableWithTime(0.5f);

    public void Init(ItemModel model)
    {
        itemIcon.Init(model, ShowDetailType.None, showFrame: true, showQuantity: false);
        (itemName.Text, description.Text) = (model.Name, model.Master?.Description ?? "");
        itemExpirationUi.SetUp(model.ExpireAt);
        this.Watch(() => model.Quantity, number => quantity.Text = $"{number:#,0}");
        // Only stamina items have a condition for use; for other types the button is left as it
        // is.
        if (model.Type != ItemType.StaminaRecovery)
            return;
        var stamina = UserModelManager.Instance.GetStamina(model.GetRecoveryStaminaType());
        // Checked again and again, so an item that expires while its row is shown turns the button
        // off. If there is no stamina of that type, the comparison with null is false and the
        // button is off as well.
        this.Watch(() => !model.IsExpired && stamina?.GetMaxRecoveryCount(model, StaminaRecoveryCostType.Item) > 0, canUse => useButton.Interactable = canUse);
    }
}
