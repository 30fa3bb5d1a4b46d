using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Heroines;

/// <summary>What all heroines share: parts to wear, motions and expressions.</summary>
internal sealed class Studio
{
    private readonly string folder;
    private readonly Dictionary<string, XElement> parts;
    private readonly XElement[] shared;
    private readonly XElement motions, moods;

    public Studio(string folder)
    {
        this.folder = folder;
        XElement Load(string file) => XElement.Load(Path.Combine(folder, file));
        var wardrobe = Directory.GetFiles(Path.Combine(folder, "Parts"), "*.xml").Select(XElement.Load).ToList();
        parts = wardrobe.Elements("part").ToDictionary(static part => part.Attribute("name")!.Value);
        shared = [.. wardrobe.Elements("costume")];
        (motions, moods) = (Load("Motions.xml"), Load("Moods.xml"));
        Expressions = MotionReader.Expressions(Load("Expressions.xml"));
        Looks = Part("face").Descendants().Attributes().Select(static data => data.Name.LocalName)
            .Where(static name => name.StartsWith("d.")).Select(static name => name[2..]).ToHashSet();
    }

    public CharacterClip?[] Expressions { get; }

    /// <summary>All words for which a face is drawn in another way than the common one.</summary>
    public IReadOnlySet<string> Looks { get; }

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
    public CharacterMood[] Moods(XElement heroine)
    {
        static CharacterMood Shared(XElement mood) => new((string)mood.Attribute("name")!, (int)mood.Attribute("motion")!, (int)mood.Attribute("expression")!);
        var own = ((string?)heroine.Attribute("own") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair.Split(','));
        return
        [
            .. moods.Elements().Select(Shared),
            .. own.Select(static (pair, i) => new CharacterMood($"Unique{(char)('A' + i)}", int.Parse(pair[0]), int.Parse(pair[1]))),
        ];
    }

    /// <summary>Her own costumes, and those that are cut for her unit or for everybody who is in one.</summary>
    public XElement[] Costumes(XElement heroine)
    {
        var unit = heroine.Attribute("unit")?.Value;
        bool Fits(XElement costume) => unit is not null && (costume.Attribute("unit")?.Value ?? unit) == unit;
        return [.. heroine.Elements("costume"), .. shared.Where(Fits)];
    }

    public XElement Part(string name) => parts.GetValueOrDefault(name) ?? throw new FormatException($"no part '{name}'");

    public Heroine[] Heroines()
    {
        var files = Directory.GetFiles(folder, "*.xml").Select(static file => XElement.Load(file, LoadOptions.SetLineInfo));
        return [.. files.Where(static file => file.Name == "heroine").Select(source => new Heroine(source, this)).OrderBy(static heroine => heroine.Id)];
    }
}
