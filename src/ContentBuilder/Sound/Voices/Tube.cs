/*
 * Sends sound through two-pole resonators in series, each fed by the one before. Pass must run
 * once per sample, since each part's last two outputs shape its next.
 */
namespace ContentBuilder.Sound;

/// <summary>The resonances of a mouth or a nose, one behind the other.</summary>
internal sealed class Tube(int resonances)
{
    private readonly (float A, float B, float C, float First, float Second)[] parts = new (float, float, float, float, float)[resonances];

    /// <summary>
    /// Leaves First and Second alone, so a resonance can move while it rings.
    /// </summary>
    public void Tune(int resonance, float hertz, float width)
    {
        ref var part = ref parts[resonance];
        part.C = -MathF.Exp(-MathF.Tau * width / Stereo.Rate);
        part.B = 2 * MathF.Exp(-MathF.PI * width / Stereo.Rate) * MathF.Cos(MathF.Tau * hertz / Stereo.Rate);
        part.A = 1 - part.B - part.C;
    }

    public float Pass(float air)
    {
        foreach (ref var part in parts.AsSpan())
        {
            air = part.A * air + part.B * part.First + part.C * part.Second;
            (part.Second, part.First) = (part.First, air);
        }
        return air;
    }
}
