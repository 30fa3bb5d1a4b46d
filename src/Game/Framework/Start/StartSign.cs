namespace BRIO;

/// <summary>Says that the game is busy while it starts, before it has loaded what says so later.</summary>
public sealed class StartSign : Component
{
    /// <summary>Seconds that need no sign.</summary>
    private const float Patience = 1;

    [Authored] private SceneObject sign;

    private float waited;

    /// <summary>The player has been told why it does not go on.</summary>
    private static bool IsTold => PopupManager.IsValid && PopupManager.Instance.IsOpenPopup
        || SequenceManager.IsValid && SequenceManager.Instance.IsScene(SceneType.Maintenance);

    protected override void Updated()
    {
        waited = LoadingManager.IsInitialized || IsTold ? 0 : waited + Run.Clock.RealDelta;
        sign.Active = waited > Patience;
    }
}
