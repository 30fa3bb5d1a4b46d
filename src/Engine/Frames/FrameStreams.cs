using R3;

namespace Engine;

/// <summary>
/// The frames of one component as a stream: a value for each frame in which it is active, from the next one on. The stream
/// pauses while the component is hidden and falls silent when it is destroyed.
/// </summary>
public static class FrameStreams
{
    public static Observable<Unit> EachUpdate(this Component owner) => new Frames(owner, Run.Current.Update);
    public static Observable<Unit> EachLateUpdate(this Component owner) => new Frames(owner, Run.Current.Late);

    private sealed class Frames(Component owner, Ticks ticks) : Observable<Unit>
    {
        protected override IDisposable SubscribeCore(Observer<Unit> observer)
        {
            var frame = new Frame(owner, observer, Run.Clock.Frame);
            ticks.Register(frame);
            return frame;
        }
    }

    private sealed class Frame(Component owner, Observer<Unit> observer, long start) : Subscription, IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame)
        {
            if (Ended || !owner.Exists())
                return false;
            if (frame > start && owner.IsActive)
                observer.OnNext(Unit.Default);
            return !Ended;
        }
    }
}
