/*
 * Lists the items that can restore a stamina and leads to the popup that fits the chosen one.
 * Request runs on the authored popup: it fetches the items, opens a copy and calls Init there,
 * which fills one StaminaRecoveryListItem per item. A tap on a row comes back to Use, which picks
 * the next popup. The rows watch the shared models, so their quantities and buttons keep up while
 * this list stays open.
 */
using BRIO.Menu.Item;

namespace BRIO;

/// <summary>The ways to pay for stamina. It stays open below what it opens, and follows what the player has.</summary>
public sealed class StaminaRecoveryListPopup : BasePopup
{
    private readonly ScrollAssistant<StaminaRecoveryListItem> list = new();
    [Authored] private Label titleText;
    [Authored] private ScrollView scrollRect;
    [Authored] private StaminaRecoveryListItem listItem;
    [Authored] private StaminaRecoveryPopup staminaRecoveryPopup;
    [Authored] private StaminaRecoveryGemPopup staminaRecoveryGemPopup;

    /// <summary>Opens a copy with what the player could pay with now.</summary>
    public void Request(StaminaType staminaType) => PopupManager.Instance.Perform(async () =>
    {
        // The answer is awaited before Open, so a request that throws leaves no empty popup
        // behind.
        var itemList = await UserModelManager.Instance.RequestRecoveryItemList(staminaType);
        PopupManager.Instance.Open(this).Init(itemList, staminaType);
    });

    public void Init(StaminaRecoveryItemModel[] itemList, StaminaType staminaType)
    {
        titleText.Text = staminaType == StaminaType.Lesson ? "LP回復" : "RP回復";
        list.Init(scrollRect, listItem);
        list.Load(itemList.Length, (row, i) =>
        {
            row.Init(itemList[i], staminaType);
            // The subscription is tied to the row and ends with it.
            row.UseAsObservable.Subscribe(_ => Use(itemList[i], staminaType)).AddTo(row);
        });
    }

    private void Use(StaminaRecoveryItemModel model, StaminaType staminaType)
    {
        // The shortage is checked before the type, so gems and other items get the same message
        // and neither popup opens without enough to pay.
        if (!model.IsItemQuantity)
            PopupManager.Instance.OpenOKSS($"{model.Item.Name}が足りません。", null);
        else if (model.Item.Type == ItemType.Gem)
            PopupManager.Instance.Open(staminaRecoveryGemPopup).Init(model.Item, staminaType);
        else
            PopupManager.Instance.Open(staminaRecoveryPopup).Init(model.Item, staminaType);
    }
}

public sealed class StaminaRecoveryListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemNameText;
    [Authored] private Label itemNumText;
    [Authored] private Label descriptionText;
    [Authored] private Button useButton;
    [Authored] private ItemExpirationUi itemExpirationUi;

    public Observable<Unit> UseAsObservable => useButton.OnClickAsObservableWithTime(0.5f);

    public void Init(StaminaRecoveryItemModel model, StaminaType staminaType)
    {
        // The stamina can be null here; the comparison with true further down then keeps the
        // button disabled.
        var (item, stamina) = (model.Item, UserModelManager.Instance.GetStamina(staminaType));
        itemNameText.Text = item.Name;
        descriptionText.Text = model.Description;
        itemExpirationUi.SetUp(item.ExpireAt);
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        this.Watch(() => item.Quantity, quantity => itemNumText.Text = $"{quantity:#,0}");
        // Evaluated again as the models change, so a recovery that fills the stamina, or an item
        // that expires while the list is open, disables the button. The quantity is not tested on
        // this line; Use answers a shortage with a message.
        this.Watch(() => !item.IsExpired && stamina?.IsNotMaxRecovery(item, item.StaminaCostType) == true, canUse => useButton.Interactable = canUse);
    }
}
