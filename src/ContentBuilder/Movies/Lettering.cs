using SkiaSharp;

namespace ContentBuilder.Movies;

/// <summary>Letters as outlines, so that a movie looks the same where their font is missing.</summary>
internal static class Lettering
{
    private const string Family = "M PLUS 1";

    /// <summary>Each letter with its place, the whole line around its middle.</summary>
    public static List<(float X, List<Contour> Lines)> Write(string text, float size, int weight, float spacing)
    {
        var style = new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        using var face = SKFontManager.Default.MatchFamily(Family, style) ?? throw new InvalidDataException($"the font {Family} is missing");
        using var font = new SKFont(face, size) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        var letters = new List<(float X, List<Contour> Lines)>();
        var pen = 0f;
        foreach (var rune in text.EnumerateRunes())
        {
            var glyph = font.GetGlyph(rune.Value);
            if (glyph == 0)
                throw new InvalidDataException($"the font {Family} has no '{rune}'");
            var width = font.MeasureText([glyph]);
            using (var path = font.GetGlyphPath(glyph))
            {
                path?.Transform(SKMatrix.CreateTranslation(-width / 2, size * 0.38f));
                letters.Add((pen + width / 2, path is null ? [] : Outline.Read(path)));
            }
            pen += width + spacing;
        }
        pen -= spacing;
        return letters.ConvertAll(letter => (letter.X - pen / 2, letter.Lines));
    }
}
