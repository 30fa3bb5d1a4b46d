namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The last screen of a lesson. It ends with a retry or with the end of the lesson.</summary>
public sealed class LessonActionResult : Component
{
    [Authored] private Button retryButton;
    [Authored] private Button returnButton;

    public void Init(LessonActionSceneModel sceneModel, LessonActionResultModel resultModel, Live2DCharaController? live2dChara, int heroineId, Action retryEvent, Action endEvent)
    {
        Get<Group>()!.Alpha = 0;
        this.OnTap(retryButton, () => Close(retryEvent));
        this.OnTap(returnButton, () => Close(endEvent));
    }

    /// <summary>Shows it behind the cards, which are about to go.</summary>
    public void ViewActive() => Get<Group>()!.Alpha = 1;

    /// <summary>The cards are gone: tells what the lesson has brought.</summary>
    public void View() { }

    private void Close(Action completeEvent)
    {
        Object.Destroy();
        completeEvent();
    }
}
