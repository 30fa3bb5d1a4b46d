namespace ContentBuilder.Sound;

/// <summary>Something that is said, by one heroine or by several at once.</summary>
/// <remarks>
/// A file describes how its heroine speaks, names a cue sheet and then its cues, each with its reading in kana: a blank between
/// words, <c>'</c> where a word's melody falls, and the signs that end a phrase. What stands before a cue, the words in her bubble and
/// what she does meanwhile, is read by <see cref="Heroines.Situations"/>.
/// </remarks>
internal sealed record SpokenLine(string Cue, Speaker[] Speakers, List<Mora> Morae)
{
    /// <summary>The level of the voice bus while she speaks at full volume.</summary>
    private const float Level = 0.16f;

    /// <param name="voice">The pitch and the tempo of whoever speaks.</param>
    public static List<SpokenLine> Read(List<RecipeLine> lines, string voice)
    {
        var said = new List<SpokenLine>();
        var speaker = new Speaker();
        var sheet = "";
        foreach (var line in lines)
            if (line.Word == "speaker")
                speaker = SpeakerOf([line], voice)!;
            else if (line.Word == "sheet")
                sheet = line.Rest;
            else if (line.Word is not ("says" or "acts"))
                try
                {
                    said.Add(new SpokenLine($"{sheet}/{line.Word}", [speaker], Kana.Read(line.Rest)));
                }
                catch (FormatException e)
                {
                    throw line.Wrong(e.Message);
                }
        return said;
    }

    /// <summary>How somebody speaks, from what her file says of it.</summary>
    public static Speaker? SpeakerOf(List<RecipeLine> lines, string voice)
    {
        var own = voice.Split(',');
        return lines.Find(static line => line.Word == "speaker") is { } line
            ? line.Fill(new Speaker { Pitch = line.Float(own[0]), Tempo = line.Float(own[^1]) }, line.Words) : null;
    }

    /// <summary>In seconds, until the slowest has ended.</summary>
    public float Length => (float)Speakers.Max(speaker => new Speech(speaker, Morae).Length);

    /// <summary>All that her voice depends on, in words.</summary>
    public string Manner => $"{string.Join<Speaker>(' ', Speakers)} {string.Join(' ', Morae)}";

    /// <summary>Each in her own time, but all from the same moment.</summary>
    private float[] Sing()
    {
        var voices = Array.ConvertAll(Speakers, speaker => Throat.Sing(speaker, new Speech(speaker, Morae)));
        var samples = voices.MaxBy(static voice => voice.Length)!;
        foreach (var voice in voices)
            if (voice != samples)
                for (var i = 0; i < voice.Length; i++)
                    samples[i] += voice[i];
        return samples;
    }

    /// <summary>As loud as all others that are said like this.</summary>
    public float[] Perform()
    {
        var samples = Sing();
        const int Window = Stereo.Rate / 30;
        var powers = samples.Chunk(Window).Select(Power).ToArray();
        var mean = powers.Average();
        var gain = Level * Morae.Average(static mora => Delivery.Of(mora).Level) / MathF.Sqrt(powers.Where(power => power > mean / 4).Average());
        gain = Math.Min(gain, 0.95f / Math.Max(samples.Max(), -samples.Min()));
        return Array.ConvertAll(samples, sample => sample * gain);
    }

    private static float Power(float[] part)
    {
        var sum = 0.0;
        foreach (var sample in part)
            sum += sample * sample;
        return (float)(sum / part.Length);
    }

    public EncodedCue Record()
    {
        var samples = Perform();
        return EncodedCue.Encode(Cue, [samples], samples.Length);
    }
}
