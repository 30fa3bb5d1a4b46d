namespace Engine;

/// <summary>
/// The window's picture in memory, for machines whose OpenGL is computed by the processor too: there this takes a third
/// of the time that <see cref="WindowSurface"/> does.
/// </summary>
internal sealed class WindowPixels : IDisposable
{
    private Frame? frame;

    /// <summary>The upper row first; each pixel is blue, green, red and an unused byte.</summary>
    public nint Start { get; private set; }

    public int RowBytes { get; private set; }

    /// <summary>Draws what the run shows now in this size. Answers whether there is something new to be copied into the window.</summary>
    public bool Draw(int width, int height)
    {
        if (frame is null || frame.Surface.Width != width || frame.Surface.Height != height)
        {
            frame?.Dispose();
            var surface = new MemorySurface(width, height);
            (Start, RowBytes) = (surface.Start, surface.RowBytes);
            frame = Run.Drawing.NewFrame(surface);
        }
        return frame.Draw(null);
    }

    public void Dispose() => frame?.Dispose();
}
