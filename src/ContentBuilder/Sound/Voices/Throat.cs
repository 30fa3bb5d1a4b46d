using System.Numerics;

namespace ContentBuilder.Sound;

/// <summary>Sings a planned sentence: a soft tone and air, shaped by the resonances of a mouth that moves.</summary>
internal static class Throat
{
    /// <summary>The mouth is looked at once in this many frames.</summary>
    private const int Step = 48;

    public static float[] Sing(Speaker speaker, Speech speech)
    {
        var samples = new float[Stereo.At(speech.Length)];
        var steps = samples.Length / Step + 1;
        var gestures = Move(speech, steps);
        var pitch = Melody(speaker, speech, steps);
        var cords = new Cords(speaker, (uint)steps);
        var noise = new Noise((uint)samples.Length);
        var (head, mouth, nose) = (Head(speaker.Size * speaker.Ring), new Tube(3), new Tube(4));
        Filter teeth = default, lips = default, flesh = default, room = default;
        flesh.Tune(500, 1.4f);
        room.Tune(8000, 1);
        // How loud she is, how far her mouth is shut, and how much comes through the nose. What changes in steps clicks.
        Vector3 flow = default, change = default;
        var (lull, hiss) = (0f, 0f);
        for (var i = 0; i < samples.Length; i++)
        {
            var (air, shape) = gestures[i / Step];
            if (i % Step == 0)
            {
                var size = speaker.Size;
                // Open cords damp the first resonance.
                mouth.Tune(0, shape.F1 * size * speaker.Open, 110 + 0.06f * shape.F1 + 300 * air.Breath);
                mouth.Tune(1, shape.F2 * size, 130);
                mouth.Tune(2, shape.F3 * size, 200);
                nose.Tune(0, 320 * size, 80);
                nose.Tune(1, air.NoseAt * size, 300);
                nose.Tune(2, 2100 * size, 300);
                nose.Tune(3, 2900 * size, 400);
                // A k is dull before a or o, and broad before i or e.
                (var place, var width, hiss) = air.HissAt > 0 ? (air.HissAt, 0.5f, air.Hiss)
                    : shape.F2 < 2000 ? (shape.F2, 0.3f, air.Hiss)
                    : (shape.F2, 1.5f, 0.45f * air.Hiss);
                teeth.Tune(place * size, width);
                lips.Tune(place * size, width);
                // The higher she speaks, the louder.
                change = (new Vector3(air.Voice * pitch[i / Step] / speaker.Pitch, air.Shut, air.Nose) - flow) / Step;
            }
            flow += change;
            var voice = cords.Next(pitch[i / Step]) * flow.X;
            var wind = noise.Next();
            lull += 0.15f * (wind - lull);
            var breath = 0.4f * (wind - lull) * (air.Breath + air.Voice * speaker.Breath * (cords.AreOpen ? 1 : 0.25f));
            if (hiss > 0)
            {
                // Passed once, every hiss would sound like every other; passed twice and nothing beside it, an s like a sh.
                teeth.Pass(wind);
                lips.Pass(teeth.Band);
            }
            room.Pass(noise.Next());
            var source = head.Pass(voice + breath);
            var sound = mouth.Pass(source);
            flesh.Pass(sound);
            // Dead silence between the words would sound like a machine.
            var (dull, nasal) = (flow.Y * (flesh.Low - sound), flow.Z * (nose.Pass(source) - sound));
            samples[i] = sound + dull + nasal + hiss * (0.7f * lips.Band + 0.3f * teeth.Band) + 0.005f * room.Low;
        }
        return samples;
    }

    /// <summary>The resonances that no tongue moves.</summary>
    private static Tube Head(float size)
    {
        var head = new Tube(8);
        head.Tune(0, 4150 * size, 260);
        for (var i = 1; i < 8; i++)
            head.Tune(i, (4100 + 1200 * i) * size, 300 + 100 * i);
        return head;
    }

    /// <summary>Lips and tongue take their time: every gesture flows into the next.</summary>
    private static Gesture[] Move(Speech speech, int steps)
    {
        var plan = new Gesture[steps];
        var (at, end) = (0, 0.0);
        foreach (var gesture in speech.Gestures)
        {
            end += gesture.Air.Seconds;
            for (; at < steps && at * Step < end * Stereo.Rate; at++)
                plan[at] = gesture;
        }
        for (; at < steps; at++)
            plan[at] = speech.Gestures[^1];
        var (voice, breath, hiss) = (Smooth(7, static one => one.Air.Voice), Smooth(4, static one => one.Air.Breath), Smooth(3, static one => one.Air.Hiss));
        var (shut, nose) = (Smooth(3, static one => one.Air.Shut), Smooth(4, static one => one.Air.Nose));
        var (first, second, third) = (Smooth(24, static one => one.Shape.F1), Smooth(24, static one => one.Shape.F2), Smooth(20, static one => one.Shape.F3));
        return [.. plan.Select((gesture, i) =>
        {
            var air = gesture.Air with { Voice = voice[i], Breath = breath[i], Hiss = hiss[i], Shut = shut[i], Nose = nose[i] };
            return new Gesture(air, new Shape(first[i], second[i], third[i]));
        })];

        // Each step takes from those around it, most from the nearest.
        float[] Smooth(int reach, Func<Gesture, float> value)
        {
            var line = Array.ConvertAll(plan, value.Invoke);
            float[] sums = new float[steps], weights = new float[steps], ones = new float[steps];
            Array.Fill(ones, 1);
            for (var way = -reach; way <= reach; way++)
            {
                var (left, right, weight) = (Math.Max(0, -way), Math.Max(0, way), reach + 1 - Math.Abs(way));
                var (to, from) = (left..(steps - right), right..(steps - left));
                Stereo.Add(sums.AsSpan(to), line.AsSpan(from), weight);
                Stereo.Add(weights.AsSpan(to), ones.AsSpan(from), weight);
            }
            return [.. sums.Zip(weights, static (sum, weight) => sum / weight)];
        }
    }

    /// <summary>The pitch in Hz at each step: bends made round, a voice that is never quite still, and a tremble on what is held.</summary>
    private static float[] Melody(Speaker speaker, Speech speech, int steps)
    {
        var line = new float[steps];
        var (bend, way, now) = (0, speech.Melody[0].Semitones, speech.Melody[0].Semitones);
        var held = 0f;
        for (var i = 0; i < steps; i++)
        {
            var time = i * Step / (double)Stereo.Rate;
            while (bend + 1 < speech.Melody.Count && speech.Melody[bend + 1].At <= time)
            {
                bend++;
                held = speech.Melody[bend].Semitones == speech.Melody[bend - 1].Semitones ? held : 0;
            }
            held += Step / (float)Stereo.Rate;
            way += 0.025f * (speech.Melody[bend].Semitones - way);
            now += 0.025f * (way - now);
            var tremble = speaker.Vibrato / 100 * Math.Clamp(held * 4 - 0.6f, 0, 1) * MathF.Sin((float)time * MathF.Tau * 5.6f);
            var drift = 0.26f * MathF.Sin((float)time * 7.3f) + 0.2f * MathF.Sin((float)time * 11.9f) + 0.26f * MathF.Sin((float)time * 23.7f);
            // However excited she is, she stays in her voice.
            var sung = 13 * MathF.Tanh(now / 13);
            line[i] = speaker.Pitch * MathF.Pow(2, (sung + tremble + drift) / 12);
        }
        return line;
    }
}
