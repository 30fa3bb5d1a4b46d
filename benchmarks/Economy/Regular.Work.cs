/*
 * Earns for the player: lessons, recordings, the festival and the boxes of events. Learn, Record
 * and Draw send commands in loops that end when the server refuses or nothing is left to do.
 * LessonIn and Choose decide what is worth doing next, and CastFor picks the cards, for recordings
 * by way of Prepare and for the festival directly. What must be remembered between visits lives in
 * tried, emptied and season; held is the number of an event, and Learn and Record take 0 for none.
 */
using BRIO;
using BRIO.Menu.Event;
using LocalServer;
using Quill.Network;

namespace Benchmarks;

// Lessons, recordings and events.
partial class Regular
{
    /// <summary>
    /// Event lessons stand in the player's book under their number plus OfEvents, so lesson 7 of an
    /// event is found as 10,007.
    /// </summary>
    private const int Cast = 4, BestRank = 4, Tickets = 10, OfEvents = 10_000;

    private readonly Dictionary<RecordingStageMasterModel, int> tried = []; // with how strong a team a recording was made last
    private readonly Dictionary<int, string> emptied = []; // when an event had nothing more to give
    private int season;

    /// <summary>By event: the points, the place if it is a ranking, and when the last reward was reached.</summary>
    public Dictionary<int, string> Events { get; } = [];

    /// <summary>Each week of the festival: the grade, the place after the recording, its points, and the place in the end.</summary>
    public List<string> Seasons { get; } = [];

    private void Learn(int held)
    {
        line.Play(new DeckLessonUpdate(1, [.. Best.DistinctBy(card => Row(card).HeroineId).Take(Cast).Select(static card => card.id)]));
        var ofEvent = Array.FindAll(Master.EventLessonStageMasterAsset.ModelList, stage => stage.LessonId == held);
        // Teachers come only on some days.
        var usual = Array.FindAll(Master.LessonStageMasterAsset.ModelList, static stage => stage.CharacterId < 100);

        // The server computes the lesson itself.
        Repeat(() => held != 0 && Own(ItemType.EventRecordingTicket, held) < Tickets
            && LessonIn(ofEvent, OfEvents) is { CharacterId: var heroine, ChapterId: var chapter }
            && line.Try(new EventLessonStart(held, heroine, chapter, 1))
            && line.Try(new EventLessonResult(held, heroine, chapter, [], [], [], 0, [], [], 0, 0, new(), 0, new(), 0)));
        // LessonIn is asked before each lesson, because the one before may have mastered a chapter
        // or raised the rank that opens others.
        Repeat(() => LessonIn(Array.FindAll(usual, IsOpen)) is { LessonId: var lesson, CharacterId: var heroine, ChapterId: var chapter }
            && line.Try(new LessonStart(lesson, heroine, chapter, 1))
            && line.Try(new LessonResult(lesson, heroine, chapter, [], [], [], [], 0, [], [], 0, 0, new(), 0, new(), 0, [], 0)));

        bool IsOpen(LessonStageMasterModel stage) => Master.LessonMasterAsset.ModelList.First(row => row.Id == stage.LessonId).UnlockRank <= Rank;
    }

    /// <summary>The next lesson: a chapter that is not mastered comes first; then the heroine whose unit's materials the best cards wait for.</summary>
    /// <param name="stages">To choose from.</param>
    /// <param name="offset">What the player's book adds to their numbers.</param>
    private LessonStageMasterModel? LessonIn(LessonStageMasterModel[] stages, int offset = 0)
    {
        var chapters = line.Account.Get<LessonBook>().chapters
            .ToDictionary(static known => (known.lesson_id, known.heroine_id, known.chapter_no), static known => known.progress);
        var mastered = (from stage in stages
                        where chapters.GetValueOrDefault((stage.LessonId + offset, stage.CharacterId, stage.ChapterId)) >= stage.ClearProgress
                        select (stage.LessonId, stage.CharacterId, stage.ChapterId)).ToHashSet();
        // Chapter 1 is open from the start, each other one once the chapter before it is mastered.
        var open = Array.FindAll(stages, stage => stage.ChapterId == 1 || IsMastered(stage, stage.ChapterId - 1));
        var best = Best.Where(card => Row(card).Rarity == 4 && card.tree_step <= 5);
        // The first unit whose material a good card waits for, or 0 if there is none; the -1 of
        // other shortages is passed over.
        var wanted = best.SelectMany(card => Missing(card).Select(panel => Shortage(card, panel))).FirstOrDefault(static unit => unit > 0);
        // Chapter comes before lesson, so an open first chapter precedes any second one. With all
        // mastered, MinBy gives null and the other choice applies: heroines of the wanted unit
        // first, then the highest chapter. The result is null only if no stage is open.
        return open.Where(stage => !IsMastered(stage, stage.ChapterId)).MinBy(static stage => (stage.ChapterId, stage.LessonId))
            ?? open.OrderByDescending(stage => UnitOf(stage.CharacterId) == wanted).ThenByDescending(static stage => stage.ChapterId).FirstOrDefault();

        bool IsMastered(LessonStageMasterModel stage, int chapter) => mastered.Contains((stage.LessonId, stage.CharacterId, chapter));
    }

    private (long[] Main, long[] Sub) CastFor(RecordingStageMasterModel stage, int roles)
    {
        var ranked = Box.cards.OrderByDescending(PointsOf).ToArray();
        var main = ranked.DistinctBy(card => Row(card).HeroineId).Take(roles).Select(static card => card.id).ToArray();
        // Three at rank 1, one more for each ten ranks, nine from rank 61 on: rank 25 gives 3 + 24
        // / 10 = 5.
        var supporters = 3 + (Math.Min(Rank, 61) - 1) / 10;
        return (main, [.. ranked.Select(static card => card.id).Except(main).Take(supporters)]);

        int PointsOf(Common.CardData card)
        {
            var parameters = new ParameterModel(card.parameters);
            // An attribute counts once for each turn that asks for it, so one that comes in three
            // turns weighs three times.
            return stage.TurnAttributeTypes.Sum(parameters.GetAttributeParam);
        }
    }

    /// <summary>Sets the deck, and chooses the best guest who is not in it.</summary>
    private (string Manager, long Card) Prepare(RecordingStageMasterModel stage, Func<CommonRecording.GuestData[]> guests)
    {
        var (main, sub) = CastFor(stage, Cast);
        // The guests come from a function so that they are asked for only after the deck is set.
        line.Play(new DeckRecordingUpdate(1, main, sub));
        var cast = main.Select(id => Row(Box.Find(id)).HeroineId).ToHashSet();
        var guest = guests().Where(guest => !cast.Contains(Row(guest.guest_card).HeroineId)).MaxBy(static guest => guest.total_point)!;
        return (guest.guest_info.user_code, guest.guest_card.id);
    }

    private void Record(int held)
    {
        Repeat(() => held != 0 && Own(ItemType.EventRecordingTicket, held) > 0 && RecordFor(held));
        Repeat(() =>
        {
            var stage = Choose();
            var (id, chapter, level) = (stage.RecordingId, stage.ChapterId, (int)stage.Level);
            var (manager, card) = Prepare(stage, () => line.Play(new RecordingGuestList(id, chapter, level)).ResponseData.guest_list);
            tried[stage] = Strength;
            return line.Try(new RecordingStart(id, chapter, level, 1, manager, card, 0));
        });
    }

    /// <summary>The hardest level that is open.</summary>
    private bool RecordFor(int held)
    {
        var choice = line.Play(new EventRecordingSelectList(held)).ResponseData.recording_list[^1];
        var levels = from part in choice.recording_product.chapter_list
                     from open in part.level_list
                     where open.is_unlock
                     select (part.id, open.level);
        // Takes the last open pair, which is the hardest as long as the answer lists chapters and
        // levels in ascending order. Without an open one, false ends the loop in Record.
        if (levels.ToArray() is not [.., var (chapter, level)])
            return false;
        var type = choice.recording_type;
        var stage = Master.EventRecordingStageMasterAsset.ModelList.First(row => (row.EventId, row.ChapterId, (int)row.Level) == (held, chapter, level));
        var (manager, card) = Prepare(stage, () => line.Play(new EventRecordingGuestList(held, chapter, level, type)).ResponseData.guest_list);
        return line.Try(new EventRecordingStart(held, chapter, level, type, 1, manager, card, 0));
    }

    /// <summary>A recording that could become better than it was, the easiest first; else what pays best.</summary>
    private RecordingStageMasterModel Choose()
    {
        const double better = 1.03;
        var open = (from product in line.Play(new Recording()).ResponseData.product_list
                    from chapter in product.chapter_list
                    from level in chapter.level_list
                    where level.is_unlock
                    let stage = Master.RecordingStageMasterAsset.ModelList.First(
                        row => (row.RecordingId, row.ChapterId, (int)row.Level) == (product.id, chapter.id, level.level))
                    select (stage, level)).ToArray();
        // A stage never tried counts as strength 0 and is promising at once. One tried at 1,000 is
        // taken up again only above 1,030, so the player doesn't repeat it with nearly the same
        // team.
        var promising = open.Where(one => one.level.clear_rank < BestRank && tried.GetValueOrDefault(one.stage) * better < Strength);
        // If nothing is promising, MinBy gives null and the pay for the cost decides: 600 × 4 / 10
        // = 240 beats 800 × 2 / 10 = 160. At least one stage must be open, or MaxBy throws.
        return promising.Select(static one => one.stage).MinBy(static stage => stage.BorderPoints[^1])
            ?? open.MaxBy(static one => one.level.max_currency * one.level.clear_rank / one.level.cost).stage;
    }

    /// <summary>Records for the festival once a week.</summary>
    private void Festival()
    {
        var festival = line.Play(new Gradefes()).ResponseData;
        // A result belongs to the season recorded before, so it goes to the end of the last line.
        if (festival.result.after_grade != 0)
            Seasons[^1] += $" then {festival.result.ranking}";
        if (festival.open_status != 1 || festival.season.season_id == season)
            return;
        var (main, sub) = CastFor(Master.GradeFesRecordingStageMasterAsset.ModelList.First(row => row.Id == festival.gradefes_stage.id), Cast + 1);
        line.Play(new DeckGradefesUpdate(1, main, sub));
        if (!line.Try(new GradefesStart(festival.season.season_id, 1)))
            return;
        // Noted only after the server agreed, so that a refused start is tried again on the next
        // call.
        season = festival.season.season_id;
        var now = line.Play(new Gradefes()).ResponseData.player;
        Seasons.Add($"{now.grade}: {now.ranking} ({now.score:#,0})");
    }

    /// <summary>Empties the boxes of an event, and notes how far the player is.</summary>
    private void Draw(int held)
    {
        Repeat(() =>
        {
            // Ten coins a draw: 37 coins give 3 draws, 250 give the most, 10. With fewer than ten
            // coins one draw is still asked for, and its refusal ends the loop. If a draw is
            // refused although there are coins for it, the box is reset and drawing goes on.
            var draws = Own(ItemType.EventGachaCoin, 1) / 10;
            return line.Try(new EventGachaPlay(held, Math.Clamp(draws, 1, 10))) || draws > 0 && line.Try(new EventGachaReset(held));
        });
        var now = line.Play(new EventRanking(held, 2)).ResponseData.ranking.player;
        var rewards = Master.EventPointRewardMasterAsset.ModelList.ToLookup(static row => row.EventId);
        // Events without rewards of their own use the rows of event 0.
        var last = (rewards.Contains(held) ? rewards[held] : rewards[0]).Max(static row => row.Point);
        // TryAdd keeps the first date, in Japanese time, when later visits find the points still
        // reached.
        if (now.point >= last)
            emptied.TryAdd(held, $"{DateTimeOffset.FromUnixTimeSeconds(world.Time).AddHours(9):M/d}");
        var row = Master.EventMasterAsset.ModelList.First(row => row.Id == held);
        var place = row.EventType == EventType.Ranking ? $", place {now.ranking}" : "";
        Events[held] = $"{row.Name} {now.point:#,0}{place}, last reward {emptied.GetValueOrDefault(held, "never")}";
    }
}
