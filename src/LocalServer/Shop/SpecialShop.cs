/*
 * Shows and sells bundles of items for gems. Show lists what OnSale lets through, and Buy takes
 * the gems, notes the purchase in ShopBook and gives the items. LeftOf reads those notes back by
 * bundle and period, which makes limits renew themselves. The mark for new things depends on the
 * shop's id and last seen period in the same book, and shop/clear_new at the end writes both.
 */
using BRIO;
using static BRIO.Menu.Shop.ShopSceneModel;
using SpecialProductData = Quill.Network.Exchange.Answer.SpecialShopData.SpecialProductData;

namespace LocalServer;

/// <summary>Sells bundles for gems. They arrive in the present box.</summary>
internal static class SpecialShop
{
    public const int Id = 101;

    /// <summary>Added to the numbers of bundles in the player's book: exchanges have numbers of their own.</summary>
    private const int Wares = 10_000;

    /// <summary>
    /// Bundle 7 is counted as ware 10007. A bundle without a limit gives 0 for both numbers, so
    /// callers must test Limit before they take 0 as sold out.
    /// </summary>
    private static CommonShop.LimitProductData LeftOf(BundleMasterModel bundle, ShopBook book, World world)
    {
        var bought = book.CountOf(Wares + bundle.Id, world.PeriodOf(bundle.Renewal).Period);
        return new() { max_quantity = bundle.Limit, current_quantity = Math.Max(0, bundle.Limit - bought) };
    }

    /// <summary>
    /// The practice gems are kept out of the list and the mark for new things, but Buy searches the
    /// whole table and still sells them.
    /// </summary>
    private static BundleMasterModel[] OnSale(World world) =>
        Array.FindAll(world.Master.BundleMasterAsset.ModelList, static bundle => bundle.Id != PracticeGemId);

    /// <summary>Whether there is something that the player has not looked at since it came.</summary>
    public static bool HasNew(World world, ShopBook book) => Array.Exists(OnSale(world), bundle => IsNew(bundle, book, world));

    private static bool IsNew(BundleMasterModel bundle, ShopBook book, World world)
    {
        if (bundle.Limit > 0 && LeftOf(bundle, book, world).current_quantity == 0)
            return false;
        var period = world.PeriodOf(bundle.Renewal).Period;
        // In a shop not yet known, every bundle that is not sold out is new. After that only
        // monthly ones can be, when the period last seen is not the present one.
        return !book.known.Contains(Id) || bundle.Renewal == Renewal.Monthly && !book.stocks.Exists(seen => (seen.counter, seen.period) == (Id, period));
    }

    /// <summary>
    /// Only monthly bundles show an end; the others send 0, even when their limit is renewed daily.
    /// </summary>
    public static Api.Exchange.Answer.SpecialShopData Show(World world, ShopBook book) => new()
    {
        id = Id, name = "スペシャルショップ", banner = Pictures.Banner(world, "shop_special"), display_order = 1,
        special_product_list = Array.ConvertAll(OnSale(world), bundle => new SpecialProductData
        {
            id = bundle.Id, name = bundle.Name, description = bundle.Description, display_type = bundle.IsLarge ? 2 : 1, price = bundle.Price,
            icon_banner = Pictures.Banner(world, $"special_{bundle.Id}"), gem_type = bundle.IsChargeOnly ? 1 : 2, limit_product = LeftOf(bundle, book, world),
            end_at = bundle.Renewal == Renewal.Monthly ? world.PeriodOf(bundle.Renewal).EndAt : 0, is_new = IsNew(bundle, book, world),
            detail_item_list = Array.ConvertAll(bundle.Items, static item => item.Item),
        }),
    };

    public static Api.ShopSpecialBuy.Answer Buy(Call call, int id, int count)
    {
        const int MostAtOnce = 999;
        var (world, purse, book) = (call.World, call.Account.Get<Purse>(), call.Account.Get<ShopBook>());
        var bundle = Array.Find(world.Master.BundleMasterAsset.ModelList, bundle => bundle.Id == id)
            ?? throw new Refusal(NetworkResultCode.ShopNotOpen, "この商品は、いまは売っていません");
        if (count is < 1 or > MostAtOnce)
            throw new Refusal(Refusal.BadInput, "購入できませんでした");
        // Limit 0 means unlimited and skips this check. The practice gems have a text of their
        // own.
        if (bundle.Limit > 0 && count > LeftOf(bundle, book, world).current_quantity)
            throw new Refusal(NetworkResultCode.ShopBuyOverlimit, id == PracticeGemId ? "練習用ジェムは、1日に1回だけです。\nまたあした、どうぞ！" : "購入できる回数をこえています");
        // The cast comes before the multiplication, so the total is reckoned in long: 3,000,000 ×
        // 999 is 2,997,000,000, more than an int holds. A refusal here leaves the book and the
        // presents untouched.
        purse.TakeGems((long)bundle.Price * count, bundle.IsChargeOnly, NetworkResultCode.ShopShortPayment);
        book.Note(Wares + id, world.PeriodOf(bundle.Renewal).Period, count);
        foreach (var item in bundle.Items)
            call.Give(Some(item.Type, item.Id, item.Quantity * count), $"ショップ「{bundle.Name}」");
        // LeftOf is asked again after the note, so the reply shows what remains after this
        // purchase.
        return new()
        {
            limit_product = LeftOf(bundle, book, world), charge_gem = purse.charge_gem, free_gem = purse.free_gem,
            present_count = call.PresentCount,
        };
    }
}

internal sealed class ShopSpecialBuy() : Handler<Api.ShopSpecialBuy.RequestBody>("shop/special_buy")
{
    protected override Api.ShopSpecialBuy.Answer Answer(Call call, Api.ShopSpecialBuy.RequestBody asked) =>
        SpecialShop.Buy(call, asked.product_id, asked.buy_count);
}

internal sealed class ShopClearNew() : Handler<Api.ShopClearNew.RequestBody>("shop/clear_new")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.ShopClearNew.RequestBody asked)
    {
        var id = asked.shop_id;
        // Exchanges are refused here, since their own list marks them as known.
        if (id is not (SpecialShop.Id or CostumeShop.Id))
            throw new Refusal(Refusal.BadInput, "ショップが見つかりません");
        // The monthly period is stored for either shop, and it is the one that IsNew compares for
        // monthly bundles. Another period here would leave them marked as new.
        call.Account.Get<ShopBook>().Know(id, call.World.PeriodOf(Renewal.Monthly).Period);
        return null;
    }
}
