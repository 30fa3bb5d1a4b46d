/// <summary>
/// Progress and numbers that change in each frame in which their component is active. The last value is never among them:
/// whoever subscribes sets it when the stream completes. If the component is destroyed, it falls silent.
/// </summary>
public static class CountStreamExtensions
{
    /// <summary>From 0 towards 1, in seconds of game time or of real time.</summary>
    public static Observable<float> CountupAsObservable(this Component? component, float duration, bool isRealtime = false) =>
        component.Exists() && duration > 0 ? Progress(component.EachUpdate(), duration, isRealtime) : Observable.Empty<float>();

    /// <summary>The same when all updates of the frame are done.</summary>
    public static Observable<float> LateCountupAsObservable(this Component? component, float duration, bool isRealtime = false) =>
        component.Exists() && duration > 0 ? Progress(component.EachLateUpdate(), duration, isRealtime) : Observable.Empty<float>();

    public static Observable<float> CountupFrameAsObservable(this Component? component, int frame) =>
        component.Exists() && frame > 0
            ? component.EachUpdate().Select((_, passed) => (passed + 1) / (float)frame).TakeWhile(static progress => progress < 1)
            : Observable.Empty<float>();

    /// <summary>A number on its way from one value to another.</summary>
    public static Observable<float> NumberCountAsObservable(this Component? component, float start, float end, float duration, bool isRealtime = false) =>
        component.Exists()
            ? Progress(component.EachUpdate(), duration, isRealtime).Select(progress => start + (end - start) * progress)
            : Observable.Empty<float>();

    private static Observable<float> Progress(Observable<Unit> frames, float duration, bool isRealtime) => Observable.Defer(() =>
    {
        var elapsed = 0f;
        return frames
            .Select(_ => (elapsed += isRealtime ? Run.Clock.RealDelta : Run.Clock.Delta) / duration)
            .TakeWhile(static progress => progress < 1);
    });
}
