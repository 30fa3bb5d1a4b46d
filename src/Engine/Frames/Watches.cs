using R3;

namespace Engine;

/// <summary>
/// Values that are read once a frame and reported when they differ: how screens follow the game's state. There are
/// hundreds on a screen, so one that does not change costs a call and a comparison.
/// </summary>
public static class Watches
{
    /// <summary>The present value in the subscribing call, then each one that differs from the last.</summary>
    public static Observable<T> Watch<T>(Func<T> getter) => new Watched<T>(getter, Run.Current.Update);

    /// <summary>Shows a value for as long as the component lives.</summary>
    public static IDisposable Watch<T>(this Component owner, Func<T> getter, Action<T> show) =>
        Watch(getter).Subscribe(value =>
        {
            // In the frame in which it is destroyed its parts are gone already.
            if (!owner.IsGone)
                show(value);
        }).AddTo(owner);

    private sealed class Watched<T>(Func<T> getter, Ticks ticks) : Observable<T>
    {
        protected override IDisposable SubscribeCore(Observer<T> observer)
        {
            var watcher = new Watcher<T>(getter, observer);
            ticks.Register(watcher);
            return watcher;
        }
    }

    private sealed class Watcher<T> : Subscription, IFrameRunnerWorkItem
    {
        // Values and texts compare by content, objects and lists by identity.
        private static readonly bool ByContent = typeof(T).IsValueType || typeof(T) == typeof(string);

        private readonly Func<T> getter;
        private readonly Observer<T> observer;
        private T last;
        private bool failing;

        public Watcher(Func<T> getter, Observer<T> observer)
        {
            this.getter = getter;
            this.observer = observer;
            last = getter();
            observer.OnNext(last);
        }

        public bool MoveNext(long frame)
        {
            if (Ended)
                return false;
            T value;
            try
            {
                value = getter();
            }
            catch (Exception e)
            {
                // Said once, not thirty times a second.
                if (!failing)
                    Run.Log.Exception(e);
                failing = true;
                return true;
            }
            failing = false;
            if (ByContent ? EqualityComparer<T>.Default.Equals(value, last) : ReferenceEquals(value, last))
                return true;
            last = value;
            observer.OnNext(value);
            return !Ended;
        }
    }
}
