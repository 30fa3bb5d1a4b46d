using System.Numerics;

namespace Engine;

/// <summary>The target that a hand reaches for: an object, one of its components, or a name to look for.</summary>
public readonly struct Aim
{
    private readonly string? name;
    private readonly SceneObject? item;

    private Aim(string? name, SceneObject? item) => (this.name, this.item) = (name, item);

    /// <summary>
    /// The name of an object, <c>Popup/okButton</c> for one anywhere below another, or what is written on something to tap.
    /// </summary>
    public static implicit operator Aim(string name) => new(name, null);
    public static implicit operator Aim(SceneObject item) => new(null, item);
    public static implicit operator Aim(Component component) => new(null, component.Object);

    internal List<SceneObject> Find()
    {
        if (name is not { } sought)
            return item.Exists() ? [item] : [];
        var all = Run.Scenes.All.SelectMany(static scene => scene.RootList).SelectMany(static root => Below(root).Prepend(root)).ToList();
        var found = all;
        foreach (var part in sought.Split('/'))
            found = (found == all ? all : found.SelectMany(Below).Distinct()).Where(at => at.Name == part).ToList();
        return found.Count > 0 ? found
            : [.. all.Where(at => at.Get<Label>()?.Text == sought).Select(static at => at.GetAbove<Button>()?.Object ?? at)];
    }

    private static IEnumerable<SceneObject> Below(SceneObject item) =>
        item.ChildList.Where(static child => !child.IsGone).SelectMany(static child => Below(child).Prepend(child));

    public override string ToString() => name is null ? item?.ToString() ?? "nothing" : $"'{name}'";
}

/// <summary>
/// A player's hand for tests and pictures. It waits until what it reaches for can be touched, as a person would, and says what
/// is in the way if that takes too long.
/// </summary>
public sealed class Hand(Run run)
{
    /// <summary>Seconds of game time that it waits for anything.</summary>
    public float Patience { get; set; } = 10;

    public void Tap(Aim aim) => Hold(aim, frames: 2);

    /// <summary>Presses for some frames and lets go.</summary>
    public void Hold(Aim aim, int frames)
    {
        var point = Reach(aim);
        Run.Input.Down(point);
        run.Frames(frames);
        Run.Input.Up(point);
        run.Frames(2);
    }

    /// <summary>Pulls by some design pixels and rests before letting go, so that nothing swings on.</summary>
    public void Drag(Aim aim, Vector2 by, int frames = 8) => Pull(aim, by, frames, rest: 5);

    /// <summary>Pulls and lets go on the way.</summary>
    public void Flick(Aim aim, Vector2 by, int frames = 4) => Pull(aim, by, frames, rest: 0);

    public void Wheel(Aim aim, float notches)
    {
        Run.Input.Wheel(Reach(aim), notches);
        run.Frames(1);
    }

    /// <summary>Pulls the list around an object until the object has come into it; its rows may be switched off out there.</summary>
    public void ScrollTo(Aim aim)
    {
        var item = aim.Find().FirstOrDefault() ?? throw new HandException($"{aim} does not exist");
        var list = item.GetAbove<ScrollView>() ?? throw new HandException($"{item} stands in no scroll view");
        var view = list.Viewport.Place;
        for (var tries = 0; tries < 100; tries++)
        {
            var from = view.FromWorld(Middle(item)) - view.Rectangle.Center;
            var (far, room) = (Vector2.Abs(from), view.Size / 2);
            if ((!list.Vertical || far.Y < room.Y * 0.7f) && (!list.Horizontal || far.X < room.X * 0.7f))
                return;
            var before = list.Content.Place.Position;
            Drag(list.Viewport, Vector2.Clamp(-from, -room, room) * view.WorldScale);
            run.Frames(10);
            if (Vector3.Distance(before, list.Content.Place.Position) < 1)
                return;
        }
    }

    /// <summary>Types into the field that has the focus.</summary>
    public void Type(string text)
    {
        Run.Input.Type(text);
        run.Frames(1);
    }

    /// <summary>Taps a field and types into it.</summary>
    public void Type(Aim field, string text)
    {
        Tap(field);
        Type(text);
    }

    public void Press(Key key)
    {
        Run.Input.Press(key);
        run.Frames(1);
    }

    /// <summary>Waits until the object shows on the screen, whatever lies over it.</summary>
    public SceneObject See(Aim aim) => Await(aim, static item => (WhyHidden(item), default)).Item;

    private void Pull(Aim aim, Vector2 by, int frames, int rest)
    {
        var from = Reach(aim);
        var camera = Hit.At(from).Camera!;
        var way = camera.ToPixels(camera.ToWorld(from) + by) - from;
        Run.Input.Down(from);
        run.Frames(1);
        for (var i = 1; i <= frames; i++)
        {
            Run.Input.Move(from + way * i / frames);
            run.Frames(1);
        }
        run.Frames(rest);
        Run.Input.Up(from + way);
        run.Frames(2);
    }

    /// <summary>Where on the screen the object can be touched.</summary>
    private Vector2 Reach(Aim aim) => Await(aim, Touch).Point;

    private (SceneObject Item, Vector2 Point) Await(Aim aim, Func<SceneObject, (string? Problem, Vector2 Point)> look)
    {
        for (var left = Clock.Frames(Patience); ; left--)
        {
            string? first = null;
            foreach (var item in aim.Find())
            {
                var (problem, point) = look(item);
                if (problem is null)
                    return (item, point);
                first ??= $"{Path(item)} {problem}";
            }
            if (left <= 0)
                throw new HandException($"After {Patience} s: {first ?? $"{aim} does not exist"}");
            run.Frames(1);
        }
    }

    private static string? WhyHidden(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
        {
            if (!at.Active)
                return at == item ? "is not active" : $"is not active, because {at.Name} is not";
            if (at.Get<Group>() is { IsLive: true, Alpha: 0 })
                return $"can't be seen, because the group of {at.Name} has alpha 0";
        }
        return Hit.CameraOf(item) is null ? "is shown by no camera" : null;
    }

    private static (string? Problem, Vector2 Point) Touch(SceneObject item)
    {
        if (WhyHidden(item) is { } problem)
            return (problem, default);
        if (!Run.Pointers.Enabled)
            return ("can't be touched, because touches are switched off", default);
        if (item.GetAbove<Button>() is { CanClick: false } button)
            return (button.Interactable ? "is locked by a group around it" : "is not interactable", default);
        var (camera, area) = (Hit.CameraOf(item)!, item.Place.Rectangle);
        SceneObject? cover = null;
        var isInside = false;
        foreach (var share in Points)
        {
            var point = camera.ToPixels(item.Place.ToWorld(area.Min + area.Size * share));
            if (!new Rectangle(0, 0, Run.Screen.Width, Run.Screen.Height).Contains(point))
                continue;
            isInside = true;
            var hit = Hit.At(point);
            if (hit.IsWithin(item) || IsPartOf(item, hit))
                return (null, point);
            cover ??= hit.Object;
        }
        return (!isInside ? "lies outside the screen"
            : cover is null ? "lets touches through, and nothing behind it catches them"
            : $"is covered by {Path(cover)}", default);
    }

    // The middle first, then around it.
    private static readonly Vector2[] Points =
    [
        new(0.5f), new(0.25f, 0.5f), new(0.75f, 0.5f), new(0.5f, 0.2f), new(0.5f, 0.8f),
        new(0.1f, 0.15f), new(0.9f, 0.15f), new(0.1f, 0.85f), new(0.9f, 0.85f),
    ];

    /// <summary>A label or icon is touched through the button that it belongs to.</summary>
    private static bool IsPartOf(SceneObject item, Hit hit) =>
        item.GetAbove<PointerTarget>() is { } owner && hit.IsWithin(owner.Object)
        && !item.GetAllBelow<Graphic>().Exists(static graphic => graphic.Touchable);

    private static string Path(SceneObject item) => item.Parent is { } parent ? $"{Path(parent)}/{item.Name}" : item.Name;

    private static Vector2 Middle(SceneObject item) => item.Place.ToWorld(item.Place.Rectangle.Center);
}

/// <summary>Says why a hand could not do what it was asked.</summary>
public sealed class HandException(string message) : Exception(message);
