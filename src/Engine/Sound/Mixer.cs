using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Mixes everything that sounds into one stereo stream. The sound device pulls it block by block on its own thread;
/// without a device the frame loop moves it on by the time of each frame, so that every sound ends when it should.
/// </summary>
public sealed class Mixer : IDisposable
{
    internal const int Rate = 48000;

    /// <summary>The frames that are mixed in one go: everything that the game sets takes effect at the next block.</summary>
    internal const int Block = 64;

    private const double LongestSilentFrame = 1;

    private readonly bool stepped;
    private readonly Log log;
    private readonly Dictionary<string, CueSheet> sheets = new(StringComparer.Ordinal);
    private readonly Lock mixing = new();
    private readonly ConcurrentQueue<Playback> fresh = new();
    private readonly ConcurrentQueue<string> problems = new();
    private readonly List<Playback> playing = [];
    private readonly Limiter limiter = new();
    private readonly Bus[] buses;
    private readonly float[] single = new float[Block * 2];
    private float[] mixed = new float[Block * 2];
    private int left;
    private long blocks;
    private double time;
    private long frames;
    private Task<AudioDevice>? device;
    private bool hasNoDevice;
    private double waited;

    /// <param name="stepped">No device, and decoding inside the frames: the same frames always give the same sound.</param>
    internal Mixer(Log log, bool stepped)
    {
        this.log = log;
        this.stepped = stepped;
        buses = [Effects, Music, Voices];
    }

    public Bus Effects { get; } = new("EffectBus");
    public Bus Music { get; } = new("MusicBus");
    public Bus Voices { get; } = new("VoiceBus");
    public IReadOnlyList<Bus> Buses => buses;

    /// <summary>While the application is in the background every sound stands still, also one that starts meanwhile.</summary>
    public bool Suspended { get; set; }

    public SoundListener? Listener { get; set; }

    internal Log Log => log;

    /// <summary>Registers a cue sheet from one or two files. What is wrong with them is logged, and the sheet stays absent.</summary>
    public bool AddSheet(string name, string index, string? data = null)
    {
        try
        {
            sheets[name] = CueSheet.Read(name, index, data);
            return true;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            log.Error($"Cue sheet {name}: {e.Message}");
            return false;
        }
    }

    /// <summary>Removes a cue sheet. Cues of it that still sound play on to their end.</summary>
    public void RemoveSheet(string name) => sheets.Remove(name);

    public CueSheet? FindSheet(string name) => sheets.GetValueOrDefault(name);

    internal void Play(Playback playback)
    {
        if (!stepped)
        {
            device ??= AudioDevice.Open(this);
            playback.Waveform.DecodeBeside();
        }
        fresh.Enqueue(playback);
    }

    /// <summary>Once a frame, with its real length: moves the sound on where no device does, and collects levels and problems.</summary>
    public void Advance(double seconds)
    {
        if (!HasOwnTime(seconds))
        {
            time += stepped ? seconds : Math.Min(seconds, LongestSilentFrame);
            var due = (long)Math.Round(time * Rate) - frames;
            frames += due;
            due -= SkipSilence(due);
            Span<float> unheard = stackalloc float[Block * 2];
            for (; due > 0; due -= Block)
                Pull(unheard[..(int)(Math.Min(due, Block) * 2)]);
        }
        lock (mixing)
            foreach (var bus in buses)
                bus.Collect();
        while (problems.TryDequeue(out var problem))
            log.Error(problem);
    }

    /// <summary>Where nothing sounds and nothing rings on, whole blocks need not be mixed: a run may spend a day in silence.</summary>
    private long SkipSilence(long due)
    {
        lock (mixing)
        {
            if (playing.Count > 0 || !fresh.IsEmpty || !limiter.IsAtRest)
                return 0;
            var skipped = due / Block;
            blocks += skipped;
            foreach (var bus in buses)
                bus.Rest(skipped);
            return skipped * Block;
        }
    }

    /// <summary>Whether a device pulls the sound, or is about to. One that takes too long is not waited for.</summary>
    private bool HasOwnTime(double seconds)
    {
        if (device is null || hasNoDevice)
            return false;
        if (device.IsCompletedSuccessfully)
            return device.Result.IsPulling;
        if (device.IsFaulted)
        {
            hasNoDevice = true;
            log.Info($"No sound device: {device.Exception.InnerException?.Message}");
            return false;
        }
        waited += seconds;
        return waited < 1;
    }

    /// <summary>Fills a stereo buffer with what comes next.</summary>
    internal void Pull(Span<float> output)
    {
        lock (mixing)
            while (output.Length > 0)
            {
                if (left == 0)
                {
                    MixBlock();
                    left = mixed.Length;
                }
                var count = Math.Min(left, output.Length);
                mixed.AsSpan(mixed.Length - left, count).CopyTo(output);
                output = output[count..];
                left -= count;
            }
    }

    private void MixBlock()
    {
        while (fresh.TryDequeue(out var playback))
            playing.Add(playback);
        foreach (var bus in buses)
            Array.Clear(bus.Mixed);
        for (var i = 0; i < playing.Count; i++)
        {
            var playback = playing[i];
            if (Mix(playback))
                continue;
            if (playback.State == SoundState.Error)
                problems.Enqueue($"Sound {playback.Waveform.Problem}");
            playing.RemoveAt(i--);
        }
        Array.Clear(mixed);
        foreach (var bus in buses)
            bus.MeasureAndAddTo(mixed);
        limiter.Pass(ref mixed);
        blocks++;
    }

    private bool Mix(Playback playback)
    {
        if (Listener is not { } listener)
            return playback.Mix(playback.Bus.Mixed, Suspended, stepped);
        Array.Clear(single);
        var before = playback.Played;
        var goesOn = playback.Mix(single, Suspended, stepped);
        if (playback.Played != before)
            listener.Hear(playback, single, blocks * (double)Block / Rate);
        for (var i = 0; i < single.Length; i++)
            playback.Bus.Mixed[i] += single[i];
        return goesOn;
    }

    public void Dispose()
    {
        const TaskContinuationOptions AtOnce = TaskContinuationOptions.OnlyOnRanToCompletion | TaskContinuationOptions.ExecuteSynchronously;
        // A device that is still being opened is closed as soon as it is there.
        device?.ContinueWith(static opened => opened.Result.Dispose(), AtOnce);
        device = null;
    }
}
