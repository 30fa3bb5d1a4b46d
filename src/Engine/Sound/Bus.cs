namespace Engine;

/// <summary>A group of sounds that are mixed and measured together.</summary>
public sealed class Bus
{
    private double squares;
    private int samples;

    internal Bus(string name) => Name = name;

    public string Name { get; }

    /// <summary>The RMS of what the bus put out since the last frame, after the sources' volumes.</summary>
    public float Level { get; private set; }

    internal float[] Mixed { get; } = new float[Mixer.Block * 2];

    internal void MeasureAndAddTo(float[] mix)
    {
        var sum = 0f;
        for (var i = 0; i < mix.Length; i++)
        {
            sum += Mixed[i] * Mixed[i];
            mix[i] += Mixed[i];
        }
        squares += sum;
        samples += mix.Length;
    }

    /// <summary>Does the same as measuring so many silent blocks.</summary>
    internal void Rest(long blocks) => samples += (int)Math.Min(blocks, 1 << 20) * Mixed.Length;

    /// <summary>Once a frame. A frame in which the device asked for nothing keeps the last level.</summary>
    internal void Collect()
    {
        if (samples == 0)
            return;
        Level = (float)Math.Sqrt(squares / samples);
        (squares, samples) = (0, 0);
    }
}
