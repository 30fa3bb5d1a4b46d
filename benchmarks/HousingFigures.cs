/*
 * Times the frames of the housing scene twice, at scale 0.5 and at 1.75. Each pass has a run of
 * its own, which the lazy yields keep alive until its figures are taken and which is disposed
 * before the next pass begins.
 */
using BRIO;
using BRIO.Menu;
using Engine;
using Looks;

namespace Benchmarks;

/// <summary>Everybody in the agency building walks at once, in the rain, seen from far and from near.</summary>
internal static class HousingFigures
{
    private const float Bound = 1000 / 30f;
    private const int Heroines = 16;

    public static IEnumerable<Figure> Measure()
    {
        foreach (var (name, scale) in new[] { ("from far", 0.5f), ("from near", 1.75f) })
        {
            using var run = new Run(new RunOptions { ContentFolder = Look.Content });
            Run.Log.Printer = static _ => { };
            Housings.Open(run, day: 2, minute: 14 * 60, rain: true);
            Run.Scenes.Find("Housing")!.Roots[0].GetBelow<ScrollRectScaler>()!.SetScale(scale);
            var everybody = Housings.LetWalk();
            // A single check must find 16 of them under way together, or an emptier scene would be
            // timed.
            run.Until(() => everybody.Count(static heroine => !heroine.IsArrive) >= Heroines, seconds: 10);
            foreach (var figure in Figure.TenSeconds($"A frame of the agency building {name}", run, Bound))
                yield return figure;
        }
    }
}
