using System.Globalization;

namespace Engine;

/// <summary>
/// A number over time: smooth between its keys, constant outside them. It is also how a movement is eased, from 0 to 1.
/// Never changes once made.
/// </summary>
public sealed class Curve
{
    /// <summary>A point with the slopes at which the curve arrives and leaves. An infinite slope makes a step.</summary>
    public readonly record struct Key(float Time, float Value, float In = 0, float Out = 0);

    private readonly Key[] keys;

    /// <param name="keys">In the order of their times.</param>
    public Curve(params ReadOnlySpan<Key> keys) => this.keys = keys.ToArray();

    public IReadOnlyList<Key> Keys => keys;

    public float At(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (!(time > keys[0].Time))
            return keys[0].Value;
        if (time >= keys[^1].Time)
            return keys[^1].Value;
        int low = 0, high = keys.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (keys[middle].Time <= time)
                low = middle;
            else
                high = middle;
        }
        ref readonly var from = ref keys[low];
        ref readonly var to = ref keys[high];
        if (!float.IsFinite(from.Out) || !float.IsFinite(to.In))
            return from.Value;
        var length = to.Time - from.Time;
        var t = (time - from.Time) / length;
        var rise = to.Value - from.Value;
        var (start, end) = (from.Out * length, to.In * length);
        return from.Value + t * (start + t * (3 * rise - 2 * start - end + t * (start + end - 2 * rise)));
    }

    // Easings

    /// <summary>Sets off at once and comes softly to rest; what everything does that asks for nothing else.</summary>
    public static Curve Smooth { get; } = new(new Key(0, 0, 2, 2), new Key(1, 1));
    public static Curve Linear { get; } = new(new Key(0, 0, 1, 1), new Key(1, 1, 1, 1));

    /// <summary>Waits, then jumps.</summary>
    public static Curve Step { get; } = new(new Key(0, 0, 0, float.PositiveInfinity), new Key(1, 1, float.PositiveInfinity));

    public static Curve QuartOut { get; } = Trace(8,
        static t => 1 - MathF.Pow(1 - t, 4),
        static t => 4 * MathF.Pow(1 - t, 3));

    public static Curve ExpoOut { get; } = Trace(16,
        static t => t >= 1 ? 1 : 1 - MathF.Pow(2, -10 * t),
        static t => 10 * MathF.Log(2) * MathF.Pow(2, -10 * t));

    /// <summary>Falls to the end and bounces off it three times.</summary>
    public static Curve BounceOut { get; } = new(
        new Key(0, 0), new Key(4 / 11f, 1, 5.5f, -2.75f), new Key(8 / 11f, 1, 2.75f, -1.375f),
        new Key(10 / 11f, 1, 1.375f, -0.6875f), new Key(1, 1, 0.6875f));

    private static readonly Dictionary<string, Curve> Easings = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(Smooth)] = Smooth, [nameof(Linear)] = Linear, [nameof(Step)] = Step,
        [nameof(QuartOut)] = QuartOut, [nameof(ExpoOut)] = ExpoOut, [nameof(BounceOut)] = BounceOut,
    };

    internal static Curve? Named(string easing) => Easings.GetValueOrDefault(easing);

    internal static string Names { get; } = string.Join(", ", Easings.Keys);

    /// <summary>Follows a function so closely, by its slopes, that no eye and hardly a test sees the difference.</summary>
    private static Curve Trace(int parts, Func<float, float> value, Func<float, float> slope)
    {
        var keys = new Key[parts + 1];
        for (var i = 0; i <= parts; i++)
            keys[i] = new Key(i / (float)parts, value(i / (float)parts), slope(i / (float)parts), slope(i / (float)parts));
        return new Curve(keys);
    }

    /// <summary>Up and down around a middle, so many times in a length, from the given share of a round.</summary>
    internal static Curve Wave(float length, float middle, float swing, float times, float phase)
    {
        var keys = new Key[Math.Max(2, (int)MathF.Ceiling(MathF.Abs(times) * 8) + 1)];
        for (var i = 0; i < keys.Length; i++)
        {
            var share = i / (keys.Length - 1f);
            var (sin, cos) = MathF.SinCos(MathF.Tau * (times * share + phase));
            var slope = cos * swing * MathF.Tau * times / length;
            keys[i] = new Key(share * length, middle + sin * swing, slope, slope);
        }
        return new Curve(keys);
    }

    // Through points

    /// <summary>
    /// A curve through points: by itself smooth without shooting past any of them, or eased towards a point as that says.
    /// </summary>
    internal static Curve Through(ReadOnlySpan<(float Time, float Value, Curve? Ease)> points)
    {
        var keys = new List<Key>();
        for (var i = 0; i < points.Length; i++)
        {
            var (time, value, ease) = points[i];
            var slope = Slope(points, i);
            if (ease is not null && i > 0)
            {
                var (fromTime, fromValue, _) = points[i - 1];
                var (length, rise) = (time - fromTime, value - fromValue);
                var steepness = rise / length;
                keys[^1] = keys[^1] with { Out = ease.keys[0].Out * steepness };
                foreach (var key in ease.keys.AsSpan(1..^1))
                    keys.Add(new Key(fromTime + key.Time * length, fromValue + key.Value * rise, key.In * steepness, key.Out * steepness));
                keys.Add(new Key(time, value, ease.keys[^1].In * steepness, slope));
            }
            else
            {
                keys.Add(new Key(time, value, slope, slope));
            }
        }
        return new Curve([.. keys]);
    }

    /// <summary>Flat at the ends and at every turn, else between the slopes on both sides.</summary>
    private static float Slope(ReadOnlySpan<(float Time, float Value, Curve?)> points, int at)
    {
        if (at == 0 || at == points.Length - 1)
            return 0;
        var (before, after) = (points[at].Time - points[at - 1].Time, points[at + 1].Time - points[at].Time);
        var rising = (points[at].Value - points[at - 1].Value) / before;
        var going = (points[at + 1].Value - points[at].Value) / after;
        if (rising * going <= 0)
            return 0;
        return 3 * (before + after) / ((2 * after + before) / rising + (after + 2 * before) / going);
    }

    // Text

    /// <summary>
    /// Reads an easing's name, or points as <c>0 0, 0.2 1.1, 0.3 1 linear</c>: a time, a value and, if wanted, how the
    /// curve gets there: an easing, or its slope (one number, or those before and after).
    /// </summary>
    internal static Curve? Read(string text)
    {
        if (Named(text.Trim()) is { } easing)
            return easing;
        var points = new List<(float, float, Curve?)>();
        var slopes = new List<(int At, float In, float Out)>();
        foreach (var point in text.Split(','))
        {
            var words = point.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var ease = words.Length == 3 ? Named(words[2]) : null;
            var numbers = words.Take(ease is null ? words.Length : 2)
                .Select(static word => float.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : float.NaN).ToArray();
            if (numbers.Length is < 2 or > 4 || numbers.Any(float.IsNaN) || (points.Count > 0 && numbers[0] <= points[^1].Item1))
                return null;
            if (numbers.Length > 2)
                slopes.Add((points.Count, numbers[2], numbers[^1]));
            points.Add((numbers[0], numbers[1], ease));
        }
        var curve = Through([.. points]);
        foreach (var (at, into, outOf) in slopes)
        {
            var index = Array.FindIndex(curve.keys, key => key.Time == points[at].Item1);
            curve.keys[index] = curve.keys[index] with { In = into, Out = outOf };
        }
        return curve;
    }
}
