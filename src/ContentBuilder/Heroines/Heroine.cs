using System.Xml;
using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>What all heroines share: parts to wear, motions and expressions.</summary>
internal sealed class Studio(string folder)
{
    private readonly Dictionary<string, XElement> parts = Directory.GetFiles(Path.Combine(folder, "Parts"), "*.xml")
        .SelectMany(file => XElement.Load(file).Elements("part")).ToDictionary(part => part.Attribute("name")!.Value);

    private readonly XElement[] shared = [.. Directory.GetFiles(Path.Combine(folder, "Parts"), "*.xml").SelectMany(file => XElement.Load(file).Elements("costume"))];

    private readonly XElement motions = XElement.Load(Path.Combine(folder, "Motions.xml"));

    private readonly XElement moods = XElement.Load(Path.Combine(folder, "Moods.xml"));

    public CharacterClip?[] Expressions { get; } = MotionReader.Expressions(XElement.Load(Path.Combine(folder, "Expressions.xml")));

    /// <summary>All can do the same, but each stands in her own way when nothing is the matter.</summary>
    public CharacterMotion?[] Motions(XElement heroine)
    {
        var all = new XElement(motions);
        if (heroine.Element("rest") is { } rest)
        {
            var first = all.Elements().First();
            first.ReplaceAll(first.Attribute("id"), first.Attribute("name"), rest.Attributes(), rest.Elements());
        }
        return new MotionReader((string?)heroine.Attribute("hand") == "left", heroine.Element("stance") ?? new XElement("stance")).Motions(all);
    }

    /// <summary>The moods that all heroines share, and those of this one: pairs of a motion and an expression.</summary>
    public CharacterMood[] Moods(XElement heroine) =>
    [
        .. moods.Elements().Select(static mood => new CharacterMood((string)mood.Attribute("name")!, (int)mood.Attribute("motion")!, (int)mood.Attribute("expression")!)),
        .. ((string?)heroine.Attribute("own") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair.Split(','))
            .Select(static (pair, i) => new CharacterMood($"Unique{(char)('A' + i)}", int.Parse(pair[0]), int.Parse(pair[1]))),
    ];

    /// <summary>Her own costumes, and those that are cut for her unit or for everybody.</summary>
    public XElement[] Costumes(XElement heroine) =>
        [.. heroine.Elements("costume"), .. shared.Where(costume => heroine.Attribute("unit")?.Value is { } unit && (costume.Attribute("unit")?.Value ?? unit) == unit)];

    public XElement Part(string name) => parts.GetValueOrDefault(name) ?? throw new FormatException($"no part '{name}'");

    /// <summary>All words for which a face is drawn in another way than the common one.</summary>
    public IReadOnlySet<string> Looks => field ??= Part("face").Descendants().Attributes().Select(static data => data.Name.LocalName)
        .Where(static name => name.StartsWith("d.")).Select(static name => name[2..]).ToHashSet();

    public Heroine[] Heroines() =>
        [.. Directory.GetFiles(folder, "*.xml").Select(static file => XElement.Load(file, LoadOptions.SetLineInfo)).Where(source => source.Name == "heroine")
            .Select(source => new Heroine(source, this)).OrderBy(heroine => heroine.Id)];
}

/// <summary>One heroine's description, and the figures that come out of it.</summary>
internal sealed class Heroine(XElement source, Studio studio)
{
    /// <summary>Parts that are drawn for the front, with the one that lies on her back in their place, if any.</summary>
    private static readonly Dictionary<string, string> BackParts = new()
    {
        ["bow"] = "", ["tie"] = "", ["string"] = "", ["scarf"] = "", ["choker"] = "", ["apron"] = "", ["stole"] = "", ["sash"] = "",
        ["obi"] = "knot", ["capelet"] = "cape", ["fur"] = "fur", ["waistjacket"] = "hungjacket",
    };

    public int Id => (int)source.Attribute("id")!;

    private readonly XElement[] costumes = studio.Costumes(source);

    private readonly string[] looks = ((string?)source.Attribute("looks") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Words for her looks that no face knows: with them she would look like the common one.</summary>
    public IEnumerable<Mistake> UnknownLooks() => looks.Where(look => !studio.Looks.Contains(look))
        .Select(look => new Mistake($"content/Heroines/{Id:D3}.xml", ((IXmlLineInfo)source.Attribute("looks")!).LineNumber, $"no face has the look '{look}'"));

    public int[] Costumes => Array.ConvertAll(costumes, static costume => (int)costume.Attribute("id")!);

    /// <summary>
    /// The figure in one of her costumes. From behind, her left is still on the viewer's right: whoever shows her so mirrors her.
    /// </summary>
    /// <param name="extras">Parts that she has besides, drawn last.</param>
    public CharacterModel Build(int costume, bool isFromBehind = false, params string[] extras)
    {
        var clothes = costumes.First(one => (int)one.Attribute("id")! == costume);
        var worn = clothes.Attribute("wear")!.Value.Split(' ');
        var palette = new Palette { ["white"] = Color.White, ["navy"] = Parse("#3E4560"), ["lash"] = Color.Lerp(Parse("#3A2230"), Parse(source.Attribute("hair")!.Value), 0.16f) };
        palette["obi"] = palette.Find((string?)source.Attribute("obi") ?? (string)source.Attribute("accent")! + "+1");
        foreach (var name in (string[])["skin", "hair", "eyes", "colour", "accent", "a", "b", "c"])
        {
            if ((clothes.Attribute(name) ?? source.Attribute(name)) is { } colour)
                palette[name] = palette.Find(colour.Value);
        }
        var isTucked = worn.Contains("overalls")
            || !worn.Any(static part => part is "blazer" or "buttoned" or "cardigan" or "vest" or "hoodie" or "bomber" or "sweater");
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
            Looks = [.. looks, $"unit{Number("unit", 0)}", isTucked ? "tucked" : "", .. worn],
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

    private static Color Parse(string text) => Color.TryParse(text, out var color) ? color : throw new FormatException($"no colour '{text}'");
}
