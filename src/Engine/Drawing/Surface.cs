using SkiaSharp;

namespace Engine;

/// <summary>A recording with the way from its own units to the pixels of a target.</summary>
internal readonly record struct Play(SKPicture Picture, SKMatrix View);

/// <summary>Pixels that frames are drawn on.</summary>
internal abstract class Surface(int width, int height) : IDisposable
{
    public int Width => width;
    public int Height => height;

    /// <summary>Draws the first recordings of a frame over a plain ground.</summary>
    /// <param name="scale">Makes the frame smaller or larger than it was planned.</param>
    public abstract void Draw(List<Play> frame, int count, SKColor ground, SKPoint scale);

    /// <summary>A copy of the picture that stands here now, kept for good.</summary>
    public abstract SKImage Copy();

    /// <summary>The picture that stands here now, without a copy of its own where that is possible. The next frame leaves it as it is.</summary>
    public virtual SKImage Lend() => Copy();

    public abstract void Dispose();

    protected static void Draw(SKCanvas canvas, List<Play> frame, int count, SKColor ground, SKPoint scale)
    {
        canvas.Save();
        canvas.Clear(ground);
        canvas.Scale(scale);
        for (var i = 0; i < count; i++)
        {
            var (picture, view) = frame[i];
            canvas.DrawPicture(picture, in view);
        }
        canvas.Restore();
    }
}
