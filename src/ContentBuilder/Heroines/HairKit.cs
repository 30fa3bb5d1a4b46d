using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Outlines of hair: each takes a few numbers and gives what a brush would draw in a few strokes.</summary>
internal static class HairKit
{
    /// <summary>A tapering lock along a spine, open at its root so that no line crosses the head.</summary>
    public static Outline Lock(IReadOnlyList<SKPoint> spine, float width, float root = 0.6f, float tip = 0, float wave = 0)
    {
        const int Steps = 6;
        var middle = Enumerable.Range(0, Steps + 1).Select(i => Along(spine, i / (float)Steps)).ToArray();
        SKPoint[] right = new SKPoint[Steps + 1], left = new SKPoint[Steps + 1];
        for (var i = 0; i <= Steps; i++)
        {
            var t = i / (float)Steps;
            var direction = Unit(middle[Math.Min(i + 1, Steps)] - middle[Math.Max(i - 1, 0)]);
            var side = new SKPoint(-direction.Y, direction.X);
            var half = width / 2 * ((1 - MathF.Pow(t, 2.4f)) * (root + (1.25f - root) * t) + tip * t);
            var bend = MathF.Sin(t * MathF.PI * 3) * wave * MathF.Min(1, t * 2);
            right[i] = new SKPoint(middle[i].X + side.X * (half + bend), middle[i].Y + side.Y * (half + bend));
            left[i] = new SKPoint(middle[i].X - side.X * (half - bend), middle[i].Y - side.Y * (half - bend));
        }
        var points = left.Concat(right.Reverse().Skip(tip > 0 ? 0 : 1)).ToArray();
        var outline = Outline.Through(points, false, tip > 0 ? [] : [Steps]);
        for (var i = 0; i < outline.Points.Count; i++)
        {
            var along = i / 3f / Steps;
            outline.Along.Add(along <= 1 ? along : MathF.Max(0, 2 - along));
        }
        return outline;
    }

    /// <summary>
    /// The hair over the forehead: from the left end over the crown to the right end, then back along pointed tips. The
    /// edge lists valley, tip, valley and so on from right to left.
    /// </summary>
    public static Outline Fringe(float width, float top, SKPoint left, SKPoint right, IReadOnlyList<SKPoint> edge, float crown)
    {
        SKPoint[] skull =
        [
            left, new(-width, top * 0.28f), new(-width * 0.86f, top * 0.64f), new(-width * 0.49f, top * 0.92f), new(crown * 0.25f, top),
            new(width * 0.49f, top * 0.92f), new(width * 0.86f, top * 0.64f), new(width, top * 0.28f), right,
        ];
        var outline = Outline.Through(skull, false);
        var from = right;
        for (var i = 0; i < edge.Count; i++)
        {
            var to = edge[i];
            Strand(outline, from, to);
            from = to;
        }
        Strand(outline, from, left);
        outline.Close();
        return outline;

        // Hair leaves a valley straight down and closes in on the tip from the side.
        static void Strand(Outline outline, SKPoint from, SKPoint to)
        {
            float dx = to.X - from.X, dy = to.Y - from.Y;
            if (dy > 0)
                outline.Curve(new(from.X + dx * 0.06f, from.Y + dy * 0.45f), new(from.X + dx * 0.45f, from.Y + dy * 0.85f), to);
            else
                outline.Curve(new(from.X + dx * 0.55f, from.Y + dy * 0.15f), new(from.X + dx * 0.94f, from.Y + dy * 0.55f), to);
        }
    }

    /// <summary>A thin dark line that shows how hair runs from a gap between two locks towards the crown, and runs out to nothing.</summary>
    public static Outline Parting(SKPoint gap, SKPoint crown, float length, float width)
    {
        var end = new SKPoint(gap.X + (crown.X - gap.X) * length, gap.Y + (crown.Y - gap.Y) * length);
        var bulge = new SKPoint(gap.X + (end.X - gap.X) * 0.3f, gap.Y + (end.Y - gap.Y) * 0.65f);
        var outline = new Outline();
        outline.Move(new(gap.X - width * 0.4f, gap.Y - 1));
        outline.Curve(new(bulge.X - width, bulge.Y), new(bulge.X - width * 0.2f, bulge.Y - 8), end);
        outline.Curve(new(bulge.X + width * 0.2f, bulge.Y - 8), new(bulge.X + width, bulge.Y), new(gap.X + width * 0.4f, gap.Y - 1));
        outline.Close();
        return outline;
    }

    /// <summary>How light lies on hair: a ring that is broken where locks part, two short streaks, or drops for curls.</summary>
    public static Outline Shine(string kind, float width, float y, float thick)
    {
        var outline = new Outline();
        switch (kind)
        {
            case "streaks":
                Glint(new(-width * 0.52f, y - width * 0.3f), new(-width * 0.84f, y + width * 0.18f), thick * 0.95f);
                Glint(new(-width * 0.3f, y - width * 0.34f), new(-width * 0.48f, y - width * 0.02f), thick * 0.55f);
                break;
            case "drops":
                Glint(new(-width * 0.56f, y - width * 0.24f), new(-width * 0.78f, y + width * 0.04f), thick * 1.1f);
                Glint(new(-width * 0.24f, y - width * 0.3f), new(-width * 0.4f, y - width * 0.18f), thick * 0.9f);
                Glint(new(width * 0.2f, y - width * 0.28f), new(width * 0.08f, y - width * 0.26f), thick * 0.7f);
                break;
            default:
                foreach (var (from, to) in ((float, float)[])[(-0.96f, -0.2f), (-0.12f, 0.42f), (0.5f, 0.78f)])
                    Glint(Ring(from), Ring(to), thick * (0.5f + to - from));
                break;
        }
        return outline;

        SKPoint Ring(float x) => new(x * width, y - MathF.Sqrt(1 - x * x) * width * 0.32f);

        // Pointed at both ends, and bent like the skull beneath it.
        void Glint(SKPoint from, SKPoint to, float thick)
        {
            SKPoint along = new((to.X - from.X) / 3, (to.Y - from.Y) / 3), up = new(along.Y * 0.22f, -MathF.Abs(along.X) * 0.22f);
            var side = Unit(new(-along.Y, along.X));
            var depth = side.Y < 0 ? -thick : thick;
            var down = new SKPoint(side.X * depth, side.Y * depth);
            outline.Move(from);
            outline.Curve(from + along + up, to - along + up, to);
            outline.Curve(to - along + up + down, from + along + up + down, from);
            outline.Close();
        }
    }

    public static SKPoint Along(IReadOnlyList<SKPoint> spine, float t)
    {
        var place = t * (spine.Count - 1);
        var i = Math.Min((int)place, spine.Count - 2);
        var u = place - i;
        SKPoint a = spine[Math.Max(i - 1, 0)], b = spine[i], c = spine[i + 1], d = spine[Math.Min(i + 2, spine.Count - 1)];
        return new(Blend(a.X, b.X, c.X, d.X), Blend(a.Y, b.Y, c.Y, d.Y));

        float Blend(float p, float q, float r, float s) =>
            0.5f * (2 * q + (r - p) * u + (2 * p - 5 * q + 4 * r - s) * u * u + (3 * q - p - 3 * r + s) * u * u * u);
    }

    private static SKPoint Unit(SKPoint vector) =>
        vector.Length == 0 ? new(0, 1) : new(vector.X / vector.Length, vector.Y / vector.Length);
}
