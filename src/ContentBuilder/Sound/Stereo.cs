/*
 * Holds a stereo sound in two arrays of equal length and mixes, scales and trims it in place,
 * except that Trimmed returns a new sound. Callers turn seconds into frames with At, then add
 * sounds at that place.
 */
using System.Numerics;

namespace ContentBuilder.Sound;

/// <summary>Two channels of sound at 48 kHz.</summary>
internal sealed class Stereo(int frames)
{
    public const int Rate = 48000;

    public float[] Left { get; } = new float[frames];
    public float[] Right { get; } = new float[frames];

    public int Frames => Left.Length;

    public static int At(double seconds) => (int)Math.Round(seconds * Rate);

    /// <summary>
    /// A start outside 0 to Frames makes AsSpan throw; whatever runs past the end is cut off.
    /// </summary>
    public void Add(Stereo other, float gain, float pan = 0, int at = 0)
    {
        // The quieter side loses, the other keeps: nothing in the middle changes its level.
        var count = Math.Min(other.Frames, Frames - at);
        Add(Left.AsSpan(at, count), other.Left, gain * Math.Min(1, 1 - pan));
        Add(Right.AsSpan(at, count), other.Right, gain * Math.Min(1, 1 + pan));
    }

    public static void Add(Span<float> to, ReadOnlySpan<float> from, float gain)
    {
        var i = 0;
        // Whole vectors go first and the loop below takes the rest. The length of to decides, so
        // from must be at least as long.
        for (var step = Vector<float>.Count; i <= to.Length - step; i += step)
            (new Vector<float>(to[i..]) + new Vector<float>(from[i..]) * gain).CopyTo(to[i..]);
        for (; i < to.Length; i++)
            to[i] += from[i] * gain;
    }

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    public void Scale(float gain)
    {
        for (var i = 0; i < Frames; i++)
        {
            Left[i] *= gain;
            Right[i] *= gain;
        }
    }

    /// <summary>Without the silence at its end, which it fades into.</summary>
    public Stereo Trimmed(int atLeast)
    {
        var end = Frames;
        while (end > Math.Max(1, atLeast) && Math.Max(Math.Abs(Left[end - 1]), Math.Abs(Right[end - 1])) < 0.0005f)
            end--;
        var sound = new Stereo(end);
        sound.Add(this, 1);
        // The fade is 960 frames, or half of a shorter sound, and brings the very last frame to 0.
        var fade = Math.Min(end / 2, At(0.02));
        for (var i = 0; i < fade; i++)
        {
            sound.Left[end - 1 - i] *= i / (float)fade;
            sound.Right[end - 1 - i] *= i / (float)fade;
        }
        return sound;
    }
}
