/*
 * Plays a returning player's visits against the server and exposes the account's resulting state
 * as figures. Visit is the entry point: it asks for the running events, collects presents, scouts,
 * shops, trains and then spends on festival, lessons, recordings and event boxes. Commands go
 * through line, and the card box and purse are read back from its Account, so each step sees what
 * the one before it left. Earn wraps the steps whose income is to be known and adds the
 * differences to Sources.
 */
using BRIO;
using BRIO.Menu.Event;
using LocalServer;
using Quill.Network;

namespace Benchmarks;

/// <summary>
/// Somebody who stays: takes what waits, scouts for all gems, trains whoever can be trained, the best first, and spends all LP and
/// RP, on events as long as one is held.
/// </summary>
internal sealed partial class Regular(World world) : IDisposable
{
    private readonly PlayerLine line = new(world);

    private MasterAssets Master => world.Master;
    private CardBox Box => line.Account.Get<CardBox>();
    private Purse Purse => line.Account.Get<Purse>();
    /// <summary>
    /// Sorted anew into a fresh array at each access, so a caller holds a snapshot that later
    /// training doesn't reorder.
    /// </summary>
    private Common.CardData[] Best => [.. Box.cards.OrderByDescending(Total)];

    // State of the player

    /// <summary>The power of the five best cards together.</summary>
    public int Strength => Best.Take(5).Sum(Total);

    /// <summary>Recordings of rank S.</summary>
    public int BestRecordings => line.Account.Get<RecordingBook>().stages.Count(static stage => stage is { recording_id: < 100, rank: 4 });

    public int Rank => line.Account.Get<Standing>().rank;
    public int Coins => Purse.currency;
    public int Gems => Purse.free_gem;
    public int Own(ItemType type, int id) => Purse.Find(type, id).quantity;

    /// <summary>All that notes could teach.</summary>
    public int Notes => Worth(ItemType.CardExp);

    /// <summary>The five best cards: stars, level and limit breaks, steps done.</summary>
    public string Team => string.Join("  ", Best.Take(5).Select(card => $"★{Row(card).Rarity} {card.level}+{card.overlimit} {card.tree_step - 1}"));

    /// <summary>Where coins and notes came from, by what the player did.</summary>
    public Dictionary<string, (long Coins, long Notes)> Sources { get; } = [];

    /// <summary>
    /// Quantity times effect value, summed over the master list: three items worth 1,000 and two
    /// worth 5,000 give 13,000. Items of the type that the player lacks have to count as quantity 0
    /// here.
    /// </summary>
    private int Worth(ItemType type) => Master.ItemMasterAsset.ModelList.Where(item => item.Type == type).Sum(item => item.EffectValue * Own(type, item.Id));

    private static int Total(Common.CardData card) => card.parameters.vital + card.parameters.unique + card.parameters.mental + card.parameters.talent;

    private CardMasterModel Row(Common.CardData card) => Master.CardMasterAsset.ModelList.First(row => row.Id == card.master_id);

    // Deeds of the player

    public void Visit(bool isFirst)
    {
        var events = line.Play(new Home()).ResponseData.event_info_list;
        var current = Array.FindAll(events, held => held.end_at > world.Time);
        // The first running event that has lesson stages of its own, or 0 if there is none. Learn
        // and Record both receive this id.
        var held = Array.Find(current, held => Array.Exists(Master.EventLessonStageMasterAsset.ModelList, stage => stage.LessonId == held.id))?.id ?? 0;
        // Comes before scouting, so card stories are read only for the cards owned at the start.
        if (isFirst)
            Read();
        line.Play(new HousingEquipmentGetAll());
        for (var machine = 1; machine <= 4; machine++)
            line.Try(new HousingEquipmentLevelup(machine));
        // Presents come first because they may pay for the scouting, shopping and training below.
        // The second call near the end adds to the same entry in Sources.
        Earn("presents", Take);
        Scout();
        Earn("shops", Shop);
        // Training stays outside Earn, so the coins and notes it uses up don't lower the income of
        // a source. Purchases in Shop are inside, so that entry is net of what was paid.
        Train();
        if (isFirst)
            line.Try(new PlayerStaminaRecovery((int)StaminaKind.Lesson, (int)StaminaRecoveryCostType.Item, 1, (int)ItemType.StaminaRecovery, 1));
        Earn("festival", Festival);
        Earn("lessons", () => Learn(held));
        Earn("recordings", () => Record(held));
        foreach (var fair in current.Where(static fair => (EventType)fair.type is EventType.Marathon or EventType.Ranking or EventType.Scenarioless))
            Earn("boxes", () => Draw(fair.id));
        Earn("presents", Take);
        Train();
    }

    private void Earn(string source, Action work)
    {
        // Envelopes are as good as coins.
        var (coins, notes) = (Coins + Worth(ItemType.CoinGet), Notes);
        // The work may raise or lower the totals. With 1,000 coins and envelopes worth 500 before,
        // and 1,800 coins and no envelopes after, the source gains 300. A source seen for the
        // first time starts from zero for both.
        work();
        var known = Sources.GetValueOrDefault(source);
        Sources[source] = (known.Coins + Coins + Worth(ItemType.CoinGet) - coins, known.Notes + Notes - notes);
    }

    /// <summary>As long as the server agrees.</summary>
    private static void Repeat(Func<bool> command)
    {
        // The condition itself does the work, and the first false ends the loop. There is no other
        // limit, so a command passed in must become false at some point.
        while (command())
        {
        }
    }

    private void Take()
    {
        // Makes room before presents are fetched. With a limit of 100, 96 cards still ask for more
        // places and 95 don't, so at least five are free unless the server refuses.
        Repeat(() => Box.cards.Count > Box.card_limit - 5 && line.Try(new PlayerCardMax(5)));
        line.Play(new MissionGetRewardAll());
        Repeat(() =>
        {
            // The list is asked for again each round. An empty list ends it, and so does an answer
            // without ids; otherwise presents that can't be taken would be requested forever.
            var waiting = line.Play(new Present(1, 1, 0, [])).ResponseData.present_list;
            return waiting.Length > 0 && line.Play(new PresentGet([.. waiting.Select(static present => present.id)])).ResponseData.get_present_ids.Length > 0;
        });
        line.Play(new ItemUsing([(int)ItemType.CoinGet, (int)ItemType.CoinGet], [1, 2]));
        // FindAll returns a new list, so opening a box may change the purse during the loop. At
        // most 100 of a kind are opened per call: of 250, the other 150 wait for the next Take.
        foreach (var box in Purse.items.FindAll(static item => item is { quantity: > 0, type: (int)ItemType.FixedItemBox or (int)ItemType.RandomItemBox }))
            line.Try(new ItemBoxUsing(box.type, box.id, Math.Min(box.quantity, 100)));
    }

    /// <summary>Reads what has opened.</summary>
    private void Read()
    {
        var read = line.Account.Get<StoryBook>().read.Select(static entry => entry.story).ToHashSet();
        // The first refused main story ends this loop, while a refused card story below doesn't
        // keep the others from being tried.
        foreach (var story in Master.StoryMainMasterAsset.ModelList.Where(story => !read.Contains(story.Address.AssetPath)))
            if (!line.Try(new StoryMainClear(story.Id, story.ChapterId, story.ScenarioId, 0, 0, 0, 0, 0, 0)))
                break;
        var own = Box.cards.Select(static card => card.master_id).ToHashSet();
        foreach (var story in Master.StoryCardMasterAsset.ModelList.Where(story => own.Contains(story.CardMasterId) && !read.Contains(story.Address.AssetPath)))
            line.Try(new StoryCardClear(story.Id, story.ScenarioId, 0, 0, 0, 0, 0, 0));
    }

    private void Scout()
    {
        line.Try(new GachaDefaultPlay(1, 101));
        // This one checks the ten tickets itself; the two after it rely on the server's refusal to
        // stop.
        Repeat(() => Own(ItemType.GachaTicket, 1) >= 10 && line.Try(new GachaTicketPlay(11, 1102)));
        Repeat(() => line.Try(new GachaTicketPlay(12, 1201)));
        Repeat(() => line.Try(new GachaTicketPlay(13, 1301)));
        Repeat(() => Purse.friend_point >= 1000 && line.Try(new GachaPointPlay(7, 702)));
        Repeat(() =>
        {
            // The current package is looked up before each play, because the play must name the
            // step that is due now.
            var steps = line.Play(new Gacha()).ResponseData.gacha_list.First(static gacha => gacha.id == 4).stepup;
            return line.Try(new GachaStepupPlay(4, steps.current_package_id));
        });
    }

    /// <summary>First what is there only a few times. Coins and notes are for training, and only what is left of them for the markets.</summary>
    private void Shop()
    {
        const int coins = 300_000, notes = 300; // to keep
        var counters = line.Play(new Exchange()).ResponseData.exchange_list;
        foreach (var counter in counters.Where(static counter => counter.main_item.type != (int)ItemType.Currency || counter.main_item.id == 1))
            foreach (var ware in counter.goods_list.OrderBy(static ware => ware.limit_count < 0))
            {
                // Read anew for each ware, so earlier purchases count. Below the reserve the
                // result is negative, the count comes out at zero or less, and nothing is bought.
                // The reserve of notes applies to each note id by itself.
                var own = (ItemType)counter.main_item.type switch
                {
                    ItemType.Currency => Coins - coins,
                    ItemType.CardExp => Own(ItemType.CardExp, counter.main_item.id) - notes,
                    var type => Own(type, counter.main_item.id),
                };
                // With 350,000 coins, 50,000 are free; at a price of 20,000 and a limit of 5 that
                // buys 2. A negative limit means no limit, and 999 caps the single order.
                var count = Math.Min(own / ware.cost_item.quantity, ware.limit_count < 0 ? 999 : ware.limit_count);
                if (count > 0)
                    line.Try(new ExchangeGet(ware.id, count));
            }
    }

    public void Dispose() => line.Dispose();
}
