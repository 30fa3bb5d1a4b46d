/*
 * Lets the player buy costumes with gems or tickets, sell leftover tickets, or just look at what a
 * ticket offers. The two Show methods lead to two Init methods, which fill the same kind of list;
 * a null group marks the view without buying, and its rows get no price and no handlers. Buying
 * and selling send a request first, and a purchase updates the models after it. The rows and the
 * group item watch those models, so counts, sold-out marks and buttons follow without a reload.
 * CostumeTicketSellPopup asks before a sale and hands the decision back through a callback.
 */
using BRIO.Menu.Item;

namespace BRIO.Menu.Shop;

/// <summary>The costumes of a group, to buy and to try on; or, without that, those that a ticket is good for.</summary>
public sealed class ExchangeCostumeProductListPopup : BasePopup
{
    private const string AssetBundleName = "Exchange/ExchangeCostumeProductPopup";

    private readonly ScrollAssistant<ExchangeCostumeProductListItem> list = new();
    [Authored] private Label titleText;
    [Authored] private SceneObject headerJewelGroupObj;
    [Authored] private SceneObject headerTicketGroupObj;
    [Authored] private Button sellTicketButton;
    [Authored] private ItemIcon headerTicketIcon;
    [Authored] private Label headerTicketQuantityText;
    [Authored] private ScrollView scrollRect;
    [Authored] private SceneObject noCostumeObj;
    [Authored] private ExchangeCostumeProductListItem listItem;
    [Authored] private ShopCostumeDetailPopup costumeDetailPopup;
    [Authored] private CostumeTicketSellPopup ticketSellPopup;
    [Authored] private ItemUseResultPopup itemUseResultPopup;
    [Authored] private ItemGetPopupController itemGetPopupController;

    public static void Show(ExchangeCostumeShopModel shop, ExchangeCostumeGroupModel group) =>
        OpenFromAssetBundle<ExchangeCostumeProductListPopup>(AssetBundleName, popup => popup.Init(shop, group));

    /// <summary>
    /// The products are requested before the popup opens, so Init gets a finished list.
    /// </summary>
    public static void Show(ItemModel ticket) => PopupManager.Instance.Perform(async () =>
    {
        var products = await ShopSceneModel.RequestCostumeTicketView(ticket.Id);
        OpenFromAssetBundle<ExchangeCostumeProductListPopup>(AssetBundleName, popup => popup.Init(ticket, products));
    });

    private void Init(ExchangeCostumeShopModel shop, ExchangeCostumeGroupModel group)
    {
        titleText.Text = group.Name;
        noCostumeObj.Active = group.ProductModels.Length == 0;
        (headerTicketGroupObj.Active, headerJewelGroupObj.Active) = (group.IsExchangeTypeTicket, !group.IsExchangeTypeTicket);
        // CanSellTicket decides whether the button is there; the number of tickets, watched below,
        // decides whether it can be pressed.
        this.Watch(() => shop.CanSellTicket(group), canSell => sellTicketButton.Object.Active = canSell);
        if (group.IsExchangeTypeTicket)
        {
            headerTicketIcon.Init(group.CostTicket, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
            // Other groups can share the same ticket item, and purchases and sales use it up, so
            // the number is watched instead of written once.
            this.Watch(() => group.CostTicket.Quantity, quantity =>
            {
                headerTicketQuantityText.Text = $"{quantity:#,0}";
                sellTicketButton.Interactable = quantity > 0;
            });
            this.OnTap(sellTicketButton, () => PopupManager.Instance.Open(ticketSellPopup).SetUp(group, () => Sell(group)));
        }
        // OrderBy is stable and false sorts before true: sold-out costumes go to the end, and both
        // parts keep their display order. Orders 3 (sold), 2, 1 become 2, 1, 3. The order is set
        // once, so a costume bought here keeps its place while the popup is open.
        CreateCostumeProductList(group, [.. InOrder(group.ProductModels).OrderBy(static product => product.IsSoldOut)]);
    }

    /// <summary>
    /// A ticket alone brings no group, and so no price or balance, so both headers and the sale
    /// button are off. Sold-out costumes are not moved to the end here.
    /// </summary>
    private void Init(ItemModel ticket, ExchangeCostumeProductModel[] products)
    {
        titleText.Text = $"[{ticket.Name}]ラインナップ";
        (headerTicketGroupObj.Active, headerJewelGroupObj.Active, sellTicketButton.Object.Active, noCostumeObj.Active) = (false, false, false, false);
        CreateCostumeProductList(null, [.. InOrder(products)]);
    }

    private static IEnumerable<ExchangeCostumeProductModel> InOrder(ExchangeCostumeProductModel[] products) =>
        products.OrderByDescending(static product => product.DisplayOrder);

    private void CreateCostumeProductList(ExchangeCostumeGroupModel? group, ExchangeCostumeProductModel[] products)
    {
        list.Init(scrollRect, listItem);
        list.Load(products.Length, (row, i) =>
        {
            var product = products[i];
            row.Init(group, product);
            // Buy and the detail popup both need a group, so without one the row's buttons get no
            // handlers.
            if (group is null)
                return;
            row.DetailButtonClickAsObservable.Merge(row.IconButtonClickAsObservable)
                .Subscribe(_ => PopupManager.Instance.Open(costumeDetailPopup).Init(group, product)).AddTo(row);
            row.BuyButtonClickAsObservable.Subscribe(_ => Buy(group, product)).AddTo(row);
        });
    }

    private void Buy(ExchangeCostumeGroupModel group, ExchangeCostumeProductModel product)
    {
        // Gems are checked here because the row leaves its button active when they are short; the
        // player is then led to buy more. For tickets the row itself disables the button.
        if (group.IsExchangeTypeJewel && !group.HasEnoughJewel(product))
        {
            // The cast goes by number, so both enums have to give the gem kinds the same numbers.
            ShopSceneModel.OpenPurchaseConfirmPopup((ShopSceneModel.GemType)group.Type);
            return;
        }
        ShopWidgets.Ask("衣装交換", "交換しますか？", "交換", () => this.Perform(async () =>
        {
            // If the request throws, the lines below do not run and the costume stays unsold on
            // screen. After a success, the changes to group and product reach the rows through
            // their watches.
            var items = await ShopSceneModel.RequestCostumeBuy(product.Id);
            group.IncrementOwnedCostumeQuantity();
            product.SetSoldOut();
            itemGetPopupController.Open(items, "以下のアイテムを受け取りました。", null);
        }));
    }

    private void Sell(ExchangeCostumeGroupModel group) => this.Perform(async () =>
    {
        var got = UserModelManager.Instance.GetItem(group.TicketSellItem.TypeId);
        // Read before the request, since the sale changes the stock and the result popup is given
        // the old number.
        var before = got.Quantity;
        await ShopSceneModel.RequestCostumeTicketSell(group.Id, group.CostTicket.Quantity);
        PopupManager.Instance.Open(itemUseResultPopup).Init(got, before);
    });
}

/// <summary>A costume with its price.</summary>
public sealed class ExchangeCostumeProductListItem : Component
{
    private const int TapFrames = 30;

    [Authored] private Image charaIconImage;
    [Authored] private Label charaNameText;
    [Authored] private Label costumeNameText;
    [Authored] private SceneObject exchangeGroupObj;
    [Authored] private ItemIcon costIcon;
    [Authored] private SceneObject chargedMark;
    [Authored] private Label costText;
    [Authored] private SceneObject soldOutObj;
    [Authored] private Button buyButton;
    [Authored] private Button detailButton;
    [Authored] private Button iconButton;

    public Observable<Unit> DetailButtonClickAsObservable => detailButton.OnClickAsObservableWithFrame(TapFrames);
    public Observable<Unit> IconButtonClickAsObservable => iconButton.OnClickAsObservableWithFrame(TapFrames);
    public Observable<Unit> BuyButtonClickAsObservable => buyButton.OnClickAsObservableWithFrame(TapFrames);

    /// <param name="group">Without one, the costume is only shown.</param>
    /// <param name="product">The costume.</param>
    public void Init(ExchangeCostumeGroupModel? group, ExchangeCostumeProductModel product)
    {
        charaIconImage.Show(product.IconBannerModel);
        (costumeNameText.Text, charaNameText.Text) = (product.Name, product.HeroineName);
        (exchangeGroupObj.Active, detailButton.Object.Active, soldOutObj.Active) = (group is not null, group is not null, false);
        if (group is null)
            return;
        var isForTickets = group.IsExchangeTypeTicket;
        // Both gem kinds use the item of GemTotal for the icon; chargedMark below shows when
        // charged gems are needed.
        var cost = isForTickets ? product.CostTicket : UserModelManager.Instance.GetItem(ItemTypeId.GemTotal);
        costIcon.Init(cost, ShowDetailType.None, showFrame: false, showQuantity: false);
        costText.Text = isForTickets ? $"{product.CostTicket.Quantity}" : $"{product.Price:#,0}";
        chargedMark.Active = group.Type == ExchangeCostumeGroupModel.ExchangeType.ChargeGem;
        // The price gives way to the sold-out mark after SetSoldOut, without a new Init.
        this.Watch(() => product.IsSoldOut, isSoldOut => (soldOutObj.Active, exchangeGroupObj.Active) = (isSoldOut, !isSoldOut));
        // Short tickets disable the button, but short gems do not, because Buy then offers more
        // gems.
        this.Watch(() => !product.IsSoldOut && (group.IsExchangeTypeJewel || group.HasEnoughTicket(product)), canBuy => buyButton.Interactable = canBuy);
    }
}

/// <summary>A group of costumes, and how many of them the player has.</summary>
public sealed class ExchangeCostumeGroupListItem : Component
{
    [Authored] private SceneObject newObj;
    [Authored] private Label groupNameText;
    [Authored] private Image groupIconImage;
    [Authored] private Label exchangedQuantityText;
    [Authored] private Label ownedTicketText;
    [Authored] private Label expirationText;
    [Authored] private Button detailButton;

    public Observable<Unit> DetailButtonClickedAsObservable => detailButton.OnClickAsObservableWithFrame(30);

    public void Init(ExchangeCostumeGroupModel model)
    {
        groupIconImage.Show(model.IconBannerModel);
        groupNameText.Text = model.Name;
        // The list forgets what is new as soon as it has been shown.
        var isNew = model.IsNew;
        // isNew is a copy, so the mark survives ClearNew. It goes when the last costume is bought:
        // 4/5 keeps it, 5/5 hides it.
        this.Watch(() => model.OwnedCostumeQuantity, owned =>
        {
            exchangedQuantityText.Text = $"交換済み　{owned}/{model.TotalCostumeQuantity}";
            newObj.Active = isNew && !model.IsComplete;
        });
        (ownedTicketText.Object.Active, expirationText.Object.Active) = (model.IsExchangeTypeTicket, model.IsEndAtValid);
        if (model.IsExchangeTypeTicket)
            this.Watch(() => model.CostTicket.Quantity, quantity => ownedTicketText.Text = $"所持チケット： {quantity}枚");
        // An end_at of 0 means that there is no end, so EndText is not read then.
        if (model.IsEndAtValid)
            expirationText.Text = model.EndText;
    }
}

/// <summary>Asks whether to sell all tickets that are left.</summary>
public sealed class CostumeTicketSellPopup : BasePopup
{
    [Authored] private Label messageText;
    [Authored] private ShopChange ticketInfo;
    [Authored] private ShopChange getItemInfo;
    [Authored] private Button buyButton;

    public void SetUp(ExchangeCostumeGroupModel group, Action onBuyButtonClicked)
    {
        var (ticket, price) = (group.CostTicket, group.TicketSellItem);
        // This is the player's own stock; price.Quantity is what one ticket brings.
        var owned = UserModelManager.Instance.GetItem(price.TypeId).Quantity;
        messageText.Text = $"{ticket.Name}を{ticket.Quantity}枚売却し\n{price.Name}を入手しますか？";
        ticketInfo.Init(ticket, ticket.Quantity, 0);
        // Shows the stock before and after: with 5 owned, 10 per ticket and 3 tickets, it goes
        // from 5 to 5 + 10 * 3 = 35.
        getItemInfo.Init(price, owned, owned + price.Quantity * ticket.Quantity);
        this.OnTap(buyButton, () =>
        {
            // Starts the sale; the popup closes without waiting for the answer, and the result
            // comes in a popup of its own.
            onBuyButtonClicked();
            Close();
        });
    }
}
