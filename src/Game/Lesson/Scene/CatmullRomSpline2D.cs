/*
 * Evaluates a Catmull-Rom curve through a copy of the given points: GetValue picks the segment,
 * CalcVal blends it as a cubic.
 */
using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A smooth way through a few points.</summary>
public sealed class CatmullRomSpline2D(List<Vector2> data)
{
    private const float Power = 0.5f;

    private readonly Vector2[] points = [.. data];

    /// <param name="t">0 for the first point, 1 for the last.</param>
    public Vector2 GetValue(float t)
    {
        var way = (points.Length - 1) * Math.Clamp(t, 0, 1);
        // With 4 points, t = 1 gives way 3, but i stays 2, so the last segment is evaluated at 1.
        var i = Math.Min((int)way, points.Length - 2);
        Vector2 start = At(i), end = At(i + 1);
        return CalcVal(start, end, (end - At(i - 1)) * Power, (At(i + 2) - start) * Power, way - i);
    }

    public static Vector2 CalcVal(Vector2 start, Vector2 end, Vector2 startTangent, Vector2 endTangent, float t) =>
        start + startTangent * t
        + (3 * end - 3 * start - 2 * startTangent - endTangent) * t * t
        + (2 * start - 2 * end + startTangent + endTangent) * t * t * t;

    /// <summary>
    /// Clamping makes an end point its own missing neighbour.
    /// </summary>
    private Vector2 At(int i) => points[Math.Clamp(i, 0, points.Length - 1)];
}
