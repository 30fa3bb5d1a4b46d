/*
 * Turns the plan of a Speech into samples. Move and Melody first lay gestures and pitch out on a
 * common grid of steps, and Tone makes one period of the voice. Sing then walks through the
 * samples, reads the grid at i / Step, and sends voice and breath through five resonances in a
 * row, with hiss added after them. Phase and filter memories run on from sample to sample, so the
 * samples must be made in order.
 */
namespace ContentBuilder.Sound;

/// <summary>Sings a planned sentence: a soft tone and air, shaped by the resonances of a mouth that moves.</summary>
internal static class Throat
{
    /// <summary>The mouth is looked at once in this many frames.</summary>
    private const int Step = 48;

    private const int TableSize = 2048;

    /// <summary>One resonance of the mouth.</summary>
    private struct Resonance
    {
        /// <summary>
        /// The last two outputs outlive Tune, so the mouth can change shape without the sound
        /// starting anew.
        /// </summary>
        private float a, b, c, first, second;

        public void Tune(float hertz, float width)
        {
            // A wider resonance dies away faster. Setting a to 1 - b - c makes a steady input come
            // out at the same level, whatever the tuning.
            c = -MathF.Exp(-MathF.Tau * width / Stereo.Rate);
            b = 2 * MathF.Exp(-MathF.PI * width / Stereo.Rate) * MathF.Cos(MathF.Tau * hertz / Stereo.Rate);
            a = 1 - b - c;
        }

        public float Pass(float input)
        {
            var output = a * input + b * first + c * second;
            (second, first) = (first, output);
            return output;
        }
    }

    public static float[] Sing(Speaker speaker, Speech speech)
    {
        var samples = new float[Stereo.At(speech.Length)];
        // The extra step covers the remainder: 100 samples need 100 / 48 + 1 = 3 steps, and the
        // last sample reads step 2.
        var steps = samples.Length / Step + 1;
        var mouth = Move(speech, steps);
        var pitch = Melody(speaker, speech, steps);
        var tone = Tone(speaker.Soft);
        var noise = new Noise((uint)samples.Length);
        var (first, second, third, fourth, fifth) = (default(Resonance), default(Resonance), default(Resonance), default(Resonance), default(Resonance));
        Filter teeth = default;
        var (phase, inside, size) = (0f, 0f, speaker.Size);
        for (var i = 0; i < samples.Length; i++)
        {
            var now = mouth[i / Step];
            if (i % Step == 0)
            {
                first.Tune(now.F1 * size, 110 + 0.06f * now.F1);
                second.Tune(now.F2 * size, 130);
                third.Tune(now.F3 * size, 200);
                fourth.Tune(4150 * size, 260);
                fifth.Tune(5300 * size, 380);
                teeth.Tune(now.HissAt * size, 0.5f);
            }
            phase += pitch[i / Step] / Stereo.Rate;
            // Keeps only the fraction, so index stays below TableSize and index + 1 still lies
            // within the table.
            phase -= (int)phase;
            var place = phase * TableSize;
            var index = (int)place;
            var voice = (tone[index] + (tone[index + 1] - tone[index]) * (place - index)) * now.Voice;
            var air = noise.Next();
            // Air passes while the cords are open, in the same half of each period.
            var breath = air * (now.Breath + now.Voice * speaker.Breath * (phase < 0.5f ? 1 : 0.25f)) * 0.35f;
            // The same air feeds the hiss, which passes only this filter and skips the resonances
            // of the throat.
            teeth.Pass(air);
            var throat = first.Pass(second.Pass(third.Pass(fourth.Pass(fifth.Pass(voice + breath)))));
            // What leaves the lips is brighter than what is behind them.
            samples[i] = 0.2f * throat + 0.8f * (throat - inside) + teeth.Band * now.Hiss;
            inside = throat;
        }
        return samples;
    }

    /// <summary>Lips and tongue take their time: every gesture flows into the next.</summary>
    private static Gesture[] Move(Speech speech, int steps)
    {
        var plan = new Gesture[steps];
        var (at, end) = (0, 0.0);
        foreach (var gesture in speech.Gestures)
        {
            end += gesture.Seconds;
            for (; at < steps && at * Step < end * Stereo.Rate; at++)
                plan[at] = gesture;
        }
        // Rounding and the extra step can leave places at the end; they repeat the last gesture,
        // so the plan needs at least one.
        for (; at < steps; at++)
            plan[at] = speech.Gestures[^1];
        // Averages read plan, never smoothed values. A step is 1 ms, so the voice blends over 7 ms
        // to each side and F2 over 20 ms. HissAt is not blended and jumps with its gesture.
        return [.. plan.Select((gesture, i) => gesture with
        {
            Voice = Around(i, 7, static one => one.Voice),
            Breath = Around(i, 4, static one => one.Breath),
            Hiss = Around(i, 3, static one => one.Hiss),
            F1 = Around(i, 16, static one => one.F1),
            F2 = Around(i, 20, static one => one.F2),
            F3 = Around(i, 20, static one => one.F3),
        })];

        float Around(int place, int reach, Func<Gesture, float> value)
        {
            var (sum, weights) = (0f, 0f);
            for (var i = Math.Max(0, place - reach); i <= Math.Min(steps - 1, place + reach); i++)
            {
                // The weights form a triangle, 1 2 3 4 3 2 1 for a reach of 3. Dividing by the
                // weights really used keeps the level at both ends of the plan.
                var weight = reach + 1 - Math.Abs(i - place);
                sum += weight * value(plan[i]);
                weights += weight;
            }
            return sum / weights;
        }
    }

    /// <summary>The pitch in Hz at each step: bends made round, a slow sinking, and a tremble on what is held.</summary>
    private static float[] Melody(Speaker speaker, Speech speech, int steps)
    {
        var line = new float[steps];
        // Starting both followers on the first bend avoids a glide from 0; without any bend this
        // throws.
        var (bend, way, now) = (0, speech.Melody[0].Semitones, speech.Melody[0].Semitones);
        var held = 0f;
        for (var i = 0; i < steps; i++)
        {
            var time = i * Step / (double)Stereo.Rate;
            // Several bends may fall within one step, so this moves on to the latest one due. A
            // bend to the same pitch does not restart held.
            while (bend + 1 < speech.Melody.Count && speech.Melody[bend + 1].At <= time)
            {
                bend++;
                held = speech.Melody[bend].Semitones == speech.Melody[bend - 1].Semitones ? held : 0;
            }
            held += Step / (float)Stereo.Rate;
            // Two followers in a row round the corners; each closes 4.5% of its gap per step, a
            // time constant of about 22 ms.
            way += 0.045f * (speech.Melody[bend].Semitones - way);
            now += 0.045f * (way - now);
            // The tremble begins once a pitch is held for 0.15 s and is full at 0.4 s; Vibrato
            // counts hundredths of a semitone.
            var tremble = speaker.Vibrato / 100 * Math.Clamp(held * 4 - 0.6f, 0, 1) * MathF.Sin((float)time * MathF.Tau * 5.6f);
            var drift = 0.15f * MathF.Sin((float)time * 7.3f) + 0.1f * MathF.Sin((float)time * 11.9f);
            line[i] = speaker.Pitch * MathF.Pow(2, (now + tremble + drift) / 12);
        }
        return line;
    }

    /// <summary>One period of the vocal cords, without edges.</summary>
    private static float[] Tone(float soft)
    {
        // The extra entry repeats the first, so blending with index + 1 works at the end of the
        // period. A higher soft weakens the upper overtones.
        var table = new float[TableSize + 1];
        for (var n = 1; n <= 36; n++)
            for (var i = 0; i <= TableSize; i++)
                table[i] += MathF.Pow(n, -soft) * MathF.Sin(i * n % TableSize * MathF.Tau / TableSize);
        return table;
    }
}
