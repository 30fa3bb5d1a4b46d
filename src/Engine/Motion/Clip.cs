namespace Engine;

/// <summary>
/// How things below an animator move: numbers along curves, switches, and method calls on the way. It knows no time of its
/// own; whoever plays it says where it stands.
/// </summary>
public sealed class Clip : Asset
{
    // A clip in which nothing takes time still lasts one frame.
    private const float Shortest = 1 / 30f;

    internal Clip(float length, IReadOnlyList<Track> tracks, IReadOnlyList<TimedCall> calls) =>
        (Length, Tracks, Calls) = (MathF.Max(length, Shortest), tracks, [.. calls.OrderBy(static call => call.Time)]);

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>Starts again at its end, for ever.</summary>
    public bool Loop { get; init; }

    internal IReadOnlyList<Track> Tracks { get; }
    internal IReadOnlyList<TimedCall> Calls { get; }

    /// <summary>A method of a component beside the animator, or of an object below it.</summary>
    internal sealed record TimedCall(Markup Origin, float Time, string Path, string Method, string? Argument);
}
