/*
 * Takes the result of a lesson that was begun and tells the player what it brought. The handler
 * looks up the chapter, and the first Take makes sure that its result is still due, marks it as
 * taken and has LessonEngine play the lesson. The second Take lets LessonGains change the account,
 * and then builds the answer from the changed account.
 */
using BRIO;
using BRIO.Menu.Lesson.LessonAction;

namespace LocalServer;

/// <summary>Ends a lesson, once for each that was begun. What came of it the server finds out itself.</summary>
internal sealed class LessonResult() : Handler<Api.LessonResult.RequestBody>("lesson/result")
{
    protected override Api.LessonResult.Answer Answer(Call call, Api.LessonResult.RequestBody asked) =>
        new() { result = Take(call, LessonPlay.Stage(call, asked.lesson_id, asked.character_id, asked.chapter_no)) };

    public static CommonLesson.ResultData Take(Call call, LessonStageMasterModel stage)
    {
        var running = call.Account.Get<LessonBook>().running;
        // Refuses both a second result for the same lesson and a chapter other than the running
        // one.
        if (!running.IsUnplayed(stage))
            throw new Refusal(NetworkResultCode.LessonDoNotStart, "このレッスンはもう終わっています");
        // From here on, LessonPlay.Start no longer sees an unplayed lesson, so beginning the
        // chapter again costs stamina.
        running.has_result = true;
        return Take(call, stage, LessonEngine.Play(call, stage));
    }

    /// <summary>
    /// Gives the gains without asking whether a result is due, so callers must have settled that
    /// first.
    /// </summary>
    public static CommonLesson.ResultData Take(Call call, LessonStageMasterModel stage, LessonActionResultRequestModel outcome)
    {
        // The gains are given before the answer is built, so rank, experience and the present
        // count below already include them.
        var (standing, gains) = (call.Account.Get<Standing>(), LessonGains.Give(call, stage, [outcome]));
        var staminas = call.Account.Get<Purse>().StaminasAt(call.World.Time);
        // The first stamina is that for lessons. A retry is offered if it covers the present price
        // of this chapter.
        return new()
        {
            rank = standing.rank, exp = standing.exp, next_exp = standing.NextExp(call.World.Master), follow_max = Friends.FollowMax(standing.rank),
            lp = staminas[0], rp = staminas[1], is_retry = staminas[0].current >= Campaigns.StaminaFor(call.World, stage),
            card_list = gains.Cards, link_bonus_list = gains.Links, mission_list = gains.Missions, update_item_list = gains.Changed,
            before_piece_list = gains.PiecesBefore, piece_list = gains.Pieces,
            drop_item_list = Array.ConvertAll(gains.Drops, static drop => new CommonLesson.ResultData.DropItemData
                { type = (int)drop.Reward.Type, id = drop.Reward.Id, quantity = drop.Reward.Quantity, drop_rank = drop.Rank }),
            drop_request_list = gains.Requests == 0 ? [] : [new() { type = (int)ItemType.EventFesFreeRequest, id = 1, quantity = gains.Requests }],
            stage_reward = gains.StageReward, gift_item_list = gains.Gifts, rank_up_reward_list = gains.RankRewards,
            present_count = call.PresentCount,
            stamina_campaign = StaminaCampaign.Tell(call, StaminaKind.Lesson), campaign = Campaigns.At(call.World, Campaigns.TargetOf(stage)),
            unlock_lesson_chapter_number = gains.UnlockedChapter, unlock_recording_id = gains.UnlockedRecording,
            unlock_main_story_list = gains.TellMainStories<CommonLesson.ResultData.UnlockMainStoryData>(),
            unlock_story_scenario_list = gains.TellCardStories<CommonLesson.ResultData.UnlockStoryScenarioData>(),
            unlock_story_link_skill_list = gains.TellLinkStories<CommonLesson.ResultData.UnlockStoryLinkSkillData>(),
            unlock_story_lesson_id = gains.UnlockedLessonStory,
        };
    }
}
