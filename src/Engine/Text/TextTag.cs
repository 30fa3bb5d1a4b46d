/*
 * Reads one markup tag at the start of a span and reports its kind, its length in characters and
 * the value it carries. TryRead looks for the closing bracket, then compares the name between the
 * brackets with each known form; a bad value makes the whole tag fail. Without a bracket, Begins
 * decides whether the text could still grow into a tag.
 */
using System.Globalization;

namespace Engine;

/// <summary>One tag of the text markup, read from where a <c>&lt;</c> stands.</summary>
internal readonly record struct TextTag(TextTag.Kinds Kind, int Length)
{
    public enum Kinds { Size, SizeEnd, Color, ColorEnd, Weight, WeightEnd, Reading, ReadingEnd, Unfinished }

    public const string ReadingEnd = "</style>";

    /// <summary>
    /// Counts both brackets, so a closing bracket after the 32nd character is not found.
    /// </summary>
    private const int LongestTag = 32;
    private static readonly string[] Beginnings = ["<size=", "<color=", "<weight=", "<style=S", "</size>", "</color>", "</weight>", ReadingEnd];

    /// <summary>
    /// Set only for its own kind of tag, like the other values below; otherwise it keeps its
    /// default.
    /// </summary>
    public float Size { get; private init; }
    public Color Color { get; private init; }
    public FontWeight Weight { get; private init; }
    /// <summary>How many characters before the tag the reading stands over, and its own length.</summary>
    public int BaseLength { get; private init; }
    public int ReadingLength { get; private init; }

    /// <summary>False for everything that is no tag of ours; it is then shown as it stands.</summary>
    public static bool TryRead(ReadOnlySpan<char> text, out TextTag tag)
    {
        tag = default;
        var end = text[..Math.Min(text.Length, LongestTag)].IndexOf('>');
        if (end < 0)
        {
            // A text that is typed out letter by letter ends in the middle of its tags.
            tag = new TextTag(Kinds.Unfinished, text.Length);
            // A lone opening bracket is too short to count, and 32 characters without an end can
            // no longer become a tag.
            return text.Length is > 1 and < LongestTag && Begins(text);
        }
        // For <style=S2P5> the name is style=S2P5: P stands one place after the S, so the base
        // length is 2 and the reading length 5.
        var name = text[1..end];
        var length = end + 1;
        if (name.SequenceEqual("/size"))
            tag = new TextTag(Kinds.SizeEnd, length);
        else if (name.SequenceEqual("/color"))
            tag = new TextTag(Kinds.ColorEnd, length);
        else if (name.SequenceEqual("/weight"))
            tag = new TextTag(Kinds.WeightEnd, length);
        else if (name.SequenceEqual("/style"))
            tag = new TextTag(Kinds.ReadingEnd, length);
        else if (name.StartsWith("size=") && TryNumber(name[5..], out var size))
            tag = new TextTag(Kinds.Size, length) { Size = size };
        else if (name.StartsWith("color=") && Color.TryParse(name[6..], out var color))
            tag = new TextTag(Kinds.Color, length) { Color = color };
        else if (name.StartsWith("weight=") && TryCount(name[7..], out var weight) && weight is >= 100 and <= 900)
            tag = new TextTag(Kinds.Weight, length) { Weight = (FontWeight)weight };
        else if (name.StartsWith("style=S") && name[7..].IndexOf('P') is > 0 and var middle
            && TryCount(name.Slice(7, middle), out var baseLength) && TryCount(name[(8 + middle)..], out var readingLength))
            tag = new TextTag(Kinds.Reading, length) { BaseLength = baseLength, ReadingLength = readingLength };
        else
            return false;
        return true;
    }

    private static bool Begins(ReadOnlySpan<char> text)
    {
        foreach (var beginning in Beginnings)
        {
            // Compares only as far as both reach: <si and <size=2 both match <size=.
            var common = Math.Min(text.Length, beginning.Length);
            if (text[..common].SequenceEqual(beginning.AsSpan(0, common)))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Signs, spaces and exponents fail, as do 0 and anything above 1000.
    /// </summary>
    private static bool TryNumber(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out number) && number is > 0 and <= 1000;

    /// <summary>
    /// Digits only; 0 passes, while an empty or overflowing number fails.
    /// </summary>
    private static bool TryCount(ReadOnlySpan<char> text, out int count) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out count);
}
