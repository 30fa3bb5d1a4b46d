using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The glyphs of a text in reading order, with its markup applied and not yet broken into lines.</summary>
internal sealed class TextContent
{
    /// <summary>One glyph and the characters of the text for which it stands.</summary>
    public record struct Cell(Glyph Glyph, int Source, int Length, float Size, int Ink)
    {
        /// <summary>From this pen position to the next, kerning and spacing included.</summary>
        public float Advance;
        /// <summary>Room left of the glyph when a longer reading stands over it.</summary>
        public float Shift;
        /// <summary>Belongs to the cell before it, by a reading or a word: a line breaks here only when it must.</summary>
        public bool IsTied;

        public readonly LineRule Rule => Glyph.Rule;
    }

    /// <summary>Small letters over the cells from <c>First</c> to <c>End</c>.</summary>
    public readonly record struct Reading(int First, int End, string Text, int Ink);

    /// <summary>Size of a reading, seen from the letters below it.</summary>
    public const float ReadingSize = 0.5f;

    private readonly List<Cell> cells = [];
    private readonly List<float> sizes = [];
    private readonly List<int> inks = [];
    private readonly List<Font> fonts = [];
    private readonly List<Color> colors = [];
    private readonly List<Reading> readings = [];
    private float spacing;

    public ReadOnlySpan<Cell> Cells => CollectionsMarshal.AsSpan(cells);
    public ReadOnlySpan<Reading> Readings => CollectionsMarshal.AsSpan(readings);
    /// <summary>Colours set by markup; ink 0 is the style's own colour, ink n is the colour n − 1.</summary>
    public ReadOnlySpan<Color> Colors => CollectionsMarshal.AsSpan(colors);
    /// <summary>Size at the end of the text, where an empty last line takes its height from.</summary>
    public float LastSize => sizes[^1];
    /// <summary>Of the text as a whole; parts of it may be set in another weight.</summary>
    public Font Font { get; private set; } = Font.Of(FontWeight.Medium);

    public void Read(string text, TextStyle style)
    {
        cells.Clear();
        colors.Clear();
        readings.Clear();
        sizes.Clear();
        inks.Clear();
        sizes.Add(style.Size);
        inks.Add(0);
        Font = Font.Of(style.Weight);
        fonts.Clear();
        fonts.Add(Font);
        spacing = style.LetterSpacing;

        for (var i = 0; i < text.Length;)
        {
            var letter = text[i];
            if (!style.Literal && letter == '<' && TextTag.TryRead(text.AsSpan(i), out var tag))
            {
                i += tag.Length;
                i += Apply(tag, text, i);
                continue;
            }
            if (!style.Literal && letter == '\\' && i + 1 < text.Length && text[i + 1] == 'n')
            {
                Add(fonts[^1]['\n'], i, 2);
                i += 2;
                continue;
            }
            var length = char.IsHighSurrogate(letter) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1]) ? 2 : 1;
            var glyph = fonts[^1][length == 2 ? char.ConvertToUtf32(letter, text[i + 1]) : letter];
            if ((glyph.Rule & LineRule.Joins) != 0 && Join(text, i) is > 0 and var joined)
            {
                i += joined;
                continue;
            }
            Add(glyph, i, length);
            if (!style.Literal && Clings(text.AsSpan(0, i), text.AsSpan(i)))
                CollectionsMarshal.AsSpan(cells)[^1].IsTied = true;
            i += length;
        }
    }

    /// <summary>でしょう and ましょう are one word, and a silence after a pause belongs to what follows it: でも、…うちの.</summary>
    private static bool Clings(ReadOnlySpan<char> before, ReadOnlySpan<char> after)
    {
        if (after.StartsWith("しょ"))
            return before is [.., 'で' or 'ま'];
        var said = before.TrimEnd('…');
        return said.Length < before.Length && said is [.., '。' or '、' or '！' or '？'];
    }

    private void Add(Glyph glyph, int source, int length)
    {
        var size = sizes[^1];
        var all = CollectionsMarshal.AsSpan(cells);
        if (all.Length > 0 && all[^1].Size == size)
            all[^1].Advance += fonts[^1].Kerning(all[^1].Glyph, glyph) * size;
        var invisible = (glyph.Rule & LineRule.Invisible) != 0;
        cells.Add(new Cell(glyph, source, length, size, inks[^1]) { Advance = glyph.Advance * size + (invisible ? 0 : spacing) });
    }

    /// <summary>Sets a mark together with the character before it. Answers how many characters that took.</summary>
    private int Join(string text, int mark)
    {
        if (cells.Count == 0 || cells[^1] is var last && last.Source + last.Length != mark)
            return 0;
        var length = StringInfo.GetNextTextElementLength(text.AsSpan(last.Source));
        if (length <= last.Length)
            return 0;
        cells.RemoveAll(cell => cell.Source == last.Source);
        foreach (var glyph in fonts[^1].Cluster(text.AsSpan(last.Source, length)))
            cells.Add(last with { Glyph = glyph, Length = length, Advance = glyph.Advance * last.Size });
        CollectionsMarshal.AsSpan(cells)[^1].Advance += spacing;
        return last.Source + length - mark;
    }

    /// <summary>Answers how many characters after the tag belong to it.</summary>
    private int Apply(TextTag tag, string text, int next)
    {
        switch (tag.Kind)
        {
            case TextTag.Kinds.Size:
                sizes.Add(tag.Size);
                break;
            case TextTag.Kinds.SizeEnd when sizes.Count > 1:
                sizes.RemoveAt(sizes.Count - 1);
                break;
            case TextTag.Kinds.Color:
                if (!colors.Contains(tag.Color))
                    colors.Add(tag.Color);
                inks.Add(colors.IndexOf(tag.Color) + 1);
                break;
            case TextTag.Kinds.ColorEnd when inks.Count > 1:
                inks.RemoveAt(inks.Count - 1);
                break;
            case TextTag.Kinds.Weight:
                fonts.Add(Font.Of(tag.Weight));
                break;
            case TextTag.Kinds.WeightEnd when fonts.Count > 1:
                fonts.RemoveAt(fonts.Count - 1);
                break;
            case TextTag.Kinds.Reading:
                var rest = text.AsSpan(next);
                var end = rest[..Math.Min(rest.Length, tag.ReadingLength + TextTag.ReadingEnd.Length)].IndexOf(TextTag.ReadingEnd);
                var length = end >= 0 ? end : Math.Min(rest.Length, tag.ReadingLength);
                AddReading(tag.BaseLength, text.Substring(next, length));
                return end >= 0 ? end + TextTag.ReadingEnd.Length : length;
        }
        return 0;
    }

    private void AddReading(int baseLength, string reading)
    {
        var floor = readings.Count > 0 ? readings[^1].End : 0;
        var first = cells.Count;
        while (first > floor && baseLength > 0 && (cells[first - 1].Rule & LineRule.NewLine) == 0)
        {
            first--;
            if (first == 0 || cells[first - 1].Source != cells[first].Source)
                baseLength -= cells[first].Length;
        }
        if (first == cells.Count || reading.Length == 0)
            return;

        var below = CollectionsMarshal.AsSpan(cells)[first..];
        var room = 0f;
        foreach (var cell in below)
            room += cell.Advance;
        var missing = Math.Max(0, (WidthOfReading(reading) * below[0].Size - room) / below.Length);
        for (var i = 0; i < below.Length; i++)
        {
            below[i].Advance += missing;
            below[i].Shift = missing / 2;
            below[i].IsTied = i > 0;
        }
        readings.Add(new Reading(first, cells.Count, reading, inks[^1]));
    }

    /// <summary>Seen from the size of the letters below it.</summary>
    public float WidthOfReading(ReadOnlySpan<char> reading)
    {
        var width = 0f;
        foreach (var rune in reading.EnumerateRunes())
            width += Font[rune.Value].Advance * ReadingSize;
        return width;
    }
}
