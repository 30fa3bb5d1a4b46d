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
