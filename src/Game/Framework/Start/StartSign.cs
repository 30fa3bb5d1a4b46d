namespace BRIO;

/// <summary>Says that the game is busy while it starts, before it has loaded what says so later.</summary>
public sealed class StartSign : Component
{
    /// <summary>Seconds that need no sign.</summary>
    private const float Patience = 1;

    [Authored] private SceneObject sign;

    private float waited;

    protected override void Updated()
    {
        waited = LoadingManager.IsInitialized || PopupManager.IsValid && PopupManager.Instance.IsOpenPopup ? 0 : waited + Run.Clock.RealDelta;
        sign.Active = waited > Patience;
    }
}
