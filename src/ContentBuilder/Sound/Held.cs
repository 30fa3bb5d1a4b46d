using System.Collections.Concurrent;

namespace ContentBuilder.Sound;

/// <summary>Everything that sounds as long as it is held: winds, strings, brass, organs, pads.</summary>
internal sealed class Held : Instrument
{
    private const int TableSize = 2048;

    private readonly ConcurrentDictionary<int, float[]> tables = new();

    /// <summary>The strength of each harmonic; or leave it out and say how fast they fall: 1 is a saw.</summary>
    public float[] Harmonics { get; set; } = [];
    public float Slope { get; set; } = 1;

    /// <summary>How much of the even harmonics is left: 0 is a clarinet.</summary>
    public float Even { get; set; } = 1;

    /// <summary>How many play together, and how far they are apart in cents.</summary>
    public float Voices { get; set; } = 1;
    public float Detune { get; set; } = 8;

    public float Decay { get; set; } = 0.3f;
    public float Sustain { get; set; } = 0.8f;

    /// <summary>Where the filter closes in Hz, by how many octaves it opens further at the attack, and how much it rings.</summary>
    public float Cutoff { get; set; } = 6000;
    public float Sweep { get; set; }
    public float Resonance { get; set; }

    public float Vibrato { get; set; }
    public float VibratoRate { get; set; } = 5.4f;
    public float VibratoDelay { get; set; } = 0.3f;

    /// <summary>Cents that a note starts too low.</summary>
    public float Scoop { get; set; }

    /// <summary>Noise around the pitch; with <see cref="Tone"/> 0 nothing but wind.</summary>
    public float Breath { get; set; }
    public float BreathWidth { get; set; } = 1;
    public float Tone { get; set; } = 1;

    public override Stereo Play(Note note)
    {
        var sound = new Stereo(Stereo.At(note.Length + Release * 1.5));
        var pitch = PitchOverTime(note, sound.Frames);
        if (Tone > 0)
            for (var voice = 0; voice < (int)Voices; voice++)
                AddVoice(sound, pitch, voice);
        if (Breath > 0)
            AddBreath(sound, pitch);
        Shape(sound, note);
        return sound;
    }

    private static float[] Flat(int frames, float value)
    {
        var line = new float[frames];
        Array.Fill(line, value);
        return line;
    }

    /// <summary>The frequency in each frame, with glide, scoop and vibrato.</summary>
    private float[] PitchOverTime(Note note, int frames)
    {
        if (Vibrato == 0 && Scoop == 0 && note.Pitch == note.End)
            return Flat(frames, note.Pitch.Hertz);
        var line = new float[frames];
        for (var i = 0; i < frames; i++)
        {
            var time = i / (float)Stereo.Rate;
            var way = Math.Min(1, time / (float)note.Length);
            var depth = Vibrato * Math.Clamp((time - VibratoDelay) * 3, 0, 1);
            var cents = depth * MathF.Sin(time * MathF.Tau * VibratoRate) - Scoop * MathF.Exp(-time / 0.03f);
            line[i] = new Pitch(note.Pitch.Semitones + (note.End.Semitones - note.Pitch.Semitones) * way + cents / 100).Hertz;
        }
        return line;
    }

    private void AddVoice(Stereo sound, float[] pitch, int voice)
    {
        var place = Voices <= 1 ? 0 : voice / (Voices - 1) * 2 - 1;
        var detune = MathF.Pow(2, place * Detune / 1200);
        var table = tables.GetOrAdd((int)Math.Clamp(15000 / (pitch.Max() * detune), 1, 64), MakeTable);
        float left = Tone * (1 - 0.7f * place) / MathF.Sqrt(Voices), right = Tone * (1 + 0.7f * place) / MathF.Sqrt(Voices);
        var phase = voice * 0.37f % 1 * TableSize;
        for (var i = 0; i < sound.Frames; i++)
        {
            var index = (int)phase;
            var sample = table[index] + (table[index + 1] - table[index]) * (phase - index);
            sound.Left[i] += sample * left;
            sound.Right[i] += sample * right;
            phase += pitch[i] * detune * (TableSize / (float)Stereo.Rate);
            if (phase >= TableSize)
                phase -= TableSize;
        }
    }

    /// <summary>One period with so many harmonics, and its first sample again.</summary>
    private float[] MakeTable(int harmonics)
    {
        var table = new float[TableSize + 1];
        for (var n = 1; n <= (Harmonics.Length > 0 ? Math.Min(harmonics, Harmonics.Length) : harmonics); n++)
        {
            var level = Harmonics.Length > 0 ? Harmonics[n - 1] : MathF.Pow(n, -Slope) * (n % 2 == 0 ? Even : 1);
            for (var i = 0; i <= TableSize; i++)
                table[i] += level * MathF.Sin(i * n % TableSize * MathF.Tau / TableSize);
        }
        var power = MathF.Sqrt(table.Average(static sample => sample * sample));
        return Array.ConvertAll(table, sample => sample / power * 0.3f);
    }

    private void AddBreath(Stereo sound, float[] pitch)
    {
        var noise = new Noise((uint)sound.Frames);
        Filter left = default, right = default;
        for (var i = 0; i < sound.Frames; i++)
        {
            if (i % 32 == 0)
            {
                left.Tune(pitch[i], BreathWidth);
                right.Tune(pitch[i], BreathWidth);
            }
            left.Pass(noise.Next());
            right.Pass(noise.Next());
            sound.Left[i] += left.Band * Breath;
            sound.Right[i] += right.Band * Breath;
        }
    }

    /// <summary>Volume and brightness over the time of the note.</summary>
    private void Shape(Stereo sound, Note note)
    {
        const int Step = 32;
        Filter left = default, right = default;
        var gain = Gain(note);
        var open = Cutoff * (0.5f + 0.5f * note.Force) * MathF.Pow(note.Pitch.Hertz / 261.6f, 0.3f);
        var level = 0f;
        for (var start = 0; start < sound.Frames; start += Step)
        {
            var fall = MathF.Exp(-Math.Max(0, start / (float)Stereo.Rate - Attack) * 3 / Decay);
            var cutoff = open * MathF.Pow(2, Sweep * fall);
            left.Tune(cutoff, 1.4f - Resonance);
            right.Tune(cutoff, 1.4f - Resonance);
            var slope = (gain * Envelope(start + Step, note) * (Sustain + (1 - Sustain) * fall) - level) / Step;
            for (var i = start; i < Math.Min(start + Step, sound.Frames); i++, level += slope)
            {
                left.Pass(sound.Left[i]);
                right.Pass(sound.Right[i]);
                sound.Left[i] = left.Low * level;
                sound.Right[i] = right.Low * level;
            }
        }
    }
}
