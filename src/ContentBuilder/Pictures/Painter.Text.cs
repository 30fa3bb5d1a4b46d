using System.Globalization;
using SkiaSharp;

namespace ContentBuilder.Pictures;

internal sealed partial class Painter
{
    /// <summary>Letters as outlines, line by line, around their place unless they are aligned to one side.</summary>
    private static SKPath Text(Element element)
    {
        var typeface = Typeface.Of((int)element.Number("weight", 700));
        using var font = new SKFont(typeface, element.Number("size", 20)) { Subpixel = true, Hinting = SKFontHinting.None };
        using var path = new SKPathBuilder();
        var row = 0f;
        foreach (var text in element.Text.Split("\\n"))
        {
            using var line = Line(text.Trim(), font, element, out var length);
            var start = element["align"] switch { "left" => 0, "right" => -length, _ => -length / 2 };
            line.Transform(element.Has("upright") ? SKMatrix.CreateTranslation(-row, start) : SKMatrix.CreateTranslation(start, row));
            path.AddPath(line);
            row += font.Size * element.Number("leading", 1.25f);
        }
        var whole = path.Detach();
        // Too long a text becomes narrower, not smaller.
        if (element.Number("fit") is > 0 and var room && whole.Bounds.Width > room)
            whole.Transform(SKMatrix.CreateScale(room / whole.Bounds.Width, 1));
        return whole;
    }

    /// <summary>One line to the right, or upright and downwards. Letters that dance lean and hop in turn.</summary>
    private static SKPath Line(string text, SKFont font, Element element, out float length)
    {
        var (isUpright, dance, middle) = (element.Has("upright"), element.Number("dance"), (font.Metrics.Ascent + font.Metrics.Descent) / 2);
        using var line = new SKPathBuilder();
        length = -element.Number("spread");
        var letters = StringInfo.GetTextElementEnumerator(text);
        for (var count = 0; letters.MoveNext(); count++)
        {
            length += element.Number("spread");
            var letter = Known(letters.GetTextElement(), font);
            var (width, lean) = (font.MeasureText(letter), count % 2 == 0 ? -dance : dance);
            using var glyph = font.GetTextPath(letter);
            glyph.Transform(SKMatrix.CreateTranslation(-width / 2, -middle)
                .PostConcat(SKMatrix.CreateRotationDegrees(isUpright && letter is "ー" or "〜" ? 90 : lean))
                .PostConcat(isUpright ? SKMatrix.CreateTranslation(0, length + font.Size / 2) : SKMatrix.CreateTranslation(length + width / 2, lean * 0.35f)));
            line.AddPath(glyph);
            length += isUpright ? font.Size : width;
        }
        return line.Detach();
    }

    /// <summary>Some wide signs are missing in the font, but never their narrow forms.</summary>
    private static string Known(string letter, SKFont font) =>
        letter[0] is > '\uFF00' and < '\uFF5F' && font.GetGlyph(letter[0]) == 0 ? $"{(char)(letter[0] - 0xFEE0)}" : letter;
}
