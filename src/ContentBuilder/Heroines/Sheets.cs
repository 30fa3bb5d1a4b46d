using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Pictures that show heroines side by side, for the eye that judges them.</summary>
internal static class Sheets
{
    public static void Heads(string folder, string file, int costume, float height, params int[] ids)
    {
        var heroines = Heroine.LoadAll(folder).Where(heroine => ids.Length == 0 || ids.Contains(heroine.Id)).ToArray();
        const int Cell = 400;
        var tall = (int)(height * 0.6f);
        var columns = Math.Min(heroines.Length, 8);
        using var surface = SKSurface.Create(new SKImageInfo(Cell * columns, tall * ((heroines.Length + columns - 1) / columns)));
        var canvas = surface.Canvas;
        canvas.Clear(new SKColor(0xFFEEF5F6));
        for (var i = 0; i < heroines.Length; i++)
        {
            using var figure = new CharacterFigure(heroines[i].Build(costume));
            figure[CharacterParameter.LeftUpper] = 14;
            figure[CharacterParameter.LeftFore] = 8;
            figure[CharacterParameter.RightUpper] = -14;
            figure[CharacterParameter.RightFore] = -8;
            figure[CharacterParameter.MouthSmile] = 0.7f;
            figure.Evaluate(0);
            canvas.Save();
            canvas.Translate(Cell * (i % columns + 0.5f), tall * (i / columns));
            canvas.ClipRect(new SKRect(-Cell / 2, 0, Cell / 2, tall));
            canvas.Translate(0, 300);
            canvas.Scale(0.6f);
            figure.Draw(canvas);
            canvas.Restore();
        }
        Save(surface, file);
    }

    private static void Save(SKSurface surface, string file)
    {
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
