using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A texture in a rectangle, or a plain colour without one. One that has been released leaves nothing.</summary>
public sealed class TextureImage : Graphic, ISized
{
    private static readonly Rectangle Whole = new(0, 0, 1, 1);

    private Texture? texture;
    private Rectangle source = Whole;

    [Authored] public Texture? Texture { get => texture; set => Show(ref texture, value); }

    /// <summary>The part that shows, as shares of the texture from its lower left corner; beyond its edges it repeats.</summary>
    [Authored] public Rectangle Source { get => source; set => Show(ref source, value); }

    public Vector2 PreferredSize => texture is null ? Vector2.Zero : new Vector2(texture.Width, texture.Height);

    /// <summary>Takes the size of the texture.</summary>
    public void SetNativeSize() => Place.Size = PreferredSize;

    internal override bool AppliesMaterial => true;

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (texture is { IsGone: true })
            return;
        var brush = Run.Drawing.Brush;
        var color = Color.WithAlpha(Color.A * alpha);
        if (texture is FilmPicture film && Material is null && color == Color.White && source == Whole && film.Draw(canvas, size))
            return;
        if (texture?.Use() is not { } image)
        {
            brush.Fill(canvas, size, color, Material);
            return;
        }
        var (w, h) = (image.Width, image.Height);
        var part = new SKRect(source.X * w, (1 - source.Top) * h, source.Right * w, (1 - source.Y) * h);
        var paper = new Paper(image, part, size);
        var repeats = part.Left < 0 || part.Top < 0 || part.Right > w || part.Bottom > h || part.Width <= 0 || part.Height <= 0;
        using var shader = Material?.Shade(paper) ?? (repeats ? paper.ToShader(SKShaderTileMode.Repeat) : null);
        var glaze = brush.Glaze(color, Material);
        if (shader is null)
        {
            // Most of a heroine's texture is empty, and colouring emptiness takes as long as colouring her.
            var shown = SKRect.Intersect(part, texture.Ink);
            var (x, y) = (size.X / part.Width, size.Y / part.Height);
            var place = SKRect.Create((shown.Left - part.Left) * x, (shown.Top - part.Top) * y, shown.Width * x, shown.Height * y);
            if (!shown.IsEmpty)
                canvas.DrawImage(image, shown, place, Run.Drawing.Sampling, glaze);
            return;
        }
        glaze.Shader = shader;
        canvas.DrawRect(0, 0, size.X, size.Y, glaze);
    }
}
