/*
 * Holds a box as plain values for Placement, which builds it around a pivot and tests points
 * against it.
 */
using System.Numerics;

namespace Engine;

/// <summary>A rectangle from its lower left corner; y grows upwards.</summary>
public record struct Rectangle(float X, float Y, float Width, float Height)
{
    public readonly float Right => X + Width;
    public readonly float Top => Y + Height;
    public readonly Vector2 Min => new(X, Y);
    public readonly Vector2 Max => new(X + Width, Y + Height);
    public readonly Vector2 Size => new(Width, Height);
    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    /// <summary>
    /// Left and lower edges count, right and upper ones do not.
    /// </summary>
    public readonly bool Contains(Vector2 point) =>
        point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>
    /// Size (200, 100) with pivot (0.5, 0) starts at (-100, 0).
    /// </summary>
    public static Rectangle FromSize(Vector2 size, Vector2 pivot) =>
        new(-size.X * pivot.X, -size.Y * pivot.Y, size.X, size.Y);
}
