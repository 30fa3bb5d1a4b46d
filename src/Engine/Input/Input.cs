using System.Numerics;

namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on the screen, or the mouse's left button, in screen pixels from the bottom left.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position);

/// <summary>The first finger or the left mouse button, wherever on the screen it is.</summary>
public readonly record struct PrimaryPointer(bool WentDown, bool IsDown, bool WentUp, Vector2 Position);

/// <summary>
/// The player's touches, keys and texts. A window or a test feeds them at any time; they take effect at the start of the next
/// frame. A tap shorter than a frame is spread over two, so that nobody who looks once a frame misses it.
/// </summary>
public sealed partial class Input
{
    private readonly Queue<Touch> fed = new();
    private readonly List<Touch> touches = [];
    private int? primary;
    private PrimaryPointer pointer;
    private PrimaryPointer? sampled;
    private PrimaryPointer unsampled;
    private float notchesFed;

    /// <summary>The touches of this frame, in the order in which the fingers came down.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    public PrimaryPointer Pointer => sampled ?? pointer;

    /// <summary>How far the wheel turned in this frame, upwards positive; it is the desktop's pinch.</summary>
    public float Notches { get; private set; }

    /// <summary>Where a mouse rests or moves without its button; null for fingers.</summary>
    internal Vector2? Hovering { get; private set; }

    public void Down(Vector2 position, int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Began, position));

    /// <summary>Finger 0 may move without being down: that is a mouse without its button.</summary>
    public void Move(Vector2 position, int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Moved, position));

    public void Up(Vector2 position, int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Ended, position));
    public void Cancel(int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Cancelled, default));

    /// <summary>The wheel turned by some notches, upwards positive, with the pointer at this place.</summary>
    public void Wheel(Vector2 position, float notches)
    {
        Move(position);
        notchesFed += notches;
    }

    internal void Step()
    {
        StepKeys();
        (Notches, notchesFed) = (notchesFed, 0);
        touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Stationary };
        while (fed.TryPeek(out var next) && Take(next))
            fed.Dequeue();
        FollowPrimary();
    }

    /// <summary>Answers whether the change fits into this frame.</summary>
    private bool Take(Touch next)
    {
        var index = IndexOf(next.Id);
        var isUp = index < 0 || touches[index].Phase is TouchPhase.Ended or TouchPhase.Cancelled;
        if (isUp)
        {
            if (next.Phase == TouchPhase.Moved && next.Id == 0)
                Hovering = next.Position;
            if (next.Phase != TouchPhase.Began)
                return true;
            if (index < 0)
                touches.Add(next);
            return index < 0;
        }
        var now = touches[index];
        if (now.Phase == TouchPhase.Began)
            return false;
        switch (next.Phase)
        {
            case TouchPhase.Began:
                // The system has swallowed the end of the touch before.
                touches[index] = now with { Phase = TouchPhase.Cancelled };
                return false;
            case TouchPhase.Cancelled:
                touches[index] = now with { Phase = TouchPhase.Cancelled };
                return true;
            default:
                touches[index] = next;
                if (next.Id == 0 && Hovering is not null)
                    Hovering = next.Position;
                return true;
        }
    }

    private int IndexOf(int? finger)
    {
        for (var i = 0; i < touches.Count; i++)
            if (touches[i].Id == finger)
                return i;
        return -1;
    }

    private void FollowPrimary()
    {
        if (IndexOf(primary) is var index && index < 0)
        {
            index = touches.FindIndex(static touch => touch.Phase == TouchPhase.Began);
            primary = index < 0 ? null : touches[index].Id;
        }
        if (index < 0)
        {
            pointer = new PrimaryPointer(false, false, false, Hovering ?? pointer.Position);
        }
        else
        {
            var (_, phase, position) = touches[index];
            var isUp = phase is TouchPhase.Ended or TouchPhase.Cancelled;
            pointer = new PrimaryPointer(phase == TouchPhase.Began, !isUp, isUp, position);
            if (isUp)
                primary = null;
        }
        unsampled = pointer with { WentDown = pointer.WentDown || unsampled.WentDown, WentUp = pointer.WentUp || unsampled.WentUp };
    }

    /// <summary>
    /// Fixed steps come none or several to a frame: each press and release is shown to exactly one of them.
    /// </summary>
    internal void BeginFixedStep()
    {
        sampled = unsampled;
        unsampled = unsampled with { WentDown = false, WentUp = false };
    }

    /// <param name="forget">Nobody steps, or the game stands still: what happened meanwhile is no step's business.</param>
    internal void EndFixedSteps(bool forget)
    {
        sampled = null;
        if (forget)
            unsampled = default;
    }
}
