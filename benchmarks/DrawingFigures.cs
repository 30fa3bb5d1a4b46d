/*
 * Compares the engine's drawing of a full screen with the same scene in BareScreen, first
 * unchanged and then with texts and places changing on both sides. After that it measures what a
 * step without changes allocates, and how long a crowd of world canvases takes when places and
 * orders change before each frame.
 */
using System.Numerics;
using Engine;

namespace Benchmarks;

internal static class DrawingFigures
{
    public static IEnumerable<Figure> Measure()
    {
        using var screen = new FullScreen();
        var bare = new BareScreen();
        screen.Step();
        yield return Figure.Against("A full screen drawn again", screen.DrawAgain, bare.DrawAgain, 1.3);
        yield return Figure.Against("The same with 20 texts and 20 places changing", () =>
        {
            screen.Change();
            screen.Step();
        }, () =>
        {
            bare.Change();
            bare.DrawAgain();
        }, 1.6);
        yield return Figure.Allocating("What a quiet frame of it allocates", screen.Step);
        yield return Crowd();
    }

    /// <summary>As in the housing, where the order follows the height in the picture.</summary>
    private static Figure Crowd()
    {
        const int count = 300;
        using var run = new Run();
        var pieces = new Canvas[count];
        for (var i = 0; i < count; i++)
        {
            pieces[i] = new SceneObject("Piece").Add<Canvas>();
            pieces[i].Space = CanvasSpace.World;
            pieces[i].Object.Add<Image>();
        }
        var time = 0;
        return Figure.Lasting($"{count} pieces in the world with new places and orders", () =>
        {
            time++;
            for (var i = 0; i < count; i++)
            {
                var height = MathF.Sin(i + time * 0.05f) * 300;
                pieces[i].Place.Offset = new Vector2(i, height);
                // Each piece stays within its own thousand, as heights from -300 to 300 leave 200
                // to 800 for the last part. Piece 25 at height 120 gets 1 × 1000 + 500 - 120 =
                // 1380, so a greater height means a lower order.
                pieces[i].Order = i % 24 * 1000 + 500 - (int)height;
            }
            run.Frames(1);
            Run.Drawing.Plan([], null, null);
        }, 0.5);
    }
}
