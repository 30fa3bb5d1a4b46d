/*
 * Records where the object was in each late update and draws a strip of triangles through these
 * points. LateUpdated drops points that are too old and adds the newest at the end, so the list
 * stays in order of time, which Draw relies on. Points are kept in world units and turned into own
 * space only while drawing, so the ribbon stays behind when the object moves.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A ribbon along the way that the object took through the world. It narrows and fades towards its end.</summary>
public sealed class Trail : Graphic
{
    private readonly List<(Vector2 Place, float Time)> way = [];

    /// <summary>At the object, in world units.</summary>
    [Authored] public float Width { get; set; } = 20;

    /// <summary>The seconds of the way that the trail shows.</summary>
    [Authored] public float Seconds { get; set; } = 0.5f;

    /// <summary>
    /// Otherwise a ribbon could stretch from the old place to wherever the object is activated
    /// again.
    /// </summary>
    protected override void Deactivated() => way.Clear();

    protected override void LateUpdated()
    {
        var now = Run.Clock.Time;
        var place = Place.ToWorld(Vector2.Zero);
        // At rest, points are still added until the oldest one lies here too; after that nothing
        // needs drawing again.
        if (way.Count > 1 && way[^1].Place == place && way[0].Place == place)
            return;
        way.RemoveAll(point => now - point.Time > Seconds);
        way.Add((place, now));
        Object.Touch();
    }

    internal override bool AppliesMaterial => true;

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (way.Count < 2 || Width <= 0)
            return;
        var area = Place.Rectangle;
        var color = Color.WithAlpha(1).ToSkia();
        var corners = new SKPoint[way.Count * 2];
        var colors = new SKColor[corners.Length];
        for (var i = 0; i < way.Count; i++)
        {
            var along = way[Math.Min(i + 1, way.Count - 1)].Place - way[Math.Max(i - 1, 0)].Place;
            // Across the direction between both neighbours. Where these coincide, normalizing
            // would give NaN, so the ribbon has no width there.
            var side = along == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(-along.Y, along.X));
            // Age counts from the newest point: with Seconds 0.5, a point 0.25 s older gets 0.5,
            // half the width and half the opacity.
            var share = Math.Clamp(1 - (way[^1].Time - way[i].Time) / Seconds, 0, 1);
            corners[2 * i] = Corner(way[i].Place + side * (Width * share / 2));
            corners[2 * i + 1] = Corner(way[i].Place - side * (Width * share / 2));
            colors[2 * i] = colors[2 * i + 1] = color.WithAlpha((byte)(share * Color.A * alpha * 255));
        }
        using var ribbon = SKVertices.CreateCopy(SKVertexMode.TriangleStrip, corners, colors);
        // Dst keeps the corner colours instead of the paint's white.
        canvas.DrawVertices(ribbon, SKBlendMode.Dst, Run.Drawing.Brush.Ink(Color.White, Material));

        SKPoint Corner(Vector2 world)
        {
            var own = Place.FromWorld(world);
            return new SKPoint(own.X - area.X, area.Top - own.Y);
        }
    }
}
