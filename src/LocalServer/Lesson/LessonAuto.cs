/*
 * Plays lessons in the player's absence by reckoning with the clock, with no timer running.
 * auto_start stores a plan in book.auto: when it began, how many lessons, and the price of each.
 * auto_resume turns the time that has passed into finished turns, charges the stamina and keeps
 * its answer as the plan's stop. auto_result needs that stop: it plays out the finished lessons,
 * hands out the gains and clears the plan. All three work on the running lesson in the LessonBook.
 */
using BRIO;
using Engine;

namespace LocalServer;

/// <summary>
/// Lets the player's lesson go on, and others after it as long as the stamina lasts. Until the player comes back, only the time
/// tells how far they are.
/// </summary>
internal sealed class LessonAutoStart() : Handler<Api.LessonAutoStart.RequestBody>("lesson/auto_start")
{
    /// <summary>
    /// Start and resume must reckon with the same length, since resume divides the time since
    /// started_at by it.
    /// </summary>
    public const int TurnSeconds = 30;

    protected override Api.LessonAutoStart.Answer Answer(Call call, Api.LessonAutoStart.RequestBody asked)
    {
        var (book, now) = (call.Account.Get<LessonBook>(), call.World.Time);
        var running = book.running;
        // A lesson_id of 0 means that no lesson is running.
        if (running.lesson_id == 0 || running.has_result)
            throw new Refusal(NetworkResultCode.LessonDoNotStart, "このレッスンはもう終わっています");
        var stage = LessonPlay.Stage(call, running.lesson_id, running.heroine_id, running.chapter_no);
        if (!LessonPlay.IsOpen(call, stage))
            throw new Refusal(NetworkResultCode.LessonNotSchedule, "今日はお休みです");
        // At most Length - 1, so that the current lesson has at least one turn left to play.
        var turn = Math.Clamp(asked.now_turn, 0, stage.Length - 1);

        var price = Campaigns.StaminaFor(call.World, stage);
        // Counts the lessons after the current one, which is not charged here. With 45 points and
        // a price of 10, there are 4 more.
        var more = Stamina.At(call.Account.Get<Purse>().staminas[0], now).current / price;
        if (asked.is_clear_stop == 1)
        {
            var progress = book.chapters.Find(chapter => chapter.Is(stage))?.progress ?? 0;
            // Stops at the lesson that completes the chapter. With 50 to reach, 12 done and 10
            // turns a lesson, (50 - 12 - 1) / 10 = 3 more, so 4 lessons bring 52. A chapter
            // already complete gives 0 or less, which is held at 0.
            more = Math.Clamp((stage.ClearProgress - progress - 1) / stage.Length, 0, more);
        }
        // With 10 turns a lesson, 4 more lessons and 3 turns played, 10 × 5 - 3 = 47 turns remain,
        // or 1,410 seconds.
        var turns = stage.Length * (more + 1) - turn;
        // A dry run gets the same forecast but stores nothing. Otherwise started_at is set back by
        // the turns already played, 90 seconds for 3, so that resume can count from the first turn
        // of the current lesson.
        if (asked.dry_run == 0)
            book.auto = new() { started_at = now - turn * TurnSeconds, lessons = more + 1, turns_seen = turn, price = price };
        return new() { end_at = now + turns * TurnSeconds, use_lp = more * price };
    }
}

/// <summary>Stops where the time has come to, and takes the stamina for the lessons that were begun. Asked a second time, it says the same.</summary>
internal sealed class LessonAutoResume() : Handler("lesson/auto_resume")
{
    private const int Normal = 1, OfEvent = 2;

    public override Api.LessonAutoResume.Answer Answer(Call call)
    {
        var book = call.Account.Get<LessonBook>();
        if (book.auto.lessons == 0)
            throw new Refusal(NetworkResultCode.AutoLessonFailure, "おまかせレッスンはもう終わっています");
        // Stop charges stamina, so it may run only once for each plan. The kept answer is also
        // what auto_result works from.
        if (book.auto.stop.lesson_id == 0)
            book.auto.stop = Stop(call, book);
        return book.auto.stop;
    }

    private static Api.LessonAutoResume.Answer Stop(Call call, LessonBook book)
    {
        var (purse, now, auto, running) = (call.Account.Get<Purse>(), call.World.Time, book.auto, book.running);
        var stage = LessonPlay.Stage(call, running.lesson_id, running.heroine_id, running.chapter_no);
        // A clock that was put back takes no turns away.
        var turns = (int)Math.Clamp((now - auto.started_at) / LessonAutoStart.TurnSeconds, auto.turns_seen, auto.lessons * stage.Length);
        // Take 5 lessons of 10 turns. After 1,000 seconds, 33 turns are done: 3 lessons are
        // finished and the fourth is under way, so 3 were begun after the first. After all 50
        // turns, 5 are finished but only 4 were begun after the first, as no sixth follows.
        var (finished, isLast) = (turns / stage.Length, turns == auto.lessons * stage.Length);
        // Each lesson was paid for when it began, and what comes back by itself has come back since.
        var (lp, begun, cost) = (purse.staminas[0], Math.Max(0, finished - (isLast ? 1 : 0)), 0);
        for (var i = 1; i <= begun; i++)
        {
            // The moment when lesson i + 1 began; the loop has to go forward in time, because each
            // Spend builds on the gauge that the one before it left.
            var at = Math.Min(now, auto.started_at + (long)i * stage.Length * LessonAutoStart.TurnSeconds);
            lp = Stamina.At(lp, at);
            // The player may have used stamina elsewhere in the meantime; the price is then cut to
            // what is there, and the gauge never falls below zero.
            var price = Math.Min(auto.price, lp.current);
            (lp, cost) = (Stamina.Spend(lp, price, at), cost + price);
        }
        purse.staminas[0] = Stamina.At(lp, now);
        // Counts the points truly taken, which can be fewer than the plan foresaw.
        StaminaCampaign.Count(call, StaminaKind.Lesson, cost);
        // One entry stands for all finished lessons, from 1 to the last. It is a copy, so setting
        // the counts leaves the running lesson's own values alone.
        var past = Copy<Api.LessonAutoResume.Answer.AutoResultData>(running.given);
        (past.start_lesson_count, past.end_lesson_count) = (1, finished);
        // now_lesson_turn counts from 1, so 33 turns of 10 a lesson give 4. A 0 says that the
        // whole plan is done, and auto_result relies on that.
        return new()
        {
            lesson_stage_type = LessonPlay.IsOfEvent(stage) ? OfEvent : Normal, lesson_id = stage.LessonId % LessonPlay.OfEvents,
            character_id = stage.CharacterId, chapter_no = stage.ChapterId, deck_id = running.deck_id,
            result_count = finished, now_lesson_turn = isLast ? 0 : turns % stage.Length + 1, auto_result_list = finished == 0 ? [] : [past],
            now_lesson_data = FestivalEvent.AddTo(call, LessonPlay.Fill(new Api.LessonAutoResume.Answer.NowLessonDataData(), stage, call.World)),
        };
    }

    /// <summary>A copy of the values for another lesson.</summary>
    public static T Copy<T>(CommonLesson.ParameterData given) where T : CommonLesson.ParameterData => Json.Read<T>(Json.WriteBytes(given));
}

internal sealed class LessonAutoResult() : Handler("lesson/auto_result")
{
    public override Api.LessonAutoResult.Answer Answer(Call call)
    {
        var (book, standing) = (call.Account.Get<LessonBook>(), call.Account.Get<Standing>());
        var (stop, running) = (book.auto.stop, book.running);
        // This is 0 both before auto_resume has been asked and when it found no lesson finished;
        // either way there is nothing to give.
        if (stop.result_count == 0)
            throw new Refusal(NetworkResultCode.AutoLessonFailure, "おまかせレッスンはもう終わっています");
        var stage = LessonPlay.Stage(call, running.lesson_id, running.heroine_id, running.chapter_no);
        // Read before the gains are given, because the answer sets the old progress beside the
        // new.
        var before = book.chapters.Find(chapter => chapter.Is(stage))?.progress ?? 0;
        // Afterwards the running lesson is over only if the plan was played to its end. Otherwise
        // it goes on with the values that stop holds for the unfinished lesson.
        var gains = LessonGains.Give(call, stage, LessonEngine.Play(call, stage, stop));
        (running.has_result, running.given) = (stop.now_lesson_turn == 0, LessonAutoResume.Copy<CommonLesson.StartData>(stop.now_lesson_data));
        // With the plan gone, a second request finds no results and is refused, so the gains come
        // only once.
        book.auto = new();
        // The purse keeps lessons first and recordings second, hence lp and rp below. The gauges
        // are reckoned up to now for the answer, but not stored.
        var staminas = call.Account.Get<Purse>().StaminasAt(call.World.Time);
        return new()
        {
            rank = standing.rank, exp = standing.exp, next_exp = standing.NextExp(call.World.Master), follow_max = Friends.FollowMax(standing.rank),
            lp = staminas[0], rp = staminas[1],
            card_list = gains.Cards, link_bonus_list = gains.Links, update_item_list = gains.Changed, piece_list = gains.Pieces,
            before_progress = before, progress = book.Find(stage, gains.Missions.Length).progress,
            mission_list = Array.ConvertAll(gains.Missions, static mission => new Api.LessonAutoResult.Answer.MissionData
            {
                id = mission.id, progress = mission.progress, is_completed = mission.is_completed, just_complete = mission.just_complete,
                reward_item = mission.reward_item,
            }),
            drop_request_list = gains.Requests == 0 ? [] : [new() { type = (int)ItemType.EventFesFreeRequest, id = 1, quantity = gains.Requests }],
            drop_item_list = Array.ConvertAll(gains.Drops, static drop => drop.Reward.Item),
            stamina_campaign = StaminaCampaign.Tell(call, StaminaKind.Lesson), campaign = Campaigns.At(call.World, Campaigns.TargetOf(stage)),
            unlock_lesson_chapter_number = gains.UnlockedChapter, unlock_recording_id = gains.UnlockedRecording,
            unlock_main_story_list = gains.TellMainStories<Api.LessonAutoResult.Answer.UnlockMainStoryData>(),
            unlock_story_scenario_list = gains.TellCardStories<Api.LessonAutoResult.Answer.UnlockStoryScenarioData>(),
            unlock_story_link_skill_list = gains.TellLinkStories<Api.LessonAutoResult.Answer.UnlockStoryLinkSkillData>(),
            unlock_story_lesson_id = gains.UnlockedLessonStory,
            stage_reward = gains.StageReward, rank_up_reward_list = gains.RankRewards, present_count = call.PresentCount,
        };
    }
}
