using Engine;
using Looks;

namespace Benchmarks;

/// <summary>Lessons as they are watched.</summary>
internal static class LessonSceneFigures
{
    private const float Bound = 16;

    public static IEnumerable<Figure> Measure()
    {
        foreach (var (look, name) in ((string, string)[])[("LessonAction", "a run in a training"), ("LessonAction/Fever", "a fever")])
        {
            using var run = new Run(new RunOptions { ContentFolder = Look.Content });
            Run.Log.Printer = static _ => { };
            Look.Open(run, look);
            foreach (var figure in Figure.TenSeconds($"A frame of {name}", run, Bound))
                yield return figure;
        }
    }
}
