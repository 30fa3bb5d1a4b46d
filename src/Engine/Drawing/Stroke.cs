/*
 * Keeps two ends and a width, and turns the ends into canvas coordinates only while drawing.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A straight line between two points of the object's own space.</summary>
public sealed class Stroke : Graphic
{
    private Vector2 from;
    private Vector2 to;
    private float width = 2;

    [Authored] public Vector2 From { get => from; set => Show(ref from, value); }
    [Authored] public Vector2 To { get => to; set => Show(ref to, value); }
    [Authored] public float Width { get => width; set => Show(ref width, value); }

    internal override bool AppliesMaterial => true;

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        // Skia would draw a width of 0 as a hairline.
        if (width <= 0)
            return;
        var area = Place.Rectangle;
        var paint = Run.Drawing.Brush.Ink(Color.WithAlpha(Color.A * alpha), Material);
        paint.StrokeWidth = width;
        // The canvas counts y downwards from the rectangle's upper left corner: with X -50 and Top
        // 50, the point (0, 0) lands on (50, 50).
        canvas.DrawLine(from.X - area.X, area.Top - from.Y, to.X - area.X, area.Top - to.Y, paint);
    }
}
