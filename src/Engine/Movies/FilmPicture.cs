using SkiaSharp;

namespace Engine;

/// <summary>What a player shows now. It is drawn only where somebody looks at it.</summary>
internal sealed class FilmPicture : Texture
{
    private readonly SKPictureRecorder recorder = new();

    /// <summary>One is shown while the next picture is drawn on another.</summary>
    private readonly Surface?[] surfaces = new Surface?[3];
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
        // Where all are still shown, the first makes room for a new one.
        var free = Math.Max(0, Array.FindIndex(surfaces, static surface => surface is not { IsLent: true }));
        if (surfaces[free] is not { IsLent: false } surface || surface.Width != width || surface.Height != height)
        {
            surfaces[free]?.Dispose();
            surfaces[free] = surface = Run.Drawing.NewSurface(width, height);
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
        foreach (var surface in surfaces)
            surface?.Dispose();
        Array.Clear(surfaces);
    }
}
