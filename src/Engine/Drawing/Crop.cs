using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Cuts off what lies below its object outside its rectangle.</summary>
public sealed class Crop : Component
{
    private float corner, fade;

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

    /// <summary>How far from its left and right side things begin to fade instead of ending there.</summary>
    [Authored] public float Fade
    {
        get => fade;
        set
        {
            fade = value;
            Object?.Touch();
        }
    }

    internal void Begin(SKCanvas canvas, Vector2 size)
    {
        var area = new SKRect(0, 0, size.X, size.Y);
        if (corner > 0)
            canvas.ClipRoundRect(new SKRoundRect(area, corner), antialias: true);
        else
            canvas.ClipRect(area);
        if (fade > 0)
            canvas.SaveLayer();
    }

    internal void End(SKCanvas canvas, Vector2 size)
    {
        if (fade > 0)
        {
            var share = Math.Min(0.5f, fade / size.X);
            using var sides = SKShader.CreateLinearGradient(default, new SKPoint(size.X, 0),
                [SKColors.Transparent, SKColors.Black, SKColors.Black, SKColors.Transparent], [0, share, 1 - share, 1], SKShaderTileMode.Clamp);
            using var mask = new SKPaint { Shader = sides, BlendMode = SKBlendMode.DstIn };
            canvas.DrawRect(0, 0, size.X, size.Y, mask);
            canvas.Restore();
        }
        canvas.Restore();
    }
}
