using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Pictures that show heroines side by side, for the eye that judges them.</summary>
internal static class Sheets
{
    private static readonly SKColor Paper = new(0xFFEEF5F6), Ink = new(0xFF3B4A57);

    public static void Lineup(string folder, string file, int costume, float height, params int[] ids)
    {
        var heroines = new Studio(folder).Heroines().Where(heroine => ids.Length == 0 || ids.Contains(heroine.Id)).ToArray();
        Draw(file, heroines.Length, 8, new(330, height), 1.2f, (canvas, i) => Show(canvas, heroines[i].Build(costume), 1, 1, 0));
    }

    /// <summary>The line-up filled in black: whoever can't be told apart here needs another shape.</summary>
    public static void Silhouettes(string folder, string file, int costume)
    {
        var heroines = new Studio(folder).Heroines();
        using var black = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Ink, SKBlendMode.SrcIn) };
        Draw(file, heroines.Length, 16, new(350, 1050), 0.56f, (canvas, i) =>
        {
            canvas.SaveLayer(black);
            Show(canvas, heroines[i].Build(costume), 1, 1, 0);
            canvas.Restore();
        });
    }

    public static void Big(string folder, string file, int costume, params int[] ids)
    {
        var heroines = new Studio(folder).Heroines().Where(heroine => ids.Contains(heroine.Id)).ToArray();
        Draw(file, ids.Length, 4, new(350, 380), 2.2f, (canvas, i) => Show(canvas, heroines[i].Build(costume), 1, 1, 0));
    }

    public static void Small(string folder, string file, int costume)
    {
        var heroines = new Studio(folder).Heroines();
        Draw(file, heroines.Length, 8, new(400, 660), 0.9f, (canvas, i) => Show(canvas, heroines[i].Build(costume, true), 1 + i, 1 + i % 10, 0), above: 240);
    }

    public static void Expressions(string folder, string file, int id)
    {
        var model = new Studio(folder).Heroines().First(heroine => heroine.Id == id).Build(1);
        Draw(file, model.Expressions.Count - 1, 5, new(330, 350), 1.2f, (canvas, i) => Show(canvas, model, 1, i + 1, 0), i => $"{i + 1} {model.Expressions[i + 1]!.Name}");
    }

    public static void Motions(string folder, string file, int id, int from = 1, int to = 99, float scale = 0.6f, int columns = 12, int costume = 1)
    {
        var model = new Studio(folder).Heroines().First(heroine => heroine.Id == id).Build(costume);
        to = Math.Min(to, model.Motions.Count - 1);
        Draw(file, (to - from + 1) * 3, columns, new(450, 700), scale, (canvas, i) => Show(canvas, model, i / 3 + from, 1, i % 3),
            i => i % 3 == 0 ? $"{i / 3 + from} {model.Motions[i / 3 + from]!.Name}" : "");
    }

    /// <summary>All heroines in one motion, turned both ways: what breaks, breaks here.</summary>
    public static void Poses(string folder, string file, int costume, params int[] motions)
    {
        var models = new Studio(folder).Heroines().Select(heroine => heroine.Build(costume)).ToArray();
        Draw(file, models.Length * motions.Length, 16, new(380, 700), 0.52f,
            (canvas, i) => Show(canvas, models[i % 16], motions[i / 16], 1 + i % 10, i % 3));
    }

    private static void Show(SKCanvas canvas, CharacterModel model, int motion, int expression, int facing)
    {
        using var figure = new CharacterFigure(model);
        var body = model.Motions[motion]!;
        (facing switch { 0 => body.CenterLoop, 1 => body.LeftLoop, _ => body.RightLoop })!.Sample(0, figure.Parameters);
        model.Expressions[expression]!.Sample(1, figure.Parameters);
        figure.Evaluate(0);
        figure.Draw(canvas);
    }

    private static void Draw(string file, int count, int columns, SKSize cell, float scale, Action<SKCanvas, int> show, Func<int, string>? title = null, float above = 660)
    {
        columns = Math.Min(columns, count);
        float wide = cell.Width * scale, tall = cell.Height * scale;
        using var surface = SKSurface.Create(new SKImageInfo((int)(wide * columns), (int)(tall * ((count + columns - 1) / columns))));
        var canvas = surface.Canvas;
        canvas.Clear(Paper);
        using var face = SKTypeface.FromFamilyName("M PLUS 1");
        using var font = new SKFont(face, 14);
        using var ink = new SKPaint { Color = Ink, IsAntialias = true };
        for (var i = 0; i < count; i++)
        {
            canvas.Save();
            canvas.Translate(wide * (i % columns), tall * (i / columns));
            canvas.ClipRect(new SKRect(0, 0, wide, tall));
            canvas.Save();
            canvas.Translate(wide / 2, above * scale);
            canvas.Scale(scale);
            show(canvas, i);
            canvas.Restore();
            if (title != null)
                canvas.DrawText(title(i), 8, 18, SKTextAlign.Left, font, ink);
            canvas.Restore();
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
