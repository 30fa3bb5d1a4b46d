using System.Diagnostics;
using Engine;
using Looks;

namespace Benchmarks;

/// <summary>Ten seconds of lessons as they are watched, drawn without a graphics card.</summary>
internal static class LessonSceneFigures
{
    private const int Frames = 300;
    private const float Bound = 16;

    public static IEnumerable<Figure> Measure()
    {
        foreach (var (look, name) in ((string, string)[])[("LessonAction", "a run in a training"), ("LessonAction/Fever", "a fever")])
        {
            using var run = new Run(new RunOptions { ContentFolder = Look.Content });
            Run.Log.Printer = static _ => { };
            Look.Open(run, look);
            using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(1334, 750));
            var times = new double[Frames];
            for (var i = -30; i < Frames; i++)
            {
                var clock = Stopwatch.StartNew();
                run.Frames(1);
                frame.Draw(null);
                if (i >= 0)
                    times[i] = clock.Elapsed.TotalMilliseconds;
            }
            yield return new Figure($"A frame of {name}", Figure.Middle(times), null, Bound, "ms");
            yield return new Figure("The slowest of ten seconds", times.Max(), null, 6 * Bound, "ms");
        }
    }
}
