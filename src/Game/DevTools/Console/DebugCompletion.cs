namespace BRIO;

/// <summary>Knows what can be typed into the console.</summary>
public static class DebugCompletion
{
    private const int MostGuesses = 3;

    /// <summary>Whole lines that go on from what has been typed.</summary>
    public static string[] Complete(string text)
    {
        var words = text.TrimStart().Split(' ');
        return words switch
        {
            [var command] => [.. DebugCommandExecuter.CommandNames.Where(name => name.StartsWith(command, StringComparison.OrdinalIgnoreCase)).Order()],
            ["api", var path] => Holding(path, DebugApi.All.Select(static api => api.Path), "api "),
            ["script", var script] => Holding(script, DebugCommandExecuter.Scripts.Select(static data => data.Name), "script "),
            _ => [],
        };
    }

    /// <summary>The arguments that a server command expects, once its path stands there.</summary>
    public static string Usage(string text) => text.TrimStart().Split(' ') is ["api", { Length: > 0 } path, ..]
        ? DebugApi.All.FirstOrDefault(api => api.Path == path)?.Usage ?? "" : "";

    /// <summary>A guess at a mistyped name, as an end of the sentence that says so.</summary>
    public static string Guess(string name, IEnumerable<string> names)
    {
        var near = names.Select(other => (Name: other, Distance: Distance(name, other))).Where(other => other.Distance <= 1 + name.Length / 3)
            .OrderBy(static other => other.Distance).Take(MostGuesses).Select(static other => other.Name).ToArray();
        return near.Length == 0 ? "" : $"\nもしかして: {string.Join(", ", near)}";
    }

    private static string[] Holding(string part, IEnumerable<string> names, string before) =>
    [
        .. names.Where(name => name.Contains(part, StringComparison.OrdinalIgnoreCase) && name != part)
            .OrderByDescending(name => name.StartsWith(part, StringComparison.OrdinalIgnoreCase)).ThenBy(static name => name).Select(name => before + name),
    ];

    /// <summary>How many letters have to be put in, taken out or changed.</summary>
    private static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var (corner, first) = (row[0], i);
            row[0] = first;
            for (var j = 1; j <= b.Length; j++)
                (corner, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + (a[i - 1] == b[j - 1] ? 0 : 1)));
        }
        return row[^1];
    }
}
