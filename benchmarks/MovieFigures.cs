/*
 * Sets a frame of the game with a movie playing on a canvas against drawing the same film's
 * pictures straight to a surface of the film's own size. The first side goes through FilmPlayer,
 * the scene and the window's frame; the second reads the file again and needs none of them. Concat
 * is lazy, so the first movie's run is disposed before the second one starts.
 */
using Engine;
using SkiaSharp;

namespace Benchmarks;

internal static class MovieFigures
{
    public static IEnumerable<Figure> Measure() =>
        Measure("A movie's next picture over the whole screen", "opening").Concat(Measure("A film's in the theatre", "showing/product_002/showing_002_02"));

    private static IEnumerable<Figure> Measure(string name, string movie)
    {
        var file = $"build/content/movie/{movie}.usm";
        using var run = new Run();
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var image = new SceneObject("Movie") { Parent = canvas.Object }.Add<TextureImage>();
        image.Place.Fill();
        var player = image.Object.Add<FilmPlayer>();
        player.Load(file);
        (player.Loop, player.Volume) = (true, 0);
        player.Play();
        // Loading goes on over some frames, and those before the first picture must not be timed.
        run.Until(() => player.State == FilmState.Playing);
        using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(Run.Screen.Width, Run.Screen.Height));

        using var film = Film.Read(file);
        using var surface = Run.Drawing.NewSurface(film.Size.Width, film.Size.Height);
        using var recorder = new SKPictureRecorder();
        var next = 0;
        yield return Figure.Against(name, () =>
        {
            run.Frames(1);
            frame.Draw(null);
        }, () =>
        {
            // The count wraps round at the film's end, so there may be more rounds than pictures:
            // of 100 pictures, number 99 is followed by 0.
            film.Draw(recorder.BeginRecording(new SKRect(0, 0, film.Size.Width, film.Size.Height)), next++ % film.Frames);
            using var picture = recorder.EndRecording();
            surface.Draw([new Play(picture, SKMatrix.Identity)], 1, SKColors.Transparent, new SKPoint(1, 1));
        }, 1.5);
    }
}
