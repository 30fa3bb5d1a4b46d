/*
 * Holds a colour as floats and converts it from text, and to text or Skia's bytes. Parsing reads
 * hex digits after a # and looks anything else up in a table of names. The range is enforced only
 * on the way out, in the rounding that ToHtml and ToSkia share.
 */
using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>A colour as four numbers from 0 to 1, not premultiplied.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Clear => default;

    private static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = White, ["black"] = Black, ["clear"] = Clear,
        ["red"] = new(1, 0, 0), ["green"] = new(0, 1, 0), ["blue"] = new(0, 0, 1),
        ["yellow"] = new(1, 0.92f, 0.016f), ["orange"] = new(1, 0.5f, 0),
        ["grey"] = new(0.5f, 0.5f, 0.5f), ["gray"] = new(0.5f, 0.5f, 0.5f),
    };

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// t is not clamped, so values outside 0 to 1 run past the ends.
    /// </summary>
    public static Color Lerp(Color from, Color to, float t) => new(
        from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t,
        from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);

    /// <summary>Reads <c>#RRGGBB</c>, <c>#RRGGBBAA</c> or a colour's name.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        text = text.Trim();
        // Looking up by span saves allocating a string, and needs a comparer that supports it, as
        // OrdinalIgnoreCase does.
        if (text.Length == 0 || text[0] != '#')
            return Names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out color);
        var digits = text[1..];
        if (digits.Length is not (6 or 8)
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return false;
        // Six digits gain an opaque alpha: FF8000 becomes FF8000FF, read as 1, 0.502, 0 and 1.
        if (digits.Length == 6)
            bits = bits << 8 | 0xFF;
        color = new Color((bits >> 24) / 255f, (bits >> 16 & 0xFF) / 255f, (bits >> 8 & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    /// <summary>The text form <c>#RRGGBB</c>, as the text markup reads it.</summary>
    public readonly string ToHtml() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    internal readonly SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    /// <summary>
    /// Clamping first keeps the cast in range: 1.2 gives 255, and 0.5 gives 127.5, rounded to 128.
    /// </summary>
    private static byte Byte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
