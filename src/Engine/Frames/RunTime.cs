using R3;

namespace Engine;

/// <summary>Timers of the streams library, counted on a run's scaled or real clock and fired inside its frames.</summary>
public sealed class RunTime : TimeProvider
{
    // No frame is longer, not even at twenty times the speed. After that the machine has slept, and nobody wants to hear of
    // each tick that it missed.
    private static readonly TimeSpan LongestFrame = TimeSpan.FromSeconds(10);

    private readonly Func<TimeSpan> now;
    private readonly List<Timer> timers = [];
    private readonly List<Timer> due = [];

    internal RunTime(Func<TimeSpan> now) => this.now = now;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => now().Ticks;
    public override DateTimeOffset GetUtcNow() => new(Run.Clock.UtcNow, TimeSpan.Zero);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    internal void Step()
    {
        var time = now();
        foreach (var timer in timers)
            if (timer.Due <= time)
                due.Add(timer);
        if (due.Count == 0)
            return;
        due.Sort(static (a, b) => a.Due.CompareTo(b.Due));
        foreach (var timer in due)
            timer.Fire(time);
        due.Clear();
    }

    private sealed class Timer(RunTime clock, TimerCallback callback, object? state) : ITimer
    {
        private TimeSpan period;
        private bool waiting;

        public TimeSpan Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan newPeriod)
        {
            Stop();
            if (dueTime < TimeSpan.Zero)
                return true;
            Due = clock.now() + dueTime;
            period = newPeriod;
            waiting = true;
            clock.timers.Add(this);
            return true;
        }

        /// <summary>Ticks shorter than a frame come several in one frame.</summary>
        public void Fire(TimeSpan time)
        {
            while (waiting && Due <= time)
            {
                if (period > TimeSpan.Zero)
                    Due = time - Due > LongestFrame ? time + period : Due + period;
                else
                    Stop();
                try
                {
                    callback(state);
                }
                catch (Exception e)
                {
                    Run.Log.Exception(e);
                }
            }
        }

        private void Stop()
        {
            if (waiting)
                clock.timers.Remove(this);
            waiting = false;
        }

        public void Dispose() => Stop();

        public ValueTask DisposeAsync()
        {
            Stop();
            return default;
        }
    }
}
