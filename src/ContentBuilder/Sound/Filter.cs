namespace ContentBuilder.Sound;

/// <summary>A filter of second order that gives its low, middle and high part at once, and may be tuned while it runs.</summary>
internal struct Filter
{
    private float a, k, share, first, second;

    public float Low { get; private set; }
    public float Band { get; private set; }
    public float High { get; private set; }

    /// <param name="width">Of the band: 2 is broad, 0.1 rings.</param>
    public void Tune(float hertz, float width)
    {
        a = MathF.Tan(MathF.PI * Math.Clamp(hertz, 10, 0.45f * Stereo.Rate) / Stereo.Rate);
        k = width;
        share = 1 / (1 + a * (a + k));
    }

    public void Pass(float input)
    {
        High = (input - (a + k) * first - second) * share;
        var middle = a * High + first;
        Low = a * middle + second;
        first = a * High + middle;
        second = a * middle + Low;
        Band = middle * k;
    }
}
