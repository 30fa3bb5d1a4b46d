using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Heroines;

/// <summary>One heroine's description, and the figure that comes out of it.</summary>
internal sealed class Heroine(XElement source, string folder)
{
    public int Id => (int)source.Attribute("id")!;

    public static Heroine[] LoadAll(string folder) =>
        [.. Directory.GetFiles(folder, "*.xml").Order().Select(file => new Heroine(XElement.Load(file), folder))];

    public CharacterModel Build(int costume)
    {
        var palette = new Palette { ["white"] = Color.White, ["lash"] = Parse("#4A2E3E") };
        palette["a"] = Parse("#13A0A1");
        palette["b"] = Parse("#F2665E");
        foreach (var name in (string[])["skin", "hair", "eyes", "colour", "accent", "lash"])
            if (source.Attribute(name) is { } colour)
                palette[name] = Parse(colour.Value);
        var sketch = new Sketch(palette);
        var artist = new Artist(sketch, name => XElement.Load(Path.Combine(folder, "Parts", name + ".xml")))
        {
            Eyes = (Number("eyeTilt", 0), Number("eyeWidth", 1), Number("eyeHeight", 1)),
        };
        foreach (var part in (string[])["Body", "Arms", "Uniform", "Face"])
            artist.Draw(XElement.Parse($"<use><use part='{part}'/></use>"));
        artist.Draw(source.Element("hair")!);
        artist.Draw(XElement.Parse("<use><use part='Brows'/></use>"));
        return sketch.Finish(1);
    }

    private float Number(string name, float otherwise) => (float?)source.Attribute(name) ?? otherwise;

    private static Color Parse(string text) => Color.TryParse(text, out var color) ? color : throw new FormatException($"no colour '{text}'");
}
