namespace ContentBuilder.Sound;

/// <summary>A note to be played. It may glide to another pitch on its way.</summary>
/// <param name="Force">How hard it is played, from 0 to 1.</param>
internal readonly record struct Note(double Start, double Length, Pitch Pitch, Pitch End, float Force);

/// <summary>A way to make notes sound. Its properties are what <c>Instruments.txt</c> can set.</summary>
internal abstract class Instrument
{
    /// <summary>In decibels, so that all instruments are about equally loud at the same force.</summary>
    public float Level { get; set; }

    /// <summary>Seconds until the note is there, and until it is gone after its end.</summary>
    public float Attack { get; set; } = 0.003f;
    public float Release { get; set; } = 0.1f;

    /// <summary>The sound of one note from its beginning, with all that rings on after its end.</summary>
    public abstract Stereo Play(Note note);

    protected float Gain(Note note) => MathF.Pow(10, Level / 20) * note.Force * MathF.Sqrt(note.Force);

    /// <summary>Rises softly, stays, and fades after the note's end.</summary>
    protected float Envelope(int frame, Note note)
    {
        var time = frame / (float)Stereo.Rate;
        var rise = time < Attack ? 0.5f - 0.5f * MathF.Cos(time / Attack * MathF.PI) : 1;
        var over = time - (float)note.Length;
        return over <= 0 ? rise : rise * MathF.Exp(-4.6f * over / Release);
    }
}

/// <summary>White noise that is the same each time.</summary>
internal struct Noise(uint seed)
{
    private uint state = seed * 2654435761 + 1;

    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state * (2f / uint.MaxValue) - 1;
    }
}

/// <summary>A filter of second order that gives its low, middle and high part at once, and may be tuned while it runs.</summary>
internal struct Filter
{
    private float a, k, first, second;

    public float Low { get; private set; }
    public float Band { get; private set; }
    public float High { get; private set; }

    /// <param name="width">Of the band: 2 is broad, 0.1 rings.</param>
    public void Tune(float hertz, float width)
    {
        a = MathF.Tan(MathF.PI * Math.Clamp(hertz, 10, 0.45f * Stereo.Rate) / Stereo.Rate);
        k = width;
    }

    public void Pass(float input)
    {
        High = (input - (a + k) * first - second) / (1 + a * (a + k));
        var middle = a * High + first;
        Low = a * middle + second;
        first = a * High + middle;
        second = a * middle + Low;
        Band = middle * k;
    }
}
