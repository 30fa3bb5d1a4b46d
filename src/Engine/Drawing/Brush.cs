using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The one paint that all graphics of a run use in turn. It is good until the next one asks for it.</summary>
internal sealed class Brush
{
    private const int MostTints = 256;

    private readonly SKPaint paint = new();
    private readonly Dictionary<SKColor, SKColorFilter> tints = [];

    /// <summary>For shapes and letters in a colour.</summary>
    public SKPaint Ink(Color color, Material? material)
    {
        Reset(color, material?.Filter);
        return paint;
    }

    /// <summary>For pictures, whose colours are multiplied by this one.</summary>
    public SKPaint Glaze(Color color, Material? material)
    {
        var filter = material?.Filter;
        if (color is not { R: 1, G: 1, B: 1 })
        {
            var tint = Tint(color.WithAlpha(1).ToSkia());
            filter = filter is null ? tint : SKColorFilter.CreateCompose(tint, filter);
        }
        Reset(Color.White.WithAlpha(color.A), filter);
        return paint;
    }

    /// <summary>Fills a rectangle with a colour, or with what the material makes of it.</summary>
    public void Fill(SKCanvas canvas, Vector2 size, Color color, Material? material)
    {
        var area = new SKRect(0, 0, size.X, size.Y);
        if (material?.Below is var (mode, tone))
        {
            Reset(tone.WithAlpha(tone.A * color.A), null);
            paint.BlendMode = mode;
            canvas.DrawRect(area, paint);
        }
        else if (material?.Shade(new Paper(null, default, size)) is { } shader)
        {
            using (shader)
            {
                Glaze(color, material).Shader = shader;
                canvas.DrawRect(area, paint);
            }
        }
        else
        {
            canvas.DrawRect(area, Ink(color, material));
        }
    }

    private void Reset(Color color, SKColorFilter? filter)
    {
        paint.Reset();
        paint.IsAntialias = true;
        paint.Color = color.ToSkia();
        if (filter is not null)
            paint.ColorFilter = filter;
    }

    private SKColorFilter Tint(SKColor color)
    {
        if (tints.TryGetValue(color, out var filter))
            return filter;
        // A colour that fades leaves many behind.
        if (tints.Count == MostTints)
            tints.Clear();
        return tints[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }
}
