using BRIO;

namespace LocalServer;

/// <summary>What is in the boxes that players can open.</summary>
internal static class Boxes
{
    private const int Most = 100, MostChoices = 9999;

    /// <summary>In boxes of chance the best comes last, and seldom. What has a place elsewhere than in the purse can't be in one.</summary>
    private static readonly Dictionary<(ItemType, int), Common.ItemData[]> Contents = new()
    {
        [(ItemType.FixedItemBox, 1)] = [Some(ItemType.StaminaRecovery, 1, 5), Some(ItemType.CardExp, 2, 5), Some(ItemType.GachaTicket, 1, 1)],
        [(ItemType.FixedItemBox, 2)] = [Some(ItemType.StaminaRecovery, 1, 2), Some(ItemType.StaminaRecovery, 2, 1), Some(ItemType.StaminaRecovery, 3, 2), Some(ItemType.StaminaRecovery, 4, 1)],
        [(ItemType.RandomItemBox, 1)] = [Some(ItemType.Currency, 1, 1000), Some(ItemType.CardExp, 1, 3), Some(ItemType.StaminaRecovery, 1, 1)],
        [(ItemType.RandomItemBox, 2)] = [Some(ItemType.Currency, 1, 10_000), Some(ItemType.CardExp, 3, 2), Some(ItemType.GachaTicket, 2, 1)],
        [(ItemType.ItemChoice, 1)] =
        [
            Some(ItemType.StaminaRecovery, 2, 1), Some(ItemType.StaminaRecovery, 4, 1), Some(ItemType.CardExp, 3, 1), Some(ItemType.CardExp, 1, 10),
            Some(ItemType.Skill, 2, 1), Some(ItemType.GachaTicket, 1, 1), Some(ItemType.PortalGift, 22, 3), Some(ItemType.Currency, 1, 5000),
        ],
    };

    private static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };

    public static Common.ItemData[] Of(ItemType type, int id) =>
        Contents.GetValueOrDefault((type, id)) ?? throw new Refusal(NetworkResultCode.ItemInvalidUse, "この箱は開けられません");

    /// <summary>Takes boxes out of the bag.</summary>
    public static Common.ItemData Take(Purse purse, ItemType type, int id, int count)
    {
        if (count < 1 || count > (type == ItemType.ItemChoice ? MostChoices : Most) || purse.items.Find(item => item.type == (int)type && item.id == id) is not { } box || box.quantity < count)
            throw new Refusal(NetworkResultCode.ItemShortEmpty, "箱が足りません");
        box.quantity -= count;
        return box;
    }

    /// <summary>Gives what came out, and tells all that has changed.</summary>
    public static Common.ItemGetResultData Give(Call call, Common.ItemData box, Common.ItemData[] items)
    {
        var purse = call.Account.Get<Purse>();
        HashSet<Common.ItemData> changed = [box];
        foreach (var item in items)
        {
            purse.Add(item);
            if (purse.items.Find(own => own.type == item.type && own.id == item.id) is { } own)
                changed.Add(own);
        }
        return new()
        {
            player = new()
            {
                charge_gem = purse.charge_gem, free_gem = purse.free_gem, friend_point = purse.friend_point, currency = purse.currency,
                stamina_list = purse.StaminasAt(call.World.Time), item_list = [.. changed],
            },
        };
    }
}

internal sealed class ItemBoxList() : Handler("item/box_list")
{
    public override bool OnlyLooks => true;

    public override Api.ItemBoxList.Answer Answer(Call call) =>
        new() { item_list = Boxes.Of((ItemType)call["item_type"].GetInt32(), call["item_id"].GetInt32()) };
}

internal sealed class ItemBoxUsing() : Handler("item/box_using")
{
    public override Api.ItemBoxUsing.Answer Answer(Call call)
    {
        var (type, id, count) = ((ItemType)call["item_type"].GetInt32(), call["item_id"].GetInt32(), call["item_quantity"].GetInt32());
        var contents = type == ItemType.ItemChoice ? throw new Refusal(Refusal.BadInput, "なかみをえらんでください") : Boxes.Of(type, id);
        var box = Boxes.Take(call.Account.Get<Purse>(), type, id, count);
        // The lower of two draws, so that the last of them is the rarest.
        var random = call.World.Random;
        int[] places = [.. Enumerable.Range(0, count).SelectMany(_ => type == ItemType.RandomItemBox
            ? [Math.Min(random.Range(0, contents.Length), random.Range(0, contents.Length))]
            : Enumerable.Range(0, contents.Length))];
        return new()
        {
            get_item_list = [.. places.Select(place => new Api.ItemBoxUsing.Answer.GetItemData
            {
                type = contents[place].type, id = contents[place].id, quantity = contents[place].quantity,
                anime_id = 1, anime_rank = type == ItemType.RandomItemBox ? contents.Length - place : 0,
            })],
            result = Boxes.Give(call, box, Array.ConvertAll(places, place => contents[place])),
            present_count = call.Account.Get<PresentBox>().CountAt(call.World.Time),
        };
    }
}

internal sealed class ItemChoiceBoxList() : Handler("item/choice_box_list")
{
    public override bool OnlyLooks => true;

    public override Api.ItemChoiceBoxList.Answer Answer(Call call) => new() { item_list = Boxes.Of(ItemType.ItemChoice, call["item_id"].GetInt32()) };
}

internal sealed class ItemChoiceBoxSelect() : Handler("item/choice_box_select")
{
    public override Api.ItemChoiceBoxSelect.Answer Answer(Call call)
    {
        var (id, count) = (call["box_item_id"].GetInt32(), call["quantity"].GetInt32());
        var chosen = Array.Find(Boxes.Of(ItemType.ItemChoice, id), item => item.type == call["item_type"].GetInt32() && item.id == call["item_id"].GetInt32())
            ?? throw new Refusal(Refusal.BadInput, "このアイテムはえらべません");
        var box = Boxes.Take(call.Account.Get<Purse>(), ItemType.ItemChoice, id, count);
        var got = new Common.ItemData { type = chosen.type, id = chosen.id, quantity = chosen.quantity * count };
        return new() { get_item = got, result = Boxes.Give(call, box, [got]), present_count = call.Account.Get<PresentBox>().CountAt(call.World.Time) };
    }
}
