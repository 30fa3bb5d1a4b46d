/*
 * Lists the items of one inventory tab and lists them again only when needed. SetData must come
 * before OnInitialize, which compares the version last listed with the model's and calls
 * UpdateList if they differ. UpdateList fetches the tab's items in display order and gives them to
 * the subclass's Load, which fills a scroll list from its own template. The page of usable items
 * also picks the popup for each type and takes out rows that run empty.
 */
namespace BRIO.Menu.Item;

/// <summary>A page of the inventory. It lists its items anew only when there may be others.</summary>
public abstract class ItemPagePresenterBase : PresenterBase
{
    /// <summary>
    /// Starts at 0 while the model starts at 1 and only rises, so the first check always lists.
    /// </summary>
    private int itemListVersion;
    [Authored] private ItemTabType tabType;
    [Authored] private ScrollView scrollRect;

    /// <summary>Shown in the place of an empty list.</summary>
    [Authored] private SceneObject? emptyObject;

    protected ItemSceneModel Model { get; private set; } = null!;

    public void SetData(ItemSceneModel model) => Model = model;

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        UpdateIfChanged();
        completedEvent();
    }

    /// <summary>
    /// Opening or exchanging boxes raises the version, so a popup closed without either costs no
    /// new list. Turning items into coins does not raise it; the rows follow those quantities
    /// themselves.
    /// </summary>
    protected void UpdateIfChanged()
    {
        if (itemListVersion != Model.ItemListVersion)
            UpdateList();
    }

    /// <summary>
    /// Lists without comparing versions, and notes the version so that the next check finds nothing
    /// to do.
    /// </summary>
    public void UpdateList()
    {
        itemListVersion = Model.ItemListVersion;
        var items = Model.GetItemList(tabType);
        ShowEmpty(items);
        Load(items);
    }

    protected void ShowEmpty(List<ItemModel> items)
    {
        // True for a list without items as well as for one whose items are all used up.
        if (emptyObject.Exists())
            emptyObject.Active = items.TrueForAll(static item => item.IsEmpty);
    }

    protected abstract void Load(List<ItemModel> items);

    /// <summary>
    /// The index given to init counts within items, so a subclass must look its item up in that
    /// same list.
    /// </summary>
    protected void Load<T>(ScrollAssistant<T> list, T template, List<ItemModel> items, Action<T, int> init) where T : Component
    {
        list.Init(scrollRect, template);
        list.Load(items.Count, init);
    }
}

/// <summary>Coins, gems and points.</summary>
public sealed class ItemConsumeListPresenter : ItemPagePresenterBase
{
    private readonly ScrollAssistant<ItemConsumeItem> list = new();
    [Authored] private ItemConsumeItem listItem;

    protected override void Load(List<ItemModel> items) => Load(list, listItem, items, (row, i) => row.Init(items[i]));
}

/// <summary>Items that are used up in the inventory itself.</summary>
public sealed class ItemUsableListPresenter : ItemPagePresenterBase
{
    private readonly ScrollAssistant<ItemUsableItem> list = new();
    [Authored] private ItemUsableItem listItem;
    [Authored] private ItemUsePopup itemUsePopup;
    [Authored] private ItemUseResultPopup itemUseResultPopup;
    [Authored] private StaminaRecoveryPopup staminaRecoveryPopup;
    [Authored] private ItemBoxUsePopup itemBoxUsePopup;

    protected override void Load(List<ItemModel> items) => Load(list, listItem, items, (row, i) =>
    {
        var item = items[i];
        row.Init(item);
        // Tied to the row, so that the tap ends with it.
        row.UseAsObservable.Subscribe(_ => Use(item)).AddTo(row);
        row.Watch(() => item.IsEmpty, isEmpty =>
        {
            if (!isEmpty)
                return;
            // Only the row goes; items keeps the emptied entry. When the last of 3 runs out, the
            // list still counts 3, which is why ShowEmpty asks whether all are empty.
            list.RemoveAt(i);
            ShowEmpty(items);
        });
    });

    private void Use(ItemModel item)
    {
        switch (item.Type)
        {
            case ItemType.StaminaRecovery:
                // Needs no update on closing: the row watches the quantity and goes when it
                // reaches zero.
                PopupManager.Instance.Open(staminaRecoveryPopup).Init(item, item.GetRecoveryStaminaType());
                break;
            case ItemType.FixedItemBox or ItemType.RandomItemBox:
                // Boxes may bring items that are not listed yet, so the page checks the version
                // when the popup closes.
                PopupManager.Instance.Open(itemBoxUsePopup).Init(Model, item, UpdateIfChanged);
                break;
            case ItemType.ItemChoice:
                ItemChoiceSelectItemPopup.Show(Model, item, UpdateIfChanged);
                break;
            default:
                // The callback runs only for CoinGet items. For others the popup's button leads to
                // the item's link or is hidden.
                PopupManager.Instance.Open(itemUsePopup).Init(item, () => this.Perform(() => itemUseResultPopup.Use([item])));
                break;
        }
    }
}

/// <summary>Items that are used on other screens; a tap tells where.</summary>
public sealed class ItemNormalListPresenter : ItemPagePresenterBase
{
    private readonly ScrollAssistant<ItemIcon> list = new();
    [Authored] private ItemIcon itemIcon;
    [Authored] private ItemUsePopup itemUsePopup;

    protected override void Load(List<ItemModel> items) => Load(list, itemIcon, items, (icon, i) =>
    {
        icon.Init(items[i], ShowDetailType.None, showFrame: true, showQuantity: true);
        // No callback, since nothing is used up on this page; the popup can only lead on to where
        // the item belongs.
        icon.ClickAsObservable.Subscribe(_ => PopupManager.Instance.Open(itemUsePopup).Init(items[i], null)).AddTo(icon);
    });
}
