namespace BRIO.Menu.Recording;

internal static class PointCount
{
    public const float Time = 0.5f;

    /// <summary>Counts points up from 0 before the player's eyes. The last value is all of them.</summary>
    public static void CountUp(this Component owner, int points, Action<int> show, Action? completed = null) =>
        owner.CountupAsObservable(Time).Subscribe(progress => show((int)(points * progress)), _ =>
        {
            show(points);
            completed?.Invoke();
        }).AddTo(owner);
}
