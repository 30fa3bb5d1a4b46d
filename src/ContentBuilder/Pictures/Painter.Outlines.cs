/*
 * Makes the outlines of simple elements, in the element's own coordinates and without touching a
 * canvas. Draw hands over each tag it does not treat itself, so Path is also where an unknown tag
 * is found out. The caller owns the path it gets and disposes it. Rounded serves boxes here and
 * clips in Place.
 */
using SkiaSharp;

namespace ContentBuilder.Pictures;

internal sealed partial class Painter
{
    private static SKPath Path(Element element)
    {
        switch (element.Tag)
        {
            case "box":
                var size = element.Pair("size");
                // A box begins at its place with the upper left corner, while an oval lies around
                // its place.
                return Rounded(SKRect.Create(size.X, size.Y), element.Numbers("round"));
            case "oval":
                var radius = element.Pair("r");
                using (var oval = new SKPathBuilder())
                {
                    oval.AddOval(new SKRect(-radius.X, -radius.Y, radius.X, radius.Y));
                    return oval.Detach();
                }
            case "shape":
                return SKPath.ParseSvgPathData(element["d"]) ?? throw element.Wrong("is no outline");
            case "puff":
                return Puff(element);
            case "text":
                return Text(element);
            default:
                throw element.Wrong($"there is no '{element.Tag}' to draw");
        }
    }

    /// <param name="round">One radius for all corners, or each one's from the upper left clockwise.</param>
    private static SKPath Rounded(SKRect area, params float[] round)
    {
        using var path = new SKPathBuilder();
        if (round.Length == 0)
            path.AddRect(area);
        else
        {
            using var box = new SKRoundRect();
            // Fewer than four radii are repeated around the corners: "8 0" rounds the upper left
            // and the lower right.
            box.SetRectRadii(area, [.. Enumerable.Range(0, 4).Select(i => new SKPoint(round[i % round.Length], round[i % round.Length]))]);
            path.AddRoundRect(box);
        }
        return path.Detach();
    }

    /// <summary>Clouds, bushes and crowns of trees: an oval with a rim of many smaller ones.</summary>
    private static SKPath Puff(Element element)
    {
        var (size, count, random) = (element.Pair("size"), (int)element.Number("count", 9), new Random((int)element.Number("seed", 1)));
        var lumps = element.Number("lumps", 0.34f);
        using var path = new SKPathBuilder();
        path.AddOval(new SKRect(-size.X * 0.4f, -size.Y * 0.38f, size.X * 0.4f, size.Y * 0.38f));
        for (var i = 0; i < count; i++)
        {
            // Lumps stand at even steps, each up to half a step further: of nine, the one with
            // index 2 lies between 80 and 100 degrees.
            var angle = (i + 0.5f * random.NextSingle()) / count * MathF.Tau;
            var r = MathF.Min(size.X, size.Y) * lumps * (0.75f + 0.5f * random.NextSingle());
            // Taking r off half the size lets a lump touch the edge of the size without passing
            // it. For 100 by 60 and the usual lumps, r lies between 15.3 and 25.5.
            var (x, y) = (MathF.Cos(angle) * (size.X / 2 - r), MathF.Sin(angle) * (size.Y / 2 - r));
            path.AddOval(new SKRect(x - r, y - r, x + r, y + r));
        }
        var puff = path.Detach();
        // Simplify joins the ovals into one outline, as a line would otherwise run along each of
        // them inside the puff. A mere fill needs no such work.
        return element.Has("line") ? puff.Simplify() ?? puff : puff;
    }
}
