namespace BRIO.Maintenance;

/// <summary>The scene that the player sees while the server is closed. It needs nothing but what comes with the program.</summary>
public sealed class Maintenance : SceneBase
{
    private const float FadeTime = 0.3f;

    [Authored] private MaintenancePresenter presenter;

    protected override void Started()
    {
        presenter.Init();
        TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
    }
}
