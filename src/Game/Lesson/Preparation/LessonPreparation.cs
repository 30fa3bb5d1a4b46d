namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>Where the player gets ready for the lesson that they have chosen.</summary>
public sealed class LessonPreparation : SceneBase
{
    /// <summary>The tutorial has chosen it for them.</summary>
    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        if (GameModel.IsTutorialEnd)
            completedEvent();
        else
            ScreenStep.Follow(static async () => LessonModel.Instance.SetLessonResponseData(await TutorialModel.Instance.RequestLesson()), completedEvent, static _ => { });
    }

    protected override void OnStart()
    {
        if (!GameModel.IsTutorialEnd)
            TutorialManager.Begin();
    }
}
