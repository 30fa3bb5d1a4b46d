/*
 * Finds the chapters of lessons, decides whether a player may take them, and begins them for
 * stamina. LessonStart and LessonRetry both go through Start, which checks, charges, has Fill set
 * the values of the lesson, and writes them to the player's LessonBook as the running lesson.
 * LessonEngine later plays the lesson from those same values. Lessons of events carry shifted
 * numbers throughout, and are shifted back where their own tables are read.
 */
using BRIO;

namespace LocalServer;

/// <summary>Begins a lesson of the player's, for its price in stamina.</summary>
internal static class LessonPlay
{
    /// <summary>
    /// Characters from this number on are teachers, whose lessons are bound to weekdays.
    /// </summary>
    private const int FirstTeacher = 101;
    private static readonly int[] EveryDay = [1, 2, 3, 4, 5, 6, 7];

    /// <summary>The days on which the teachers hold a lesson at present, from 1 for Monday.</summary>
    public static int[] DaysOf(World world, int lesson) =>
        Campaigns.IsOpen(world, CampaignKind.WeekLessonOpen) ? EveryDay : world.Master.Lesson(lesson).Days;

    public static bool IsTeachers(LessonStageMasterModel stage) => stage.CharacterId >= FirstTeacher;

    /// <summary>Whether the lesson can be had today.</summary>
    public static bool IsOpen(Call call, LessonStageMasterModel stage) =>
        !IsTeachers(stage) || DaysOf(call.World, stage.LessonId).Contains(call.World.Weekday(0));

    /// <summary>
    /// Rewards are found by chapter and order number alone, so orders of different lessons that
    /// share both have the same reward.
    /// </summary>
    public static Common.ItemData RewardOf(LessonMissionMasterModel order, MasterAssets master) =>
        master.LessonOrderMasterAsset.ModelList.Get(row => (row.ChapterId, row.MissionId) == (order.ChapterId, order.MissionId)).Reward.Item;

    /// <summary>Lessons of events have their events' numbers, and here this much more, so that they stay apart from the others.</summary>
    public const int OfEvents = 10_000;

    public static bool IsOfEvent(LessonStageMasterModel stage) => stage.LessonId > OfEvents;

    /// <summary>
    /// Events are asked about first, so a lesson of an event counts as one even if a teacher holds
    /// it.
    /// </summary>
    public static LessonType TypeOf(LessonStageMasterModel stage) =>
        IsOfEvent(stage) ? LessonType.Event : IsTeachers(stage) ? LessonType.Week : LessonType.Main;

    /// <summary>
    /// For numbers that a client sent: a chapter that does not exist ends the request with a
    /// refusal. Find answers null instead, for callers to whom a missing chapter is an ordinary
    /// case.
    /// </summary>
    public static LessonStageMasterModel Stage(Call call, int lesson, int heroine, int chapter) =>
        Find(call.World.Master, lesson, heroine, chapter) ?? throw new Refusal(Refusal.BadInput, "このレッスンはありません");

    /// <summary>
    /// Event rows come back already shifted, so the full number can be compared in both cases:
    /// 10,007 looks through the rows of event 7, which then carry 10,007 themselves.
    /// </summary>
    public static LessonStageMasterModel? Find(MasterAssets master, int lesson, int heroine, int chapter) =>
        Array.Find(lesson > OfEvents ? OfEvent(master, lesson - OfEvents) : master.LessonStageMasterAsset.ModelList,
            row => (row.LessonId, row.CharacterId, row.ChapterId) == (lesson, heroine, chapter));

    /// <summary>
    /// Makes changed copies, so the numbers in the master table stay as they are.
    /// </summary>
    public static LessonStageMasterModel[] OfEvent(MasterAssets master, int held) =>
    [
        .. from row in master.EventLessonStageMasterAsset.ModelList
           where row.LessonId == held
           select row with { LessonId = OfEvents + row.LessonId },
    ];

    public static LessonMissionMasterModel[] Missions(MasterAssets master, LessonStageMasterModel stage)
    {
        // The event table holds the events' own numbers, so the shift is taken off before the
        // comparison.
        var (rows, lesson) = IsOfEvent(stage)
            ? (master.EventLessonMissionMasterAsset.ModelList, stage.LessonId - OfEvents)
            : (master.LessonMissionMasterAsset.ModelList, stage.LessonId);
        // Keeps the order of the table. Progress is saved by position, so moving rows there would
        // give one order the progress of another.
        return Array.FindAll(rows, row => (row.ProductId, row.HeroineId, row.ChapterId) == (lesson, stage.CharacterId, stage.ChapterId));
    }

    /// <summary>Begins a lesson, for what it costs.</summary>
    /// <param name="call">The player's request.</param>
    /// <param name="stage">The chapter.</param>
    /// <param name="deckId">The deck that takes part.</param>
    public static CommonLesson.StartData Start(Call call, LessonStageMasterModel stage, long deckId)
    {
        var (book, purse, box, now) = (call.Account.Get<LessonBook>(), call.Account.Get<Purse>(), call.Account.Get<CardBox>(), call.World.Time);
        // All refusals come before the first change, so a refused player keeps their stamina and
        // their running lesson.
        if (!IsReleased(call, stage))
            throw new Refusal(NetworkResultCode.LessonNotReleased, "このレッスンはまだ受けられません");
        if (!IsOpen(call, stage))
            throw new Refusal(NetworkResultCode.LessonNotSchedule, "今日はお休みです");
        var deck = box.lesson_decks.Find(deck => deck.id == deckId);
        // Each place in the deck must hold a card that the player has. A number without a card, as
        // in an empty place, refuses the deck.
        if (deck is null || !Array.TrueForAll(deck.card_ids, id => box.cards.Exists(card => card.id == id)))
            throw new Refusal(NetworkResultCode.AssignLessonNotEnough, "デッキに空きがあります");

        // The kinds count from 1, the list of staminas from 0.
        const int lp = (int)StaminaKind.Lesson - 1;
        var stamina = Stamina.At(purse.staminas[lp], now);
        // A client that begins the same lesson again never heard that it had begun.
        var isAgain = book.running.IsUnplayed(stage);
        // Beginning an unplayed lesson again is free, so it also passes the check below with no
        // stamina left.
        var cost = isAgain ? 0 : Campaigns.StaminaFor(call.World, stage);
        if (stamina.current < cost)
            throw new Refusal(NetworkResultCode.LessonLpShortage, "LPが足りません");
        purse.staminas[lp] = Stamina.Spend(stamina, cost, now);
        StaminaCampaign.Count(call, StaminaKind.Lesson, cost);
        // A lesson begun by hand ends those that went on by themselves.
        book.auto = new();
        // A repeated start keeps the old values with their seed, so beginning again cannot draw a
        // better lesson. The values are filled anew only for a lesson that is paid for.
        var given = isAgain ? book.running.given : FestivalEvent.AddTo(call, Fill(new CommonLesson.StartData { lesson_start_at = now }, stage, call.World));
        given.lp = purse.staminas[lp];
        // The deck is taken from this request even on a repeated start, so the lesson is played
        // with the deck named last. The new object has no result yet, which lets LessonResult take
        // one.
        book.running = new() { lesson_id = stage.LessonId, heroine_id = stage.CharacterId, chapter_no = stage.ChapterId, deck_id = deck.id, given = given };
        return given;
    }

    /// <summary>Whether the player has the rank for a first chapter, or has cleared the one before.</summary>
    private static bool IsReleased(Call call, LessonStageMasterModel stage)
    {
        // First chapters of events need no rank.
        if (stage.ChapterId == 1)
            return IsOfEvent(stage) || call.Account.Get<Standing>().rank >= call.World.Master.Lesson(stage.LessonId).UnlockRank;
        var before = Stage(call, stage.LessonId, stage.CharacterId, stage.ChapterId - 1);
        // A chapter before this one that was never begun gives null, and the comparison is then
        // false.
        return call.Account.Get<LessonBook>().chapters.Find(chapter => chapter.Is(before))?.progress >= before.ClearProgress;
    }

    /// <summary>Sets what a lesson of this chapter is computed from.</summary>
    public static T Fill<T>(T data, LessonStageMasterModel stage, World world) where T : CommonLesson.ParameterData
    {
        var (chapter, campaign) = (world.Master.LessonChapter(stage.ChapterId), Campaigns.TargetOf(stage));
        // The seed is drawn here and kept with the other values, so that the lesson comes out the
        // same wherever it is computed.
        data.random_seed = world.Random.Range(1, int.MaxValue);
        data.great_card_exp_rate = data.great_intimacy_rate = data.great_piece_rate = 1100; // clients go by a rate of their own
        data.min_piece_quantity = Raise(CampaignKind.TypePiece, chapter.MinPieces);
        data.max_piece_quantity = Raise(CampaignKind.TypePiece, chapter.MaxPieces);
        (data.card_exp, data.favor, data.reward_lottery_count) = (stage.CardExp, stage.Favor, 1);
        data.reward_rate = Raise(CampaignKind.DropUp, chapter.DropRate);
        data.training_reward_rate = Raise(CampaignKind.DropUp, chapter.TrainingDropRate);
        data.extra_reward_rate = Raise(CampaignKind.DropUp, chapter.FeverDropRate);
        data.drop_reward_list = LessonRewards.Chances(LessonRewards.NormalOf(stage, world));
        data.training_drop_reward_list = LessonRewards.Chances(LessonRewards.At(DropTime.Training, world.Master));
        data.extra_drop_reward_list = LessonRewards.Chances(LessonRewards.At(DropTime.Fever, world.Master));
        // If nothing is added to this chapter, the event rates and lists keep the defaults of the
        // data.
        if (LessonRewards.AddedTo(stage, world) is { Length: > 0 } added)
        {
            // One rate and one list serve the normal, training and fever phases alike.
            data.event_reward_rate = data.event_training_reward_rate = data.event_extra_reward_rate = chapter.EventDropRate;
            data.event_drop_reward_list = data.event_training_drop_reward_list = data.event_extra_drop_reward_list = LessonRewards.Chances(added);
        }
        return data;

        // The rate is in thousandths, and the division rounds down: 3 pieces at a rate of 1500
        // become 4.
        int Raise(CampaignKind kind, int usual) => usual * Campaigns.RateOf(world, kind, campaign) / 1000;
    }
}

internal sealed class LessonStart() : Handler<Api.LessonStart.RequestBody>("lesson/start")
{
    protected override Api.LessonStart.Answer Answer(Call call, Api.LessonStart.RequestBody asked) =>
        new() { start = LessonPlay.Start(call, LessonPlay.Stage(call, asked.lesson_id, asked.character_id, asked.chapter_no), asked.deck_id) };
}

/// <summary>Begins the next lesson as the last one ended, or closes it.</summary>
internal sealed class LessonRetry() : Handler<Api.LessonRetry.RequestBody>("lesson/retry")
{
    protected override Api.LessonRetry.Answer Answer(Call call, Api.LessonRetry.RequestBody asked)
    {
        // Anything but 0 begins another lesson. When closing, the chapter and deck in the request
        // are not looked at.
        if (asked.is_retry == 0)
            return new() { retry = Close(call) };
        var stage = LessonPlay.Stage(call, asked.lesson_id, asked.character_id, asked.chapter_no);
        return new() { retry = Next(call, stage, asked.deck_id) };
    }

    public static CommonLesson.RetryData Close(Call call)
    {
        // Closing forgets an unplayed lesson too, so its stamina is spent and the next start costs
        // again. The mode and tension in the book stay.
        call.Account.Get<LessonBook>().running = new();
        return new();
    }

    public static CommonLesson.RetryData Next(Call call, LessonStageMasterModel stage, long deckId)
    {
        var book = call.Account.Get<LessonBook>();
        // The modes were left in the book by LessonGains after the last result, and tell the
        // client where to go on.
        return new()
        {
            start = LessonPlay.Start(call, stage, deckId), lesson_mode = book.lesson_mode, mode_type = book.mode_type, tension = book.tension,
            training_mode = book.training, fever_mode = book.fever,
        };
    }
}
