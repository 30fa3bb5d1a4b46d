using System.Diagnostics;
using System.Runtime;
using Engine;

namespace Benchmarks;

/// <summary>Something measured, beside the same work done bare where there is any, and what it may cost at most.</summary>
internal sealed record Figure(string Name, double Ours, double? Bare, double Bound, string Unit)
{
    private const int WarmUp = 60, Rounds = 400;

    // The compiler itself waits for a tenth of a second without news before it makes fast code.
    private static readonly TimeSpan Quiet = TimeSpan.FromSeconds(0.25), LongestWarmUp = TimeSpan.FromSeconds(3);

    public bool IsFine => Ours <= Bound;

    public override string ToString() =>
        $"{Name,-52} {Show(Ours),14} {(Bare is { } bare ? Show(bare) : ""),14} {Show(Bound),14}  {(IsFine ? "ok" : "OVER")}";

    private string Show(double value) => Unit == "B" ? $"{value:#,0} B" : $"{value:0.000} {Unit}";

    /// <summary>Our work may take a certain multiple of the bare work.</summary>
    public static Figure Against(string name, Action ours, Action bare, double factor)
    {
        var (own, other) = (new double[Rounds], new double[Rounds]);
        for (var i = -WarmUp; i < Rounds; i++)
        {
            // In turns, so that whatever else the machine does meets both.
            var (a, b) = (Time(ours), Time(bare));
            if (i >= 0)
                (own[i], other[i]) = (a, b);
        }
        return new Figure(name, Middle(own), Middle(other), Middle(other) * factor, "ms");
    }

    public static Figure Lasting(string name, Action work, double bound, int rounds = Rounds)
    {
        RunWarm(work);
        var times = new double[rounds];
        for (var i = 0; i < rounds; i++)
            times[i] = Time(work);
        return new Figure(name, Middle(times), null, bound, "ms");
    }

    /// <summary>Repeats the work until the compiler has had nothing to do for it for a while. After other figures it comes to it late.</summary>
    private static void RunWarm(Action work)
    {
        var (start, quietSince, compiled) = (Stopwatch.GetTimestamp(), Stopwatch.GetTimestamp(), JitInfo.GetCompiledMethodCount());
        while (Stopwatch.GetElapsedTime(quietSince) < Quiet && Stopwatch.GetElapsedTime(start) < LongestWarmUp)
        {
            work();
            if (JitInfo.GetCompiledMethodCount() is var now && now != compiled)
                (compiled, quietSince) = (now, Stopwatch.GetTimestamp());
        }
    }

    /// <summary>The bytes that a piece of work allocates, once it has run warm.</summary>
    public static Figure Allocating(string name, Action work, long bound = 0)
    {
        for (var i = 0; i < WarmUp; i++)
            work();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Rounds; i++)
            work();
        return new Figure(name, (GC.GetAllocatedBytesForCurrentThread() - before) / Rounds, null, bound, "B");
    }

    /// <summary>Times of the frames of ten seconds, drawn without a graphics card.</summary>
    public static IEnumerable<Figure> TenSeconds(string name, Run run, double bound)
    {
        using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(1334, 750));
        var times = new double[300];
        // A stepped run would wait for pictures and clothes that a player's run fetches beside its frames.
        Run.Errands.Frames = static _ => 30;
        for (var i = -30; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            run.Frames(1);
            frame.Draw(null);
            if (i >= 0)
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        yield return new Figure(name, Middle(times), null, bound, "ms");
        yield return new Figure("The slowest of ten seconds", times.Max(), null, 6 * bound, "ms");
    }

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public static double Middle(double[] times)
    {
        Array.Sort(times);
        return times[times.Length / 2];
    }
}
