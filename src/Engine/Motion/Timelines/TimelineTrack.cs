namespace Engine;

/// <summary>Clips for one thing, or a group of tracks. Players share it: what one of them binds or mutes, it keeps to itself.</summary>
public class TimelineTrack
{
    public string Name { get; internal set; } = "";

    /// <summary>The tracks that a group holds.</summary>
    public IReadOnlyList<TimelineTrack> Tracks { get; internal set; } = [];

    public IReadOnlyList<TimelineClip> Clips { get; internal set; } = [];

    /// <summary>A track in this group by name.</summary>
    public TimelineTrack? Find(string name)
    {
        foreach (var track in Tracks)
            if (track.Name == name)
                return track;
        return null;
    }

    /// <summary>Made whenever a player starts. Tracks that only play their clips need none.</summary>
    public virtual TrackMixer? CreateTrackMixer(TimelinePlayer player) => null;
}

/// <summary>Sees all clips of a track at once, in every frame that a player shows.</summary>
public abstract class TrackMixer
{
    /// <param name="clips">As the track lists them.</param>
    /// <param name="weights">For each clip 1 while the playhead is in it or has just passed over the whole of it, else 0.</param>
    /// <remarks>The track may set the player's time.</remarks>
    public abstract void ProcessFrame(IReadOnlyList<PlayedClip> clips, ReadOnlySpan<float> weights);
}
