/*
 * Draws prizes for event coins from numbered boxes with limited contents. FairBox holds no state
 * of its own beyond the master rows: the present box and the count drawn of each row lie in
 * fair.Part, so a draw is saved with the player. EventGacha shows the boxes, EventGachaPlay takes
 * the coins, draws and hands out, and EventGachaReset moves on once the box is done.
 */
using BRIO;

namespace LocalServer;

/// <summary>The box from which the player draws now. Each draw takes something out of it.</summary>
internal sealed class FairBox(Fair fair, MasterAssets master)
{
    private readonly EventBoxMasterModel[][] boxes = master.Boxes(fair.Row.Id);

    /// <summary>
    /// Counts that don't fit the box's rows, such as the empty array of a new box, are read as all
    /// zeros. That array is a new one at each call, so a change to it is lost unless it is stored
    /// in the part.
    /// </summary>
    private int[] Drawn => fair.Part.drawn.Length == Rows.Length ? fair.Part.drawn : new int[Rows.Length];
    /// <summary>
    /// Boxes count from 1, and a number past the end means the last box.
    /// </summary>
    private EventBoxMasterModel[] Rows => boxes[Math.Min(fair.Part.box, boxes.Length) - 1];

    public int Left => Rows.Sum(static row => row.Count) - Drawn.Sum();

    /// <summary>All of the best has been drawn; without any, all there was.</summary>
    public bool IsDone => Array.Exists(Rows, static row => row.IsFeatured) ? !Rows.Where((row, i) => row.IsFeatured && Drawn[i] < row.Count).Any() : Left == 0;

    public EventBoxMasterModel Draw(Engine.SeededRandom random)
    {
        // The ticket is a place among all pieces left, so a row's chance grows with what it has
        // left. With 2, 3 and 5 left, ticket 4 passes the first row, becomes 2 and stops at the
        // second. The box must not be empty and the ticket must be below Left, or the loop runs
        // past the last row.
        var (ticket, kind) = (random.Range(0, Left), 0);
        while (ticket >= Rows[kind].Count - Drawn[kind])
            ticket -= Rows[kind].Count - Drawn[kind++];
        // Stores the array first, because for a fresh box the part still holds an empty one that
        // can't be counted up.
        fair.Part.drawn = Drawn;
        fair.Part.drawn[kind]++;
        return Rows[kind];
    }

    /// <summary>
    /// After the last box the same one comes again, full, since the empty array counts as nothing
    /// drawn.
    /// </summary>
    public void Next() => (fair.Part.box, fair.Part.drawn) = (Math.Min(fair.Part.box + 1, boxes.Length), []);

    public CommonEvent.BoxGachaInfoData Tell() => Tell(fair.Part.box, Drawn);

    /// <summary>
    /// Only the present box is told with its counts; earlier and later ones appear untouched.
    /// </summary>
    public CommonEvent.BoxGachaInfoData[] TellAll() =>
        [.. Enumerable.Range(1, boxes.Length).Select(step => step == fair.Part.box ? Tell() : Tell(step, new int[boxes[step - 1].Length]))];

    private CommonEvent.BoxGachaInfoData Tell(int step, int[] drawn) => new()
    {
        step_no = step,
        box_gacha_item_list = [.. boxes[step - 1].Select((row, i) => new CommonEvent.BoxGachaInfoData.BoxGachaItemData
        {
            item = row.Reward.Item, is_featured = row.IsFeatured, get_quantity = drawn[i], max_quantity = row.Count,
        })],
    };
}

internal sealed class EventGacha() : Handler("event/gacha")
{
    public override Api.EventGacha.Answer Answer(Call call)
    {
        var fair = Fair.Of(call);
        var boxes = new FairBox(fair, call.World.Master).TellAll();
        return new() { item_consume = fair.Rule.CoinsForDraw, current_box_step_no = fair.Part.box, box_gacha_info_list = boxes };
    }
}

internal sealed class EventGachaPlay() : Handler<Api.EventGachaPlay.RequestBody>("event/gacha_play")
{
    private const int Most = 100;

    protected override Api.EventGachaPlay.Answer Answer(Call call, Api.EventGachaPlay.RequestBody asked)
    {
        var (fair, count, purse) = (Fair.Of(call), asked.gacha_count, call.Account.Get<Purse>());
        var box = new FairBox(fair, call.World.Master);
        // The limit by Left keeps Draw from meeting an empty box, and the check comes before the
        // coins are taken.
        if (count < 1 || count > Math.Min(Most, box.Left))
            throw new Refusal(Refusal.BadInput, "ボックスの中身がかわりました。\nボックスを、ひらきなおしてください。");
        purse.Take(ItemType.EventGachaCoin, 1, count * fair.Rule.CoinsForDraw);
        var handout = new Handout(call.Account, call.World);
        // ToArray makes the draws happen once. The rows are gone through again below, and a lazy
        // query would draw anew each time.
        var drawn = Enumerable.Range(0, count).Select(_ => box.Draw(call.World.Random)).ToArray();
        // What the handout doesn't accept goes to the player through call.Give, with a note of
        // where it came from.
        foreach (var row in drawn.Where(row => !handout.Give(row.Reward.Item)))
            call.Give(row.Reward.Item, $"「{fair.Row.Name}」のくじで引きました");
        var player = handout.Result.player;
        return new()
        {
            item_list = Array.ConvertAll(drawn, static row => new Api.EventGachaPlay.Answer.ItemData { item = row.Reward.Item, is_featured = row.IsFeatured }),
            // Coins lie beside the other items there.
            update_item_list = [.. player.item_list, new() { type = (int)ItemType.Currency, id = 1, quantity = purse.currency }],
            update_free_gem = purse.free_gem, update_charge_gem = purse.charge_gem, card_list = player.add_card_list,
            current_box_step_no = fair.Part.box, box_gacha_info = box.Tell(),
            scout_coin = purse.Find(ItemType.EventGachaCoin, 1), present_count = call.PresentCount,
        };
    }
}

internal sealed class EventGachaReset() : Handler("event/gacha_reset")
{
    public override Api.EventGachaReset.Answer Answer(Call call)
    {
        var fair = Fair.Of(call);
        var box = new FairBox(fair, call.World.Master);
        // With featured rows only those must be used up, so the player may leave ordinary pieces
        // behind.
        if (!box.IsDone)
            throw new Refusal(Refusal.BadInput, "このボックスには、まだ目玉がのこっています");
        box.Next();
        return new() { current_box_step_no = fair.Part.box };
    }
}
