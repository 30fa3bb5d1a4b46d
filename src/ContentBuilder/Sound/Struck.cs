namespace ContentBuilder.Sound;

/// <summary>Bells, bars and strings that are struck and die away: a sum of decaying partials.</summary>
internal sealed class Struck : Instrument
{
    /// <summary>The partials: their pitch against the fundamental, their strength, and the seconds they sound at middle C.</summary>
    public float[] Ratios { get; set; } = [1];
    public float[] Levels { get; set; } = [1];
    public float[] Decays { get; set; } = [1];

    /// <summary>How much a stiff string's upper partials are too high.</summary>
    public float Stiffness { get; set; }

    /// <summary>Two strings for each note, this many cents apart, one more to each side.</summary>
    public float Detune { get; set; } = 1.5f;

    /// <summary>How much of the upper partials a soft stroke loses.</summary>
    public float Softness { get; set; } = 0.5f;

    /// <summary>The stroke itself.</summary>
    public float Knock { get; set; }

    /// <summary>Swings between left and right.</summary>
    public float Tremolo { get; set; }
    public float TremoloRate { get; set; } = 4.5f;

    public override Stereo Play(Note note)
    {
        var pitch = note.Pitch.Hertz;
        var shorter = MathF.Pow(261.6f / pitch, 0.6f);
        var longest = Math.Min(Decays.Max() * shorter, (float)note.Length + Release * 1.5f);
        var sound = new Stereo(Stereo.At(longest + 0.01));
        for (var i = 0; i < Ratios.Length; i++)
        {
            var ratio = Ratios[i] * MathF.Sqrt(1 + Stiffness * Ratios[i] * Ratios[i]);
            var level = Levels[i] * MathF.Pow(note.Force, Softness * (Ratios[i] - 1) * 0.5f);
            if (pitch * ratio > 16000 || level < 0.0005f)
                continue;
            Ring(sound, pitch * ratio, Decays[i] * shorter, level);
        }
        if (Knock > 0)
            Strike(sound, note.Force);
        var gain = Gain(note);
        for (var i = 0; i < sound.Frames; i++)
        {
            var envelope = gain * Envelope(i, note);
            var swing = Tremolo * MathF.Sin(i * MathF.Tau * TremoloRate / Stereo.Rate);
            sound.Left[i] *= envelope * (1 + swing);
            sound.Right[i] *= envelope * (1 - swing);
        }
        return sound;
    }

    /// <summary>Two strings a little apart that fall by 60 dB in the given time: sines made by turning pointers.</summary>
    private void Ring(Stereo sound, float hertz, float decay, float level)
    {
        var (left, right) = (sound.Left, sound.Right);
        var count = Math.Min(left.Length, Stereo.At(decay));
        var loss = Math.Pow(10, -3 / (decay * Stereo.Rate));
        var apart = Math.Pow(2, Detune / 2400);
        var (sinA, cosA) = Math.SinCos(Math.Tau * hertz / apart / Stereo.Rate);
        var (sinB, cosB) = Math.SinCos(Math.Tau * hertz * apart / Stereo.Rate);
        float ax = (float)(cosA * loss), ay = (float)(sinA * loss), bx = (float)(cosB * loss), by = (float)(sinB * loss);
        float x = level, y = 0, u = level, v = 0;
        for (var i = 0; i < count; i++)
        {
            left[i] += 0.65f * y + 0.35f * v;
            right[i] += 0.35f * y + 0.65f * v;
            (x, y) = (x * ax - y * ay, x * ay + y * ax);
            (u, v) = (u * bx - v * by, u * by + v * bx);
        }
    }

    private void Strike(Stereo sound, float force)
    {
        var noise = new Noise(7);
        var filter = new Filter();
        filter.Tune(900 + 2400 * force, 1.2f);
        var count = Math.Min(sound.Frames, Stereo.At(0.03));
        for (var i = 0; i < count; i++)
        {
            filter.Pass(noise.Next());
            var knock = Knock * filter.Low * MathF.Exp(-i / (0.004f * Stereo.Rate));
            sound.Left[i] += knock;
            sound.Right[i] += knock;
        }
    }
}
