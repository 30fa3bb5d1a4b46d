using SkiaSharp;

namespace Engine;

/// <summary>Pixels for one picture. They live as long as their owner or an image that shows them, whichever ends last.</summary>
internal sealed class Sheet : IDisposable
{
    private const int BandHeight = 48;

    private int holders = 1;

    public Sheet(int width, int height)
    {
        Pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        Bands = new SKCanvas[(height + BandHeight - 1) / BandHeight];
        for (var i = 0; i < Bands.Length; i++)
        {
            Bands[i] = new SKCanvas(Pixels);
            Bands[i].ClipRect(new SKRect(0, i * BandHeight, width, (i + 1) * BandHeight));
        }
    }

    public SKBitmap Pixels { get; }
    public SKCanvas[] Bands { get; }

    /// <summary>Whether an image still shows what stands here: nobody may draw then.</summary>
    public bool IsLent => Volatile.Read(ref holders) > 1;

    public SKImage Lend()
    {
        Interlocked.Increment(ref holders);
        using var map = Pixels.PeekPixels();
        return SKImage.FromPixels(map, (_, _) => Release());
    }

    public void Dispose()
    {
        foreach (var band in Bands)
            band.Dispose();
        Release();
    }

    /// <summary>Images end on any thread.</summary>
    private void Release()
    {
        if (Interlocked.Decrement(ref holders) == 0)
            Pixels.Dispose();
    }
}
