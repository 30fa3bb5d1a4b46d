namespace Engine;

/// <summary>
/// The three clocks of a run: scaled seconds, real seconds and frames. Speeding up, slowing down and pausing the game
/// is a matter of <see cref="Scale"/>; what must run on meanwhile reads the real clock.
/// </summary>
public sealed class Clock(DateTime utcStart)
{
    private const double LongestFrame = 1 / 3.0;

    private const double StepLength = 0.02;

    private double time;
    private double unstepped;
    private double realTime;
    private float scale = 1;

    /// <summary>Logic frames in a second, whatever the display does. The game counts many things in frames.</summary>
    public int FrameRate { get; set; } = 30;

    /// <summary>Logic frames since the start. The first one is 1.</summary>
    public long Frame { get; private set; }

    public float Time => (float)time;
    public float RealTime => (float)realTime;

    /// <summary>The length of this frame in scaled seconds; inside a fixed step, the length of the step.</summary>
    public float Delta { get; internal set; }
    public float RealDelta { get; private set; }

    /// <summary>How much of the next fixed step has passed. Whoever draws between two steps moves smoothly.</summary>
    public float StepShare => (float)(unstepped / StepLength);

    /// <summary>How fast the game runs, from 0 (paused) to 20.</summary>
    public float Scale
    {
        get => scale;
        set => scale = float.IsNaN(value) ? 1 : Math.Clamp(value, 0, 20);
    }

    public DateTime UtcNow => utcStart.AddSeconds(realTime);

    /// <summary>Frames in a time, cut: 0.5 s are 15, 0.6 s are 18.</summary>
    public static int Frames(float seconds) => (int)(seconds * 30);

    internal TimeSpan Scaled => TimeSpan.FromSeconds(time);
    internal TimeSpan Real => TimeSpan.FromSeconds(realTime);

    internal void Advance(double seconds)
    {
        // A long standstill (a breakpoint, a moved window) counts in full for the real clock only.
        realTime += seconds;
        RealDelta = (float)seconds;
        var scaled = Math.Min(seconds, LongestFrame) * scale;
        time += scaled;
        Delta = (float)scaled;
        Frame++;
    }

    /// <summary>Cuts this frame's time into fixed steps; the rest waits for the next frame.</summary>
    internal void InSteps(Action step)
    {
        var frame = Delta;
        unstepped += frame;
        Delta = (float)StepLength;
        for (; unstepped >= StepLength; unstepped -= StepLength)
            step();
        Delta = frame;
    }
}
