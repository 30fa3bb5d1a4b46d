using System.Security.Cryptography;
using System.Text;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>A picture that is to be drawn: its name and size, and what is in it, put together when it is asked for.</summary>
internal sealed class Recipe(Markup picture, Func<IReadOnlyList<Markup>> inside)
{
    private readonly Element head = new(picture, null);

    public string Path => head["path"] ?? throw head.Wrong("needs a path");

    /// <summary>Movies carry it themselves; the game has no use for it.</summary>
    public bool IsForMovies => Path.StartsWith("Film/", StringComparison.Ordinal);

    /// <summary>In design pixels.</summary>
    public SKSize Size => head.Pair("size") is { X: > 0, Y: > 0 } size ? new(size.X, size.Y) : throw head.Wrong("needs a size");

    /// <summary>Pixels for each design pixel.</summary>
    public float Density => head.Number("density", 1.5f);

    /// <summary>The edges that keep their size when the picture is stretched.</summary>
    public string Border => head["border"] ?? "0";

    /// <summary>Whether every pixel stays as it was drawn, as a mask needs it.</summary>
    public bool IsExact => head["exact"] == "true";

    /// <summary>The picture of which this one is a piece: from <c>at</c> on, made smaller or larger.</summary>
    public string? Whole => head["of"];
    public SKPoint From => head.Pair("at");
    public float Scale => head.Number("scale", 1);

    public Mistake Place => new(picture.File, picture.Line, "");

    public Markup Drawing() => picture.With(children: inside());

    /// <summary>Changes with everything that a drawing is made of, and with nothing else.</summary>
    public static string Stamp(Markup drawing, Cast cast, string whole = "")
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Source.Builder);
        Text(whole);
        Add(drawing);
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
