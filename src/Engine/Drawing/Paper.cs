using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A picture, or none, that fills a rectangle from (0, 0) to its size: what effects work on.</summary>
internal readonly record struct Paper(SKImage? Image, SKRect Source, Vector2 Size)
{
    public Paper(SKImage image, Vector2 size) : this(image, new SKRect(0, 0, image.Width, image.Height), size) { }

    public SKShader? ToShader(SKShaderTileMode tile = SKShaderTileMode.Clamp, float shiftX = 0, float shiftY = 0)
    {
        if (Image is null)
            return null;
        var scale = new SKPoint(Size.X / Source.Width, Size.Y / Source.Height);
        return Image.ToShader(tile, tile, Run.Drawing.Sampling, new SKMatrix(
            scale.X, 0, shiftX * Size.X - Source.Left * scale.X, 0, scale.Y, shiftY * Size.Y - Source.Top * scale.Y, 0, 0, 1));
    }

    /// <summary>The same rectangle with another picture, or as it is without one.</summary>
    public Paper With(Texture? texture) => texture?.Use() is { } image ? new Paper(image, Size) : this;
}
