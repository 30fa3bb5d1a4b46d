namespace BRIO;

/// <summary>Asks, whenever the playhead has left one of its clips, from where the timeline is to go on.</summary>
public sealed class JumpTrack : TimelineTrack
{
    /// <summary>The labels of the clips in their order, each of them only once. Known when the timeline starts.</summary>
    public List<string> lavelList = [];

    public override TrackMixer CreateTrackMixer(TimelinePlayer player)
    {
        var markerClips = new Dictionary<string, float>();
        lavelList.Clear();
        foreach (var clip in Clips.OfType<JumpClip>())
        {
            var label = clip.markerLabel.Length == 0 ? "Label" : clip.markerLabel;
            clip.markerLabel = label;
            for (var n = 1; markerClips.ContainsKey(clip.markerLabel); n++)
                clip.markerLabel = $"{label} ({n})";
            markerClips.Add(clip.markerLabel, clip.At);
            lavelList.Add(clip.markerLabel);
        }
        return new JumpMixerBehaviour(player, markerClips);
    }
}

public sealed class JumpClip : TimelineClip
{
    public string markerLabel = "";

    public override PlayedClip CreatePlayable(TimelinePlayer player, Component? target) => new JumpBehaviour { markerLabel = markerLabel };
}

/// <summary>A jump clip while its timeline plays.</summary>
public sealed class JumpBehaviour : PlayedClip
{
    public string markerLabel = "";

    /// <summary>The playhead has been inside, and nobody has yet said where to go from here.</summary>
    public bool playing;
}
