namespace Engine;

/// <summary>
/// Messages that a server sends to this device. A desktop has no service for them: no token comes by itself, and what the game
/// tells about the player goes to the log.
/// </summary>
public sealed class Push
{
    /// <summary>Where the service reaches this device; empty until it says so.</summary>
    public string Token { get; set; } = "";

    public void Start(string application, string environment) => Run.Log.Info($"Push starts for '{application}' ({environment})");
    public void Tag(string name, string value) => Run.Log.Info($"Push tag {name}={value}");
    public void Event(string name, string value) => Run.Log.Info($"Push event {name} {value}".TrimEnd());
}
