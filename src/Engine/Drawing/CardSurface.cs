/*
 * Lets the base class play a frame onto a Skia surface on the graphics card, either allocated off
 * screen or laid over a window's render target, and owns that surface until Dispose.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Pixels in the memory of the graphics card.</summary>
internal sealed class CardSurface : Surface
{
    private readonly SKSurface surface;

    /// <summary>
    /// Create answers null on failure, which becomes an exception here instead of a null canvas
    /// later.
    /// </summary>
    public CardSurface(GRContext card, int width, int height) : base(width, height) =>
        surface = SKSurface.Create(card, true, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul))
            ?? throw new InvalidOperationException($"The graphics card has no room for {width} × {height} pixels");

    /// <summary>The inside of a window whose OpenGL context is current.</summary>
    public CardSurface(GRContext card, GRBackendRenderTarget window) : base(window.Width, window.Height) =>
        surface = SKSurface.Create(card, window, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException("The window can't be drawn on");

    public override void Draw(List<Play> frame, int count, SKColor ground, SKPoint scale) =>
        Draw(surface.Canvas, frame, count, ground, scale);

    /// <summary>
    /// The snapshot keeps its pixels when the surface is drawn on afterwards.
    /// </summary>
    public override SKImage Copy() => surface.Snapshot();

    public override void Dispose() => surface.Dispose();
}
