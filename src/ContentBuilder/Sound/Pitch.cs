namespace ContentBuilder.Sound;

/// <summary>A height in semitones; 69 is the A of 440 Hz.</summary>
internal readonly record struct Pitch(float Semitones)
{
    private const string Steps = "C D EF G A B";

    public float Hertz => 440 * MathF.Pow(2, (Semitones - 69) / 12);

    /// <summary>Reads the letter of a note with its sharps and flats; 0 is C.</summary>
    public static bool TryParseName(ReadOnlySpan<char> text, out int semitones, out int length)
    {
        semitones = length = 0;
        if (text.Length == 0 || text[0] is < 'A' or > 'G')
            return false;
        semitones = Steps.IndexOf(text[0]);
        for (length = 1; length < text.Length && text[length] is '#' or 'b'; length++)
            semitones += text[length] == '#' ? 1 : -1;
        return true;
    }

    /// <summary>Reads a note with its octave: F#4.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Pitch pitch)
    {
        pitch = default;
        if (!TryParseName(text, out var name, out var length) || !int.TryParse(text[length..], out var octave))
            return false;
        pitch = new Pitch(12 * (octave + 1) + name);
        return true;
    }

    /// <summary>The same, but a note without an octave lies as close as it can to the one before.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, Pitch before, out Pitch pitch)
    {
        if (TryParse(text, out pitch))
            return true;
        if (!TryParseName(text, out var name, out var length) || length != text.Length)
            return false;
        var up = ((name - (int)before.Semitones) % 12 + 12) % 12;
        pitch = new Pitch(before.Semitones + (up > 6 ? up - 12 : up));
        return true;
    }
}
