using R3;

namespace Engine;

/// <summary>
/// Waiting for a later frame. Each wait belongs to a component: when that is destroyed, a callback stays silent, and an
/// <c>await</c> throws its cancellation so that <c>finally</c> runs.
/// </summary>
public static class Waits
{
    /// <summary>Calls the action in the first frame, from the next one on, in which the condition holds.</summary>
    public static IDisposable Once(this Component owner, Func<bool> condition, Action action) =>
        new Wait(owner, condition, action).AddTo(owner);

    /// <summary>In the n-th frame from now.</summary>
    public static IDisposable AfterFrames(this Component owner, int frames, Action action)
    {
        var due = Run.Clock.Frame + Math.Max(1, frames);
        return owner.Once(() => Run.Clock.Frame >= due, action);
    }

    /// <summary>After some seconds of game time, the next frame at the earliest.</summary>
    public static IDisposable After(this Component owner, float seconds, Action action)
    {
        var due = Run.Current.ScaledTime.GetTimestamp() + (long)(seconds * TimeSpan.TicksPerSecond);
        return owner.Once(() => Run.Current.ScaledTime.GetTimestamp() >= due, action);
    }

    /// <summary>After some seconds whatever the time scale is.</summary>
    public static IDisposable AfterReal(this Component owner, float seconds, Action action)
    {
        var due = Run.Current.RealTime.GetTimestamp() + (long)(seconds * TimeSpan.TicksPerSecond);
        return owner.Once(() => Run.Current.RealTime.GetTimestamp() >= due, action);
    }

    public static Task Until(this Component owner, Func<bool> condition) => Awaited(owner, done => owner.Once(condition, done));
    public static Task Frames(this Component owner, int frames = 1) => Awaited(owner, done => owner.AfterFrames(frames, done));
    public static Task Seconds(this Component owner, float seconds) => Awaited(owner, done => owner.After(seconds, done));

    private static Task Awaited(Component owner, Action<Action> wait)
    {
        // Continuations run inside the frame that ends the wait.
        var source = new TaskCompletionSource();
        var ending = owner.Life.Register(() => source.TrySetCanceled());
        wait(() =>
        {
            ending.Dispose();
            source.TrySetResult();
        });
        return source.Task;
    }

    private sealed class Wait : Subscription, IFrameRunnerWorkItem
    {
        private readonly long start = Run.Clock.Frame;

        /// <summary>The task; nothing once the wait has ended: its owner may remember it for long, and would hold a whole screen with it.</summary>
        private (Component Owner, Func<bool> Condition, Action Action)? task;

        public Wait(Component owner, Func<bool> condition, Action action)
        {
            task = (owner, condition, action);
            Run.Current.Update.Register(this);
        }

        public bool MoveNext(long frame)
        {
            if (task is not var (owner, condition, action) || !owner.Exists())
                return false;
            // Asked for in the middle of a phase, the first test still waits for the next frame.
            if (frame <= start || !condition())
                return !Ended;
            Dispose();
            action();
            return false;
        }

        public override void Dispose()
        {
            base.Dispose();
            task = null;
        }
    }
}
