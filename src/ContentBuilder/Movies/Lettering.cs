/*
 * Turns a line of text into contours, one group for each letter, which can then be placed and
 * moved separately. Each outline lies around its own middle, and its X tells where that middle
 * belongs in the centred line.
 */
using ContentBuilder.Pictures;
using SkiaSharp;

namespace ContentBuilder.Movies;

/// <summary>Letters as outlines.</summary>
internal static class Lettering
{
    /// <summary>Each letter with its place, the whole line around its middle.</summary>
    public static List<(float X, List<Contour> Lines)> Write(string text, float size, int weight, float spacing)
    {
        using var font = new SKFont(Typeface.Of(weight), size) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        var letters = new List<(float X, List<Contour> Lines)>();
        var pen = 0f;
        foreach (var rune in text.EnumerateRunes())
        {
            var glyph = font.GetGlyph(rune.Value);
            if (glyph == 0)
                throw new InvalidDataException($"the font has no '{rune}'");
            var width = font.MeasureText([glyph]);
            using (var path = font.GetGlyphPath(glyph))
            {
                path?.Transform(SKMatrix.CreateTranslation(-width / 2, size * 0.38f));
                letters.Add((pen + width / 2, path is null ? [] : Outline.Read(path)));
            }
            pen += width + spacing;
        }
        // No gap follows the last letter. Two letters 10 wide with spacing 2 make a line of 22,
        // with middles at 5 and 17, which become -6 and 6.
        pen -= spacing;
        return letters.ConvertAll(letter => (letter.X - pen / 2, letter.Lines));
    }
}
