using System.Globalization;
using Engine;

namespace ContentBuilder.Scenario;

/// <summary>A line of a story's source, and its words one after another.</summary>
/// <param name="IsMeanwhile">The line is indented: it happens alongside the one above it.</param>
internal sealed record StoryLine(string File, int Number, bool IsMeanwhile, string Text)
{
    private readonly List<string> words = [.. Text.Split(' ', StringSplitOptions.RemoveEmptyEntries)];

    public static IEnumerable<StoryLine> Read(string file, string text) => text.Split('\n')
        .Select((line, i) => new StoryLine(file, i + 1, line.Length > 0 && line[0] is ' ' or '\t', line.Trim()))
        .Where(static line => line.Text.Length > 0 && line.Text[0] != '#');

    public MarkupException Wrong(string text) => new([new Mistake(File, Number, text)]);

    public bool HasMore => words.Count > 0;

    public string Next(string what)
    {
        if (words.Count == 0)
            throw Wrong($"{what} is missing");
        var word = words[0];
        words.RemoveAt(0);
        return word;
    }

    /// <summary>The next word, if it is one of these.</summary>
    public string? NextOf(params string[] choices) => words.Count > 0 && choices.Contains(words[0]) ? Next("") : null;

    public int Int(string what) => Next(what) is var word && int.TryParse(word, out var number) ? number : throw Wrong($"'{word}' should be {what}");

    public float Float(string what) => Next(what) is var word && TryNumber(word, out var number) ? number : throw Wrong($"'{word}' should be {what}");

    /// <summary>Takes a word like <c>in</c> out of the line, wherever it stands, and answers with what follows it.</summary>
    public string? Option(string name)
    {
        var place = words.IndexOf(name);
        if (place < 0)
            return null;
        if (place + 1 == words.Count)
            throw Wrong($"something is missing behind '{name}'");
        var value = words[place + 1];
        words.RemoveRange(place, 2);
        return value;
    }

    public float Option(string name, float otherwise) =>
        Option(name) is not { } word ? otherwise : TryNumber(word, out var number) ? number : throw Wrong($"'{word}' should be a number");

    public void End()
    {
        if (words.Count > 0)
            throw Wrong($"nobody understands '{string.Join(' ', words)}' here");
    }

    private static bool TryNumber(string word, out float number) => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
