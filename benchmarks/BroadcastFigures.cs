/*
 * Times the frames of a broadcast while one spot is pressed throughout, and checks the saved
 * points afterwards, so that a run in which the presses had no effect fails instead of passing as
 * a quick one.
 */
using Engine;
using Looks;

namespace Benchmarks;

/// <summary>Three heroines on the air, and a heart that is held all the time.</summary>
internal static class BroadcastFigures
{
    /// <summary>
    /// One frame at thirty a second, about 33.3 ms.
    /// </summary>
    private const float Bound = 1000 / 30f;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = Look.Content });
        Run.Log.Printer = static _ => { };
        Look.Open(run, "BroadcastScenario");
        Run.Input.Down(new(1197, 138));
        foreach (var figure in Figure.TenSeconds("A frame of a broadcast full of likes", run, Bound))
            yield return figure;
        if (!BRIO.Menu.Broadcast.Scenario.BroadcastSaveData.Load(0).HeroinePoints.Exists(static heroine => heroine.Point > 500))
            throw new InvalidOperationException("Nobody liked anything");
    }
}
