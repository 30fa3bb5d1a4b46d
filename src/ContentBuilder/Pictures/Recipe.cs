using System.Security.Cryptography;
using System.Text;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>A picture that is to be drawn: its name, and its drawing with all parts and values put in.</summary>
internal sealed record Recipe(string Path, Markup Drawing)
{
    /// <summary>In design pixels.</summary>
    public SKSize Size => new Element(Drawing, null).Pair("size") is { X: > 0, Y: > 0 } size ? new(size.X, size.Y) : throw new Element(Drawing, null).Wrong("needs a size");

    /// <summary>Pixels for each design pixel.</summary>
    public float Density => new Element(Drawing, null).Number("density", 1.5f);

    /// <summary>Changes with everything that this picture is drawn from, and with nothing else.</summary>
    public string Stamp(Cast cast)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Source.Builder);
        Add(Drawing);
        return Convert.ToHexString(hash.GetHashAndReset())[..32];

        void Add(Markup element)
        {
            Text(element.Tag);
            foreach (var (name, value) in element.Attributes)
            {
                Text(name);
                Text(value);
            }
            Text(element.Text);
            if (element.Tag == "heroine")
                hash.AppendData(cast.Stamp(element["id"] ?? ""));
            foreach (var child in element.Children)
                Add(child);
            hash.AppendData([1]);
        }
        void Text(string text)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(text));
            hash.AppendData([0]);
        }
    }
}
