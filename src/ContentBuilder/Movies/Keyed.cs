using System.Globalization;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>One or more numbers over time, as the source of a movie writes them.</summary>
/// <remarks>
/// <c>40 20</c> stays; <c>0 0 -36, 0.3 0 0 quartOut</c> goes from time to time, each with its values and, if wanted, how to
/// get there. A part after a plus sign swings on top of that: <c>+ wave 0 6 2.5 0.25</c> is 6 down and up in 2.5 seconds,
/// a quarter of its round ahead.
/// </remarks>
internal sealed class Keyed
{
    private readonly Curve[] curves;
    private readonly float[] reach;
    private readonly float period = 1;
    private readonly float ahead;

    private Keyed(Curve[] curves, float[] swing)
    {
        this.curves = curves;
        reach = swing.Length == 0 ? new float[curves.Length] : swing[..curves.Length];
        if (swing.Length > curves.Length)
            (period, ahead) = (swing[curves.Length], swing.ElementAtOrDefault(curves.Length + 1));
    }

    /// <summary>From this time on, and up to the other one, something changes.</summary>
    public float Start => IsSwinging ? float.NegativeInfinity : curves.Min(static curve => curve.Keys[0].Time);
    public float End => IsSwinging ? float.PositiveInfinity : curves.Max(static curve => curve.Keys[^1].Time);

    private bool IsSwinging => Array.Exists(reach, static part => part != 0);

    public static Keyed Constant(params ReadOnlySpan<float> values)
    {
        var curves = new Curve[values.Length];
        for (var i = 0; i < curves.Length; i++)
            curves[i] = new Curve(new Curve.Key(0, values[i]));
        return new Keyed(curves, []);
    }

    public float[] At(float time)
    {
        var swing = MathF.Sin((time / period + ahead) * MathF.Tau);
        var values = new float[curves.Length];
        for (var i = 0; i < values.Length; i++)
            values[i] = curves[i].At(time) + reach[i] * swing;
        return values;
    }

    /// <param name="count">How many numbers a value has. One number alone stands for all of them.</param>
    public static Keyed? Read(string text, int count)
    {
        var parts = text.Split('+');
        var swing = Array.Empty<float>();
        if (parts.Length > 1)
        {
            var words = Words(parts[1]);
            swing = words is ["wave", ..] ? Numbers(words[1..]) : [];
            if (swing.Length < count + 1 || swing.Length > count + 2)
                return null;
        }
        var points = new List<(float Time, float[] Values, Curve? Ease)>();
        var keys = (parts[0].Trim() is { Length: > 0 } way ? way : "0").Split(',');
        foreach (var key in keys)
        {
            var words = Words(key);
            var ease = words.Length > 2 ? Curve.Named(words[^1]) : null;
            var numbers = Numbers(words[..(ease is null ? ^0 : ^1)]);
            if (keys.Length == 1 && (numbers.Length == count || numbers.Length == 1))
                numbers = [0, .. numbers];
            if (numbers.Length == 2)
                numbers = [numbers[0], .. Enumerable.Repeat(numbers[1], count)];
            if (numbers.Length != count + 1 || (points.Count > 0 && numbers[0] <= points[^1].Time))
                return null;
            points.Add((numbers[0], numbers[1..], ease));
        }
        var curves = new Curve[count];
        for (var i = 0; i < count; i++)
            curves[i] = Curve.Through([.. points.Select(point => (point.Time, point.Values[i], point.Ease))]);
        return new Keyed(curves, swing);
    }

    private static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static float[] Numbers(string[] words)
    {
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], CultureInfo.InvariantCulture, out numbers[i]))
                return [];
        return numbers;
    }
}
