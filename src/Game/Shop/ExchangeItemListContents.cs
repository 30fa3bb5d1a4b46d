/*
 * Fills one swipeable page of the exchange with a header and one of three lists. Init has to run
 * before UpdateList, because it gives the scroll assistants their scroll rect and row templates;
 * the UpdateList overload then decides which assistant loads rows. A tap on a goods row leads
 * through the count popup to ExchangeModel.RequestGet, and its answer to the popups that tell what
 * was received. Bundles and costumes open popups of their own. ExchangeGoods is the row for goods:
 * it follows its model and reports taps, while the page decides what they do.
 */
using BRIO.Menu.Shop;

namespace BRIO.Menu.Exchange;

/// <summary>A page of the exchange: what one can pay with, and what there is to have. It lists goods, bundles or costumes.</summary>
public sealed class ExchangeItemListContents : Component
{
    private const int RowsOfAPage = 16;

    /// <summary>
    /// Holds the watches of the exchange header. Reset clears it, which leaves it usable for the
    /// next page; only Destroyed disposes it, after which added watches would be disposed at once.
    /// </summary>
    private readonly CompositeDisposable header = [];
    private readonly ScrollAssistant<ExchangeGoods> scroll = new();
    private readonly ScrollAssistant<ShopSpecialListItemHolder> specialShopScroll = new();
    private readonly ScrollAssistant<ExchangeCostumeGroupListItem> costumeGroupScroll = new();

    [Authored] private Label title;
    [Authored] private SceneObject exchangeHeaderObj;
    [Authored] private Label refreshText;
    [Authored] private ItemIcon playerItemIcon;
    [Authored] private Label playerItemQuantity;
    [Authored] private SceneObject specialShopHeaderObj;
    [Authored] private PageSwipeScrollRect itemScrollRect;

    [Authored] private ExchangeGoods goodsItem;
    [Authored] private ShopSpecialListItemHolder specialItem;
    [Authored] private ExchangeCostumeGroupListItem costumeGroupItem;

    [Authored] private ExchangeCountSelectPopup countSelectPopup;
    [Authored] private ItemGetPopup itemGetPopup;
    [Authored] private ItemDetailPopup itemDetailPopup;
    [Authored] private CardDetailPopup cardDetailPopup;
    [Authored] private ShopSpecialDetailPopup specialDetailPopup;
    [Authored] private ShopSpecialSelectPopup specialSelectPopup;
    [Authored] private ItemGetPopupController itemGetPopupController;

    // The parts above the list

    public void Init(ExchangeModel model, PageSwipeController controller)
    {
        // Has to come first: Reset clears the header's watches, so any that were added before it
        // would be lost.
        Reset(model.Name, isExchange: true, controller);
        playerItemIcon.Init(model.MainItem, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        // MainItem is read through the model each time, because RequestGet may replace the
        // instance after a trade. A captured item could go on showing the old stock.
        header.Add(this.Watch(() => model.MainItem.Quantity, quantity => playerItemQuantity.Text = $"{quantity:#,0}"));
        // The time only triggers the refresh; its value is ignored and the message is worked out
        // anew from the model.
        header.Add(this.Watch(static () => TimeManager.Instance.GetCurrentTime(), _ => refreshText.Text = model.GetLimitMessage()));
    }

    public void Init(string titleName, PageSwipeController controller) => Reset(titleName, isExchange: false, controller);

    private void Reset(string name, bool isExchange, PageSwipeController controller)
    {
        // The page can be initialised again for another model. Without this, the watches of the
        // former one would go on writing to the same labels.
        header.Clear();
        title.Text = name;
        (exchangeHeaderObj.Active, specialShopHeaderObj.Active) = (isExchange, !isExchange);
        itemScrollRect.Init(controller);
        scroll.Init(itemScrollRect, goodsItem);
        specialShopScroll.Init(itemScrollRect, specialItem);
        costumeGroupScroll.Init(itemScrollRect, costumeGroupItem);
    }

    // Goods

    public void UpdateList(ExchangeModel model) => scroll.Load(model.GooldsList.Length, RowsOfAPage, (row, i) =>
    {
        var goods = model.GooldsList[i];
        row.Init(goods);
        // IsEmpty is checked at the tap and not when the row is filled, since a trade can use up
        // the last one while the row is on show.
        row.ClickAsObservable.Where(_ => !goods.IsEmpty).Subscribe(_ => Trade(model, goods)).AddTo(row);
        row.OnDetailAsObservable.Subscribe(_ => ShowDetail(goods.GetItem)).AddTo(row);
    });

    private void ShowDetail(ItemModel item)
    {
        if (item.Card is { } card)
            PopupManager.Instance.Open(cardDetailPopup).Init(card, CardDetailType.Normal);
        else
            PopupManager.Instance.Open(itemDetailPopup).Init(item, false);
    }

    private void Trade(ExchangeModel model, ExchangeGoodsModel goods)
    {
        // The count is 0 when the stock is below the price (250 / 300 = 0), when no trades are
        // left or when the price is 0. It is worked out again here, at the tap.
        if (goods.GetGettableCount() < 1)
            PopupManager.Instance.OpenOK("", "アイテム不足です", null);
        else
            PopupManager.Instance.Open(countSelectPopup).Init(goods, async count => ShowGot(await model.RequestGet(goods, count)));
    }

    /// <summary>Tells of the bought item. One that there was no room for is told only as one that waits in the present box.</summary>
    private void ShowGot((ItemModel Item, ItemModel[] Gifts) got)
    {
        var (item, gifts) = got;
        // The match is by TypeId, so a single gift of the same kind as the item is enough to skip
        // the item's own popup. Otherwise that popup comes first and gets ShowGifts as its
        // callback.
        if (Array.Exists(gifts, gift => gift.TypeId == item.TypeId))
            ShowGifts();
        else
            PopupManager.Instance.Open(itemGetPopup).Init(item, $"以下の{(item.Type == ItemType.Card ? "声優" : "アイテム")}を受け取りました。", ShowGifts);

        // Gifts may be empty here. The callback's CloseAll also takes away the count popup, which
        // does not close itself.
        void ShowGifts() => itemGetPopupController.OpenGift(gifts, static () => PopupManager.Instance.CloseAll(null));
    }

    // Bundles

    public void UpdateList(ExchangeSpecialProductModel[] productList)
    {
        // The index i counts rows, not products: one large product followed by three small ones
        // gives three rows, [large], [small, small] and [small].
        var rows = ExchangeSpecialProductModel.Pack(productList);
        specialShopScroll.Load(rows.Length, RowsOfAPage, (row, i) =>
        {
            row.Init(rows[i], product => PopupManager.Instance.Open(specialDetailPopup).Init(product), Buy);
            // Products lose their mark when their row is loaded, not when they are opened. It
            // comes after row.Init, so that Init still finds IsNew as it was.
            Array.ForEach(rows[i], static product => product.ClearNew());
        });
    }

    private void Buy(ExchangeSpecialProductModel product)
    {
        // Having exactly the price is enough. The balance depends on the gem type: Charge counts
        // GemCharge, the others count GemTotal. A player who is short is led to buying gems of the
        // product's type instead.
        if (product.IsItemQuantity())
            PopupManager.Instance.Open(specialSelectPopup).Init(product);
        else
            ShopSceneModel.OpenPurchaseConfirmPopup(product.GemType);
    }

    // Costumes

    public void UpdateList(ExchangeCostumeShopModel shop) => costumeGroupScroll.Load(shop.CostumeGroupModels.Length, RowsOfAPage, (row, i) =>
    {
        var group = shop.CostumeGroupModels[i];
        row.Init(group);
        row.DetailButtonClickedAsObservable.Subscribe(_ => ExchangeCostumeProductListPopup.Show(shop, group)).AddTo(row);
        // Loading the row counts as having seen the group, so the shop's HasNewItem stays true
        // until the rows of all its new groups have been loaded.
        group.ClearNew();
    });

    protected override void Destroyed() => header.Dispose();
}

/// <summary>Something that can be traded for, with its price.</summary>
public sealed class ExchangeGoods : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Button button;
    [Authored] private Button detailButton;
    [Authored] private Label goodsName;
    [Authored] private Label count;
    [Authored] private ItemIcon costIcon;
    [Authored] private Label price;
    [Authored] private Label limit;
    [Authored] private SceneObject limitBallonObj;
    [Authored] private SceneObject soldOutObject;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> OnDetailAsObservable => detailButton.OnClickAsObservableWithTime(0.5f);

    /// <summary>
    /// Names, price and days left are set once. The remaining count, the sold-out sign and the
    /// button are watched, so they follow a trade without the list being loaded again.
    /// </summary>
    public void Init(ExchangeGoodsModel model)
    {
        itemIcon.Init(model.GetItem, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        costIcon.Init(model.CostItem, ShowDetailType.None, showFrame: false, showQuantity: false);
        (goodsName.Text, price.Text, limit.Text) = (model.GetName(), $"{model.CostItem.Quantity:#,0}", model.GetCurrentLimitDay());
        (count.Object.Active, limitBallonObj.Active) = (model.HasCountLimit, model.EndAt != 0);
        // Without a count limit LimitCount stays at 999, but the label is hidden then.
        this.Watch(() => model.LimitCount, left => count.Text = $"あと{left}回");
        // Sold-out goods lose the button altogether, whereas goods that merely cannot be traded
        // now keep it, disabled by the watch below.
        this.Watch(() => model.IsEmpty, isEmpty => (soldOutObject.Active, button.Object.Active) = (isEmpty, !isEmpty));
        this.Watch(() => model.GetGettableCount() > 0, canTrade => button.Interactable = canTrade);
    }
}
