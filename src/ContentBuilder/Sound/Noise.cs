namespace ContentBuilder.Sound;

/// <summary>White noise that is the same each time.</summary>
internal struct Noise(uint seed)
{
    private uint state = seed * 2654435761 + 1;

    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state * (2f / uint.MaxValue) - 1;
    }
}
