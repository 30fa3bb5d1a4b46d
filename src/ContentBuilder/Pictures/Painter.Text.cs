using System.Collections.Concurrent;
using System.Globalization;
using SkiaSharp;

namespace ContentBuilder.Pictures;

internal sealed partial class Painter
{
    private static readonly ConcurrentDictionary<int, SKTypeface> Faces = new();

    /// <summary>Letters as outlines, around their place unless <c>align</c> says otherwise.</summary>
    private static SKPath Text(Element element)
    {
        var face = Faces.GetOrAdd((int)element.Number("weight", 700), static weight =>
            SKTypeface.FromFamilyName("M PLUS 1", weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright));
        using var font = new SKFont(face, element.Number("size", 20)) { Subpixel = true, Hinting = SKFontHinting.None };
        var (spread, dance, isUpright) = (element.Number("spread"), element.Number("dance"), element["upright"] is not null);
        var middle = (font.Metrics.Ascent + font.Metrics.Descent) / 2;
        using var path = new SKPathBuilder();
        float at = 0, row = 0;
        var lines = element.Text.Split("\\n");
        foreach (var line in lines)
        {
            var letters = StringInfo.GetTextElementEnumerator(line.Trim());
            var count = 0;
            var start = path.Snapshot().PointCount;
            using var written = new SKPathBuilder();
            at = 0;
            while (letters.MoveNext())
            {
                var letter = Known(letters.GetTextElement(), font);
                var width = isUpright ? font.Size : font.MeasureText(letter);
                using var glyph = font.GetTextPath(letter);
                // Letters that dance lean and hop in turn.
                var lean = dance == 0 ? 0 : dance * (count % 2 == 0 ? -1 : 1);
                var own = font.MeasureText(letter);
                var place = SKMatrix.CreateTranslation(-own / 2, -middle);
                place = place.PostConcat(SKMatrix.CreateRotationDegrees(isUpright && letter is "ー" or "〜" or "…" or "（" or "）" && isUpright ? 90 : lean));
                place = place.PostConcat(isUpright ? SKMatrix.CreateTranslation(0, at + font.Size / 2) : SKMatrix.CreateTranslation(at + width / 2, lean * 0.35f));
                glyph.Transform(place);
                written.AddPath(glyph);
                at += width + spread;
                count++;
            }
            at -= spread;
            using var whole = written.Detach();
            var shift = element["align"] switch { "left" => 0, "right" => -at, _ => -at / 2 };
            whole.Transform(isUpright ? SKMatrix.CreateTranslation(-row * font.Size * 1.3f, shift) : SKMatrix.CreateTranslation(shift, row * font.Size * element.Number("leading", 1.25f)));
            path.AddPath(whole);
            row++;
        }
        var text = path.Detach();
        // Too long a text becomes narrower, not smaller.
        if (element.Number("fit") is > 0 and var room && text.Bounds.Width > room)
            text.Transform(SKMatrix.CreateScale(room / text.Bounds.Width, 1));
        return text;
    }

    /// <summary>Some wide signs are missing in the font, but never their narrow forms.</summary>
    private static string Known(string letter, SKFont font) =>
        letter[0] is > '\uFF00' and < '\uFF5F' && font.GetGlyph(letter[0]) == 0 ? $"{(char)(letter[0] - 0xFEE0)}" : letter;
}
