using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>An eye on the world: it draws the canvases that it sees, after all cameras of smaller depth.</summary>
public sealed class Camera : Component
{
    private float depth;

    /// <summary>The layers it sees, one bit each.</summary>
    [Authored] public LayerMask Sees { get; set; } = LayerMask.All;

    /// <summary>Decides the order of the cameras; may be moved while they draw.</summary>
    [Authored] public float Depth
    {
        get => depth;
        set
        {
            depth = value;
            if (IsLive)
                Run.Drawing.Reorder();
        }
    }

    /// <summary>Half the height of the view in world units; 0 follows the window so that one unit stays one design pixel.</summary>
    [Authored] public float HalfHeight { get; set; }

    /// <summary>Vertical field of view in degrees; 0 looks straight ahead without perspective.</summary>
    [Authored] public float FieldOfView { get; set; }

    /// <summary>Draws into this texture instead of the window.</summary>
    [Authored] public RenderTexture? Target { get; set; }

    public Vector2 TargetSize => Target is { } target ? new(target.Width, target.Height) : new(Run.Screen.Width, Run.Screen.Height);

    public float Aspect => TargetSize.X / TargetSize.Y;

    /// <summary>What an unturned plane at distance 0 shows, in world units.</summary>
    public Vector2 ViewSize
    {
        get
        {
            var height = HalfHeight > 0 ? HalfHeight * 2 : Target is { } target ? target.Height
                : MathF.Max(Screen.Design.Y, Screen.Design.X / Aspect);
            return new Vector2(height * Aspect, height);
        }
    }

    /// <summary>From the world into the target's pixels, with y down.</summary>
    internal SKMatrix View
    {
        get
        {
            var (size, view, centre) = (TargetSize, ViewSize, Place.WorldPosition);
            var scale = size / view;
            return new SKMatrix(scale.X, 0, size.X / 2 - centre.X * scale.X, 0, -scale.Y, size.Y / 2 + centre.Y * scale.Y, 0, 0, 1);
        }
    }

    protected override void Activated() => Run.Drawing.Add(this);
    protected override void Deactivated() => Run.Drawing.Remove(this);

    /// <summary>A point of the target, in its pixels from the bottom left, in the world.</summary>
    public Vector2 ToWorld(Vector2 pixel)
    {
        var centre = Place.WorldPosition;
        return new Vector2(centre.X, centre.Y) + (pixel / TargetSize - new Vector2(0.5f)) * ViewSize;
    }

    public Vector2 ToPixels(Vector2 world)
    {
        var centre = Place.WorldPosition;
        return ((world - new Vector2(centre.X, centre.Y)) / ViewSize + new Vector2(0.5f)) * TargetSize;
    }
}

/// <summary>A set of layers.</summary>
public readonly record struct LayerMask(int Bits)
{
    public static LayerMask All => new(-1);
    public bool Has(int layer) => (Bits & 1 << layer) != 0;
    public static LayerMask Of(params ReadOnlySpan<string> names)
    {
        var bits = 0;
        foreach (var name in names)
            bits |= 1 << Layers.Of(name);
        return new LayerMask(bits);
    }
}
