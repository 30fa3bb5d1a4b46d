using SkiaSharp;

namespace Engine;

/// <summary>One outline of a drawing, in the space of the bone that it hangs on.</summary>
/// <param name="Verbs">M, L, C and Z, as in path data.</param>
/// <param name="Clip">Index of the outline in the same drawing inside which this one shows, or -1.</param>
/// <param name="Paint">The colour; none for an outline that others only show in.</param>
internal sealed record SkeletonShape(string Verbs, SKPoint[] Points, CharacterPaint? Paint, int Clip = -1)
{
    public SKPath Outline()
    {
        using var builder = new SKPathBuilder();
        var next = 0;
        foreach (var verb in Verbs)
            switch (verb)
            {
                case 'M': builder.MoveTo(Points[next++]); break;
                case 'L': builder.LineTo(Points[next++]); break;
                case 'C': builder.CubicTo(Points[next], Points[next + 1], Points[next + 2]); next += 3; break;
                default: builder.Close(); break;
            }
        return builder.Detach();
    }
}

/// <summary>A drawing that can hang in a slot: outlines, and soon a picture of them that is drawn much faster.</summary>
internal sealed class SkeletonDrawing(string name, SkeletonShape[] shapes)
{
    /// <summary>Pixels of the picture for each design pixel.</summary>
    private const int Density = 2;

    private static readonly SKSamplingOptions Sampling = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    private readonly Lazy<SKPicture> outlines = new(() => Record(shapes));

    public string Name => name;
    public SkeletonShape[] Shapes => shapes;

    public (SKImage Image, SKRect Area)? Picture { get; set; }

    /// <param name="isLarge">Larger than the picture is good for.</param>
    public void Draw(SKCanvas canvas, bool isLarge)
    {
        if (shapes.Length == 0)
            return;
        if (Picture is var (image, area) && !isLarge)
            canvas.DrawImage(image, area, Sampling);
        else
            canvas.DrawPicture(outlines.Value);
    }

    /// <summary>Can be called beside the frame loop.</summary>
    public (SKImage, SKRect)? Paint()
    {
        if (shapes.Length == 0)
            return null;
        // With a clear edge all around, so that it ends softly however it is turned.
        var reach = outlines.Value.CullRect;
        var area = new SKRect(MathF.Floor(reach.Left) - 1, MathF.Floor(reach.Top) - 1, MathF.Ceiling(reach.Right) + 1, MathF.Ceiling(reach.Bottom) + 1);
        using var surface = SKSurface.Create(new SKImageInfo((int)area.Width * Density, (int)area.Height * Density));
        surface.Canvas.Scale(Density);
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.DrawPicture(outlines.Value);
        return (surface.Snapshot(), area);
    }

    private static SKPicture Record(SkeletonShape[] shapes)
    {
        using var recorder = new SKPictureRecorder();
        var pen = recorder.BeginRecording(new SKRect(-2000, -2000, 2000, 2000), useRTree: true);
        foreach (var shape in shapes)
        {
            if (shape.Paint is null)
                continue;
            using var paint = shape.Paint.Create();
            using var outline = shape.Outline();
            if (shape.Clip < 0)
            {
                pen.DrawPath(outline, paint);
                continue;
            }
            using var clip = shapes[shape.Clip].Outline();
            pen.Save();
            pen.ClipPath(clip, SKClipOperation.Intersect, true);
            pen.DrawPath(outline, paint);
            pen.Restore();
        }
        return recorder.EndRecording();
    }
}
