/*
 * Measures what frames cost when nothing is drawn, and whether memory grows as scenes come and go.
 * Measure is a lazy iterator: each figure is taken only when the caller asks for it, and each run
 * or screen is disposed before the next is made. Memory compares two readings from Use, which
 * opens, draws and closes the same scene repeatedly.
 */
using Engine;

namespace Benchmarks;

internal static class FrameFigures
{
    private const int Watched = 2000;

    public static IEnumerable<Figure> Measure()
    {
        using (var run = new Run())
        {
            var owner = new SceneObject("Owner").Add<Owner>();
            var values = new int[Watched];
            for (var i = 0; i < Watched; i++)
            {
                // A copy for each turn, since the lambdas would otherwise share i and read
                // values[2000], past the end.
                var index = i;
                owner.Watch(() => values[index], static _ => { });
            }
            yield return Figure.Lasting($"{Watched:#,0} watches in a frame", () => run.Frames(1), 0.1);
            yield return Figure.Allocating("What they allocate", () => run.Frames(1));
        }
        // One round is 1,000 frames, so the bound of 500 ms allows half a millisecond a frame.
        using (var screen = new FullScreen())
            yield return Figure.Lasting("1,000 frames of a full screen, not drawn", () => screen.StepUndrawn(1000), 500, rounds: 5);
        foreach (var figure in Memory())
            yield return figure;
    }

    /// <summary>The memory that is left after a full scene was opened, drawn and closed ten times more.</summary>
    private static IEnumerable<Figure> Memory()
    {
        using var run = new Run();
        Run.Assets.Add("Scenes/Full", Markup.Read($"""
            <scene>
              <canvas>{string.Concat(Enumerable.Range(0, 150).Select(static i => $"""
                <image size="80 80" offset="{i} {i}"/><label text="{i}" size="80 30"/>
                """))}</canvas>
            </scene>
            """, "Full.xml"));
        var template = Run.Assets.Find<Template>("Scenes/Full")!;
        // Three scenes first, so that what is loaded once and kept is already in the baseline. The
        // ten after them may then add 5 percent at most.
        var (heap, process) = Use(template, run, 3);
        var (heapAfter, processAfter) = Use(template, run, 10);
        yield return new Figure("The game's memory after ten scenes more", 100 * heapAfter / heap, 100, 105, "%");
        yield return new Figure("The process's memory after them", 100 * processAfter / process, 100, 105, "%");
    }

    private static (double Heap, double Process) Use(Template template, Run run, int times)
    {
        for (var i = 0; i < times; i++)
        {
            var scene = Run.Scenes.Open("Full", template, alone: true);
            run.Frames(2);
            Run.Drawing.Picture().Dispose();
            Run.Scenes.Close(scene);
            run.Frames(2);
        }
        // Twice, because objects with finalizers are only freed by a collection that follows their
        // finalization.
        for (var i = 0; i < 2; i++)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            GC.WaitForPendingFinalizers();
        }
        return (GC.GetTotalMemory(forceFullCollection: true), Environment.WorkingSet);
    }
}
