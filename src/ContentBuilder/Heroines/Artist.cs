using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Draws the elements of the art sources into a sketch.</summary>
/// <remarks>
/// <code>
/// &lt;group on="head" in="behind" fill="hair-1 hair-2" line="hair-3" z="back" sway="back">
///   &lt;shape mirror="true" d="M20,0 C40,10 …"/>
///   &lt;oval c="0,20" r="12,9"> &lt;form to="PupilsSmall" scale="0.6,0.6"/> &lt;/oval>
/// &lt;/group>
/// </code>
/// What a group says holds for all in it. <c>on</c> is the bone whose space the numbers are in: head, eye, chest, root, upper,
/// fore or hand. <c>in</c> is the layer: behind, body, arm, head or over. Two colours make a gradient from top to bottom.
/// <c>z</c> is the depth that turning shifts things by: a number, <c>dome</c> for what lies on the front, <c>back</c> for the
/// hair behind. On a forearm it is how far things hang down from there, and <c>hang</c> says that in place of <c>x</c>.
/// <c>sway</c> names a spring, <c>clip</c> the shape to stay inside, <c>half</c> an outline to be mirrored into a whole,
/// <c>cap</c> what lies on a shoulder and under a bent forearm. A form is how the shape looks when a parameter is up.
/// <c>d.round</c> stands in for <c>d</c> with those whose looks include "round", and <c>d.frills</c> over a skirt of that name. A
/// shape <c>like</c> a named one beside it has the same outline and forms. What is in a group with an <c>edge</c> has one line of
/// that colour around it all.
/// </remarks>
internal sealed partial class Artist(Sketch sketch, Func<string, XElement> partByName)
{
    /// <summary>Slant, width and height that make one pair of eyes out of the common one.</summary>
    public (float Tilt, float Width, float Height) Eyes { get; set; } = (0, 1, 1);

    /// <summary>The same for her mouth.</summary>
    public (float Tilt, float Width, float Height) Mouth { get; set; } = (0, 1, 1);

    /// <summary>Words for what sets her face apart from the common one.</summary>
    public IReadOnlyList<string> Looks { get; set; } = [];

    public void Wear(params string[] parts)
    {
        foreach (var part in parts)
        {
            var element = new XElement(partByName(part));
            element.SetAttributeValue("part", part);
            Draw(element);
        }
    }

    public void Draw(XElement parent)
    {
        foreach (var element in parent.Elements().ToList())
        {
            if (element.Attribute("mirror") == null)
            {
                DrawOne(element);
                continue;
            }
            // Both copies know their side: the viewer's right is drawn as written.
            foreach (var side in (string[])["right", "left"])
            {
                var copy = new XElement(element);
                copy.SetAttributeValue("mirror", null);
                copy.SetAttributeValue("side", side);
                element.AddAfterSelf(copy);
                DrawOne(copy);
                copy.Remove();
            }
        }
    }

    private void DrawOne(XElement element)
    {
        var style = new Style(element);
        var isMirrored = style["side"] == "left" && !style.Has("unflipped");
        Outline Place(Outline outline)
        {
            if (style.Has("eye") || style.Has("mouth"))
            {
                var (tilt, width, height) = style.Has("eye") ? Eyes : Mouth;
                outline = outline.Map(p => new SKPoint(p.X * width, p.Y * height - p.X * tilt));
            }
            if (style.Point("at") is var at && at != default)
                outline = outline.Moved(at.X, at.Y);
            return isMirrored ? outline.Mirrored() : outline;
        }

        switch (element.Name.LocalName)
        {
            case "group":
                if (style.Own("edge") is { Length: > 0 } edge)
                    DrawEdge(element, edge);
                Draw(element);
                break;
            case "use": Wear(style.Own("part")); break;
            case "shape": Shape(element, style, Place); break;
            case "oval":
                var (middle, radius) = (style.Point("c"), style.Numbers("r"));
                var oval = Place(Outline.Ellipse(middle.X, middle.Y, radius[0], radius[^1]));
                sketch.Add(oval, style, forms: Forms(element, style, oval, data => Place(Outline.Parse(data))));
                break;
            case "fringe": Fringe(style); break;
            case "lock": Lock(style, style.Points("spine"), style.Number("thick"), Place); break;
            case "fan": Fan(style, Place); break;
            case "limb": Limb(style); break;
            case "braid": Braid(style, Place); break;
            case "drill": Drill(style, Place); break;
            case "print": Print(style, Place); break;
            case "form": break;
            default: throw new FormatException($"no drawing element '{element.Name}'");
        }
    }

    /// <summary>Everything in a group a little larger and in one colour, which shows around it when it is drawn above.</summary>
    private void DrawEdge(XElement group, string colour)
    {
        var copy = new XElement(group);
        copy.SetAttributeValue("under", colour);
        group.AddAfterSelf(copy);
        Draw(copy);
        copy.Remove();
    }

    private void Shape(XElement element, Style style, Func<Outline, Outline> place)
    {
        Outline Read(string data) => place(style.Own("half") == "" ? Outline.Parse(data) : Outline.Parse(data).WithMirroredHalf());
        if (style.Own("like") is { Length: > 0 } name)
            element = element.Parent!.Elements().First(other => (string?)other.Attribute("name") == name);
        var drawn = Data(new Style(element));
        if (drawn == "")
            return;
        // What is around hips and legs bends with them.
        var outline = style["on"] is "root" or "chest" ? Read(drawn).Finer(120) : Read(drawn);
        sketch.Add(outline, style, forms: Forms(element, style, outline, Read));
    }

    /// <summary>The path data that holds for her looks.</summary>
    private string Data(Style style) => Looks.Select(look => style.Own($"d.{look}")).FirstOrDefault(static data => data != "", style.Own("d"));

    private List<(CharacterChannel, Outline)> Forms(XElement element, Style style, Outline rest, Func<string, Outline> read)
    {
        var forms = new List<(CharacterChannel, Outline)>();
        foreach (var form in element.Elements("form"))
        {
            var own = new Style(form);
            var name = own.Own("to");
            if (name.StartsWith("Eye"))
                name = (style["side"] == "left" ? "Left" : "Right") + name;
            forms.Add((Enum.Parse<CharacterChannel>(name), Change(own)));
        }
        return forms;

        Outline Change(Style form)
        {
            if (Data(form) is { Length: > 0 } data)
                return read(data);
            float left = rest.Points.Min(point => point.X), right = rest.Points.Max(point => point.X);
            if (form.Own("tilt") != "")
            {
                var (inner, outer) = (Style.Split(form.Own("tilt"))[0], Style.Split(form.Own("tilt"))[1]);
                return rest.Map(point =>
                {
                    var across = (point.X - left) / (right - left);
                    across = left < 0 ? 1 - across : across;
                    return new SKPoint(point.X, point.Y + inner + (outer - inner) * across);
                });
            }
            if (form.Own("scale") != "")
            {
                var scale = Style.Split(form.Own("scale"));
                var middle = new SKPoint((left + right) / 2, (rest.Points.Min(p => p.Y) + rest.Points.Max(p => p.Y)) / 2);
                return rest.Map(p => new SKPoint(middle.X + (p.X - middle.X) * scale[0], middle.Y + (p.Y - middle.Y) * scale[^1]));
            }
            var move = Style.Pairs(Style.Split(form.Own("move")))[0];
            return rest.Moved(style["side"] == "left" ? -move.X : move.X, move.Y);
        }
    }
}
