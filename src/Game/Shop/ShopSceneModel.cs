namespace BRIO.Menu.Shop;

/// <summary>The requests of the shops. An answer is the player's state at once.</summary>
public static class ShopSceneModel
{
    /// <summary>The product that stands in for gems to buy: it is paid for with toy money.</summary>
    public const int PracticeGemId = 1;

    /// <summary>The gems that pay a price.</summary>
    public enum GemType
    {
        None,

        /// <summary>Only gems from the shop.</summary>
        Charge,
        Free,
    }

    private static UserModelManager User => UserModelManager.Instance;

    /// <summary>Makes room for so many more cards.</summary>
    public static async Task RequestCardMax(int addCount)
    {
        var data = await new Api.PlayerCardMax(addCount).Send();
        User.UpdateCardMax(data.card_max);
        User.SetTotalGem(data.charge_gem, data.free_gem);
    }

    /// <summary>Buys a product, which waits in the present box.</summary>
    public static async Task RequestBuy(int productId, int buyCount, ExchangeSpecialProductModel? product = null)
    {
        var data = await new Api.ShopSpecialBuy(productId, buyCount).Send();
        User.SetTotalGem(data.charge_gem, data.free_gem);
        product?.UpdateLimitProduct(data.limit_product);
        User.SetPresentCount(data.present_count);
        AppNotificationModel.Add(data.app_notification);
    }

    /// <summary>The costumes that a ticket is good for.</summary>
    public static async Task<ExchangeCostumeProductModel[]> RequestCostumeTicketView(int itemId) =>
        Array.ConvertAll((await new Api.ShopCostumeTicketView(itemId).Send()).costume_product_list, static data => new ExchangeCostumeProductModel(data));

    /// <summary>Answers with what the player got.</summary>
    public static async Task<ItemModel[]> RequestCostumeBuy(int costumeProductId)
    {
        var data = await new Api.ShopCostumeBuy(costumeProductId).Send();
        ItemGetResultModel.Take(data.result);
        AppNotificationModel.Add(data.app_notification);
        return ItemModel.Create(data.get_item_list);
    }

    public static async Task RequestCostumeTicketSell(int groupId, int quantity) =>
        ItemGetResultModel.Take((await new Api.ShopCostumeTicketSell(groupId, quantity).Send()).result);

    /// <summary>Says that there are too few gems, and shows the way to the shop.</summary>
    public static void OpenPurchaseConfirmPopup(GemType type)
    {
        var gems = type == GemType.Charge ? "有償ジェム" : "ジェム";
        ShopWidgets.Ask("ジェムが足りません", $"{gems}が不足しています。\nショップへ行きますか？", "ショップへ", static () =>
        {
            if (PopupManager.Instance.IsOpenPopup)
                PopupManager.Instance.CloseAll(GoToShop);
            else
                GoToShop();
        });
    }

    private static void GoToShop() => LinkModel.DoLink(LinkType.Shop, null, null);
}
