using ContentBuilder.Sound;

namespace Engine.Tests.Sound;

/// <summary>A stepped mixer with a sheet of tones: what a run has, and what a test needs to hear it.</summary>
internal sealed class SoundStage : IDisposable
{
    public const double Frame = 1 / 30.0;

    private static readonly EncodedCue[] Tones =
    [
        Tone("short", seconds: 0.5),
        Tone("long", seconds: 4),
        // One second that loops, and rings out for a quarter more.
        Tone("loop", seconds: 1.25, turn: 1),
        Tone("loud", seconds: 1, amplitude: 0.9f),
        Tone("short+2", seconds: 0.5),
        Tone("short+3", seconds: 0.5),
    ];

    public readonly string Folder = Directory.CreateTempSubdirectory("sound").FullName;
    public readonly List<LogLine> Lines = [];
    public readonly Mixer Mixer;
    public readonly Log Log;

    public SoundStage(bool stepped = true)
    {
        Log = new Log { Printer = line => { lock (Lines) Lines.Add(line); } };
        Mixer = new Mixer(Log, stepped) { Listener = new SoundListener() };
        File.WriteAllBytes(FileOf("tones"), CueSheetWriter.Sheet(Tones));
        Mixer.AddSheet("tones", FileOf("tones"));
    }

    public IReadOnlyList<HeardCue> Heard => Mixer.Listener!.Heard;

    public string FileOf(string name) => Path.Combine(Folder, name);

    public SoundPlayer Player(Bus? bus = null) => new(Mixer, bus ?? Mixer.Effects) { Sheet = "tones" };

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Mixer.Advance(Frame);
    }

    /// <summary>The samples that come next, one value for each frame of the left channel.</summary>
    public float[] Listen(double seconds, int at = 480)
    {
        var samples = new float[(int)(seconds * Mixer.Rate) * 2];
        for (var done = 0; done < samples.Length; done += at * 2)
            Mixer.Pull(samples.AsSpan(done, Math.Min(at * 2, samples.Length - done)));
        return [.. samples.Where(static (_, i) => i % 2 == 0)];
    }

    /// <summary>A sine of 220 Hz in mono; a ringing end fades away.</summary>
    private static EncodedCue Tone(string name, double seconds, double turn = 0, float amplitude = 0.5f)
    {
        var samples = new float[(int)(seconds * Mixer.Rate)];
        var turning = turn == 0 ? samples.Length : (int)(turn * Mixer.Rate);
        for (var i = 0; i < samples.Length; i++)
        {
            var ring = i < turning ? 1 : 1 - (i - turning) / (float)(samples.Length - turning);
            var rise = Math.Min(1, i / (float)(samples.Length - turning + 1));
            samples[i] = amplitude * ring * rise * MathF.Sin(i * 220 * MathF.Tau / Mixer.Rate);
        }
        return EncodedCue.Encode(name, [samples], turning);
    }

    public void Dispose()
    {
        Mixer.Dispose();
        Directory.Delete(Folder, recursive: true);
    }
}
