/*
 * Fills a scroll list with rows made from one template and then scrolls it from top to bottom,
 * reporting the longest single frame of each stage. Both stages go through Worst, which advances
 * the run and draws the picture for as long as its condition holds.
 */
using System.Diagnostics;
using System.Numerics;
using BRIO;
using Engine;

namespace Benchmarks;

/// <summary>A list as long as the longest of the game, drawn.</summary>
internal static class ListFigures
{
    private const int Rows = 1000;
    private const double FrameTime = 33;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run(new RunOptions { ContentFolder = "build/content" });
        using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(1334, 750));
        Run.Bundles.OpenNow("Gallery/Letter");
        var canvas = new SceneObject("Canvas").Add<Canvas>().Object;
        var scroll = new SceneObject("List") { Parent = canvas }.Add<ScrollView>();
        scroll.Place.Size = new Vector2(440, 600);
        var template = Run.Assets.Find<Template>("Gallery/Letter")!.Make<SampleCard>();
        // The template only serves to be copied and must not show up as a row itself.
        template.Object.Active = false;

        var list = new ScrollAssistant<SampleCard>();
        list.Init(scroll, template, bIsCheck: true, isStopTutorial: false, needPositionResetWhenClear: true);
        Load(10);
        // The result is dropped: ten rows run the code once, so that its first-time costs stay out
        // of the figures.
        Worst("The first rows", () => list.IsLoading);
        Load(Rows);
        yield return Worst($"Making {Rows:#,0} rows, the longest frame", () => list.IsLoading);

        var moved = 0;
        // The position goes from 1 down to 1 - 599 / 600 in 600 timed frames. The 601st question
        // sets it to 0 and ends the loop without a frame.
        yield return Worst("Scrolling through them, the longest frame", () =>
        {
            scroll.VerticalPosition = 1 - moved / 600f;
            return ++moved <= 600;
        });

        void Load(int count) => list.Load(count, static (item, index) => item.Show(index % 16 + 1, $"{index}", "LPが満タンです！わたしも満タンです！"));

        // The condition is asked before the clock starts, so its own work is not timed, only the
        // frame that follows. If it fails at once, the answer is 0.
        Figure Worst(string name, Func<bool> goesOn)
        {
            var worst = 0.0;
            while (goesOn())
            {
                var start = Stopwatch.GetTimestamp();
                run.Frames(1);
                frame.Draw(null);
                worst = Math.Max(worst, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            return new Figure(name, worst, null, FrameTime, "ms");
        }
    }
}
