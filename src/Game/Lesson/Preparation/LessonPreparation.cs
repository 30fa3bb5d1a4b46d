namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>Where the player gets ready for the lesson that they have chosen.</summary>
public sealed class LessonPreparation : Screen<Destination>
{
    /// <summary>The tutorial has chosen it for them.</summary>
    protected override async Task Prepare(Destination to)
    {
        if (!GameModel.IsTutorialEnd)
            LessonModel.Instance.SetLessonResponseData(await TutorialModel.Instance.RequestLesson());
    }

    protected override void OnStart()
    {
        if (!GameModel.IsTutorialEnd)
            TutorialManager.Begin();
    }
}
