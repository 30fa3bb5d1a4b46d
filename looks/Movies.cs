/*
 * Builds a canvas with a single image as large as the design's screen and plays a movie from the
 * content folder on it.
 */
using Engine;

namespace Looks;

/// <summary>Movies over the whole screen. <c>--after</c> chooses the moment.</summary>
public static class Movies
{
    [Look("Movies/Logo")] public static void Logo(Run run) => Play(run, "logo");
    [Look("Movies/Opening")] public static void Opening(Run run) => Play(run, "opening");

    private static void Play(Run run, string name)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var image = new SceneObject("Movie") { Parent = canvas.Object }.Add<TextureImage>();
        image.Place.Size = Screen.Design;
        var player = image.Object.Add<FilmPlayer>();
        player.Load(Path.Combine(run.Options.ContentFolder!, "movie", $"{name}.usm"));
        // Playing starts only once the film is ready. The look then returns while the movie runs.
        run.Until(() => player.IsReady);
        player.Play();
    }
}
