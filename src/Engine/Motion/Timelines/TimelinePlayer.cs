using R3;

namespace Engine;

/// <summary>Plays a <see cref="Engine.Timeline"/> once, on what it is given for each track.</summary>
public sealed class TimelinePlayer : Component
{
    /// <summary>Exchanging it stops the one that plays. What was bound, muted and supplied for it stays.</summary>
    [Authored] public Timeline? Timeline { get; set; }

    /// <summary>Where the playhead stands, in seconds; it may be set while playing and before.</summary>
    public float Time { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>One value each time it has come to its end or was stopped.</summary>
    public Observable<Unit> Stopped => throw new NotImplementedException();

    /// <summary>Goes on from <see cref="Time"/>.</summary>
    public void Play() => throw new NotImplementedException();

    public void Stop() => throw new NotImplementedException();

    /// <summary>Says what the clips of a track move: an <see cref="Animator"/>, a <see cref="Figure"/>; nothing unbinds it.</summary>
    public void Bind(TimelineTrack track, Component? target) => throw new NotImplementedException();

    /// <summary>A muted track, and all in a muted group, plays nothing.</summary>
    public void Mute(TimelineTrack track, bool isMuted) => throw new NotImplementedException();

    /// <summary>Says on which object the clips run their effects that ask for it under this name.</summary>
    /// <param name="name">As an <see cref="EffectClip"/> says it.</param>
    public void Supply(string name, SceneObject? item) => throw new NotImplementedException();
}
