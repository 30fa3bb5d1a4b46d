/*
 * Adds the reverberation of one sound to another through eight delay lines with feedback. Add
 * first blurs both sides of the source in place, then reads all lines in each frame, mixes them,
 * and writes them back duller and weaker. The source needs at least as many frames as the target.
 */
namespace ContentBuilder.Sound;

/// <summary>A small friendly room: eight echoes that feed each other and lose their edge.</summary>
internal static class Room
{
    private static readonly int[] Lengths = [1427, 1613, 1871, 2053, 2267, 2411, 2633, 2879];
    private static readonly int[] Diffusers = [241, 389, 557, 719];

    /// <param name="from">Is worn out by it.</param>
    /// <param name="seconds">Until the sound has fallen by 60 dB.</param>
    public static void Add(Stereo to, Stereo from, float seconds)
    {
        var lines = Array.ConvertAll(Lengths, static length => new float[length]);
        var at = new int[lines.Length];
        var dulled = new float[lines.Length];
        // The passes through a line within the given seconds multiply to 10^-3, which is -60 dB:
        // if ten fit in, each keeps 10^-0.3, about half.
        var loss = Array.ConvertAll(Lengths, length => MathF.Pow(10, -3f * length / (seconds * Stereo.Rate)));
        var (left, right) = (Diffuse(from.Left, 0), Diffuse(from.Right, 30));
        var heard = new float[lines.Length];
        for (var i = 0; i < to.Frames; i++)
        {
            var sum = 0f;
            for (var k = 0; k < lines.Length; k++)
            {
                heard[k] = lines[k][at[k]];
                sum += heard[k];
            }
            // Taking a quarter of the sum from each line mixes all eight but keeps their total
            // energy, so the fading is left to dulling and loss.
            sum *= 2f / lines.Length;
            for (var k = 0; k < lines.Length; k++)
            {
                dulled[k] += 0.62f * (heard[k] - sum - dulled[k]);
                lines[k][at[k]] = dulled[k] * loss[k] + (k % 2 == 0 ? left[i] : right[i]);
                if (++at[k] == lines[k].Length)
                    at[k] = 0;
            }
            to.Left[i] += 0.35f * (heard[0] - heard[2] + heard[4] - heard[6]);
            to.Right[i] += 0.35f * (heard[1] - heard[3] + heard[5] - heard[7]);
        }
    }

    /// <summary>Blurs every attack, so that the first echoes do not rattle.</summary>
    private static float[] Diffuse(float[] sound, int offset)
    {
        foreach (var length in Diffusers)
        {
            // The offset gives the right side other delays than the left, such as 271 against 241.
            var line = new float[length + offset];
            for (int i = 0, at = 0; i < sound.Length; i++, at = at + 1 == line.Length ? 0 : at + 1)
            {
                // With 0.6 both ways this is an all-pass: it spreads a click in time but keeps the
                // strength of each frequency.
                var passed = line[at] - 0.6f * sound[i];
                line[at] = sound[i] + 0.6f * passed;
                sound[i] = passed;
            }
        }
        return sound;
    }
}
