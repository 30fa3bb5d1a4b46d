/*
 * Gets a lesson's start and result from TutorialModel, whose requests also book the present
 * tutorial step, and puts each answer into the session.
 */
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;

namespace BRIO;

/// <summary>The tutorial's only lesson, which nobody repeats or comes back to.</summary>
internal sealed class TutorialLessons : LessonKind
{
    protected override SceneType SelectScene => SceneType.LessonPreparation;

    public override async Task Start(LessonModel session) => session.SetLessonStartResponseData(await TutorialModel.Instance.RequestLessonStart());

    /// <summary>
    /// The outcome is not passed on: the request carries only the step's number.
    /// </summary>
    public override async Task Report(LessonModel session, LessonActionResultRequestModel outcome) =>
        session.SetLessonResultResponseData(await TutorialModel.Instance.RequestLessonResult());

    public override Task Repeat(LessonModel session) => Task.CompletedTask;
    public override Task Close() => Task.CompletedTask;
}
