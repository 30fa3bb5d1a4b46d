/// <summary>
/// Plays states of animators and tells when they have ended. An animator that can't play, or is switched off meanwhile, ends
/// the stream without a value.
/// </summary>
public static class AnimatorStreamExtension
{
    /// <summary>How much of the state has been played, in each frame, up to 1.</summary>
    public static Observable<float> PlayProgressAsObservable(this Animator animator, string stateName, int layer = 0)
    {
        animator.Play(stateName, layer);
        return Observable.EveryUpdate()
            .Select(_ => animator.State(layer))
            .Where(state => state.Name == stateName)
            .Select(static state => state.Time)
            .TakeUntil(animator.EndAsObservable(stateName, layer).LastOrDefaultAsync());
    }

    /// <summary>Plays the state; one value when it has ended.</summary>
    public static Observable<AnimatorState> PlayAsObservable(this Animator animator, string stateName, int layer = 0)
    {
        if (!animator.IsActive)
            return Observable.Empty<AnimatorState>();
        animator.Play(stateName, layer);
        return animator.EndAsObservable(stateName, layer);
    }

    /// <summary>One value when the state has been played to its end or another has taken its place; without a name, when any has.</summary>
    public static Observable<AnimatorState> EndAsObservable(this Animator animator, string? stateName = null, int layer = 0) =>
        animator.WhenReady().SelectMany(_ => animator.EndOf(stateName, layer)).Where(_ => animator.IsActive);

    /// <summary>One value as soon as the layer plays the state.</summary>
    public static Observable<AnimatorState> WaitAsObservable(this Animator animator, string stateName, int layer = 0) =>
        animator.WhenReady()
            .SelectMany(_ => Observable.EveryUpdate())
            .TakeWhile(_ => animator.IsActive)
            .Select(_ => animator.State(layer))
            .Where(state => state.Name == stateName)
            .Take(1);

    public static void DestroyWhenFinished(this Animator animator, string? stateName = null) =>
        animator.WaitForAction(stateName, animator.Object.Destroy);

    public static void WaitForAction(this Animator animator, Action completedEvent) => animator.WaitForAction(null, completedEvent);

    public static void WaitForAction(this Animator animator, string? stateName, Action completedEvent) =>
        animator.EndAsObservable(stateName).Subscribe(_ => completedEvent()).AddTo(animator);

    private static Observable<Unit> WhenReady(this Animator animator) => animator.IsReady
        ? Observable.ReturnUnit()
        : Observable.Create<Unit>(observer => animator.Once(() => animator.IsReady, () =>
        {
            observer.OnNext(Unit.Default);
            observer.OnCompleted();
        }), rawObserver: true);
}
