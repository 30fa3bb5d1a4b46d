using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Everything that shows in a run, in its order, and the picture that comes of it.</summary>
public sealed class Drawing
{
    private readonly List<Canvas> canvases = [];
    private readonly List<Camera> cameras = [];
    private Camera? plainCamera;
    private bool unsorted;

    internal IReadOnlyList<Camera> CameraList => cameras;

    internal Camera PlainCamera => plainCamera ??= new SceneObject("Plain camera", null).Add<Camera>();

    internal void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        unsorted = true;
    }

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    internal void Add(Camera camera)
    {
        cameras.Add(camera);
        Refit();
    }

    internal void Remove(Camera camera)
    {
        cameras.Remove(camera);
        Refit();
    }

    internal void Reorder() => unsorted = true;

    /// <summary>Draws the whole screen.</summary>
    internal void Paint(SKCanvas target)
    {
        if (unsorted)
            Sort();
        target.Clear(SKColors.White);
        foreach (var camera in cameras.Count > 0 ? cameras : [PlainCamera])
            foreach (var canvas in canvases)
                if (canvas.IsPiece && Shows(camera, canvas))
                {
                    target.Save();
                    target.SetMatrix(camera.View);
                    target.DrawPicture(canvas.Recording);
                    target.Restore();
                }
    }

    /// <summary>The screen as it is now, as PNG.</summary>
    internal byte[] Picture()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Run.Screen.Width, Run.Screen.Height));
        Paint(surface.Canvas);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private static bool Shows(Camera camera, Canvas canvas) =>
        camera.Target is null && camera.Sees.Has(canvas.Object.Layer) && (canvas.Space == CanvasSpace.World || canvas.Camera == camera);

    private void Sort()
    {
        unsorted = false;
        cameras.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        var ranked = canvases.OrderBy(static canvas => SortingLayers.Rank(canvas.SortingLayer))
            .ThenBy(static canvas => canvas.Order).ThenByDescending(static canvas => canvas.Distance).ToList();
        canvases.Clear();
        canvases.AddRange(ranked);
    }

    /// <summary>Gives all canvases the size that the window and their cameras ask for.</summary>
    internal void Refit()
    {
        unsorted = true;
        foreach (var canvas in canvases)
            canvas.Refit();
    }
}
