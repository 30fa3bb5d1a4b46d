/*
 * Empties whole stacks of coin items and pays their worth out through one Handout that the entire
 * request shares.
 */
using BRIO;

namespace LocalServer;

/// <summary>Turns all that the player has of each named item into the coins that it is worth: none if it has expired.</summary>
internal sealed class ItemUsing() : Handler<Api.ItemUsing.RequestBody>("item/using")
{
    protected override Api.ItemUsing.Answer Answer(Call call, Api.ItemUsing.RequestBody asked)
    {
        var handout = new Handout(call.Account, call.World);
        // The members are set in order, so the currency is read after the coins were handed out.
        return new()
        {
            item_list = [.. asked.item_type_list.Zip(asked.item_id_list).Distinct().Select(item => Use(call, handout, item.First, item.Second))],
            currency = call.Account.Get<Purse>().currency, present_count = call.PresentCount,
        };
    }

    private static Common.ItemData Use(Call call, Handout handout, int type, int id)
    {
        if (call.World.Master.Item((ItemType)type, id) is not { Type: ItemType.CoinGet } row)
            throw new Refusal(NetworkResultCode.ItemInvalidUse, "このアイテムは使えません");
        // Adding 0 fetches the live record, or makes an empty one, so that the answer can show
        // zero.
        var item = call.Account.Get<Purse>().Change(type, id, 0);
        // 3,000,000 coins × 1,000 would overflow an int; in long it is cut to 999,999,999.
        if (item.quantity > 0 && (!row.IsExpirationValid || row.ExpireAt > call.World.Time))
            handout.GiveOrKeep(new() { type = (int)ItemType.Currency, id = 1, quantity = (int)Math.Min((long)row.EffectValue * item.quantity, Purse.Most) });
        item.quantity = 0;
        return item;
    }
}
