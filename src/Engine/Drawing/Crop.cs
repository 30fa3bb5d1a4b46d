using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Cuts off what lies below its object outside its rectangle.</summary>
public sealed class Crop : Component
{
    private float corner;

    /// <summary>Radius of the corners.</summary>
    [Authored] public float Corner
    {
        get => corner;
        set
        {
            corner = value;
            Object?.Touch();
        }
    }

    internal void Apply(SKCanvas canvas, Vector2 size)
    {
        var area = new SKRect(0, 0, size.X, size.Y);
        if (corner > 0)
            canvas.ClipRoundRect(new SKRoundRect(area, corner), antialias: true);
        else
            canvas.ClipRect(area);
    }
}
