using Engine;
using SkiaSharp;

namespace Looks;

/// <summary>Draws every look and every scene that has none, and lays them side by side on one sheet.</summary>
internal static class Sheet
{
    private const int Columns = 4;
    private const int Width = 480;
    private const int Gap = 12;
    private const int Caption = 24;

    public static void Draw(Shot shot, string folder)
    {
        Directory.CreateDirectory(folder);
        var names = Look.Names(Look.Content).ToList();
        var height = Width * shot.Height / shot.Width;
        var rows = (names.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * (Width + Gap) + Gap, rows * (height + Caption + Gap) + Gap));
        surface.Canvas.Clear(new SKColor(0xFF3B4A57));
        using var font = new SKFont(SKTypeface.Default, 15);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        for (var i = 0; i < names.Count; i++)
        {
            var (x, y) = (Gap + i % Columns * (Width + Gap), Gap + i / Columns * (height + Caption + Gap));
            surface.Canvas.DrawText(names[i], x, y + 16, SKTextAlign.Left, font, ink);
            try
            {
                var png = (shot with { Name = names[i] }).Take();
                File.WriteAllBytes(Path.Combine(folder, names[i].Replace('/', '-') + ".png"), png);
                using var picture = SKImage.FromEncodedData(png);
                surface.Canvas.DrawImage(picture, SKRect.Create(x, y + Caption, Width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }
            catch (Exception e)
            {
                Console.Error.WriteLine($"{names[i]}: {e.Message}");
                surface.Canvas.DrawText(e.Message, x, y + Caption + 30, SKTextAlign.Left, font, ink);
            }
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(Path.Combine(folder, "sheet.png"), data.ToArray());
    }
}
