using SkiaSharp;

namespace Engine;

/// <summary>Pixels in memory. They are drawn in bands over the cores, and come out the same on any number of them.</summary>
internal sealed class MemorySurface : Surface
{
    private readonly Action<int> drawBand;

    /// <summary>While pixels are lent, the next frame is drawn on others.</summary>
    private readonly List<Sheet> sheets = [];
    private Sheet sheet;
    private (List<Play> Frame, int Count, SKColor Ground, SKPoint Scale) task;

    public MemorySurface(int width, int height) : base(width, height)
    {
        drawBand = DrawBand;
        sheet = Add();
    }

    public nint Start => sheet.Pixels.GetPixels();
    public int RowBytes => sheet.Pixels.RowBytes;

    public override void Draw(List<Play> frame, int count, SKColor ground, SKPoint scale)
    {
        if (sheet.IsLent)
            sheet = sheets.Find(static other => !other.IsLent) ?? Add();
        task = (frame, count, ground, scale);
        Workers.Share(sheet.Bands.Length, drawBand);
    }

    private void DrawBand(int band) => Draw(sheet.Bands[band], task.Frame, task.Count, task.Ground, task.Scale);

    private Sheet Add()
    {
        var added = new Sheet(Width, Height);
        sheets.Add(added);
        return added;
    }

    public override SKImage Copy()
    {
        using var map = sheet.Pixels.PeekPixels();
        return SKImage.FromPixelCopy(map);
    }

    public override SKImage Lend() => sheet.Lend();

    public override void Dispose()
    {
        foreach (var each in sheets)
            each.Dispose();
    }
}
