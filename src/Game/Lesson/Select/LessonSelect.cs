namespace BRIO.Menu.Lesson;

/// <summary>The screen on which a lesson is chosen.</summary>
public sealed class LessonSelect : Screen<LessonSelect.To>
{
    /// <param name="Type">The kind of lessons; without it the one of the last time.</param>
    /// <param name="ProductId">The work that comes first; 0 for the one of the last time.</param>
    public sealed record To(LessonType? Type = null, int ProductId = 0) : Destination(SceneType.LessonSelect);

    public static void Open(LessonType type) => Go.To(new To(type));

    protected override Task Prepare(To to)
    {
        LessonSelectSceneModel.Choose(to.Type, to.ProductId);
        // A player who comes back later finds what they have chosen meanwhile.
        Arrival = new To();
        return Task.CompletedTask;
    }

    protected override void OnStart()
    {
        var presenter = (LessonSelectPresenter)CurrentPresenter!;
        ScreenStep.Show(presenter.TellNews, static () => TutorialManager.Guide(NavigationId.Recording, 2));
    }
}
