using System.Numerics;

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

    /// <summary>An ear hardly hears the deepest notes, and hears best what is clear and high.</summary>
    private static float[] Powers(Stereo sound, double seconds)
    {
        var window = Stereo.At(seconds);
        var powers = new float[sound.Frames / window + 1];
        Vector2 deep = default, dull = default;
        for (var part = 0; part < powers.Length; part++)
        {
            var power = 0f;
            for (var i = part * window; i < Math.Min(sound.Frames, (part + 1) * window); i++)
            {
                var both = new Vector2(sound.Left[i], sound.Right[i]);
                deep += 0.01f * (both - deep);
                var audible = both - deep;
                dull += 0.18f * (audible - dull);
                power += (audible + 0.58f * (audible - dull)).LengthSquared();
            }
            powers[part] = power / (2 * window);
        }
        return powers;
    }
}
