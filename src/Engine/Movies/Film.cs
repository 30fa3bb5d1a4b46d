using System.Globalization;
using System.Text;
using SkiaSharp;
using SkiaSharp.Skottie;

namespace Engine;

/// <summary>A movie in memory: drawings that move, and what happens at which time.</summary>
/// <remarks>
/// Its file starts with lines of text: <see cref="Signature"/>, <c>picture BYTES</c> and <c>point SECONDS TYPE NAME
/// PARAMETER</c> for each cue point, in the order of their times. After an empty line follows the picture, a Lottie animation.
/// </remarks>
internal sealed class Film : IDisposable
{
    public const string Signature = "movie";

    private readonly SkiaSharp.Skottie.Animation picture;

    private Film(SkiaSharp.Skottie.Animation picture, IReadOnlyList<CuePoint> points) => (this.picture, Points) = (picture, points);

    public IReadOnlyList<CuePoint> Points { get; }

    public SKSizeI Size => picture.Size.ToSizeI();

    /// <summary>Frames in a second.</summary>
    public double Rate => picture.Fps;

    public int Frames => (int)Math.Round(picture.OutPoint - picture.InPoint);

    /// <summary>In seconds.</summary>
    public double Length => Frames / Rate;

    public void Draw(SKCanvas canvas, int frame)
    {
        picture.SeekFrame(Math.Clamp(frame, 0, Frames - 1));
        picture.Render(canvas, new SKRect(0, 0, Size.Width, Size.Height), AnimationRenderFlags.SkipTopLevelIsolation | AnimationRenderFlags.DisableTopLevelClipping);
    }

    public void Dispose() => picture.Dispose();

    /// <summary>Any thread may call it.</summary>
    /// <exception cref="InvalidDataException">Names what is damaged.</exception>
    public static Film Read(string file)
    {
        var bytes = File.ReadAllBytes(file);
        var start = bytes.AsSpan().IndexOf("\n\n"u8) + 2;
        var lines = Encoding.UTF8.GetString(bytes, 0, Math.Max(start - 2, 0)).Split('\n');
        if (lines[0] != Signature)
            throw new InvalidDataException("it is no movie");
        var size = 0;
        var points = new List<CuePoint>();
        foreach (var line in lines.AsSpan(1))
        {
            var words = line.Split(' ', 5);
            switch (words)
            {
                case ["picture", var length] when int.TryParse(length, NumberStyles.None, CultureInfo.InvariantCulture, out size):
                    break;
                case ["point", var time, var type, var name, var parameter] when int.TryParse(type, CultureInfo.InvariantCulture, out var kind)
                    && float.TryParse(time, CultureInfo.InvariantCulture, out var seconds):
                    points.Add(new CuePoint(name, (ulong)MathF.Round(seconds * CuePoint.UnitsOfSecond), kind, parameter));
                    break;
                default:
                    throw new InvalidDataException($"it is damaged at '{line}'");
            }
        }
        if (start + (long)size > bytes.Length)
            throw new InvalidDataException("it is cut short");
        using var data = SKData.CreateCopy(bytes.AsSpan(start, size));
        using var builder = SkiaSharp.Skottie.Animation.CreateBuilder();
        // Pictures inside a movie are part of its text.
        builder.SetResourceProvider(new SkiaSharp.Resources.DataUriResourceProvider(preDecode: true));
        if (builder.Build(data) is not { Fps: > 0 } animation || animation.OutPoint <= animation.InPoint)
            throw new InvalidDataException("its picture can't be read");
        return new Film(animation, points);
    }
}

/// <summary>Something that a movie says at a certain time.</summary>
/// <param name="Time">In units, of which <see cref="Unit"/> make a second.</param>
/// <param name="Count">How many times this point has been passed, this one included.</param>
public readonly record struct CuePoint(string Name, ulong Time, int Type, string Parameter, int Count = 0)
{
    internal const int UnitsOfSecond = 1000;

    public ulong Unit => UnitsOfSecond;
}
