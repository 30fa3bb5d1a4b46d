/*
 * Reads the song's chords into one timeline of harmonies when constructed, so a wrong chord throws
 * before a part is asked for. Notes then walks the song's form for one part and hands each section
 * to Hold, Melody or Pattern, which append notes timed in beats. Hold and Pattern take their
 * pitches from the shared timeline, while Melody names its own. Humanise comes last and turns
 * beats into seconds, so whatever compares or lengthens notes in beats must run before it.
 */
using Engine;

namespace ContentBuilder.Sound;

/// <summary>Turns the bars of a song into the notes that each part plays.</summary>
internal sealed class Arrangement(Song song)
{
    /// <summary>A chord and the beats, from the start of the song, at which it sounds.</summary>
    private readonly record struct Harmony(Chord Chord, double From, double To);

    /// <summary>
    /// Ordered by time without overlaps, because ReadHarmonies only appends or lengthens the last
    /// entry; ChordAt relies on that order.
    /// </summary>
    private readonly List<Harmony> harmonies = ReadHarmonies(song);

    public List<Note> Notes(Part part)
    {
        var notes = new List<Note>();
        // The centre and the last melody pitch live outside the loop, so voicings and melodies
        // carry on smoothly from one section to the next.
        var centre = part.Lowest.Semitones + 7;
        var before = new Pitch(72);
        var beat = 0.0;
        foreach (var section in song.Form)
        {
            // A level of 0 leaves the force as it is, and 30 multiplies it by ten.
            var force = MathF.Pow(10, section.Level / 30);
            if (section.Lines.TryGetValue(part.Name, out var line))
            {
                // A lone "=" holds the chords, a capital A to G in one of the bars makes the line
                // a melody, and the rest are patterns.
                if (line.Bars is ["="])
                    Hold(notes, part, beat, beat + section.Bars * song.Beats, force, ref centre);
                else if (line.Bars.Exists(static bar => bar.AsSpan().IndexOfAnyInRange('A', 'G') >= 0))
                    Melody(notes, line.Line, Repeat(line.Bars, section.Bars), beat, force, ref before);
                else
                    Pattern(notes, part, line.Line, Repeat(line.Bars, section.Bars), beat, force, ref centre);
            }
            // Time moves on even if the part has no line here, so a silent section still delays
            // what follows.
            beat += section.Bars * song.Beats;
        }
        return Humanise(notes, part);
    }

    private static List<Harmony> ReadHarmonies(Song song)
    {
        var harmonies = new List<Harmony>();
        var beat = 0.0;
        foreach (var section in song.Form)
        {
            // Each section must have a "chords" line. Its bars are read once, without repeating,
            // so their number has to equal section.Bars for chords and notes to stay aligned.
            var (line, bars) = section.Lines["chords"];
            foreach (var bar in bars)
            {
                var symbols = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                var length = (double)song.Beats / symbols.Length;
                foreach (var symbol in symbols)
                {
                    // A dot lengthens the chord before it, even across a bar or section. In a bar
                    // of four beats, "C . G Am" gives C two beats. A dot that opens the song has
                    // nothing to lengthen and is refused as a chord.
                    if (symbol == "." && harmonies.Count > 0)
                        harmonies[^1] = harmonies[^1] with { To = beat + length };
                    else if (Chord.TryParse(symbol, out var chord))
                        harmonies.Add(new Harmony(chord!, beat, beat + length));
                    else
                        throw line.Wrong($"\"{symbol}\" should be a chord");
                    beat += length;
                }
            }
        }
        return harmonies;
    }

    private static IEnumerable<string> Repeat(List<string> bars, int count) => Enumerable.Range(0, count).Select(i => bars[i % bars.Count]);

    /// <summary>
    /// The first harmony that ends after the beat is the one sounding. The margin absorbs rounding:
    /// with a chord from 0 to 4, beat 3.995 already belongs to the next. Past the last chord the
    /// result is null, so callers must stay within the timeline.
    /// </summary>
    private Chord ChordAt(double beat) => harmonies.Find(harmony => beat < harmony.To - 0.01).Chord;

    private void Hold(List<Note> notes, Part part, double from, double to, float force, ref float centre)
    {
        // Only chords that begin inside the section are struck. One held over from before is not
        // struck again, and one that begins here keeps its full length even beyond the section.
        foreach (var harmony in harmonies)
            if (harmony.From >= from - 0.01 && harmony.From < to - 0.01)
                foreach (var pitch in harmony.Chord.Voicing(part.Lowest, ref centre))
                    notes.Add(new Note(harmony.From, harmony.To - harmony.From, pitch, pitch, 0.7f * force));
    }

    private void Melody(List<Note> notes, RecipeLine line, IEnumerable<string> bars, double beat, float force, ref Pitch before)
    {
        // Marks where this section's notes begin, so that the shortening at the end does not touch
        // earlier ones a second time.
        var first = notes.Count;
        // Counts the notes struck last, which are the tail of the list, so a dot lengthens a whole
        // chord. Starting at zero keeps an opening dot from stretching the previous section's
        // notes.
        var sounding = 0;
        foreach (var bar in bars)
        {
            var words = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var length = (double)song.Beats / words.Length;
            foreach (var word in words)
            {
                // With four beats, "C5+E5 . - G5" gives C5 and E5 two beats each, then a rest,
                // then G5 for one. The rest clears the count, so a dot after it lengthens nothing.
                if (word == ".")
                    for (var i = notes.Count - sounding; i < notes.Count; i++)
                        notes[i] = notes[i] with { Length = notes[i].Length + length };
                else
                    sounding = 0;
                if (word is not ("." or "-"))
                    foreach (var name in word.TrimEnd('!').Split('+'))
                    {
                        var way = name.Split('>');
                        // The start is read relative to the last pitch and the end relative to the
                        // start. Without a '>' both come from the same text.
                        if (!Pitch.TryParse(way[0], before, out var pitch) || !Pitch.TryParse(way[^1], pitch, out var end))
                            throw line.Wrong($"\"{word}\" should be a note");
                        notes.Add(new Note(beat, length, pitch, end, (word.EndsWith('!') ? 0.95f : 0.78f) * force));
                        sounding++;
                        before = end;
                    }
                beat += length;
            }
        }
        // A breath before the next note.
        for (var i = first; i < notes.Count; i++)
            notes[i] = notes[i] with { Length = notes[i].Length * 0.94 };
    }

    private void Pattern(List<Note> notes, Part part, RecipeLine line, IEnumerable<string> bars, double beat, float force, ref float centre)
    {
        var sounding = 0;
        foreach (var bar in bars)
        {
            // Spaces only help the eye; the remaining signs share the bar equally, so eight signs
            // in four beats last half a beat each.
            var signs = bar.Replace(" ", "");
            var length = (double)song.Beats / signs.Length;
            foreach (var sign in signs)
            {
                if (sign == '.')
                    for (var i = notes.Count - sounding; i < notes.Count; i++)
                        notes[i] = notes[i] with { Length = notes[i].Length + length };
                else
                    sounding = 0;
                var strength = force * sign switch { 'X' => 0.95f, 'o' => 0.45f, _ => 0.7f };
                // A drum strikes its one pitch and needs no chord. For other instruments each
                // strike voices the current chord and moves the centre, while a digit plays a
                // single note and leaves the centre alone.
                Pitch[] pitches = sign switch
                {
                    '.' or '-' => [],
                    'x' or 'X' or 'o' when part.Instrument is Drum => [part.Lowest],
                    'x' or 'X' or 'o' => ChordAt(beat).Voicing(part.Lowest, ref centre),
                    >= '0' and <= '9' => [ChordAt(beat).Step(sign, part.Lowest)],
                    _ => throw line.Wrong($"'{sign}' means nothing in a pattern"),
                };
                foreach (var pitch in pitches)
                    notes.Add(new Note(beat, length, pitch, pitch, strength));
                // A dot adds no pitches, so the count survives it and several dots in a row keep
                // lengthening the same notes.
                sounding += pitches.Length;
                beat += length;
            }
        }
    }

    /// <summary>Beats become seconds, with a swing, a weight for each beat, and hands that are never quite exact.</summary>
    private List<Note> Humanise(List<Note> notes, Part part)
    {
        // The seed comes from the part's name, so a part gets the same deviations each time it is
        // built.
        var random = new SeededRandom(part.Name.Sum(static letter => letter * 7919));
        var second = 60.0 / song.Tempo;
        var seconds = new List<Note>(notes.Count);
        var inChord = 0;
        for (var i = 0; i < notes.Count; i++)
        {
            var note = notes[i];
            // Notes of one chord share exactly the same start and lie next to each other. Each is
            // delayed by Strum milliseconds more than the one before: with 20, the third comes
            // 0.04 seconds late.
            inChord = i > 0 && notes[i - 1].Start == note.Start ? inChord + 1 : 0;
            var place = note.Start % song.Beats;
            // In four beats, beat 6.5 lies at place 2.5 and weighs 0.88.
            var weight = place < 0.01 ? 1 : place % 1 < 0.01 ? 0.94f : place % 0.5 < 0.01 ? 0.88f : 0.82f;
            var late = part.Instrument is Drum ? 0 : random.Range(0, 0.006f);
            var start = Swung(note.Start) * second + late + inChord * part.Strum / 1000;
            // Lateness and strum are left out of the end, so strummed notes stop together and the
            // later ones are shorter.
            var end = Swung(note.Start + note.Length) * second;
            // In steps, so that a note that comes again need not be made again.
            var force = MathF.Round(Math.Clamp(note.Force * weight * random.Range(0.93f, 1.03f), 0.05f, 1) * 24) / 24;
            seconds.Add(note with { Start = start, Length = Math.Round(Math.Max(0.03, end - start), 2), Force = force });
        }
        return seconds;
    }

    private double Swung(double beat)
    {
        var whole = Math.Floor(beat + 1e-9);
        var rest = beat - whole;
        // The first half of a beat is stretched to Swing and the second squeezed into what
        // remains. With 0.6, beat 2.5 moves to 2.6 and 2.75 to 2.8; 0.5 changes nothing.
        return whole + (rest < 0.5 ? rest * 2 * song.Swing : song.Swing + (rest - 0.5) * 2 * (1 - song.Swing));
    }
}
