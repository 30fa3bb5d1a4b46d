namespace Engine;

/// <summary>
/// Keeps the mix below full scale. It hears each block before it must let it out, and so turns the volume down in time,
/// without a step, and slowly up again.
/// </summary>
internal sealed class Limiter
{
    private const float Ceiling = 0.98f;
    private const float Recovery = Mixer.Block / (0.4f * Mixer.Rate);

    private float[] held = new float[Mixer.Block * 2];
    private float heldLimit = 1;
    private float gain = 1;

    /// <summary>Takes a block and gives back the one before it.</summary>
    public void Pass(ref float[] block)
    {
        (block, held) = (held, block);
        var limit = Limit(held);
        var next = Math.Min(Math.Min(heldLimit, limit), gain + Recovery);
        if (gain < 1 || next < 1)
        {
            var slope = (next - gain) / Mixer.Block;
            for (var i = 0; i < block.Length; i += 2, gain += slope)
            {
                block[i] *= gain;
                block[i + 1] *= gain;
            }
        }
        (gain, heldLimit) = (next, limit);
        IsAtRest = next == 1 && !held.AsSpan().ContainsAnyExcept(0f) && !block.AsSpan().ContainsAnyExcept(0f);
    }

    /// <summary>The limiter holds nothing back, and the last blocks were silent.</summary>
    public bool IsAtRest { get; private set; } = true;

    private static float Limit(float[] block)
    {
        var peak = 0f;
        foreach (var sample in block)
            peak = Math.Max(peak, Math.Abs(sample));
        return peak > Ceiling ? Ceiling / peak : 1;
    }
}
