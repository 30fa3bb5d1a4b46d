using R3;

namespace Engine;

/// <summary>Plays a <see cref="Engine.Timeline"/> once, on what it is given for each track.</summary>
public sealed class TimelinePlayer : Component, IFrameRunnerWorkItem
{
    private readonly Dictionary<TimelineTrack, Component> bound = [];
    private readonly HashSet<TimelineTrack> muted = [];
    private readonly Dictionary<string, SceneObject> supplied = [];
    private readonly Subject<Unit> stopped = new();
    private readonly List<PlayedTrack> tracks = [];
    private Timeline? timeline;
    private float shown;
    private long start;
    private bool isVain;
    private bool isRegistered;

    public TimelinePlayer() => Own(stopped);

    /// <summary>Exchanging it stops the one that plays.</summary>
    [Authored] public Timeline? Timeline
    {
        get => timeline;
        set
        {
            if (timeline == value)
                return;
            Stop();
            timeline = value;
        }
    }

    /// <summary>Where the playhead stands, in seconds; it may be set while playing and before.</summary>
    public float Time { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>One value each time the timeline has come to its end or was stopped.</summary>
    public Observable<Unit> Stopped => stopped;

    /// <summary>Shows the moment of <see cref="Time"/> at once and goes on from the next frame.</summary>
    public void Play()
    {
        if (IsPlaying)
            return;
        IsPlaying = true;
        start = Run.Clock.Frame;
        // A timeline that can't be seen ends at once: nobody may wait for an end that never comes.
        isVain = timeline is null || !IsActive;
        if (isVain)
            Run.Log.Warning($"{this} is not active or has no timeline, and ends at once");
        else
            Prepare();
        if (isRegistered)
            return;
        isRegistered = true;
        Run.Current.Animate.Register(this);
    }

    public void Stop()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        foreach (var track in tracks)
            track.Leave();
        tracks.Clear();
        stopped.OnNext(Unit.Default);
    }

    /// <summary>Says what the clips of a track move: an <see cref="Animator"/>, a <see cref="Figure"/>. Nothing unbinds it.</summary>
    public void Bind(TimelineTrack track, Component? target)
    {
        if (target.Exists())
            bound[track] = target;
        else
            bound.Remove(track);
        Exchange();
    }

    /// <summary>A muted track, and all in a muted group, plays nothing.</summary>
    public void Mute(TimelineTrack track, bool isMuted)
    {
        if (isMuted ? muted.Add(track) : muted.Remove(track))
            Exchange();
    }

    /// <summary>Says on which object the clips run their effects that ask for it by this name.</summary>
    public void Supply(string name, SceneObject? item)
    {
        if (item.Exists())
            supplied[name] = item;
        else
            supplied.Remove(name);
    }

    internal SceneObject? Supplied(string name) => supplied.GetValueOrDefault(name);

    protected override void Deactivated() => Stop();

    bool IFrameRunnerWorkItem.MoveNext(long frame)
    {
        if (!IsPlaying || IsGone)
            return isRegistered = false;
        if (frame == start)
            return true;
        if (isVain)
        {
            Stop();
            return isRegistered = IsPlaying;
        }
        if (Time != shown)
            Jump();
        var from = Time;
        Time = shown = from + Run.Clock.Delta;
        foreach (var track in tracks.ToArray())
            track.Move(from, Time);
        Mix();
        // A track may have jumped back from the very end.
        if (Time >= timeline!.Length && Time == shown)
            Stop();
        return isRegistered = IsPlaying;
    }

    /// <summary>Lets tracks that were bound or muted while the timeline plays take effect from where the playhead stands.</summary>
    private void Exchange()
    {
        if (!IsPlaying || isVain)
            return;
        foreach (var track in tracks)
            track.Leave();
        Prepare();
    }

    private void Prepare()
    {
        tracks.Clear();
        Add(timeline!.Root);
        Jump();
        Mix();
    }

    private void Add(TimelineTrack track)
    {
        if (muted.Contains(track))
            return;
        if (track.Clips.Count > 0)
            tracks.Add(new PlayedTrack(this, track, bound.GetValueOrDefault(track)));
        foreach (var inner in track.Tracks)
            Add(inner);
    }

    private void Jump()
    {
        shown = Time;
        foreach (var track in tracks.ToArray())
            track.Jump(Time);
    }

    private void Mix()
    {
        foreach (var track in tracks.ToArray())
            if (IsPlaying && Time == shown)
                track.Mix();
    }
}
