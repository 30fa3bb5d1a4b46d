/*
 * Gives items to a player on request, for debugging. What is given goes through the Purse; Keeping
 * tells on which shelf a type of item belongs, and so what may be given. The four event handlers
 * differ only in item type, request field and form of answer, and leave the checks and the choice
 * of item to DebugEvents.Add.
 */
using BRIO;

namespace LocalServer;

internal sealed class DebugGetItemAll() : Handler("debug/get_item_all")
{
    private const int Some = 99;

    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        // The shelf is decided by type alone, so types kept elsewhere are passed over.
        foreach (var row in call.World.Master.ItemMasterAsset.ModelList.Where(static row => Keeping.Of(row.Type).Shelf == Shelf.Bag))
            call.Account.Get<Purse>().Change((int)row.Type, row.Id, Some);
        return null;
    }
}

/// <summary>Gives an item at once.</summary>
internal sealed class DebugPresent() : Handler("debug/present")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var item = new Common.ItemData { type = call["item_type"].GetInt32(), id = call["item_id"].GetInt32(), quantity = call["quantity"].GetInt32() };
        // Refuses amounts below 1, types kept on other shelves, such as those that aren't plain
        // amounts in the purse or bag, and ids without a row, all before the purse is touched.
        if (item.quantity < 1 || Keeping.Of(item).Shelf is not (Shelf.Purse or Shelf.Bag)
            || call.World.Master.Item((ItemType)item.type, item.id) is null)
            throw new Refusal(Refusal.BadInput, "このアイテムは渡せません");
        call.Account.Get<Purse>().Add(item);
        return null;
    }
}

internal sealed class DebugEventCoin() : Handler("debug/event_coin")
{
    public override Api.DebugEventCoin.Answer Answer(Call call) => new() { scout_coin = DebugEvents.Add(call, ItemType.EventGachaCoin, "add_coin") };
}

internal sealed class DebugEventExchange() : Handler("debug/event_exchange")
{
    public override Api.DebugEventExchange.Answer Answer(Call call) => new() { exchange = DebugEvents.Add(call, ItemType.EventExchangePoint, "add_exchange") };
}

internal sealed class DebugEventPoint() : Handler("debug/event_point")
{
    /// <summary>
    /// Answers with the bare quantity, where the other three return the whole item.
    /// </summary>
    public override Api.DebugEventPoint.Answer Answer(Call call) => new() { total_point = DebugEvents.Add(call, ItemType.EventPoint, "add_point").quantity };
}

internal sealed class DebugEventTicket() : Handler("debug/event_ticket")
{
    public override Api.DebugEventTicket.Answer Answer(Call call) => new() { ticket = DebugEvents.Add(call, ItemType.EventRecordingTicket, "add_ticket") };
}

internal static class DebugEvents
{
    /// <summary>Events have an item of their own, or share the first.</summary>
    public static Common.ItemData Add(Call call, ItemType type, string field)
    {
        var (held, count, rows) = (call["event_id"].GetInt32(), call[field].GetInt32(), call.World.Master.ItemMasterAsset.ModelList);
        // A count of 0 passes. The event has to be in the event table even if its item turns out
        // to be the shared one.
        if (count < 0 || !Array.Exists(call.World.Master.EventMasterAsset.ModelList, row => row.Id == held))
            throw new Refusal(Refusal.BadInput, "イベントが見つかりません");
        // For event 12, item 12 is used if this type has such a row, otherwise item 1. Tickets
        // have no shared item, so an event without its own is refused.
        var id = Array.Exists(rows, row => row.Type == type && row.Id == held) ? held
            : type != ItemType.EventRecordingTicket ? 1 : throw new Refusal(Refusal.BadInput, "このイベントには、チケットがありません");
        return call.Account.Get<Purse>().Change((int)type, id, count);
    }
}
