/*
 * Brings an account in line with the master tables and repairs older records in it. Fit is the way
 * in: it makes one Upkeep, whose methods change the account's parts in place, one after another.
 * Cards, heroines, link bonuses and titles without a row move to the Attic, and PutAway brings
 * them back once they have one; other entries without a row are dropped, emptied or replaced. The
 * order matters, since later steps build on the cards and heroines that the first two have
 * settled.
 */
using BRIO;
using Engine;

namespace LocalServer;

/// <summary>Possessions of a player that the tables don't know any more. When they know one again, the player has it back.</summary>
[SavedAs("Attic")]
public sealed class Attic
{
    /// <summary>
    /// Whole records are kept, so a card returns with its id and its growth. The decks it stood in
    /// have lost it by then, because Decks writes 0 in its place.
    /// </summary>
    public List<Common.CardData> cards = [];
    public List<Api.Player.Answer.HeroineData> heroines = [];
    public List<Common.LinkBonusData> links = [];
    public List<int> titles = [];
}

/// <summary>
/// Fits what a player has to the present tables, so that everybody may look up whatever an account names: what is new is there
/// for old players too, and what has gone takes nobody's game with it. A new player's things begin with it.
/// </summary>
internal sealed class Upkeep
{
    private readonly Account account;
    private readonly World world;
    private readonly MasterAssets master;
    private readonly Attic attic;
    private readonly CardBox box;

    private Upkeep(Account account, World world) =>
        (this.account, this.world, master, attic, box) = (account, world, world.Master, account.Get<Attic>(), account.Get<CardBox>());

    public static void Fit(Account account, World world)
    {
        var upkeep = new Upkeep(account, world);
        upkeep.Heroines();
        // Has to run before Decks, Draws and Dates: they look up heroines by card, take the last
        // card or seek the earliest, which fails on an unknown card or an empty box.
        upkeep.Cards();
        upkeep.Decks();
        upkeep.Titles();
        upkeep.Lessons();
        upkeep.Draws();
        upkeep.Presents();
        upkeep.Pieces();
        upkeep.Dates();
        account.Get<Places>().Fit(account.Get<Bonds>());
        // A friend whose code Managers.Look doesn't find is forgotten, and the Attic has no list
        // to bring them back from.
        account.Get<Friends>().Forget(bond => Managers.Look(world, bond.code) is null);
    }

    private void Heroines()
    {
        var heroines = account.Get<Standing>().heroines;
        // Without the NPC rows, a heroine who has become an NPC counts as unknown and goes to the
        // Attic.
        var rows = Array.FindAll(master.HeroineMasterAsset.ModelList, static row => !row.IsNpc);
        // Those in the Attic return before the missing ones are added. The other way round, a
        // returning heroine would be listed twice, once with her old record and once at bonds
        // level 1.
        PutAway(heroines, attic.heroines, heroine => Array.Exists(rows, row => row.Id == heroine.id));
        foreach (var row in rows.Where(row => !heroines.Exists(heroine => heroine.id == row.Id)))
            heroines.Add(new() { id = row.Id, bonds_level = 1 });
        // The list is built anew in the order of the table: a known skill keeps its record, a new
        // one starts with its id only, and one without a row is lost.
        foreach (var heroine in heroines)
            heroine.bonds_skill_list = Array.ConvertAll(master.HeroineBondsSkillMasterAsset.ModelList,
                row => Array.Find(heroine.bonds_skill_list, skill => skill.id == row.Id) ?? new() { id = row.Id });

        var (wardrobe, costumes) = (account.Get<Wardrobe>(), master.HeroineCostumeMasterAsset.ModelList);
        // ToArray finishes reading the owned costumes before the same list grows.
        wardrobe.owned.AddRange(costumes.Where(Wardrobe.IsUniform).Select(static costume => costume.Id).Except(wardrobe.owned).ToArray());
        // A worn costume is matched by heroine and costume number together, not by the row's Id
        // that the owned list holds.
        wardrobe.worn.RemoveAll(choice => !Array.Exists(costumes, costume => (costume.HeroineId, costume.CostumeId) == (choice.heroine_id, choice.costume_id)));

        var links = master.LinkBonusMasterAsset.ModelList;
        PutAway(box.link_bonuses, attic.links, link => Array.Exists(links, row => row.Id == link.id));
        foreach (var row in links.Where(row => !box.link_bonuses.Exists(link => link.id == row.Id)))
            box.link_bonuses.Add(new() { id = row.Id });
    }

    private void Cards()
    {
        PutAway(box.cards, attic.cards, card => Knows(card.master_id));
        // Somebody has to go to lessons, and some more to recordings.
        var there = box.cards.Select(HeroineOf).ToHashSet();
        var others = master.CardMasterAsset.ModelList.Where(row => !there.Contains(row.HeroineId)).DistinctBy(static row => row.HeroineId);
        // Counts heroines, not cards: if the two sizes made 8 and the cards showed 5 heroines, 3
        // more would come, one card each. With enough heroines the number is zero or negative, and
        // Take gives nothing.
        foreach (var row in others.Take(NewPlayer.DeckSize + RecordingDecks.Supporters - there.Count))
            box.Add(row, world.Time);
        foreach (var card in box.cards)
        {
            var row = master.Card(card.master_id);
            var rarity = master.Rarity(row.Rarity);
            // tree_step runs from 1 to MaxStep + 1, the value of a finished board. With a MaxStep
            // of 5, a saved 9 becomes 6 and a 0 becomes 1.
            var board = master.Board(row.StepId);
            (card.overlimit, card.tree_step) = (Math.Min(card.overlimit, rarity.MaxOverlimit), Math.Clamp(card.tree_step, 1, board.MaxStep + 1));
            card.intimacy = Math.Min(card.intimacy, rarity.MaxIntimacy);
            // Skills are matched by position, and surplus ones fall away. New ones depend on the
            // overlimit just capped above: if FirstSkills were 2, a card with overlimit 1 would
            // get level 1 at positions 0 to 2 and level 0 after that.
            card.actor_skill_list = [.. row.RecordingSkillidList.Select((_, i) =>
                card.actor_skill_list.ElementAtOrDefault(i) ?? new() { level = i < CardBox.FirstSkills + card.overlimit ? 1 : 0 })];
            // Keeps the leading entries; added ones start at their default value.
            Array.Resize(ref card.proper_unlock_list, row.AdditionalProperIdList.Length);
            CardGrowth.Learn(card, 0, box, master);
        }
    }

    private void Decks()
    {
        foreach (var deck in box.lesson_decks)
        {
            deck.card_ids = Present(deck.card_ids);
            // Only the main deck must be full. Other decks may keep their empty places.
            if (deck.is_main && deck.card_ids.Contains(0))
                deck.card_ids = Fill(deck.card_ids);
        }
        foreach (var deck in box.recording_decks.Concat(box.gradefes_decks))
        {
            (deck.main_card_ids, deck.sub_card_ids) = (Present(deck.main_card_ids), Present(deck.sub_card_ids));
            // Can take the mark away but never give it, and has to follow the emptying of places,
            // which may be what makes the deck unfit.
            deck.is_main &= RecordingDecks.CanRecord(deck);
        }
        box.guest_deck = Present(box.guest_deck);
        box.home_deck.card_ids = Present(box.home_deck.card_ids);
        // Filled only when no card at all is left, which also holds for an array of length 0;
        // hence the new array of full size.
        if (Array.TrueForAll(box.home_deck.card_ids, static id => id == 0))
            box.home_deck.card_ids = Fill(new long[NewPlayer.DeckSize]);

        // A place whose heroine is gone gets the first heroine not yet in that list. Ids change
        // while the loop runs, so a second gap sees the first replacement and no heroine is put in
        // twice.
        var heroines = account.Get<Standing>().heroines;
        foreach (var list in box.home_heroine_decks.Select(static deck => deck.heroine_list))
            foreach (var place in list.Where(place => !heroines.Exists(heroine => heroine.id == place.id)))
                place.id = heroines.First(heroine => !Array.Exists(list, other => other.id == heroine.id)).id;

        // 0 marks an empty place. Length and positions stay as they were.
        long[] Present(long[] ids) => Array.ConvertAll(ids, id => box.cards.Exists(card => card.id == id) ? id : 0);
    }

    /// <summary>Takes in whoever has no place yet, no heroine twice.</summary>
    private long[] Fill(long[] ids)
    {
        var there = box.cards.Where(card => ids.Contains(card.id)).Select(HeroineOf).ToHashSet();
        // Add is true only for a heroine not met before, so the queue holds one card for each
        // heroine missing from the deck. For ids 11, 0 with card 11 of heroine A, and further
        // cards of A, B, B and C, it holds the first of B and that of C; B's fills the gap.
        // Dequeue throws if the queue runs out, which is why Cards tops up the box first.
        var others = new Queue<long>(box.cards.Where(card => there.Add(HeroineOf(card))).Select(static card => card.id));
        return Array.ConvertAll(ids, id => id == 0 ? others.Dequeue() : id);
    }

    private void Titles()
    {
        var titles = account.Get<Titles>();
        PutAway(titles.earned, attic.titles, IsTitle);
        // The first place must name a title and falls back to Titles.First; the second may be 0.
        // The class is written with its namespace because this method hides its name.
        titles.worn = [IsTitle(titles.worn[0]) ? titles.worn[0] : LocalServer.Titles.First, IsTitle(titles.worn[1]) ? titles.worn[1] : 0];

        bool IsTitle(int id) => Array.Exists(master.DegreeMasterAsset.ModelList, row => row.Id == id);
    }

    /// <summary>
    /// Mends the lesson that is under way: nobody can go back to a lesson that is not there, and one from before its start was
    /// written down gets one now.
    /// </summary>
    private void Lessons()
    {
        var book = account.Get<LessonBook>();
        var running = book.running;
        if (running.lesson_id == 0)
            return;
        // The automatic play is reset along with the lesson that it belongs to.
        if (LessonPlay.Find(master, running.lesson_id, running.heroine_id, running.chapter_no) is not { } stage)
            (book.running, book.auto) = (new(), new());
        else if (running.given.random_seed == 0)
            LessonPlay.Fill(running.given, stage, world);
    }

    private void Draws()
    {
        var (book, tutorial) = (account.Get<GachaBook>(), account.Get<TutorialBook>());
        book.history.RemoveAll(entry => !Knows(entry.card_master_id));
        book.open.cards = Array.FindAll(book.open.cards, Knows);
        // A draw that has lost some of its cards stays open with the rest; one without cards is
        // replaced whole.
        if (book.open.cards.Length == 0)
            book.open = new();
        if (!Knows(book.panel_card))
            book.panel_card = 0;
        // Cards has run already, so the box has a last card to fall back on.
        if (tutorial.target != 0 && !box.cards.Exists(card => card.id == tutorial.target))
            tutorial.target = box.cards[^1].id;
    }

    private void Presents()
    {
        var presents = account.Get<PresentBox>();
        presents.waiting.RemoveAll(present => !IsThere(present.item));
        presents.taken.RemoveAll(present => !IsThere(present.item));

        // Only cards and titles are checked against a table; presents of other types stay.
        bool IsThere(Common.ItemData item) => (ItemType)item.type switch
        {
            ItemType.Card => Knows(item.id),
            ItemType.Degree => Array.Exists(master.DegreeMasterAsset.ModelList, row => row.Id == item.id),
            _ => true,
        };
    }

    /// <summary>Panels cost ten times as many pieces as they once did: those that a player saved before are worth as much as they were.</summary>
    private void Pieces()
    {
        const int rate = 10;
        var purse = account.Get<Purse>();
        // The mark lets the multiplication happen once for an account. Without it, amounts would
        // grow tenfold at each Fit.
        if (purse.has_small_pieces)
            return;
        purse.has_small_pieces = true;
        var presents = account.Get<PresentBox>().waiting.Select(static present => present.item);
        // Presents still waiting count as savings too. The product is a long because 300,000,000
        // times 10 doesn't fit an int; Purse.Most then caps it. 30 pieces become 300.
        foreach (var some in purse.items.Concat(presents).Where(static item => (ItemType)item.type == ItemType.ActPiece))
            some.quantity = (int)Math.Min((long)rate * some.quantity, Purse.Most);
    }

    /// <summary>Dates that were not written down once. The first cards came with the player, and an event belonged to the year in which it was on.</summary>
    private void Dates()
    {
        var career = account.Get<Career>();
        if (career.started_at == 0)
            career.started_at = box.cards.Min(static card => card.get_at);
        // An event that world.Events doesn't list keeps its end of 0 and is tried again at the
        // next Fit.
        foreach (var part in account.Get<EventBook>().parts.Where(static part => part.end == 0))
            if (Array.Find(world.Events, round => round.Id == part.held) is { } round)
                (part.start, part.end) = (round.StartAt, round.EndAt);
    }

    private bool Knows(int card) => Array.Exists(master.CardMasterAsset.ModelList, row => row.Id == card);

    /// <summary>
    /// Throws for a card without a row, so it may only be asked about cards that PutAway has left
    /// in the box.
    /// </summary>
    private int HeroineOf(Common.CardData card) => master.Card(card.master_id).HeroineId;

    private static void PutAway<T>(List<T> used, List<T> kept, Predicate<T> isKnown)
    {
        // What returns is picked out before it is deleted from the kept list, and the unknown are
        // copied before they leave the used one. With 1 and 7 in use, 3 kept, and 1 and 3 known, 1
        // and 3 are in use afterwards and 7 is kept.
        var back = kept.FindAll(isKnown);
        kept.RemoveAll(isKnown);
        kept.AddRange(used.Where(one => !isKnown(one)));
        used.RemoveAll(one => !isKnown(one));
        used.AddRange(back);
    }
}
