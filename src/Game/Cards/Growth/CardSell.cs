/*
 * Holds the parts for selling copies of several cards at once. The icon shows whether a card is
 * selected, the info adds up what the sale brings, the confirm popup lists the cards together with
 * that sum, and the result popup shows the amounts afterwards. Cards are passed around as master
 * ids and looked up in the user's data when drawn. The sale itself is left to the caller's onOk.
 */
namespace BRIO.Menu.Card;

public enum SellSelectState { NotSelect, Selected, CannotSelect }

/// <summary>A card whose copies may go.</summary>
public sealed class CardSellIcon : Component
{
    /// <summary>
    /// Assigning a new subscription disposes the one before, so an icon that is set up again for
    /// another card does not also call the old handler.
    /// </summary>
    private readonly SerialDisposable longPress = new();

    [Authored] private CardIcon icon;
    [Authored] private SceneObject selectedObject;
    [Authored] private SceneObject cantSelectObject;

    public CardIcon Icon => icon;

    /// <summary>
    /// NotSelect matches neither comparison and so hides both marks.
    /// </summary>
    public void SetState(SellSelectState state)
    {
        selectedObject.Active = state == SellSelectState.Selected;
        cantSelectObject.Active = state == SellSelectState.CannotSelect;
    }

    public void SetLongPresss(Action onLongPress) => longPress.Disposable = icon.LongPressAsObservable.Subscribe(_ => onLongPress());

    protected override void Destroyed() => longPress.Dispose();
}

/// <summary>The coins and items that the player gets for all copies of these cards.</summary>
public sealed class CardSellInfo : Component
{
    [Authored] private Item[] items = [];

    public sealed class Item
    {
        public SceneObject Root = null!;
        public BasicItemIcon Icon = null!;
        public Label Quantity = null!;
    }

    public void SetData(int[] cardMasterIdList)
    {
        // Coins are entered at 0 from the start, so they have a line even when no card can be
        // sold. The lines follow the order of ItemTypeId.
        var totals = new SortedDictionary<ItemTypeId, int> { [ItemTypeId.CurrencyCoin] = 0 };
        foreach (var id in cardMasterIdList)
        {
            // Ids of cards the player lacks, or that have no SellMaster, add nothing.
            if (UserModelManager.Instance.GetCardFromMasterId(id) is not { SellMaster: { } sale } card)
                continue;
            // Three copies at 100 coins and two at 50 give 400. An id that is passed twice counts
            // twice.
            totals[ItemTypeId.CurrencyCoin] += card.ReserveCount * sale.Currency;
            // Cards that give the same item share one line: 3 copies with 2 each and 2 copies with
            // 1 each make 8.
            if (sale.HasItem)
                totals[sale.ItemTypeId] = totals.GetValueOrDefault(sale.ItemTypeId) + card.ReserveCount * sale.ItemQuantity;
        }
        var list = totals.ToArray();
        for (var i = 0; i < items.Length; i++)
        {
            items[i].Root.Active = i < list.Length;
            // A slot without a total is already hidden, and reading the list at its index would
            // throw.
            if (i >= list.Length)
                continue;
            var total = new ItemModel(list[i].Key, list[i].Value);
            items[i].Icon.Init(total, ShowDetailType.LongPress, showFrame: false, showQuantity: false, observeQuantity: true);
            items[i].Quantity.Text = $"{total.Quantity:#,0}";
        }
    }
}

/// <summary>Shows once more whose copies will go.</summary>
public sealed class CardSellConfirmPopup : BasePopup
{
    private readonly ScrollAssistant<CardIcon> scroll = new();

    [Authored] private Button okButton;
    [Authored] private CardIcon cardIcon;
    [Authored] private ScrollView scrollRect;
    [Authored] private CardSellInfo sellInfo;

    public void Init(int[] cardMasterIdList, Action onOk)
    {
        // Keeps the order of the player's card list, not that of the ids, and shows a repeated id
        // once.
        var cards = Array.FindAll(UserModelManager.Instance.CardList, card => cardMasterIdList.Contains(card.CardMasterId));
        scroll.Init(scrollRect, cardIcon);
        scroll.Load(cards.Length, CardListPopup.FirstIcons, (icon, i) =>
        {
            icon.Init(cards[i].CreateReserveCard(), ShowDetailType.LongPress, isNeedFade: false);
            // The picture is of a copy, but the count is read from the player's own card.
            icon.SetSortParam(SortType.ReserveCount, cards[i]);
        });
        sellInfo.SetData(cardMasterIdList);
        // onOk is handed to Close instead of being called here, so closing without OK does not
        // start it from this line.
        this.OnTap(okButton, () => Close(_ => onOk()));
    }
}

/// <summary>The result of a sale.</summary>
public sealed class CardSellResultPopup : BasePopup
{
    [Authored] private SceneObject root;
    [Authored] private CardSellResultListItem listItem;

    public void Init(CardSellResultItemModel[] itemList, Action? onCompleted)
    {
        // Rows are added and none are removed, so Init is meant for one call per opened popup.
        foreach (var item in itemList)
            listItem.Copy(root).Init(item);
        AddCloseEvent(_ => onCompleted?.Invoke());
    }
}

public sealed class CardSellResultListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label quantity;

    public void Init(CardSellResultItemModel result)
    {
        itemIcon.Init(result.Item, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        // Shows After, with the gradient picked by whether the amount was added.
        quantity.Text = $"{result.After:#,0}";
        quantity.Gradient = UIManager.Instance.ColorPresetList.GetAddtion(result.IsAdd, ColorPresetType.Main);
    }
}
