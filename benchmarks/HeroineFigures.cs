/*
 * Compares the engine's live character rendering with the playback of prerecorded outlines, then
 * times a window that shows the results. Show sets up a camera, canvas and character for each
 * model, and Record turns the same model into a series of pictures. Both must use the same motion,
 * expression and position, or the comparison loses its meaning. ShowAll puts the rendered textures
 * together for the last figure.
 */
using System.Numerics;
using ContentBuilder.Heroines;
using Engine;
using SkiaSharp;

namespace Benchmarks;

/// <summary>Four heroines who move, each in a picture of her own, beside the bare drawing of the same outlines.</summary>
internal static class HeroineFigures
{
    private const int Count = 4, Width = 1000, Height = 750, Poses = 64;

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run();
        // The path is relative to the working directory. There must be at least four heroines, as
        // the bare drawing indexes up to Count.
        var models = new Studio("content/Heroines").Heroines().Take(Count).Select(static heroine => heroine.Build(1)).ToArray();
        var textures = Array.ConvertAll(models, Show);
        var pictures = Array.ConvertAll(models, Record);
        var surfaces = Array.ConvertAll(models, static _ => Run.Drawing.NewSurface(Width, Height));
        var next = 0;
        // Our side animates and renders, while the bare side only plays finished recordings. If
        // those take 10 ms, ours may take 15.
        var figure = Figure.Against("Four heroines moving, 1000 x 750 each", () =>
        {
            run.Frames(1);
            foreach (var texture in textures)
                texture.Refresh();
        }, () =>
        {
            next++;
            for (var i = 0; i < Count; i++)
                surfaces[i].Draw([new Play(pictures[i][next % Poses], SKMatrix.Identity)], 1, SKColors.Transparent, new SKPoint(1, 1));
        }, 1.5);
        yield return figure;
        // Reuses the time already measured and only sets it against 25 ms.
        yield return figure with { Name = "The same against the time of a frame", Bare = null, Bound = 25 };
        // Built only now, so the wall and the views don't burden the frames timed above.
        using var window = ShowAll(textures);
        yield return Figure.Lasting("A window with the four of them", () =>
        {
            run.Frames(1);
            window.Draw(null);
        }, 33);
    }

    /// <summary>Side by side before a wall, as on the home screen, the second pair in the light of an evening.</summary>
    private static Frame ShowAll(RenderTexture[] textures)
    {
        new SceneObject(Cameras.UI).Add<Camera>();
        var screen = new SceneObject("Screen").Add<Canvas>().Object;
        var wall = new SceneObject("Wall") { Parent = screen }.Add<TextureImage>();
        (wall.Place.Size, wall.Color) = (Screen.Design, new Color(0.8f, 0.9f, 0.9f));
        for (var i = 0; i < Count; i++)
        {
            // Offsets are -450, -150, 150 and 450, so the pictures, each 1,000 wide, overlap.
            var view = new SceneObject("View") { Parent = screen }.Add<TextureImage>();
            (view.Texture, view.Place.Size, view.Place.OffsetX) = (textures[i], new Vector2(Width, Height), i * 300 - 450);
            if (i < 2)
                continue;
            view.Material = new Material("hsv");
            view.Material.Set("sat", 0.8f);
        }
        return Run.Drawing.NewFrame(Run.Drawing.NewSurface((int)Screen.Design.X, (int)Screen.Design.Y));
    }

    private static RenderTexture Show(CharacterModel model)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Target = new RenderTexture(Width, Height);
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        (canvas.Camera, canvas.Reference) = (camera, new Vector2(Width, Height));
        var heroine = new SceneObject("Heroine") { Parent = canvas.Object }.Add<Character>();
        heroine.Place.OffsetY = -297.5f;
        heroine.Model = model;
        // Plays the opening motion and then its loop, whereas Record starts in the loop.
        heroine.Player.Play(model.Motions[23]!.Center, model.Motions[23]!.CenterLoop, model.Expressions[2]);
        return camera.Target;
    }

    private static SKPicture[] Record(CharacterModel model)
    {
        using var figure = new CharacterFigure(model);
        var player = new CharacterPlayer();
        player.Pose(model.Motions[23]!.CenterLoop, model.Expressions[2]);
        // The spread fills the array before the method returns, so the figure is still alive for
        // each pose. 64 poses at a thirtieth of a second cover about 2.1 seconds.
        return [.. Enumerable.Range(0, Poses).Select(_ =>
        {
            player.Advance(1 / 30f, figure.Parameters);
            figure.Evaluate(1 / 30f);
            using var recorder = new SKPictureRecorder();
            var canvas = recorder.BeginRecording(new SKRect(0, 0, Width, Height));
            // Matches the offset of -297.5 in Show. Skia's y points down, so the sign turns and
            // the origin lands at 500, 672.5.
            canvas.Translate(Width / 2, Height / 2 + 297.5f);
            figure.Draw(canvas);
            return recorder.EndRecording();
        })];
    }
}
