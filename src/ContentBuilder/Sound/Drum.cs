namespace ContentBuilder.Sound;

/// <summary>Drums, shakers and cymbals: a falling tone and a burst of noise.</summary>
internal sealed class Drum : Instrument
{
    /// <summary>The skin: where its tone starts and ends in Hz, how fast it falls, how long it sounds.</summary>
    public float Tone { get; set; } = 1;
    public float High { get; set; } = 200;
    public float Low { get; set; } = 100;
    public float Fall { get; set; } = 0.03f;
    public float Decay { get; set; } = 0.2f;

    /// <summary>The snares, beads or metal: the band of their noise in Hz and how long it sounds.</summary>
    public float Noise { get; set; }
    public float From { get; set; } = 2000;
    public float To { get; set; } = 9000;
    public float NoiseDecay { get; set; } = 0.1f;

    /// <summary>Many hands clap a little apart.</summary>
    public float Hands { get; set; } = 1;

    public override Stereo Play(Note note)
    {
        var sound = new Stereo(Stereo.At(Math.Max(Tone > 0 ? Decay : 0, NoiseDecay) + 0.05 + Attack));
        Play(sound.Left, Gain(note), seed: 77);
        Play(sound.Right, Gain(note), seed: 154);
        return sound;
    }

    private void Play(float[] output, float gain, uint seed)
    {
        var noise = new Noise(seed);
        Filter low = default, high = default;
        low.Tune(From, 1.3f);
        high.Tune(To, 1.3f);
        var phase = 0f;
        for (var i = 0; i < output.Length; i++)
        {
            var time = i / (float)Stereo.Rate;
            phase += (Low + (High - Low) * MathF.Exp(-time / Fall)) / Stereo.Rate;
            var tone = Tone * MathF.Sin(phase % 1 * MathF.Tau) * MathF.Exp(-6.9f * time / Decay);
            low.Pass(noise.Next());
            high.Pass(low.High);
            // Each hand but the last claps short.
            var hand = Math.Min((int)(time / 0.011f), (int)Hands - 1);
            var since = time - hand * 0.011f;
            var burst = MathF.Exp(-6.9f * since / (hand < (int)Hands - 1 ? 0.02f : NoiseDecay));
            output[i] = (tone + Noise * high.Low * burst) * gain * Math.Min(1, time / Attack) * Math.Min(1, (output.Length - i) / 480f);
        }
    }
}
