/*
 * Runs a lesson on the device from master data. Begin fills the shared LessonModel with the
 * chapter, the deck and the parameters, shaped like a server's answer; Play puts that into a new
 * scene model and lets LessonActionLogic execute the given number of turns. As the session is a
 * singleton, each Begin replaces the one before.
 */
using BRIO.Menu;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO;

/// <summary>A lesson without a server: a chapter as the tables have it, with what the tutorial's lesson is computed from.</summary>
public static class SampleLesson
{
    /// <summary>Computes it from its beginning. Nothing remains of lessons before it.</summary>
    public static LessonActionLogic Play(LessonStageMasterModel chapter, LessonDeckModel deck, int seed, int turnCount)
    {
        var state = new LessonActionSceneModel();
        state.Init(Begin(chapter, deck, new LessonLogicParameterModel(new Api.TutorialLessonStart.Answer { random_seed = seed })));
        return LessonActionLogic.Execute(state, turnCount);
    }

    public static LessonModel Begin(LessonStageMasterModel chapter, LessonDeckModel deck, LessonLogicParameterModel parameters)
    {
        // Released before Instance is read into session, so that what is filled below is the
        // instance as it stands after the release.
        LessonModel.Instance.Release();
        var session = LessonModel.Instance;
        // The list holds this one lesson, which is why LessonDataList[0] can be selected next.
        session.SetLessonResponseData(LessonType.Main, new() { lesson_mode = (int)LessonMode.Normal, mode_type = (int)ModeType.Low, lesson_list = [InfoOf(chapter)] });
        session.SetSelectLessonStageId(LessonType.Main, session.LessonDataList[0].Id, chapter.LessonId, chapter.ChapterId, chapter.CharacterId);
        // Gives the default value if the player does not own the chapter's bonus, and that is
        // passed on.
        var unlockable = Array.Find(UserModelManager.Instance.LinkBonusList, bonus => bonus.Id == chapter.UnlockableLinkBonusId);
        session.SetDeck(deck, UserModelManager.Instance.GetLessonableLinkBonusList(deck, unlockable));
        session.SetLessonLogicParameter(parameters);
        return session;
    }

    /// <summary>
    /// Marked as unlocked whatever the player has reached.
    /// </summary>
    private static Api.CommonLesson.InfoData InfoOf(LessonStageMasterModel chapter) => new()
    {
        id = chapter.LessonId, is_unlock = true,
        lesson_stage_list =
        [
            new()
            {
                id = chapter.LessonId, heroine_id = chapter.CharacterId, chapter_no = chapter.ChapterId, state_type = 1,
                stamina = chapter.Stamina, clear_progress = chapter.ClearProgress, step_progress = chapter.Length,
                attribute_group_id = chapter.AttributeGroupId, unlock_link_bonus_id = chapter.UnlockableLinkBonusId,
            },
        ],
    };
}
