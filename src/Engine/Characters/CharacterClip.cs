namespace Engine;

/// <summary>The value of one parameter over time: keys in order, with an eased way from each to the next.</summary>
internal readonly record struct CharacterTrack(CharacterParameter Parameter, float[] Times, float[] Values)
{
    public float At(float time)
    {
        var next = 0;
        while (next < Times.Length && Times[next] <= time)
            next++;
        if (next == 0)
            return Values[0];
        if (next == Times.Length)
            return Values[^1];
        return Values[next - 1] + (Values[next] - Values[next - 1]) * Ease((time - Times[next - 1]) / (Times[next] - Times[next - 1]));
    }

    /// <summary>From 0 to 1, slowly at both ends.</summary>
    public static float Ease(float t) => t * t * (3 - 2 * t);
}

/// <summary>A movement of a layered character: some of its parameters over time.</summary>
public sealed class CharacterClip
{
    internal CharacterClip(string name, float length, bool isLoop, CharacterTrack[] tracks) =>
        (Name, Length, IsLoop, Tracks) = (name, length, isLoop, tracks);

    public string Name { get; }
    public float Length { get; }
    public bool IsLoop { get; }
    internal CharacterTrack[] Tracks { get; }

    /// <summary>Writes the parameters of this clip at a time, and leaves all others alone.</summary>
    public void Sample(float time, Span<float> parameters)
    {
        time = IsLoop && Length > 0 ? time % Length : Math.Min(time, Length);
        foreach (var track in Tracks)
            parameters[(int)track.Parameter] = track.At(time);
    }
}

/// <summary>The numbers of a motion and an expression that go together under one name.</summary>
public sealed record CharacterMood(string Name, int Motion, int Expression);

/// <summary>A body motion: for each facing the way into it and the loop that follows. A facing may be missing.</summary>
public sealed record CharacterMotion(
    string Name, CharacterClip? Center, CharacterClip? CenterLoop, CharacterClip? Left, CharacterClip? LeftLoop,
    CharacterClip? Right, CharacterClip? RightLoop);
