namespace BRIO.Menu.Item;

/// <summary>An item, and what can be done with it.</summary>
public sealed class ItemUsePopup : BasePopup
{
    public enum ActionType { None, Sell, Move }

    [Authored] private ItemIcon icon;
    [Authored] private Label itemName;
    [Authored] private Label quantity;
    [Authored] private Label description;
    [Authored] private Button useButton;
    [Authored] private Label useButtonText;

    public void Init(ItemModel model, Action? onUse)
    {
        icon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (itemName.Text, quantity.Text, description.Text) = (model.Name, $"{model.Quantity:#,0}", model.Master?.Description ?? "");
        var action = GetActionType(model);
        useButton.Object.Active = action != ActionType.None;
        useButtonText.Text = action == ActionType.Move ? "移動" : "使用";
        this.OnTap(useButton, () => Close(_ =>
        {
            if (action == ActionType.Move)
                model.Kind.LinkOf(model)?.DoLink(null);
            else
                onUse?.Invoke();
        }));
    }

    /// <summary>None for coins and pieces, whose rows in the inventory lead on themselves.</summary>
    public static ActionType GetActionType(ItemModel model) =>
        model.Type == ItemType.CoinGet ? ActionType.Sell
        : model.Kind.InventoryPage != ItemTabType.Consumable && model.Kind.LinkOf(model) is not null ? ActionType.Move
        : ActionType.None;
}

/// <summary>Offers to turn everything into coins that is good for nothing else.</summary>
public sealed class ItemCompositeUsePopup : BasePopup
{
    [Authored] private SceneObject iconRoot;
    [Authored] private ItemIcon itemIcon;
    [Authored] private Button useButton;

    public void Init(ItemModel[] itemList, Action onUse)
    {
        itemIcon.CopyFor(itemList, iconRoot);
        this.OnTap(useButton, () => Close(_ => onUse()));
    }
}

/// <summary>The player's coins before items became coins, and now.</summary>
public sealed class ItemUseResultPopup : BasePopup
{
    [Authored] private ItemIcon icon;
    [Authored] private Label before;
    [Authored] private Label after;

    public void Init(ItemModel currency, int before)
    {
        icon.Init(currency, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (this.before.Text, after.Text) = ($"{before:#,0}", $"{currency.Quantity:#,0}");
    }

    /// <summary>Turns items into coins; a copy of this popup tells what they brought.</summary>
    internal async Task Use(ItemModel[] items)
    {
        var coins = UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin);
        var before = coins.Quantity;
        await ItemSceneModel.RequestUse(items);
        PopupManager.Instance.Open(this).Init(coins, before);
    }
}
