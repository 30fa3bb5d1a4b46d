/// <summary>One value after some time. If the component is destroyed before, none comes.</summary>
public static class DelayStreamExtension
{
    /// <summary>In the frame that is so many from now, but never in this one.</summary>
    public static Observable<long> DelayFrame(this Component mb, int frame) => Once(report => mb.AfterFrames(frame, report));

    /// <summary>After some seconds of game time.</summary>
    public static Observable<long> DelayTime(this Component mb, float time) => Once(report => mb.After(time, report));

    private static Observable<long> Once(Func<Action, IDisposable> wait) => Observable.Create<long>(observer => wait(() =>
    {
        observer.OnNext(0);
        observer.OnCompleted();
    }), rawObserver: true);
}
