using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A text in its style, broken into the lines of a box. What has not changed is not laid out again.</summary>
/// <remarks>Lengths are design pixels from the box's top left corner, y down.</remarks>
internal sealed partial class TextLayout : IDisposable
{
    /// <summary>The cells from <c>Start</c> to <c>End</c>, the written line break that ends them included.</summary>
    public record struct Line(int Start, int End, float Width)
    {
        public float X, Top, Baseline, Height;
        /// <summary>Ends in … because something was left out.</summary>
        public bool IsCut;
    }

    // Japanese letters fill a square that stands on this part of its height below the baseline.
    private const float Descent = 0.12f;
    private const float Tolerance = 0.01f;
    /// <summary>How much room a line may leave to end with a phrase: a part of the box, and no more than some letters.</summary>
    private const float MostRoomLeft = 0.4f, MostLettersLeft = 6;

    private readonly TextContent content = new();
    private readonly List<Line> lines = [];
    private string text = "";
    private TextStyle style = new();
    private float boxWidth = float.PositiveInfinity, boxHeight = float.PositiveInfinity, scale;
    private bool isFitted, brokeWord;

    public TextLayout() => content.Read(text, style);

    public ReadOnlySpan<Line> Lines => CollectionsMarshal.AsSpan(lines);
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>The width at which no line has to break.</summary>
    public float PreferredWidth { get; private set; }

    /// <summary>Takes a text and its style. Lines, sizes and places are right after the next <see cref="Fit"/>.</summary>
    public void Set(string newText, TextStyle newStyle)
    {
        var isSame = newText == text && newStyle.MeasuresLike(style);
        text = newText;
        style = newStyle;
        if (isSame)
            return;
        content.Read(text, style);
        isFitted = false;
        float width = 0, widest = 0;
        foreach (ref readonly var cell in content.Cells)
        {
            width = (cell.Rule & LineRule.NewLine) != 0 ? 0 : width + cell.Advance;
            widest = Math.Max(widest, width);
        }
        PreferredWidth = Math.Max(0, widest - style.LetterSpacing);
    }

    /// <summary>Breaks the text for a box; without limits it takes the room it needs.</summary>
    public void Fit(float width = float.PositiveInfinity, float height = float.PositiveInfinity)
    {
        // Margins may be wider than what is left between them.
        width = Math.Max(0, width);
        if (isFitted && width == boxWidth && height == boxHeight)
            return;
        (boxWidth, boxHeight) = (width, height);
        scale = 1;
        Break();
        if (style.Overflow == TextOverflow.Shrink)
        {
            // Whole sizes only: labels then share the glyphs that are drawn already.
            for (var size = style.Size - 1; size >= style.MinSize && !Fits; size--)
            {
                scale = size / style.Size;
                Break();
            }
        }
        if (style.Overflow != TextOverflow.Overflow && !Fits)
            Cut();
        Place();
        isFitted = true;
        DropDrawing();
    }

    // The room above the first line's letters and below the last line's may stick out of the box.
    private bool Fits => !brokeWord && Width <= boxWidth + Tolerance
        && Height - (style.LineHeight - 1) * style.Size * scale <= boxHeight + Tolerance;

    /// <summary>Lines end where a phrase does, if that costs no line more. What is being typed stays where it is.</summary>
    private void Break()
    {
        BreakAt(phrases: false);
        if (lines.Count == 1 || brokeWord || style.Literal)
            return;
        var height = Height;
        BreakAt(phrases: true);
        if (Height > height + Tolerance)
            BreakAt(phrases: false);
    }

    private void BreakAt(bool phrases)
    {
        var cells = content.Cells;
        var limit = style.Wrap ? boxWidth / scale + Tolerance : float.PositiveInfinity;
        lines.Clear();
        brokeWord = false;
        var start = 0;
        var shortest = limit - Math.Min(limit * MostRoomLeft, style.Size * MostLettersLeft);
        // The pen and the end of the last letter, now and as they were at the last chance to break, at the last one that tears no word
        // off its end, and at the last end of a phrase.
        float pen = 0, end = 0;
        (int At, float Pen, float End) chance = default, gentle = default, phrase = default;
        for (var i = 0; i < cells.Length; i++)
        {
            ref readonly var cell = ref cells[i];
            if (i > start && !cell.IsTied && LineRules.CanBreak(cells[i - 1].Rule, cell.Rule))
            {
                chance = (i, pen, end);
                if (phrases && LineRules.EndsPhrase(cells[i - 1].Rule, cell.Rule))
                    phrase = chance;
                if (phrases && !LeavesScrap(cells, i) && !LineRules.TearsWord(cells[i - 1].Rule, cell.Rule))
                    gentle = chance;
            }

            if ((cell.Rule & (LineRule.Space | LineRule.Invisible)) == 0)
            {
                // The empty room at the right of a closing mark may stick out of the box.
                var room = cell.Rule.HasFlag(LineRule.HalfEmpty | LineRule.NotFirst)
                    ? Math.Min(cell.Advance, cell.Size / 2)
                    : cell.Advance - style.LetterSpacing;
                while (i > start && pen + room > limit)
                {
                    if (chance.At == start)
                    {
                        brokeWord = true;
                        chance = (i, pen, end);
                    }
                    var last = phrase.At > start && phrase.Pen > shortest ? phrase : gentle.At > start && gentle.Pen > shortest ? gentle : chance;
                    AddLine(start, last.At, last.End);
                    start = last.At;
                    (pen, end) = (pen - last.Pen, end - last.Pen);
                    (chance, gentle, phrase) = (Back(chance, last.Pen), Back(gentle, last.Pen), Back(phrase, last.Pen));
                }
                brokeWord |= pen + room > limit;
                end = pen + cell.Advance;
            }
            pen += cell.Advance;
            if ((cell.Rule & LineRule.NewLine) != 0)
            {
                AddLine(start, i + 1, pen);
                start = i + 1;
                chance = (start, 0, 0);
                pen = end = 0;
            }
        }
        AddLine(start, cells.Length, pen);
        Measure();

        static (int, float, float) Back((int At, float Pen, float End) place, float way) => (place.At, place.Pen - way, place.End - way);

        void AddLine(int first, int last, float width) =>
            lines.Add(new Line(first, last, Math.Clamp(width - style.LetterSpacing, 0, limit)));
    }

    /// <summary>Whether fewer than three letters would stand on the next line before the sentence pauses: でしょ|う。</summary>
    private static bool LeavesScrap(ReadOnlySpan<TextContent.Cell> cells, int at)
    {
        var next = cells[at..Math.Min(cells.Length, at + 3)];
        return next.Length < 3 || LineRules.IsPause(next[1].Rule) || LineRules.IsPause(next[2].Rule);
    }

    private void Measure()
    {
        var cells = content.Cells;
        Width = Height = 0;
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            var size = line.Start == line.End ? content.LastSize : 0;
            foreach (ref readonly var cell in cells[line.Start..line.End])
                size = Math.Max(size, cell.Size);
            var above = 0f;
            foreach (ref readonly var reading in content.Readings)
            {
                if (reading.First < line.End && reading.End > line.Start)
                    above = Math.Max(above, cells[reading.First].Size * TextContent.ReadingSize);
            }

            line.Top = Height;
            line.Height = (size * style.LineHeight + above) * scale;
            line.Baseline = line.Top + line.Height - size * (Descent + (style.LineHeight - 1) / 2) * scale;
            Height += line.Height;
            Width = Math.Max(Width, line.Width * scale);
        }
    }

    /// <summary>Leaves out the lines below the box and what stands right of it.</summary>
    private void Cut()
    {
        var leading = (style.LineHeight - 1) * style.Size * scale;
        var count = lines.FindLastIndex(line => line.Top + line.Height - leading <= boxHeight + Tolerance) + 1;
        count = Math.Max(1, count);
        var isCutBelow = count < lines.Count;
        lines.RemoveRange(count, lines.Count - count);
        var kept = CollectionsMarshal.AsSpan(lines);
        for (var i = 0; i < kept.Length; i++)
        {
            if (kept[i].Width * scale > boxWidth + Tolerance || isCutBelow && i == kept.Length - 1)
                Shorten(ref kept[i]);
        }
        Measure();
    }

    private void Shorten(ref Line line)
    {
        var cells = content.Cells;
        var width = 0f;
        foreach (ref readonly var cell in cells[line.Start..line.End])
            width += cell.Advance;
        var dots = 0f;
        while (line.End > line.Start)
        {
            ref readonly var last = ref cells[line.End - 1];
            dots = content.Font['…'].Advance * last.Size;
            if ((last.Rule & (LineRule.Space | LineRule.Invisible)) == 0 && (width + dots) * scale <= boxWidth + Tolerance)
                break;
            width -= last.Advance;
            line.End--;
        }
        line.Width = width + dots;
        line.IsCut = true;
    }

    private void Place()
    {
        var room = float.IsFinite(boxWidth) ? boxWidth : Width;
        var top = !float.IsFinite(boxHeight) ? 0 : style.VerticalAlign switch
        {
            VerticalAlign.Middle => (boxHeight - Height) / 2,
            VerticalAlign.Bottom => boxHeight - Height,
            _ => 0,
        };
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            line.Width *= scale;
            line.Top += top;
            line.Baseline += top;
            line.X = style.Align switch
            {
                HorizontalAlign.Center => (room - line.Width) / 2,
                HorizontalAlign.Right => room - line.Width,
                _ => 0,
            };
        }
    }
}
