using BRIO;
using SpecialProductData = Quill.Network.Exchange.Answer.SpecialShopData.SpecialProductData;

namespace LocalServer;

/// <summary>Sells bundles for gems. They arrive in the present box.</summary>
internal static class SpecialShop
{
    public const int Id = 101;

    private static readonly Bundle[] Bundles =
    [
        new(2, "ようこそ福袋", "こだまボイスからの、はじめましてのごあいさつ。\nスカウト名刺と、稽古のおともがひとそろい。", true, false, 100, 1, Renewal.Never,
            [Some(ItemType.GachaTicket, 1, 3), Some(ItemType.StaminaRecovery, 1, 3), Some(ItemType.CardExp, 2, 5), Some(ItemType.Currency, 1, 5000)]),
        new(3, "のどあめ缶", "大きなのどあめが3つ。しゃべりすぎた日に。", false, false, 120, 5, Renewal.Monthly, [Some(ItemType.StaminaRecovery, 2, 3)]),
        new(4, "発声大全セット", "枕にもなる厚さの本と、早口ことば集。", false, false, 150, 5, Renewal.Monthly, [Some(ItemType.CardExp, 3, 4), Some(ItemType.Skill, 1, 3)]),
        new(5, "おまけ袋まつり", "ちなみのおまけ袋が10個。なにが出るかは、ちなみも知らない。", false, false, 200, 0, Renewal.Never, [Some(ItemType.RandomItemBox, 1, 10)]),
        new(6, "差し入れの詰めあわせ", "花束とプリン。だれに会うときも、手ぶらにならない。", false, false, 180, 3, Renewal.Monthly, [Some(ItemType.PortalGift, 21, 3), Some(ItemType.PortalGift, 22, 2)]),
        new(7, "看板声優の夜会セット", "有償ジェムだけの、とっておき。\n金のスカウト名刺と、仕立て券が入っています。", true, true, 300, 1, Renewal.Monthly,
            [Some(ItemType.GachaTicket, 2, 2), Some(ItemType.CostumeTicket, 1, 1), Some(ItemType.Overlimit, 1, 1)]),
        new(8, "月間パスポート", "受け取ったつぎの日から30日のあいだ、\n事務所に来るたびに、ジェムや差し入れがとどく。", true, true, 300, 1, Renewal.Monthly, [Some(ItemType.Pass, 1, 1)]),
    ];

    /// <summary>Takes the place of a shop that wants real money. It costs nothing, and there is one a day.</summary>
    private static readonly Bundle Practice = new(BRIO.Menu.Shop.ShopSceneModel.PracticeGemId, "練習用ジェム", "", false, false, 0, 1, Renewal.Daily, [Some(ItemType.Gem, 2, 100)]);

    private sealed record Bundle(int Id, string Name, string Description, bool IsLarge, bool IsChargeOnly, int Price, int Limit, Renewal Renewal, Common.ItemData[] Items)
    {
        /// <summary>What the player's book has it under: exchanges have numbers of their own.</summary>
        public int Ware => 10_000 + Id;

        public CommonShop.LimitProductData LeftFor(ShopBook book, World world) =>
            new() { max_quantity = Limit, current_quantity = Limit == 0 ? 0 : Math.Max(0, Limit - book.CountOf(Ware, world.PeriodOf(Renewal).Period)) };
    }

    public static Api.Exchange.Answer.SpecialShopData Show(World world, ShopBook book) => new()
    {
        id = Id, name = "スペシャルショップ", banner = Pictures.Banner(world, "shop_special"), display_order = 1,
        special_product_list = Array.ConvertAll(Bundles, bundle => new SpecialProductData
        {
            id = bundle.Id, name = bundle.Name, description = bundle.Description, display_type = bundle.IsLarge ? 2 : 1, price = bundle.Price,
            icon_banner = Pictures.Banner(world, $"special_{bundle.Id}"), gem_type = bundle.IsChargeOnly ? 1 : 2, limit_product = bundle.LeftFor(book, world),
            end_at = bundle.Renewal == Renewal.Monthly ? world.PeriodOf(bundle.Renewal).EndAt : 0, is_new = !book.known.Contains(Id), detail_item_list = bundle.Items,
        }),
    };

    public static Api.ShopSpecialBuy.Answer Buy(Call call, int id, int count)
    {
        const int MostAtOnce = 999;
        var (world, purse, book, presents) = (call.World, call.Account.Get<Purse>(), call.Account.Get<ShopBook>(), call.Account.Get<PresentBox>());
        var bundle = id == Practice.Id ? Practice : Array.Find(Bundles, bundle => bundle.Id == id) ?? throw new Refusal(NetworkResultCode.ShopNotOpen, "この商品は、いまは売っていません");
        if (count is < 1 or > MostAtOnce)
            throw new Refusal(Refusal.BadInput, "購入できませんでした");
        if (bundle.Limit > 0 && count > bundle.LeftFor(book, world).current_quantity)
            throw new Refusal(NetworkResultCode.ShopBuyOverlimit, bundle == Practice ? "練習用ジェムは、1日に1回だけです。\nまたあした、どうぞ！" : "購入できる回数をこえています");
        purse.TakeGems((long)bundle.Price * count, bundle.IsChargeOnly, NetworkResultCode.ShopShortPayment);
        book.Note(bundle.Ware, world.PeriodOf(bundle.Renewal).Period, count);
        foreach (var item in bundle.Items)
            presents.Put(Some((ItemType)item.type, item.id, item.quantity * count), $"ショップ「{bundle.Name}」", world.Time);
        return new()
        {
            limit_product = bundle.LeftFor(book, world), charge_gem = purse.charge_gem, free_gem = purse.free_gem,
            present_count = presents.CountAt(world.Time),
        };
    }
}

internal sealed class ShopSpecialBuy() : Handler<Api.ShopSpecialBuy.RequestBody>("shop/special_buy")
{
    protected override Api.ShopSpecialBuy.Answer Answer(Call call, Api.ShopSpecialBuy.RequestBody asked) => SpecialShop.Buy(call, asked.product_id, asked.buy_count);
}

internal sealed class ShopClearNew() : Handler<Api.ShopClearNew.RequestBody>("shop/clear_new")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.ShopClearNew.RequestBody asked)
    {
        var id = asked.shop_id;
        if (id is not (SpecialShop.Id or CostumeShop.Id))
            throw new Refusal(Refusal.BadInput, "ショップが見つかりません");
        call.Account.Get<ShopBook>().Know(id);
        return null;
    }
}
