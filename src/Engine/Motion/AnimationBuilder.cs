/*
 * Turns parsed markup into an Animation, or into a single Clip when the root tag is clip. Reading
 * goes down from layer to state to clip, and each level builds its object from what the level
 * below returns. Mistakes in the text do not stop it: they go into the list that the caller passed
 * in, with file and line, and reading continues with a default. A result alone therefore does not
 * show that the markup was right.
 */
using System.Globalization;

namespace Engine;

/// <summary>Reads animations and single clips from markup.</summary>
/// <remarks>
/// <code>
/// &lt;animation>
///   &lt;state name="In" then="Idle">
///     &lt;animate alpha="0 0, 0.1 1" move="0 -80 0, 0.3 0 0 quartOut"/>
///     &lt;animate of="panel/star" active="0 false, 0.2 true" scale="0.2 0, 0.3 1.2, 0.4 1"/>
///     &lt;call method="OnOpened"/>
///   &lt;/state>
///   &lt;state name="Idle" loop="true"> … &lt;/state>
/// &lt;/animation>
/// </code>
/// <c>move</c>, <c>turn</c> and <c>scale</c> count from where the object stands by itself; everything else is set as
/// templates set it.
/// </remarks>
internal sealed class AnimationBuilder(Assets assets, List<Mistake> mistakes)
{
    private const string BaseLayer = "Base Layer";

    public Asset Build(Markup file, string name) => file.Tag == "clip" ? ReadClip(file, name) : ReadAnimation(file, name);

    private Animation ReadAnimation(Markup file, string name)
    {
        var layers = new List<Animation.Layer>();
        // States straight under the root form a layer of their own, with the root's start. It is
        // added first and so has index 0, and Animation prefers its states to others of the same
        // name in later layers.
        if (file.Children.Any(static child => child.Tag == "state"))
            layers.Add(ReadLayer(file, BaseLayer));
        foreach (var child in file.Children)
            if (child.Tag == "layer")
                layers.Add(ReadLayer(child, child["name"] ?? ""));
            else if (child.Tag != "state")
                Report(child, $"expected a state or layer here, not '{child.Tag}'");
        return new Animation(layers) { Name = name };
    }

    private Animation.Layer ReadLayer(Markup element, string name)
    {
        CheckNames(element, "name", "start");
        var states = new List<Animation.State>();
        foreach (var child in element.Children.Where(static child => child.Tag == "state"))
        {
            var state = ReadState(child);
            // The second one is reported but still added; lookups by name return the first.
            if (states.Exists(other => other.Name == state.Name))
                Report(child, $"state '{state.Name}' stands twice");
            states.Add(state);
        }
        // Checked only after all states are read, so that a state may name one further down.
        foreach (var child in element.Children)
            foreach (var next in Words(child["then"]))
                if (!states.Exists(state => state.Name == next))
                    Report(child, $"no state '{next}'");
        if (element["start"] is { } start && !states.Exists(state => state.Name == start))
            Report(element, $"no state '{start}'");
        return new Animation.Layer(name, element["start"], states);
    }

    private Animation.State ReadState(Markup element)
    {
        CheckNames(element, "name", "length", "loop", "clip", "then", "on", "blend");
        // With a clip attribute the clip comes from the assets, and the element's own tracks,
        // length and loop are not read. Without one, the state element itself is read as a clip.
        var clip = element["clip"] is { } path ? assets.Find(typeof(Clip), path) as Clip : ReadClip(element, element["name"] ?? "");
        if (clip is null)
            Report(element, $"no clip '{element["clip"]}'");
        return new Animation.State(element["name"] ?? "", clip ?? ReadClip(element, ""))
        {
            Then = Words(element["then"]), On = element["on"], Blend = Number(element, "blend") ?? 0,
        };
    }

    public Clip ReadClip(Markup element, string name)
    {
        var tracks = new List<Track>();
        // Each attribute but "of" becomes a track, so one element can move and fade the same
        // object.
        foreach (var child in element.Children.Where(static child => child.Tag == "animate"))
            foreach (var (property, text) in child.Attributes)
                if (property == "of")
                    continue;
                else if (Track.Read(child, child["of"] ?? "", property, text) is { } track)
                    tracks.Add(track);
                else
                    Report(child, $"{property}=\"{text}\" should be times and values like \"0 0, 0.3 1\"");

        var calls = element.Children.Where(static child => child.Tag == "call").ToList();
        var times = calls.ConvertAll(call => Number(call, "at"));
        // Without a usable length, the longest track or latest timed call decides, or 0 if there
        // is neither: tracks of 0.3 and 0.4 with a call at 0.5 give 0.5. Calls without a time are
        // left out, as they take theirs from this result.
        var length = Number(element, "length") ?? tracks.Select(static track => track.Length).Concat(times.OfType<float>()).DefaultIfEmpty().Max();
        foreach (var child in element.Children)
            if (child.Tag is not ("animate" or "call"))
                Report(child, $"expected animate or call here, not '{child.Tag}'");
        return new Clip(length, tracks, [.. calls.Select((call, i) => ReadCall(call, times[i] ?? length))])
        {
            Name = name, Loop = element["loop"] == "true",
        };
    }

    /// <summary>A call without a time is made at the end.</summary>
    private Clip.TimedCall ReadCall(Markup element, float time)
    {
        CheckNames(element, "at", "of", "method");
        // Only the first space splits: "Play big star" gives Play and "big star", while "Play"
        // alone gives a null argument.
        var words = (element["method"] ?? "").Split(' ', 2);
        return new Clip.TimedCall(element, time, element["of"] ?? "", words[0], words.Length > 1 ? words[1] : null);
    }

    /// <summary>
    /// Null for a missing and for a malformed number, but only the latter is reported; callers
    /// choose the default.
    /// </summary>
    private float? Number(Markup element, string name)
    {
        if (element[name] is not { } text)
            return null;
        if (float.TryParse(text, CultureInfo.InvariantCulture, out var number))
            return number;
        Report(element, $"{name}=\"{text}\" should be a number");
        return null;
    }

    private void CheckNames(Markup element, params ReadOnlySpan<string> known)
    {
        foreach (var (name, _) in element.Attributes)
            if (!known.Contains(name))
                Report(element, $"no attribute '{name}' on {element.Tag}");
    }

    private static string[] Words(string? text) => text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];

    private void Report(Markup at, string text) => mistakes.Add(new Mistake(at.File, at.Line, text));
}
