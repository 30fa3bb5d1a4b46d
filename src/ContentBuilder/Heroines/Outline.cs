/*
 * Holds a shape as a string of verbs and a flat list of points, which are read side by side: M and
 * L take one point, C takes three, Z none. Outlines come from SVG path data through Parse, from
 * points through Through, or verb by verb. Quadratic and conic pieces are turned into cubics on
 * the way in, so the methods that walk the verbs meet only these four. Map, Mirrored, Moved and
 * Finer return new outlines, while WithMirroredHalf and Join change the one they are called on.
 */
using System.Text;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>An outline as verbs and points, from path data or drawn through points.</summary>
internal sealed class Outline
{
    /// <summary>
    /// Must stay in step with Points: a verb without its points would shift the meaning of all that
    /// follow.
    /// </summary>
    private readonly StringBuilder verbs = new();

    public string Verbs => verbs.ToString();
    public List<SKPoint> Points { get; } = [];

    /// <summary>How far along a lock of hair each point lies; empty for other outlines.</summary>
    public List<float> Along { get; } = [];

    public static Outline Parse(string data)
    {
        using var path = SKPath.ParseSvgPathData(data) ?? throw new FormatException($"bad path '{data}'");
        var outline = new Outline();
        // The iterator repeats the current point in p[0], which is already in the list, so lines
        // and cubics pass on only what comes behind it.
        using var iterator = path.CreateRawIterator();
        var p = new SKPoint[4];
        for (var verb = iterator.Next(p); verb != SKPathVerb.Done; verb = iterator.Next(p))
        {
            switch (verb)
            {
                case SKPathVerb.Move: outline.Move(p[0]); break;
                case SKPathVerb.Line: outline.Line(p[1]); break;
                case SKPathVerb.Cubic: outline.Curve(p[1], p[2], p[3]); break;
                case SKPathVerb.Quad: outline.Quad(p[0], p[1], p[2]); break;
                case SKPathVerb.Conic:
                    // The last argument asks for two to the power of 1 quads, which is five
                    // points: the loop starts at 0 and 2, and neighbours share a point.
                    var quads = SKPath.ConvertConicToQuads(p[0], p[1], p[2], iterator.ConicWeight(), 1);
                    for (var i = 0; i + 2 < quads.Length; i += 2)
                        outline.Quad(quads[i], quads[i + 1], quads[i + 2]);
                    break;
                case SKPathVerb.Close: outline.Close(); break;
            }
        }
        return outline;
    }

    /// <summary>
    /// Four cubics round a unit circle, from its leftmost point over the top; 0.552 is the usual
    /// handle length for a quarter circle. Map then stretches and places it.
    /// </summary>
    public static Outline Ellipse(float x, float y, float rx, float ry) =>
        Parse("M-1,0 C-1,-0.552 -0.552,-1 0,-1 C0.552,-1 1,-0.552 1,0 C1,0.552 0.552,1 0,1 C-0.552,1 -1,0.552 -1,0 Z")
            .Map(point => new SKPoint(x + point.X * rx, y + point.Y * ry));

    /// <summary>Completes the right half of an outline, drawn from its top to its bottom, with the left one.</summary>
    public Outline WithMirroredHalf()
    {
        // Expects one open contour. Points are only appended, so the indices up to here stay valid
        // while the loop walks back over them.
        var last = Points.Count - 1;
        var curves = Verbs.Replace("M", "").Replace("Z", "");
        var at = last;
        for (var i = curves.Length - 1; i >= 0; i--)
        {
            if (curves[i] == 'C')
            {
                // A curve run backwards swaps its handles: after M p0 C p1 p2 p3 follow the
                // mirrored p2, p1 and p0.
                Curve(Flip(Points[at - 1]), Flip(Points[at - 2]), Flip(Points[at - 3]));
                at -= 3;
            }
            else
                Line(Flip(Points[--at]));
        }
        Close();
        return this;
    }

    public Outline Mirrored() => Map(Flip);

    public Outline Moved(float x, float y) => Map(point => new SKPoint(point.X + x, point.Y + y));

    /// <summary>
    /// Verbs and Along are copied as they are, so the change may move points but has no way to add
    /// or drop any.
    /// </summary>
    public Outline Map(Func<SKPoint, SKPoint> change)
    {
        var copy = new Outline();
        copy.verbs.Append(verbs);
        copy.Points.AddRange(Points.Select(change));
        copy.Along.AddRange(Along);
        return copy;
    }

    /// <summary>The same outline with more points on its long curves, so that it can bend between their ends.</summary>
    public Outline Finer(float longest)
    {
        var finer = new Outline();
        var next = 0;
        foreach (var verb in Verbs)
            switch (verb)
            {
                // A curve starts at the point before its own three, hence next - 1.
                case 'C': finer.Halves(Points[next - 1], Points[next], Points[next + 1], Points[next + 2], longest); next += 3; break;
                case 'Z': finer.Close(); break;
                default: finer.Add(verb, Points[next++]); break;
            }
        return finer;
    }

    /// <summary>A smooth line through points; it bends sharply where a point is listed in <paramref name="corners"/>.</summary>
    public static Outline Through(IReadOnlyList<SKPoint> points, bool isClosed, params int[] corners)
    {
        var outline = new Outline();
        outline.Move(points[0]);
        var count = points.Count;
        // A closed line wraps round, so -1 is the last point; an open one repeats its end points.
        SKPoint At(int i) => isClosed ? points[(i + count) % count] : points[Math.Clamp(i, 0, count - 1)];
        // A sixth of the way between the neighbours. For open points at x 0, 30 and 60 the first
        // slope is 5 and the second 10, so the first curve has its handles at 5 and 20.
        SKPoint Slope(int i) => corners.Contains((i + count) % count) ? default : Scale(At(i + 1) - At(i - 1), 1 / 6f);
        for (var i = 0; i < (isClosed ? count : count - 1); i++)
        {
            SKPoint from = At(i), to = At(i + 1), leave = Slope(i), arrive = Slope(i + 1);
            // A point without a slope, such as a corner, aims at the other handle. Between two
            // corners 90 apart the handles lie at 30 and 70, which makes a straight line; the
            // second uses the first, so the order counts.
            if (leave == default)
                leave = Scale(to - arrive - from, 1 / 3f);
            if (arrive == default)
                arrive = Scale(to - from - leave, 1 / 3f);
            outline.Curve(from + leave, to - arrive, to);
        }
        if (isClosed)
            outline.Close();
        return outline;
    }

    /// <summary>Makes another outline part of this one.</summary>
    public void Join(Outline other)
    {
        verbs.Append(other.verbs);
        Points.AddRange(other.Points);
    }

    public void Move(SKPoint to) => Add('M', to);
    public void Line(SKPoint to) => Add('L', to);
    public void Curve(SKPoint first, SKPoint second, SKPoint to) => Add('C', first, second, to);
    public void Close() => verbs.Append('Z');

    /// <summary>
    /// The exact cubic for a quadratic curve: 0, 30, 60 gets its handles at 20 and 40.
    /// </summary>
    private void Quad(SKPoint from, SKPoint middle, SKPoint to) =>
        Curve(from + Scale(middle - from, 2 / 3f), to + Scale(middle - to, 2 / 3f), to);

    /// <summary>
    /// Halves the curve without changing its shape until the ends of each piece are near enough. A
    /// straight, even curve of 100 with a longest of 30 becomes four of 25. The limit has to be
    /// above zero for this to end sensibly.
    /// </summary>
    private void Halves(SKPoint from, SKPoint first, SKPoint second, SKPoint to, float longest)
    {
        if (SKPoint.Distance(from, to) <= longest)
        {
            Curve(first, second, to);
            return;
        }
        static SKPoint Middle(SKPoint a, SKPoint b) => Scale(a + b, 0.5f);
        SKPoint leave = Middle(from, first), top = Middle(first, second), arrive = Middle(second, to);
        SKPoint before = Middle(leave, top), after = Middle(top, arrive), middle = Middle(before, after);
        Halves(from, leave, before, middle, longest);
        Halves(middle, after, arrive, to, longest);
    }

    private void Add(char verb, params ReadOnlySpan<SKPoint> points)
    {
        verbs.Append(verb);
        Points.AddRange(points);
    }

    /// <summary>
    /// Mirrors about x = 0, so outlines to be mirrored are drawn around that axis.
    /// </summary>
    private static SKPoint Flip(SKPoint point) => new(-point.X, point.Y);
    private static SKPoint Scale(SKPoint point, float factor) => new(point.X * factor, point.Y * factor);
}
