/*
 * Turns an account that NewPlayer has equipped into one that looks played, filling its books from
 * the master tables. Advance leads and hands each book to a helper; later helpers read what
 * earlier ones wrote, so their order counts. Where progress varies in these helpers, Share derives
 * a fraction from an id instead of drawing lots, so the same tables give the same spread each
 * time. Everything takes a full share of 1 in its place.
 */
using BRIO;

namespace LocalServer;

/// <summary>
/// How far the players of a world are when they first come, so that each screen can be seen with something on it. All but the
/// beginner have been through the tutorial and its guides.
/// </summary>
public enum SampleAccount { New, Weeks, Everything, Beginner }

/// <summary>Takes a new player further, by rules that hold whatever the tables say.</summary>
internal static class Samples
{
    /// <summary>
    /// How many of each lasting item Everything holds, before the rate for its type is applied.
    /// </summary>
    private const int Most = 999;

    /// <summary>
    /// Expects the lesson, recording and gradefes decks to exist already, because Arrange refills
    /// them and adds none. Beginner stays as equipped, and New only leaves the tutorial and its
    /// guides behind.
    /// </summary>
    public static void Advance(Account account, World world, SampleAccount sample)
    {
        if (sample == SampleAccount.Beginner)
            return;
        var standing = account.Get<Standing>();
        (standing.is_tutorial_end, standing.navigations) = (true, []);
        if (sample == SampleAccount.New)
            return;
        var isAll = sample == SampleAccount.Everything;
        (standing.rank, standing.exp) = isAll ? (150, 1800) : (24, 190);
        standing.unlocked = new() { is_unlock_recording = true, is_unlock_showing = true, is_unlock_credit = isAll, is_unlock_gradefes = true };
        standing.manuals_read = [.. Enum.GetValues<ManualId>().Where(static id => id is not (ManualId.None or ManualId.Extra)).Select(static id => (int)id)];
        foreach (var heroine in standing.heroines)
            Befriend(heroine, isAll ? 1 : Share(heroine.id), world.Master);

        // Half of the heroines wear what is their own.
        var wardrobe = account.Get<Wardrobe>();
        // What is worn below is picked from this list, so nobody wears a costume that the player
        // does not own.
        var costumes = Array.FindAll(world.Master.HeroineCostumeMasterAsset.ModelList, costume => isAll || Wardrobe.IsUniform(costume) || IsWorn(costume));
        wardrobe.owned = [.. costumes.Select(static costume => costume.Id)];
        // The last costume in table order is left as new. This relies on at least one costume
        // having been found.
        wardrobe.unseen = isAll ? [] : [costumes[^1].Id];
        foreach (var costume in costumes.Where(IsWorn))
            wardrobe.Wear(costume.HeroineId, costume.CostumeId);

        var purse = account.Get<Purse>();
        (purse.currency, purse.friend_point, purse.free_gem, purse.charge_gem) = isAll ? (99_999_999, 99_999, 90_000, 9_999) : (486_200, 1_340, 2_750, 120);
        // Replaces the whole list, so the tickets have to be added after it.
        purse.items = [.. Items(world, isAll)];
        Fair.Advance(account, world, isAll);
        // There is a ticket for every kind of scouting.
        foreach (var (type, id) in GachaTable.Tickets)
            purse.Change((int)type, id, 1);
        if (!isAll)
            purse.staminas = [Stamina.Spend(purse.staminas[0], 63, world.Time), Stamina.Spend(purse.staminas[1], 2, world.Time)];

        // Missions.Advance is given this number, so it has to be set before.
        account.Get<Welcomed>().login_days = isAll ? 364 : 19;
        Deliver(account.Get<PresentBox>(), world);
        Missions.Advance(account.Get<MissionBook>(), world.Master, account.Get<Welcomed>().login_days);
        Bonds.Advance(account, world);

        var box = account.Get<CardBox>();
        box.card_limit = isAll ? ServerMaster.Values.card_max : CardBox.FirstRoom + 10;
        Fill(box, world, isAll);
        box.link_bonuses = [.. world.Master.LinkBonusMasterAsset.ModelList.Select(row => Link(row, isAll ? 1 : Share(row.Id), world.Master))];
        // Needs the filled box for the casts, the bond levels from Befriend for the company at
        // home, and the rank for the open supporter places.
        Arrange(box, standing, world.Master);
        Learn(account.Get<LessonBook>(), world.Master, isAll);
        // Recordings are entered only for chapters that the lesson book shows as learned, so Learn
        // must have run.
        Record(account.Get<RecordingBook>(), account.Get<LessonBook>(), world.Master, isAll);
        // The ten cards at the end of the box pass for the last draw, made two days ago from the
        // first gacha.
        var drawn = box.cards.TakeLast(10).Select(static card => card.master_id);
        account.Get<GachaBook>().Remember(drawn, world.Master.Gachas()[0].Name, world.Time - 2 * Round.SecondsOfDay);
        Read(account.Get<StoryBook>(), world, standing.rank);
        if (isAll)
            Archive.Advance(account, world.Master);
        account.Get<Career>().Advance(world, isAll);
        account.Get<Titles>().Advance(world.Master, isAll);
        Friends.Advance(account, world, isAll);
    }

    /// <summary>
    /// Heroine 3 wears her costume 2, heroine 4 does not.
    /// </summary>
    private static bool IsWorn(HeroineCostumeMasterModel costume) => costume is { CostumeId: 2 } && costume.HeroineId % 2 == 1;

    /// <summary>Between 0 and 1, and always the same for the same thing.</summary>
    private static double Share(int id) => id * 7 % 10 / 10.0;

    private static void Befriend(Api.Player.Answer.HeroineData heroine, double share, MasterAssets master)
    {
        var levels = master.HeroineBondsLevelMasterAsset.ModelList;
        // The index is cut to a whole number: with 21 rows, a share of 0.4 gives index 8. A share
        // of 1 gives the last row and never goes past it.
        var reached = levels[(int)(share * (levels.Length - 1))];
        (heroine.bonds_level, heroine.bonds_exp) = (reached.Level, reached.NextExp);
        // Cut down as well: of 5 levels, a share of 0.7 gives 3.
        foreach (var skill in heroine.bonds_skill_list)
            skill.level = (int)(share * master.BondsSkill(skill.id).MaxLevel);
    }

    /// <summary>Something of each kind. Of what runs out only what does so next.</summary>
    private static IEnumerable<Common.ItemData> Items(World world, bool isAll)
    {
        var rows = world.Master.ItemMasterAsset.ModelList.Where(static row => Keeping.Of(row.Type).Shelf == Shelf.Bag).ToArray();
        // The nearest expiry still ahead. DefaultIfEmpty keeps Min from failing when no row has
        // one.
        var next = rows.Where(row => row.ExpireAt > world.Time).Select(static row => row.ExpireAt).DefaultIfEmpty().Min();
        // Lasting items come to 999 for Everything, otherwise to between 1 and 30 by their id: id
        // 5 gives 1 + 35 % 30 = 6, and 540 if it is an ActPiece. Items that expire follow the id
        // formula for both samples.
        return from row in rows
               where row.IsExpirationValid ? row.ExpireAt == next : isAll || IsUsual(row)
               let quantity = isAll && !row.IsExpirationValid ? Most : 1 + row.Id * 7 % 30
               select Some(row.Type, row.Id, quantity * Rate(row));

        // Shares go in tenths, so 0.3 and above pass: seven of ten sums of id and type.
        static bool IsUsual(ItemMasterModel row) => row.Id == 1 || row.Type is ItemType.Stepup or ItemType.ActPiece || Share(row.Id + (int)row.Type) > 0.25;

        // Lessons drop pieces by the hundred.
        static int Rate(ItemMasterModel row) => row.Type == ItemType.ActPiece ? 90 : 1;
    }

    /// <summary>After some weeks a player has all common cards, half of the good ones and a few of the rare.</summary>
    private static void Fill(CardBox box, World world, bool isAll)
    {
        var rarities = world.Master.CardRarityMasterAsset.ModelList.Select(static row => row.Id).ToArray();
        var rows = world.Master.CardMasterAsset.ModelList;
        var (lowest, span) = (rows.Min(static row => row.Rarity), (int)TimeSpan.FromDays(1).TotalSeconds);
        // Each step in rarity doubles the divisor: 1, 2, 4 and so on. Heroine 1 brings only her
        // lowest cards, heroine 6 also those one step up, and heroine 4 those two steps up as
        // well.
        foreach (var row in rows.Where(row => isAll || row.HeroineId % (1 << row.Rarity - lowest) == 0))
        {
            // A card that the player already has is raised, not added twice, and keeps its id. New
            // ones are dated a day further back for each card in the box: with 8 there, the next
            // is 8 days old.
            var card = box.cards.Find(card => card.master_id == row.Id) ?? box.Add(row, world.Time - box.cards.Count * span);
            var share = isAll ? 1 : Share(row.HeroineId + row.Rarity);
            CardGrowth.Raise(card, row, share, world.Master);
            // The less a card has grown, the more copies wait in reserve: a share of 0 gives 3,
            // 0.4 gives 1 and 0.7 gives none. Everything has 0 to 2, by the card's id.
            card.reserve_card_ids = [.. Enumerable.Range(0, isAll ? row.Id % 3 : (int)(3 * (1 - share))).Select(i => box.NewId() + i)];
        }
    }

    /// <summary>
    /// The share must lie between 0 and 1. With 10 steps, 0.4 gives level 4 and the experience in
    /// needed[3], the least that this level takes; level 0 has no entry and gets 0.
    /// </summary>
    public static Common.LinkBonusData Link(LinkBonusMasterModel row, double share, MasterAssets master)
    {
        var needed = master.LinkBonusExpMasterAsset.ModelList.Get(exp => exp.Id == row.ExpTableId).NeedExpList;
        var level = (int)(share * needed.Length);
        return new() { id = row.Id, level = level, exp = level == 0 ? 0 : needed[level - 1] };
    }

    /// <summary>Each heroine is somewhere else in her chapters, the first one at their beginning.</summary>
    private static void Learn(LessonBook book, MasterAssets master, bool isAll)
    {
        book.announced = [.. master.LessonMasterAsset.ModelList.Select(static lesson => lesson.Id)];
        foreach (var stages in master.LessonStageMasterAsset.ModelList.GroupBy(static stage => (stage.LessonId, stage.CharacterId)))
        {
            // Counts whole lessons over all chapters of a heroine. With three chapters of 3
            // lessons each, character 5 has a share of 0.8 and gets 7 of 9. Character 1 has a
            // share of 0 and gets none.
            var lessons = (int)((isAll ? 1 : Share(stages.Key.CharacterId - 1)) * stages.Sum(static stage => stage.ClearProgress / stage.Length));
            // Chapters are used up in order, and the condition is asked again before each one with
            // what the loop has left. Seven lessons finish two chapters of 3 and put one into the
            // third.
            foreach (var stage in stages.OrderBy(static stage => stage.ChapterId).TakeWhile(_ => lessons > 0))
            {
                var missions = LessonPlay.Missions(master, stage);
                var chapter = book.Find(stage, missions.Length);
                chapter.progress = Math.Min(lessons * stage.Length, stage.ClearProgress);
                // Missions move in step with the chapter. Multiplying before dividing keeps a
                // half-done chapter from being rounded down to nothing.
                chapter.missions = Array.ConvertAll(missions, mission => mission.FunctionMaster.GetMaxProgress * chapter.progress / stage.ClearProgress);
                lessons -= chapter.progress / stage.Length;
            }
        }
    }

    /// <summary>Reads stories: what was open from the first day on has been read, the rest still waits.</summary>
    private static void Read(StoryBook book, World world, int rank)
    {
        var stories = world.Master.StoryMainMasterAsset.ModelList;
        book.Announce(stories.Where(story => story.UnlockRank <= rank));
        // Stories whose file the content lacks stay unread, though they have been announced.
        foreach (var story in stories.Where(story => story.UnlockRank == 0 && Content.Has(world, story.Address.AssetPath)))
            book.Read(story.Address, world.Time - 20 * Round.SecondsOfDay);
    }

    /// <summary>Of the chapters that were learned some have been recorded, the easier the better.</summary>
    private static void Record(RecordingBook book, LessonBook lessons, MasterAssets master, bool isAll)
    {
        foreach (var stage in master.RecordingStageMasterAsset.ModelList)
        {
            // The share stays below 1, so harder levels, which take more off, can push the rank to
            // 0 or less; such a stage is skipped. Even Everything skips what was not learned.
            var rank = isAll ? Studio.BestRank : (int)(Studio.BestRank * Share(3 * stage.RecordingId + stage.ChapterId)) + 1 - (int)stage.Level;
            if (rank <= 0 || !Studio.IsLearned(lessons, stage, master))
                continue;
            var orders = Studio.Orders(master, stage);
            var done = book.Enter(stage, orders.Length);
            (done.rank, done.has_reward) = (rank, rank == Studio.BestRank);
            done.orders = Array.ConvertAll(orders, order => Studio.Progress(order, rank, rank));
        }
    }

    /// <summary>Two days' mail: more than a page, and some of it won't wait long.</summary>
    private static void Deliver(PresentBox presents, World world)
    {
        (ItemType Type, int Id, int Quantity, string Reason, int Days)[] mail =
        [
            (ItemType.Currency, 1, 3000, "レッスンをがんばったごほうび", 0), (ItemType.StaminaRecovery, 2, 1, "差し入れです。大きいです", 14),
            (ItemType.CardExp, 2, 5, "おけいこの付箋、あまりました", 0), (ItemType.CoinGet, 1, 2, "ロッカーのうしろで見つけました", 0),
            (ItemType.ActPiece, 3, 120, "レッスンのわすれもの", 0), (ItemType.Gem, 1, 50, "課題「毎日のあいさつ」の報酬", 0),
            (ItemType.Card, 1203, 1, "ファンのみなさんの投票で", 0), (ItemType.Skill, 1, 3, "早口ことば大会、参加賞", 3),
        ];
        var start = world.Time - (long)TimeSpan.FromDays(2).TotalSeconds;
        // Presents that welcomed the player have been here longer.
        foreach (var present in presents.waiting)
            present.get_at = start;
        // Three rounds of the eight presents, 7000 seconds apart. The last comes 161,000 seconds
        // after the start, which is still within the two days of 172,800, so none is dated ahead.
        for (var i = 0; i < 3 * mail.Length; i++)
        {
            var (type, id, quantity, reason, days) = mail[i % mail.Length];
            presents.Put(new() { type = (int)type, id = id, quantity = quantity }, reason, start + i * 7000, days);
        }
    }

    /// <summary>A lesson deck for each of the largest link bonuses, casts of the best for each attribute, and company at home.</summary>
    private static void Arrange(CardBox box, Standing standing, MasterAssets master)
    {
        var rows = master.CardMasterAsset.ModelList.ToDictionary(static row => row.Id);
        int HeroineOf(Common.CardData card) => rows[card.master_id].HeroineId;
        var best = box.cards.OrderByDescending(static card => CardGrowth.Total(card.parameters)).ToArray();
        // Since best is sorted from the strongest down, the first card found for a heroine is her
        // best.
        long[] BestOf(IEnumerable<int> heroines) => [.. heroines.Select(id => best.Get(card => HeroineOf(card) == id).id)];

        // Only bonuses with as many heroines as a deck has places can fill one. Zip stops at the
        // shorter list, so a deck without a bonus keeps its cards and name.
        var links = master.LinkBonusMasterAsset.ModelList.Where(static row => row.HeroineIds.Length == NewPlayer.DeckSize);
        foreach (var (deck, link) in box.lesson_decks.Zip(links))
            (deck.card_ids, deck.deck_name) = (BestOf(link.HeroineIds), link.Name);

        var supporters = RecordingDecks.OpenPlaces(standing.rank);
        foreach (var (deck, festival) in box.recording_decks.Zip(box.gradefes_decks))
        {
            // The deck's id chooses the value to rank by, so each deck gets a cast of its own.
            var ranked = box.cards.OrderByDescending(card => CardGrowth.Of(card.parameters, deck.id)).ToArray();
            // DistinctBy keeps the first card of each heroine, her best here. The festival deck
            // takes all five, the recording deck the first four.
            var cast = ranked.DistinctBy(HeroineOf).Take(NewPlayer.DeckSize + 1).Select(static card => card.id).ToArray();
            deck.main_card_ids = cast[..NewPlayer.DeckSize];
            festival.main_card_ids = cast;
            // Supporters come from outside the five, even for the recording deck, which does not
            // use the fifth. Here a heroine may appear more than once.
            deck.sub_card_ids = festival.sub_card_ids = [.. ranked.Select(static card => card.id).Except(cast).Take(supporters)];
        }
        box.guest_deck = [.. box.recording_decks.Select(static deck => deck.main_card_ids[0])];
        box.home_deck = new() { card_ids = [.. best.DistinctBy(HeroineOf).Take(NewPlayer.DeckSize).Select(static card => card.id)] };

        var company = standing.heroines.OrderByDescending(static heroine => heroine.bonds_level).ToArray();
        box.home_heroine_decks = [.. Enumerable.Range(1, NewPlayer.DeckSize).Select(count =>
        {
            // Company grows with the deck and overlaps by rank in bonds: deck 1 takes the 1st,
            // deck 2 the 2nd and 3rd, deck 3 the 3rd to 5th, deck 4 the 4th to 7th.
            var deck = HomeDecks.Deck(count, [.. company.Skip(count - 1).Take(count).Select(static heroine => heroine.id)]);
            deck.is_main = count == 3;
            return deck;
        })];
    }
}
