using NVorbis;

namespace Engine;

/// <summary>
/// The samples of one cue, decoded from the front as far as somebody asked. One thread decodes at a time; others may read
/// what <see cref="Has"/> promises them.
/// </summary>
internal sealed class Waveform(Cue cue)
{
    private const float Scale = 1f / short.MaxValue;

    private readonly Lock decodingNow = new();
    private short[] samples = [];
    private int channels;
    private VorbisReader? reader;
    private float[]? decoding;
    private volatile int decoded;
    private volatile string? problem;
    private int given;

    public int Frames => cue.Frames;

    /// <summary>Why the rest will never come, if something is wrong with the file.</summary>
    public string? Problem => problem;

    /// <summary>Whether everything before this frame can be read.</summary>
    public bool Has(int frame) => decoded >= Math.Min(frame, Frames);

    /// <summary>Decodes all of it on a worker thread.</summary>
    public void DecodeBeside()
    {
        if (Interlocked.Exchange(ref given, 1) == 0)
            Task.Run(() => Decode(Frames));
    }

    /// <summary>Decodes at least what lies before this frame.</summary>
    public void Decode(int frame)
    {
        if (Has(frame) || problem is not null)
            return;
        lock (decodingNow)
        {
            try
            {
                while (!Has(frame) && problem is null)
                    DecodeMore();
            }
            catch (Exception e)
            {
                problem = $"{cue} in {cue.File}: {e.Message}";
            }
            if (decoded == Frames || problem is not null)
                (reader, decoding) = (null, null);
        }
    }

    private void DecodeMore()
    {
        if (reader is null)
        {
            reader = new VorbisReader(new MemoryStream(Read()));
            if (reader.SampleRate != Mixer.Rate || reader.Channels is not (1 or 2))
                throw new InvalidDataException($"{reader.Channels} channels at {reader.SampleRate} Hz");
            decoding = new float[8192];
            samples = GC.AllocateUninitializedArray<short>(Frames * reader.Channels);
            channels = reader.Channels;
        }
        var place = decoded * channels;
        var count = reader.ReadSamples(decoding!, 0, Math.Min(decoding!.Length, samples.Length - place));
        if (count <= 0)
            throw new InvalidDataException($"ends after {decoded} of {Frames} frames");
        for (var i = 0; i < count; i++)
            samples[place + i] = (short)MathF.Round(Math.Clamp(decoding[i], -1, 1) * short.MaxValue);
        decoded += count / channels;
    }

    private byte[] Read()
    {
        using var file = File.OpenHandle(cue.File);
        var bytes = new byte[cue.Size];
        for (var done = 0; done < bytes.Length;)
        {
            var count = RandomAccess.Read(file, bytes.AsSpan(done), cue.Offset + done);
            if (count == 0)
                throw new EndOfStreamException("the file is cut short");
            done += count;
        }
        return bytes;
    }

    /// <summary>Adds the sound to a stereo block, with a gain that moves by <paramref name="slope"/> each frame.</summary>
    /// <param name="step">Frames of the sound for each frame of the block: 1 unless it is pitched.</param>
    public void AddTo(Span<float> block, double position, double step, float gain, float slope)
    {
        gain *= Scale;
        slope *= Scale;
        if (step == 1 && position == Math.Floor(position))
            AddStraight(block, (int)position, gain, slope);
        else
            AddPitched(block, position, step, gain, slope);
    }

    private void AddStraight(Span<float> block, int position, float gain, float slope)
    {
        var count = Math.Min(block.Length / 2, Frames - position);
        if (count <= 0)
            return;
        var source = samples.AsSpan(position * channels, count * channels);
        block = block[..(count * 2)];
        if (channels == 1)
            for (var i = 0; i < source.Length; i++, gain += slope)
            {
                var sample = source[i] * gain;
                block[i * 2] += sample;
                block[i * 2 + 1] += sample;
            }
        else
            for (var i = 0; i + 1 < source.Length; i += 2, gain += slope)
            {
                block[i] += source[i] * gain;
                block[i + 1] += source[i + 1] * gain;
            }
    }

    private void AddPitched(Span<float> block, double position, double step, float gain, float slope)
    {
        Span<short> near = stackalloc short[8];
        for (var i = 0; i < block.Length && position < Frames; i += 2, position += step, gain += slope)
        {
            var frame = (int)position;
            var part = (float)(position - frame);
            var first = (frame - 1) * channels;
            ReadOnlySpan<short> four = near;
            if (first >= 0 && first + 4 * channels <= samples.Length)
                four = samples.AsSpan(first, 4 * channels);
            else
                for (var k = 0; k < 4 * channels; k++)
                    near[k] = (uint)(first + k) < (uint)samples.Length ? samples[first + k] : (short)0;
            // The smooth curve through four neighbours, read between the middle two.
            float square = part * part, cube = square * part;
            var a = (square - 0.5f * (part + cube)) * gain;
            var b = (1 - 2.5f * square + 1.5f * cube) * gain;
            var c = (0.5f * part + 2 * square - 1.5f * cube) * gain;
            var d = 0.5f * (cube - square) * gain;
            if (channels == 1)
            {
                var sample = four[0] * a + four[1] * b + four[2] * c + four[3] * d;
                block[i] += sample;
                block[i + 1] += sample;
            }
            else
            {
                block[i] += four[0] * a + four[2] * b + four[4] * c + four[6] * d;
                block[i + 1] += four[1] * a + four[3] * b + four[5] * c + four[7] * d;
            }
        }
    }
}
