/*
 * Turns the paths and names in a clip into tracks and calls that hold their target objects, so
 * that playing it needs no more searching. Bind first finds the object below the root, then the
 * property or method on it, and picks a moving track for values made of numbers or a stepped one
 * for the rest. Whatever is missing goes to the report callback and is left out, while the rest of
 * the clip still plays.
 */
namespace Engine;

/// <summary>Finds what clips name below one object, each thing once, and reports what is not there.</summary>
internal sealed class Stage(SceneObject root, Action<Mistake> report)
{
    /// <summary>
    /// Clips that move the same thing must share its lane: a second RestLane would take the place
    /// to which the first has moved the object for its rest.
    /// </summary>
    private readonly Dictionary<(object Owner, string Name), Lane> lanes = [];
    private readonly Dictionary<Clip, BoundClip> clips = [];

    /// <summary>The clip, ready to move this object and what is below it.</summary>
    public BoundClip Bind(Clip clip)
    {
        // Tracks without a target are dropped, but a call without one stays as null, because
        // BoundClip matches calls with clip.Calls by index. A clip is searched, and its mistakes
        // reported, only at its first bind.
        if (!clips.TryGetValue(clip, out var bound))
            clips[clip] = bound = new BoundClip(clip, [.. clip.Tracks.Select(Bind).OfType<BoundTrack>()], [.. clip.Calls.Select(Bind)]);
        return bound;
    }

    private BoundTrack? Bind(Track track)
    {
        if (Find(track.Origin, track.Path) is not { } item)
            return null;
        if (Find(item, track.Property) is not var (owner, member))
        {
            Report(track.Origin, $"no property '{track.Property}' on {item.Name}");
            return null;
        }
        if (Four.Size(member.Type) > 0)
        {
            if (track.Curves(member.Type) is { } curves)
                return new MovingTrack(LaneOf(owner, member, track.Property), curves);
        }
        else if (track.Steps(member.Type) is { } steps)
        {
            return new SteppedTrack(owner, member, steps);
        }
        Report(track.Origin, $"the values of {track.Property} should each be {ValueText.Describe(member.Type)}");
        return null;
    }

    private Call? Bind(Clip.TimedCall call)
    {
        if (Find(call.Origin, call.Path) is not { } item)
            return null;
        // The first component that has the method gets the call. Looking it up now reports a wrong
        // name at binding, not when the call is due.
        foreach (var component in item.ComponentList)
            if (Call.Find(component.GetType(), call.Method) is not null)
                return new Call { Target = component, Method = call.Method, Argument = call.Argument };
        Report(call.Origin, $"no method '{call.Method}' on {item.Name}");
        return null;
    }

    private SceneObject? Find(Markup origin, string path)
    {
        var item = path is "" or "." ? root : root.Child(path);
        if (item is null)
            Report(origin, $"no object '{path}'");
        return item;
    }

    private Lane LaneOf(object owner, Member member, string name)
    {
        if (lanes.TryGetValue((owner, name), out var lane))
            return lane;
        lane = Lane.Of(owner, member);
        if (name is "move" or "turn" or "scale")
            lane = new RestLane(lane, isFactor: name == "scale");
        return lanes[(owner, name)] = lane;
    }

    /// <summary>The names of the place come first, as in templates; <c>Image.color</c> asks for one component's property.</summary>
    private static (object, Member)? Find(SceneObject item, string name)
    {
        switch (name)
        {
            case "move": return (item.Place, Members.Of(typeof(Placement)).Find(nameof(Placement.Offset))!);
            case "turn": return (item.Place, Members.Of(typeof(Placement)).Find(nameof(Placement.Angle))!);
            case "active": return (item, Members.Of(typeof(SceneObject)).Find(nameof(SceneObject.Active))!);
            // A group fades what is below it too.
            case "alpha" when item.ComponentList.Find(static component => component is Group) is { } group: return Find(group, name);
        }
        // The place hides a component's property of the same name, which can then still be reached
        // through the component's type name.
        if (Find(item.Place, name) is { } place)
            return place;
        // For "Image.color" the dot is at 5: a component whose type is called Image, in any case,
        // is searched for "color". The first such component decides, even if it lacks the
        // property.
        var dot = name.IndexOf('.');
        foreach (var component in item.ComponentList)
            if (Find(component, name) is { } own)
                return own;
            else if (dot > 0 && component.GetType().Name.AsSpan().Equals(name.AsSpan(0, dot), StringComparison.OrdinalIgnoreCase))
                return Find(component, name[(dot + 1)..]);
        return null;
    }

    /// <summary>Goes through records on the way, as in <c>param.speed</c>.</summary>
    private static (object, Member)? Find(object owner, string path)
    {
        // For "param.speed" the object in param becomes the owner of speed, and stays so if param
        // is later exchanged. A struct on the way ends the search, since only a boxed copy of it
        // would be changed.
        var names = path.Split('.');
        foreach (var name in names[..^1])
            if (Members.Of(owner.GetType()).Find(name)?.Get(owner) is { } inner && !inner.GetType().IsValueType)
                owner = inner;
            else
                return null;
        return Members.Of(owner.GetType()).Find(names[^1]) is { } member ? (owner, member) : null;
    }

    private void Report(Markup at, string text) => report(new Mistake(at.File, at.Line, $"{text} (animated on {root.Name})"));
}
