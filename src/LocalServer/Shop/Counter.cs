using BRIO;

namespace LocalServer;

/// <summary>An exchange: everything there is paid for with one kind of item.</summary>
internal sealed record Counter(int Id, string Name, ItemType PayType, int PayId, Renewal Renewal, Ware[] Wares)
{
    public static readonly Counter[] All =
    [
        new(1, "フレンド交換所", ItemType.Currency, 2, Renewal.Daily,
        [
            new(101, 100, Some(ItemType.StaminaRecovery, 1, 1), 3), new(102, 150, Some(ItemType.StaminaRecovery, 3, 1), 3),
            new(103, 50, Some(ItemType.CardExp, 1, 5), 10), new(104, 200, Some(ItemType.CardExp, 2, 3), 5),
            new(105, 80, Some(ItemType.PortalGift, 21, 1), 5), new(106, 300, Some(ItemType.GachaTicket, 1, 1), 1),
            new(107, 20, Some(ItemType.Currency, 1, 500)),
        ]),
        new(2, "思い出ノート交換所", ItemType.MemoryNote, 1, Renewal.Monthly,
        [
            new(201, 20, Some(ItemType.Overlimit, 1, 1), 2), new(202, 30, Some(ItemType.Card, 1203, 1), 1),
            new(203, 10, Some(ItemType.GachaTicket, 2, 1), 1), new(204, 5, Some(ItemType.CardExp, 3, 1), 10),
            new(205, 4, Some(ItemType.Skill, 2, 1), 10), new(206, 3, Some(ItemType.PortalGift, 22, 1), 10),
            new(207, 1, Some(ItemType.Currency, 1, 1500)),
        ]),
        new(3, "没シナリオ再生工房", ItemType.Scenario, 1, Renewal.Monthly,
        [
            new(301, 5, Some(ItemType.ItemChoice, 1, 1), 3), new(302, 3, Some(ItemType.Usable, 1, 1), 3),
            new(303, 8, Some(ItemType.ShowingTicket, 99, 1), 1), new(305, 4, Some(ItemType.Usable, 3, 1), 1), new(304, 1, Some(ItemType.Skill, 1, 1)),
        ]),
        new(4, "演技祭メダル交換所", ItemType.GradeFesPoint, 1, Renewal.Monthly,
        [
            new(401, 25, Some(ItemType.CostumeTicket, 1, 1), 1), new(402, 10, Some(ItemType.StepupSubsusitute, 1, 1), 1),
            new(403, 6, Some(ItemType.Skill, 3, 1), 3), new(404, 5, Some(ItemType.PortalGift, 23, 1), 3),
            new(405, 2, Some(ItemType.StaminaRecovery, 4, 1), 5), new(406, 1, Some(ItemType.CardExp, 2, 2)),
        ]),
        new(5, "おまつり交換所", ItemType.EventExchangePoint, 1, Renewal.WithEvents,
        [
            new(501, 100, Some(ItemType.GachaTicket, 2, 1), 1), new(502, 30, Some(ItemType.EventGachaCoin, 1, 5), 5),
            new(503, 20, Some(ItemType.FixedItemBox, 2, 1), 3), new(504, 10, Some(ItemType.RandomItemBox, 1, 1), 10),
            new(505, 5, Some(ItemType.StaminaRecovery, 1, 1), 10), new(506, 1, Some(ItemType.Currency, 1, 200)),
        ]),
        new(6, "ないしょの交換所", ItemType.SpecialExchange, 1, Renewal.Never,
        [
            new(601, 1, Some(ItemType.GachaChoice, 1, 1)), new(602, 1, Some(ItemType.CostumeTicket, 1, 1)),
            new(603, 1, Some(ItemType.RandomItemBox, 2, 10)),
        ]),
        new(7, "中古レコード市", ItemType.Currency, 1, Renewal.Never,
        [
            .. Records(3_000, 1, 4, 12, 13, 31, 32), .. Records(8_000, 7, 33, 34, 14), .. Records(12_000, 8, 9, 10, 11),
        ]),
    ];

    /// <summary>For the music player; nobody needs one twice.</summary>
    private static IEnumerable<Ware> Records(int price, params int[] songs) => songs.Select(song => new Ware(700 + song, price, Some(ItemType.Music, song, 1), 1));

    /// <summary>What happens at festivals is there only with them, and the secret one for who knows the word.</summary>
    public bool IsOpen(World world, Purse purse) => Renewal == Renewal.WithEvents ? Array.Exists(world.Events, static round => round.IsFair)
        : PayType != ItemType.SpecialExchange || purse.Find(PayType, PayId).quantity > 0;

    public static bool HasNew(World world, Purse purse, ShopBook book) => Array.Exists(All, counter => counter.IsOpen(world, purse) && !book.known.Contains(counter.Id));
}

/// <summary>How often one can have it is counted from each new stock on.</summary>
internal sealed record Ware(int Id, int Price, Common.ItemData Item, int Limit = Ware.NoLimit)
{
    public const int NoLimit = -1;

    public int LeftFor(ShopBook book, long period) => Limit == NoLimit ? NoLimit : Math.Max(0, Limit - book.CountOf(Id, period));
}

/// <summary>Whoever has seen the exchanges knows them.</summary>
internal sealed class Exchange() : Handler("exchange")
{
    public override Api.Exchange.Answer Answer(Call call)
    {
        var (world, purse, book) = (call.World, call.Account.Get<Purse>(), call.Account.Get<ShopBook>());
        var open = Array.FindAll(Counter.All, counter => counter.IsOpen(world, purse));
        var answer = new Api.Exchange.Answer
        {
            exchange_list = Array.ConvertAll(open, counter => Show(counter, world, purse, book)),
            special_shop = SpecialShop.Show(world, book),
            costume_shop = CostumeShop.Show(call),
        };
        Array.ForEach(open, counter => book.Know(counter.Id));
        return answer;
    }

    private static Api.Exchange.Answer.ExchangeData Show(Counter counter, World world, Purse purse, ShopBook book)
    {
        var (period, end) = world.PeriodOf(counter.Renewal);
        var isEvent = counter.Renewal == Renewal.WithEvents;
        return new()
        {
            id = counter.Id, name = counter.Name, banner = Pictures.Banner(world, $"exchange_{counter.Id}"), display_order = counter.Id,
            end_at = isEvent ? end : 0, reset_at = isEvent ? 0 : end, reset_type = counter.Renewal == Renewal.Daily ? 1 : 0,
            is_event = isEvent, is_new = !book.known.Contains(counter.Id), main_item = Till.Find(purse, counter.PayType, counter.PayId),
            goods_list = [.. counter.Wares.Select((ware, place) => new Api.Exchange.Answer.ExchangeData.GoodsData
            {
                id = ware.Id, cost_item = Some(counter.PayType, counter.PayId, ware.Price), get_item = ware.Item, display_order = place,
                limit_count = ware.LeftFor(book, period),
            })],
        };
    }
}

internal sealed class ExchangeGet() : Handler<Api.ExchangeGet.RequestBody>("exchange/get")
{
    private const int MostAtOnce = 999;

    protected override Api.ExchangeGet.Answer Answer(Call call, Api.ExchangeGet.RequestBody asked)
    {
        var (world, purse, book, presents) = (call.World, call.Account.Get<Purse>(), call.Account.Get<ShopBook>(), call.Account.Get<PresentBox>());
        var (id, count) = (asked.id, asked.count);
        if (Array.Find(Counter.All, counter => Array.Exists(counter.Wares, ware => ware.Id == id)) is not { } counter || !counter.IsOpen(world, purse))
            throw new Refusal(NetworkResultCode.ExchangeNotOpen, "この交換所は、いまはしまっています");
        var ware = counter.Wares.Get(ware => ware.Id == id);
        var period = world.PeriodOf(counter.Renewal).Period;
        if (count is < 1 or > MostAtOnce)
            throw new Refusal(Refusal.BadInput, "交換できませんでした");
        if (ware.Limit != Ware.NoLimit && count > ware.LeftFor(book, period))
            throw new Refusal(NetworkResultCode.ExchangePurchaseMax, "交換できる回数をこえています");

        var left = Till.Take(purse, counter.PayType, counter.PayId, ware.Price * count, NetworkResultCode.ExchangeShortPoint);
        book.Note(id, period, count);
        var got = Some((ItemType)ware.Item.type, ware.Item.id, ware.Item.quantity * count);
        var handout = new Handout(call.Account, world);
        var hasRoom = handout.Give(got);
        if (!hasRoom)
            presents.Put(got, $"「{counter.Name}」で交換したもの", world.Time);
        var result = handout.Result;
        result.gift_item_list = hasRoom ? [] : [got];
        return new()
        {
            get_item = got, update_item = left, item_get_result = result, present_count = presents.CountAt(world.Time),
        };
    }
}
