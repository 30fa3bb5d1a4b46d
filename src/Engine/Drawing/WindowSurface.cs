using SkiaSharp;

namespace Engine;

/// <summary>
/// The way from a run to its window. It is made, used and released while the window's OpenGL context is current, and lives
/// as long as the run.
/// </summary>
internal sealed class WindowSurface : IDisposable
{
    private const uint Rgba8 = 0x8058;
    private const int StencilBits = 8;

    private readonly GRContext card;
    private Frame? frame;
    private float scale;

    public WindowSurface()
    {
        using var gl = GRGlInterface.Create() ?? throw new InvalidOperationException("No OpenGL context is current");
        card = GRContext.CreateGl(gl) ?? throw new InvalidOperationException("This OpenGL can't be drawn with");
        card.SetResourceCacheLimit(512 << 20);
        Run.Drawing.Card = card;
    }

    /// <summary>Whether the current context is one that can be drawn with.</summary>
    public static bool IsPossible
    {
        get
        {
            using var gl = GRGlInterface.Create();
            using var card = gl is null ? null : GRContext.CreateGl(gl);
            return card is not null;
        }
    }

    /// <summary>
    /// Draws what the run shows now into the window, whose inside has this size in the display's own pixels. Answers whether
    /// there is something new: only then the buffers are swapped.
    /// </summary>
    /// <param name="anew">The window has lost what it showed.</param>
    public bool Draw(int width, int height, bool anew = false)
    {
        var sharpness = (float)width / Run.Screen.Width;
        if (frame is null || frame.Surface.Width != width || frame.Surface.Height != height || scale != sharpness)
        {
            scale = sharpness;
            frame?.Dispose();
            using var inside = new GRBackendRenderTarget(width, height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
            frame = Run.Drawing.NewFrame(new CardSurface(card, inside), scale);
        }
        if (anew)
            frame.Forget();
        if (!frame.Draw(null))
            return false;
        card.Flush();
        return true;
    }

    public void Dispose()
    {
        frame?.Dispose();
        // Pictures that still lie on the graphics card go now, and whoever holds one can be released later.
        card.AbandonContext(releaseResources: true);
        card.Dispose();
    }
}
