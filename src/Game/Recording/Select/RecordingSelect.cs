namespace BRIO.Menu.Recording;

/// <summary>Where a recording is chosen.</summary>
public sealed class RecordingSelect : SceneBase
{
    protected override void OnStart()
    {
        ((RecordingSelectPresenter)CurrentPresenter!).TellNews();
        TutorialManager.Guide(NavigationId.GradeFes, 0);
    }
}
