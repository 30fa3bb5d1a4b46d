using System.Numerics;
using R3;

namespace Engine;

/// <summary>
/// Chooses a number with a finger. Parts: <c>handle</c>, which moves over the whole width of what it stands in, and
/// <c>fillImage</c>, which reaches from the left up to it.
/// </summary>
[Needs(typeof(TouchArea))]
public class Slider : PointerTarget
{
    private readonly ReactiveProperty<float> values = new(0);
    private float minimum;
    private float maximum = 1;
    private bool wholeNumbers;
    private float asked;
    private float grip;

    [Authored] public bool Interactable { get; set; } = true;
    [Authored] public SceneObject? Handle { get; set; }
    [Authored] public SceneObject? FillImage { get; set; }

    [Authored] public bool WholeNumbers { get => wholeNumbers; set => Bound(ref wholeNumbers, value); }
    [Authored] public float Minimum { get => minimum; set => Bound(ref minimum, value); }
    [Authored] public float Maximum { get => maximum; set => Bound(ref maximum, value); }

    /// <summary>Always within the bounds.</summary>
    [Authored] public float Value
    {
        get => values.Value;
        set
        {
            asked = value;
            var next = Fit(value);
            if (next == values.Value)
                return;
            values.Value = next;
            Show();
        }
    }

    /// <summary>The present value first, then each change, whoever makes it.</summary>
    public Observable<float> Values => values;

    protected override void Created() => Show();

    protected override void Destroyed() => values.OnCompleted();

    internal override void Receive(PointerAction action, in PointerEvent e)
    {
        if (action is PointerAction.PointerUp or PointerAction.DragEnded || (Interactable && Group.Allows(Object)))
            base.Receive(action, e);
    }

    protected override void PointerDown(PointerEvent e)
    {
        // The handle is held where it is touched; the bare track brings it under the finger.
        grip = At(e.World) - Ratio;
        if (Handle.Exists() && Handle.Place.Covers(e.World))
            return;
        grip = 0;
        Dragged(e);
    }

    protected override void Dragged(PointerEvent e) => Value = minimum + (At(e.World) - grip) * (maximum - minimum);

    private float Ratio => maximum > minimum ? (Value - minimum) / (maximum - minimum) : 0;

    private float At(Vector2 world)
    {
        var track = Handle.Exists() ? Handle.Place.Parent! : Place;
        return (track.FromWorld(world).X - track.Rectangle.X) / track.Width;
    }

    private float Fit(float value)
    {
        if (float.IsNaN(value))
            value = minimum;
        if (wholeNumbers)
            value = MathF.Round(value);
        return Math.Max(minimum, Math.Min(value, maximum));
    }

    private void Bound<T>(ref T bound, T value)
    {
        bound = value;
        // Markup may write the value before the bounds that it needs.
        Value = Object?.Scene is null ? asked : values.Value;
        Show();
    }

    private void Show()
    {
        if (Handle.Exists())
        {
            Handle.Place.AnchorMin = Handle.Place.AnchorMin with { X = Ratio };
            Handle.Place.AnchorMax = Handle.Place.AnchorMax with { X = Ratio };
        }
        if (FillImage.Exists())
            FillImage.Place.AnchorMax = FillImage.Place.AnchorMax with { X = Ratio };
    }
}
