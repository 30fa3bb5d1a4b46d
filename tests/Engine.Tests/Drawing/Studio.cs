/*
 * Sets up small scenes for the drawing tests and turns pixels into letters, so that an expected
 * picture can be written as a short string. The static helpers build canvases, images and textures
 * in the current run, so a Studio must exist before scene objects are made. At runs one frame and
 * then reads the window's picture, with points counted from the middle and y going up.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

/// <summary>A run with a small window, plain pictures for it, and its pixels.</summary>
public sealed class Studio : IDisposable
{
    public const int Width = 120, Height = 80;

    public static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    private readonly Run run = new(new RunOptions { Width = Width, Height = Height });

    public void Dispose() => run.Dispose();

    /// <summary>A canvas on which a unit is a pixel of the window.</summary>
    public static Canvas Canvas(int order = 0, SceneObject? parent = null)
    {
        // The reference size equals the window's, so nothing is scaled.
        var canvas = new SceneObject("Canvas") { Parent = parent }.Add<Canvas>();
        (canvas.Reference, canvas.Order) = (new Vector2(Width, Height), order);
        return canvas;
    }

    /// <summary>A canvas in the world, covered by one colour.</summary>
    public static Canvas Piece(Color color, float size = 40)
    {
        var canvas = new SceneObject("Piece").Add<Canvas>();
        (canvas.Space, canvas.Place.Size) = (CanvasSpace.World, new Vector2(size));
        Cover(canvas.Object, color);
        return canvas;
    }

    public static Image Cover(SceneObject parent, Color color)
    {
        var image = Add<Image>(parent, Vector2.Zero, Vector2.Zero);
        // Comes after Add, whose size of zero it replaces with the whole of the parent.
        image.Place.Fill();
        image.Color = color;
        return image;
    }

    public static T Add<T>(SceneObject parent, Vector2 offset, Vector2 size) where T : Component, new()
    {
        var item = new SceneObject(typeof(T).Name) { Parent = parent };
        (item.Place.Offset, item.Place.Size) = (offset, size);
        return item.Add<T>();
    }

    /// <summary>A texture of these rows, the upper one first; each letter is a colour.</summary>
    public static Texture Texture(params string[] rows)
    {
        // Pixels are stored from the lowest row up, so the rows are reversed. The width is that of
        // the first row, and the others must match it. Letters not listed, such as a dot, become
        // transparent.
        var pixels = rows.Reverse().SelectMany(static row => row).Select(static letter => letter switch
        {
            'r' => new Pixel(255, 0, 0),
            'g' => new Pixel(0, 255, 0),
            'b' => new Pixel(0, 0, 255),
            'w' => new Pixel(255, 255, 255),
            'k' => new Pixel(0, 0, 0),
            _ => default,
        }).ToArray();
        return Engine.Texture.FromPixels(rows[0].Length, rows.Length, pixels);
    }

    public static string Letters(Texture texture)
    {
        // Gives the rows in the order Texture takes them, the upper one first, each closed by a
        // bar.
        var pixels = texture.ReadPixels();
        return string.Concat(Enumerable.Range(0, texture.Height).Reverse()
            .Select(y => string.Concat(Enumerable.Range(0, texture.Width).Select(x => Letter(pixels[y * texture.Width + x]))) + "|"));
    }

    /// <summary>The window's colours at points counted from its middle.</summary>
    public string At(params ReadOnlySpan<(int X, int Y)> points)
    {
        // Changes show only after a frame, so each call also moves the clock on.
        run.Frames(1);
        return Letters(Run.Drawing.Picture(), points);
    }

    public static string Letters(Texture picture, params ReadOnlySpan<(int X, int Y)> points)
    {
        var pixels = picture.ReadPixels();
        var letters = "";
        // In a window of 120 by 80 the point (-30, 0) is pixel 40 * 120 + 60 - 30 = 4830. An x
        // beyond the edge would land in a neighbouring row.
        foreach (var (x, y) in points)
            letters += Letter(pixels[(picture.Height / 2 + y) * picture.Width + picture.Width / 2 + x]);
        return letters;
    }

    /// <summary>
    /// The limits leave room for rounding. Transparency is asked first, as clear black would
    /// otherwise count as black.
    /// </summary>
    private static char Letter(Pixel pixel) => pixel switch
    {
        { A: 0 } => '.',
        { R: > 240, G: < 15, B: < 15 } => 'r',
        { R: < 15, G: > 240, B: < 15 } => 'g',
        { R: < 15, G: < 15, B: > 240 } => 'b',
        { R: > 240, G: > 240, B: > 240 } => 'w',
        { R: < 15, G: < 15, B: < 15 } => 'k',
        _ => '?',
    };
}
