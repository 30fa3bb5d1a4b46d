using System.Numerics;

namespace Engine;

/// <summary>A clip together with the objects that it moves. It is posed at any time by whoever plays it.</summary>
internal sealed class BoundClip(Clip clip, BoundTrack[] tracks, Call?[] calls)
{
    public Clip Clip => clip;

    /// <param name="time">In seconds from the clip's start.</param>
    /// <param name="share">Below 1 it is on the way from where things stood at <see cref="Begin"/>.</param>
    public void Pose(float time, float share = 1)
    {
        foreach (var track in tracks)
            track.Pose(time, share);
    }

    /// <summary>Sets off from where everything stands now.</summary>
    public void Begin()
    {
        foreach (var track in tracks)
            track.Begin();
    }

    /// <summary>How many of the calls lie at this time or before it.</summary>
    public int CallsUpTo(float time)
    {
        var count = 0;
        while (count < calls.Length && clip.Calls[count].Time <= time)
            count++;
        return count;
    }

    public void Call(int index) => calls[index]?.Invoke();
}

internal abstract class BoundTrack
{
    public abstract void Begin();
    public abstract void Pose(float time, float share);
}

internal sealed class MovingTrack(Lane lane, Curve[] curves) : BoundTrack
{
    private Vector4 start;

    public override void Begin() => start = lane.Value;

    public override void Pose(float time, float share)
    {
        var value = Vector4.Zero;
        for (var i = 0; i < curves.Length; i++)
            value[i] = curves[i].At(time);
        lane.Value = share < 1 ? start + (value - start) * share : value;
    }
}

/// <summary>Values that only jump: switches, texts, pictures.</summary>
internal sealed class SteppedTrack(object owner, Member member, (float Time, object Value)[] steps) : BoundTrack
{
    private int shown;

    public override void Begin() => shown = -1;

    public override void Pose(float time, float share)
    {
        var at = steps.Length - 1;
        while (at > 0 && steps[at].Time > time)
            at--;
        if (at == shown)
            return;
        shown = at;
        member.Set(owner, steps[at].Value);
    }
}
