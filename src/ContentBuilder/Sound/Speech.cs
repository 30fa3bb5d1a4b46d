/*
 * Turns a list of spoken beats into two timed tracks, gestures for the mouth and bends for the
 * pitch. The constructor does all the work, beat by beat: Bend notes the pitch, Say adds consonant
 * and vowel, and End closes a phrase. They read Length as their clock and only Add moves it on, so
 * Bend must run before Say and End after it. Throat.Sing then reads Gestures, Melody and Length.
 */
namespace ContentBuilder.Sound;

/// <summary>What the mouth does for a short time.</summary>
/// <param name="Voice">The tone, from 0 to 1.</param>
/// <param name="Breath">Air through the throat; it takes the colour of the vowel.</param>
/// <param name="Hiss">Air at the teeth, around <paramref name="HissAt"/> Hz.</param>
/// <param name="F1">The three resonances that make the vowel, in Hz; 0 takes those of the vowel to come.</param>
internal readonly record struct Gesture(float Seconds, float Voice, float Breath = 0, float Hiss = 0, float HissAt = 4000, float F1 = 0, float F2 = 0, float F3 = 0);

/// <summary>Plans a sentence: gestures one after the other, and the melody above them.</summary>
internal sealed class Speech
{
    /// <summary>
    /// Seconds is 0 here because Say sets it for each beat.
    /// </summary>
    private static readonly Dictionary<char, Gesture> Vowels = new()
    {
        ['a'] = new(0, 0.95f, F1: 880, F2: 1400, F3: 2900),
        ['i'] = new(0, 0.8f, F1: 330, F2: 2700, F3: 3400),
        ['u'] = new(0, 0.8f, F1: 380, F2: 1500, F3: 2700),
        ['e'] = new(0, 0.9f, F1: 520, F2: 2250, F3: 3050),
        ['o'] = new(0, 0.95f, F1: 530, F2: 940, F3: 2800),
        ['N'] = new(0, 0.5f, F1: 280, F2: 1350, F3: 2500),
    };

    /// <summary>
    /// Each list plays in order before the vowel and takes its time out of the beat: k uses 0.045 +
    /// 0.013 + 0.016 = 0.074 s.
    /// </summary>
    private static readonly Dictionary<string, Gesture[]> Consonants = new()
    {
        ["k"] = [new(0.045f, 0), new(0.013f, 0, 0.2f, 0.35f, 2300), new(0.016f, 0.1f, 0.35f)],
        ["g"] = [new(0.03f, 0.18f, F1: 260), new(0.01f, 0.4f, 0.1f, 0.12f, 2200)],
        ["s"] = [new(0.02f, 0, 0, 0.25f, 6800), new(0.055f, 0, 0, 0.5f, 7000), new(0.012f, 0.2f, 0.1f, 0.2f, 6800)],
        ["sh"] = [new(0.02f, 0, 0, 0.3f, 3900), new(0.055f, 0, 0, 0.55f, 4100), new(0.012f, 0.2f, 0.1f, 0.2f, 4000)],
        ["z"] = [new(0.018f, 0.2f, F1: 260), new(0.04f, 0.35f, 0, 0.22f, 6600, 300)],
        ["j"] = [new(0.018f, 0.2f, F1: 260), new(0.042f, 0.35f, 0, 0.25f, 4000, 300, 2200)],
        ["t"] = [new(0.045f, 0), new(0.01f, 0, 0.1f, 0.45f, 4800), new(0.012f, 0.1f, 0.3f)],
        ["ch"] = [new(0.035f, 0), new(0.045f, 0, 0, 0.5f, 4300)],
        ["ts"] = [new(0.035f, 0), new(0.045f, 0, 0, 0.45f, 7000)],
        ["d"] = [new(0.03f, 0.18f, F1: 260, F2: 1800), new(0.008f, 0.4f, 0, 0.15f, 4200, 350, 1800)],
        ["n"] = [new(0.055f, 0.45f, F1: 270, F2: 1600, F3: 2600)],
        ["h"] = [new(0.05f, 0.05f, 0.55f)],
        ["hy"] = [new(0.05f, 0.05f, 0.4f, 0.15f, 3400)],
        ["f"] = [new(0.05f, 0.05f, 0.25f, 0.1f, 1500)],
        ["b"] = [new(0.038f, 0.2f, F1: 250, F2: 900), new(0.006f, 0.5f, 0.05f, 0, 900, 350, 1000)],
        ["p"] = [new(0.05f, 0), new(0.008f, 0, 0.2f, 0.25f, 1100), new(0.012f, 0.1f, 0.3f)],
        ["m"] = [new(0.058f, 0.45f, F1: 260, F2: 1050, F3: 2350)],
        ["y"] = [new(0.04f, 0.7f, F1: 320, F2: 2600, F3: 3300)],
        ["r"] = [new(0.024f, 0.35f, F1: 380, F2: 1750, F3: 2500)],
        ["w"] = [new(0.042f, 0.65f, F1: 340, F2: 820, F3: 2600)],
    };

    /// <summary>
    /// Compared with first letters only, so sh, ch and ts count through s, c and t.
    /// </summary>
    private const string Voiceless = "kstchpf";

    private readonly Speaker speaker;

    public List<Gesture> Gestures { get; } = [];

    /// <summary>Where the melody bends: seconds, and semitones from the middle of the voice.</summary>
    public List<(double At, float Semitones)> Melody { get; } = [];

    public double Length { get; private set; }

    public Speech(Speaker speaker, List<Mora> morae)
    {
        this.speaker = speaker;
        // At a Tempo of 1 a beat lasts 0.133 s, 0.147 s before a blank and 0.213 s at the end of a
        // phrase.
        var beat = 1 / (7.5f * speaker.Tempo);
        var (excited, words, beats) = (0f, 0, 0);
        for (var i = 0; i < morae.Count; i++)
        {
            var mora = morae[i];
            // The first beat of a phrase looks ahead to the sign that ends it. First throws if
            // none follows, so the last beat of the list must carry such a sign, not a blank.
            if (i == 0 || morae[i - 1].End is not ('\0' or ' '))
                excited = morae.Skip(i).First(static one => one.End is not ('\0' or ' ')).End is '！' or '♪' ? 1.3f : 1;
            // Each word of a breath starts a little lower than the one before.
            var top = speaker.Range * excited * (0.5f - 0.1f * words) - 0.15f * beats++;
            Bend(mora.High ? top : top - speaker.Range * excited, isFirst: i == 0 || morae[i - 1].End != '\0');
            var isLast = mora.End is not ('\0' or ' ');
            Say(mora, isLast ? beat * 1.6f : beat * (mora.End == ' ' ? 1.1f : 1), i + 1 < morae.Count ? morae[i + 1] : null, isLast);
            // The cap at 4 keeps the word factor in top at 0.1 or more; a phrase sign starts the
            // count again.
            words = isLast ? 0 : mora.End == ' ' ? Math.Min(words + 1, 4) : words;
            if (!isLast)
                continue;
            End(mora, i + 1 < morae.Count);
            beats = 0;
        }
        Add(new Gesture(0.12f, 0), 'a');
    }

    private void Bend(float semitones, bool isFirst)
    {
        // The first beat of a word gets two points: it starts Slide semitones lower and aims at
        // its own pitch 0.03 s later.
        if (isFirst)
            Melody.Add((Length, semitones - speaker.Slide));
        Melody.Add((Length + (isFirst ? 0.03 : 0), semitones));
    }

    private void Say(Mora mora, float length, Mora? next, bool isLast)
    {
        var start = Length;
        if (mora.Vowel == 'Q')
        {
            Add(new Gesture(length, 0), 'a');
            return;
        }
        var consonant = mora.Consonant;
        // A consonant such as ky plays as k and then a short y; hy has its own entry, and y alone
        // is too short to match.
        var glides = consonant.Length > 1 && consonant[^1] == 'y' && consonant != "hy";
        foreach (var gesture in Consonants.GetValueOrDefault(glides ? consonant[..^1] : consonant) ?? [])
            Add(gesture, mora.Vowel);
        if (glides)
            Add(Consonants["y"][0] with { Seconds = 0.03f }, mora.Vowel);

        // The vowel gets what the consonant left of the beat, 0.133 - 0.074 = 0.059 s for ka at a
        // Tempo of 1. After a long consonant the floor of 0.045 s wins and the beat runs over.
        var rest = Math.Max(0.045f, length - (float)(Length - start));
        // The whispered gesture leaves its resonances at 0, so Add still gives it the colour of
        // its vowel.
        var vowel = IsWhispered(mora, next) ? new Gesture(rest, 0.04f, 0.2f) : Vowels[mora.Vowel] with { Seconds = rest };
        if (!isLast)
        {
            Add(vowel, mora.Vowel);
            return;
        }
        // The last vowel of a breath fades.
        Add(vowel with { Seconds = rest * 0.5f }, mora.Vowel);
        // Four steps of an eighth, with the voice at 0.8, 0.6, 0.4 and 0.2, fill the other half of
        // rest. The limit of 0.1 lies between two steps, so rounding cannot add a fifth.
        for (var left = 0.8f; left > 0.1f; left -= 0.2f)
            Add(vowel with { Seconds = rest / 8, Voice = vowel.Voice * left, Breath = vowel.Breath + 0.03f }, mora.Vowel);
    }

    /// <summary>The i and u of です, した, すき are not voiced.</summary>
    private static bool IsWhispered(Mora mora, Mora? next) =>
        mora.Vowel is 'i' or 'u' && !mora.IsLong && mora.Consonant.Length > 0 && Voiceless.Contains(mora.Consonant[0])
        && (mora.End is '。' or '、' || (mora.End == '\0' && next is { Consonant.Length: > 0 } after && Voiceless.Contains(after.Consonant[0])));

    /// <summary>The last beat tells a question from a statement; then she takes a breath.</summary>
    private void End(Mora mora, bool goesOn)
    {
        // Taken before the new point is added, so the closing bend is relative to the pitch of the
        // last beat.
        var last = Melody[^1].Semitones;
        Melody.Add((Length - 0.1, last + mora.End switch { '？' => speaker.Range * 0.9f, '♪' => speaker.Range * 0.35f, '！' => -1, '、' => 0.5f, _ => -speaker.Range * 0.3f }));
        if (goesOn)
            Add(new Gesture(mora.End switch { '、' => 0.2f, '…' => 0.42f, _ => 0.32f }, 0), 'a');
    }

    private void Add(Gesture gesture, char vowel)
    {
        // Each resonance is filled by itself: g before a keeps its F1 of 260 and takes 1400 and
        // 2900 from the vowel.
        var open = Vowels[vowel];
        Gestures.Add(gesture with
        {
            F1 = gesture.F1 > 0 ? gesture.F1 : open.F1,
            F2 = gesture.F2 > 0 ? gesture.F2 : open.F2,
            F3 = gesture.F3 > 0 ? gesture.F3 : open.F3,
        });
        Length += gesture.Seconds;
    }
}
