/*
 * Describes the gachas as one player sees them now, and answers the commands for the gacha page
 * and the history. Gachas joins the master tables with the player's GachaBook: the tallies there
 * decide what is free, what is left, which step comes next and how many stamps are pressed. Every
 * tally belongs to a run, a day or a period of the gacha, so nothing has to be reset when a new
 * run begins; the old count simply no longer matches. Prices and limits are worked out anew at
 * each call.
 */
using BRIO;
using BRIO.Menu.Gacha;

namespace LocalServer;

/// <summary>The gachas that are open to a player at the moment.</summary>
internal sealed class Gachas(Account account, World world)
{
    private readonly GachaBook book = account.Get<GachaBook>();

    public Gachas(Call call) : this(call.Account, call.World) { }

    public CommonGacha.GachaData[] All => Array.ConvertAll(world.Master.Gachas(), Describe);

    /// <summary>
    /// True while at least one offer still has its free draw for today.
    /// </summary>
    public bool HasFree => Array.Exists(world.Master.Gachas(), row => Array.Exists(world.Master.Offers(row), offer => IsFree(row, offer)));

    /// <summary>The end of the one that ends last, which changes when it begins anew.</summary>
    public long Newest => world.Master.Gachas().Max(row => row.EndAt(world.Day));

    /// <summary>
    /// Compares only the latest end. With gachas of 7 and 30 days, going from day 6 to day 7
    /// restarts the shorter one but leaves the latest end at day 30, so nothing counts as new. The
    /// Gacha handler stores the value that makes this false.
    /// </summary>
    public bool HasNew => book.news_seen != Newest;

    /// <summary>
    /// A step-up gacha shows only its current step in package_list and all its steps in stepup.
    /// Parts that belong to another kind are sent as empty objects, not as null.
    /// </summary>
    public CommonGacha.GachaData Describe(GachaMasterModel row)
    {
        var offers = Array.ConvertAll(world.Master.Offers(row), offer => Describe(row, offer));
        // The shop stays null if no counter has the row's CounterId; then an empty exchange is
        // sent.
        var (isStepup, shop) = (row.Kind == GachaType.Stepup, Array.Find(world.Master.CounterMasterAsset.ModelList, shop => shop.Id == row.CounterId));
        return new()
        {
            id = row.Id, name = row.Name, type = (int)row.Kind, end_at = row.EndAt(world.Day), manual_id = (int)row.Guide,
            display_order = Array.IndexOf(world.Master.Gachas(), row) + 1,
            choice_id = row.Kind == GachaType.Choice ? GachaTable.ChoiceTicket : 0,
            package_list = isStepup ? [Describe(row, Step(row))] : offers,
            stepup = isStepup ? new() { type = (int)StepupType.Loop, current_package_id = Step(row).Id, package_list = offers } : new(),
            stamp = row.Kind == GachaType.Stamp ? Stamps(row) : new(),
            panel = row.Kind == GachaType.Panel ? Panel : new(),
            exchange = shop is null ? new() : new() { id = shop.Id, item = Till.Find(account.Get<Purse>(), shop.PayType, shop.PayId) },
            pickup_list = Array.ConvertAll(row.Pickups, PickupOf),
            banner_list = row.Kind is GachaType.Ticket or GachaType.Choice ? [] : [Banner($"logo_{row.Id}"), .. ViewsOf(row)],
        };
    }

    private CommonGacha.GachaData.PickupData PickupOf(int card) => new() { card_master_id = card, banner = Banner($"pickup_{card}") };

    /// <summary>
    /// Views is a count, and pictures are numbered from 1: gacha 5 with 2 views gives gacha_5_1 and
    /// gacha_5_2. With 0 views there are none.
    /// </summary>
    private IEnumerable<Common.BannerData> ViewsOf(GachaMasterModel row) => Enumerable.Range(1, row.Views).Select(view => Banner($"{row.Id}_{view}"));

    private Common.BannerData Banner(string name) => Pictures.Banner(world, $"gacha_{name}");

    /// <summary>An offer as it stands for this player now.</summary>
    public CommonGacha.PackageData Describe(GachaMasterModel row, GachaOfferMasterModel offer) => new()
    {
        id = offer.Id, name = row.Name, button_name = offer.Button, get_card_quantity = offer.Cards,
        cost_type = (int)offer.Cost, cost_item_id = offer.Ticket, cost_item_quantity = PriceOf(row, offer),
        limit_type = (int)offer.Limit, limit_count = Left(row, offer), is_reloadable = offer.CanRepeat,
        display_order = Array.IndexOf(world.Master.Offers(row), offer) + 1, is_sale = offer.IsSale ? 1 : 0,
        balloon_type = (int)(offer.Sure switch { 3 => GachaBalloonType.Rare3, 4 => GachaBalloonType.Rare4, _ => GachaBalloonType.None }),
    };

    /// <summary>
    /// Free offers keep their ordinary price in the table, and it applies again once the day's free
    /// draw is used.
    /// </summary>
    public int PriceOf(GachaMasterModel row, GachaOfferMasterModel offer) => IsFree(row, offer) ? 0 : offer.Price;

    /// <summary>
    /// The test for more than 0 matters, because a free offer that is used up has -1 left: it may
    /// still be drawn, but for its price.
    /// </summary>
    private bool IsFree(GachaMasterModel row, GachaOfferMasterModel offer) => offer.Limit == GachaLimitType.Free && Left(row, offer) > 0;

    /// <summary>The draws that are left of an offer; below 0 there is no limit. What was free for a while is so once more the next day.</summary>
    public int Left(GachaMasterModel row, GachaOfferMasterModel offer)
    {
        if (offer.Limit == GachaLimitType.NoLimit)
            return -1;
        // A limited offer allows one draw in each run. After that draw a free offer gives -1, for
        // no limit, and the others give 0.
        var left = 1 - book.Times(offer.Id, RunOf(row, offer));
        return left > 0 ? left : offer.Limit == GachaLimitType.Free ? -1 : 0;
    }

    /// <summary>
    /// Daily and free offers count by the day, others by the gacha's run: with 7 days to a run, day
    /// 20 belongs to run 2. A gacha without days stays in run 0, so its other limits never renew. A
    /// draw must be counted under this same run, or Left won't find it.
    /// </summary>
    public long RunOf(GachaMasterModel row, GachaOfferMasterModel offer) =>
        offer.Limit is GachaLimitType.Daily or GachaLimitType.Free ? world.Day : row.RunAt(world.Day);

    /// <summary>
    /// Counts the draws of the whole gacha in its current run, under the gacha's own id. Offers are
    /// counted in the same list by their ids, so a gacha and an offer must not share one.
    /// </summary>
    private int Drawn(GachaMasterModel row) => book.Times(row.Id, row.RunAt(world.Day));

    /// <summary>The steps follow each other, and begin anew after the last.</summary>
    public GachaOfferMasterModel Step(GachaMasterModel row)
    {
        var steps = world.Master.Offers(row);
        // With 3 steps and 4 draws made, the index is 1, the second step. A new run starts at the
        // first step again. The gacha needs at least one offer, since the count is divided by
        // their number.
        return steps[Drawn(row) % steps.Length];
    }

    private CommonGacha.GachaData.StampData Stamps(GachaMasterModel row)
    {
        Common.ItemData[][] sheets = [.. StampsOf(row).GroupBy(static stamp => stamp.Sheet, static stamp => stamp.Reward.Item).Select(Enumerable.ToArray)];
        // Full sheets are taken off the count one by one. With two sheets of 10, 13 draws leave 3
        // stamps on sheet 2, and exactly 10 draws show sheet 2 still empty.
        var (pressed, last, sheet) = (Drawn(row), sheets.Length, 0);
        while (sheet < last && pressed >= sheets[sheet].Length)
            pressed -= sheets[sheet++].Length;
        // Once all sheets are full, the index lies past the end, so the progress stays on the last
        // sheet with all its stamps pressed: 20 draws or more give sheet 2, stamp 10.
        var isFull = sheet == last;
        return new()
        {
            description = "1回スカウトするたびに、スタンプをひとつ。ごほうびはプレゼントにとどきます。",
            sheet_list = Array.ConvertAll(sheets, static stamps => new CommonGacha.GachaData.StampData.SheetData { stamp_list = stamps }),
            progress = new() { is_completed = isFull ? 1 : 0, sheet_number = isFull ? last : sheet + 1, stamp_number = isFull ? sheets[^1].Length : pressed },
        };
    }

    /// <summary>The reward of the next stamp, if there is one left.</summary>
    public Common.ItemData? NextStamp(GachaMasterModel row) => StampsOf(row).ElementAtOrDefault(Drawn(row))?.Reward.Item;

    /// <summary>
    /// Kept in table order. NextStamp counts straight through these rows while Stamps goes sheet by
    /// sheet, so the rows of each sheet must stand together for both to agree.
    /// </summary>
    private GachaStampMasterModel[] StampsOf(GachaMasterModel row) =>
        Array.FindAll(world.Master.GachaStampMasterAsset.ModelList, stamp => stamp.GachaId == row.Id);

    /// <summary>
    /// Leaves out the row with id 0, which is the reward for the whole board and not a panel.
    /// </summary>
    public CommonGacha.PanelData Panel => new()
    {
        selected_card_master_id = book.panel_card, card_master_id_list = PanelCards(world),
        panel_reward_list = [.. world.Master.GachaPanelMasterAsset.ModelList.Where(static panel => panel.Id > 0).Select(RewardOf)],
        panel_lottery_list = Array.ConvertAll(world.Master.GachaPanelChanceMasterAsset.ModelList, static chance =>
            new CommonGacha.PanelData.PanelLotteryData { panel_count = chance.Panels, rate = chance.Rate }),
    };

    private CommonGacha.PanelData.PanelRewardData RewardOf(GachaPanelMasterModel panel) =>
        new() { id = panel.Id, item = panel.Reward.Item, is_unlocked = book.panels.Contains(panel.Id) };

    /// <summary>The best card of every heroine.</summary>
    public static int[] PanelCards(World world) => CardsFrom(4, world);

    /// <summary>The cards among which a ticket lets the player choose.</summary>
    public static int[] ChoiceCards(World world) => CardsFrom(3, world);

    /// <summary>All cards with at least so many stars, the rarest first.</summary>
    private static int[] CardsFrom(int rarity, World world) =>
        [.. from card in world.Master.CardMasterAsset.ModelList where card.Rarity >= rarity orderby card.Rarity descending select card.Id];
}

internal sealed class Gacha() : Handler("gacha")
{
    public override Api.Gacha.Answer Answer(Call call)
    {
        var (purse, gachas) = (call.Account.Get<Purse>(), new Gachas(call));
        // Marks the present gachas as seen, so HasNew is false until the latest end changes. This
        // writes to the book, unlike the history command below, which only looks.
        call.Account.Get<GachaBook>().news_seen = gachas.Newest;
        return new()
        {
            player = new()
            {
                charge_gem = purse.charge_gem, free_gem = purse.free_gem, friend_point = purse.friend_point,
                gacha_ticket_list = Array.ConvertAll(GachaTable.Tickets, ticket => purse.Find(ticket.Type, ticket.Id)),
                reload_ticket = purse.Find(ItemType.GachaReloadTicket, 1),
            },
            gacha_list = gachas.All,
        };
    }
}

internal sealed class GachaHistory() : Handler("gacha/history")
{
    public override bool OnlyLooks => true;

    /// <summary>
    /// Remember keeps the list newest first and cuts it to 100 entries, so it is sent whole and
    /// unsorted.
    /// </summary>
    public override Api.GachaHistory.Answer Answer(Call call) => new() { gacha_history_list = [.. call.Account.Get<GachaBook>().history] };
}
