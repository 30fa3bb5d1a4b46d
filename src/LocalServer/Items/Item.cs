/*
 * Answers with the purse's contents: coin, point and gem balances are listed even at zero, any
 * other item only with stock left and no master row that has run out.
 */
using BRIO;

namespace LocalServer;

/// <summary>The player's items, without those that are used up or have expired.</summary>
internal sealed class Item() : Handler("item")
{
    public override bool OnlyLooks => true;

    public override Api.Item.Answer Answer(Call call)
    {
        // An item counts as expired from the very second of its ExpireAt.
        var expired = call.World.Master.ItemMasterAsset.ModelList
            .Where(row => row.IsExpirationValid && row.ExpireAt <= call.World.Time).Select(static row => ((int)row.Type, row.Id)).ToHashSet();
        return new()
        {
            item_list = [.. call.Account.Get<Purse>().AllItems
                .Where(item => Keeping.Of(item).Shelf == Shelf.Purse || item.quantity > 0 && !expired.Contains((item.type, item.id)))],
        };
    }
}
