using System.Globalization;

namespace Engine;

/// <summary>One property of one object over time, as it is written; what type its values have is known once it is bound.</summary>
internal sealed class Track
{
    private readonly List<(float Time, string Value, Curve? Ease)> keys;
    private Type? type;
    private object? read;

    private Track(Markup origin, string path, string property, List<(float, string, Curve?)> keys) =>
        (Origin, Path, Property, this.keys) = (origin, path, property, keys);

    public Markup Origin { get; }
    public string Path { get; }
    public string Property { get; }
    public float Length => keys[^1].Time;

    /// <summary>
    /// Reads <c>0 -80 0, 0.3 0 0 quartOut</c>: a time, the value as templates write it, and how to get there if not simply
    /// smoothly. A single word is a value that holds from the start.
    /// </summary>
    public static Track? Read(Markup origin, string path, string property, string text)
    {
        var keys = new List<(float, string, Curve?)>();
        if (!text.AsSpan().Trim().ContainsAny(' ', ','))
            return new Track(origin, path, property, [(0, text.Trim(), null)]);
        foreach (var key in text.Split(','))
        {
            var words = key.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length < 2 || !float.TryParse(words[0], CultureInfo.InvariantCulture, out var time) || (keys.Count > 0 && time <= keys[^1].Item1))
                return null;
            var ease = words.Length > 2 ? Curve.Named(words[^1]) : null;
            keys.Add((time, string.Join(' ', words[1..(ease is null ? words.Length : ^1)]), ease));
        }
        return new Track(origin, path, property, keys);
    }

    /// <summary>A curve for each number that such a value is made of; null if some value is not of this type.</summary>
    public Curve[]? Curves(Type wanted) => Remember(wanted, () =>
    {
        var values = keys.ConvertAll(key => ValueText.Read(wanted, key.Value));
        if (values.Contains(null))
            return null;
        var curves = new Curve[Four.Size(wanted)];
        for (var i = 0; i < curves.Length; i++)
            curves[i] = Curve.Through([.. keys.Select((key, at) => (key.Time, Four.FromObject(values[at]!)[i], key.Ease))]);
        return curves;
    });

    /// <summary>The values from which a property jumps to the next, each with its time.</summary>
    public (float Time, object Value)[]? Steps(Type wanted) => Remember(wanted, () =>
    {
        Func<Type, string, object?> read = ValueText.CanRead(wanted) ? ValueText.Read : Run.Assets.Find;
        var steps = keys.ConvertAll(key => (key.Time, Value: read(wanted, key.Value)));
        return steps.Exists(static step => step.Value is null) ? null : steps.ToArray() as (float, object)[];
    });

    private T? Remember<T>(Type wanted, Func<T?> make) where T : class
    {
        if (type != wanted)
            (type, read) = (wanted, make());
        return read as T;
    }
}
