namespace ContentBuilder.Sound;

/// <summary>A heroine's voice, and how it differs from the others.</summary>
internal sealed record Speaker
{
    /// <summary>The middle of her voice in Hz, and how many semitones a word rises and falls.</summary>
    public float Pitch { get; set; } = 300;
    public float Range { get; set; } = 6;

    /// <summary>How fast she speaks: 1 is seven and a half beats in a second.</summary>
    public float Tempo { get; set; } = 1;

    /// <summary>How small her head is: everything that resonates lies higher by this factor.</summary>
    public float Size { get; set; } = 1.08f;

    /// <summary>How wide she opens her mouth for a vowel, and how high her throat rings above the words: 1 is usual.</summary>
    public float Open { get; set; } = 1;
    public float Ring { get; set; } = 1;

    /// <summary>How much air goes through with the tone, and how soft the tone itself is.</summary>
    public float Breath { get; set; } = 0.15f;
    public float Soft { get; set; } = 1.3f;

    /// <summary>In cents, on long vowels.</summary>
    public float Vibrato { get; set; } = 15;

    /// <summary>Semitones that she slides up into a word.</summary>
    public float Slide { get; set; } = 1;

    /// <summary>How long she dwells on the end of a phrase, and waits before the next: 1 is usual.</summary>
    public float Linger { get; set; } = 1;
}
