using BRIO;
using BRIO.Menu.Event;
using Engine;
using LocalServer;
using Quill.Network;

namespace Benchmarks;

/// <summary>
/// Somebody who stays: takes what waits, scouts for all gems, trains whoever can be trained, the best first, and spends all LP and
/// RP, on events as long as one is held.
/// </summary>
internal sealed class Regular(World world) : IDisposable
{
    private const int Cast = 4;

    private readonly PlayerLine line = new(world);
    private readonly Dictionary<(int, int, int), int> tried = []; // with how strong a team a recording was made last
    private readonly HashSet<int> waiting = []; // units whose things are kept for a better card
    private int season;

    private MasterAssets Master => world.Master;
    private CardBox Box => line.Account.Get<CardBox>();
    private Purse Purse => line.Account.Get<Purse>();
    private Common.CardData[] Best => [.. Box.cards.OrderByDescending(Total)];

    /// <summary>Of the five best cards together.</summary>
    public int Strength => Best.Take(5).Sum(Total);

    public int BestRecordings => line.Account.Get<RecordingBook>().stages.Count(static stage => stage is { recording_id: < 100, rank: 4 });
    public int Coins => Purse.currency;
    public int Gems => Purse.free_gem;
    public int Rank => line.Account.Get<Standing>().rank;
    public int Own(ItemType type, int id) => Purse.Find(type, id).quantity;

    /// <summary>All that notes could teach.</summary>
    public int Notes => Master.ItemMasterAsset.ModelList.Where(static item => item.Type == ItemType.CardExp).Sum(item => item.EffectValue * Own(item.Type, item.Id));

    /// <summary>The five best cards: stars, level, limit breaks, steps done.</summary>
    public string Team => string.Join("  ", Best.Take(5).Select(card => $"★{Row(card).Rarity} {card.level}+{card.overlimit} {card.tree_step - 1}"));

    /// <summary>Where coins and notes come from, by what the player does.</summary>
    public Dictionary<string, (long Coins, long Notes)> Sources { get; } = [];

    /// <summary>Also those that are still in envelopes.</summary>
    private int AllCoins => Coins + Master.ItemMasterAsset.ModelList.Where(static item => item.Type == ItemType.CoinGet).Sum(item => item.EffectValue * Own(item.Type, item.Id));

    private void Earn(string source, Action work)
    {
        var (coins, notes) = (AllCoins, Notes);
        work();
        var known = Sources.GetValueOrDefault(source);
        Sources[source] = (known.Coins + AllCoins - coins, known.Notes + Notes - notes);
    }

    /// <summary>The points of each event, and the place in its ranking.</summary>
    public List<string> Events { get; } = [];

    public List<string> Seasons { get; } = [];

    private static int Total(Common.CardData card) => card.parameters.vital + card.parameters.unique + card.parameters.mental + card.parameters.talent;

    public void Visit(bool isFirst)
    {
        var home = line.Play(new Home()).ResponseData;
        var held = Array.Find(home.event_info_list, held => held.end_at > world.Time && Array.Exists(Master.EventLessonStageMasterAsset.ModelList, stage => stage.LessonId == held.id));
        if (isFirst)
            Read();
        line.Play(new HousingEquipmentGetAll());
        for (var machine = 1; machine <= 4; machine++)
            line.Try(new HousingEquipmentLevelup(machine));
        Earn("presents", Take);
        Scout();
        Earn("shops", Shop);
        Train();
        if (isFirst)
            line.Try(new PlayerStaminaRecovery((int)StaminaKind.Lesson, (int)StaminaRecoveryCostType.Item, 1, (int)ItemType.StaminaRecovery, 1));
        Earn("festival", Festival);
        Earn("lessons", () => Learn(held?.id ?? 0));
        Earn("recordings", () => Record(held?.id ?? 0));
        if (held is not null)
            Earn("boxes", () => Draw(held.id));
        Earn("presents", Take);
        Train();
    }

    private void Take()
    {
        while (Box.cards.Count > Box.card_limit - 5 && line.Try(new PlayerCardMax(5)))
        {
        }
        line.Play(new MissionGetRewardAll());
        while (line.Play(new Present(1, 1, 0, [])).ResponseData.present_list is { Length: > 0 } waiting
            && line.Play(new PresentGet([.. waiting.Select(static present => present.id)])).ResponseData.get_present_ids.Length > 0)
        {
        }
        line.Play(new ItemUsing([(int)ItemType.CoinGet, (int)ItemType.CoinGet], [1, 2]));
        foreach (var box in Purse.items.Where(static item => item.quantity > 0 && (ItemType)item.type is ItemType.FixedItemBox or ItemType.RandomItemBox).ToArray())
            line.Try(new ItemBoxUsing(box.type, box.id, Math.Min(box.quantity, 100)));
    }

    /// <summary>Reads what has opened.</summary>
    private void Read()
    {
        var read = line.Account.Get<StoryBook>().read.Select(static entry => entry.story).ToHashSet();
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
        while (Own(ItemType.GachaTicket, 1) >= 10 && line.Try(new GachaTicketPlay(11, 1102)))
        {
        }
        while (line.Try(new GachaTicketPlay(12, 1201)) || line.Try(new GachaTicketPlay(13, 1301)) || Purse.friend_point >= 1000 && line.Try(new GachaPointPlay(7, 702)))
        {
        }
        while (line.Play(new Gacha()).ResponseData.gacha_list.First(static gacha => gacha.id == 4).stepup is var steps && line.Try(new GachaStepupPlay(4, steps.current_package_id)))
        {
        }
    }

    /// <summary>First what is there only a few times. Coins and notes are for training, and only what is left of them for the markets.</summary>
    private void Shop()
    {
        const int coins = 300_000, notes = 300; // to keep
        foreach (var counter in line.Play(new Exchange()).ResponseData.exchange_list.Where(static counter => counter.main_item.type != (int)ItemType.Currency || counter.main_item.id == 1))
            foreach (var ware in counter.goods_list.OrderBy(static ware => ware.limit_count < 0))
            {
                var own = (ItemType)counter.main_item.type switch
                {
                    ItemType.Currency => Coins - coins,
                    ItemType.CardExp => Own(ItemType.CardExp, counter.main_item.id) - notes,
                    var type => Own(type, counter.main_item.id),
                };
                if (Math.Min(999, own / ware.cost_item.quantity) is > 0 and var most && (ware.limit_count < 0 ? most : Math.Min(most, ware.limit_count)) is > 0 and var count)
                    line.Try(new ExchangeGet(ware.id, count));
            }
    }

    // Training

    private void Train()
    {
        waiting.Clear();
        foreach (var id in Box.cards.OrderByDescending(card => Row(card).Rarity).ThenByDescending(static card => card.overlimit).ThenByDescending(Total).Select(static card => card.id).ToArray())
        {
            while (Box.Find(id) is var card && (card.reserve_card_ids.Length > 0 && line.Try(new CardOverlimit(id, [card.reserve_card_ids[0]], [])) || IsWorthBells(card) && line.Try(new CardOverlimit(id, [], [1]))))
            {
            }
            Teach(id);
            Step(id);
            for (var skill = 0; skill <= Row(Box.Find(id)).RecordingSkillidList.Length; skill++)
                for (var book = 3; book >= 1; book--)
                    while (Own(ItemType.Skill, book) >= 10 && CanLearn(Box.Find(id), skill) && line.Try(new Quill.Network.CardSkill(id, skill == 0 ? 1 : 2, Math.Max(1, skill), [.. Enumerable.Repeat(book, 10)], 0)))
                    {
                    }
        }
    }

    private static bool CanLearn(Common.CardData card, int skill) => skill == 0 ? card.lesson_actor_skill.level < card.lesson_actor_skill.limit
        : card.actor_skill_list[skill - 1] is { level: > 0 } own && own.level < own.limit_level;

    private CardMasterModel Row(Common.CardData card) => Master.CardMasterAsset.ModelList.First(row => row.Id == card.master_id);
    private bool IsWorthBells(Common.CardData card) => Row(card).Rarity == 4 && Own(ItemType.Overlimit, 1) > 0;

    private void Teach(long id)
    {
        var rarity = Master.CardRarityMasterAsset.ModelList.First(row => row.Id == Row(Box.Find(id)).Rarity);
        for (var note = 3; note >= 1; note--)
        {
            var (card, worth) = (Box.Find(id), Master.ItemMasterAsset.ModelList.First(item => item.Type == ItemType.CardExp && item.Id == note).EffectValue);
            var missing = rarity.TotalExpList[rarity.GetLevelLimit(card.overlimit) - 1] - card.exp + (note == 1 ? worth - 1 : 0);
            if (Math.Min(Purse.currency * 1000L / rarity.CurrencyRate / worth, Math.Min(Own(ItemType.CardExp, note), missing / worth)) is > 0 and var count)
                line.Try(new CardTraining(id, [note], [(int)count], 0));
        }
    }

    private void Step(long id)
    {
        var card = Box.Find(id);
        var unit = UnitOf(card);
        var board = Master.StepupMasterAsset.ModelList.First(row => row.Id == Row(card).StepId);
        for (var step = 0; !waiting.Contains(unit) && step != card.tree_step && card.tree_step <= board.MaxStep;)
        {
            step = card.tree_step;
            foreach (var panel in Missing(card).ToArray())
                if (Shortage(card, panel) == 0)
                    line.Play(new CardStepPanel(id, step, [panel], 0));
            card = Box.Find(id);
            if (card.tree_step == step && Row(card).Rarity == 4 && Own(ItemType.StepupSubsusitute, 1) >= step)
                line.Play(new CardStepPanel(id, step, [.. Missing(card)], 1));
            card = Box.Find(id);
        }
        if (card.tree_step <= board.MaxStep)
            waiting.Add(unit);
    }

    private int UnitOf(Common.CardData card) => Master.HeroineMasterAsset.ModelList.First(heroine => heroine.Id == Row(card).HeroineId).UnitId;

    private IEnumerable<int> Missing(Common.CardData card) => Enumerable.Range(1, 6).Except(Box.PanelsOf(card));

    /// <summary>The unit's material that a panel waits for, -1 for anything else, 0 if nothing is short.</summary>
    private int Shortage(Common.CardData card, int position)
    {
        var row = Row(card);
        var panel = Master.StepPanelMasterAsset.ModelList.First(panel => (panel.StepupId, panel.StepNumber, panel.PositionNumber) == (row.StepId, card.tree_step, position));
        var (cost, unit) = (Master.StepPanelCostMasterAsset.ModelList.First(cost => cost.Id == panel.CostId), UnitOf(card));
        foreach (var part in cost.CostItemModels)
        {
            var item = Master.StepPanelCostItemMasterAsset.ModelList.First(item => (item.Id, item.TeamId) == (part.CostItemId, unit));
            if (Own(item.ItemType, item.ItemId) < part.CostItemQuantity)
                return item.ItemType == ItemType.Stepup ? unit : -1;
        }
        return Purse.currency < cost.CostCoin ? -1 : 0;
    }

    // Lessons

    private void Learn(int held)
    {
        var deck = Best.DistinctBy(card => Row(card).HeroineId).Take(Cast).Select(static card => card.id).ToArray();
        line.Play(new DeckLessonUpdate(1, deck));
        while (held != 0 && Own(ItemType.EventRecordingTicket, held) < 10 && LessonOf(Master.EventLessonStageMasterAsset.ModelList, held, 10_000) is { } stage
            && line.Try(new EventLessonStart(held, stage.CharacterId, stage.ChapterId, 1)))
            line.Play(new EventLessonResult(held, stage.CharacterId, stage.ChapterId, [], [], [], 0, [], [], 0, 0, new(), 0, new(), 0));
        while (LessonOf(Master.LessonStageMasterAsset.ModelList) is { } stage && line.Try(new LessonStart(stage.LessonId, stage.CharacterId, stage.ChapterId, 1)))
            line.Play(new LessonResult(stage.LessonId, stage.CharacterId, stage.ChapterId, [], [], [], [], 0, [], [], 0, 0, new(), 0, new(), 0, [], 0));
    }

    /// <summary>What is not mastered comes first; then the heroine whose unit's things the best cards wait for.</summary>
    private LessonStageMasterModel? LessonOf(LessonStageMasterModel[] all, int held = 0, int offset = 0)
    {
        var book = line.Account.Get<LessonBook>();
        int Progress(LessonStageMasterModel stage, int chapter) => book.chapters.Find(known => (known.lesson_id, known.heroine_id, known.chapter_no) == (stage.LessonId + offset, stage.CharacterId, chapter))?.progress ?? 0;
        var open = all.Where(stage => stage.CharacterId < 100 && (held == 0 ? Master.LessonMasterAsset.ModelList.First(row => row.Id == stage.LessonId).UnlockRank <= Rank : stage.LessonId == held)
            && (stage.ChapterId == 1 || Progress(stage, stage.ChapterId - 1) >= all.First(before => (before.LessonId, before.CharacterId, before.ChapterId) == (stage.LessonId, stage.CharacterId, stage.ChapterId - 1)).ClearProgress)).ToArray();
        var wanted = Box.cards.Where(card => Row(card).Rarity == 4 && card.tree_step <= 5).OrderByDescending(Total).Select(card => Missing(card).Select(panel => Shortage(card, panel)).FirstOrDefault(static unit => unit > 0)).FirstOrDefault(static unit => unit > 0);
        return open.Where(stage => Progress(stage, stage.ChapterId) < stage.ClearProgress).MinBy(static stage => (stage.ChapterId, stage.LessonId))
            ?? open.OrderByDescending(stage => Master.HeroineMasterAsset.ModelList.First(heroine => heroine.Id == stage.CharacterId).UnitId == wanted).ThenByDescending(static stage => stage.ChapterId).FirstOrDefault();
    }

    // Recordings

    private (long[] Main, long[] Sub) CastFor(RecordingStageMasterModel stage, int roles)
    {
        var ranked = Box.cards.OrderByDescending(card => stage.TurnAttributeTypes.Sum(attribute => new ParameterModel(card.parameters).GetAttributeParam(attribute))).ToArray();
        var main = ranked.DistinctBy(card => Row(card).HeroineId).Take(roles).Select(static card => card.id).ToArray();
        return (main, [.. ranked.Select(static card => card.id).Except(main).Take(3 + (Math.Min(Rank, 61) - 1) / 10)]);
    }

    private CommonRecording.GuestData Prepare(RecordingStageMasterModel stage, Func<CommonRecording.GuestData[]> guests)
    {
        var (main, sub) = CastFor(stage, Cast);
        line.Play(new DeckRecordingUpdate(1, main, sub));
        var cast = main.Select(id => Row(Box.Find(id)).HeroineId).ToHashSet();
        while (true)
            if (guests().Where(guest => !cast.Contains(Master.CardMasterAsset.ModelList.First(row => row.Id == guest.guest_card.master_id).HeroineId)).MaxBy(static guest => guest.total_point) is { } guest)
                return guest;
    }

    private void Record(int held)
    {
        while (held != 0 && Own(ItemType.EventRecordingTicket, held) > 0 && line.Try(new EventRecordingSelectList(held)))
        {
            var open = line.Play(new EventRecordingSelectList(held)).ResponseData.recording_list[^1];
            if (open.recording_product.chapter_list.SelectMany(static chapter => chapter.level_list.Select(level => (chapter, level))).LastOrDefault(static one => one.level.is_unlock) is not { level: not null } best)
                break;
            var stage = Master.EventRecordingStageMasterAsset.ModelList.First(row => row.EventId == held && row.ChapterId == best.chapter.id && (int)row.Level == best.level.level);
            var guest = Prepare(stage, () => line.Play(new EventRecordingGuestList(held, best.chapter.id, best.level.level, open.recording_type)).ResponseData.guest_list);
            if (!line.Try(new EventRecordingStart(held, best.chapter.id, best.level.level, open.recording_type, 1, guest.guest_info.user_code, guest.guest_card.id, 0)))
                break;
        }
        while (Choose() is { } stage)
        {
            var guest = Prepare(stage, () => line.Play(new RecordingGuestList(stage.RecordingId, stage.ChapterId, (int)stage.Level)).ResponseData.guest_list);
            tried[(stage.RecordingId, stage.ChapterId, (int)stage.Level)] = Strength;
            if (!line.Try(new RecordingStart(stage.RecordingId, stage.ChapterId, (int)stage.Level, 1, guest.guest_info.user_code, guest.guest_card.id, 0)))
                break;
        }
    }

    /// <summary>One that could become better than it was, the easiest first; else what pays best.</summary>
    private RecordingStageMasterModel? Choose()
    {
        var open = (from product in line.Play(new Recording()).ResponseData.product_list
                    from chapter in product.chapter_list
                    from level in chapter.level_list
                    where level.is_unlock
                    select (Level: level, Stage: Master.RecordingStageMasterAsset.ModelList.First(row => (row.RecordingId, row.ChapterId, (int)row.Level) == (product.id, chapter.id, level.level)))).ToArray();
        var better = open.Where(one => one.Level.clear_rank < 4 && tried.GetValueOrDefault((one.Stage.RecordingId, one.Stage.ChapterId, one.Level.level)) * 1.03 < Strength).ToArray();
        return better.Length > 0 ? better.MinBy(static one => one.Stage.BorderPoints[^1]).Stage
            : open.OrderByDescending(static one => one.Level.clear_rank > 0 ? one.Level.max_currency * one.Level.clear_rank / one.Level.cost : 0).FirstOrDefault().Stage;
    }

    /// <summary>One recording a week.</summary>
    private void Festival()
    {
        var festival = line.Play(new Gradefes()).ResponseData;
        if (festival.result.after_grade != 0)
            Seasons[^1] += $" then {festival.result.ranking}";
        if (festival.open_status != 1 || festival.season.season_id == season)
            return;
        var stage = Master.GradeFesRecordingStageMasterAsset.ModelList.First(row => row.Id == festival.gradefes_stage.id);
        var (main, sub) = CastFor(stage, Cast + 1);
        line.Play(new DeckGradefesUpdate(1, main, sub));
        if (!line.Try(new GradefesStart(festival.season.season_id, 1)))
            return;
        season = festival.season.season_id;
        var now = line.Play(new Gradefes()).ResponseData.player;
        Seasons.Add($"{now.grade}: {now.ranking} ({now.score:#,0})");
    }

    private void Draw(int held)
    {
        while (line.Try(new EventGachaPlay(held, Math.Max(1, Math.Min(10, Own(ItemType.EventGachaCoin, 1) / 10)))) || Own(ItemType.EventGachaCoin, 1) >= 10 && line.Try(new EventGachaReset(held)))
        {
        }
        if (line.Try(new EventRanking(held, 2)) is false)
            return;
        var now = line.Play(new EventRanking(held, 2)).ResponseData.ranking.player;
        var text = $"{Master.EventMasterAsset.ModelList.First(row => row.Id == held).Name}: {now.point:#,0} ({now.ranking})";
        if (Events.Count > 0 && Events[^1].Split(':')[0] == text.Split(':')[0])
            Events.RemoveAt(Events.Count - 1);
        Events.Add(text);
    }

    public void Dispose() => line.Dispose();
}
