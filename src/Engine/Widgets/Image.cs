/*
 * Paints a sprite, or a plain colour where there is none, into a rectangle. The public Draw
 * settles the geometry in a fixed order: it fits the size, flips the canvas and clips a partial
 * fill, then hands over to the private Draw, which picks one way to paint. Both read the fields
 * behind the properties, whose setters pass each new value through Show.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

public enum FillFrom
{
    Left, Right, Bottom, Top,

    /// <summary>Clockwise from the top.</summary>
    Round,
}

/// <summary>A sprite in a rectangle, or a plain colour without one.</summary>
public sealed class Image : Graphic, ISized
{
    private Sprite? sprite;
    /// <summary>
    /// The setter stores NaN as 0, because NaN would fail both comparisons in Draw and show the
    /// whole picture.
    /// </summary>
    private float fill = 1;
    private FillFrom fillFrom;
    private bool keepAspect;
    private bool tiled;
    private bool flipX;
    private bool flipY;

    [Authored] public Sprite? Sprite { get => sprite; set => Show(ref sprite, value); }

    /// <summary>The share of the picture that shows, from 0 to 1.</summary>
    [Authored] public float FillAmount { get => fill; set => Show(ref fill, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }
    [Authored] public FillFrom FillFrom { get => fillFrom; set => Show(ref fillFrom, value); }

    /// <summary>Fits the picture into the rectangle instead of stretching it.</summary>
    [Authored] public bool KeepAspect { get => keepAspect; set => Show(ref keepAspect, value); }

    /// <summary>Repeats the picture in its own size.</summary>
    [Authored] public bool Tiled { get => tiled; set => Show(ref tiled, value); }

    [Authored] public bool FlipX { get => flipX; set => Show(ref flipX, value); }
    [Authored] public bool FlipY { get => flipY; set => Show(ref flipY, value); }

    /// <summary>
    /// Zero without a sprite, so SetNativeSize then shrinks the place to nothing.
    /// </summary>
    public Vector2 PreferredSize => sprite?.Size ?? Vector2.Zero;

    /// <summary>Takes the size of the sprite.</summary>
    public void SetNativeSize() => Place.Size = PreferredSize;

    internal override bool AppliesMaterial => true;

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (fill <= 0 || size.X <= 0 || size.Y <= 0)
            return;
        var image = sprite?.Texture.Use();
        if (keepAspect && image is not null)
        {
            var own = sprite!.Size;
            var room = size;
            // The tighter axis decides: a 200 by 100 sprite in a 100 by 100 room is scaled by 0.5
            // to 100 by 50, then moved down by 25.
            size = own * MathF.Min(room.X / own.X, room.Y / own.Y);
            canvas.Translate((room.X - size.X) / 2, (room.Y - size.Y) / 2);
        }
        if (flipX || flipY)
            canvas.Scale(flipX ? -1 : 1, flipY ? -1 : 1, size.X / 2, size.Y / 2);
        if (fill < 1)
        {
            // The clip is cut in flipped coordinates, so Left together with FlipX fills from the
            // right.
            canvas.Save();
            CutFill(canvas, size);
        }
        Draw(canvas, image, size, Shown.WithAlpha(Color.A * alpha));
        if (fill < 1)
            canvas.Restore();
    }

    private void Draw(SKCanvas canvas, SKImage? image, Vector2 size, Color color)
    {
        var brush = Run.Drawing.Brush;
        if (image is null)
        {
            brush.Fill(canvas, size, color, Material);
            return;
        }
        var area = new SKRect(0, 0, size.X, size.Y);
        var paper = new Paper(image, sprite!.Source, size);
        if (tiled)
            paper = paper with { Size = sprite.Size };
        // A shader from the material comes first, then the repeating one. Either is painted over
        // the whole area, so the borders of the sprite count only when there is neither.
        using var shader = Material?.Shade(paper) ?? (tiled ? paper.ToShader(SKShaderTileMode.Repeat) : null);
        var glaze = brush.Glaze(color, Material);
        if (shader is not null)
        {
            glaze.Shader = shader;
            canvas.DrawRect(area, glaze);
            return;
        }
        if (sprite.Lattice is { } lattice)
        {
            // The borders keep their size in texture pixels, and their shape where there is less room than they need.
            var border = sprite.Border;
            // An axis without borders divides by zero, which gives infinity and so never limits.
            // With borders of 40 in a width of 20 and a density of 1, squeeze is 0.5 and pixels is
            // 2: the lattice is laid out 40 wide, just enough for its borders, and drawn at half
            // size.
            var squeeze = MathF.Min(1, MathF.Min(size.X / (border.Left + border.Right), size.Y / (border.Top + border.Bottom)));
            var pixels = sprite.Density / squeeze;
            canvas.Scale(1 / pixels);
            canvas.DrawImageLattice(image, lattice, new SKRect(0, 0, size.X * pixels, size.Y * pixels), SKFilterMode.Linear, glaze);
            return;
        }
        canvas.DrawImage(image, sprite.Source, area, Run.Drawing.Sampling, glaze);
    }

    private void CutFill(SKCanvas canvas, Vector2 size)
    {
        var (w, h) = (size.X, size.Y);
        if (fillFrom != FillFrom.Round)
        {
            // Y grows downwards. A width of 200 filled by a quarter from the Right keeps 150 to
            // 200.
            canvas.ClipRect(fillFrom switch
            {
                FillFrom.Left => new SKRect(0, 0, w * fill, h),
                FillFrom.Right => new SKRect(w * (1 - fill), 0, w, h),
                FillFrom.Top => new SKRect(0, 0, w, h * fill),
                _ => new SKRect(0, h * (1 - fill), w, h),
            }, antialias: true);
            return;
        }
        // The whole diagonal as radius puts the arc outside the corners, so only the two straight
        // edges of the wedge cut the picture. A fill of 0.25 sweeps 90 degrees from the top and
        // leaves the upper right quarter.
        var reach = size.Length();
        using var outline = new SKPathBuilder();
        outline.MoveTo(w / 2, h / 2);
        outline.ArcTo(new SKRect(w / 2 - reach, h / 2 - reach, w / 2 + reach, h / 2 + reach), -90, 360 * fill, forceMoveTo: false);
        outline.Close();
        using var piece = outline.Detach();
        canvas.ClipPath(piece, antialias: true);
    }
}
