using System.Collections.Concurrent;

namespace ContentBuilder.Sound;

/// <summary>Vocal cords: a tone whose periods are never quite the same.</summary>
internal sealed class Cords(Speaker speaker, uint seed)
{
    private const int Size = 2048;

    /// <summary>The part of each period in which air comes through.</summary>
    private const float Open = 0.65f;

    /// <summary>The tone of everybody who has spoken.</summary>
    private static readonly ConcurrentDictionary<(float Pitch, float Soft), float[]> Tones = new();

    private static readonly float[] Sine = [.. Enumerable.Range(0, Size).Select(static i => MathF.Sin(i * MathF.Tau / Size))];

    private readonly float[] tone = Tones.GetOrAdd((speaker.Pitch, speaker.Soft), static manner => Tone(manner.Pitch, manner.Soft));
    private Noise chance = new(seed);
    private float phase, hurry = 1, force = 1;

    public bool AreOpen => phase < Open;

    public float Next(float hertz)
    {
        phase += hertz * hurry / Stereo.Rate;
        if (phase >= 1)
        {
            phase--;
            hurry = 1 + 0.006f * chance.Next();
            force = 1 + 0.04f * chance.Next();
        }
        var place = phase * Size;
        var index = (int)place;
        return force * (tone[index] + (tone[index + 1] - tone[index]) * (place - index));
    }

    /// <summary>One period: the cords part slowly and meet at once. Overtones that nobody hears are left out.</summary>
    private static float[] Tone(float pitch, float soft)
    {
        var tone = new float[Size + 1];
        for (var n = 1; n <= 16000 / pitch; n++)
        {
            var (sine, cosine) = (0f, 0f);
            for (var i = 0; i < Open * Size; i++)
            {
                var way = i / (Open * Size);
                var flow = way * (2 - 3 * way);
                sine += flow * Sine[i * n % Size];
                cosine += flow * Sine[(i * n + Size / 4) % Size];
            }
            var gain = MathF.Pow(n, 1.08f - soft) / Size;
            for (var i = 0; i <= Size; i++)
                tone[i] += gain * (sine * Sine[i * n % Size] + cosine * Sine[(i * n + Size / 4) % Size]);
        }
        return tone;
    }
}
