/*
 * Builds a Timeline by walking down the markup: Build reads the outermost tracks, and ReadTrack
 * calls itself for groups and ReadClip for clips. Make creates each object, and Fill sets its
 * properties from the attributes. An element that can't be read is added to the mistakes and comes
 * back as null, which OfType drops, so its neighbours are still read.
 */
namespace Engine;

/// <summary>Reads timelines from markup.</summary>
internal sealed class TimelineBuilder(Assets assets, List<Mistake> mistakes)
{
    /// <summary>
    /// Null means that the tag brings no clip class of its own, so the clips of a plain track must
    /// name theirs.
    /// </summary>
    private static readonly Dictionary<string, Type?> Kinds = new()
    {
        ["group"] = null, ["track"] = null, ["figure"] = typeof(FigureClip), ["animator"] = typeof(AnimatorClip), ["effect"] = typeof(EffectClip),
    };

    public Timeline Build(Markup file, string name)
    {
        var root = new TimelineTrack { Tracks = [.. file.Children.Select((child, i) => ReadTrack(child, i.ToString())).OfType<TimelineTrack>()] };
        return new Timeline(file["length"] is { } text ? ReadLength(file, text) : End(root), root) { Name = name };
    }

    /// <summary>
    /// A length that is no number is reported and becomes 0.
    /// </summary>
    private float ReadLength(Markup file, string text) =>
        ValueText.Read(typeof(float), text) as float? ?? Report<float>(file, $"length=\"{text}\" should be a number");

    /// <summary>
    /// The latest end at any depth; a group without clips counts as 0.
    /// </summary>
    private static float End(TimelineTrack track) =>
        track.Clips.Select(static clip => clip.At + clip.Length).Concat(track.Tracks.Select(End)).DefaultIfEmpty().Max();

    private TimelineTrack? ReadTrack(Markup element, string place)
    {
        if (!Kinds.TryGetValue(element.Tag, out var clips))
            return Report<TimelineTrack>(element, $"expected a track or group here, not '{element.Tag}'");
        if (Make<TimelineTrack>(element, typeof(TimelineTrack)) is not { } track)
            return null;
        track.Name = element["name"] ?? "";
        Fill(Without(element, "name"), track);
        if (element.Tag == "group")
            track.Tracks = [.. element.Children.Select((child, i) => ReadTrack(child, $"{place}/{i}")).OfType<TimelineTrack>()];
        else
            track.Clips = [.. element.Children.Select((child, i) => ReadClip(child, clips, $"{place}/{i}")).OfType<TimelineClip>()];
        return track;
    }

    private TimelineClip? ReadClip(Markup element, Type? kind, string place)
    {
        if (element.Tag != "clip")
            return Report<TimelineClip>(element, $"expected a clip here, not '{element.Tag}'");
        if (Make<TimelineClip>(element, kind) is not { } clip)
            return null;
        var isWritten = clip is AnimatorClip && element.Children.Count > 0;
        Fill(isWritten ? Without(element, "loop") : element, clip);
        if (clip is AnimatorClip animated)
        {
            // Only loop goes along, as the other attributes are for the timeline clip and not for
            // its motion.
            if (isWritten)
                animated.Motion = new AnimationBuilder(assets, mistakes).ReadClip(element.With([("loop", element["loop"] ?? "")]), "");
            // Needs Motion to be set already: a clip without a length lasts as long as its motion,
            // or 0 without one.
            if (animated.Length == 0)
                animated.Length = animated.Motion?.Length ?? 0;
        }
        else if (clip is EffectClip { On: "" } effect)
        {
            // The path of child indexes, such as 0/2/1, differs for each clip of a timeline, so
            // effects without a name don't share one.
            effect.On = place;
        }
        return clip;
    }

    private void Fill(Markup element, object record) => new TemplateBuilder(assets, mistakes).FillPlain(element, record);

    private static Markup Without(Markup element, string name) =>
        element.With([.. element.Attributes.Where(attribute => attribute.Name != name)], []);

    /// <summary>
    /// A class named in the markup wins over the default. It needs a constructor without
    /// parameters, which need not be public.
    /// </summary>
    private T? Make<T>(Markup element, Type? otherwise) where T : class
    {
        var type = element["class"] is { } name ? TypeNames.Find(name) : otherwise;
        if (type is { IsAbstract: false } && typeof(T).IsAssignableFrom(type))
            return (T)Activator.CreateInstance(type, nonPublic: true)!;
        return Report<T>(element, $"no {typeof(T).Name} class '{element["class"]}'");
    }

    private T? Report<T>(Markup at, string text)
    {
        mistakes.Add(new Mistake(at.File, at.Line, text));
        return default;
    }
}
