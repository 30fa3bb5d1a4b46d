using SkiaSharp;

namespace Engine;

/// <summary>One outline of a drawing, in the space of the bone that it hangs on.</summary>
/// <param name="Verbs">M, L, C and Z, as in path data.</param>
/// <param name="Clip">Index of the outline in the same drawing inside which this one shows, or -1.</param>
/// <param name="Paint">Nothing for an outline that others only show in.</param>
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

/// <summary>What can hang in a slot.</summary>
internal sealed class SkeletonDrawing(string name, SkeletonShape[] shapes)
{
    private readonly Lazy<SKPicture> picture = new(() => Record(shapes));

    public string Name => name;
    public SkeletonShape[] Shapes => shapes;

    /// <summary>Drawn by all figures that share it.</summary>
    public SKPicture Picture => picture.Value;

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
