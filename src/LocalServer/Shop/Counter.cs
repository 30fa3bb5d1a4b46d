/*
 * Lists the exchanges and trades in them. A counter is an exchange with one means of payment, and
 * its wares point to it by CounterId. Counters.Open filters the counters for both the list and the
 * trade, so a closed one can be neither seen nor used. Purchases are counted in ShopBook by ware
 * and period, and a new period from PeriodOf therefore starts the limits afresh without any
 * clearing.
 */
using BRIO;

namespace LocalServer;

/// <summary>The exchanges, and the players for whom they are open.</summary>
internal static class Counters
{
    /// <summary>Whether an exchange is open. Those of events are there only with them, and the secret one for players who know the word.</summary>
    private static bool IsOpen(this CounterMasterModel counter, World world, Purse purse) =>
        counter.Renewal == Renewal.WithEvents ? Array.Exists(world.Events, static round => round.OpensExchange)
        : counter.PayType != ItemType.SpecialExchange || purse.Find(counter.PayType, counter.PayId).quantity > 0;

    public static CounterMasterModel[] Open(World world, Purse purse) =>
        Array.FindAll(world.Master.CounterMasterAsset.ModelList, counter => counter.IsOpen(world, purse));

    /// <summary>
    /// New means never seen: the ids in the book are those that Know has put there.
    /// </summary>
    public static bool HasNew(World world, Purse purse, ShopBook book) => Array.Exists(Open(world, purse), counter => !book.known.Contains(counter.Id));

    /// <summary>Whether an exchange that the player knows has got its new stock of the month.</summary>
    public static bool HasFreshStock(World world, Purse purse, ShopBook book)
    {
        var month = world.PeriodOf(Renewal.Monthly).Period;
        // An exchange without an entry in stocks does not count here; HasNew covers that one. If
        // the stock last seen has the period that ended with May, it is fresh once PeriodOf gives
        // the end of June.
        return Array.Exists(Open(world, purse), counter =>
            counter.Renewal == Renewal.Monthly && book.stocks.Exists(seen => seen.counter == counter.Id && seen.period != month));
    }

    /// <summary>How often something can still be had; -1 for as often as one likes.</summary>
    public static int LeftFor(this WareMasterModel ware, ShopBook book, long period) =>
        ware.Limit == 0 ? -1 : Math.Max(0, ware.Limit - book.CountOf(ware.Id, period));
}

/// <summary>The list of the exchanges. A player who has seen them knows them.</summary>
internal sealed class Exchange() : Handler("exchange")
{
    public override Api.Exchange.Answer Answer(Call call)
    {
        var (world, purse, book) = (call.World, call.Account.Get<Purse>(), call.Account.Get<ShopBook>());
        var open = Counters.Open(world, purse);
        // The answer must be complete before Know is called below, since is_new is read from the
        // same book and would otherwise be false at once.
        var answer = new Api.Exchange.Answer
        {
            exchange_list = Array.ConvertAll(open, counter => Show(counter, world, purse, book)),
            special_shop = SpecialShop.Show(world, book),
            costume_shop = CostumeShop.Show(call),
        };
        // Marks the exchanges only. The special shop and the costume shop stay new until
        // shop/clear_new is called for them.
        Array.ForEach(open, counter => book.Know(counter.Id, world.PeriodOf(counter.Renewal).Period));
        return answer;
    }

    private static Api.Exchange.Answer.ExchangeData Show(CounterMasterModel counter, World world, Purse purse, ShopBook book)
    {
        var (period, end) = world.PeriodOf(counter.Renewal);
        var isEvent = counter.Renewal == Renewal.WithEvents;
        var wares = Array.FindAll(world.Master.WareMasterAsset.ModelList, ware => ware.CounterId == counter.Id);
        // The same end is sent as end_at for events, which close, and as reset_at for the others,
        // which are restocked. A counter that is never renewed has 0 in both.
        return new()
        {
            id = counter.Id, name = counter.Name, banner = Pictures.Banner(world, $"exchange_{counter.Id}"), display_order = counter.Id,
            end_at = isEvent ? end : 0, reset_at = isEvent ? 0 : end, reset_type = counter.Renewal == Renewal.Daily ? 1 : 0,
            is_event = isEvent, is_new = !book.known.Contains(counter.Id), main_item = Till.Find(purse, counter.PayType, counter.PayId),
            goods_list = [.. wares.Select((ware, place) => new Api.Exchange.Answer.ExchangeData.GoodsData
            {
                id = ware.Id, cost_item = Some(counter.PayType, counter.PayId, ware.Price), get_item = ware.Item.Item, display_order = place,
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
        var (world, purse, book) = (call.World, call.Account.Get<Purse>(), call.Account.Get<ShopBook>());
        var (id, count) = (asked.id, asked.count);
        // The ware leads to its counter, which must be open now. An unknown ware and a closed
        // counter get the same refusal.
        if (Array.Find(world.Master.WareMasterAsset.ModelList, ware => ware.Id == id) is not { } ware
            || Array.Find(Counters.Open(world, purse), counter => counter.Id == ware.CounterId) is not { } counter)
            throw new Refusal(NetworkResultCode.ExchangeNotOpen, "この交換所は、いまはしまっています");
        var period = world.PeriodOf(counter.Renewal).Period;
        if (count is < 1 or > MostAtOnce)
            throw new Refusal(Refusal.BadInput, "交換できませんでした");
        // The test for a limit must stay: LeftFor gives -1 for unlimited wares, and any count is
        // greater than that. With a limit of 5 and 3 bought, a count of 2 passes and 3 is refused.
        if (ware.Limit > 0 && count > ware.LeftFor(book, period))
            throw new Refusal(NetworkResultCode.ExchangePurchaseMax, "交換できる回数をこえています");

        // Comes after the checks and before the note and the goods, so that a refused payment uses
        // up no limit. What Take returns is sent back as update_item.
        var left = Till.Take(purse, counter.PayType, counter.PayId, ware.Price * count, NetworkResultCode.ExchangeShortPoint);
        book.Note(id, period, count);
        // The count is in bundles: a ware of 10 pieces taken 3 times gives 30.
        var got = Some(ware.Item.Type, ware.Item.Id, ware.Item.Quantity * count);
        var handout = new Handout(call.Account, world);
        handout.GiveOrKeep(got, $"「{counter.Name}」で交換したもの");
        // Result and PresentCount are read only now, after GiveOrKeep has placed the goods.
        return new() { get_item = got, update_item = left, item_get_result = handout.Result, present_count = call.PresentCount };
    }
}
