/*
 * Draws twenty moments of one movie into a single PNG, so that its source can be judged without
 * building everything. The public Draw checks the arguments and has MovieBuilder make a silent
 * draft in a temporary file, which Film reads back. The private Draw then paints the frames row by
 * row, each with its time in the corner. The draft is deleted on every way out, and mistakes in
 * the source go to the error stream.
 */
using System.Globalization;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Movies;

/// <summary>Pictures of a movie side by side, as its source stands now, for the eye that judges it.</summary>
internal static class FilmStrip
{
    private const string Help = "ContentBuilder movie NAME out.png [FROM TO]    twenty pictures from a movie below content/Movies, or from some seconds of it";
    private const int Columns = 5, Rows = 4, Width = 400, Gap = 6;

    public static int Draw(string[] wish)
    {
        // Times come as a pair or not at all. The number returned is 2 for wrong arguments, 1 for
        // mistakes in the source and 0 once the picture is written.
        if (wish is not [var name, var file, .. var times] || times.Length is not (0 or 2))
        {
            Console.Error.WriteLine(Help);
            return 2;
        }
        var draft = Path.GetTempFileName();
        try
        {
            File.WriteAllBytes(draft, MovieBuilder.Draft("content", name));
            using var film = Film.Read(draft);
            Draw(film, file, times);
            return 0;
        }
        catch (MarkupException e)
        {
            foreach (var mistake in e.Mistakes)
                Console.Error.WriteLine(mistake);
            return 1;
        }
        finally
        {
            File.Delete(draft);
        }
    }

    private static void Draw(Film film, string file, string[] times)
    {
        var (from, to) = times is [var first, var last]
            ? (double.Parse(first, CultureInfo.InvariantCulture), double.Parse(last, CultureInfo.InvariantCulture)) : (0, film.Length);
        var height = Width * film.Size.Height / film.Size.Width;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * (Width + Gap) + Gap, Rows * (height + Gap) + Gap));
        var canvas = surface.Canvas;
        canvas.Clear(new SKColor(0xFF3B4A57));
        using var font = new SKFont(SKTypeface.Default, 15);
        using var ink = new SKPaint { Color = new SKColor(0xFF3B4A57), IsAntialias = true };
        using var paper = new SKPaint { Color = SKColors.White };
        for (var i = 0; i < Columns * Rows; i++)
        {
            // Dividing by 19, one less than the number of cells, puts the first picture at the
            // start and the last at the end: from 0 to 9.5 the step is 0.5.
            var time = from + (to - from) * i / (Columns * Rows - 1);
            canvas.Save();
            canvas.Translate(Gap + i % Columns * (Width + Gap), Gap + i / Columns * (height + Gap));
            canvas.ClipRect(new SKRect(0, 0, Width, height));
            // This inner state holds only the scale of the film, so the label below is drawn after
            // it is restored, in pixels of the sheet but still inside the cell.
            canvas.Save();
            canvas.Scale(Width / (float)film.Size.Width);
            film.Draw(canvas, (int)(time * film.Rate));
            canvas.Restore();
            canvas.DrawRect(0, 0, 46, 20, paper);
            canvas.DrawText(time.ToString("0.00", CultureInfo.InvariantCulture), 5, 15, SKTextAlign.Left, font, ink);
            canvas.Restore();
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, data.ToArray());
    }
}
