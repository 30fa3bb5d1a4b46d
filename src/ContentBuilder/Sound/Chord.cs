/*
 * Parses chord symbols and places their notes above a part's lowest pitch. TryParse reduces root
 * and bass to 0 to 11 and looks up the kind; Step and Voicing then find real pitches through
 * Above. Step depends only on its arguments, while Voicing also moves the caller's centre, so the
 * order of its calls matters.
 */
namespace ContentBuilder.Sound;

/// <summary>A chord symbol such as F#m7, Gsus4 or D/F#, as notes above its root.</summary>
internal sealed record Chord(int Root, int Bass, int[] Tones)
{
    /// <summary>
    /// Semitones above the root. The second entry must be the third or what replaces it, because
    /// Step plays it for 3 and 0.
    /// </summary>
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8], ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7],
        ["7"] = [0, 4, 7, 10], ["maj7"] = [0, 4, 7, 11], ["m7"] = [0, 3, 7, 10], ["mM7"] = [0, 3, 7, 11], ["m7b5"] = [0, 3, 6, 10], ["dim7"] = [0, 3, 6, 9],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["7sus4"] = [0, 5, 7, 10], ["add9"] = [0, 4, 7, 14], ["madd9"] = [0, 3, 7, 14],
        ["9"] = [0, 4, 10, 14], ["maj9"] = [0, 4, 11, 14], ["m9"] = [0, 3, 10, 14], ["69"] = [0, 4, 9, 14], ["7b9"] = [0, 4, 10, 13], ["13"] = [0, 4, 10, 21],
        ["9sus4"] = [0, 5, 10, 14],
    };

    public static bool TryParse(string text, out Chord? chord)
    {
        chord = null;
        var slash = text.IndexOf('/');
        var body = slash < 0 ? text : text[..slash];
        if (!Pitch.TryParseName(body, out var root, out var length) || !Kinds.TryGetValue(body[length..], out var tones))
            return false;
        var bass = root;
        // The name must fill all that follows the slash: D/F# passes, D/F#7 does not.
        if (slash >= 0 && !(Pitch.TryParseName(text.AsSpan(slash + 1), out bass, out length) && slash + 1 + length == text.Length))
            return false;
        chord = new Chord((root + 12) % 12, (bass + 12) % 12, tones);
        return true;
    }

    /// <summary>
    /// The note that a digit of a pattern means, above the lowest note of the part: 1 is the bass, 3, 5 and 7 are the chord's own,
    /// 8 and 0 lie above.
    /// </summary>
    public Pitch Step(char digit, Pitch lowest)
    {
        var bass = Above(Bass, lowest.Semitones);
        // For D/F# above 40 the bass is 42, 5 gives 45 and 8 gives 54. A chord without a sixth or
        // seventh answers 7 with its root.
        return new Pitch(digit switch
        {
            '1' => bass,
            '2' => Above(Root + 2, bass),
            '3' => Above(Root + Tones[1], bass),
            '4' => Above(Root + 5, bass),
            '5' => Above(Root + (Tones.Contains(6) ? 6 : Tones.Contains(8) ? 8 : 7), bass),
            '6' => Above(Root + 9, bass),
            '7' => Above(Root + (Tones.FirstOrDefault(static tone => tone is 9 or 10 or 11, 12)), bass),
            '8' => bass + 12,
            '9' => Above(Root + 2, bass + 12),
            _ => Above(Root + Tones[1], bass + 12),
        });
    }

    /// <summary>The chord in close position, in the inversion that lies nearest to the last one played.</summary>
    public Pitch[] Voicing(Pitch lowest, ref float centre)
    {
        Pitch[]? best = null;
        var near = centre;
        var classes = Tones.Select(tone => (Root + tone) % 12).ToArray();
        // Each tone takes a turn as the lowest, with the others stacked within the octave above
        // it. For C major above 48 with the centre at 55, the averages are 51.67, 55.67 and 59.67,
        // so E, G, C wins. A tie keeps the earlier one.
        foreach (var start in classes)
        {
            var notes = new List<float> { Above(start, lowest.Semitones) };
            foreach (var next in classes.Where(tone => tone != start).Select(tone => Above(tone, notes[0])).Order())
                notes.Add(next);
            var distance = Math.Abs(notes.Average() - near);
            if (best is null || distance < Math.Abs(best.Average(static pitch => pitch.Semitones) - near))
                best = [.. notes.Select(static note => new Pitch(note))];
        }
        centre = best!.Average(static pitch => pitch.Semitones);
        return best!;
    }

    /// <summary>
    /// Gives the first pitch at or above lowest with this tone. The second remainder is needed
    /// because % keeps the sign: tone 6 above 40 gives -10, then 2, hence 42.
    /// </summary>
    private static float Above(int tone, float lowest) => lowest + ((tone - (int)lowest) % 12 + 12) % 12;
}
