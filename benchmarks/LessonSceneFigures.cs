/*
 * Opens two lesson looks in turn, each in a run of its own, and times ten seconds of frames of
 * each. Opening and measuring are kept apart, so that waiting for content is not counted.
 */
using Engine;
using Looks;
using R3;

namespace Benchmarks;

/// <summary>Lessons as they are watched.</summary>
internal static class LessonSceneFigures
{
    private const float Bound = 16;

    public static IEnumerable<Figure> Measure()
    {
        foreach (var (look, name) in ((string, string)[])[("LessonAction", "a run in a training"), ("LessonAction/Fever", "a fever")])
        {
            // Large pictures are decoded beside the frames, as in a player's run.
            using var run = new Run(new RunOptions { Stepped = false, ContentFolder = Look.Content });
            Run.Log.Printer = static _ => { };
            // Frames run faster than real work beside them, so each one sleeps while errands are
            // pending. The subscription ends with Look.Open, before the first timed frame.
            using (Observable.EveryUpdate(run.EndOfFrame).Where(static _ => Run.Errands.Count > 0).Subscribe(static _ => Thread.Sleep(10)))
                Look.Open(run, look);
            foreach (var figure in Figure.TenSeconds($"A frame of {name}", run, Bound))
                yield return figure;
        }
    }
}
