using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>How an element of a drawing is to be drawn. Attributes hold for all that stands inside their element.</summary>
internal sealed class Style(XElement element)
{
    public XElement Element => element;

    public string this[string name] =>
        element.AncestorsAndSelf().Select(one => one.Attribute(name)?.Value).FirstOrDefault(value => value != null) ?? "";

    public bool Has(string name) => this[name] != "";

    public float Number(string name, float otherwise = 0) => Has(name) ? float.Parse(this[name]) : otherwise;

    public float[] Numbers(string name) => Split(this[name]);

    public SKPoint Point(string name, SKPoint otherwise = default) => Points(name) is [var point, ..] ? point : otherwise;

    public SKPoint[] Points(string name) => Pairs(Numbers(name));

    /// <summary>The attribute of the element itself: what its siblings may not inherit.</summary>
    public string Own(string name) => element.Attribute(name)?.Value ?? "";

    public static float[] Split(string text) =>
        [.. text.Split([' ', ',', '\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries).Select(float.Parse)];

    public static SKPoint[] Pairs(float[] numbers) => [.. numbers.Chunk(2).Select(pair => new SKPoint(pair[0], pair[1]))];

    /// <summary>Depth of a point, so that turning the head or the body moves near things more than far ones.</summary>
    public float Depth(SKPoint point)
    {
        var text = this["z"];
        var head = this["on"] is "head" or "eye" or "";
        var (rx, ry, thick) = head ? (165f, 200f, 112f) : (175f, 900f, 70f);
        var dome = MathF.Sqrt(MathF.Max(0, 1 - point.X * point.X / rx / rx - (point.Y + 20) * (point.Y + 20) / ry / ry));
        if (text.StartsWith("dome"))
            return dome * thick + (text.Length > 4 ? float.Parse(text[4..]) : 0);
        if (text == "hang")
            return MathF.Abs(point.X);
        if (text.StartsWith("back"))
            return -dome * thick * 0.3f - (text.Length > 4 ? float.Parse(text[4..]) : 10);
        return text == "" ? 0 : float.Parse(text);
    }
}
