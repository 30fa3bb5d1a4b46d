/*
 * Holds the curves and drawing changes of one motion and reads them from markup. The static Read
 * makes a motion that belongs to no view yet, filling gaps from the one that "from" names. For
 * then makes a copy for each view, with its name and signs. The values themselves stay unmirrored;
 * BoundMotion applies Aside and Ahead when it binds them.
 */
using System.Globalization;

namespace Engine;

/// <summary>One movement of a skeletal figure, seen from one side.</summary>
public sealed class SkeletonMotion
{
    /// <summary>
    /// The position is the channel number that BonePose's indexer and the signs in BoundMotion go
    /// by, so the order must match theirs.
    /// </summary>
    private static readonly string[] Channels = ["x", "y", "turn", "wide", "tall", "front"];

    private readonly Dictionary<(string Bone, int Channel), Curve> curves = [];
    private readonly Dictionary<string, (float Time, string Drawing)[]> shows = [];

    private SkeletonMotion(string name, float length) => (Name, Length) = (name, length);

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    internal string View { get; private init; } = "";

    /// <summary>-1 where what goes to the right in the markup goes to the left.</summary>
    internal int Aside { get; private init; } = 1;

    /// <summary>-1 where the viewer sees the figure's back, and what is before her lies behind her.</summary>
    internal int Ahead { get; private init; } = 1;

    internal IReadOnlyDictionary<(string Bone, int Channel), Curve> Curves => curves;
    internal IReadOnlyDictionary<string, (float Time, string Drawing)[]> Shows => shows;

    internal SkeletonMotion For(Markup view)
    {
        var name = view["name"] ?? "";
        // View "02" makes "003_walk" into "02_003_walk".
        var motion = new SkeletonMotion($"{name}_{Name}", Length)
        {
            View = name, Aside = view["mirrored"] == "true" ? -1 : 1, Ahead = view["behind"] == "true" ? -1 : 1,
        };
        motion.TakeOver(this);
        return motion;
    }

    internal static SkeletonMotion Read(Markup element, Dictionary<string, SkeletonMotion> before, List<Mistake> mistakes)
    {
        // A length that is missing, unreadable, zero or negative becomes 1 second.
        var length = float.TryParse(element["length"], CultureInfo.InvariantCulture, out var seconds) && seconds > 0 ? seconds : 1;
        // The length has to be known before the children are read, since waves are laid out over
        // it.
        var motion = new SkeletonMotion(element["name"] ?? "", length);
        foreach (var child in element.Children)
            foreach (var (name, text) in child.Attributes)
                if (name != "of" && !motion.Read(child, name, text))
                    mistakes.Add(new Mistake(child.File, child.Line, $"{name}=\"{text}\" says nothing that a figure can do"));
        if (element["from"] is not { } from)
            return motion;
        // Runs after the motion's own children, because TakeOver only fills what is still free.
        // Only motions already read can be found.
        if (before.TryGetValue(from, out var other))
            motion.TakeOver(other);
        else
            mistakes.Add(new Mistake(element.File, element.Line, $"no motion '{from}' before this one"));
        return motion;
    }

    private void TakeOver(SkeletonMotion other)
    {
        // Goes by bone and channel: a motion with its own turn for a bone still takes over that
        // bone's y.
        foreach (var (key, curve) in other.curves)
            curves.TryAdd(key, curve);
        foreach (var (slot, steps) in other.shows)
            shows.TryAdd(slot, steps);
    }

    private bool Read(Markup element, string name, string text)
    {
        if (element.Tag == "show")
        {
            // "open, 0.6 closed" gives open at 0 and closed at 0.6; a step of one word starts at
            // 0.
            var steps = text.Split(',').Select(static step => step.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToList();
            var times = steps.ConvertAll(static step => step.Length == 1 ? 0 : TimeOf(step[0]));
            shows[name] = [.. steps.Select((step, i) => (times[i], step[^1]))];
            return !times.Exists(float.IsNaN);
        }
        var channel = Array.IndexOf(Channels, name);
        // False makes the caller note a mistake, be it for the tag, a missing "of", an unknown
        // channel or unreadable text.
        if (element.Tag != "bone" || element["of"] is not { } bones || channel < 0 || Curve(text) is not { } curve)
            return false;
        // The bones listed share one curve, and a later entry for the same bone and channel
        // replaces it.
        foreach (var bone in bones.Split(' '))
            curves[(bone, channel)] = curve;
        return true;
    }

    /// <summary>
    /// NaN marks an unreadable time, so that one check over the whole list finds it.
    /// </summary>
    private static float TimeOf(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var time) ? time : float.NaN;

    private Curve? Curve(string text)
    {
        // A wave takes three or four numbers: "wave 3 3 2" has middle 3, swing 3, two rounds in
        // the length and a start at 0.
        if (text.StartsWith("wave "))
            return ValueText.Numbers(text[5..]) is [var middle, var swing, var times, .. var rest] && rest.Length < 2
                ? Engine.Curve.Wave(Length, middle, swing, times, rest.Length > 0 ? rest[0] : 0) : null;
        // A lone number is tried first and becomes a single key at time 0; other text is read as
        // times and values.
        return float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? new Curve(new Curve.Key(0, number)) : Engine.Curve.Read(text);
    }
}
