using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

internal sealed partial class Artist
{
    private void Lock(Style style, SKPoint[] spine, float thick, Func<Outline, Outline> place)
    {
        var outline = place(HairKit.Lock(spine, thick, style.Number("root", 0.4f), style.Number("tip"), style.Number("wave")));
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
            var aside = t * 2 - 1;
            SKPoint root = Mix(from, t), tip = Mix(to, t);
            tip.Y += sag * (1 - aside * aside) + (i % 2 == 0 ? uneven : -uneven);
            SKPoint[] spine =
            [
                root,
                new(root.X + (tip.X - root.X) * 0.35f + aside * bulge, root.Y + (tip.Y - root.Y) * 0.35f),
                new(root.X + (tip.X - root.X) * 0.75f + aside * bulge, root.Y + (tip.Y - root.Y) * 0.72f),
                new(tip.X + aside * curl, tip.Y),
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
            var element = new XElement("shape", attributes.Select(static pair => new XAttribute(pair.Name, pair.Value)));
            element.SetAttributeValue("part", style["part"]);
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
