using Engine;

namespace ContentBuilder.Heroines;

/// <summary>
/// The colours of one heroine by name. A name with steps behind it, such as <c>hair-2</c> or <c>skin+1</c>, is a darker or
/// lighter tone of it: shadows turn warm on skin and cool elsewhere.
/// </summary>
internal sealed class Palette
{
    private readonly Dictionary<string, Color> colors = [];

    public Color this[string name]
    {
        set => colors[name] = value;
    }

    /// <summary>Reads <c>name</c>, <c>name-2</c>, <c>name+1</c> or <c>#RRGGBB</c> or <c>#RRGGBBAA</c>, each with <c>@0.5</c> for its opacity.</summary>
    public uint Read(string text)
    {
        var skia = Find(text).ToSkia();
        return (uint)(skia.Alpha << 24 | skia.Red << 16 | skia.Green << 8 | skia.Blue);
    }

    public Color Find(string text)
    {
        var alpha = 1f;
        if (text.Split('@') is [var opaque, var opacity])
            (text, alpha) = (opaque, float.Parse(opacity));
        var sign = text.IndexOfAny(['+', '-']);
        var name = sign < 0 ? text : text[..sign];
        var steps = sign < 0 ? 0 : float.Parse(text[sign..]);
        if (!colors.TryGetValue(name, out var color) && !Color.TryParse(name, out color))
            throw new FormatException($"no colour '{name}'");
        return Shade(color, steps, name) with { A = color.A * alpha };
    }

    private static Color Shade(Color color, float steps, string name)
    {
        if (steps > 0)
            return Color.Lerp(color, new Color(1, 0.985f, 0.96f), 1 - MathF.Pow(0.78f, steps));
        // The paler a cloth, the bluer its shade: violet would make it dirty.
        var pale = name == "skin" ? 0 : Math.Clamp((MathF.Min(color.R, MathF.Min(color.G, color.B)) - 0.65f) / 0.3f, 0, 1);
        var (r, g, b) = name == "skin" ? (0.965f, 0.865f, 0.86f) : (0.86f + 0.01f * pale, 0.80f + 0.10f * pale, 0.87f + 0.08f * pale);
        return new Color(color.R * MathF.Pow(r, -steps), color.G * MathF.Pow(g, -steps), color.B * MathF.Pow(b, -steps));
    }
}
