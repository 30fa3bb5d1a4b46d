using System.Numerics;

namespace Engine;

/// <summary>
/// Fills the parent up to a greatest size and stays in its middle: a screen laid out in such a frame is letterboxed on
/// a display that is narrower than the design, and keeps its sides together on a very wide one.
/// </summary>
public sealed class SizeLimit : Arranger
{
    [Authored] public Vector2 Max { get; set; } = new(1624, 750);

    protected override void OnArrange()
    {
        var room = Place.Parent?.Size ?? Max;
        Place.AnchorMin = Place.AnchorMax = Place.Pivot = new Vector2(0.5f);
        Place.Offset = Vector2.Zero;
        Place.SizeDelta = Vector2.Min(room, Max);
    }
}

/// <summary>
/// Gives what stands below it, a row of figures for example, a least width. In a narrower parent all of it is smaller instead, and the
/// pivot stays where it is.
/// </summary>
public sealed class LeastWidth : Arranger
{
    [Authored] public float Min { get; set; }

    protected override void OnArrange()
    {
        var room = Place.Parent?.Width ?? Min;
        Place.Zoom = MathF.Min(1, room / Min);
        Place.Width = MathF.Max(room, Min);
    }
}

/// <summary>Enlarges its object, a backdrop for example, as far as it takes to leave no part of the parent uncovered.</summary>
public sealed class Cover : Arranger
{
    protected override void OnArrange()
    {
        var missing = (Place.Parent?.Size ?? Place.Size) / Place.Size;
        var scale = MathF.Max(1, MathF.Max(missing.X, missing.Y));
        Place.Scale = new Vector3(scale, scale, 1);
    }
}
