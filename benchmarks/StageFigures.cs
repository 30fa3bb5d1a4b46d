/*
 * Puts five dancing figures on a stage with a plain wall behind them and times a frame twice,
 * first only moved and then also drawn into a window. The difference between the two is roughly
 * what drawing costs. Skeletons and motions are built from the content sources.
 */
using ContentBuilder.Heroines;
using Engine;

namespace Benchmarks;

/// <summary>A lesson's students on their stage: five little figures that dance, run and sing.</summary>
internal static class StageFigures
{
    private static readonly string[] Motions = ["02_023_dance", "01_004_run", "02_019_sing", "01_011_happy", "02_003_walk"];

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run();
        new SceneObject(Cameras.UI).Add<Camera>();
        var file = "content/Spine/Motions.xml";
        Run.Assets.Add("Motions", Markup.Read(File.ReadAllText(file), file));
        var stage = new SceneObject("Stage").Add<Canvas>().Object;
        var wall = new SceneObject("Wall") { Parent = stage }.Add<Image>();
        (wall.Place.Size, wall.Color) = (Screen.Design, new Color(0.8f, 0.9f, 0.9f));
        var heroines = new Studio("content/Heroines").Heroines();
        // Motion and heroine share the index, so the studio has to give at least five heroines.
        for (var i = 0; i < Motions.Length; i++)
        {
            // The namespace is needed, as Figure alone means the benchmark's result here.
            var student = new SceneObject("Student").Add<Engine.Figure>();
            (student.Canvas.Space, student.Canvas.Order) = (CanvasSpace.World, 1 + i);
            // 240 apart around the middle: -480, -240, 0, 240, 480.
            student.Place.Position = new(i * 240 - 480, -200, 0);
            student.Skeleton = new Figurine(heroines[i], 1).Build();
            student.Motions = Run.Assets.Find<SkeletonMotions>("Motions");
            student.Play(Motions[i], loop: true);
        }
        yield return Figure.Lasting("Five little figures moving, not drawn", () => run.Frames(1), 1);
        // Made only after the first figure has been taken, which is to hold no drawing.
        using var window = Run.Drawing.NewFrame(Run.Drawing.NewSurface((int)Screen.Design.X, (int)Screen.Design.Y));
        yield return Figure.Lasting("A window with the five of them, 1334 x 750", () =>
        {
            run.Frames(1);
            window.Draw(null);
        }, 8);
    }
}
