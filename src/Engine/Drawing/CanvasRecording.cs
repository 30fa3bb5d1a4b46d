using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A canvas keeps what it last drew, and draws anew only after something below it changed.</summary>
public sealed partial class Canvas
{
    private SKPicture? recording;

    /// <summary>Something below this canvas looks different now.</summary>
    public void Change()
    {
        if (recording is null)
            return;
        recording.Dispose();
        recording = null;
        if (!IsPiece && Object.Parent is { } parent)
            Above(parent)?.Change();
    }

    /// <summary>The drawing calls in world units; a camera's view comes on top when they are played.</summary>
    internal SKPicture Recording => recording ??= Record();

    private SKPicture Record()
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(-1e5f, -1e5f, 1e5f, 1e5f), useRTree: true);
        Draw(canvas, Object, 1);
        return recorder.EndRecording();
    }

    private void Draw(SKCanvas canvas, SceneObject item, float alpha)
    {
        if (!item.ActiveInScene || (item.Canvas is { IsPiece: true } piece && piece != this))
            return;
        var crop = false;
        foreach (var component in item.ComponentList)
        {
            if (component is Group group && group.IsLive)
                alpha *= group.Alpha;
            if (component is Crop { IsLive: true } edge)
            {
                crop = true;
                canvas.Save();
                canvas.SetMatrix(FromTopLeft(item.Place));
                edge.Apply(canvas, item.Place.Size);
            }
        }
        if (alpha > 0)
        {
            foreach (var component in item.ComponentList)
                if (component is Graphic { IsLive: true } graphic && graphic.Color.A > 0)
                {
                    canvas.SetMatrix(FromTopLeft(item.Place));
                    graphic.Draw(canvas, item.Place.Size, alpha);
                }
            foreach (var child in item.ChildList)
                Draw(canvas, child, alpha);
        }
        if (crop)
            canvas.Restore();
    }

    /// <summary>From a rectangle's upper left corner, with y down, into the world.</summary>
    private static SKMatrix FromTopLeft(Placement place)
    {
        var m = place.World;
        var area = place.Rectangle;
        return new SKMatrix(
            m.M11, -m.M21, m.M41 + area.X * m.M11 + area.Top * m.M21,
            m.M12, -m.M22, m.M42 + area.X * m.M12 + area.Top * m.M22,
            m.M14, -m.M24, m.M44 + area.X * m.M14 + area.Top * m.M24);
    }
}
