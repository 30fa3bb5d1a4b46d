/*
 * Cuts recipe text into lines of a word and its rest, and turns that rest into words, numbers or
 * the properties of an object. Each record keeps its file and line number, so that Wrong can name
 * the place of a mistake. Float and Fill report bad input through it, as a MarkupException to be
 * thrown.
 */
using System.Globalization;
using System.Reflection;
using Engine;

namespace ContentBuilder.Sound;

/// <summary>A line of a recipe: a word, and what follows it. Lines that start with # say something to people only.</summary>
internal sealed record RecipeLine(string File, int Number, string Word, string Rest)
{
    private static readonly char[] Blanks = [' ', '\t'];

    public string[] Words => Rest.Split(Blanks, StringSplitOptions.RemoveEmptyEntries);

    public static List<RecipeLine> Read(string file, string text)
    {
        var lines = new List<RecipeLine>();
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            // Blank lines and remarks count too, so that mistakes point to the right line of the
            // text.
            number++;
            // Also takes away the \r that splitting at \n leaves behind.
            var line = raw.Trim();
            if (line.Length == 0 || line[0] == '#')
                continue;
            var end = line.IndexOfAny(Blanks);
            lines.Add(new RecipeLine(file, number, end < 0 ? line : line[..end], end < 0 ? "" : line[end..].Trim()));
        }
        return lines;
    }

    public MarkupException Wrong(string text) => new([new Mistake(File, Number, text)]);

    public float Float(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : throw Wrong($"\"{text}\" should be a number");

    /// <summary>Sets properties from pairs of name and value: numbers, lists of numbers with commas, and pitches like C4.</summary>
    public T Fill<T>(T target, IReadOnlyList<string> pairs) where T : class
    {
        if (pairs.Count % 2 != 0)
            throw Wrong($"'{pairs[^1]}' has no value");
        for (var i = 0; i < pairs.Count; i += 2)
        {
            var property = target.GetType().GetProperty(pairs[i], BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase)
                ?? throw Wrong($"no setting '{pairs[i]}'");
            var value = pairs[i + 1];
            // The property's type decides how the value is read: "1,0.5" gives a float[] two
            // numbers. Pairs are set in turn, so those before a wrong one stay set in the target.
            property.SetValue(target,
                property.PropertyType == typeof(float[]) ? Array.ConvertAll(value.Split(','), Float)
                : property.PropertyType == typeof(Pitch) ? Pitch.TryParse(value, out var pitch) ? pitch : throw Wrong($"\"{value}\" should be a pitch")
                : Float(value));
        }
        return target;
    }
}
