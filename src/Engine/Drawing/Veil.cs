using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>An image that shows, blurred, all that was drawn before it in its frame.</summary>
/// <param name="Size">Of its rectangle, whose upper left corner is the origin.</param>
/// <param name="Blur">How far the blur reaches, in design pixels.</param>
/// <param name="Tint">Multiplied with what lies below.</param>
internal sealed record Veil(Vector2 Size, float Blur, SKColor Tint, float Alpha);

/// <summary>The picture below a veil, shrunk and blurred as a whole, and kept until it changes.</summary>
internal sealed class Backdrop(SKSizeI size, SKColor ground) : IDisposable
{
    private const int Shrink = 4;

    private readonly List<Step> below = [];
    private Surface? small;
    private SKImage? image;
    private SKRect filled;
    private SKPicture? picture;
    private float blur;
    private SKColor tint;

    /// <summary>Draws the veil, in the target's pixels, over the steps that stand before it.</summary>
    public SKPicture Cover(Step step, List<Step> steps, List<Play> before)
    {
        var veil = step.Veil!;
        if (image is null || blur != veil.Blur || tint != veil.Tint || below.Count != before.Count || !Frame.IsSame(steps, below, before.Count))
        {
            (blur, tint) = (veil.Blur, veil.Tint);
            below.Clear();
            below.AddRange(steps[..before.Count]);
            Blur(before);
        }
        using var recorder = new SKPictureRecorder();
        using var paint = new SKPaint { ColorF = new SKColorF(1, 1, 1, veil.Alpha) };
        var area = new SKRect(0, 0, size.Width, size.Height);
        var canvas = recorder.BeginRecording(area);
        canvas.SetMatrix(step.View);
        canvas.ClipRect(new SKRect(0, 0, veil.Size.X, veil.Size.Y), antialias: true);
        canvas.ResetMatrix();
        canvas.DrawImage(image, filled, area, new SKSamplingOptions(SKFilterMode.Linear), paint);
        picture?.Dispose();
        return picture = recorder.EndRecording();
    }

    private void Blur(List<Play> before)
    {
        var (width, height) = (Math.Max(1, size.Width / Shrink), Math.Max(1, size.Height / Shrink));
        small ??= Run.Drawing.NewSurface(width, height);
        small.Draw(before, before.Count, ground, new SKPoint((float)width / size.Width, (float)height / size.Height));
        using var sharp = small.Copy();
        var reach = blur * height / Screen.Design.Y;
        using var soft = SKImageFilter.CreateBlur(reach, reach, SKShaderTileMode.Clamp);
        using var color = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        using var filter = SKImageFilter.CreateColorFilter(color, soft);
        var area = new SKRectI(0, 0, width, height);
        image?.Dispose();
        image = Run.Drawing.Card is { } card
            ? sharp.ApplyImageFilter(card, filter, area, area, out var used, out SKPointI _)
            : sharp.ApplyImageFilter(filter, area, area, out used, out SKPointI _);
        // Around the part that is used the image may be empty, and stretching looks half a pixel further.
        filled = SKRect.Inflate(used, -0.5f, -0.5f);
    }

    public void Dispose()
    {
        picture?.Dispose();
        image?.Dispose();
        small?.Dispose();
    }
}
