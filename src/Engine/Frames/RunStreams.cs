/*
 * Points the streams library's process-wide defaults at the run of the calling thread: both
 * providers hold no state and look up Run.Current on each call, so one Install, from Run's static
 * constructor, serves runs on several threads.
 */
using R3;

namespace Engine;

/// <summary>Lets the streams library count frames and seconds on the run of the calling thread.</summary>
internal static class RunStreams
{
    public static void Install()
    {
        ObservableSystem.DefaultFrameProvider = new Frames();
        ObservableSystem.DefaultTimeProvider = new Time();
        ObservableSystem.RegisterUnhandledExceptionHandler(static e => Run.Log.Exception(e));
    }

    private sealed class Frames : FrameProvider
    {
        public override long GetFrameCount() => Run.Clock.Frame;
        /// <summary>
        /// Joins the Update phase; a callback registered during that phase is first called in the
        /// next frame.
        /// </summary>
        public override void Register(IFrameRunnerWorkItem callback) => Run.Current.Update.Register(callback);
    }

    private sealed class Time : TimeProvider
    {
        /// <summary>
        /// Must match the unit of GetTimestamp, which returns TimeSpan ticks.
        /// </summary>
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
        public override long GetTimestamp() => Run.Current.ScaledTime.GetTimestamp();
        public override DateTimeOffset GetUtcNow() => Run.Current.ScaledTime.GetUtcNow();

        /// <summary>
        /// The timer stays with the run current at this call and fires in its frames, before
        /// components update.
        /// </summary>
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            Run.Current.ScaledTime.CreateTimer(callback, state, dueTime, period);
    }
}
