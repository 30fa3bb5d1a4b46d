namespace Engine;

/// <summary>
/// One cue on its way through the mixer. The run's thread says what it wishes; the mixing thread follows, block by
/// block, without a step in the sound.
/// </summary>
internal sealed class Playback(Cue cue, Waveform waveform, Bus bus)
{
    /// <summary>Starting, stopping and pausing take four blocks, about 5 ms.</summary>
    private const float GateStep = 1 / 4f;

    /// <summary>A new volume is reached within a logic frame, so that one set in each of them makes an even fade.</summary>
    private const int GlideBlocks = Mixer.Rate / 30 / Mixer.Block;

    /// <summary>How much must be decoded before a sound starts, or goes on after it ran dry.</summary>
    private const int Reserve = Mixer.Rate / 10;

    // Written by the run's thread.
    public volatile float Volume = 1;
    public volatile float Step = 1;
    public volatile bool Loop;
    public volatile bool Paused;
    public volatile bool Stopped;

    // Written by the mixing thread.
    private volatile SoundState state = SoundState.Preparing;
    private Playback? after;
    private int played;
    private double position;
    private double ringing = double.PositiveInfinity;
    private float gate;
    private float level;
    private float goal;
    private int gliding;

    public Cue Cue => cue;
    public Bus Bus => bus;
    public Waveform Waveform => waveform;
    public SoundState State => state;

    /// <summary>Blocks heard so far, without pauses.</summary>
    public int Played => Volatile.Read(ref played);

    /// <summary>The time that has been played, in milliseconds.</summary>
    public long Time => Played * (long)Mixer.Block * 1000 / Mixer.Rate;

    /// <summary>The time in the cue at which it starts, in milliseconds.</summary>
    public int Start { init => position = Math.Max(0, value) * (double)Mixer.Rate / 1000; }

    /// <summary>Waits until that one has come to its turn, or is over.</summary>
    public Playback? After { init => after = value; }

    /// <summary>How long it sounds at most, in milliseconds; 0 plays to the end.</summary>
    public int StopAfter { get; init; }

    /// <summary>Adds the next block of sound; false when nothing more will come.</summary>
    public bool Mix(Span<float> block, bool suspended, bool decodeHere)
    {
        if (after is { State: SoundState.Preparing or SoundState.Playing } && after.position < after.Cue.Turn && !Stopped)
            return true;
        after = null;
        var step = (double)Step;
        var isRinging = ringing < waveform.Frames;
        var ahead = isRinging ? waveform.Frames : (int)Math.Min(position, waveform.Frames) + (gate > 0 ? (int)(step * Mixer.Block * 6) + 3 : Reserve);
        if (decodeHere)
            waveform.Decode(ahead);
        var dry = !waveform.Has(ahead);
        var timeUp = StopAfter > 0 && Time >= StopAfter;
        var open = !(Stopped || Paused || suspended || dry || timeUp);
        if (gate == 0 && !open)
        {
            if (timeUp)
                state = SoundState.PlayedToEnd;
            else if (dry && waveform.Problem is not null)
                state = SoundState.Error;
            return !Stopped && state is SoundState.Preparing or SoundState.Playing;
        }

        state = SoundState.Playing;
        var nextGate = Math.Clamp(gate + (open ? GateStep : -GateStep), 0, 1);
        var nextLevel = Glide();
        var (gain, slope) = (gate * level, (nextGate * nextLevel - gate * level) / Mixer.Block);
        (gate, level) = (nextGate, nextLevel);
        Volatile.Write(ref played, played + 1);

        if (isRinging)
        {
            waveform.AddTo(block, ringing, step, gain, slope);
            ringing += Mixer.Block * step;
        }
        waveform.AddTo(block, position, step, gain, slope);
        var next = position + Mixer.Block * step;
        if (Loop && next >= cue.Turn)
        {
            // The next pass starts within this block, or at once if the loop was switched on after the turn.
            var before = Math.Max(0, (int)Math.Ceiling((cue.Turn - position) / step));
            var start = position < cue.Turn ? position + before * step - cue.Turn : 0;
            waveform.AddTo(block[(before * 2)..], start, step, gain + slope * before, slope);
            ringing = next;
            next = start + (Mixer.Block - before) * step;
        }
        position = next;
        if (position < waveform.Frames || ringing < waveform.Frames)
            return true;
        state = SoundState.PlayedToEnd;
        return false;
    }

    private float Glide()
    {
        var volume = Volume;
        if (gate == 0)
            (level, goal, gliding) = (volume, volume, 0);
        else if (volume != goal)
            (goal, gliding) = (volume, GlideBlocks);
        return gliding == 0 ? goal : level + (goal - level) / gliding--;
    }
}
