namespace Engine;

/// <summary>
/// The game's generator of random numbers: an xorshift over four 32-bit words. What it yields for a seed is
/// part of the saved games, which are computed again from their seeds.
/// </summary>
public sealed class SeededRandom
{
    /// <summary>The four words. Copying them in and out continues a stream exactly where it stood.</summary>
    public readonly record struct Words(uint X, uint Y, uint Z, uint W);

    public SeededRandom(int seed) => Seed(seed);

    public SeededRandom(Words state) => State = state;

    public Words State { get; set; }

    public void Seed(int seed)
    {
        uint x = (uint)seed, y = Next(x), z = Next(y), w = Next(z);
        State = new Words(x, y, z, w);

        static uint Next(uint word) => unchecked(1812433253u * word + 1u);
    }

    /// <summary>The next 32 bits.</summary>
    public uint Next()
    {
        var (x, y, z, w) = State;
        var t = x ^ (x << 11);
        var next = w ^ (w >> 19) ^ t ^ (t >> 8);
        State = new Words(y, z, w, next);
        return next;
    }

    /// <summary>An integer from <paramref name="low"/> up to, not including, <paramref name="high"/>.
    /// An empty range gives <paramref name="low"/> without a draw.</summary>
    public int Range(int low, int high) =>
        high <= low ? low : (int)(low + Next() % (uint)((long)high - low));

    /// <summary>A real number from <paramref name="low"/> to <paramref name="high"/>, both included.</summary>
    public float Range(float low, float high) => low + (high - low) * Value();

    /// <summary>A real number from 0 to 1, both included.</summary>
    public float Value() => (Next() & 0x7FFFFF) / (float)0x7FFFFF;
}
