namespace BRIO.Menu.Shop;

/// <summary>What the shops ask of the server. What a request brings stays here for whoever has sent it.</summary>
public sealed class ShopSceneModel
{
    /// <summary>The product that stands in for gems to buy: it is paid for with toy money.</summary>
    public const int PracticeGemId = 1;

    /// <summary>What pays a price.</summary>
    public enum GemType
    {
        None,

        /// <summary>Only gems from the shop.</summary>
        Charge,
        Free,
    }

    public ShopGemAcquisitionModel[] GemAcquisitionList { get; private set; } = [];
    public ShopGemExpenditureModel[] GemExpenditureList { get; private set; } = [];
    public ExchangeCostumeProductModel[] ExchangeCostumeProductModels { get; private set; } = [];
    public ItemModel[] GetCostumeItems { get; private set; } = [];

    private static UserModelManager User => UserModelManager.Instance;

    public void RequestGemHistory(Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ShopGemHistory();
        command.Play(() =>
        {
            GemAcquisitionList = Array.ConvertAll(command.ResponseData.acquisition_list, static data => new ShopGemAcquisitionModel(data));
            GemExpenditureList = Array.ConvertAll(command.ResponseData.expenditure_list, static data => new ShopGemExpenditureModel(data));
            onCompleted();
        }, onError);
    }

    public void RequestCardMax(int addCount, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.PlayerCardMax(addCount);
        command.Play(() =>
        {
            User.UpdateCardMax(command.ResponseData.card_max);
            User.SetTotalGem(command.ResponseData.charge_gem, command.ResponseData.free_gem);
            onCompleted();
        }, onError);
    }

    /// <summary>What was bought waits in the present box.</summary>
    public void RequestBuy(int productId, int buyCount, ExchangeSpecialProductModel? product, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ShopSpecialBuy(productId, buyCount);
        command.Play(() =>
        {
            var data = command.ResponseData;
            User.SetTotalGem(data.charge_gem, data.free_gem);
            product?.UpdateLimitProduct(data.limit_product);
            User.SetPresentCount(data.present_count);
            AppNotificationModel.Add(data.app_notification);
            onCompleted();
        }, onError);
    }

    public void RequestCostumeTicketView(int itemId, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ShopCostumeTicketView(itemId);
        command.Play(() =>
        {
            ExchangeCostumeProductModels = Array.ConvertAll(command.ResponseData.costume_product_list, static data => new ExchangeCostumeProductModel(data));
            onCompleted();
        }, onError);
    }

    /// <param name="costumeProductId">The costume.</param>
    /// <param name="onCompleted">Gets the player's items that have changed.</param>
    /// <param name="onError">Nothing was bought.</param>
    public void RequestCostumeBuy(int costumeProductId, Action<ItemModel[]> onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ShopCostumeBuy(costumeProductId);
        command.Play(() =>
        {
            GetCostumeItems = ItemModel.Create(command.ResponseData.get_item_list);
            var result = new ItemGetResultModel(command.ResponseData.result);
            AppNotificationModel.Add(command.ResponseData.app_notification);
            onCompleted(result.UpdateItemList);
        }, onError);
    }

    /// <inheritdoc cref="RequestCostumeBuy"/>
    public static void RequestCostumeTicketSell(int groupId, int quantity, Action<ItemModel[]> onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ShopCostumeTicketSell(groupId, quantity);
        command.Play(() => onCompleted(new ItemGetResultModel(command.ResponseData.result).UpdateItemList), onError);
    }

    public void RequestClearNew(int shopId, Action? onCompleted, Api.ErrorDelegate onError) => new Api.ShopClearNew(shopId).Play(() => onCompleted?.Invoke(), onError);

    /// <summary>Says that there are too few gems, and shows the way to the shop.</summary>
    public static void OpenPurchaseConfirmPopup(GemType type) => ShopWidgets.Ask("ジェムが足りません", $"{(type == GemType.Charge ? "有償ジェム" : "ジェム")}が不足しています。\nショップへ行きますか？", "ショップへ",
        static () =>
        {
            if (PopupManager.Instance.IsOpenPopup)
                PopupManager.Instance.CloseAll(GoToShop);
            else
                GoToShop();
        });

    private static void GoToShop() => LinkModel.DoLink(LinkType.Shop, null, null);
}

public sealed class ShopGemAcquisitionModel(Api.ShopGemHistory.Answer.AcquisitionData data)
{
    private const int ForFree = 1;

    public DateTime GetAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.get_at);
    public string Payment => data.type == ForFree ? "無料" : $"{data.price:#,0}円";
    public int Quantity => data.quantity;
}

public sealed class ShopGemExpenditureModel(Api.ShopGemHistory.Answer.ExpenditureData data)
{
    public DateTime CostAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.cost_at);
    public string UseType => data.use_type;
    public int Quantity => data.quantity;
}
