using System.Diagnostics;
using Engine;
using Looks;

namespace Benchmarks;

/// <summary>Ten seconds of the home screen with four heroines who talk, drawn without a graphics card.</summary>
internal static class HomeFigures
{
    private const int Frames = 300;
    private const float Frame = 1000 / 30f;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = Look.Content });
        Run.Log.Printer = static _ => { };
        Look.Open(run, "Home/Four");
        var hand = new Hand(run);
        hand.Tap("もどる");
        run.Frames(30);
        hand.Tap("もどる");
        // As in the window of a player, whose pixels nobody copies.
        using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(Run.Screen.Width, Run.Screen.Height));
        var times = new double[Frames];
        for (var i = -60; i < Frames; i++)
        {
            var clock = Stopwatch.StartNew();
            run.Frames(1);
            frame.Draw(null);
            if (i >= 0)
                times[i] = clock.Elapsed.TotalMilliseconds;
        }
        yield return new Figure("A frame of home with four heroines", Figure.Middle(times), null, Frame, "ms");
        yield return new Figure("The slowest of ten seconds", times.Max(), null, 3 * Frame, "ms");
    }
}
