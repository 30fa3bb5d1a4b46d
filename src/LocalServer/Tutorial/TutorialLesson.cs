using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;

namespace LocalServer;

/// <summary>The first chapter of all. Everybody's lesson has the same seed, so that it is a good one.</summary>
internal sealed class TutorialLesson() : TutorialStep("tutorial/lesson")
{
    protected override Api.TutorialLesson.Answer Answer(Call call, TutorialBook book) => Of(call);

    public static Api.TutorialLesson.Answer Of(Call call)
    {
        // Tension and training are as the lesson has left them, once it has been played.
        var (book, lesson) = (call.Account.Get<LessonBook>(), Lesson.Info(call, Stage(call).LessonId, LessonType.Main, [Stage(call)]));
        lesson.lesson_stage_list[0].stamina = 0;
        return new() { lesson_mode = 1, mode_type = 1, tension = book.tension, training_mode = book.training, lesson = lesson };
    }

    public static LessonStageMasterModel Stage(Call call) => LessonPlay.Stage(call, lesson: 1, heroine: 1, chapter: 1);
}

internal sealed class TutorialLessonStart() : TutorialStep("tutorial/lesson_start")
{
    protected override Api.TutorialLessonStart.Answer Answer(Call call, TutorialBook book) => Seed;

    public static Api.TutorialLessonStart.Answer Seed => new() { random_seed = 1 };
}

/// <summary>
/// The client says only that it has played. What it has seen is computed here once more, by the same rules, and then it counts as any
/// lesson does, but for its price.
/// </summary>
internal sealed class TutorialLessonResult() : TutorialStep("tutorial/lesson_result")
{
    protected override Api.TutorialLessonResult.Answer Answer(Call call, TutorialBook book)
    {
        if (book.lesson.card_list.Length == 0)
            book.lesson = Take(call);
        book.Reach(TutorialProgress.Prologue4_2);
        return book.lesson;
    }

    private static Api.TutorialLessonResult.Answer Take(Call call)
    {
        var (stage, lessons) = (TutorialLesson.Stage(call), call.Account.Get<LessonBook>());
        var deck = call.Account.Get<CardBox>().lesson_decks.Find(static deck => deck.is_main)!.id;
        lessons.running = new() { lesson_id = stage.LessonId, heroine_id = stage.CharacterId, chapter_no = stage.ChapterId, deck_id = deck };
        var result = LessonResult.Take(call, stage, LessonEngine.Play(call, stage, new LessonLogicParameterModel(TutorialLessonStart.Seed)));
        lessons.running = new();
        return new()
        {
            rank = result.rank, exp = result.exp, next_exp = result.next_exp, lp = result.lp, rp = result.rp, follow_max = result.follow_max,
            card_list = result.card_list, piece_list = result.piece_list, stage_reward = result.stage_reward, rank_up_reward_list = result.rank_up_reward_list,
            link_bonus_list = result.link_bonus_list,
            drop_item_list = Array.ConvertAll(result.drop_item_list, static drop => new Api.TutorialLessonResult.Answer.DropItemData
            {
                type = drop.type, id = drop.id, quantity = drop.quantity, drop_rank = drop.drop_rank,
            }),
            mission_list = [.. result.mission_list.Zip(LessonPlay.Missions(call.World.Master, stage), Tell)],
        };
    }

    /// <summary>An order of the lesson with its description, which the game reads from no table yet.</summary>
    private static Api.TutorialLessonResult.Answer.MissionData Tell(CommonLesson.ResultData.MissionData mission, LessonMissionMasterModel row) => new()
    {
        id = mission.id, progress = mission.progress, is_completed = mission.is_completed,
        reward_item = mission.reward_item, just_complete = mission.just_complete,
        mission_master = new()
        {
            name = row.Name, description = row.Description,
            function_master = new()
            {
                function_type = (int)row.FunctionMaster.FunctionType,
                first_param = row.FunctionMaster.FirstParam, second_param = row.FunctionMaster.SecondParam,
            },
        },
    };
}
