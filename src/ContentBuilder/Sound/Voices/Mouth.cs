namespace ContentBuilder.Sound;

/// <summary>Where the first three resonances of a mouth lie, in Hz.</summary>
internal readonly record struct Shape(float F1, float F2, float F3)
{
    /// <summary>A shape on the way to another, from 0 to 1.</summary>
    public Shape Towards(Shape other, float way) => new(F1 + way * (other.F1 - F1), F2 + way * (other.F2 - F2), F3 + way * (other.F3 - F3));

    public Shape Times(float size) => new(F1 * size, F2 * size, F3 * size);
}

/// <summary>The air that sounds for a short time.</summary>
/// <param name="Voice">The tone, from 0 to 1.</param>
/// <param name="Breath">Air through the throat; it takes the colour of the vowel.</param>
/// <param name="Hiss">Air that is torn at the teeth, around <paramref name="HissAt"/> Hz, or at the back of the tongue if that is 0.</param>
/// <param name="Shut">How much of the sound stays behind shut lips or the tongue.</param>
/// <param name="Nose">How much of it takes the way through the nose, which then resonates at <paramref name="NoseAt"/> Hz.</param>
internal readonly record struct Air(
    float Seconds, float Voice, float Breath = 0, float Hiss = 0, float HissAt = 0, float Shut = 0, float Nose = 0, float NoseAt = 1000);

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
        ['N'] = (new(280, 1620, 2190), new(0, 0.6f, Nose: 0.8f, NoseAt: 880)),
    };

    /// <summary>With a vowel behind it stands how a consonant is made before that one, if the tongue goes another way there.</summary>
    public static readonly Dictionary<string, Consonant> Consonants = new()
    {
        ["k"] = new(new(480, 1840, 2700), 0, new(0.064f, 0), new(0.018f, 0, 0, 1.67f), new(0.008f, 0.01f, 0.6f)),
        ["ke"] = new(new(490, 2120, 2850), 0.5f, new(0.05f, 0), new(0.022f, 0, 0, 0.7f, 1950), new(0.022f, 0.07f, 0.35f)),
        ["g"] = new(new(310, 2670, 2940), 0.26f, new(0.031f, 0.56f, Shut: 0.8f, Nose: 0.17f), new(0.005f, 0.1f, 0, 1.5f), new(0.029f, 0.2f, 0.08f)),
        ["ge"] = new(new(390, 2600, 2400), 0.8f, new(0.038f, 0.6f, Shut: 0.91f, Nose: 0.12f), new(0.013f, 0.2f, 0, 0.85f, 2500), new(0.02f, 0.6f, 0.12f)),
        ["go"] = new(new(330, 600, 1850), 0.57f, new(0.045f, 0.65f, Shut: 0.82f), new(0.0085f, 0), new(0.02f, 0.5f, 0.02f)),
        ["s"] = new(new(380, 1640, 3210), 0.5f, new(0.018f, 0, 0, 0.27f, 7500), new(0.082f, 0, 0, 0.4f, 7500), new(0.012f, 0.13f, 0.8f, 0.07f, 8000)),
        ["sh"] = new(new(300, 2680, 3180), 0.6f, new(0.02f, 0, 0, 0.46f, 4300), new(0.076f, 0, 0, 0.67f, 4100), new(0.012f, 0.08f, 0.06f, 0.24f, 4400)),
        ["z"] = new(new(270, 1380, 3000), 0.5f, new(0.018f, 0.2f), new(0.04f, 0.35f, 0, 0.44f, 7400)),
        ["j"] = new(new(240, 2420, 3450), 0.83f, new(0.016f, 0.26f), new(0.049f, 0.42f, 0, 0.5f, 4000)),
        ["t"] = new(new(450, 1940, 3000), 0.46f, new(0.056f, 0), new(0.008f, 0, 0, 0.46f, 4100), new(0.007f, 0.19f, 0.78f)),
        ["te"] = new(new(500, 1750, 2820), 0.65f, new(0.054f, 0), new(0.007f, 0, 0, 0.6f, 4600), new(0.013f, 0.33f, 0.5f)),
        ["ch"] = new(new(200, 2370, 3390), 0.22f, new(0.061f, 0), new(0.039f, 0, 0, 0.7f, 4500)),
        ["ts"] = new(new(380, 1700, 2830), 0.55f, new(0.06f, 0), new(0.03f, 0, 0, 0.6f, 7500)),
        ["d"] = new(new(230, 2080, 3370), 1, new(0.059f, 0.48f, Shut: 1), new(0.01f, 0.4f, 0, 0.29f, 4200)),
        ["n"] = new(new(270, 1870, 2930), 0.96f, new Air(0.073f, 0.74f, Nose: 0.72f, NoseAt: 740)),
        ["h"] = new(new(810, 1590, 2850), 0.23f, new Air(0.07f, 0.02f, 0.29f)),
        ["hy"] = new(new(330, 2700, 3400), 0.7f, new Air(0.05f, 0.05f, 0.4f, 0.3f, 3400)),
        ["f"] = new(new(430, 950, 2820), 0.55f, new Air(0.075f, 0.03f, 0, 0.16f, 1530)),
        ["b"] = new(new(190, 880, 2300), 1, new(0.055f, 0.5f, Shut: 1), new(0.007f, 0.48f, 0.04f)),
        ["p"] = new(new(300, 900, 2300), 0.39f, new(0.052f, 0), new(0.007f, 0, 0.28f, 0.34f, 1160), new(0.008f, 0.1f, 0.3f)),
        ["m"] = new(new(320, 860, 2040), 1, new Air(0.078f, 0.8f, Nose: 1, NoseAt: 1180)),
        ["mi"] = new(new(370, 1400, 1935), 0.84f, new Air(0.083f, 0.9f, Nose: 0.87f, NoseAt: 1370)),
        ["y"] = new(new(290, 2750, 3300), 0.75f, new Air(0.062f, 0.81f)),
        ["r"] = new(new(810, 1870, 2720), 1, new(0.04f, 0.2f, Shut: 0.65f), new(0.005f, 0.47f)),
        ["ra"] = new(new(590, 2080, 3250), 0.89f, new(0.05f, 0.11f, 0.034f, Shut: 0.56f), new(0.016f, 0.65f, 0.02f)),
        ["w"] = new(new(380, 800, 2580), 0.88f, new Air(0.047f, 1.1f)),
    };

    /// <summary>Whether a y follows it: ky, ry.</summary>
    public static bool Glides(string consonant) => consonant.Length > 1 && consonant[^1] == 'y' && consonant != "hy";

    /// <summary>Without the y that may follow it; none for a vowel that stands alone.</summary>
    public static Consonant? Find(string consonant, char vowel) =>
        Glides(consonant) ? Consonants[consonant[..^1]] : Consonants.GetValueOrDefault(consonant + vowel) ?? Consonants.GetValueOrDefault(consonant);
}
