namespace Engine;

/// <summary>One sound as the mixer put it out. Times in seconds, levels after the source's volume.</summary>
public sealed class HeardCue
{
    private double squares;
    private long samples;

    internal HeardCue(Cue cue, Bus bus, double start) => (Cue, Bus, Start) = (cue, bus, start);

    public Cue Cue { get; }
    public Bus Bus { get; }
    public double Start { get; }
    public double Length => samples / 2 / (double)Mixer.Rate;
    public float Peak { get; private set; }
    public float Rms => samples == 0 ? 0 : (float)Math.Sqrt(squares / samples);

    internal void Add(ReadOnlySpan<float> block)
    {
        foreach (var sample in block)
        {
            squares += sample * sample;
            Peak = Math.Max(Peak, Math.Abs(sample));
        }
        samples += block.Length;
    }
}

/// <summary>Notes what a mixer put out, for tests and tools.</summary>
public sealed class SoundListener
{
    private readonly Dictionary<Playback, HeardCue> current = [];
    private readonly List<HeardCue> heard = [];
    private readonly Lock access = new();

    /// <summary>In the order in which they began.</summary>
    public IReadOnlyList<HeardCue> Heard
    {
        get
        {
            lock (access)
                return [.. heard];
        }
    }

    internal void Hear(Playback playback, ReadOnlySpan<float> block, double time)
    {
        lock (access)
        {
            if (!current.TryGetValue(playback, out var cue))
                heard.Add(current[playback] = cue = new HeardCue(playback.Cue, playback.Bus, time));
            cue.Add(block);
        }
    }
}
