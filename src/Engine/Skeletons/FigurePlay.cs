namespace Engine;

/// <summary>A motion on a track of a <see cref="Figure"/>: how far it is, and how it goes on.</summary>
public sealed class FigurePlay
{
    internal FigurePlay(SkeletonMotion? motion, bool isLooped, float mix) => (Motion, Loop, Mix) = (motion, isLooped, mix);

    /// <summary>Nothing, if the figure has no motion of the name that was asked for.</summary>
    public SkeletonMotion? Motion { get; }

    public bool Loop { get; set; }

    /// <summary>Seconds in which it takes over from what was played before.</summary>
    public float Mix { get; set; }

    /// <summary>At 0 the pose stands still.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>In seconds since its start, running on through all rounds; it may be set.</summary>
    public float Time { get; set; }

    /// <summary>It has been played through once, looped or not. One that was replaced before never gets there.</summary>
    public bool IsComplete { get; private set; }
}
