using System.Globalization;
using System.Text;
using SkiaSharp;
using SkiaSharp.Resources;
using SkiaSharp.Skottie;

namespace Engine;

/// <summary>A movie in memory: drawings that move, their sound, and what happens at which time.</summary>
/// <remarks>
/// The file of a film starts with lines of text: <see cref="Signature"/>, <c>picture BYTES</c>, <c>sound FRAMES BYTES</c> if there is
/// any, and <c>point SECONDS TYPE NAME PARAMETER</c> for each cue point, in the order of their times. After an empty line
/// follows the picture, a Lottie animation, and then the sound, an Ogg Vorbis stream.
/// </remarks>
internal sealed class Film : IDisposable
{
    public const string Signature = "movie";

    /// <summary>How much of the sound is there when a movie is ready, in frames.</summary>
    private const int Buffered = 5 * Mixer.Rate;

    private readonly SkiaSharp.Skottie.Animation picture;

    private Film(SkiaSharp.Skottie.Animation picture) => this.picture = picture;

    public List<CuePoint> Points { get; } = [];

    /// <summary>The sound from the first picture on; it may ring out over what follows.</summary>
    public (Cue Cue, Waveform Waveform)? Sound { get; private set; }

    public SKSizeI Size => picture.Size.ToSizeI();

    /// <summary>Frames in a second.</summary>
    public double Rate => picture.Fps;

    public int Frames => (int)Math.Round(picture.OutPoint - picture.InPoint);

    /// <summary>In seconds.</summary>
    public double Length => Frames / Rate;

    public void Draw(SKCanvas canvas, int frame)
    {
        const AnimationRenderFlags Straight = AnimationRenderFlags.SkipTopLevelIsolation | AnimationRenderFlags.DisableTopLevelClipping;
        picture.SeekFrame(Math.Clamp(frame, 0, Frames - 1));
        picture.Render(canvas, new SKRect(0, 0, Size.Width, Size.Height), Straight);
    }

    public void Dispose() => picture.Dispose();

    /// <summary>Any thread may call it.</summary>
    /// <exception cref="InvalidDataException">Names what is damaged.</exception>
    public static Film Read(string file)
    {
        var bytes = File.ReadAllBytes(file);
        var start = bytes.AsSpan().IndexOf("\n\n"u8) + 2;
        var lines = Encoding.UTF8.GetString(bytes, 0, Math.Max(start - 2, 0)).Split('\n');
        if (lines is not [Signature, var first, .. var others] || Numbers(first, "picture") is not [var size] || size > bytes.Length - start)
            throw new InvalidDataException("it is no movie, or cut short");
        var film = new Film(ReadPicture(bytes.AsSpan(start, size)));
        foreach (var line in others)
            if (Numbers(line, "sound") is [var frames, var soundSize] && soundSize <= bytes.Length - start - size)
                film.AddSound(file, frames, start + size, soundSize);
            else if (line.Split(' ', 5) is ["point", var time, var type, var name, var parameter]
                && float.TryParse(time, CultureInfo.InvariantCulture, out var seconds) && int.TryParse(type, CultureInfo.InvariantCulture, out var kind))
                film.Points.Add(new CuePoint(name, (ulong)MathF.Round(seconds * CuePoint.UnitsOfSecond), kind, parameter));
            else
                throw new InvalidDataException($"it is damaged or cut short at '{line}'");
        return film;
    }

    private static int[]? Numbers(string line, string word)
    {
        var words = line.Split(' ');
        var numbers = new int[words.Length - 1];
        for (var i = 0; i < numbers.Length; i++)
            if (words[0] != word || !int.TryParse(words[i + 1], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }

    private static SkiaSharp.Skottie.Animation ReadPicture(ReadOnlySpan<byte> text)
    {
        using var data = SKData.CreateCopy(text);
        using var builder = SkiaSharp.Skottie.Animation.CreateBuilder();
        // Pictures inside a movie are part of its text.
        builder.SetResourceProvider(new DataUriResourceProvider(preDecode: true));
        return builder.Build(data) is { Fps: > 0 } read && read.OutPoint > read.InPoint ? read : throw new InvalidDataException("its picture can't be read");
    }

    private void AddSound(string file, int frames, int offset, int size)
    {
        var cue = new Cue
        {
            Name = Path.GetFileNameWithoutExtension(file), Number = 0, Sheet = "movie", File = file, Offset = offset, Size = size,
            Frames = frames, Turn = (int)Math.Round(Length * Mixer.Rate),
        };
        Sound = (cue, cue.Open());
        Sound.Value.Waveform.Decode(Buffered);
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
