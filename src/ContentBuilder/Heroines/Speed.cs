using System.Diagnostics;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Measures what four moving heroines cost, against Skia drawing the same outlines and nothing else.</summary>
internal static class Speed
{
    public static void Measure(CharacterModel[] models)
    {
        var figures = models.Select(model => new CharacterFigure(model)).ToArray();
        var surfaces = models.Select(_ => SKSurface.Create(new SKImageInfo(1000, 750))).ToArray();
        Console.WriteLine($"shapes {string.Join(' ', models.Select(m => m.Shapes.Length))}, points {string.Join(' ', models.Select(m => m.Shapes.Sum(s => s.Points.Length)))}");
        var time = 0f;
        double evaluate = 0, record = 0, draw = 0, bands = 0;
        const int Frames = 200;
        for (var frame = -20; frame < Frames; frame++)
        {
            time += 1 / 30f;
            if (frame == 0)
                evaluate = record = draw = bands = 0;
            var watch = Stopwatch.StartNew();
            for (var i = 0; i < 4; i++)
            {
                models[i].Motions[1]!.CenterLoop!.Sample(time, figures[i].Parameters);
                models[i].Expressions[1]!.Sample(1, figures[i].Parameters);
                figures[i][CharacterParameter.HeadYaw] = MathF.Sin(time * 2 + i);
                figures[i].Evaluate(1 / 30f);
            }
            evaluate += Lap(watch);
            var pictures = new SKPicture[4];
            for (var i = 0; i < 4; i++)
            {
                using var recorder = new SKPictureRecorder();
                var canvas = recorder.BeginRecording(new SKRect(0, 0, 1000, 750));
                canvas.Clear();
                canvas.Translate(500, 672);
                figures[i].Draw(canvas);
                pictures[i] = recorder.EndRecording();
            }
            record += Lap(watch);
            for (var i = 0; i < 4; i++)
                surfaces[i].Canvas.DrawPicture(pictures[i]);
            draw += Lap(watch);
            Parallel.For(0, 8, band =>
            {
                var surface = surfaces[band / 2];
                using var pixels = surface.PeekPixels();
                var top = band % 2 == 0 ? 0 : 330;
                var info = new SKImageInfo(1000, band % 2 == 0 ? 330 : 420);
                using var part = SKSurface.Create(info, pixels.GetPixels() + top * pixels.RowBytes, pixels.RowBytes);
                part.Canvas.Translate(0, -top);
                part.Canvas.DrawPicture(pictures[band / 2]);
            });
            bands += Lap(watch);
            Array.ForEach(pictures, picture => picture.Dispose());
        }
        Console.WriteLine($"four heroines, ms a frame: evaluate {evaluate / Frames:0.00}, record {record / Frames:0.00}, draw in one thread {draw / Frames:0.00}, in eight {bands / Frames:0.00}");
    }

    private static double Lap(Stopwatch watch)
    {
        var elapsed = watch.Elapsed.TotalMilliseconds;
        watch.Restart();
        return elapsed;
    }
}
