namespace BRIO.Movie;

/// <summary>Something that a movie says while it plays, at a time in units of which <see cref="tunit"/> make a second.</summary>
public readonly record struct MoviePlayerEvent(string? cueName, ulong time, ulong tunit, int type, string? paramString, uint cntCallback)
{
    internal MoviePlayerEvent(CuePoint point) : this(TextOf(point.Name), point.Time, point.Unit, point.Type, TextOf(point.Parameter), (uint)point.Count) { }

    private static string? TextOf(string text) => text.Length > 0 ? text : null;
}

/// <summary>The movies of a screen's player, and the way to show them.</summary>
public sealed class CriMovieForUIParam
{
    private Action<MoviePlayerEvent>? cueEventPoint;
    private Action<string>? playEndEvent;

    public CriMovieForUIParam() { }

    public CriMovieForUIParam(IEnumerable<string> usmFileNames, TextureImage drawTarget, float volume, bool loop, bool autoPlay)
    {
        UsmFileNames = [.. usmFileNames];
        (DrawTarget, Volume, Loop, AutoPlay) = (drawTarget, volume, loop, autoPlay);
    }

    /// <summary>Names from the catalogue, in the order of playing.</summary>
    [Authored] public List<string> UsmFileNames { get; set; } = [];

    [Authored] public TextureImage? DrawTarget { get; set; }
    [Authored] public bool Loop { get; set; }

    /// <summary>Plays as soon as it can, without being asked.</summary>
    [Authored] public bool AutoPlay { get; set; }

    /// <summary>From 0 to 1.</summary>
    [Authored] public float Volume { get; set; } = 1;

    public bool IsEmpty => UsmFileNames.Count == 0;

    public void AddCueEventPoint(Action<MoviePlayerEvent>? action) => cueEventPoint += action;
    public void ClearCueEventPoint() => cueEventPoint = null;

    /// <param name="action">Gets the name of the last movie.</param>
    public void AddPlayEndEvent(Action<string>? action) => playEndEvent += action;
    public void ClearPlayEndEvent() => playEndEvent = null;

    internal void Pass(CuePoint point) => cueEventPoint?.Invoke(new MoviePlayerEvent(point));
    internal void End() => playEndEvent?.Invoke(UsmFileNames[^1]);
}
