namespace Engine;

public enum LocationState { Stopped, Initializing, Running, Failed }

/// <summary>A place on earth in degrees, and how many metres it may be off.</summary>
public readonly record struct LocationFix(float Latitude, float Longitude, float HorizontalAccuracy, float VerticalAccuracy);

/// <summary>Where the player is: a desktop does not know, so it is told.</summary>
public sealed class Location
{
    private const int FramesToStart = 3;

    private long? start;

    /// <summary>The place that is reported, to begin with one in the middle of Tokyo.</summary>
    public LocationFix Here { get; set; } = new(35.68124f, 139.76713f, 10, 10);

    /// <summary>Whether the player lets the game know.</summary>
    public bool IsEnabled { get; set; } = true;

    public LocationState State => start is null ? LocationState.Stopped
        : !IsEnabled ? LocationState.Failed
        : Run.Clock.Frame < start + FramesToStart ? LocationState.Initializing : LocationState.Running;

    public void Start() => start ??= Run.Clock.Frame;
    public void Stop() => start = null;
}
