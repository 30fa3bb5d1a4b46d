/*
 * Lists what is in a box, and opens boxes for players. Opening takes three steps in a fixed order:
 * Of reads the contents from the master tables, Take lowers the number of boxes in the purse, and
 * Give hands the contents out. Of and the check of a choice may refuse, so they come before Take,
 * while nothing has been spent.
 */
using BRIO;

namespace LocalServer;

/// <summary>The contents of the boxes that players can open.</summary>
internal static class Boxes
{
    /// <summary>
    /// The most boxes for one request. Ordinary boxes list each piece that came out, box by box; a
    /// choice gives a single multiplied item.
    /// </summary>
    private const int Most = 100, MostChoices = 9999;

    /// <summary>
    /// Keeps the order of the table, on which the random draw relies, and refuses a box without
    /// rows, so callers get at least one item.
    /// </summary>
    public static Common.ItemData[] Of(MasterAssets master, ItemType type, int id)
    {
        var rows = Array.FindAll(master.BoxItemMasterAsset.ModelList, row => (row.BoxType, row.BoxId) == (type, id));
        return rows.Length > 0 ? Array.ConvertAll(rows, static row => row.Item.Item) : throw new Refusal(NetworkResultCode.ItemInvalidUse, "この箱は開けられません");
    }

    /// <summary>Takes boxes out of the bag.</summary>
    public static Common.ItemData Take(Purse purse, ItemType type, int id, int count)
    {
        var (box, most) = (purse.Find(type, id), type == ItemType.ItemChoice ? MostChoices : Most);
        // A count below 1 must not pass: subtracting it would add boxes. Whoever has 5 may open 5,
        // but not 6.
        if (count < 1 || count > most || count > box.quantity)
            throw new Refusal(NetworkResultCode.ItemShortEmpty, "箱が足りません");
        box.quantity -= count;
        return box;
    }

    /// <summary>Gives what came out, and tells all that has changed.</summary>
    public static Common.ItemGetResultData Give(Call call, Common.ItemData box, IEnumerable<Common.ItemData> items)
    {
        var handout = new Handout(call.Account, call.World);
        // The box already has its lowered quantity here, so the result tells how many are left.
        handout.Mention(box);
        // Equal items are summed first, since Handout never splits a gift: three draws of 10
        // become one of 30, which goes to the present box whole if it doesn't fit.
        foreach (var some in items.GroupBy(static item => (item.type, item.id)))
            handout.GiveOrKeep(new() { type = some.Key.type, id = some.Key.id, quantity = some.Sum(static item => item.quantity) });
        return handout.Result;
    }
}

internal sealed class ItemBoxList() : Handler<Api.ItemBoxList.RequestBody>("item/box_list")
{
    public override bool OnlyLooks => true;

    protected override Api.ItemBoxList.Answer Answer(Call call, Api.ItemBoxList.RequestBody asked) =>
        new() { item_list = Boxes.Of(call.World.Master, (ItemType)asked.item_type, asked.item_id) };
}

internal sealed class ItemBoxUsing() : Handler<Api.ItemBoxUsing.RequestBody>("item/box_using")
{
    protected override Api.ItemBoxUsing.Answer Answer(Call call, Api.ItemBoxUsing.RequestBody asked)
    {
        var (type, count) = ((ItemType)asked.item_type, asked.item_quantity);
        var contents = type == ItemType.ItemChoice ? throw new Refusal(Refusal.BadInput, "なかみをえらんでください") : Boxes.Of(call.World.Master, type, asked.item_id);
        var box = Boxes.Take(call.Account.Get<Purse>(), type, asked.item_id, count);
        // The lower of two draws, so that the last of them is the rarest.
        var random = call.World.Random;
        // A random box yields one place, any other all of them: two boxes of three items give 0,
        // 1, 2, 0, 1, 2. With three contents and even draws, the lower of two comes out as 5/9,
        // 3/9 and 1/9. The array fixes the draws, because they are read twice below, for the list
        // and for the gifts.
        int[] places = [.. Enumerable.Range(0, count).SelectMany(_ => type == ItemType.RandomItemBox
            ? [Math.Min(random.Range(0, contents.Length), random.Range(0, contents.Length))]
            : Enumerable.Range(0, contents.Length))];
        // The present count comes after Give, which may put things into the present box. For three
        // contents, anime_rank runs from 3 for the first to 1 for the last.
        return new()
        {
            get_item_list = [.. places.Select(place => new Api.ItemBoxUsing.Answer.GetItemData
            {
                type = contents[place].type, id = contents[place].id, quantity = contents[place].quantity,
                anime_id = 1, anime_rank = type == ItemType.RandomItemBox ? contents.Length - place : 0,
            })],
            result = Boxes.Give(call, box, places.Select(place => contents[place])),
            present_count = call.PresentCount,
        };
    }
}

internal sealed class ItemChoiceBoxList() : Handler<Api.ItemChoiceBoxList.RequestBody>("item/choice_box_list")
{
    public override bool OnlyLooks => true;

    protected override Api.ItemChoiceBoxList.Answer Answer(Call call, Api.ItemChoiceBoxList.RequestBody asked) =>
        new() { item_list = Boxes.Of(call.World.Master, ItemType.ItemChoice, asked.item_id) };
}

internal sealed class ItemChoiceBoxSelect() : Handler<Api.ItemChoiceBoxSelect.RequestBody>("item/choice_box_select")
{
    protected override Api.ItemChoiceBoxSelect.Answer Answer(Call call, Api.ItemChoiceBoxSelect.RequestBody asked)
    {
        var choices = Boxes.Of(call.World.Master, ItemType.ItemChoice, asked.box_item_id);
        var chosen = Array.Find(choices, item => (item.type, item.id) == (asked.item_type, asked.item_id))
            ?? throw new Refusal(Refusal.BadInput, "このアイテムはえらべません");
        var box = Boxes.Take(call.Account.Get<Purse>(), ItemType.ItemChoice, asked.box_item_id, asked.quantity);
        // Take has checked the quantity by now. Three boxes with 5 of the chosen item give 15.
        var got = new Common.ItemData { type = chosen.type, id = chosen.id, quantity = chosen.quantity * asked.quantity };
        return new() { get_item = got, result = Boxes.Give(call, box, [got]), present_count = call.PresentCount };
    }
}
