using System.Diagnostics;
using BRIO;
using Engine;
using Looks;

namespace Benchmarks;

/// <summary>The title, and the way from its start button to the home screen of a player who has everything on the device.</summary>
internal static class RoadFigures
{
    private const int Rounds = 5;
    private const double Frame = 1000 / 30.0;

    public static IEnumerable<Figure> Measure()
    {
        var device = Directory.CreateTempSubdirectory("brio-road-");
        try
        {
            using (var run = Start(device.FullName))
            {
                yield return Figure.Lasting("A frame of the title, with five heroines", () => Draw(run), 25, rounds: 60);
                Playing.Enter(run);
            }
            var times = new double[Rounds];
            for (var i = 0; i < Rounds; i++)
            {
                using var run = Start(device.FullName);
                new Hand(run).Tap("はじめる");
                while (!SequenceManager.Instance.IsScene(SceneType.Home) || !UIManager.Instance.IsTouchEnabled)
                    times[i] += Math.Max(Frame, Draw(run));
            }
            yield return new Figure("From the start button to the home screen", Figure.Middle(times), null, 1200, "ms");
        }
        finally
        {
            device.Delete(recursive: true);
        }
    }

    /// <summary>The game as if the program had just been opened, two seconds after its title has come.</summary>
    private static Run Start(string device)
    {
        var run = new Run(new RunOptions { ContentFolder = Look.Content, DataFolder = device });
        Run.Log.Printer = static _ => { };
        // Each run plays on a world of its own, which does not know the last one's player.
        Quill.Network.NetworkSaveData.Delete(0);
        Playing.Start(run, SceneType.Title);
        run.Frames(60);
        return run;
    }

    /// <summary>Answers how long it took.</summary>
    private static double Draw(Run run)
    {
        var clock = Stopwatch.StartNew();
        run.Frames(1);
        Run.Drawing.Picture().Dispose();
        return clock.Elapsed.TotalMilliseconds;
    }
}
