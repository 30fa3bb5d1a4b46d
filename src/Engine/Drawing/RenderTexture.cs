using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture that cameras draw into, transparent where they see nothing. It is drawn while something shows it, and keeps
/// its last picture when no camera is left.
/// </summary>
public sealed class RenderTexture(int width, int height) : Texture
{
    private Frame? frame;
    private bool isDrawing;

    public override int Width => width;
    public override int Height => height;

    // Edges are smooth, and a picture that is shown smaller or larger looks a little further.
    internal override SKRect Ink => frame is null ? SKRect.Empty
        : SKRect.Intersect(base.Ink, SKRectI.Inflate(SKRectI.Ceiling(SKRect.Intersect(base.Ink, frame.Ink), outwards: true), 2, 2));

    internal override int Refresh()
    {
        var rests = frame is not null && Run.Drawing.Quality == 0 && Run.Clock.Frame % 2 != 0;
        if (!isDrawing && !rests && Run.Drawing.HasCamera(this))
            Draw(null);
        return base.Refresh();
    }

    /// <summary>Draws what one camera sees, or else all that draw into this texture.</summary>
    internal void Draw(Camera? only)
    {
        // A texture may show itself, one frame late.
        isDrawing = true;
        try
        {
            frame ??= new Frame(Run.Drawing.NewSurface(width, height), SKColors.Transparent);
            if (frame.Draw(this, only))
                Replace(frame.Surface.Lend());
        }
        finally
        {
            isDrawing = false;
        }
    }

    public override void Dispose()
    {
        frame?.Dispose();
        frame = null;
        base.Dispose();
    }
}
