using BRIO.AprilFool;
using Engine;
using Looks;

namespace Benchmarks;

/// <summary>The mini-game wants sixty frames a second, in the air as on the ground.</summary>
internal static class CyclingFigures
{
    private const float Bound = 1000 / 60f;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = Look.Content });
        Run.Log.Printer = static _ => { };
        Look.Open(run, "CyclingGame");
        foreach (var figure in Figure.TenSeconds("A frame of the mini-game", run, Bound))
            yield return figure;
        if (Cyclings.Game.Ride.Phase != EGamePhase.InGame)
            throw new InvalidOperationException("She has fallen on the way");
    }
}
