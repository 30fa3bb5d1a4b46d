namespace Engine;

/// <summary>The state that a layer of an animator plays. <paramref name="Time"/> is 1 after one full play, and runs on.</summary>
public readonly record struct AnimatorState(string Name, float Time);

/// <summary>Plays one state at a time, and what follows it.</summary>
internal sealed class AnimatorLayer(Animator animator, Animation.Layer plan)
{
    // Frame lengths add up to a round time only almost.
    private const float Near = 1e-4f;

    private readonly List<EndOfState> waiting = [];
    private Animation.State? state;
    private BoundClip clip = null!;
    private float time;
    private int rounds;
    private bool isOver;
    private int nextCall;
    private float blend;
    private float blended;
    private long since;
    private int turn;

    public AnimatorState Now => state is null ? new AnimatorState("", 0) : new AnimatorState(state.Name, rounds + time / Length);

    private float Length => clip.Clip.Length;

    /// <summary>Goes round and round, and nobody waits for anything in it.</summary>
    public bool CanRest => state is not null && clip.Clip is { Loop: true, Calls: [] } && waiting.Count == 0 && blended >= blend;

    /// <summary>Stands at this point of the state at once. Calls that lie before it are not made.</summary>
    public void Play(Animation.State next, float at)
    {
        since = Run.Clock.Frame;
        Enter(next, at, next.Blend);
        Pose();
    }

    /// <summary>Goes on as if it had never been elsewhere.</summary>
    public void Return(Animation.State to, float at)
    {
        Enter(to, at, 0);
        nextCall = clip.CallsUpTo(time + Near);
        Pose();
    }

    /// <summary>Begins as the animation says, unless something else was just begun.</summary>
    public void Restart()
    {
        if (plan.Start is { } name && plan.Find(name) is { } start && (state is null || since != Run.Clock.Frame))
            Play(start, 0);
    }

    /// <summary>Starts the state that waits for this trigger, if there is one.</summary>
    public bool Trigger(string name)
    {
        foreach (var next in plan.States)
            if (next.On == name)
            {
                Play(next, 0);
                return true;
            }
        return false;
    }

    public void Pose()
    {
        if (state is not null)
            clip.Pose(MathF.Min(time, Length), blended < blend ? Curve.Smooth.At(blended / blend) : 1);
    }

    /// <summary>One long step may lead through several states.</summary>
    public void Move(float seconds)
    {
        // A state that was begun in this frame shows its first moment.
        if (since == Run.Clock.Frame)
            seconds = 0;
        while (state is not null)
        {
            var to = time + seconds;
            if (isOver && !clip.Clip.Loop)
            {
                time = to;
                return;
            }
            if (to < Length - Near)
            {
                Reach(to, seconds);
                return;
            }
            if (!Reach(Length, seconds))
                return;
            seconds = MathF.Max(0, to - Length);
            foreach (var end in waiting)
                end.SawEnd(state.Name);
            if (clip.Clip.Loop)
            {
                (time, nextCall) = (0, 0);
                rounds++;
            }
            else if (Next() is { } next)
            {
                Enter(next, 0, next.Blend);
            }
            else
            {
                isOver = true;
            }
        }
    }

    /// <summary>Shows a moment and makes the calls up to it; false when one of them has ended this play.</summary>
    private bool Reach(float moment, float seconds)
    {
        time = moment;
        blended += seconds;
        Pose();
        var mine = turn;
        for (var due = clip.CallsUpTo(time + Near); nextCall < due;)
        {
            clip.Call(nextCall++);
            if (turn != mine || !animator.IsActive)
                return false;
        }
        return true;
    }

    private void Enter(Animation.State next, float at, float blendTime)
    {
        turn++;
        if (state is not null && state != next)
            foreach (var end in waiting)
                end.SawLeaving(state.Name);
        state = next;
        clip = animator.Bind(next.Clip);
        clip.Begin();
        (rounds, time) = clip.Clip.Loop ? ((int)at, (at - (int)at) * Length) : (0, at * Length);
        (isOver, nextCall) = (false, clip.CallsUpTo(time - Near));
        (blended, blend) = (0, clip.Clip.Loop ? blendTime : MathF.Min(blendTime, Length - time));
    }

    public void Await(EndOfState end) => waiting.Add(end);

    /// <summary>Tells those whose state has ended; or all, when nothing more will come.</summary>
    public void Report(bool all = false)
    {
        if (waiting.Count == 0)
            return;
        foreach (var end in waiting.ToArray())
            if (all)
                end.Report(Now);
            else
                end.Test(Now);
        waiting.RemoveAll(static end => end.Ended);
    }

    private Animation.State? Next()
    {
        foreach (var name in state!.Then)
            if (plan.Find(name) is { } next)
                return next;
        return null;
    }
}
