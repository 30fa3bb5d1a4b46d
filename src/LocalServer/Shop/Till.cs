using BRIO;

namespace LocalServer;

/// <summary>Takes what shops ask for. Who has too little keeps all of it.</summary>
internal static class Till
{
    /// <summary>The player's stock of anything that a shop may ask for: coins and points too, which are not in the bag.</summary>
    public static Common.ItemData Find(Purse purse, ItemType type, int id) =>
        Array.Find(purse.AllItems, item => item.type == (int)type && item.id == id) ?? Some(type, id, 0);

    /// <summary>Answers with what is left.</summary>
    public static Common.ItemData Take(Purse purse, ItemType type, int id, int quantity, NetworkResultCode refusal)
    {
        var item = Find(purse, type, id);
        if (item.quantity < quantity)
            throw new Refusal(refusal, "アイテムが足りません");
        purse.Add(Some(type, id, -quantity));
        return Find(purse, type, id);
    }
}

/// <summary>Makes room for more cards, five at a time.</summary>
internal sealed class PlayerCardMax() : Handler<Api.PlayerCardMax.RequestBody>("player/card_max")
{
    private const int Step = 5;

    protected override Api.PlayerCardMax.Answer Answer(Call call, Api.PlayerCardMax.RequestBody asked)
    {
        var (purse, box, count, rules) = (call.Account.Get<Purse>(), call.Account.Get<CardBox>(), asked.add_count, ServerMaster.Values);
        if (count < 1 || count % Step != 0)
            throw new Refusal(Refusal.BadInput, "枠をふやせませんでした");
        if (count > rules.card_max - box.card_limit)
            throw new Refusal(NetworkResultCode.PlayerMaxCardLimitOver, "これ以上、枠をふやせません");
        purse.TakeGems((long)count / Step * rules.card_max_cost, refusal: NetworkResultCode.PlayerMaxCardShortPayment);
        box.card_limit += count;
        return new() { card_max = box.card_limit, charge_gem = purse.charge_gem, free_gem = purse.free_gem };
    }
}
