/*
 * Arms a jump clip while it has weight and, once that weight is gone, asks the timeline's owner
 * which label to go to and sets the playhead to its time.
 */
namespace BRIO;

/// <summary>Moves the playhead to the label that the owner of the timeline names.</summary>
public sealed class JumpMixerBehaviour : TrackMixer
{
    private readonly Dictionary<string, float> markerClips;
    private readonly TimelinePlayer playableDirector;
    private readonly TimelineJumpController? customPlayableDirector;

    public JumpMixerBehaviour(TimelinePlayer player, Dictionary<string, float> markers)
    {
        (playableDirector, markerClips) = (player, markers);
        customPlayableDirector = player.Get<TimelineJumpController>();
        if (!customPlayableDirector.Exists())
            Run.Log.Warning($"{nameof(TimelineJumpController)} is not found!");
    }

    public override void ProcessFrame(IReadOnlyList<PlayedClip> clips, ReadOnlySpan<float> weights)
    {
        if (!customPlayableDirector.Exists())
            return;
        for (var i = 0; i < clips.Count; i++)
        {
            if (clips[i] is not JumpBehaviour marker)
                continue;
            if (weights[i] > 0)
            {
                // Remembers that the clip was entered, since a weight of 0 alone also fits a clip
                // not yet reached.
                marker.playing = true;
            }
            else if (marker.playing && markerClips.TryGetValue(customPlayableDirector.onProcessJump(marker.markerLabel), out var start))
            {
                // An unknown label never gets here: the clip stays armed, and the owner is asked
                // again each frame its weight is 0.
                playableDirector.Time = start;
                // Disarmed, or it would jump again in the next frame without weight.
                marker.playing = false;
                // The other clips know only the old place of the playhead.
                return;
            }
        }
    }
}
