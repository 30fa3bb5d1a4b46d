namespace BRIO.Menu.Recording;

internal static class ReplayMotion
{
    public const float CountTime = 0.5f;

    /// <summary>Counts points up from 0 before the player's eyes. The last value is all of them.</summary>
    public static void CountUp(this Component owner, int points, Action<int> show, Action? completed = null) =>
        owner.CountupAsObservable(CountTime).Subscribe(progress => show((int)(points * progress)), _ =>
        {
            show(points);
            completed?.Invoke();
        }).AddTo(owner);

    /// <summary>
    /// Shows something for as long as it moves. An animator that can't play keeps nobody waiting; if the replay is broken off
    /// meanwhile, it ends by a cancellation.
    /// </summary>
    public static async Task ShowOnce(this Animator anime)
    {
        anime.Object.Active = true;
        await anime.PlayAsObservable("In").LastOrDefaultAsync();
        if (!anime.Exists() || !anime.Object.ActiveInScene)
            throw new OperationCanceledException();
        anime.Object.Active = false;
    }
}
