/*
 * Draws the recipes that match a pattern onto one PNG and returns an exit code. It first works out
 * a place for each recipe, then records the pictures in parallel, and last plays them back one by
 * one, because they share a single canvas. Places, pictures and recipes belong together by index.
 * Mistakes gather in one list, which the atelier also receives; the sheet is written even if there
 * are some, and the result is then 1.
 */
using System.IO.Enumeration;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>Lays pictures side by side as large as a player sees them, for the eye that judges them.</summary>
internal static class ContactSheet
{
    private const int Gap = 10;

    /// <param name="pattern">The pattern of the paths, like <c>ItemIcon/*</c>.</param>
    /// <param name="width">Where a row ends.</param>
    public static int Draw(string pattern, string file, int width, float scale)
    {
        var mistakes = new List<Mistake>();
        var atelier = new Atelier("content", Source.All("content"), mistakes);
        var recipes = atelier.Recipes.Where(recipe => pattern.Split(',').Any(one => FileSystemName.MatchesSimpleExpression(one, recipe.Path))).ToList();
        float x = Gap, y = Gap, row = 0;
        var places = new List<SKRect>();
        foreach (var recipe in recipes)
        {
            var (w, h) = (recipe.Size.Width * scale, recipe.Size.Height * scale);
            // The first picture of a row stays there even if it is too wide. With width 300 and
            // pictures 140 wide, the second starts at 160 and just fits; the third would end at
            // 450 and starts a new row.
            if (x > Gap && x + w > width)
                (x, y, row) = (Gap, y + row + Gap, 0);
            places.Add(SKRect.Create(x, y, w, h));
            (x, row) = (x + w + Gap, MathF.Max(row, h));
        }
        using var surface = SKSurface.Create(new SKImageInfo(width, (int)(y + row + Gap)));
        surface.Canvas.Clear(new SKColor(0xFFDCE7EA));
        var pictures = new SKPicture?[recipes.Count];
        // Each turn has its own recorder and writes to its own slot, so only the list of mistakes
        // needs the lock.
        Parallel.For(0, recipes.Count, i =>
        {
            using var recorder = new SKPictureRecorder();
            try
            {
                atelier.Draw(recipes[i], recorder.BeginRecording(new SKRect(0, 0, recipes[i].Size.Width, recipes[i].Size.Height)));
                pictures[i] = recorder.EndRecording();
            }
            catch (MarkupException e)
            {
                lock (mistakes)
                    mistakes.AddRange(e.Mistakes);
            }
        });
        for (var i = 0; i < recipes.Count; i++)
        {
            surface.Canvas.Save();
            surface.Canvas.Translate(places[i].Left, places[i].Top);
            // The recording is in the recipe's own units; this brings it to the size of its place.
            surface.Canvas.Scale(places[i].Width / recipes[i].Size.Width);
            surface.Canvas.ClipRect(new SKRect(0, 0, recipes[i].Size.Width, recipes[i].Size.Height));
            // A recipe that failed has no picture and leaves its place empty.
            if (pictures[i] is { } picture)
                surface.Canvas.DrawPicture(picture);
            surface.Canvas.Restore();
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
        foreach (var mistake in mistakes.Distinct())
            Console.Error.WriteLine(mistake);
        return mistakes.Count == 0 ? 0 : 1;
    }
}
