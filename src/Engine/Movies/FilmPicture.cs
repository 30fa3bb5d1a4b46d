using SkiaSharp;

namespace Engine;

/// <summary>What a player shows now. It is drawn only where somebody looks at it.</summary>
internal sealed class FilmPicture : Texture
{
    private readonly SKPictureRecorder recorder = new();
    private Surface? surface;
    private (Film? Film, int Frame, float Scale) shown;
    private Film? film;
    private int frame;

    public FilmPicture() => Clear();

    public void Show(Film newFilm, int newFrame) => (film, frame) = (newFilm, newFrame);

    /// <summary>Shows nothing, and lets through whatever lies below.</summary>
    public void Clear()
    {
        film = null;
        shown = default;
        using var nothing = new SKBitmap(1, 1);
        nothing.Erase(SKColors.Empty);
        Replace(SKImage.FromBitmap(nothing));
    }

    internal override int Refresh()
    {
        // Drawings are as sharp as the window.
        var scale = Math.Max(1, Math.Min(Run.Screen.Width / Screen.Design.X, Run.Screen.Height / Screen.Design.Y));
        if (film is not null && shown != (film, frame, scale))
        {
            shown = (film, frame, scale);
            Replace(Draw(film, scale));
        }
        return base.Refresh();
    }

    private SKImage Draw(Film from, float scale)
    {
        var (width, height) = ((int)MathF.Round(from.Size.Width * scale), (int)MathF.Round(from.Size.Height * scale));
        if (surface is null || surface.Width != width || surface.Height != height)
        {
            surface?.Dispose();
            surface = Run.Drawing.NewSurface(width, height);
        }
        from.Draw(recorder.BeginRecording(new SKRect(0, 0, from.Size.Width, from.Size.Height)), frame);
        using var picture = recorder.EndRecording();
        surface.Draw([new Play(picture, SKMatrix.Identity)], 1, SKColors.Transparent, new SKPoint(scale, scale));
        return surface.Lend();
    }

    /// <summary>Whoever still shows it shows nothing, and no plain rectangle.</summary>
    public override void Dispose()
    {
        Clear();
        surface?.Dispose();
        surface = null;
    }
}
