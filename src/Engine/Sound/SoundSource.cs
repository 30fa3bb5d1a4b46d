namespace Engine;

public enum SoundBus { Effects, Music, Voices }

/// <summary>Sounds that belong to an object and end with it.</summary>
public class SoundSource : Component
{
    private SoundPlayer? player;

    [Authored] public SoundBus Bus { get; set; }
    [Authored] public string Sheet { get; set; } = "";

    /// <summary>The cue that plays when the object appears.</summary>
    [Authored] public string Cue { get; set; } = "";

    [Authored] public float Volume { get; set; } = 1;
    [Authored] public bool Loop { get; set; }

    /// <summary>Where everything else about the sound is set and read.</summary>
    public SoundPlayer Player => player ??= new SoundPlayer(Run.Sound, Run.Sound.Buses[(int)Bus]) { Sheet = Sheet, Volume = Volume, Loop = Loop };

    /// <summary>Plays a cue of the sheet by name.</summary>
    public void Play(string cue) => Player.Play(cue);

    public void Stop() => player?.Stop();

    protected override void Started()
    {
        if (Cue.Length > 0)
            Player.Play(Cue);
    }

    protected override void Destroyed() => Stop();
}
