using Engine;

namespace ContentBuilder.Sound;

/// <summary>Records a song: every part plays its notes, and all of them are mixed in one room.</summary>
internal static class Studio
{
    /// <summary>How long the end may ring.</summary>
    private const double Tail = 3;

    /// <summary>Ten decibels below the voices that speak over it.</summary>
    private static readonly float Level = Decibels(-26);

    public static float Decibels(float level) => MathF.Pow(10, level / 20);

    public static List<EncodedCue> Record(Song song)
    {
        var turn = Stereo.At(song.Bars * song.Bar);
        var mix = Mix(song, turn + Stereo.At(Tail));
        Master(mix, song.Yields);
        var recorded = EncodedCue.Encode("", [mix.Left, mix.Right], turn);
        return [.. song.Cues.Select(name => recorded with { Name = name })];
    }

    public static Stereo Mix(Song song, int frames)
    {
        var arrangement = new Arrangement(song);
        var mix = new Stereo(frames);
        var room = new Stereo(frames);
        var sound = new Stereo(frames);
        foreach (var part in song.Parts)
        {
            sound.Clear();
            Perform(sound, part.Instrument, arrangement.Notes(part));
            if (part.Chorus > 0)
                AddChorus(sound, part.Chorus);
            if (part.Echo > 0)
                AddEcho(sound, part.Echo, Stereo.At(song.Bar / song.Beats * 0.75));
            var level = Decibels(part.Level) / Loudness.Of(sound);
            mix.Add(sound, level, part.Pan);
            room.Add(sound, level * part.Room, part.Pan * 0.5f);
        }
        Room.Add(mix, room, song.Room);
        return mix;
    }

    private static void Perform(Stereo sound, Instrument instrument, List<Note> notes)
    {
        var known = new Dictionary<Note, Stereo>();
        var left = notes.CountBy(static note => note with { Start = 0 }).ToDictionary();
        foreach (var note in notes)
        {
            var plain = note with { Start = 0 };
            if (!known.TryGetValue(plain, out var played))
                known[plain] = played = instrument.Play(plain);
            sound.Add(played, 1, at: Stereo.At(note.Start));
            if (--left[plain] == 0)
                known.Remove(plain);
        }
    }

    /// <summary>A second player, never quite in time and in tune.</summary>
    private static void AddChorus(Stereo sound, float amount)
    {
        Sway(sound.Left, amount, 0);
        Sway(sound.Right, amount, 0.25f);

        static void Sway(float[] samples, float amount, float turn)
        {
            // From the end: each sample needs earlier ones as they were.
            for (var i = samples.Length - 1; i >= 0; i--)
            {
                var delay = 0.012f + 0.0035f * MathF.Sin((i / (float)Stereo.Rate * 0.7f + turn) * MathF.Tau);
                var place = i - delay * Stereo.Rate;
                if (place < 1)
                    continue;
                var index = (int)place;
                samples[i] = samples[i] * (1 - 0.4f * amount) + amount * 0.7f * (samples[index] + (samples[index + 1] - samples[index]) * (place - index));
            }
        }
    }

    /// <summary>Echoes that change sides and grow duller.</summary>
    private static void AddEcho(Stereo sound, float amount, int delay)
    {
        // The sound of one echo ago
        float[] left = new float[delay], right = new float[delay];
        var dry = new Stereo(delay);
        float dullLeft = 0, dullRight = 0;
        for (var i = 0; i < sound.Frames; i++)
        {
            var at = i % delay;
            dullLeft += 0.35f * (right[at] * 0.5f + dry.Left[at] * 0.5f + dry.Right[at] * 0.5f - dullLeft);
            dullRight += 0.35f * (left[at] * 0.9f - dullRight);
            (left[at], right[at], dry.Left[at], dry.Right[at]) = (dullLeft, dullRight, sound.Left[i], sound.Right[i]);
            sound.Left[i] += dullLeft * amount;
            sound.Right[i] += dullRight * amount;
        }
    }

    /// <summary>Takes out what only moves the speaker, brings every song to the same loudness, gives way to those who speak, and lets the end fade.</summary>
    private static void Master(Stereo mix, float yields)
    {
        Filter left = default, right = default;
        left.Tune(32, 1.4f);
        right.Tune(32, 1.4f);
        for (var i = 0; i < mix.Frames; i++)
        {
            left.Pass(mix.Left[i]);
            right.Pass(mix.Right[i]);
            (mix.Left[i], mix.Right[i]) = (left.High, right.High);
        }
        mix.Scale(Level / Loudness.Of(mix));
        GiveWay(mix, yields);
        Limit(mix);
        var fade = Stereo.At(1);
        for (var i = 0; i < fade; i++)
        {
            var gain = i / (float)fade;
            mix.Left[^(i + 1)] *= gain;
            mix.Right[^(i + 1)] *= gain;
        }
    }

    /// <summary>Lowers the range in which words are told apart, most at 1.1 kHz, and everything by a third of that.</summary>
    private static void GiveWay(Stereo mix, float decibels)
    {
        Filter left = default, right = default;
        left.Tune(1100, 2);
        right.Tune(1100, 2);
        var lost = 1 - Decibels(-decibels);
        for (var i = 0; i < mix.Frames; i++)
        {
            left.Pass(mix.Left[i]);
            right.Pass(mix.Right[i]);
            mix.Left[i] -= lost * left.Band;
            mix.Right[i] -= lost * right.Band;
        }
        mix.Scale(Decibels(-decibels / 3));
    }

    private static void Limit(Stereo mix)
    {
        var limiter = new Limiter();
        for (var start = 0; start < mix.Frames + Mixer.Block; start += Mixer.Block)
        {
            var block = new float[Mixer.Block * 2];
            for (var i = 0; i < Mixer.Block && start + i < mix.Frames; i++)
                (block[i * 2], block[i * 2 + 1]) = (mix.Left[start + i], mix.Right[start + i]);
            // The block that comes back is the block before.
            limiter.Pass(ref block);
            for (var i = 0; i < Mixer.Block; i++)
                if (start - Mixer.Block + i is >= 0 and var at && at < mix.Frames)
                    (mix.Left[at], mix.Right[at]) = (block[i * 2], block[i * 2 + 1]);
        }
    }
}
