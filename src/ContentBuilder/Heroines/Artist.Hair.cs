/*
 * Draws hair as locks, fans, a fringe, braids and corkscrew curls, all into the shared sketch.
 * DrawOne picks the method by element name; Fan then builds a spine for each of its locks and
 * hands it to Lock, while Braid and Drill repeat a small path along a given spine. They send their
 * outlines through place, but Fringe works directly in its own coordinates. Pieces are added in a
 * deliberate order, because they overlap.
 */
using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

internal sealed partial class Artist
{
    private void Lock(Style style, SKPoint[] spine, float thick, Func<Outline, Outline> place)
    {
        var outline = place(HairKit.Lock(spine, thick, style.Number("root", 0.4f), style.Number("tip"), style.Number("wave")));
        // Colour runs between the heights of the first and last spine points, taken before place
        // has moved anything.
        sketch.Add(outline, style, new SKPoint(0, spine[0].Y), new SKPoint(0, spine[^1].Y));
    }

    /// <summary>Several locks side by side, from one line to another, the outer ones first.</summary>
    private void Fan(Style style, Func<Outline, Outline> place)
    {
        SKPoint[] from = style.Points("from"), to = style.Points("to");
        var count = (int)style.Number("count", 5);
        float bulge = style.Number("bulge"), curl = style.Number("curl"), sag = style.Number("sag"), uneven = style.Number("uneven", 14);
        // Sorted by distance from the middle; equal ones keep their order, so five locks come as
        // 0, 4, 1, 3, 2.
        foreach (var i in Enumerable.Range(0, count).OrderByDescending(i => Math.Abs(i - (count - 1) / 2f)))
        {
            // A single lock goes in the middle, which also avoids dividing by zero.
            var t = count == 1 ? 0.5f : i / (count - 1f);
            var aside = t * 2 - 1;
            SKPoint root = Mix(from, t), tip = Mix(to, t);
            // The sag is full in the middle and nothing at the outer locks, then even locks hang
            // lower and odd ones higher. With five locks, a sag of 20 and the usual 14, lock 2
            // drops by 34 and lock 1 by 15 - 14 = 1.
            tip.Y += sag * (1 - aside * aside) + (i % 2 == 0 ? uneven : -uneven);
            // The bulge pushes the two inner points outwards and the curl only the tip; a lock in
            // the exact middle gets neither, as aside is 0 there.
            SKPoint[] spine =
            [
                root,
                new(root.X + (tip.X - root.X) * 0.35f + aside * bulge, root.Y + (tip.Y - root.Y) * 0.35f),
                new(root.X + (tip.X - root.X) * 0.75f + aside * bulge, root.Y + (tip.Y - root.Y) * 0.72f),
                new(tip.X + aside * curl, tip.Y),
            ];
            Lock(style, spine, style.Number("thick"), place);
        }

        // Only the first and last points of a line count; any between them are passed over.
        static SKPoint Mix(SKPoint[] line, float t) =>
            new(line[0].X + (line[^1].X - line[0].X) * t, line[0].Y + (line[^1].Y - line[0].Y) * t);
    }

    private void Fringe(Style style)
    {
        float wide = style.Number("wide", 150), top = style.Number("top", -212), crown = style.Number("crown");
        SKPoint left = style.Point("left", new(-wide, 40)), right = style.Point("right", new(wide, 40));
        var edge = style.Points("edge");
        var outline = HairKit.Fringe(wide, top, left, right, edge, crown);
        // Starts from an empty element and takes over just the part, so the fringe's own fill,
        // line and depth don't leak into its shading.
        Style With(params (string Name, string Value)[] attributes)
        {
            var element = new XElement("shape", attributes.Select(static pair => new XAttribute(pair.Name, pair.Value)));
            element.SetAttributeValue("part", style["part"]);
            return new Style(element);
        }
        // The shadow on the skin is the fringe's own outline moved 17 down and kept inside the
        // face, so it follows any change of the edge.
        sketch.AddUnderEyes(outline.Moved(0, 17), With(("fill", "skin-1.3@0.8"), ("clip", "face"), ("z", "dome")));
        sketch.Add(outline, style, new SKPoint(0, top), new SKPoint(0, 110));
        // Light comes from the left, for everyone.
        sketch.Add(Outline.Parse("M30,-240 C190,-220 180,-60 156,100 L104,100 C132,-20 128,-170 30,-240 Z"),
            With(("fill", "hair-2@0.32"), ("clip", "fringe"), ("z", "dome+8")));
        // A rim of light opposite the shadow, and a few strands that run from the crown.
        sketch.Add(Outline.Parse(FormattableString.Invariant(
            $"M{-wide + 6},20 C{-wide + 2},-90 {-wide * 0.84f},-170 {-wide * 0.42f},{top * 0.9f} C{-wide * 0.72f},-166 {-wide + 16},-90 {-wide + 6},20 Z")),
            With(("fill", "hair+2.4@0.6"), ("clip", "fringe"), ("z", "dome+8")));
        var strand = With(("fill", "hair-1.7@0.6"), ("z", "dome+12"));
        foreach (var (x, length) in ((float, float)[])[(-0.66f, 0.62f), (-0.2f, 0.5f), (0.34f, 0.6f), (0.78f, 0.66f)])
            sketch.Add(HairKit.Parting(new(crown * 0.25f + x * 18, top + 6), new(x * wide, top * 0.3f), length, 2.2f), strand);
        var parting = With(("fill", style["line"]), ("z", "dome+12"));
        // A parting starts at each notch, a point higher than both neighbours: heights 20, -10, 25
        // give one at -10. The end points lack a second neighbour and are left out.
        for (var i = 1; i + 1 < edge.Length; i++)
        {
            if (edge[i].Y < edge[i - 1].Y && edge[i].Y < edge[i + 1].Y)
                sketch.Add(HairKit.Parting(edge[i], new(crown, top + 20), 0.5f, 2.6f), parting);
        }
        var shine = style.Own("shine");
        // The wide, faint band goes first, and the smaller, brighter one on top of it at the same
        // depth.
        sketch.Add(HairKit.Shine(shine, wide * 0.78f, -100, 30), With(("fill", "hair+1.6@0.55"), ("z", "dome+12")));
        sketch.Add(HairKit.Shine(shine, wide * 0.76f, -96, 15), With(("fill", "hair+5@0.75"), ("z", "dome+12")));
    }

    /// <summary>Plaited hair: strands that come from both sides in turn and vanish under the next, each with two hairs drawn in it.</summary>
    private void Braid(Style style, Func<Outline, Outline> place)
    {
        const string Strand = "M-0.3,-0.62 C0.2,-0.72 0.66,-0.5 0.66,-0.1 C0.64,0.3 0.2,0.62 -0.16,0.8 C-0.34,0.5 -0.42,0 -0.3,-0.62 Z";
        const string Hairs = "M0.08,-0.4 C0.44,-0.24 0.36,0.2 0,0.52 M-0.1,-0.3 C0.18,-0.12 0.14,0.2 -0.08,0.46";
        var spine = style.Points("spine");
        var count = (int)style.Number("links", 6) * 2;
        // Two strands make a link. They are added from the end of the braid upwards, so each
        // covers the start of the one below.
        for (var i = count - 1; i >= 0; i--)
        {
            // Strands shrink towards the end: with 6 links the last has t = 11/12 and about 0.68
            // of the thickness. The sign of side mirrors every other one.
            float t = i / (float)count, size = style.Number("thick") * (1 - 0.35f * t), side = i % 2 == 0 ? 1 : -1;
            SKPoint at = HairKit.Along(spine, t), next = HairKit.Along(spine, MathF.Min(1, t + 0.04f));
            // Turns the strand's downward axis along the spine; where the spine runs straight down
            // the angle is 0.
            var turn = MathF.Atan2(at.X - next.X, next.Y - at.Y);
            sketch.Add(place(Laid(Strand)), style);
            sketch.Add(place(Laid(Hairs)), Only(style, "line", $"{style["line"]}@0.5"));

            Outline Laid(string data)
            {
                var outline = Outline.Parse(data).Map(point => new SKPoint(
                    at.X + size * (point.X * side * MathF.Cos(turn) - point.Y * 0.72f * MathF.Sin(turn)),
                    at.Y + size * (point.X * side * MathF.Sin(turn) + point.Y * 0.72f * MathF.Cos(turn))));
                // Along needs one value for each point. All get the same t, so the strand counts
                // as a single place on the braid.
                outline.Along.AddRange(Enumerable.Repeat(t, outline.Points.Count));
                return outline;
            }
        }
    }

    /// <summary>The style with a line and no filling, or the other way round.</summary>
    private static Style Only(Style style, string name, string value)
    {
        var element = new XElement("shape", new XAttribute("fill", "none"), new XAttribute("line", "none"), new XAttribute("width", 2));
        // Carries over placement but no colours. A null value adds no attribute, so what the style
        // lacks stays absent.
        foreach (var other in (string[])["on", "in", "z", "side", "part", "sway", "clip"])
            element.SetAttributeValue(other, style.Has(other) ? style[other] : null);
        element.SetAttributeValue(name, value);
        return new Style(element);
    }

    /// <summary>A corkscrew curl: bands that wind around a spine and grow smaller.</summary>
    private void Drill(Style style, Func<Outline, Outline> place)
    {
        const string Band = "M-1,-0.1 C-0.5,0.35 0.5,0 1,-0.8 C1.18,-0.55 1.15,0 0.95,0.25 C0.5,0.95 -0.5,1.15 -0.95,0.75 C-1.2,0.55 -1.15,0.1 -1,-0.1 Z";
        var spine = style.Points("spine");
        var turns = (int)style.Number("links", 5);
        // Half the thickness at the top, shrinking ever faster: a thickness of 40 gives 20 at t =
        // 0 and 10.4 at t = 0.8.
        float Size(float t) => style.Number("thick") / 2 * (1 - 0.75f * t * t);
        var total = Enumerable.Range(0, turns).Sum(i => Size(i / (float)turns));
        for (var i = turns - 1; i >= 0; i--)
        {
            float t = i / (float)turns, size = Size(t), high = size * 0.9f + 6;
            // A band starts after the summed sizes of those above it, so large bands take more of
            // the spine. With two turns of thickness 40 the sizes are 20 and 16.25, which puts the
            // second at 20 / 36.25, about 0.55.
            var at = HairKit.Along(spine, Enumerable.Range(0, i).Sum(j => Size(j / (float)turns)) / total);
            var band = Outline.Parse(Band).Map(point => new SKPoint(at.X + point.X * size, at.Y + point.Y * high));
            band.Along.AddRange(Enumerable.Repeat(t, band.Points.Count));
            sketch.Add(place(band), style);
        }
    }
}
