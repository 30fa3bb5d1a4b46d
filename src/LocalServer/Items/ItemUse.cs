using BRIO;

namespace LocalServer;

/// <summary>Turns all that the player has of each named item into the coins that it is worth: none if it has expired.</summary>
internal sealed class ItemUsing() : Handler("item/using")
{
    public override Api.ItemUsing.Answer Answer(Call call)
    {
        var purse = call.Account.Get<Purse>();
        var used = call["item_type_list"].EnumerateArray().Zip(call["item_id_list"].EnumerateArray(), static (type, id) => (type.GetInt32(), id.GetInt32())).Distinct()
            .Select(item => Use(purse, call.World, item.Item1, item.Item2)).ToArray();
        return new() { currency = purse.currency, item_list = used, present_count = call.Account.Get<PresentBox>().CountAt(call.World.Time) };
    }

    private static Common.ItemData Use(Purse purse, World world, int type, int id)
    {
        if (Array.Find(world.Master.ItemMasterAsset.ModelList, row => (int)row.Type == type && row.Id == id) is not { Type: ItemType.CoinGet } row)
            throw new Refusal(NetworkResultCode.ItemInvalidUse, "このアイテムは使えません");
        var item = purse.Change(type, id, 0);
        if (!row.IsExpirationValid || row.ExpireAt > world.Time)
            purse.currency = checked(purse.currency + row.EffectValue * item.quantity);
        item.quantity = 0;
        return item;
    }
}
