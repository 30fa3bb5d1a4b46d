/*
 * Builds the lesson menu for one type of lesson. The handler first leaves the current lesson, then
 * groups the master's stages by lesson; Info describes each lesson, Chapter each of its stages,
 * and Order each mission. All of them read the player's LessonBook and Standing, and only the
 * handler writes, by noting which lessons it has shown as new.
 */
using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Lesson;

namespace LocalServer;

/// <summary>The works' own lessons are always open, those with a teacher at certain days.</summary>
internal sealed class Lesson() : Handler<Api.Lesson.RequestBody>("lesson")
{
    protected override Api.Lesson.Answer Answer(Call call, Api.Lesson.RequestBody asked)
    {
        var (book, type) = (call.Account.Get<LessonBook>(), (LessonType)asked.lesson_type);
        book.Leave(); // to look for another
        // Grouping keeps the master's order, both among the lessons and among the stages within
        // each.
        var answer = new Api.Lesson.Answer
        {
            lesson_mode = book.lesson_mode, mode_type = book.mode_type, tension = book.tension, training_mode = book.training,
            campaign = Campaigns.At(call.World, type == LessonType.Week ? CampaignContentsType.WeekLesson : CampaignContentsType.NormalLesson),
            drop_content_type = (int)(Events.AreInLessons(call.World) ? LessonModel.DropContentType.All : LessonModel.DropContentType.None),
            lesson_list = [.. from stage in call.World.Master.LessonStageMasterAsset.ModelList
                              where type == LessonPlay.TypeOf(stage)
                              group stage by stage.LessonId into stages
                              select Info(call, stages.Key, type, [.. stages])],
            heroine_bonds_list = BondsOf(call),
        };
        FestivalEvent.ToPlay(call)?.Tell(answer);
        // Info only reads the announced list, so the ids must be added after the answer is built.
        // Added earlier, no lesson would show as new; left out, it would be new at each visit.
        book.announced.AddRange(answer.lesson_list.Where(static lesson => lesson.is_new).Select(static lesson => lesson.id));
        return answer;
    }

    /// <summary>The bonds with each heroine: the better they are, the more often she comes.</summary>
    public static CommonLesson.HeroineBondsData[] BondsOf(Call call) =>
    [
        .. from heroine in call.Account.Get<Standing>().heroines
           select new CommonLesson.HeroineBondsData { chara_id = heroine.id, level = heroine.bonds_level },
    ];

    /// <summary>
    /// Needs at least one stage, because the first one stands for the whole lesson when IsOpen is
    /// asked. Lessons with an UnlockRank of 1 are open from the start and never new; one with rank
    /// 5 is new from rank 5 until its id is in the announced list.
    /// </summary>
    public static CommonLesson.InfoData Info(Call call, int id, LessonType type, LessonStageMasterModel[] stages)
    {
        var row = call.World.Master.Lesson(id);
        var isUnlock = call.Account.Get<Standing>().rank >= row.UnlockRank;
        // Only weekly lessons are bound to days; for the others the list is empty.
        var days = type == LessonType.Week ? LessonPlay.DaysOf(call.World, id) : [];
        return new()
        {
            id = id, display_order = row.DisplayOrder, start_day_of_week = days, is_unlock = isUnlock,
            // A new lesson is celebrated on the first day on which it can be taken.
            is_new = isUnlock && row.UnlockRank > 1 && LessonPlay.IsOpen(call, stages[0]) && !call.Account.Get<LessonBook>().announced.Contains(id),
            lesson_stage_list = Array.ConvertAll(stages, stage => Chapter(call, stage)),
        };
    }

    /// <summary>
    /// The id goes out as the remainder by OfEvents, so one below that number stays as it is.
    /// </summary>
    public static CommonLesson.InfoData.LessonStageData Chapter(Call call, LessonStageMasterModel stage)
    {
        // Saved mission progress is matched by position, not by id, so the order of this list must
        // stay stable. A mission beyond the end of the saved list starts at 0.
        var missions = LessonPlay.Missions(call.World.Master, stage);
        // Null until the player has a record of this chapter; it then counts as new, with no
        // progress.
        var progress = call.Account.Get<LessonBook>().chapters.Find(chapter => chapter.Is(stage));
        return new()
        {
            id = stage.LessonId % LessonPlay.OfEvents, heroine_id = stage.CharacterId, chapter_no = stage.ChapterId,
            state_type = LessonPlay.IsTeachers(stage) ? 2 : 1, stamina = stage.Stamina, clear_progress = stage.ClearProgress,
            step_progress = stage.Length, progress = progress?.progress ?? 0, attribute_group_id = stage.AttributeGroupId,
            unlock_link_bonus_id = stage.UnlockableLinkBonusId, is_new = progress is null,
            mission_list = [.. missions.Select((mission, i) => Order(mission, progress?.missions.ElementAtOrDefault(i) ?? 0))],
        };

        // Here progress is the number for one mission and hides the chapter's record of the same
        // name.
        CommonLesson.InfoData.LessonStageData.MissionData Order(LessonMissionMasterModel mission, int progress)
        {
            // The reward is worked out once and then spread over three fields.
            var reward = LessonPlay.RewardOf(mission, call.World.Master);
            return new()
            {
                id = mission.MissionId, name = mission.Name, description = mission.Description,
                clear_progress = mission.FunctionMaster.GetMaxProgress, progress = progress,
                reward_item_type = reward.type, reward_item_id = reward.id, reward_item_quantity = reward.quantity,
            };
        }
    }
}
