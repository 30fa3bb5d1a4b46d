/*
 * Draws a free shape of triangles that Set has checked and copied. Draw moves the corners from the
 * object's space, where y grows upwards, into the rectangle's, where it grows downwards, and fills
 * them with ink or with a shader made from the texture. The material is applied here, not by the
 * Recorder.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Triangles in the object's own space, covered by a repeating texture or a plain colour.</summary>
public sealed class Mesh : Graphic
{
    private Texture? texture;
    private Vector2[] points = [];
    /// <summary>
    /// Runs parallel to points: both have the same length, and trios holds indexes into them.
    /// </summary>
    private Vector2[] shares = [];
    private ushort[] trios = [];

    [Authored] public Texture? Texture { get => texture; set => Show(ref texture, value); }

    /// <summary>Replaces the whole shape.</summary>
    /// <param name="textureShares">For each corner, a place in the texture from its lower left, 1 being its full size.</param>
    /// <param name="triangles">Three numbers of corners for each.</param>
    public void Set(ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> textureShares, ReadOnlySpan<ushort> triangles)
    {
        // Everything is checked before the fields change, so a refused shape leaves the old one
        // standing.
        if (textureShares.Length != corners.Length)
            throw new ArgumentException($"{corners.Length} corners, but {textureShares.Length} places in the texture");
        foreach (var corner in triangles)
            if (corner >= corners.Length)
                throw new ArgumentException($"A triangle names corner {corner} of {corners.Length}");
        (points, shares, trios) = (corners.ToArray(), textureShares.ToArray(), triangles.ToArray());
        Object.Touch();
    }

    internal override bool AppliesMaterial => true;

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (trios.Length == 0)
            return;
        var area = Place.Rectangle;
        // With the rectangle's X at -50 and Top at 30, the point (0, 10) lands on (50, 20).
        var corners = Array.ConvertAll(points, point => new SKPoint(point.X - area.X, area.Top - point.Y));
        var color = Color.WithAlpha(Color.A * alpha);
        var brush = Run.Drawing.Brush;
        if (texture?.Use() is not { } image)
        {
            using var plain = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, null, null, trios);
            canvas.DrawVertices(plain, SKBlendMode.Dst, brush.Ink(color, Material));
            return;
        }
        var (w, h) = (image.Width, image.Height);
        // In pixels of the image, with y turned over: a share of 0.25 in a height of 64 becomes
        // 48. Shares beyond 0 to 1 fall outside the image, where the tile mode decides.
        var places = Array.ConvertAll(shares, share => new SKPoint(share.X * w, (1 - share.Y) * h));
        using var covered = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, places, null, trios);
        // As large as the image itself, so that the shader's units are the same pixels as the
        // places above.
        var paper = new Paper(image, new Vector2(w, h));
        using var shader = Material?.Shade(paper) ?? paper.ToShader(SKShaderTileMode.Repeat);
        var glaze = brush.Glaze(color, Material);
        glaze.Shader = shader;
        canvas.DrawVertices(covered, SKBlendMode.Dst, glaze);
    }
}
