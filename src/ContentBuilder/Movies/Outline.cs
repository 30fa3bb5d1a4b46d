/*
 * Describes shapes as cubic curves, in the one form that the movies are drawn from. Oval,
 * Rectangle and Wave compute their points around the middle; Path and Read convert the segments of
 * a Skia path and keep its coordinates. All of them fill a Contour through Add, and its three
 * lists must stay equally long, because an index means the same point in each.
 */
using System.Numerics;
using SkiaSharp;

namespace ContentBuilder.Movies;

/// <summary>A line through points, each with the way to its two handles.</summary>
internal sealed class Contour(bool closed)
{
    public bool Closed { get; } = closed;
    public List<Vector2> Points { get; } = [];
    /// <summary>
    /// Handles are offsets from their point, not positions. Zero on both ends of a segment makes it
    /// straight.
    /// </summary>
    public List<Vector2> In { get; } = [];
    public List<Vector2> Out { get; } = [];

    public void Add(Vector2 point, Vector2 before = default, Vector2 after = default)
    {
        Points.Add(point);
        In.Add(before);
        Out.Add(after);
    }
}

/// <summary>The lines of the shapes that movies are drawn with, around their own middle.</summary>
internal static class Outline
{
    /// <summary>How far the handles of a quarter of a circle reach, for a radius of 1.</summary>
    private const float Round = 0.5523f;

    /// <summary>Always the same number, because one wave turns into another point by point.</summary>
    private const int StepsOfWave = 48;

    public static Contour Oval(float width, float height)
    {
        var (x, y) = (width / 2, height / 2);
        var oval = new Contour(closed: true);
        // Runs clockwise from the top, as y grows downwards. An oval 20 wide has handles of 5.523
        // at its top and bottom.
        oval.Add(new(0, -y), new(-x * Round, 0), new(x * Round, 0));
        oval.Add(new(x, 0), new(0, -y * Round), new(0, y * Round));
        oval.Add(new(0, y), new(x * Round, 0), new(-x * Round, 0));
        oval.Add(new(-x, 0), new(0, y * Round), new(0, -y * Round));
        return oval;
    }

    public static Contour Rectangle(float width, float height, float corner)
    {
        var (x, y) = (width / 2, height / 2);
        // A corner cannot be larger than half the shorter side: 8 becomes 5 in a rectangle of 20
        // by 10, whose short sides then shrink to nothing.
        corner = Math.Min(corner, Math.Min(x, y));
        var handle = corner * Round;
        var shape = new Contour(closed: true);
        if (corner == 0)
        {
            foreach (var point in (ReadOnlySpan<Vector2>)[new(-x, -y), new(x, -y), new(x, y), new(-x, y)])
                shape.Add(point);
            return shape;
        }
        // Every corner takes two points, with handles only on the sides that face each other
        // across the corner. The edges between the corners have none and stay straight.
        shape.Add(new(-x + corner, -y), new(-handle, 0));
        shape.Add(new(x - corner, -y), default, new(handle, 0));
        shape.Add(new(x, -y + corner), new(0, -handle));
        shape.Add(new(x, y - corner), default, new(0, handle));
        shape.Add(new(x - corner, y), new(handle, 0));
        shape.Add(new(-x + corner, y), default, new(-handle, 0));
        shape.Add(new(-x, y - corner), new(0, handle));
        shape.Add(new(-x, -y + corner), default, new(0, -handle));
        return shape;
    }

    /// <summary>A wave that dies away towards both ends: a line, or a band if it is thick.</summary>
    /// <param name="phase">How far it has run, in waves.</param>
    public static Contour Wave(float width, float height, float waves, float phase, float thickness)
    {
        // The slope is divided by the width, which therefore must not be zero.
        width = Math.Max(width, 0.01f);
        var band = new Contour(closed: thickness > 0);
        // A cubic curve follows a given slope when its handles span a third of the step. A wave
        // 144 wide has steps of 3 and handles of 1.
        var handle = new Vector2(width / StepsOfWave / 3);
        for (var i = 0; i <= StepsOfWave; i++)
            Add(i / (float)StepsOfWave, 1, -1);
        // A band returns along its other side, right to left, with its handles turned round, which
        // gives 98 points. A mere line skips this and has 49.
        for (var i = StepsOfWave; i >= 0 && thickness > 0; i--)
            Add(i / (float)StepsOfWave, -1, 1);
        return band;

        void Add(float share, int direction, int side)
        {
            // The slope is measured between two places just beside the point. At the ends one of
            // them lies outside 0 to 1, which Height allows by clamping.
            var slope = (Height(share + 0.001f, side) - Height(share - 0.001f, side)) / (0.002f * width);
            var way = new Vector2(1, slope) * handle * direction;
            band.Add(new Vector2((share - 0.5f) * width, Height(share, side)), -way, way);
        }

        float Height(float share, int side)
        {
            // Grows from 0 at one end to 1 in the middle and back to 0, so both sides of a band
            // meet at its tips. Rounding can make the sine of pi slightly negative, hence the Max.
            var fade = MathF.Max(0, MathF.Sin(Math.Clamp(share, 0, 1) * MathF.PI));
            var (sin, cos) = MathF.SinCos((share * waves - phase) * MathF.Tau);
            // Where the band turns over it is seen from its side.
            return fade * height * sin + side * thickness / 2 * (0.25f + 0.75f * MathF.Abs(cos)) * fade * (2 - fade);
        }
    }

    public static List<Contour> Path(string data)
    {
        using var path = SKPath.ParseSvgPathData(data);
        // Data that cannot be parsed gives an empty list, not an exception.
        return path is null ? [] : Read(path);
    }

    public static List<Contour> Read(SKPath path)
    {
        var contours = new List<Contour>();
        var points = new SKPoint[4];
        using var walk = path.CreateRawIterator();
        for (var verb = walk.Next(points); verb != SKPathVerb.Done; verb = walk.Next(points))
        {
            if (verb == SKPathVerb.Move)
            {
                contours.Add(new Contour(closed: false));
                contours[^1].Add(At(0));
            }
            else if (verb == SKPathVerb.Close)
            {
                contours[^1] = Close(contours[^1]);
            }
            else
            {
                // Every segment becomes cubic. A quadratic curve is matched exactly by handles two
                // thirds of the way to its control point; a line gets handles on its own ends, so
                // both offsets are zero.
                var (first, second, end) = verb switch
                {
                    SKPathVerb.Cubic => (At(1), At(2), At(3)),
                    SKPathVerb.Quad => (Vector2.Lerp(At(0), At(1), 2 / 3f), Vector2.Lerp(At(2), At(1), 2 / 3f), At(2)),
                    SKPathVerb.Conic => (Vector2.Lerp(At(0), At(1), Bend(walk.ConicWeight())), Vector2.Lerp(At(2), At(1), Bend(walk.ConicWeight())), At(2)),
                    _ => (At(0), At(1), At(1)),
                };
                contours[^1].Out[^1] = first - At(0);
                contours[^1].Add(end, second - end);
            }
        }
        return contours;

        Vector2 At(int i) => new(points[i].X, points[i].Y);

        // A quarter of a circle has the weight 0.7071, which gives 0.5523, the same as Round. The
        // weight 1 gives two thirds, as for a quadratic curve.
        static float Bend(float weight) => 4 * weight / (3 * (1 + weight));
    }

    private static Contour Close(Contour open)
    {
        var closed = new Contour(closed: true);
        var count = open.Points.Count;
        // A path often comes back to its first point before it closes. That double point is
        // dropped and its incoming handle handed to the first one, or the last curve would lose
        // its shape. Otherwise all points stay, and the closing segment is straight.
        var returns = count > 1 && Vector2.Distance(open.Points[0], open.Points[^1]) < 0.01f;
        for (var i = 0; i < (returns ? count - 1 : count); i++)
            closed.Add(open.Points[i], i == 0 && returns ? open.In[^1] : open.In[i], open.Out[i]);
        return closed;
    }
}
