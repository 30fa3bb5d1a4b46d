/*
 * Draws many pictures into one PNG, in a grid with a caption over each. DrawAll takes every look
 * and also saves each one by itself, while DrawStory collects a picture at each stop of
 * Scenario.Watch. Both fill the list of pictures, which Save then lays out in the order they were
 * added.
 */
using Engine;
using SkiaSharp;

namespace Looks;

/// <summary>Pictures side by side, each under its name.</summary>
internal sealed class Sheet(Shot shot)
{
    private const int Columns = 4;
    private const int Width = 480;
    private const int Gap = 12;
    private const int Caption = 24;

    /// <summary>
    /// A null picture stands for a look that failed, and its name then carries the message.
    /// </summary>
    private readonly List<(string Name, byte[]? Png)> pictures = [];

    /// <summary>Every look and every scene that has none.</summary>
    public static void DrawAll(Shot shot, string folder)
    {
        Directory.CreateDirectory(folder);
        var sheet = new Sheet(shot);
        // The try is inside the loop, so a look that fails costs only its own picture.
        foreach (var name in Look.Names(Look.Content))
            try
            {
                var png = (shot with { Name = name }).Take();
                // Portal/Gift/Count becomes Portal-Gift-Count.png, all in one folder. Written
                // before the picture is listed, so a failed write leaves one entry and not two.
                File.WriteAllBytes(Path.Combine(folder, name.Replace('/', '-') + ".png"), png);
                sheet.pictures.Add((name, png));
            }
            catch (Exception e)
            {
                Console.Error.WriteLine($"{name}: {e.Message}");
                sheet.pictures.Add(($"{name}: {e.Message}", null));
            }
        sheet.Save(Path.Combine(folder, "sheet.png"));
    }

    /// <summary>Every line of a story: whether all who speak are there, at the right place and time of day.</summary>
    public static void DrawStory(Shot shot, string name, string file)
    {
        using var run = shot.Start();
        var sheet = new Sheet(shot);
        // The caption is worked out before the picture is added, so numbers start at 1.
        Scenario.Watch(run, name, shot.GivesLastAnswers, () => sheet.pictures.Add(($"{sheet.pictures.Count + 1}", run.Picture())));
        // Line counts from 1 like the captions, and 0 draws the whole sheet. A number beyond the
        // last picture throws.
        if (shot.Line > 0)
            File.WriteAllBytes(file, sheet.pictures[shot.Line - 1].Png!);
        else
            sheet.Save(file);
    }

    private void Save(string file)
    {
        // Keeps the shot's proportions: 1920 by 1080 gives 480 * 1080 / 1920 = 270.
        var height = Width * shot.Height / shot.Width;
        // Rounds up, so nine pictures take (9 + 3) / 4 = 3 rows.
        var rows = (pictures.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * (Width + Gap) + Gap, rows * (height + Caption + Gap) + Gap));
        surface.Canvas.Clear(new SKColor(0xFF3B4A57));
        using var font = new SKFont(SKTypeface.Default, 15);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        foreach (var (i, (name, png)) in pictures.Index())
        {
            // With a height of 270, picture 5 is in column 1 and row 1, at x = 12 + 492 = 504 and
            // y = 12 + 306 = 318.
            var (x, y) = (Gap + i % Columns * (Width + Gap), Gap + i / Columns * (height + Caption + Gap));
            surface.Canvas.DrawText(name, x, y + 16, SKTextAlign.Left, font, ink);
            if (png is null)
                continue;
            using var picture = SKImage.FromEncodedData(png);
            surface.Canvas.DrawImage(picture, SKRect.Create(x, y + Caption, Width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
    }
}
