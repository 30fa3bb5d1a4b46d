using System.Numerics;

namespace Engine;

/// <summary>A touch on an object: a finger, or the mouse as the first of them, comes, moves or goes.</summary>
public readonly record struct PointerEvent
{
    public int Finger { get; init; }

    /// <summary>In screen pixels from the bottom left.</summary>
    public Vector2 Position { get; init; }

    /// <summary>Where the finger came down, in screen pixels.</summary>
    public Vector2 Start { get; init; }

    /// <summary>The position in the world, through the camera that shows the object.</summary>
    public Vector2 World { get; init; }

    /// <summary>
    /// Since the last event, in world units: what is moved by it stays under the finger, whatever the window's size. The
    /// end of a drag tells the last movement, which is zero only if the finger rested before it left.
    /// </summary>
    public Vector2 Movement { get; init; }

    /// <summary>Notches of the wheel, upwards positive.</summary>
    public float Notches { get; init; }

    /// <summary>
    /// The touch did not end by lifting the finger: touches were switched off, the system took it, or the object was
    /// hidden. Whoever counts a release as a tap leaves these out.
    /// </summary>
    public bool Cancelled { get; init; }
}
