using System.Numerics;

namespace Engine;

/// <summary>Shows, and lets a finger choose, which part of something long is seen. Part: <c>handle</c>.</summary>
[Needs(typeof(TouchArea))]
public sealed class ScrollBar : PointerTarget
{
    private float value;
    private float share;
    private float grip;

    [Authored] public SceneObject? Handle { get; set; }

    /// <summary>Runs upwards instead of to the right.</summary>
    [Authored] public bool Upright { get; set; }

    /// <summary>From 0, at the left or the bottom, to 1.</summary>
    [Authored] public float Value
    {
        get => value;
        set
        {
            this.value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            Show();
        }
    }

    /// <summary>How much of the bar the handle takes; 0 leaves it its own size.</summary>
    [Authored] public float Share
    {
        get => share;
        set
        {
            share = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            Show();
        }
    }

    internal Action<float>? Chosen { get; set; }

    protected override void Created() => Show();

    protected override void PointerDown(PointerEvent e)
    {
        // The handle is held where it is touched; the bare bar brings it under the finger.
        grip = At(e.World) - (value * (1 - share) + share / 2);
        if (MathF.Abs(grip) <= Math.Max(share / 2, 0.02f))
            return;
        grip = 0;
        Dragged(e);
    }

    protected override void Dragged(PointerEvent e)
    {
        if (share >= 1)
            return;
        Value = (At(e.World) - grip - share / 2) / (1 - share);
        Chosen?.Invoke(value);
    }

    private float At(Vector2 world)
    {
        var area = (Handle.Exists() && Handle.Parent.Exists() ? Handle.Parent.Place : Place);
        var at = (area.FromWorld(world) - area.Rectangle.Min) / area.Size;
        return Upright ? at.Y : at.X;
    }

    private void Show()
    {
        if (!Handle.Exists())
            return;
        var from = value * (1 - share);
        var (min, max) = (Handle.Place.AnchorMin, Handle.Place.AnchorMax);
        Handle.Place.AnchorMin = Upright ? min with { Y = from } : min with { X = from };
        Handle.Place.AnchorMax = Upright ? max with { Y = from + share } : max with { X = from + share };
    }
}
