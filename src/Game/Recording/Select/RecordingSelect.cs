namespace BRIO.Menu.Recording;

/// <summary>The screen on which a recording is chosen.</summary>
public sealed class RecordingSelect : Screen<RecordingSelect.To>
{
    /// <param name="ProductId">The work that comes first, if it is open; 0 for the one of the last time.</param>
    public sealed record To(int ProductId = 0) : Destination(SceneType.RecordingSelect);

    protected override Task Prepare(To to)
    {
        RecordingSelectSceneModel.Choose(to.ProductId);
        // A player who comes back later finds what they have chosen meanwhile.
        Arrival = new To();
        return Task.CompletedTask;
    }

    protected override void OnStart()
    {
        ((RecordingSelectPresenter)CurrentPresenter!).TellNews();
        TutorialManager.Guide(NavigationId.GradeFes, 0);
    }
}
