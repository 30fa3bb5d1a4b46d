/*
 * Carries a special product from its row in the shop to the finished purchase. A row holder fills
 * its cells and passes their taps on to the callbacks it was given. The select popup asks for a
 * count, sends the purchase and then opens the result popup; it can also open the detail popup on
 * the way. They all work on the same product model, and the request updates its limit, so a cell
 * that watches the model changes without being filled again.
 */
namespace BRIO.Menu.Shop;

/// <summary>A row of the special shop: one large product, or two.</summary>
public sealed class ShopSpecialListItemHolder : Component
{
    [Authored] private ShopSpecialListItem doubleSize;
    [Authored] private ShopSpecialListItem[] singleSize = [];

    /// <summary>
    /// The first product decides the layout for the whole row, so the array must not be empty. A
    /// double row puts its product into the large cell and is meant to hold just one; otherwise
    /// there may be no more products than small cells.
    /// </summary>
    public void Init(ExchangeSpecialProductModel[] products,
        Action<ExchangeSpecialProductModel> onDetailClicked, Action<ExchangeSpecialProductModel> onBuyClicked)
    {
        var isDouble = products[0].IsDouble;
        doubleSize.Object.Active = isDouble;
        // Also hides small cells left over: one ordinary product in a row of two leaves the second
        // cell hidden.
        for (var i = 0; i < singleSize.Length; i++)
            singleSize[i].Object.Active = !isDouble && i < products.Length;
        for (var i = 0; i < products.Length; i++)
        {
            // Both are declared inside the loop, so each subscription below keeps its own product.
            var (cell, product) = (isDouble ? doubleSize : singleSize[i], products[i]);
            cell.Init(product);
            // Tied to the cell, so the subscription ends when the cell does.
            cell.OnDetailAsObservable.Subscribe(_ => onDetailClicked(product)).AddTo(cell);
            cell.OnBuyAsObservable.Subscribe(_ => onBuyClicked(product)).AddTo(cell);
        }
    }
}

/// <summary>A bundle with its price.</summary>
public sealed class ShopSpecialListItem : Component
{
    [Authored] private Label nameText;
    /// <summary>
    /// Optional: a cell may be laid out without a description, and Init then skips it.
    /// </summary>
    [Authored] private Label? descriptionText;
    [Authored] private Image iconImage;
    [Authored] private Button detailButton;
    [Authored] private Label remainDaysText;
    [Authored] private SceneObject remainDaysBalloon;
    [Authored] private Label remainCountText;
    [Authored] private SceneObject chargeGemMark;
    [Authored] private Label priceText;
    [Authored] private SceneObject soldOutObject;
    [Authored] private Button buyButton;
    [Authored] private SceneObject newObject;

    public Observable<Unit> OnDetailAsObservable => detailButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> OnBuyAsObservable => buyButton.OnClickAsObservableWithTime(0.5f);

    public void Init(ExchangeSpecialProductModel product)
    {
        iconImage.Show(product.IconBannerModel);
        (nameText.Text, priceText.Text, remainDaysText.Text) = (product.Name, $"{product.Price:#,0}", product.GetCurrentLimitDay());
        if (descriptionText.Exists())
            descriptionText.Text = product.Description;
        (remainDaysBalloon.Active, remainCountText.Object.Active) = (product.IsEndAt, product.IsLimitProduct);
        chargeGemMark.Active = product.GemType == ShopSceneModel.GemType.Charge;
        // The list forgets what is new as soon as it has been shown.
        var isNew = product.IsNew;
        // Follows the model, so a purchase changes the text at once. With a maximum of 5 and 3
        // left it reads "5回限定!(残り 3回)"; a negative rest is shown as 0. The label is hidden for
        // products without a limit.
        this.Watch(() => product.CurrentQuantity, left => remainCountText.Text = $"{product.MaxQuantity}回限定!(残り {Math.Max(0, left)}回)");
        // The sold-out mark and the buy button take turns, and a product that can't be bought
        // isn't marked as new.
        this.Watch(() => product.IsPurchasePossible, canBuy =>
            (soldOutObject.Active, buyButton.Object.Active, newObject.Active) = (!canBuy, canBuy, canBuy && isNew));
    }
}

/// <summary>Asks how many bundles to buy.</summary>
public sealed class ShopSpecialSelectPopup : BasePopup
{
    [Authored] private Image iconImage;
    [Authored] private Button detailButton;
    [Authored] private Label nameText;
    [Authored] private Label countText;
    [Authored] private CountSlider slider;
    [Authored] private ItemIcon[] itemIcons = [];
    [Authored] private Label costText;
    [Authored] private Button okButton;
    [Authored] private ShopSpecialResultPopup resultPopup;
    [Authored] private ShopSpecialDetailPopup detailPopup;

    public void Init(ExchangeSpecialProductModel product)
    {
        iconImage.Show(product.IconBannerModel);
        nameText.Text = product.Name;
        for (var i = 0; i < itemIcons.Length; i++)
        {
            // Spare icons are hidden. Items beyond the number of icons don't appear here, but the
            // detail popup lists them all.
            itemIcons[i].Object.Active = i < product.DetailItemList.Length;
            if (i < product.DetailItemList.Length)
                itemIcons[i].Init(product.DetailItemList[i], ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        }
        // Taken once on opening; it is both the slider's upper end and the number after the slash.
        var most = product.GetMaxCount();
        slider.Init(most, count =>
        {
            countText.Text = $"<size=40><color=#0E7F82>{count}</color></size>/{most}";
            costText.Text = $"{count * product.Price:#,0}";
            // With a maximum of zero the popup still opens, but nothing can be ordered.
            okButton.Interactable = count > 0;
        });
        this.OnTap(detailButton, () => PopupManager.Instance.Open(detailPopup).Init(product));
        this.OnTap(okButton, async () =>
        {
            // Read before the request, so that the result shows the count that was ordered even if
            // the slider moves in the meantime.
            var count = slider.Count;
            // The product goes along so that its remaining limit is updated from the answer. If
            // the request throws, the popup stays open and no result appears.
            await ShopSceneModel.RequestBuy(product.Id, count, product);
            Close(_ => PopupManager.Instance.Open(resultPopup).Init(product, count));
        });
    }
}

/// <summary>The description of a bundle, and its items.</summary>
public sealed class ShopSpecialDetailPopup : BasePopup
{
    private readonly ScrollAssistant<ShopSpecialItem> list = new();
    [Authored] private Image iconImage;
    [Authored] private Label nameText;
    [Authored] private Label descriptionText;
    [Authored] private Label endText;
    [Authored] private ScrollView scrollRect;
    [Authored] private ShopSpecialItem listItem;

    public void Init(ExchangeSpecialProductModel product)
    {
        iconImage.Show(product.IconBannerModel);
        (nameText.Text, descriptionText.Text, endText.Text) = (product.Name, product.Description, product.IsEndAt ? product.EndText : "");
        var items = product.DetailItemList;
        list.Init(scrollRect, listItem);
        // Quantities here are those of a single bundle, whatever count the select popup shows.
        list.Load(items.Length, (row, i) => row.Init(items[i], $"{items[i].Quantity:#,0}個"));
    }
}

/// <summary>The bundle that was bought. It waits in the present box.</summary>
public sealed class ShopSpecialResultPopup : BasePopup
{
    private readonly ScrollAssistant<ShopSpecialItem> list = new();
    [Authored] private Label nameText;
    [Authored] private ScrollView scrollRect;
    [Authored] private ShopSpecialItem listItem;

    /// <summary>
    /// The count is the number of bundles bought, not of items.
    /// </summary>
    public void Init(ExchangeSpecialProductModel product, int selectCount)
    {
        nameText.Text = $"{product.Name}を購入して";
        var items = product.DetailItemList;
        list.Init(scrollRect, listItem);
        // Shows the total over all bundles: 2 bundles with 600 of an item read "×1,200".
        list.Load(items.Length, (row, i) => row.Init(items[i], $"×{selectCount * items[i].Quantity:#,0}"));
    }
}

/// <summary>An item of a bundle.</summary>
public sealed class ShopSpecialItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label nameText;
    [Authored] private Label quantityText;

    /// <summary>
    /// The quantity comes as finished text because the callers word it differently: "個" after the
    /// amount of one bundle, "×" before the total bought. The icon's own quantity is turned off, as
    /// it would show only the amount for one bundle.
    /// </summary>
    public void Init(ItemModel item, string quantity)
    {
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (nameText.Text, quantityText.Text) = (item.Name, quantity);
    }
}
