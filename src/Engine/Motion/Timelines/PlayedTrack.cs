/*
 * Turns the playhead's movement on one track into Entered, Shown and Left calls on its clips.
 * TimelinePlayer calls Jump to place the playhead and Move to advance it, then Mix, which hands
 * the mixer the weights that the last of these left behind. The plan, the clips, their flags and
 * their weights share one index.
 */
namespace Engine;

/// <summary>A track in the hands of one player: which of its clips the playhead is in.</summary>
internal sealed class PlayedTrack
{
    private readonly IReadOnlyList<TimelineClip> plan;
    private readonly PlayedClip[] clips;
    private readonly bool[] isInside;
    private readonly float[] weights;
    private readonly TrackMixer? mixer;

    public PlayedTrack(TimelinePlayer player, TimelineTrack track, Component? target)
    {
        // The mixer may still name and number the clips.
        mixer = track.CreateTrackMixer(player);
        plan = track.Clips;
        clips = [.. plan.Select(clip => clip.CreatePlayable(player, target))];
        isInside = new bool[clips.Length];
        weights = new float[clips.Length];
    }

    public void Jump(float to)
    {
        for (var i = 0; i < clips.Length; i++)
            if (isInside[i] && !Contains(i, to))
                LeaveOne(i);
        for (var i = 0; i < clips.Length; i++)
        {
            weights[i] = Contains(i, to) ? 1 : 0;
            if (weights[i] == 0)
                continue;
            if (!isInside[i])
                Enter(i, to - plan[i].At);
            clips[i].Shown(to - plan[i].At);
        }
    }

    /// <summary>Moves the playhead. A clip that ends is shown to its end before the next begins.</summary>
    public void Move(float from, float to)
    {
        for (var i = 0; i < clips.Length; i++)
        {
            // Holds for now whether the clip was inside when the frame began, so that the second
            // loop does not take one that has just ended for one passed over.
            weights[i] = isInside[i] ? 1 : 0;
            if (!isInside[i] || Contains(i, to))
                continue;
            clips[i].Shown(plan[i].Length);
            LeaveOne(i);
        }
        for (var i = 0; i < clips.Length; i++)
        {
            // From 0.9 to 1.3, a clip at 1 with length 0.2 holds neither moment, yet it is
            // entered, shown at 0.2 and left.
            var isPassed = weights[i] == 0 && plan[i].At >= from && plan[i].At + plan[i].Length <= to;
            weights[i] = isPassed || Contains(i, to) ? 1 : 0;
            if (weights[i] == 0)
                continue;
            // Starts at 0 even if the playhead is already further, so that an AnimatorClip still
            // makes its earliest calls.
            if (!isInside[i])
                Enter(i, 0);
            clips[i].Shown(MathF.Min(to - plan[i].At, plan[i].Length));
            if (isPassed)
                LeaveOne(i);
        }
    }

    public void Mix() => mixer?.ProcessFrame(clips, weights);

    public void Leave()
    {
        for (var i = 0; i < clips.Length; i++)
            if (isInside[i])
                LeaveOne(i);
    }

    /// <summary>
    /// The end is excluded: of two clips from 0 to 2 and from 2 to 4, only the second holds 2.
    /// </summary>
    private bool Contains(int i, float time) => time >= plan[i].At && time < plan[i].At + plan[i].Length;

    private void Enter(int i, float time)
    {
        isInside[i] = true;
        clips[i].Entered(time);
    }

    private void LeaveOne(int i)
    {
        isInside[i] = false;
        clips[i].Left();
    }
}
