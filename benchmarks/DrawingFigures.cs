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
    }
}
