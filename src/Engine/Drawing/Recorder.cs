/*
 * Walks the objects below a canvas and records their graphics into pictures, from back to front. A
 * veil works on what lies before it, so it ends the current picture, becomes a part of its own and
 * a new picture begins. Crops that are open at that moment are closed and opened again through
 * edges, which acts as a stack. Record must run to its end before the next, since pen, parts and
 * edges are shared by all steps.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A stretch of a canvas's drawing, in the canvas's own units, or a veil between two such stretches.</summary>
/// <param name="View">From the veil's upper left corner into the canvas.</param>
internal readonly record struct Part(SKPicture? Picture, Veil? Veil, SKMatrix View);

/// <summary>Writes down how the objects of a canvas are drawn.</summary>
internal sealed class Recorder
{
    private static readonly SKRect Everywhere = new(-1e6f, -1e6f, 1e6f, 1e6f);

    private readonly SKPictureRecorder recorder = new();
    private readonly List<(Crop Crop, SKMatrix View, Vector2 Size)> edges = [];
    /// <summary>
    /// Good only between Begin and End; each stretch has another.
    /// </summary>
    private SKCanvas pen = null!;
    private Canvas canvas = null!;
    private List<Part> parts = null!;
    /// <summary>
    /// Whether no graphic has been drawn since Begin; crops alone do not count.
    /// </summary>
    private bool isBlank;

    public void Record(Canvas from, float alpha, List<Part> into)
    {
        (canvas, parts) = (from, into);
        Begin();
        Draw(from.Object, Matrix4x4.Identity, alpha);
        End();
    }

    private void Begin()
    {
        // With a tree of their places, bands pass over what lies elsewhere, and the recording knows how far it reaches.
        pen = recorder.BeginRecording(Everywhere, useRTree: true);
        isBlank = true;
        // A new pen knows none of the open crops, so they are set again, the outermost first.
        foreach (var (crop, view, size) in edges)
            Cut(crop, view, size);
    }

    private void End()
    {
        // Innermost first. The crops stay in the list, so that Begin can open them again after a
        // veil.
        for (var i = edges.Count - 1; i >= 0; i--)
            Close(edges[i]);
        var picture = recorder.EndRecording();
        // Two veils in a row thus leave no empty part between them.
        if (isBlank)
            picture.Dispose();
        else
            parts.Add(new Part(picture, null, SKMatrix.Identity));
    }

    private void Draw(SceneObject item, in Matrix4x4 world, float alpha)
    {
        // Skips everything below as well. A canvas that is a piece is passed over unless it is the
        // one being recorded.
        if (!item.ActiveInScene || item.IsGone || (item.Canvas is { IsPiece: true } piece && piece != canvas))
            return;
        var place = item.Place;
        var view = FromTopLeft(in world, place.Rectangle);
        var crops = edges.Count;
        // Groups and crops are gathered before anything is drawn, so they also work on graphics
        // that stand before them in the list.
        foreach (var component in item.ComponentList)
        {
            if (!component.IsActive)
                continue;
            if (component is Group group)
            {
                alpha *= group.Alpha;
            }
            else if (component is Crop crop)
            {
                edges.Add((crop, view, place.Size));
                Cut(crop, view, place.Size);
            }
        }
        if (alpha > 0)
        {
            // Hides only the object's own graphics; its children are still drawn.
            if (item.Layer != Layers.Invisible)
                foreach (var component in item.ComponentList)
                    if (component is Graphic { IsActive: true } graphic && graphic.Color.A > 0)
                        Draw(graphic, in view, place.Size, alpha * graphic.Tint.A);
            foreach (var child in item.ChildList)
                Draw(child, child.Place.Local * world, alpha);
        }
        // Closes just the crops that this object has opened, even when its alpha was 0 and nothing
        // was drawn.
        for (; edges.Count > crops; edges.RemoveAt(edges.Count - 1))
            Close(edges[^1]);
    }

    private void Draw(Graphic graphic, in SKMatrix view, Vector2 size, float alpha)
    {
        if (graphic.Material is { } material)
        {
            Run.Drawing.Note(material);
            if (material.Veil(size, graphic.Color, alpha) is { } veil)
            {
                // The graphic itself is not drawn: its colour and alpha have gone into the veil.
                End();
                parts.Add(new Part(null, veil, view));
                Begin();
                return;
            }
        }
        isBlank = false;
        // A graphic that throws may leave saves open; going back to this depth keeps them from
        // upsetting the crops around it. It also ends the filter's layer, which is when the filter
        // is applied.
        var depth = pen.SaveCount;
        try
        {
            if (graphic is { AppliesMaterial: false, Material.Filter: { } filter })
            {
                using var layer = new SKPaint { ColorFilter = filter };
                pen.SaveLayer(layer);
            }
            // Replaces the matrix instead of adding to it, as view already leads all the way into
            // the canvas.
            pen.SetMatrix(in view);
            graphic.Draw(pen, size, alpha);
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
        if (pen.SaveCount > depth)
            pen.RestoreToCount(depth);
    }

    private void Cut(Crop crop, in SKMatrix view, Vector2 size)
    {
        pen.Save();
        pen.SetMatrix(in view);
        crop.Begin(pen, size);
    }

    private void Close((Crop Crop, SKMatrix View, Vector2 Size) edge)
    {
        // Graphics drawn since Cut have left their own matrix behind.
        pen.SetMatrix(in edge.View);
        edge.Crop.End(pen, edge.Size);
    }

    /// <summary>From a rectangle's upper left corner, with y down, to wherever the matrix leads.</summary>
    private static SKMatrix FromTopLeft(in Matrix4x4 m, Rectangle area) => new(
        m.M11, -m.M21, m.M41 + area.X * m.M11 + area.Top * m.M21,
        m.M12, -m.M22, m.M42 + area.X * m.M12 + area.Top * m.M22,
        0, 0, 1);
}
