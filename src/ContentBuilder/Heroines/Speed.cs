/*
 * Plays 200 frames of all given models and prints the best and median time of three stages: moving
 * and recording, replaying on one thread, and replaying in bands on many. Both replays use the
 * same pictures and surfaces, so they can be compared.
 */
using System.Diagnostics;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Measures what moving heroines cost a frame: their own work, and Skia's work on the outlines that come of it.</summary>
internal static class Speed
{
    private const int Width = 1000, Height = 750, Bands = 4;

    /// <summary>
    /// Needs at least one model, and each must have a second motion with a centre loop and a second
    /// expression.
    /// </summary>
    public static void Measure(CharacterModel[] models)
    {
        var figures = Array.ConvertAll(models, static model => new CharacterFigure(model));
        var surfaces = Array.ConvertAll(models, static _ => SKSurface.Create(new SKImageInfo(Width, Height)));
        var (own, one, all) = (new List<double>(), new List<double>(), new List<double>());
        for (var frame = 0; frame < 200; frame++)
        {
            var watch = Stopwatch.StartNew();
            // ToArray makes the recording happen within the first lap. Each figure runs one second
            // ahead of the one before.
            var pictures = figures.Select((figure, i) => Record(models[i], figure, frame / 30f + i)).ToArray();
            own.Add(Lap(watch));
            for (var i = 0; i < models.Length; i++)
                surfaces[i].Canvas.DrawPicture(pictures[i]);
            one.Add(Lap(watch));
            // Task 6 is band 2 of model 1. Bands of one surface share no rows, so threads don't
            // write to the same pixels.
            Parallel.For(0, Bands * models.Length, task => DrawBand(surfaces[task / Bands], pictures[task / Bands], task % Bands));
            all.Add(Lap(watch));
            Array.ForEach(pictures, static picture => picture.Dispose());
        }
        Console.WriteLine($"{models.Length} heroines of {models[0].Shapes.Length} shapes at {Width} x {Height}, milliseconds a frame: best, median");
        foreach (var (name, times) in (ReadOnlySpan<(string, List<double>)>)[("moving and recording", own), ("Skia, one thread", one), ("Skia, all threads", all)])
        {
            times.Sort();
            Console.WriteLine($"  {name,-22}{times[0],6:0.0}{times[times.Count / 2],6:0.0}");
        }
    }

    private static SKPicture Record(CharacterModel model, CharacterFigure figure, float time)
    {
        model.Motions[1]!.CenterLoop!.Sample(time, figure.Parameters);
        model.Expressions[1]!.Sample(1, figure.Parameters);
        // Set after both samples, so that neither can overwrite it, and before Evaluate, which
        // works with it.
        figure[CharacterParameter.HeadYaw] = MathF.Sin(time * 2);
        figure.Evaluate(1 / 30f);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, Width, Height), useRTree: true);
        canvas.Clear();
        canvas.Translate(Width / 2, 672);
        figure.Draw(canvas);
        return recorder.EndRecording();
    }

    private static void DrawBand(SKSurface surface, SKPicture picture, int band)
    {
        using var pixels = surface.PeekPixels();
        // Bands meet without gap or overlap: 0, 187, 375, 562, 750.
        int top = Height * band / Bands, bottom = Height * (band + 1) / Bands;
        // This surface writes straight into the rows of the big one, which must stay alive
        // meanwhile.
        using var part = SKSurface.Create(new SKImageInfo(Width, bottom - top), pixels.GetPixels() + top * pixels.RowBytes, pixels.RowBytes);
        part.Canvas.Translate(0, -top);
        part.Canvas.DrawPicture(picture);
    }

    /// <summary>
    /// Restarts the watch, so each lap counts from the end of the one before.
    /// </summary>
    private static double Lap(Stopwatch watch)
    {
        var elapsed = watch.Elapsed.TotalMilliseconds;
        watch.Restart();
        return elapsed;
    }
}
