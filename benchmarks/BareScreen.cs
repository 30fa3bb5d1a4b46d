/*
 * Draws the scene of FullScreen straight with Skia, as a yardstick for the engine's own drawing.
 * The bitmap is divided into horizontal bands, each with its own canvas and paints, so that
 * workers can draw bands side by side without sharing either. DrawAgain hands the bands to
 * Workers.Share, and Draw fills one of them. Change replaces texts and places that Draw reads, so
 * the two must not overlap.
 */
using Engine;
using SkiaSharp;

namespace Benchmarks;

/// <summary>The same pictures and letters as <see cref="FullScreen"/>, drawn by nothing but the calls that are needed.</summary>
internal sealed class BareScreen
{
    private const int Height = 48;

    private readonly SKBitmap pixels = new(1334, 750, SKColorType.Bgra8888, SKAlphaType.Premul);
    private readonly SKCanvas[] bands;
    private readonly SKPaint[] paints;
    private readonly SKPaint[] inks;
    private readonly Action<int> draw;
    private readonly SKFont font = new(SKTypeface.FromStream(FontFiles.Open(500)), FullScreen.FontSize)
    {
        Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None,
    };
    private readonly SKTextBlob?[] texts;
    private readonly SKRect[] places;
    private readonly SKSamplingOptions sampling = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    private int count;

    public BareScreen()
    {
        // Rounded up: (750 + 47) / 48 = 16 bands, the last with only 30 rows of the bitmap.
        bands = new SKCanvas[(pixels.Height + Height - 1) / Height];
        for (var i = 0; i < bands.Length; i++)
        {
            bands[i] = new SKCanvas(pixels);
            // All canvases write to the same bitmap; the clip keeps each to its own rows.
            bands[i].ClipRect(new SKRect(0, i * Height, pixels.Width, (i + 1) * Height));
        }
        paints = [.. bands.Select(static _ => new SKPaint())];
        inks = [.. bands.Select(static _ => new SKPaint { IsAntialias = true })];
        texts = [.. Enumerable.Range(0, FullScreen.Texts).Select(i => SKTextBlob.Create(FullScreen.TextOf(i, 0), font))];
        places = [.. Enumerable.Range(0, FullScreen.Pictures).Select(FullScreen.PictureAt)];
        draw = Draw;
    }

    public void DrawAgain() => Workers.Share(bands.Length, draw);

    public void Change()
    {
        count++;
        for (var i = 0; i < FullScreen.Changing; i++)
        {
            texts[i]?.Dispose();
            texts[i] = SKTextBlob.Create(FullScreen.TextOf(i, count), font);
            // Counted from the original place, so nothing drifts: at count 13 the picture stands 3
            // to the right of it.
            places[i].Location = FullScreen.PictureAt(i).Location + new SKPoint(count % 10, 0);
        }
    }

    private void Draw(int band)
    {
        var canvas = bands[band];
        var (top, bottom) = (band * Height, (band + 1) * Height);
        canvas.Clear(SKColors.White);
        // What reaches into two bands is drawn in both, and each clip keeps its part. Band 2
        // covers 96 to 144; a picture that ends at 96 is left out of it.
        for (var i = 0; i < places.Length; i++)
            if (places[i].Top < bottom && places[i].Bottom > top)
                canvas.DrawImage(FullScreen.Drawings[i % FullScreen.Drawings.Length], places[i], sampling, paints[band]);
        const int border = FullScreen.ButtonBorder;
        var middle = new SKRectI(border, border, FullScreen.ButtonDrawing.Width - border, FullScreen.ButtonDrawing.Height - border);
        for (var i = 0; i < FullScreen.Buttons; i++)
            if (FullScreen.ButtonAt(i) is var area && area.Top < bottom && area.Bottom > top)
                canvas.DrawImageNinePatch(FullScreen.ButtonDrawing, middle, area, SKFilterMode.Linear, paints[band]);
        // Text is placed by its baseline, hence one font size below the top.
        for (var i = 0; i < texts.Length; i++)
            if (FullScreen.TextAt(i) is var area && area.Top < bottom && area.Bottom > top)
                canvas.DrawText(texts[i], area.Left, area.Top + FullScreen.FontSize, inks[band]);
    }

    public byte[] Picture()
    {
        using var data = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
