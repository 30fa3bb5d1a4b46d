namespace BRIO.Menu.Lesson;

/// <summary>Where a lesson is chosen.</summary>
public sealed class LessonSelect : SceneBase
{
    protected override void OnStart() => ((LessonSelectPresenter)CurrentPresenter!).PopupView();
}
