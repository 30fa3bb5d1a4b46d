using System.Globalization;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>An element of a drawing. What it says about colours and lines holds for all that stands inside it.</summary>
internal sealed class Element(Markup markup, Element? around)
{
    private static readonly HashSet<string> Handed = ["fill", "way", "stops", "line", "width", "cap", "tint", "haze", "weight"];

    public string Tag => markup.Tag;
    public string Text => markup.Text;
    public IEnumerable<Element> Children => markup.Children.Select(child => new Element(child, this));

    public string? this[string name] => markup[name] ?? (Handed.Contains(name) ? around?[name] : null);

    public bool Has(string name) => this[name] is { } value && value != "none";

    public float Number(string name, float otherwise = 0) => this[name] is { } text ? Parse(text) : otherwise;

    public float[] Numbers(string name) => Split(this[name] ?? "");

    /// <summary>Two numbers, or one that counts for both.</summary>
    public SKPoint Pair(string name, SKPoint otherwise = default) =>
        Numbers(name) switch { [var x, var y, ..] => new(x, y), [var both] => new(both, both), _ => otherwise };

    public Exception Wrong(string text) => new MarkupException([new Mistake(markup.File, markup.Line, text)]);

    public static float[] Split(string text) =>
        [.. text.Split([' ', ',', '\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries).Select(Parse)];

    /// <summary>The numbers, or null for another text.</summary>
    public static float[]? TrySplit(string text) => text.Any(char.IsLetter) ? null : Split(text);

    private static float Parse(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
