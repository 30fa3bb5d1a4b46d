using System.Xml;
using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>One heroine's description, and the figures that come out of it.</summary>
internal sealed class Heroine(XElement source, Studio studio)
{
    /// <summary>Parts that are drawn for the front, with the one that lies on her back in their place, if any.</summary>
    private static readonly Dictionary<string, string> BackParts = new()
    {
        ["bow"] = "", ["tie"] = "", ["string"] = "", ["scarf"] = "", ["choker"] = "", ["apron"] = "", ["stole"] = "", ["sash"] = "",
        ["obi"] = "knot", ["capelet"] = "cape", ["fur"] = "fur", ["waistjacket"] = "hungjacket",
    };

    private readonly XElement[] costumes = studio.Costumes(source);
    private readonly string[] looks = Words(source.Attribute("looks"));

    public int Id => (int)source.Attribute("id")!;

    public int[] Costumes => Array.ConvertAll(costumes, static costume => (int)costume.Attribute("id")!);

    /// <summary>Words for her looks that no face knows: with them she would look like the common one.</summary>
    public IEnumerable<Mistake> UnknownLooks()
    {
        var (file, line) = ($"content/Heroines/{Id:D3}.xml", (source.Attribute("looks") as IXmlLineInfo)?.LineNumber ?? 1);
        return looks.Where(look => !studio.Looks.Contains(look)).Select(look => new Mistake(file, line, $"no face has the look '{look}'"));
    }

    /// <summary>
    /// The figure in one of her costumes. From behind, her left is still on the viewer's right: whoever shows her so mirrors her.
    /// </summary>
    /// <param name="extras">Parts that she has besides, drawn last.</param>
    public CharacterModel Build(int costume, bool isFromBehind = false, params string[] extras)
    {
        var clothes = costumes.First(one => (int)one.Attribute("id")! == costume);
        var worn = Words(clothes.Attribute("wear"));
        var isTucked = worn.Contains("overalls")
            || !worn.Any(static part => part is "blazer" or "buttoned" or "cardigan" or "vest" or "hoodie" or "bomber" or "sweater");
        var palette = Colours(clothes);
        palette["back"] = isTucked && worn.Any(static part => part is "sailor" or "shirt" or "camisole") ? Color.White : palette.Find("a");
        var hair = new XElement(source.Element("hair")!);
        if (clothes.Attribute("without")?.Value is { } missing)
            hair.Elements().Where(part => part.Attribute("name")?.Value == missing).Remove();
        var sketch = new Sketch(palette);
        var artist = new Artist(sketch, studio.Part)
        {
            Eyes = (Number("eyeTilt", 0), Number("eyeWidth", 1), Number("eyeHeight", 1)),
            Mouth = (Number("mouthTilt", 0), Number("mouthWidth", 1), Number("mouthHeight", 1)),
            Pattern = (string?)clothes.Attribute("print") ?? (string?)source.Attribute("print") ?? "dots",
            Looks = [.. looks, $"unit{Number("unit", 0)}", .. worn, isTucked ? "tucked" : "loose"],
        };
        artist.Wear("body");
        if (isFromBehind)
        {
            artist.Wear([.. worn.Where(static part => !BackParts.ContainsKey(part)), "hands", "back"]);
            artist.Wear([.. worn.Select(static part => BackParts.GetValueOrDefault(part, "")).Where(static part => part != "")]);
            artist.Draw(FromBehind(hair));
            artist.Wear(extras);
        }
        else
        {
            artist.Wear([.. worn, "hands", "face"]);
            artist.Draw(hair);
            artist.Wear(["brows", "marks", .. extras]);
        }
        var height = 1 + 0.005f * (Number("height", 158) - 158);
        return sketch.Finish(new SKSize(height, height), studio.Motions(source), studio.Expressions, studio.Moods(source));
    }

    /// <summary>Her own colours, and over them those of her clothes.</summary>
    private Palette Colours(XElement clothes)
    {
        var palette = new Palette { ["white"] = Color.White, ["navy"] = Parse("#3E4560") };
        palette["lash"] = Color.Lerp(Parse("#3A2230"), Parse((string)source.Attribute("hair")!), 0.16f);
        palette["obi"] = palette.Find((string?)source.Attribute("obi") ?? (string)source.Attribute("accent")! + "+1");
        foreach (var name in (string[])["skin", "hair", "eyes", "colour", "accent", "a", "b", "c"])
            if ((clothes.Attribute(name) ?? source.Attribute(name)) is { } colour)
                palette[name] = palette.Find(colour.Value);
        return palette;
    }

    /// <summary>The hair from behind: what hung behind her hangs before us now; the fringe and the face are gone.</summary>
    private static XElement FromBehind(XElement hair)
    {
        var behind = new XElement(hair);
        foreach (var element in behind.Elements().ToList())
        {
            if (((string?)element.Attribute("z"))?.StartsWith("dome") == true && element.Attribute("around") is null)
                element.Remove();
            else if ((string?)element.Attribute("in") == "behind")
                element.SetAttributeValue("in", "over");
        }
        return behind;
    }

    private float Number(string name, float otherwise) => (float?)source.Attribute(name) ?? otherwise;

    private static string[] Words(XAttribute? list) => ((string?)list ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static Color Parse(string text) => Color.TryParse(text, out var color) ? color : throw new FormatException($"no colour '{text}'");
}
