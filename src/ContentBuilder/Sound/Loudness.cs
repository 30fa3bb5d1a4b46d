namespace ContentBuilder.Sound;

/// <summary>How loud a sound is to an ear rather than to a meter.</summary>
internal static class Loudness
{
    /// <summary>The loudness while something sounds; pauses do not count. Never 0.</summary>
    public static float Of(Stereo sound)
    {
        var powers = Powers(sound, 0.4);
        var mean = powers.Average();
        return MathF.Sqrt(powers.Where(power => power >= mean / 10).Average()) + 1e-6f;
    }

    /// <summary>The loudness of the loudest moment. Never 0.</summary>
    public static float Loudest(Stereo sound) => MathF.Sqrt(Powers(sound, 0.08).Max()) + 1e-6f;

    private static float[] Powers(Stereo sound, double seconds)
    {
        var window = Stereo.At(seconds);
        var powers = new float[sound.Frames / window + 1];
        Measure(sound.Left, powers, window);
        Measure(sound.Right, powers, window);
        return powers;
    }

    /// <summary>An ear hardly hears the deepest notes, and hears best what is clear and high.</summary>
    private static void Measure(float[] samples, float[] powers, int window)
    {
        float deep = 0, dull = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            deep += 0.01f * (samples[i] - deep);
            var audible = samples[i] - deep;
            dull += 0.18f * (audible - dull);
            var heard = audible + 0.58f * (audible - dull);
            powers[i / window] += heard * heard / (2 * window);
        }
    }
}
