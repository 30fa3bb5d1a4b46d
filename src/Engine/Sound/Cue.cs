using System.Collections.Concurrent;

namespace Engine;

/// <summary>One sound of a cue sheet.</summary>
public sealed class Cue
{
    /// <summary>Longer sounds are decoded again when they are played again, unless they still lie in memory.</summary>
    private const int KeptFrames = 3 * Mixer.Rate;

    /// <summary>Waveforms that lie in memory already, whichever run or sheet has played it.</summary>
    private static readonly ConcurrentDictionary<(string File, DateTime Written, long Offset), WeakReference<Waveform>> Known = new();

    private Waveform? kept;

    internal Cue() { }

    public required string Name { get; init; }
    public required int Number { get; init; }

    /// <summary>The name of its sheet.</summary>
    public required string Sheet { get; init; }

    /// <summary>In milliseconds.</summary>
    public long Length => Frames * 1000L / Mixer.Rate;

    internal int Frames { get; init; }

    /// <summary>Where a looping sound begins anew, while what follows rings out over the new beginning.</summary>
    internal int Turn { get; init; }

    /// <summary>The cue's Ogg Vorbis stream: the file and the place in it.</summary>
    internal string File { get; init; } = "";
    internal long Offset { get; init; }
    internal int Size { get; init; }

    internal Waveform Open()
    {
        var last = Known.GetOrAdd((File, System.IO.File.GetLastWriteTimeUtc(File), Offset), static _ => new(null!));
        lock (last)
        {
            if (!last.TryGetTarget(out var waveform) || waveform.Problem is not null)
                last.SetTarget(waveform = new Waveform(this));
            kept = Frames <= KeptFrames ? waveform : null;
            return waveform;
        }
    }

    public override string ToString() => $"{Sheet}/{Name}";
}
