namespace Engine;

public enum SoundState
{
    /// <summary>No cue was played yet, the player was stopped, or the cue does not exist.</summary>
    Stopped,
    Preparing,
    Playing,
    PlayedToEnd,
    Error,
}

/// <summary>Plays one cue at a time. Whatever is set while it plays is followed without a click.</summary>
public sealed class SoundPlayer(Mixer mixer, Bus bus)
{
    private Playback? playback;

    /// <summary>The name of the cue sheet that the next sound is taken from.</summary>
    public string Sheet { get; set; } = "";

    public float Volume
    {
        get;
        set
        {
            field = value > 0 ? Math.Min(value, 1) : 0;
            playback?.Volume = field;
        }
    } = 1;

    /// <summary>In cents: 1200 is an octave up, and twice as fast.</summary>
    public float Pitch
    {
        get;
        set
        {
            field = float.IsNaN(value) ? 0 : Math.Clamp(value, -2400, 2400);
            playback?.Step = Step;
        }
    }

    /// <summary>Switched off while a sound plays, it lets the present pass run to the end.</summary>
    public bool Loop
    {
        get;
        set
        {
            field = value;
            playback?.Loop = value;
        }
    }

    /// <summary>Where in a cue the next sound starts, in milliseconds.</summary>
    public int StartTime { get; set; }

    /// <summary>How long the next sound lasts, in milliseconds; 0 plays it to its end.</summary>
    public int StopAfter { get; set; }

    public SoundState State => playback?.State ?? SoundState.Stopped;

    /// <summary>Milliseconds played, without pauses.</summary>
    public long Time => playback?.Time ?? 0;

    private float Step => MathF.Pow(2, Pitch / 1200);

    /// <summary>Plays the sheet's default cue.</summary>
    public void Play() => Play(0);

    public void Play(int cue) => Play(mixer.FindSheet(Sheet)?.Find(cue), cue.ToString());

    public void Play(string cue) => Play(mixer.FindSheet(Sheet)?.Find(cue), cue);

    private void Play(Cue? cue, string asked)
    {
        Stop();
        if (cue is null)
        {
            mixer.Log.Warning($"No cue {asked} in cue sheet '{Sheet}'");
            return;
        }
        playback = new Playback(cue, cue.Open(), bus) { Start = StartTime, StopAfter = StopAfter, Volume = Volume, Step = Step, Loop = Loop };
        mixer.Play(playback);
    }

    public void Stop()
    {
        playback?.Stopped = true;
        playback = null;
    }

    /// <summary>Holds the present sound, or lets it go on. The next one starts in any case.</summary>
    public void Pause(bool pause) => playback?.Paused = pause;
}
