using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The picture that a player shows now. It is drawn only where somebody looks at it.</summary>
internal sealed class FilmPicture : Texture
{
    private readonly SKPictureRecorder recorder = new();
    private Surface? surface;
    private SKPicture? drawing;
    private (Film? Film, int Frame, float Scale) shown;
    private SKSizeI size;
    private Film? film;
    private int frame;

    public FilmPicture() => Clear();

    public override int Width => drawing is null ? base.Width : size.Width;
    public override int Height => drawing is null ? base.Height : size.Height;

    public void Show(Film newFilm, int newFrame) => (film, frame) = (newFilm, newFrame);

    /// <summary>Shows nothing, and lets through whatever lies below.</summary>
    public void Clear()
    {
        film = null;
        shown = default;
        Forget();
        using var nothing = new SKBitmap(1, 1);
        nothing.Erase(SKColors.Empty);
        Replace(SKImage.FromBitmap(nothing));
    }

    private void Forget()
    {
        drawing?.Dispose();
        drawing = null;
    }

    internal override int Refresh()
    {
        // Drawings are as sharp as the window.
        var scale = Math.Max(1, Math.Min(Run.Screen.Width / Screen.Design.X, Run.Screen.Height / Screen.Design.Y));
        if (film is not null && shown != (film, frame, scale))
        {
            shown = (film, frame, scale);
            size = new SKSizeI((int)MathF.Round(film.Size.Width * scale), (int)MathF.Round(film.Size.Height * scale));
            Forget();
            film.Draw(recorder.BeginRecording(new SKRect(0, 0, film.Size.Width, film.Size.Height)), frame);
            drawing = recorder.EndRecording();
            Replace(null);
        }
        return base.Refresh();
    }

    /// <summary>Draws it right where it shows, without a picture in between. False where there is nothing to draw.</summary>
    public bool Draw(SKCanvas canvas, Vector2 area)
    {
        Run.Drawing.Note(this);
        if (drawing is null)
            return false;
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, area.X, area.Y));
        canvas.Scale(area.X / drawing.CullRect.Width, area.Y / drawing.CullRect.Height);
        canvas.DrawPicture(drawing);
        canvas.Restore();
        return true;
    }

    internal override SKImage? Use()
    {
        Refresh();
        if (Image is null && drawing is not null)
            Replace(Paint(drawing));
        return base.Use();
    }

    private SKImage Paint(SKPicture from)
    {
        if (surface is null || surface.Width != size.Width || surface.Height != size.Height)
        {
            surface?.Dispose();
            surface = Run.Drawing.NewSurface(size.Width, size.Height);
        }
        surface.Draw([new Play(from, SKMatrix.Identity)], 1, SKColors.Transparent, new SKPoint(shown.Scale, shown.Scale));
        return surface.Lend();
    }

    /// <summary>An image that still has this texture shows nothing, and no plain rectangle.</summary>
    public override void Dispose()
    {
        Clear();
        surface?.Dispose();
        surface = null;
    }
}
