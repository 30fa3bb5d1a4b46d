using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Numbers, vectors and colours as four numbers, so that whatever moves them needs one way to do it.
/// </summary>
internal static class Four
{
    private static readonly Dictionary<Type, int> Sizes = new()
    {
        [typeof(float)] = 1, [typeof(int)] = 1, [typeof(Vector2)] = 2, [typeof(Vector3)] = 3,
        [typeof(Color)] = 4, [typeof(Insets)] = 4, [typeof(Rectangle)] = 4,
    };

    /// <summary>How many numbers a type is made of; 0 for one that can only jump from value to value.</summary>
    public static int Size(Type type) => Sizes.GetValueOrDefault(type);

    public static Vector4 From<T>(T value)
    {
        if (typeof(T) == typeof(int))
            return new Vector4(Unsafe.As<T, int>(ref value), 0, 0, 0);
        var four = Vector4.Zero;
        Unsafe.As<Vector4, T>(ref four) = value;
        return four;
    }

    public static T To<T>(Vector4 four)
    {
        if (typeof(T) != typeof(int))
            return Unsafe.As<Vector4, T>(ref four);
        var whole = (int)MathF.Round(four.X);
        return Unsafe.As<int, T>(ref whole);
    }

    public static Vector4 FromObject(object value) => value switch
    {
        float number => From(number),
        int number => From(number),
        Vector2 vector => From(vector),
        Vector3 vector => From(vector),
        Color color => From(color),
        Insets insets => From(insets),
        Rectangle rectangle => From(rectangle),
        _ => throw new ArgumentException($"{value.GetType()} is not made of numbers"),
    };
}
