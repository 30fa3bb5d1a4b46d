namespace Engine;

/// <summary>Events that the game counts and reports about itself. Nothing leaves the machine: it goes to the log.</summary>
public sealed class Statistics
{
    public string UserId { get; set; } = "";

    public void Event(string name, params IEnumerable<(string Key, string Value)> details) =>
        Run.Log.Info($"Event {name} {string.Join(", ", details.Select(static detail => $"{detail.Key}={detail.Value}"))}".TrimEnd());
}
