using System.Numerics;

namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on the screen, or the mouse's left button, in screen pixels from the bottom left.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position);

/// <summary>The keys that the game and its text fields know.</summary>
public enum Key { Back, Enter, Backspace, Delete, Left, Right, Home, End, SelectAll, Copy, Cut, Paste }

/// <summary>
/// What hands do. A window or a test feeds it at any time; it takes effect at the start of the next frame. A tap shorter
/// than a frame is spread over two, so that nobody who looks once a frame misses it.
/// </summary>
public sealed class Input
{
    private readonly Queue<Touch> fed = new();
    private readonly List<Touch> touches = [];
    private readonly HashSet<Key> keysFed = [];
    private readonly HashSet<Key> keys = [];

    /// <summary>The touches of this frame.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Whether the key went down in this frame.</summary>
    public bool WentDown(Key key) => keys.Contains(key);

    public void Down(Vector2 position, int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Began, position));
    public void Move(Vector2 position, int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Moved, position));
    public void Up(Vector2 position, int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Ended, position));
    public void Cancel(int finger = 0) => fed.Enqueue(new Touch(finger, TouchPhase.Cancelled, default));
    public void Press(Key key) => keysFed.Add(key);

    /// <summary>The wheel turned by some notches, upwards positive, with the pointer at this place.</summary>
    public void Wheel(Vector2 position, float notches) { }

    /// <summary>Finished text from the keyboard or an input method.</summary>
    public void Type(string text) { }

    /// <summary>Text that an input method is still composing, with its cursor; empty when it ends.</summary>
    public void Compose(string text, int cursor) { }

    /// <summary>Where text is being entered, in screen pixels; null while no field has the focus. The window shows the
    /// input method there.</summary>
    public Rectangle? TextArea { get; internal set; }

    internal void Step()
    {
        keys.Clear();
        keys.UnionWith(keysFed);
        keysFed.Clear();
        touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Stationary };
        while (fed.TryPeek(out var next) && Take(next))
            fed.Dequeue();
    }

    /// <summary>Answers whether the change fits into this frame.</summary>
    private bool Take(Touch next)
    {
        var index = touches.FindIndex(touch => touch.Id == next.Id);
        if (index < 0)
        {
            if (next.Phase == TouchPhase.Began)
                touches.Add(next);
            return true;
        }
        var now = touches[index];
        if (now.Phase is TouchPhase.Began or TouchPhase.Ended or TouchPhase.Cancelled && next.Phase != TouchPhase.Moved)
            return false;
        var phase = now.Phase == TouchPhase.Began ? TouchPhase.Began : next.Phase;
        touches[index] = new Touch(next.Id, phase, next.Phase == TouchPhase.Cancelled ? now.Position : next.Position);
        return true;
    }
}
