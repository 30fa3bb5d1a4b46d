/*
 * Drives R3 streams with the run's own clocks, so that time passes by Step and Frames and not by
 * the wall clock. One test compares the scaled clock with the real one, the other counts frames.
 */
using R3;
using Xunit;

namespace Engine.Tests.Frames;

/// <summary>What streams make of the run's clocks and frames.</summary>
public sealed class TimeTests : IDisposable
{
    private readonly Run run = new();

    public void Dispose() => run.Dispose();

    private static Observable<Unit> Hundredths(TimeProvider clock) => Observable.Interval(TimeSpan.FromSeconds(0.01), clock);

    [Fact]
    public void An_interval_ticks_as_often_as_it_fits_into_a_frame_but_not_for_a_night_slept_through()
    {
        var (scaled, real) = (0, 0);
        Hundredths(Run.Current.ScaledTime).Subscribe(_ => scaled++);
        Hundredths(Run.Current.RealTime).Subscribe(_ => real++);
        Run.Clock.Scale = 20;
        run.Step(0.035);
        // 0.035 s at scale 20 are 0.7 s, or 70 hundredths; the real clock sees 0.035 s, which
        // holds 3.
        Assert.Equal((70, 3), (scaled, real));
        run.Step(8 * 3600);
        // Eight hours would be 2,880,000 ticks; the upper bound shows that a long gap is cut short
        // instead of made up for.
        Assert.InRange(real, 4, 10);
        run.Step(0.035);
        Assert.InRange(real, 7, 15);
    }

    [Fact]
    public void Of_many_events_the_first_in_fifteen_frames_passes()
    {
        var passed = new List<long>();
        using var clicks = new Subject<Unit>();
        clicks.ThrottleFirstFrame(15).Subscribe(_ => passed.Add(Run.Clock.Frame));
        for (var i = 0; i < 40; i++)
        {
            // Where hands are heard: before the frame's updates.
            clicks.OnNext(Unit.Default);
            run.Frames(1);
        }
        // A click that passes shuts the gate for 15 frames. The next would pass at 45, after the
        // 40 rounds are over.
        Assert.Equal([0, 15, 30], passed);
    }
}
