using System.Numerics;

namespace Engine;

/// <summary>One finger, or the mouse, and what it has to do with: what it rests on, what it pressed, what it drags.</summary>
internal sealed class Finger(int id)
{
    private static readonly PointerAction[] Presses = [PointerAction.PointerDown, PointerAction.PointerUp, PointerAction.PointerClicked];
    private static readonly PointerAction[] Drags = [PointerAction.DragBegan, PointerAction.Dragged, PointerAction.DragEnded];
    private static readonly PointerAction[] Turns = [PointerAction.WheelTurned];

    private List<PointerTarget> under = [];
    private List<PointerTarget> before = [];
    private Hit hit;
    private Camera? camera;
    private Vector2 start;
    private Vector2 position;
    private Vector2 movement;
    private SceneObject? pressed;
    private SceneObject? dragged;
    private bool isDragging;

    public int Id => id;
    public Vector2 Position => position;

    private PointerEvent Event => new()
    {
        Finger = id, Position = position, Start = start, World = camera?.ToWorld(position) ?? Vector2.Zero, Movement = movement,
    };

    /// <summary>Follows the pointer over the screen: whom it enters and whom it leaves.</summary>
    public void Hover(Vector2 at)
    {
        position = at;
        var last = hit.Object;
        hit = Find();
        if (pressed is null && dragged is null)
            camera = hit.Camera ?? camera;
        if (hit.Object != last)
            Enter(hit.Object);
    }

    public void Press(Vector2 at)
    {
        Cancel();
        Hover(at);
        start = at;
        movement = Vector2.Zero;
        Run.Pointers.Focus?.LeaveFor(hit);
        pressed = Taker(Presses);
        dragged = Taker(Drags);
        isDragging = false;
        for (var i = 0; i < dragged?.ComponentList.Count; i++)
            (dragged.ComponentList[i] as PointerTarget)?.DragAwaited();
        Send(pressed, PointerAction.PointerDown, Event);
    }

    /// <summary>Due in each frame while the finger is down, whether it moves or not.</summary>
    public void Move(Vector2 at)
    {
        LetGoOfHidden();
        var last = Event;
        Hover(at);
        movement = camera is null ? Vector2.Zero : camera.ToWorld(at) - camera.ToWorld(last.Position);
        if (dragged is null || (!isDragging && Vector2.Distance(start, at) < Run.Pointers.DragThreshold))
            return;
        if (!isDragging)
        {
            isDragging = true;
            Send(dragged, PointerAction.DragBegan, last with { Movement = Vector2.Zero });
        }
        if (movement != Vector2.Zero)
            Send(dragged, PointerAction.Dragged, Event);
    }

    public void Release(Vector2 at)
    {
        var last = movement;
        Move(at);
        // A finger often leaves in a frame of its own, without moving any more.
        if (movement == Vector2.Zero)
            movement = last;
        var (item, drop, e) = (pressed, dragged, Event);
        var clicks = item is not null && !isDragging && Taker(Presses) == item;
        var drops = isDragging;
        (pressed, dragged, isDragging) = (null, null, false);
        Send(item, PointerAction.PointerUp, e);
        if (clicks)
            Send(item, PointerAction.PointerClicked, e);
        if (drops)
            Send(drop, PointerAction.DragEnded, e);
    }

    /// <summary>Ends whatever the finger is doing as if it had never wanted to.</summary>
    public void Cancel()
    {
        var (item, drop, e) = (pressed, isDragging ? dragged : null, Event with { Cancelled = true });
        (pressed, dragged, isDragging) = (null, null, false);
        Send(item, PointerAction.PointerUp, e);
        Send(drop, PointerAction.DragEnded, e);
    }

    public void Leave()
    {
        hit = default;
        Enter(null);
    }

    public void Turn(Vector2 at, float notches)
    {
        Hover(at);
        Send(Taker(Turns), PointerAction.WheelTurned, Event with { Notches = notches });
    }

    private Hit Find()
    {
        var found = Hit.At(position);
        if (pressed is not { Place.Squeeze: not 1 } || camera is null || found.IsWithin(pressed))
            return found;
        // A button that gives way under the finger is not left by that.
        var middle = new Vector2(pressed.Place.WorldPosition.X, pressed.Place.WorldPosition.Y);
        var inside = Hit.At(camera.ToPixels(middle + (camera.ToWorld(position) - middle) * pressed.Place.Squeeze));
        return inside.IsWithin(pressed) ? inside : found;
    }

    private void Enter(SceneObject? item)
    {
        (under, before) = (before, under);
        under.Clear();
        for (var at = item; at is not null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is PointerTarget { IsActive: true } target)
                    under.Add(target);
        foreach (var target in before)
            if (!under.Contains(target) && target.Exists())
                target.Receive(PointerAction.PointerLeft, Event);
        foreach (var target in under)
            if (!before.Contains(target))
                target.Receive(PointerAction.PointerEntered, Event);
    }

    /// <summary>Lets go of objects under the finger that are destroyed or hidden.</summary>
    private void LetGoOfHidden()
    {
        if (pressed is not null && !IsThere(pressed))
        {
            var item = pressed;
            pressed = null;
            Send(item, PointerAction.PointerUp, Event with { Cancelled = true });
        }
        if (dragged is not null && !IsThere(dragged))
        {
            var item = dragged;
            dragged = null;
            if (isDragging)
                Send(item, PointerAction.DragEnded, Event with { Cancelled = true });
        }
    }

    private static bool IsThere(SceneObject item) => item is { IsGone: false, ActiveInScene: true };

    /// <summary>The nearest object, from the one that was hit upwards, that has a use for one of these.</summary>
    private SceneObject? Taker(PointerAction[] actions)
    {
        for (var at = hit.Object; at is not null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is PointerTarget { IsActive: true } target && target.Wants(actions))
                    return at;
        return null;
    }

    private static void Send(SceneObject? item, PointerAction action, in PointerEvent e)
    {
        // An end is told to those too who were switched off in the meantime.
        var isEnd = action is PointerAction.PointerUp or PointerAction.DragEnded;
        for (var i = 0; i < item?.ComponentList.Count; i++)
            if (item.ComponentList[i] is PointerTarget target && (isEnd ? target.Exists() : target.IsActive))
                target.Receive(action, e);
    }
}
