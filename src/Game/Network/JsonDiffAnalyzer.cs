using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using DiffPlex.DiffBuilder;
using DiffPlex.DiffBuilder.Model;

namespace Quill.Network;

/// <summary>Tells developers what differs between two answers, in colours: gone, come and unchanged.</summary>
public static class JsonDiffAnalyzer
{
    private const string Gone = "cyan", Come = "magenta", Same = "white";

    private static readonly string[] Essential = ["sessionid", "pwd", "shared_key", "url_update", "uid"];

    private static readonly JsonSerializerOptions Indented = new()
    {
        WriteIndented = true,
        NewLine = "\n",
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static JsonObject DiffKey(string left, string right) => DiffKey(Read(left), Read(right));

    /// <summary>The keys that only the left one has, as "-", and those that only the right one has, as "+".</summary>
    public static JsonObject DiffKey(JsonObject left, JsonObject right)
    {
        var result = new JsonObject();
        foreach (var (key, value) in left)
            if (!right.TryGetPropertyValue(key, out var other))
                result.Add(key, "-");
            else if (DiffInside(value, other) is { Count: > 0 } inside)
                result.Add(key, inside);
        foreach (var (key, _) in right)
            if (!left.ContainsKey(key))
                result.Add(key, "+");
        return result;
    }

    /// <summary>Lists are taken to hold records of one kind, so their first ones stand for all.</summary>
    private static JsonObject? DiffInside(JsonNode? left, JsonNode? right) => (left, right) switch
    {
        (JsonObject one, JsonObject other) => DiffKey(one, other),
        (JsonArray { Count: > 0 } one, JsonArray { Count: > 0 } other) when one[0] is JsonObject => DiffInside(one[0], other[0]),
        _ => null,
    };

    /// <summary>What <see cref="DiffKey(JsonObject, JsonObject)"/> found, line by line.</summary>
    public static string ToColoredString(JsonObject obj) => string.Concat(obj.ToJsonString(Indented).Split('\n').Select(static line =>
        Color(line.TrimEnd(',') switch
        {
            var text when text.EndsWith("\"+\"", StringComparison.Ordinal) => Come,
            var text when text.EndsWith("\"-\"", StringComparison.Ordinal) => Gone,
            _ => Same,
        }, line)));

    /// <summary>Takes out what differs from answer to answer anyway.</summary>
    public static JsonObject ExcludeEssentialParam(JsonObject obj)
    {
        if (obj["data"] is JsonObject data)
            foreach (var key in Essential)
                data.Remove(key);
        return obj;
    }

    public static string Diff(string beforeJson, string afterJson) =>
        string.Concat(DiffLineMode(Normalize(beforeJson), Normalize(afterJson)).Select(static run => Color(run.Change switch
        {
            ChangeType.Deleted => Gone,
            ChangeType.Inserted => Come,
            _ => Same,
        }, run.Text)));

    public static string Normalize(string json) => Normalize(Read(json)).ToJsonString(Indented);

    /// <summary>A copy with all keys in alphabetical order.</summary>
    public static JsonObject Normalize(JsonObject job) => new(
        from pair in job
        orderby pair.Key
        select KeyValuePair.Create(pair.Key, Normalize(pair.Value)));

    public static JsonArray Normalize(JsonArray jarr) => new([.. jarr.Select(Normalize)]);

    private static JsonNode? Normalize(JsonNode? node) => node switch
    {
        JsonObject inner => Normalize(inner),
        JsonArray inner => Normalize(inner),
        _ => node?.DeepClone(),
    };

    /// <summary>Lines that follow each other with the same fate, as one text.</summary>
    public static IReadOnlyList<(ChangeType Change, string Text)> DiffLineMode(string text1, string text2)
    {
        var runs = new List<(ChangeType Change, string Text)>();
        foreach (var line in InlineDiffBuilder.Diff(text1, text2, ignoreWhiteSpace: false).Lines)
            if (runs.Count > 0 && runs[^1].Change == line.Type)
                runs[^1] = (line.Type, $"{runs[^1].Text}\n{line.Text}");
            else
                runs.Add((line.Type, line.Text));
        return runs;
    }

    private static JsonObject Read(string json) => JsonNode.Parse(json)?.AsObject() ?? throw new JsonException("This is no object");

    private static string Color(string color, string text) => $"<color={color}>{text}</color>\n";
}
