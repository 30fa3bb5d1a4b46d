using BRIO.Sound;

namespace BRIO;

/// <summary>A sound source whose volume can be faded.</summary>
public sealed class CustomCriAtomSource : SoundSource
{
    private Tween? tweener;

    /// <summary>The volume at the end of the last fade.</summary>
    public float TempVolume { get; private set; }

    /// <summary>The name of the cue that plays, if it was asked for by name.</summary>
    public string CueName { get; set; } = "";

    public bool IsFading => tweener is not null;
    public bool IsFadingOut => tweener is not null && TempVolume == 0;

    /// <summary>In real time, from the present volume. A fade that still runs comes to its end at once.</summary>
    public void Fade(float destVolume, float fadeTime, Action? completedEvent)
    {
        KillFade(complete: true);
        TempVolume = destVolume;
        tweener = this.Tween(Player.Volume, destVolume, fadeTime, volume => Player.Volume = volume).InRealTime();
        tweener.Then(() =>
        {
            tweener = null;
            completedEvent?.Invoke();
        });
    }

    /// <param name="complete">Whether the volume jumps to the fade's end, and what follows happens.</param>
    public void KillFade(bool complete)
    {
        var running = tweener;
        tweener = null;
        running?.Stop(complete);
    }
}

public static class CriAtomSourceExtensions
{
    private const float CentsOfOctave = 1200;
    private const float SamplesPerMillisecond = 44.1f;

    /// <summary>Makes a source of its own object below this one.</summary>
    public static T CreateSource<T>(this Component owner, SoundSourceType type) where T : SoundSource, new()
    {
        var source = new SceneObject($"AtomSource [{type}]") { Parent = owner.Object }.Add<T>();
        source.Bus = type switch
        {
            SoundSourceType.Voice => SoundBus.Voices,
            SoundSourceType.Bgm => SoundBus.Music,
            _ => SoundBus.Effects,
        };
        return source;
    }

    /// <summary>Also while the first moments of a sound are still being prepared.</summary>
    public static bool IsPlaying(this SoundSource source) =>
        source.Player is { State: SoundState.Playing or SoundState.Preparing, Sheet.Length: > 0 };

    public static bool IsUsingCueSheet(this SoundSource source, string cueSheet) => source.Player.Sheet == cueSheet && source.IsPlaying();
    public static bool IsPlayEnd(this SoundSource source) => source.Player.State == SoundState.PlayedToEnd;
    public static void SetLoop(this SoundSource source, bool loop) => source.Player.Loop = loop;

    /// <summary>How far it has played, in samples of 44.1 kHz.</summary>
    public static float GetTimeSamples(this SoundSource source) => source.Player.Time * SamplesPerMillisecond;

    /// <summary>1 as it was recorded, 2 an octave up.</summary>
    public static float GetAudioSourcePitch(this SoundSource source) => MathF.Pow(2, source.Player.Pitch / CentsOfOctave);
    public static void SetAudioSourcePitch(this SoundSource source, float pitch) => source.Player.Pitch = MathF.Log2(pitch) * CentsOfOctave;
}
