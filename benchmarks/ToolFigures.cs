using System.Diagnostics;
using BRIO;
using Engine;
using Looks;
using Quill;

namespace Benchmarks;

/// <summary>What the developers' log and frame counter add to a frame of the title, drawn without a graphics card.</summary>
internal static class ToolFigures
{
    private const int Rounds = 8;
    private const int Frames = 60;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = Look.Content });
        Run.Log.Printer = static _ => { };
        DebugTools.Start(run);
        var channel = QuillDebug.GetQuillDebug("Bench", true);
        for (var i = 0; i < 500; i++)
            channel.AddLog($"What happened as number {i}");
        using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(1334, 750));
        var hand = new Hand(run);
        var (closed, open) = (new List<double>(), new List<double>());
        DebugProfiler.Create();
        // In turns, so that whatever else the machine does meets both.
        for (var round = 0; round < Rounds; round++)
        {
            Time(closed);
            DebugTools.Board!.StartDebugMode();
            hand.ScrollTo("Bench");
            hand.Tap("Bench");
            Time(open);
            hand.Tap("closeButton");
            run.Frames(20);
        }
        var (without, with) = (Quiet(closed), Quiet(open));
        yield return new Figure("The open log in a frame", Math.Max(0, with - without), null, 1, "ms");

        DebugProfiler.Release();
        var (ready, bare) = (new List<double>(), new List<double>());
        Time(ready, drawn: false);
        BasicConfig.Instance.ForceDebugOff();
        GameLog.Renew(GameManager.Instance.Object);
        run.Frames(2);
        Time(bare, drawn: false);
        yield return new Figure("The closed log in a frame", Math.Max(0, Quiet(ready) - Quiet(bare)), null, 0.1, "ms");

        void Time(List<double> times, bool drawn = true)
        {
            for (var i = 0; i < Frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                run.Frames(1);
                if (drawn)
                    frame.Draw(null);
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }
    }

    /// <summary>A frame that nothing else on the machine has held up: differences this small drown in the others.</summary>
    private static double Quiet(List<double> times) => times.Order().ElementAt(times.Count / 10);
}
