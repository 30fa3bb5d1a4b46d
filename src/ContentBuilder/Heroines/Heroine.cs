using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Heroines;

/// <summary>One heroine's description, and the figure that comes out of it.</summary>
internal sealed class Heroine(XElement source, string folder, IReadOnlyDictionary<string, XElement> parts)
{
    public int Id => (int)source.Attribute("id")!;

    public static Heroine[] LoadAll(string folder)
    {
        var parts = Directory.GetFiles(Path.Combine(folder, "Parts"), "*.xml")
            .SelectMany(file => XElement.Load(file).Elements("part")).ToDictionary(part => part.Attribute("name")!.Value);
        return [.. Directory.GetFiles(folder, "0*.xml").Order().Select(file => new Heroine(XElement.Load(file), folder, parts))];
    }

    public CharacterModel Build(int costume)
    {
        var clothes = source.Elements("costume").First(one => (int)one.Attribute("id")! == costume);
        var palette = new Palette { ["white"] = Color.White, ["lash"] = Color.Lerp(Parse("#3A2230"), Parse(source.Attribute("hair")!.Value), 0.16f) };
        foreach (var name in (string[])["skin", "hair", "eyes", "colour", "accent", "lash", "a", "b", "c"])
        {
            if ((clothes.Attribute(name) ?? source.Attribute(name)) is { } colour)
                palette[name] = Parse(colour.Value);
        }
        var sketch = new Sketch(palette);
        var artist = new Artist(sketch, name => parts.GetValueOrDefault(name) ?? throw new FormatException($"no part '{name}'"))
        {
            Eyes = (Number("eyeTilt", 0), Number("eyeWidth", 1), Number("eyeHeight", 1)),
        };
        artist.Wear("body", "arms");
        artist.Wear(clothes.Attribute("wear")!.Value.Split(' '));
        artist.Wear("hands", "face");
        artist.Draw(source.Element("hair")!);
        artist.Wear("brows");
        return sketch.Finish(1 + 0.005f * (Number("height", 158) - 158),
            new MotionReader((string?)source.Attribute("hand") == "left").Motions(XElement.Load(Path.Combine(folder, "Motions.xml"))),
            MotionReader.Expressions(XElement.Load(Path.Combine(folder, "Expressions.xml"))));
    }

    private float Number(string name, float otherwise) => (float?)source.Attribute(name) ?? otherwise;

    private static Color Parse(string text) => Color.TryParse(text, out var color) ? color : throw new FormatException($"no colour '{text}'");
}
