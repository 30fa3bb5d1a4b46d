/*
 * Turns the text of markup into typed values through a table with one reader for each type; enums
 * have no entry and are parsed by their names. Read takes the text literally first and only when
 * that gives null asks Run.Assets.FindValue for a text of that name, which is then read the same
 * way. That second text is not looked up again, so a named value cannot be the name of another.
 * Null means failure all the way through, and Describe words what would have fitted.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Reads the values that markup writes: "0 84" as a point, "#13A0A1" as a colour, "Evening Night" as flags.</summary>
internal static class ValueText
{
    /// <summary>
    /// Keyed by the bare type. Number readers parse with the invariant culture, so "0.5" means the
    /// same on every system. Numbers gives an empty array for bad input, which fits no list pattern
    /// and ends as null. "0 84" becomes the Vector3 (0, 84, 1), and the Insets "10 20" become left
    /// 10, top 20, right 10, bottom 20. The string reader never gives null, so such text is never
    /// looked up as a name.
    /// </summary>
    private static readonly Dictionary<Type, Func<string, object?>> Readers = new()
    {
        [typeof(string)] = static text => text.Replace("\\n", "\n"),
        [typeof(bool)] = static text => text switch { "true" => true, "false" => false, _ => null },
        [typeof(int)] = static text => int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(long)] = static text => long.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(float)] = static text => float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(double)] = static text => double.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(Color)] = static text => Color.TryParse(text, out var value) ? value : null,
        [typeof(Vector2)] = static text => Numbers(text) switch
        {
            [var x, var y] => new Vector2(x, y),
            [var both] => new Vector2(both),
            _ => null,
        },
        [typeof(Vector3)] = static text => Numbers(text) switch
        {
            [var x, var y, var z] => new Vector3(x, y, z),
            [var x, var y] => new Vector3(x, y, 1),
            [var all] => new Vector3(all),
            _ => null,
        },
        [typeof(Insets)] = static text => Numbers(text) switch
        {
            [var left, var top, var right, var bottom] => new Insets(left, top, right, bottom),
            [var sides, var ends] => new Insets(sides, ends, sides, ends),
            [var all] => new Insets(all, all, all, all),
            _ => null,
        },
        [typeof(Rectangle)] = static text => Numbers(text) is [var x, var y, var w, var h] ? new Rectangle(x, y, w, h) : null,
        [typeof(TextGradient)] = TextGradient.Read,
        [typeof(Curve)] = Curve.Read,
        [typeof(Between)] = static text => Between.Read(text),
        [typeof(LayerMask)] = static text => text.Split(' ') is var names && names.All(static name => Layers.Of(name) >= 0)
            ? LayerMask.Of(names) : null,
    };

    /// <summary>Whether values of this type are written as text, and not as a reference.</summary>
    public static bool CanRead(Type type) => Readers.ContainsKey(Bare(type)) || Bare(type).IsEnum;

    /// <summary>The value, or null for a text that does not fit the type and is no name that the theme gives to one that does.</summary>
    public static object? Read(Type type, string text) =>
        ReadPlain(Bare(type), text) ?? (Run.Assets.FindValue(text) is { } named ? ReadPlain(Bare(type), named) : null);

    /// <summary>
    /// The type must already be bare, and either be in the table or be an enum, since Enum.TryParse
    /// throws for other types.
    /// </summary>
    private static object? ReadPlain(Type type, string text)
    {
        if (Readers.TryGetValue(type, out var reader))
            return reader(text);
        // Enum.TryParse wants commas between flags, so "Evening Night" is parsed as
        // "Evening,Night". It would also take "3" or "-1", which the digit test turns away. That
        // test has to come second: it indexes the first character, and only a successful parse
        // proves that there is one.
        return Enum.TryParse(type, text.Replace(' ', ','), ignoreCase: true, out var value)
            && !char.IsAsciiDigit(text.AsSpan().TrimStart("-")[0]) ? value : null;
    }

    /// <summary>How a value of this type is written, for whoever got it wrong.</summary>
    public static string Describe(Type type)
    {
        type = Bare(type);
        if (type.IsEnum)
            return $"one of {string.Join(", ", Enum.GetNames(type))}";
        if (type == typeof(Color))
            return "a colour like #13A0A1";
        if (type == typeof(TextGradient))
            return "two or four colours";
        if (type == typeof(bool))
            return "true or false";
        if (type == typeof(Vector2))
            return "two numbers";
        if (type == typeof(Curve))
            return $"one of {Curve.Names}, or points like 0 0, 0.3 1";
        if (type == typeof(Between))
            return "one number, or two to draw from";
        if (type == typeof(Insets))
            return "one, two or four numbers";
        return type == typeof(int) || type == typeof(long) ? "a whole number" : type == typeof(float) ? "a number" : $"a {type.Name}";
    }

    /// <summary>
    /// GetUnderlyingType gives null for all but Nullable types, so float? and float both come out
    /// as float.
    /// </summary>
    public static Type Bare(Type type) => Nullable.GetUnderlyingType(type) ?? type;

    /// <summary>
    /// Repeated separators count as one, so "0, 84" gives two numbers. A single bad part empties
    /// the whole result, and callers tell the cases apart by length alone.
    /// </summary>
    public static float[] Numbers(string text)
    {
        var parts = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            if (!float.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]))
                return [];
        return numbers;
    }
}
