/*
 * Reads the page of the terms of use once, then times only its layout at a width of 940, without
 * textures.
 */
using Engine;

namespace Benchmarks;

internal static class PageFigures
{
    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run();
        var page = PageReader.Read(File.ReadAllText("build/content/pages/policy/user.html"), CancellationToken.None).Result;
        yield return Figure.Lasting("The terms of use set in their lines", () => new PageLayout(page, 940, new Dictionary<string, Texture>()).Dispose(), 5);
    }
}
