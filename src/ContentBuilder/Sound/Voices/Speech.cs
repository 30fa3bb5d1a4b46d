namespace ContentBuilder.Sound;

/// <summary>A movement of the mouth, which lasts a short time.</summary>
internal readonly record struct Gesture(Air Air, Shape Shape);

/// <summary>Plans a sentence: gestures one after the other, and the melody above them.</summary>
internal sealed class Speech
{
    private const string Voiceless = "kstchpf";

    private readonly Speaker speaker;

    /// <summary>The delivery of the beat that is being planned.</summary>
    private Delivery delivery = new();

    public List<Gesture> Gestures { get; } = [];

    /// <summary>Where the melody bends: seconds, and semitones from the middle of the voice.</summary>
    public List<(double At, float Semitones)> Melody { get; } = [];

    public double Length { get; private set; }

    public Speech(Speaker speaker, List<Mora> morae)
    {
        this.speaker = speaker;
        var beat = 1 / (7.5f * speaker.Tempo);
        var tune = Tune(morae);
        for (var i = 0; i < morae.Count; i++)
        {
            var mora = morae[i];
            delivery = Delivery.Of(mora);
            Bend(tune[i], isFirst: i == 0 || morae[i - 1].End != '\0');
            var isLast = IsLast(mora);
            Mora? next = i + 1 < morae.Count ? morae[i + 1] : null;
            var share = isLast ? 1 + 0.6f * speaker.Linger : mora.End == ' ' ? 1.1f : 1;
            Say(mora, beat / delivery.Tempo * share, next, isLast);
            if (mora.End == ' ' && delivery.Gap > 0)
                Pause(delivery.Gap);
            if (isLast)
                End(mora, i + 1 < morae.Count);
        }
        Pause(0.12f);
    }

    /// <summary>Whether a breath ends with it.</summary>
    private static bool IsLast(Mora mora) => mora.End is not ('\0' or ' ');

    /// <summary>
    /// How high each beat lies, in semitones from the middle of the voice. A voice never stands still: what is neither a rise nor a
    /// fall sinks.
    /// </summary>
    private float[] Tune(List<Mora> morae)
    {
        var tune = new float[morae.Count];
        var (excited, spent, beats, fell) = (1f, 0f, 0, true);
        for (int word = 0, next; word < morae.Count; word = next)
        {
            next = morae.FindIndex(word, static mora => mora.End != '\0') + 1;
            var said = Delivery.Of(morae[word]);
            if (word == 0 || IsLast(morae[word - 1]))
            {
                excited = morae.Skip(word).First(IsLast).End is '！' or '♪' ? 1.2f : 1;
                (spent, beats, fell) = (word > 0 && morae[word - 1].End == '、' ? 0.1f : 0, 0, true);
            }
            var range = 1.3f * speaker.Range * excited * said.Range;
            // She need not come up from the ground where the word before did not fall.
            var (rise, peak) = (fell ? 0.6f : 0.3f, word + morae[word..next].FindLastIndex(static mora => mora.High));
            for (var i = word; i < next; i++)
                tune[i] = range * (0.5f - spent - (morae[i].High ? 0 : i < peak ? rise : 1)) + said.Lift - said.Fall * beats++ - 1.8f * (i - word);
            // After a fall the next word is lower.
            fell = peak < next - 1;
            spent += fell ? 0.15f : 0.05f;
        }
        return tune;
    }

    private void Bend(float semitones, bool isFirst)
    {
        if (isFirst)
            Melody.Add((Length, semitones - speaker.Slide));
        Melody.Add((Length + (isFirst ? 0.03 : 0), semitones));
    }

    private void Say(Mora mora, float length, Mora? next, bool isLast)
    {
        var start = Length;
        if (mora.Vowel == 'Q')
        {
            // A hiss is held; anything else is held back.
            if (next is { Consonant: "s" or "sh" } && Mouth.Consonants[next.Value.Consonant] is var held)
                Add(held.Air[1] with { Seconds = length }, held.Shape);
            else
                Pause(length);
            return;
        }
        if (mora.Vowel == 'H')
        {
            Sigh();
            return;
        }
        var (open, air) = Mouth.Vowels[mora.Vowel];
        var glides = Mouth.Glides(mora.Consonant);
        var glide = Mouth.Consonants["y"];
        if (Mouth.Find(mora.Consonant, mora.Vowel) is { } sound)
            foreach (var part in sound.Air)
                Add(part, sound.Before(glides ? glide.Shape : open));
        else if (mora.Consonant.Length == 0 && Gestures.Count > 0 && Gestures[^1] is { Air: { Voice: > 0.5f, Nose: 0 }, Shape: var before })
            // From vowel to vowel the mouth takes its time.
            Add(air with { Seconds = 0.04f }, before.Towards(open, 0.5f));
        else if (mora.Consonant.Length == 0 && (Gestures.Count == 0 || Gestures[^1].Air.Voice == 0))
            // After a silence she begins softly: a vowel that bursts out is heard as a p.
            Add(air with { Seconds = 0.02f, Voice = 0.35f * air.Voice }, open);
        if (glides)
            Add(glide.Air[0] with { Seconds = 0.03f }, glide.Before(open));

        // i and u are short by nature.
        length *= mora.Vowel is 'i' or 'u' ? 0.95f : 1.02f;
        var rest = Math.Max(0.045f, length - (float)(Length - start));
        var vowel = IsWhispered(mora, next) ? new Air(rest, 0.04f, 0.2f) : air with { Seconds = rest };
        if (delivery.Puff > 0)
        {
            Add(vowel with { Seconds = rest * (1 - delivery.Puff) }, open);
            Add(vowel with { Seconds = rest * delivery.Puff, Voice = vowel.Voice * 0.3f, Breath = 0.3f }, open);
            return;
        }
        if (!isLast)
        {
            Add(vowel, open);
            return;
        }
        // The last vowel of a breath fades.
        Add(vowel with { Seconds = rest * 0.5f }, open);
        for (var left = 0.8f; left > 0.1f; left -= 0.2f)
            Add(vowel with { Seconds = rest / 8, Voice = vowel.Voice * left, Breath = vowel.Breath + 0.03f }, open);
    }

    /// <summary>In, and out for longer.</summary>
    private void Sigh()
    {
        Add(new Air(0.25f, 0, 0.12f), Mouth.Vowels['u'].Shape);
        for (var left = 1f; left > 0.1f; left -= 0.15f)
            Add(new Air(0.09f, 0.08f * left, 0.6f * left), Mouth.Vowels['a'].Shape);
    }

    /// <summary>The i and u of です, した, すき are not voiced.</summary>
    private static bool IsWhispered(Mora mora, Mora? next) =>
        mora.Vowel is 'i' or 'u' && !mora.IsLong && mora.Consonant.Length > 0 && Voiceless.Contains(mora.Consonant[0])
        && (mora.End is '。' or '、' || (mora.End == '\0' && next is { Consonant.Length: > 0 } after && Voiceless.Contains(after.Consonant[0])));

    /// <summary>The last beat tells a question from a statement; then she takes a breath.</summary>
    private void End(Mora mora, bool goesOn)
    {
        var last = Melody[^1].Semitones;
        var turn = mora.End switch { '？' => speaker.Range * 0.9f, '♪' => speaker.Range * 0.35f, '！' => -1, '、' => 0.5f, _ => -speaker.Range * 0.5f };
        Melody.Add((Length - 0.18, last + turn));
        if (goesOn)
            Pause(delivery.Pause * speaker.Linger * mora.End switch { '、' => 0.2f, '…' => 0.42f, _ => 0.32f });
    }

    private void Pause(float seconds) => Add(new Air(seconds, 0), Mouth.Vowels['a'].Shape);

    private void Add(Air air, Shape shape)
    {
        // Before it sounds, the mouth already has its shape.
        if (Gestures.Count > 0 && Gestures[^1] is { Air: { Voice: 0, Breath: 0, Hiss: 0 } } silent)
            Gestures[^1] = silent with { Shape = shape };
        var (voice, breath) = (air.Voice * delivery.Voice, air.Breath + air.Voice * delivery.Breath);
        Gestures.Add(new Gesture(air with { Voice = voice, Breath = breath }, shape.Times(delivery.Smile)));
        Length += air.Seconds;
    }
}
