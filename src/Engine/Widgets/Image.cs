using System.Numerics;
using SkiaSharp;

namespace Engine;

public enum FillFrom { Left, Right, Bottom, Top }

/// <summary>A sprite in a rectangle, or a plain colour without one.</summary>
public sealed class Image : Graphic, ISized
{
    private Sprite? sprite;
    private float fill = 1;
    private FillFrom fillFrom;
    private bool keepAspect;

    [Authored] public Sprite? Sprite { get => sprite; set => Show(ref sprite, value); }

    /// <summary>The share of the picture that shows, from 0 to 1.</summary>
    [Authored] public float Fill { get => fill; set => Show(ref fill, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }
    [Authored] public FillFrom FillFrom { get => fillFrom; set => Show(ref fillFrom, value); }

    /// <summary>Fits the picture into the rectangle instead of stretching it.</summary>
    [Authored] public bool KeepAspect { get => keepAspect; set => Show(ref keepAspect, value); }

    public Vector2 PreferredSize => sprite?.Size ?? Vector2.Zero;

    /// <summary>Takes the size of the sprite.</summary>
    public void SetNativeSize() => Place.Size = PreferredSize;

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (fill <= 0)
            return;
        using var paint = new SKPaint { IsAntialias = true, Color = Color.WithAlpha(Color.A * alpha).ToSkia() };
        canvas.DrawRect(0, 0, size.X, size.Y, paint);
    }
}
