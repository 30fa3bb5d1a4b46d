/*
 * Draws the laid-out text onto a Skia canvas in three passes: shadow, outline, then the letters
 * themselves. Draw first calls Fit, which drops the stored blobs and shader whenever it lays the
 * lines out again; only then does Write turn cells and readings into one blob for each ink.
 * Colours, shadow and outline go into the paint at each Draw, so changing them alone needs no new
 * blobs. The blobs hold final positions, so lines and scale must be settled before Write runs.
 */
using System.Collections.Concurrent;
using SkiaSharp;

namespace Engine;

internal sealed partial class TextLayout
{
    /// <summary>
    /// One filter for each softness, shared by all layouts, so DropDrawing leaves them alone.
    /// </summary>
    private static readonly ConcurrentDictionary<float, SKMaskFilter> Blurs = new();

    /// <summary>The letters of each colour; the first entry are those in the style's own.</summary>
    private readonly List<SKTextBlob?> blobs = [];
    /// <summary>
    /// Kept with the gradient it was made from. It also depends on where the letters stand, so it
    /// is dropped along with the blobs.
    /// </summary>
    private SKShader? shader;
    private TextGradient? shaderGradient;

    /// <summary>Draws the text, with its box's top left corner at the canvas's origin.</summary>
    public void Draw(SKCanvas canvas, float alpha = 1)
    {
        Fit(boxWidth, boxHeight);
        if (blobs.Count == 0)
            Write();
        using var paint = new SKPaint { IsAntialias = true };

        // A faded outline would show through the letters on it.
        var isLayered = alpha < 1 && style.OutlineWidth > 0;
        if (isLayered)
        {
            // The letters are drawn at full strength into the layer and faded once when it is
            // restored, which is why alpha goes back to 1 below.
            paint.Color = SKColors.White.WithAlpha((byte)MathF.Round(alpha * 255));
            var around = style.OutlineWidth + style.Size + Math.Max(Math.Abs(style.ShadowX), Math.Abs(style.ShadowY)) + style.ShadowSoftness;
            canvas.SaveLayer(SKRect.Inflate(Letters, around, around), paint);
            alpha = 1;
        }
        if (style.ShadowColor.A > 0)
        {
            paint.Color = Faded(style.ShadowColor, alpha);
            paint.MaskFilter = style.ShadowSoftness > 0
                ? Blurs.GetOrAdd(style.ShadowSoftness, softness => SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness / 2))
                : null;
            // With an outline, the shadow is cast by the widened letters; without one, DrawAround
            // only fills them.
            DrawAround(canvas, style.ShadowX, style.ShadowY, paint, SKPaintStyle.StrokeAndFill);
            paint.MaskFilter = null;
        }
        if (style.OutlineWidth > 0)
        {
            paint.Color = Faded(style.OutlineColor, alpha);
            DrawAround(canvas, 0, 0, paint, SKPaintStyle.Stroke);
        }

        paint.Style = SKPaintStyle.Fill;
        for (var ink = 0; ink < blobs.Count; ink++)
        {
            if (blobs[ink] is not { } blob)
                continue;
            paint.Color = Faded(ink == 0 ? style.Color : content.Colors[ink - 1], alpha);
            // Only text in the style's own colour takes the gradient. The paint's alpha still
            // applies to a shader, so fading works here too.
            paint.Shader = ink == 0 && style.Gradient is { } gradient ? ShaderOf(gradient) : null;
            canvas.DrawText(blob, 0, 0, paint);
        }
        if (isLayered)
            canvas.Restore();
    }

    public void Dispose() => DropDrawing();

    private static SKColor Faded(Color color, float alpha) => color.WithAlpha(color.A * alpha).ToSkia();

    private void DrawAround(SKCanvas canvas, float x, float y, SKPaint paint, SKPaintStyle kind)
    {
        paint.Style = style.OutlineWidth > 0 ? kind : SKPaintStyle.Fill;
        // A stroke lies half inside the letter's edge, and the fill drawn later covers that half.
        // A width of 3 needs a stroke of 6 to show 3 outside.
        paint.StrokeWidth = style.OutlineWidth * 2;
        paint.StrokeJoin = SKStrokeJoin.Round;
        foreach (var blob in blobs)
        {
            if (blob is not null)
                canvas.DrawText(blob, x, y, paint);
        }
    }

    /// <summary>The area that the letters of all lines cover.</summary>
    private SKRect Letters
    {
        get
        {
            // Half of the line's spare height, taken off at top and bottom: size 20 at line height
            // 1.5 gives 5.
            var leading = (style.LineHeight - 1) / 2 * style.Size * scale;
            return new SKRect(lines.Min(line => line.X), lines[0].Top + leading,
                lines.Max(line => line.X + line.Width), lines[^1].Top + lines[^1].Height - leading);
        }
    }

    /// <summary>Four pixels, stretched until their centres lie in the corners of the text.</summary>
    private SKShader ShaderOf(TextGradient gradient)
    {
        if (shader is not null && gradient == shaderGradient)
            return shader;
        shader?.Dispose();
        using var corners = new SKBitmap(2, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        corners.SetPixel(0, 0, gradient.TopLeft.ToSkia());
        corners.SetPixel(1, 0, gradient.TopRight.ToSkia());
        corners.SetPixel(0, 1, gradient.BottomLeft.ToSkia());
        corners.SetPixel(1, 1, gradient.BottomRight.ToSkia());
        var letters = Letters;
        var (width, height) = (Math.Max(1, letters.Width), Math.Max(1, letters.Height));
        // Pixel centres lie at 0.5 and 1.5. With left 10 and width 100 the shift is -40, so they
        // land at 10 and 110, the edges of the text.
        var place = SKMatrix.CreateScaleTranslation(width, height, letters.Left - width / 2, letters.Top - height / 2);
        using var image = SKImage.FromBitmap(corners);
        shader = SKShader.CreateImage(image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), place);
        shaderGradient = gradient;
        return shader;
    }

    private void DropDrawing()
    {
        foreach (var blob in blobs)
            blob?.Dispose();
        blobs.Clear();
        shader?.Dispose();
        shader = null;
    }

    private void Write()
    {
        var cells = content.Cells;
        var writer = GlyphWriter.Current;
        writer.Clear();
        foreach (var line in lines)
        {
            var pen = line.X;
            for (var i = line.Start; i < line.End; i++)
            {
                ref readonly var cell = ref cells[i];
                if ((cell.Rule & (LineRule.Space | LineRule.Invisible)) == 0)
                    writer.Add(cell.Glyph, cell.Size * scale, cell.Ink, pen + cell.Shift * scale, line.Baseline);
                // Spaces and invisible cells are not written, but their advance still moves the
                // pen.
                pen += cell.Advance * scale;
            }
            if (line.IsCut)
            {
                // The dots take size and colour from the last cell kept, the same size by which
                // Shorten reserved their room.
                var (size, ink) = line.End > line.Start ? (cells[line.End - 1].Size, cells[line.End - 1].Ink) : (style.Size, 0);
                writer.Add(content.Font['…'], size * scale, ink, pen, line.Baseline);
            }
            foreach (var reading in content.Readings)
                WriteReading(writer, reading, line);
        }
        // Ink 0 gets an entry even for an empty text, so Draw doesn't write again each time.
        for (var ink = 0; ink <= content.Colors.Length; ink++)
            blobs.Add(writer.Build(ink));
    }

    /// <summary>Spreads the part of a reading that belongs to a line evenly over the letters below it.</summary>
    private void WriteReading(GlyphWriter writer, TextContent.Reading reading, in Line line)
    {
        var cells = content.Cells;
        var first = Math.Max(reading.First, line.Start);
        var end = Math.Min(reading.End, line.End);
        if (first >= end)
            return;
        var count = reading.End - reading.First;
        // Both lines compute a shared boundary alike, so no letter is lost or doubled: five
        // letters over two cells split into two and three.
        var letters = reading.Text.AsSpan()[(reading.Text.Length * (first - reading.First) / count)..(reading.Text.Length * (end - reading.First) / count)];
        if (letters.Length == 0)
            return;

        var pen = line.X;
        foreach (ref readonly var cell in cells[line.Start..first])
            pen += cell.Advance * scale;
        var room = 0f;
        foreach (ref readonly var cell in cells[first..end])
            room += cell.Advance * scale;

        var below = cells[first].Size * scale;
        var size = below * TextContent.ReadingSize;
        var width = content.WidthOfReading(letters) * below;
        // Three letters 30 wide over a room of 60 at size 10 get gaps of 10 and start 5 in. Gaps
        // stop at one letter size, and a reading that is too wide gets none and sticks out evenly.
        var gap = Math.Clamp((room - width) / letters.Length, 0, size);
        pen += (room - width - gap * (letters.Length - 1)) / 2;
        // The reading's square stands on top of the square of the letters below: for sizes 20 and
        // 10, its baseline is 17.6 + 1.2 = 18.8 higher.
        var baseline = line.Baseline - (1 - Descent) * below - Descent * size;
        foreach (var rune in letters.EnumerateRunes())
        {
            var glyph = content.Font[rune.Value];
            writer.Add(glyph, size, reading.Ink, pen, baseline);
            pen += glyph.Advance * size + gap;
        }
    }
}
