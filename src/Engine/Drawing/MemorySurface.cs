using SkiaSharp;

namespace Engine;

/// <summary>Pixels in memory. They are drawn in bands over the cores, and come out the same on any number of them.</summary>
internal sealed class MemorySurface : Surface
{
    private const int BandHeight = 48;

    private readonly SKBitmap pixels;
    private readonly SKCanvas[] bands;
    private readonly Action<int> drawBand;
    private volatile bool isLent;
    private (List<Play> Frame, int Count, SKColor Ground, SKPoint Scale) task;

    public MemorySurface(int width, int height) : base(width, height)
    {
        pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        bands = new SKCanvas[(height + BandHeight - 1) / BandHeight];
        for (var i = 0; i < bands.Length; i++)
        {
            bands[i] = new SKCanvas(pixels);
            bands[i].ClipRect(new SKRect(0, i * BandHeight, width, (i + 1) * BandHeight));
        }
        drawBand = DrawBand;
    }

    public nint Start => pixels.GetPixels();
    public int RowBytes => pixels.RowBytes;

    public override void Draw(List<Play> frame, int count, SKColor ground, SKPoint scale)
    {
        task = (frame, count, ground, scale);
        Workers.Share(bands.Length, drawBand);
    }

    private void DrawBand(int band) => Draw(bands[band], task.Frame, task.Count, task.Ground, task.Scale);

    public override SKImage Copy()
    {
        using var map = pixels.PeekPixels();
        return SKImage.FromPixelCopy(map);
    }

    public override bool IsLent => isLent;

    public override SKImage Lend()
    {
        isLent = true;
        using var map = pixels.PeekPixels();
        return SKImage.FromPixels(map, (_, _) => isLent = false);
    }

    public override void Dispose()
    {
        foreach (var band in bands)
            band.Dispose();
        // Lent pixels live as long as the image that shows them, which holds this surface.
        if (!isLent)
            pixels.Dispose();
    }
}
