using System.Numerics;

namespace BRIO.AprilFool;

internal static class MyMath
{
    private const float Shortest = 0.00001f;

    /// <summary>Limits how large a number is, and leaves its sign. Zero counts as positive.</summary>
    public static float AbsoluteClamp(float value, float min, float max) => (value < 0 ? -1 : 1) * Math.Clamp(Math.Abs(value), min, max);

    /// <summary>The same direction with the length 1. Nothing stays nothing.</summary>
    public static Vector2 Normalize(Vector2 value) => value.Length() < Shortest ? Vector2.Zero : Vector2.Normalize(value);

    /// <summary>A quarter turn to the left: from a way to the right to the side of the sky.</summary>
    public static Vector2 Upwards(Vector2 way) => new(-way.Y, way.X);
}

/// <summary>The latest values of a row.</summary>
public sealed class RingBuffer<T>(int size) where T : struct
{
    private readonly T[] values = new T[size];
    private int nextIndex;

    public int Count { get; private set; }

    public void Add(T value)
    {
        values[nextIndex] = value;
        nextIndex = (nextIndex + 1) % values.Length;
        Count = Math.Min(Count + 1, values.Length);
    }

    /// <summary>The newest is 0. Beyond <see cref="Count"/> stands what was there before.</summary>
    public T TakeAt(int index) => values[(nextIndex - 1 - index + 2 * values.Length) % values.Length];

    /// <summary>Begins anew; the old values can still be read.</summary>
    public void Clear() => (nextIndex, Count) = (0, 0);
}
