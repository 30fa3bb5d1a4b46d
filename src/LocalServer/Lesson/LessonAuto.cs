using BRIO;

namespace LocalServer;

/// <summary>
/// Lets the player's lesson go on, and others after it as long as the stamina lasts. The server only counts turns; what they
/// bring is the client's to compute.
/// </summary>
internal sealed class LessonAutoStart() : Handler("lesson/auto_start")
{
    public const int TurnSeconds = 30;

    public override Api.LessonAutoStart.Answer Answer(Call call)
    {
        var (book, now) = (call.Account.Get<LessonBook>(), call.World.Time);
        var running = book.running;
        if (running.lesson_id == 0 || running.has_result)
            throw new Refusal(LessonPlay.Over, "このレッスンはもう終わっています");
        var stage = LessonPlay.Stage(call, running.lesson_id, running.heroine_id, running.chapter_no);
        if (!LessonPlay.IsOpen(call, stage))
            throw new Refusal(LessonPlay.NotToday, "今日はお休みです");
        var turn = Math.Clamp(call["now_turn"].GetInt32(), 0, stage.Length - 1);

        var more = Stamina.At(call.Account.Get<Purse>().staminas[0], now).current / Campaigns.StaminaFor(call.World, stage);
        if (call["is_clear_stop"].GetInt32() == 1)
        {
            var progress = book.chapters.Find(chapter => chapter.Is(stage))?.progress ?? 0;
            more = Math.Clamp((stage.ClearProgress - progress - 1) / stage.Length, 0, more);
        }
        var turns = stage.Length * (more + 1) - turn;
        if (call["dry_run"].GetInt32() == 0)
            book.auto = new() { started_at = now - turn * TurnSeconds, lessons = more + 1, seed = call["random_seed"].GetInt32(), turn = turn };
        return new() { end_at = now + turns * TurnSeconds, use_lp = more * Campaigns.StaminaFor(call.World, stage) };
    }
}

/// <summary>Stops where the time has come to, and takes the stamina for the lessons that were begun.</summary>
internal sealed class LessonAutoResume() : Handler("lesson/auto_resume")
{
    public const int NothingRuns = 303501;

    public override Api.LessonAutoResume.Answer Answer(Call call)
    {
        var (book, purse, now) = (call.Account.Get<LessonBook>(), call.Account.Get<Purse>(), call.World.Time);
        var (auto, running) = (book.auto, book.running);
        if (auto.lessons == 0)
            throw new Refusal(NothingRuns, "おまかせレッスンはもう終わっています");
        var stage = LessonPlay.Stage(call, running.lesson_id, running.heroine_id, running.chapter_no);
        if (!auto.has_stopped)
        {
            // Asked a second time, it says the same.
            // A clock that was put back takes no turns away.
            var turns = (int)Math.Clamp((now - auto.started_at) / LessonAutoStart.TurnSeconds, auto.turn, auto.lessons * stage.Length);
            (auto.has_stopped, auto.finished) = (true, turns / stage.Length);
            auto.turn = auto.finished == auto.lessons ? 0 : turns % stage.Length + 1;
            if (auto.finished > 0)
            {
                var begun = auto.finished - (auto.turn > 0 ? 0 : 1);
                purse.staminas[0] = Stamina.Spend(Stamina.At(purse.staminas[0], now), Math.Min(begun * Campaigns.StaminaFor(call.World, stage), Stamina.At(purse.staminas[0], now).current), now);
                auto.next_seed = call.World.Random.Range(1, int.MaxValue);
            }
        }
        return new()
        {
            lesson_stage_type = 1, lesson_id = stage.LessonId, character_id = stage.CharacterId, chapter_no = stage.ChapterId, deck_id = running.deck_id,
            result_count = auto.finished, now_lesson_turn = auto.turn,
            auto_result_list = auto.finished == 0 ? [] :
                [LessonPlay.Fill(new Api.LessonAutoResume.Answer.AutoResultData { start_lesson_count = 1, end_lesson_count = auto.finished }, stage, call.World, auto.seed)],
            now_lesson_data = LessonPlay.Fill(new Api.LessonAutoResume.Answer.NowLessonDataData(), stage, call.World, auto.next_seed),
        };
    }
}

internal sealed class LessonAutoResult() : Handler("lesson/auto_result")
{
    public override Api.LessonAutoResult.Answer Answer(Call call)
    {
        var (book, standing) = (call.Account.Get<LessonBook>(), call.Account.Get<Standing>());
        var (auto, running) = (book.auto, book.running);
        if (!auto.has_stopped || auto.finished == 0)
            throw new Refusal(LessonAutoResume.NothingRuns, "おまかせレッスンはもう終わっています");
        var stage = LessonPlay.Stage(call, running.lesson_id, running.heroine_id, running.chapter_no);
        var before = book.chapters.Find(chapter => chapter.Is(stage))?.progress ?? 0;
        var gains = LessonGains.Give(call, stage, running.deck_id, auto.finished);
        running.has_result = auto.turn == 0;
        book.auto = new();
        var staminas = call.Account.Get<Purse>().StaminasAt(call.World.Time);
        return new()
        {
            rank = standing.rank, exp = standing.exp, next_exp = standing.NextExp, lp = staminas[0], rp = staminas[1], follow_max = Friends.FollowMax(standing.rank),
            card_list = gains.Cards, link_bonus_list = gains.Links, update_item_list = gains.Changed, piece_list = gains.Pieces,
            before_progress = before, progress = book.Find(stage, gains.Missions.Length).progress,
            mission_list = Array.ConvertAll(gains.Missions, static mission => new Api.LessonAutoResult.Answer.MissionData
            {
                id = mission.id, progress = mission.progress, is_completed = mission.is_completed, reward_item = mission.reward_item, just_complete = mission.just_complete,
            }),
            drop_item_list = Array.ConvertAll(gains.Drops, static drop => new Common.ItemData { type = (int)drop.Type, id = drop.ItemId, quantity = drop.Quantity }),
            campaign = Campaigns.At(call.World, Campaigns.TargetOf(stage)),
            unlock_lesson_chapter_number = gains.UnlockedChapter, unlock_recording_id = gains.UnlockedRecording,
            unlock_main_story_list = Array.ConvertAll(gains.Stories.Main, static story => new Api.LessonAutoResult.Answer.UnlockMainStoryData
                { story_id = story.Id, chapter_no = story.ChapterId, story_no = story.ScenarioId }),
            unlock_story_scenario_list = Array.ConvertAll(gains.Stories.Cards, static story => new Api.LessonAutoResult.Answer.UnlockStoryScenarioData
                { character_id = story.Id, scenario_no = story.ScenarioId }),
            unlock_story_link_skill_list = Array.ConvertAll(gains.Stories.Links, static story => new Api.LessonAutoResult.Answer.UnlockStoryLinkSkillData
                { link_skill_id = story.LinkBonusId, scenario_no = story.ScenarioId }),
            unlock_story_lesson_id = gains.Stories.Lessons.FirstOrDefault()?.Id ?? 0,
            stage_reward = gains.StageReward, rank_up_reward_list = gains.RankRewards, present_count = call.Account.Get<PresentBox>().CountAt(call.World.Time),
        };
    }
}
