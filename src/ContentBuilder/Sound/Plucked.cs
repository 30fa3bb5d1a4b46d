namespace ContentBuilder.Sound;

/// <summary>Guitars, harps and plucked basses: noise that runs round a string and loses its edge on the way.</summary>
internal sealed class Plucked : Instrument
{
    /// <summary>Seconds that middle C sounds.</summary>
    public float Decay { get; set; } = 3;

    /// <summary>From 0, the thumb, to 1, the nail.</summary>
    public float Bright { get; set; } = 0.5f;

    /// <summary>Where along the string it is plucked: 0.5 is the middle, and hollow.</summary>
    public float Place { get; set; } = 0.2f;

    /// <summary>How much of the wooden body is heard.</summary>
    public float Body { get; set; } = 0.3f;

    public override Stereo Play(Note note)
    {
        var pitch = note.Pitch.Hertz;
        var decay = Decay * MathF.Pow(261.6f / pitch, 0.5f);
        var sound = new Stereo(Stereo.At(Math.Min(decay, note.Length + Release * 1.5) + 0.01));
        var string_ = Pluck(pitch, decay, note.Force, sound.Frames);
        var low = new Filter();
        var wood = new Filter();
        low.Tune(110, 0.8f);
        wood.Tune(230, 0.6f);
        var gain = Gain(note);
        for (var i = 0; i < sound.Frames; i++)
        {
            low.Pass(string_[i]);
            wood.Pass(string_[i]);
            var sample = (string_[i] + Body * 2 * (low.Band + wood.Band)) * gain * Envelope(i, note);
            sound.Left[i] = sample;
            sound.Right[i] = sample;
        }
        return sound;
    }

    private float[] Pluck(float pitch, float decay, float force, int frames)
    {
        // The loop's own filter delays by its dullness; the all-pass takes up what is left of the period.
        var dull = 0.5f - 0.42f * Bright;
        var period = Stereo.Rate / pitch - dull;
        var length = (int)(period - 0.3f);
        var rest = period - length;
        var allPass = (1 - rest) / (1 + rest);
        var loss = MathF.Pow(10, -3 / (pitch * decay));

        var loop = Excitation(length, force);
        var output = new float[frames];
        float before = 0, passedIn = 0, passedOut = 0;
        for (int i = 0, at = 0; i < frames; i++, at = at + 1 == length ? 0 : at + 1)
        {
            var sample = loop[at];
            output[i] = sample;
            var dulled = loss * (sample * (1 - dull) + before * dull);
            before = sample;
            passedOut = allPass * (dulled - passedOut) + passedIn;
            passedIn = dulled;
            loop[at] = passedOut;
        }
        return output;
    }

    /// <summary>The string as the finger leaves it: drawn aside to a corner, with a click of the nail.</summary>
    private float[] Excitation(int length, float force)
    {
        var corner = Math.Clamp((int)(length * Place), 1, length - 1);
        var noise = new Noise((uint)length);
        var filter = new Filter();
        filter.Tune(500 + 9000 * Bright * force, 1.4f);
        var pluck = new float[length];
        for (var i = -length; i < length; i++)
        {
            var at = (i + length) % length;
            var aside = at < corner ? at / (float)corner : (length - at) / (float)(length - corner);
            var released = at < corner ? 1 : -corner / (float)(length - corner);
            filter.Pass((1 - Bright) * 3 * (aside - 0.5f) + Bright * released + 0.12f * Bright * noise.Next());
            if (i >= 0)
                pluck[i] = filter.Low;
        }
        // As loud as any other note, and without an offset that would creep through the loop.
        var mean = pluck.Average();
        var power = MathF.Sqrt(pluck.Average(sample => (sample - mean) * (sample - mean)));
        return Array.ConvertAll(pluck, sample => (sample - mean) / power * 0.3f);
    }
}
