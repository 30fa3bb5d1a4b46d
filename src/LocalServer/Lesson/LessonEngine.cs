using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace LocalServer;

/// <summary>
/// Plays a player's lessons as their own game does: with the same rules, from the same start. So nobody has to be believed what came
/// of them.
/// </summary>
internal static class LessonEngine
{
    /// <summary>Plays the lesson that is under way to its end.</summary>
    /// <param name="call">The player's request.</param>
    /// <param name="stage">The chapter.</param>
    /// <param name="given">The values from which the lesson is computed, if that is not written down.</param>
    public static LessonActionResultRequestModel Play(Call call, LessonStageMasterModel stage, LessonLogicParameterModel? given = null)
    {
        using var run = new Run();
        Enter(call, stage, given);
        var state = new LessonActionSceneModel();
        state.Init(LessonModel.Instance);
        LessonActionLogic.Execute(state, state.StageModel.TurnMax);
        return state.ResultRequestModel;
    }

    /// <summary>Plays all lessons that were finished while the player was away.</summary>
    /// <param name="call">The player's request.</param>
    /// <param name="stage">The chapter of the lessons.</param>
    /// <param name="told">The values that the player's game was told.</param>
    public static List<LessonActionResultRequestModel> Play(Call call, LessonStageMasterModel stage, Api.LessonAutoResume.Answer told)
    {
        using var run = new Run();
        Enter(call, stage);
        LessonAutoModel.Instance.Init(told);
        LessonAutoModel.Instance.Compute();
        return LessonAutoModel.Instance.LessonResultList;
    }

    /// <summary>Brings the present run, a game of its own, to the beginning of the lesson.</summary>
    private static void Enter(Call call, LessonStageMasterModel stage, LessonLogicParameterModel? given = null)
    {
        var (book, box) = (call.Account.Get<LessonBook>(), call.Account.Get<CardBox>());
        MasterModelManager.Instance.Setup(call.World.Master);
        UserModelManager.Instance.SetTutorialData(new Api.Tutorial.Answer
        {
            card_list = [.. box.cards], lesson_deck_list = [.. box.lesson_decks], link_bonus_list = [.. box.link_bonuses], master = ServerMaster.Values,
            player = new() { stamina_list = call.Account.Get<Purse>().staminas },
        });

        var (session, type, lesson) = (LessonModel.Instance, LessonPlay.TypeOf(stage), stage.LessonId % LessonPlay.OfEvents);
        session.SetLessonResponseData(type, new Api.Lesson.Answer
        {
            lesson_list = [new() { id = lesson, is_unlock = true, lesson_stage_list = [Lesson.Chapter(call, stage)] }],
            heroine_bonds_list = Lesson.BondsOf(call),
        });
        session.SetSelectLessonStageId(type, 0, lesson, stage.ChapterId, stage.CharacterId);
        (session.Lesson.DeckId, session.Lesson.TurnTotal) = (book.running.deck_id, session.Lesson.LessonStageModel.Progress);
        session.FindLinkBonuses();
        session.SetLessonLogicParameter(given ?? new(new CommonLesson.RetryData { start = book.running.given, fever_mode = book.fever }));
        var training = new TrainingModeDataModel(book.training.fever_point, book.training.turn_count);
        session.Lesson.SetBeginning((LessonMode)book.lesson_mode, (ModeType)book.mode_type, book.tension, training);
    }
}
