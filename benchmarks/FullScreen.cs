/*
 * Builds a crowded screen from generated drawings and lets a benchmark step, change and redraw it.
 * The constructor places pictures, buttons and texts under one canvas; Change then alters some of
 * them, and Step runs a frame and draws the result. The static drawings, positions and texts
 * depend only on an index and a count, so a bare drawing can reproduce the same screen without the
 * engine.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Benchmarks;

/// <summary>A screen as full as the game's fullest: 150 pictures, 120 texts and 30 buttons.</summary>
internal sealed class FullScreen : IDisposable
{
    public const int Pictures = 150, Texts = 120, Buttons = 30;
    public const int Changing = 20;
    public const int FontSize = 20;

    private static readonly string[] Words = ["ホーム", "レッスン 12", "ガチャを引く", "お知らせ", "1,234,567", "所属アイドル", "ボイス", "マネージャー"];

    /// <summary>
    /// Must stay above frame: field initialisers run in order, and the frame is made through
    /// Run.Drawing. Dispose goes the other way round.
    /// </summary>
    private readonly Run run = new();
    private readonly Frame frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(1334, 750));
    private readonly List<Image> pictures = [];
    private readonly List<Label> labels = [];
    private int count;

    public FullScreen()
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>().Object;
        // 40 sprites serve 150 pictures, so picture 40 shows the sprite of picture 0 again.
        var sprites = Drawings.Select(static image => new Sprite(new Texture(image))).ToList();
        var button = new Sprite(new Texture(ButtonDrawing)) { Border = new Insets(ButtonBorder, ButtonBorder, ButtonBorder, ButtonBorder) };
        for (var i = 0; i < Pictures; i++)
            pictures.Add(Add<Image>(canvas, PictureAt(i)));
        for (var i = 0; i < Pictures; i++)
            pictures[i].Sprite = sprites[i % sprites.Count];
        for (var i = 0; i < Buttons; i++)
            Add<Button>(canvas, ButtonAt(i)).Image!.Sprite = button;
        for (var i = 0; i < Texts; i++)
        {
            var label = Add<Label>(canvas, TextAt(i));
            (label.FontSize, label.Color, label.Text) = (FontSize, Color.Black, TextOf(i, 0));
            labels.Add(label);
        }
    }

    public void Dispose()
    {
        frame.Dispose();
        run.Dispose();
    }

    /// <summary>Draws everything, whether it has changed or not.</summary>
    public void DrawAgain()
    {
        frame.Forget();
        frame.Draw(null);
    }

    public void StepUndrawn(int frames) => run.Frames(frames);

    /// <summary>One whole frame of the game, drawn if something changed.</summary>
    public void Step()
    {
        run.Frames(1);
        frame.Draw(null);
    }

    /// <summary>Twenty texts and the places of twenty pictures are others than in the frame before.</summary>
    public void Change()
    {
        count++;
        for (var i = 0; i < Changing; i++)
        {
            // The count shifts the choice among eight words, so a text differs from the one before
            // at each call.
            labels[i].Text = TextOf(i, count);
            // Moves by 0 to 9 from the original place. From count 9 to 10 the picture jumps back
            // to 0, which is a change as well.
            pictures[i].Place.OffsetX = PictureAt(i).Left + count % 10;
        }
    }

    public byte[] Picture() => run.Picture();

    private static T Add<T>(SceneObject parent, SKRect area) where T : Component, new()
    {
        var item = new SceneObject(typeof(T).Name) { Parent = parent };
        var place = item.Place;
        // Anchor and pivot sit in the top left corner, with y pointing up. The areas count y
        // downwards, hence the minus: a top of 10 becomes an offset of -10.
        place.AnchorMin = place.AnchorMax = place.Pivot = new Vector2(0, 1);
        (place.Offset, place.Size) = (new Vector2(area.Left, -area.Top), new Vector2(area.Width, area.Height));
        return item.Add<T>();
    }

    // Drawings and places, for the bare drawing too

    public const int ButtonBorder = 24;

    /// <summary>
    /// Sizes run from 128 to 206 pixels. The images are static and shared by all screens, so
    /// Dispose leaves them alone.
    /// </summary>
    public static readonly SKImage[] Drawings = [.. Enumerable.Range(0, 40).Select(static i => Draw(128 + i * 2, i * 37))];
    public static readonly SKImage ButtonDrawing = Draw(96, 180);

    /// <summary>
    /// Fifteen to a row: picture 16 lies at 98, 82. Rows are 72 apart but pictures 84 high, so
    /// neighbouring rows overlap by 12.
    /// </summary>
    public static SKRect PictureAt(int i) => SKRect.Create(10 + i % 15 * 88, 10 + i / 15 * 72, 84, 84);
    public static SKRect ButtonAt(int i) => SKRect.Create(20 + i % 6 * 216, 200 + i / 6 * 104, 200, 88);
    public static SKRect TextAt(int i) => SKRect.Create(30 + i % 8 * 160, 20 + i / 8 * 48, 150, 30);
    public static string TextOf(int i, int count) => Words[(i + count) % Words.Length];

    private static SKImage Draw(int size, int hue)
    {
        using var pixels = new SKBitmap(size, size);
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.FromHsl(hue % 360, 55, 70) };
        canvas.DrawRoundRect(2, 2, size - 4, size - 4, size / 5f, size / 5f, paint);
        paint.Color = SKColors.White;
        canvas.DrawCircle(size / 2f, size / 2f, size / 5f, paint);
        // Skia can share the pixels of an immutable bitmap with the image instead of copying them.
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }
}
