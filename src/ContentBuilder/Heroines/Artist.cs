using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Draws the elements of the art sources into a sketch.</summary>
internal sealed class Artist(Sketch sketch, Func<string, XElement> partByName)
{
    /// <summary>Slant, width and height that make one pair of eyes out of the common one.</summary>
    public (float Tilt, float Width, float Height) Eyes { get; set; } = (0, 1, 1);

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
            if (style.Has("eye"))
                outline = outline.Map(p => new SKPoint(p.X * Eyes.Width, p.Y * Eyes.Height - p.X * Eyes.Tilt));
            if (style.Point("at") is var at && at != default)
                outline = outline.Moved(at.X, at.Y);
            return isMirrored ? outline.Mirrored() : outline;
        }

        switch (element.Name.LocalName)
        {
            case "group": Draw(element); break;
            case "use":
                var part = new XElement(partByName(style.Own("part")));
                element.Add(part.Elements());
                Draw(element);
                element.RemoveNodes();
                break;
            case "shape": Shape(element, style, Place); break;
            case "oval":
                var (c, r) = (style.Point("c"), style.Numbers("r"));
                sketch.Add(Place(Outline.Ellipse(c.X, c.Y, r[0], r[^1])), style, forms: Forms(element, style, Place(Outline.Ellipse(c.X, c.Y, r[0], r[^1])), Place));
                break;
            case "fringe": Fringe(style); break;
            case "lock": Lock(style, style.Points("spine"), style.Number("thick"), Place); break;
            case "fan": Fan(style, Place); break;
            case "limb": Limb(style); break;
            case "braid": Braid(style, Place); break;
            case "drill": Drill(style, Place); break;
            case "form": break;
            default: throw new FormatException($"no drawing element '{element.Name}'");
        }
    }

    private void Shape(XElement element, Style style, Func<Outline, Outline> place)
    {
        Outline Read(string data) => place(style.Own("half") == "" ? Outline.Parse(data) : Outline.Parse(data).WithMirroredHalf());
        var outline = Read(style.Own("d"));
        sketch.Add(outline, style, forms: Forms(element, style, outline, Read));
    }

    private static List<(CharacterChannel, Outline)> Forms(XElement element, Style style, Outline rest, Func<Outline, Outline> place) =>
        Forms(element, style, rest, data => place(Outline.Parse(data)));

    private static List<(CharacterChannel, Outline)> Forms(XElement element, Style style, Outline rest, Func<string, Outline> read)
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
            if (form.Own("d") != "")
                return read(form.Own("d"));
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

    private void Lock(Style style, SKPoint[] spine, float thick, Func<Outline, Outline> place)
    {
        var outline = place(HairKit.Lock(spine, thick, style.Number("root", 0.6f), style.Number("tip"), style.Number("wave")));
        sketch.Add(outline, style, new SKPoint(0, spine[0].Y), new SKPoint(0, spine[^1].Y));
    }

    /// <summary>Several locks side by side, from one line to another, the outer ones first.</summary>
    private void Fan(Style style, Func<Outline, Outline> place)
    {
        SKPoint[] from = style.Points("from"), to = style.Points("to");
        var count = (int)style.Number("count", 5);
        float bulge = style.Number("bulge"), curl = style.Number("curl"), sag = style.Number("sag"), uneven = style.Number("uneven", 14);
        foreach (var i in Enumerable.Range(0, count).OrderByDescending(i => Math.Abs(i - (count - 1) / 2f)))
        {
            var t = count == 1 ? 0.5f : i / (count - 1f);
            var out1 = t * 2 - 1;
            SKPoint root = Mix(from, t), tip = Mix(to, t);
            tip.Y += sag * (1 - out1 * out1) + (i % 2 == 0 ? uneven : -uneven);
            SKPoint[] spine =
            [
                root,
                new(root.X + (tip.X - root.X) * 0.35f + out1 * bulge, root.Y + (tip.Y - root.Y) * 0.35f),
                new(root.X + (tip.X - root.X) * 0.75f + out1 * bulge, root.Y + (tip.Y - root.Y) * 0.72f),
                new(tip.X + out1 * curl, tip.Y),
            ];
            Lock(style, spine, style.Number("thick"), place);
        }

        static SKPoint Mix(SKPoint[] line, float t) =>
            new(line[0].X + (line[^1].X - line[0].X) * t, line[0].Y + (line[^1].Y - line[0].Y) * t);
    }

    private void Fringe(Style style)
    {
        float wide = style.Number("wide", 150), top = style.Number("top", -212), crown = style.Number("crown");
        SKPoint left = style.Point("left", new(-wide, 40)), right = style.Point("right", new(wide, 40));
        var edge = style.Points("edge");
        var outline = HairKit.Fringe(wide, top, left, right, edge, crown);
        Style With(params (string Name, string Value)[] attributes)
        {
            var element = new XElement("shape", attributes.Select(pair => new XAttribute(pair.Name, pair.Value)));
            return new Style(element);
        }
        sketch.AddUnderEyes(outline.Moved(0, 17), With(("fill", "skin-1.3@0.8"), ("clip", "face"), ("z", "dome")));
        sketch.Add(outline, style, new SKPoint(0, top), new SKPoint(0, 110));
        // Light comes from the left, for everyone.
        sketch.Add(Outline.Parse("M30,-240 C190,-220 180,-60 156,100 L104,100 C132,-20 128,-170 30,-240 Z"),
            With(("fill", "hair-2@0.32"), ("clip", "fringe"), ("z", "dome+8")));
        var parting = With(("fill", "hair-2.2"), ("z", "dome+12"));
        for (var i = 1; i + 1 < edge.Length; i++)
        {
            if (edge[i].Y < edge[i - 1].Y && edge[i].Y < edge[i + 1].Y)
                sketch.Add(HairKit.Parting(edge[i], new(crown, top + 20), 0.5f, 3.2f), parting);
        }
        if (style.Own("shine") != "none")
            sketch.Add(HairKit.Shine(wide * 0.74f, style.Number("shine", -112), 26, 6), With(("fill", "hair+2.2@0.75"), ("z", "dome+12")));
    }

    /// <summary>
    /// An arm or a sleeve over both of its bones. Lines run along the sides only, so that neither the shoulder nor a
    /// stretched elbow shows a seam.
    /// </summary>
    private void Limb(Style style)
    {
        var wide = style.Numbers("wide");
        float upper = style.Number("upper", 1), fore = style.Number("fore", 1);
        if (upper >= 1)
            sketch.Add(Outline.Ellipse(0, 0, wide[1], wide[1]), On("fore", "fill"));
        Part("upper", wide[0], upper < 1 ? style.Number("flare", wide[1]) : wide[1], CharacterModel.UpperArm * upper, upper < 1);
        if (upper >= 1)
            Part("fore", wide[1], wide[2], CharacterModel.ForeArm * fore, true);

        void Part(string bone, float top, float bottom, float length, bool isCut)
        {
            var end = length + (isCut ? 5 : bottom * 1.3f);
            var side = style["side"] == "left" ? -1 : 1;
            // The seam of the shoulder shows on the outside only.
            var inner = bone == "upper" ? length * 0.34f : 0;
            var fill = Outline.Parse(FormattableString.Invariant(
                $"M{-top},0 C{-top},{-top * 1.3f} {top},{-top * 1.3f} {top},0 C{top},{length * 0.4f} {bottom},{length * 0.7f} {bottom},{length} C{bottom},{end} {-bottom},{end} {-bottom},{length} C{-bottom},{length * 0.7f} {-top},{length * 0.4f} {-top},0 Z"));
            var start = bone == "upper" ? FormattableString.Invariant($"M{top * 0.5f},{-top * 0.86f} C{top * 0.84f},{-top * 0.66f} {top},{-top * 0.3f} {top},0 ") : FormattableString.Invariant($"M{top},0 ");
            var edge = FormattableString.Invariant(
                $"{start}C{top},{length * 0.4f} {bottom},{length * 0.7f} {bottom},{length} {(isCut ? "C" : "M")}{(isCut ? $"{bottom},{end} {-bottom},{end} " : "")}{-bottom},{length} C{-bottom},{length * 0.7f} {-top},{length * 0.5f} {-top},{inner}");
            var line = Outline.Parse(edge);
            var light = (new SKPoint(0, bone == "fore" ? -CharacterModel.UpperArm : 0), new SKPoint(0, bone == "fore" ? CharacterModel.ForeArm : CharacterModel.UpperArm + CharacterModel.ForeArm));
            sketch.Add(fill, On(bone, "line"), light.Item1, light.Item2);
            sketch.Add(side < 0 ? line.Mirrored() : line, On(bone, "fill"));
        }

        Style On(string bone, string without)
        {
            var copy = new XElement("shape", new XAttribute("on", bone), new XAttribute("z", 0));
            foreach (var name in (string[])["side", "in", "fill", "line", "width"])
                copy.SetAttributeValue(name, name == without ? "none" : style[name]);
            return new Style(copy);
        }
    }

    /// <summary>Plaited hair: a row of leaves that lie across each other.</summary>
    private void Braid(Style style, Func<Outline, Outline> place)
    {
        var spine = style.Points("spine");
        var links = (int)style.Number("links", 6);
        for (var i = links * 2 - 1; i >= 0; i--)
        {
            float t = i / (links * 2f), size = style.Number("thick") * (1 - 0.35f * t), side = i % 2 == 0 ? size : -size;
            var at = HairKit.Along(spine, t);
            var lean = i % 2 == 0 ? 0.72f : -0.72f;
            var outline = Outline.Ellipse(0, 0, size * 0.30f, size * 0.56f).Map(point => new SKPoint(
                at.X + side * 0.15f + point.X * MathF.Cos(lean) - point.Y * MathF.Sin(lean),
                at.Y + point.X * MathF.Sin(lean) + point.Y * MathF.Cos(lean)));
            outline.Along.AddRange(Enumerable.Repeat(t, outline.Points.Count));
            sketch.Add(place(outline), style);
        }
    }

    /// <summary>A corkscrew curl: bands that wind around a spine and grow smaller.</summary>
    private void Drill(Style style, Func<Outline, Outline> place)
    {
        var spine = style.Points("spine");
        var turns = (int)style.Number("links", 5);
        float Size(float t) => style.Number("thick") / 2 * (1 - 0.75f * t * t);
        var total = Enumerable.Range(0, turns).Sum(i => Size(i / (float)turns));
        for (var i = turns - 1; i >= 0; i--)
        {
            float t = i / (float)turns, size = Size(t), high = size * 0.9f + 6;
            var at = HairKit.Along(spine, Enumerable.Range(0, i).Sum(j => Size(j / (float)turns)) / total);
            var band = Outline.Parse(FormattableString.Invariant(
                $"M{-size},{-high * 0.1f} C{-size * 0.5f},{high * 0.35f} {size * 0.5f},0 {size},{-high * 0.8f} C{size * 1.18f},{-high * 0.55f} {size * 1.15f},0 {size * 0.95f},{high * 0.25f} C{size * 0.5f},{high * 0.95f} {-size * 0.5f},{high * 1.15f} {-size * 0.95f},{high * 0.75f} C{-size * 1.2f},{high * 0.55f} {-size * 1.15f},{high * 0.1f} {-size},{-high * 0.1f} Z"));
            band.Along.AddRange(Enumerable.Repeat(t, band.Points.Count));
            sketch.Add(place(band.Moved(at.X, at.Y)), style);
        }
    }
}
