using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;

namespace BRIO;

/// <summary>The tutorial's only lesson, which nobody repeats or comes back to.</summary>
internal sealed class TutorialLessons : LessonKind
{
    public override SceneType SelectScene => SceneType.LessonPreparation;

    public override Task Start(LessonModel session) => Ask<Api.TutorialLessonStart.Answer>(TutorialModel.Instance.RequestLessonStart, session.SetLessonStartResponseData);

    public override Task Report(LessonModel session, LessonActionResultRequestModel outcome) =>
        Ask<Api.TutorialLessonResult.Answer>(TutorialModel.Instance.RequestLessonResult, session.SetLessonResultResponseData);

    public override Task Repeat(LessonModel session) => Task.CompletedTask;
    public override Task Close() => Task.CompletedTask;

    private static Task Ask<T>(Action<Action<T>> request, Action<T> take)
    {
        var answered = new TaskCompletionSource();
        request(answer =>
        {
            take(answer);
            answered.SetResult();
        });
        return answered.Task;
    }
}
