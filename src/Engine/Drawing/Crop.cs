using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Cuts off what lies below its object outside its rectangle.</summary>
public sealed class Crop : Component
{
    private float corner, fade, fadeEnds;

    /// <summary>Radius of the corners.</summary>
    [Authored] public float Corner { get => corner; set => Show(ref corner, value); }

    /// <summary>How far from its left and right side things begin to fade instead of ending there.</summary>
    [Authored] public float Fade { get => fade; set => Show(ref fade, value); }

    /// <summary>How far from its upper and lower end they do.</summary>
    [Authored] public float FadeEnds { get => fadeEnds; set => Show(ref fadeEnds, value); }

    private void Show(ref float field, float value)
    {
        field = value;
        Object?.Touch();
    }

    internal void Begin(SKCanvas canvas, Vector2 size)
    {
        var area = new SKRect(0, 0, size.X, size.Y);
        if (corner > 0)
            canvas.ClipRoundRect(new SKRoundRect(area, corner), antialias: true);
        else
            canvas.ClipRect(area);
        if (fade > 0 || fadeEnds > 0)
            canvas.SaveLayer();
    }

    internal void End(SKCanvas canvas, Vector2 size)
    {
        if (fade > 0)
            Soften(canvas, size, new SKPoint(size.X, 0), fade / size.X);
        if (fadeEnds > 0)
            Soften(canvas, size, new SKPoint(0, size.Y), fadeEnds / size.Y);
        if (fade > 0 || fadeEnds > 0)
            canvas.Restore();
        canvas.Restore();
    }

    /// <param name="across">From one edge to the other.</param>
    /// <param name="share">Of the way across, in which each of them fades.</param>
    private static void Soften(SKCanvas canvas, Vector2 size, SKPoint across, float share)
    {
        share = Math.Min(0.5f, share);
        using var edges = SKShader.CreateLinearGradient(default, across, [SKColors.Transparent, SKColors.Black, SKColors.Black, SKColors.Transparent],
            [0, share, 1 - share, 1], SKShaderTileMode.Clamp);
        using var mask = new SKPaint { Shader = edges, BlendMode = SKBlendMode.DstIn };
        canvas.DrawRect(0, 0, size.X, size.Y, mask);
    }
}
