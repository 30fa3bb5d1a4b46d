namespace Engine;

/// <summary>A motion on a track of a <see cref="Figure"/>: how far it is, and how it goes on.</summary>
public sealed class FigurePlay
{
    // Frame lengths add up to a round time only almost.
    private const float Near = 1e-4f;

    private readonly float delay;
    private float end;

    internal FigurePlay(SkeletonMotion? motion, bool isLooped, float mix, float delay = 0) =>
        (Motion, Loop, Mix, this.delay) = (motion, isLooped, mix, delay);

    /// <summary>The motion; none, if the figure has no motion of the name that was asked for.</summary>
    public SkeletonMotion? Motion { get; }

    public bool Loop { get; set; }

    /// <summary>Seconds in which it takes over from what was shown before.</summary>
    public float Mix { get; set; }

    /// <summary>At 0 the pose stands still.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>In seconds since its start, running on through all rounds; it may be set.</summary>
    public float Time { get; set; }

    /// <summary>The motion has been played through once, looped or not. One that was replaced before never gets there.</summary>
    public bool IsComplete { get; private set; }

    private float Length => Motion?.Length ?? 0;

    /// <summary>The moment of the motion that shows.</summary>
    internal float Moment => Length == 0 ? 0 : Loop ? Time % Length : MathF.Min(Time, Length);

    /// <summary>Something waits for its turn, counted from now if this one has already been played through.</summary>
    /// <param name="next">Its delay says when after the start of this one, or 0 for the end of the round.</param>
    internal void Precede(FigurePlay next) =>
        end = next.delay > 0 ? next.delay : Length == 0 ? Time : Loop ? MathF.Max(1, MathF.Ceiling(Time / Length - Near)) * Length : Length;

    /// <summary>Answers how much time is left over when the next one has its turn; less than 0 before that.</summary>
    internal float Move(float seconds, bool isFollowed)
    {
        Time += seconds * Speed;
        IsComplete |= Time >= Length - Near;
        return isFollowed && Time >= end - Near ? Speed == 0 ? 0 : MathF.Max(0, Time - end) / MathF.Abs(Speed) : -1;
    }
}
