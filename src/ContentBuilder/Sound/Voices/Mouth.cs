namespace ContentBuilder.Sound;

/// <summary>Where the first three resonances of a mouth lie, in Hz.</summary>
internal readonly record struct Shape(float F1, float F2, float F3)
{
    /// <summary>A shape on the way to another, from 0 to 1.</summary>
    public Shape Towards(Shape other, float way) => new(F1 + way * (other.F1 - F1), F2 + way * (other.F2 - F2), F3 + way * (other.F3 - F3));

    public Shape Times(float size) => new(F1 * size, F2 * size, F3 * size);
}

/// <summary>What sounds for a short time.</summary>
/// <param name="Voice">The tone, from 0 to 1.</param>
/// <param name="Breath">Air through the throat; it takes the colour of the vowel.</param>
/// <param name="Hiss">Air that is torn at the teeth, around <paramref name="HissAt"/> Hz, or at the back of the tongue if that is 0.</param>
/// <param name="Shut">How much of the sound stays behind shut lips or the tongue.</param>
/// <param name="Nose">How much of it takes the way through the nose, which then resonates at <paramref name="NoseAt"/> Hz.</param>
internal readonly record struct Air(float Seconds, float Voice, float Breath = 0, float Hiss = 0, float HissAt = 0, float Shut = 0, float Nose = 0, float NoseAt = 1000);

/// <summary>Where tongue and lips go for a consonant, and what sounds meanwhile.</summary>
/// <param name="Firm">1 if the place is always the same, 0 if the tongue already lies as the vowel behind it wants.</param>
internal sealed record Consonant(Shape Shape, float Firm, params Air[] Air)
{
    public Shape Before(Shape vowel) => vowel.Towards(Shape, Firm) with { F1 = Shape.F1 };
}

/// <summary>The sounds of Japanese, as a young woman makes them.</summary>
internal static class Mouth
{
    public static readonly Dictionary<char, (Shape Shape, Air Air)> Vowels = new()
    {
        ['a'] = (new(730, 1400, 2900), new(0, 0.56f)),
        ['i'] = (new(330, 2700, 3400), new(0, 0.8f)),
        ['u'] = (new(380, 1500, 2700), new(0, 0.8f)),
        ['e'] = (new(520, 2250, 3050), new(0, 0.9f)),
        ['o'] = (new(430, 940, 2800), new(0, 0.8f)),
        ['N'] = (new(280, 1350, 2500), new(0, 0.62f, Nose: 0.8f)),
    };

    public static readonly Dictionary<string, Consonant> Consonants = new()
    {
        ["k"] = new(new(420, 1680, 2700), 0, new(0.05f, 0), new(0.015f, 0, 0, 1.7f), new(0.016f, 0.05f, 0.8f)),
        ["g"] = new(new(325, 2480, 2700), 0.2f, new(0.023f, 0.3f, Shut: 1), new(0.01f, 0.4f, 0, 0.62f)),
        ["s"] = new(new(350, 1800, 2900), 0.5f, new(0.02f, 0, 0, 0.2f, 7500), new(0.065f, 0, 0, 0.2f, 7500), new(0.013f, 0.2f, 0.85f, 0.2f, 7500)),
        ["sh"] = new(new(320, 2300, 3000), 0.6f, new(0.02f, 0, 0, 0.3f, 3900), new(0.055f, 0, 0, 0.55f, 4100), new(0.012f, 0.2f, 0.1f, 0.2f, 4000)),
        ["z"] = new(new(280, 1800, 2900), 0.5f, new(0.018f, 0.2f), new(0.04f, 0.35f, 0, 0.22f, 6600)),
        ["j"] = new(new(280, 2300, 3000), 0.6f, new(0.018f, 0.2f), new(0.042f, 0.35f, 0, 0.25f, 4000)),
        ["t"] = new(new(380, 1900, 3000), 0.5f, new(0.05f, 0), new(0.008f, 0, 0, 0.47f, 3800), new(0.012f, 0.15f, 0.79f)),
        ["ch"] = new(new(320, 2300, 3000), 0.6f, new(0.045f, 0), new(0.04f, 0, 0, 0.5f, 4300)),
        ["ts"] = new(new(350, 1800, 2900), 0.5f, new(0.035f, 0), new(0.045f, 0, 0, 0.32f, 7000)),
        ["d"] = new(new(260, 2110, 3220), 1, new(0.037f, 0.16f, Shut: 1), new(0.008f, 0.4f, 0, 0.15f, 4200)),
        ["n"] = new(new(270, 1800, 2700), 0.85f, new Air(0.06f, 1, Nose: 0.6f, NoseAt: 700)),
        ["h"] = new(new(810, 1400, 2800), 0, new Air(0.061f, 0.03f, 0.4f)),
        ["hy"] = new(new(330, 2700, 3400), 0.7f, new Air(0.05f, 0.05f, 0.4f, 0.15f, 3400)),
        ["f"] = new(new(410, 980, 2500), 0.55f, new Air(0.065f, 0.03f, 0, 0.1f, 1500)),
        ["b"] = new(new(200, 900, 2300), 0.9f, new(0.038f, 0.3f, Shut: 1), new(0.006f, 0.36f, 0.05f)),
        ["p"] = new(new(300, 900, 2300), 0.4f, new(0.05f, 0), new(0.008f, 0, 0.2f, 0.25f, 1100), new(0.012f, 0.1f, 0.3f)),
        ["m"] = new(new(280, 930, 2350), 1, new Air(0.058f, 0.55f, Nose: 1, NoseAt: 1120)),
        ["y"] = new(new(360, 2600, 3300), 0.75f, new Air(0.062f, 0.7f)),
        ["r"] = new(new(810, 1800, 2720), 1, new(0.04f, 0.2f, Shut: 0.65f), new(0.005f, 0.47f)),
        ["w"] = new(new(340, 820, 2600), 0.9f, new Air(0.042f, 0.65f)),
    };
}
