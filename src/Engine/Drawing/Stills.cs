using SkiaSharp;

namespace Engine;

/// <summary>Pictures taken inside the call, to be shown, read or saved.</summary>
public static class Stills
{
    // The edges of shapes are smooth anyway; this also smooths what lies inside pictures.
    private const int FineScale = 2;

    /// <summary>
    /// A still picture of what a camera sees now, its canvases laid out for the asked size, on an opaque ground. The camera may be switched off.
    /// </summary>
    /// <param name="fine">Draws four pixels for each one that is kept.</param>
    public static Texture Take(this Camera camera, int width, int height, bool fine = false)
    {
        var before = camera.Target;
        using var size = new RenderTexture(width, height);
        camera.Target = size;
        try
        {
            Run.Current.Layout.Settle();
            var scale = fine ? FineScale : 1;
            using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(width * scale, height * scale), scale);
            frame.Draw(size, camera);
            return new Texture(fine ? Shrink(frame.Surface, width, height) : frame.Surface.Copy());
        }
        finally
        {
            camera.Target = before;
        }
    }

    /// <summary>
    /// A picture of an object with all below it: copied onto a canvas of this size, laid out, drawn, and the copy removed.
    /// </summary>
    public static Texture Take(this SceneObject original, int width, int height, bool fine = false)
    {
        var studio = new SceneObject("Studio");
        try
        {
            var camera = new SceneObject("Camera") { Parent = studio }.Add<Camera>();
            camera.Only = studio;
            var sheet = new SceneObject("Sheet") { Parent = studio };
            var canvas = sheet.Add<Canvas>();
            (canvas.Camera, canvas.Reference) = (camera, new System.Numerics.Vector2(width, height));
            original.Copy(sheet);
            LayoutQueue.Rebuild(sheet);
            return camera.Take(width, height, fine);
        }
        finally
        {
            studio.DestroyNow();
        }
    }

    private static SKImage Shrink(Surface surface, int width, int height)
    {
        using var large = surface.Copy();
        using var recorder = new SKPictureRecorder();
        var area = new SKRect(0, 0, width, height);
        recorder.BeginRecording(area).DrawImage(large, area, new SKSamplingOptions(SKFilterMode.Linear));
        using var picture = recorder.EndRecording();
        using var small = Run.Drawing.NewSurface(width, height);
        small.Draw([new Play(picture, SKMatrix.Identity)], 1, SKColors.Transparent, new SKPoint(1, 1));
        return small.Copy();
    }
}
