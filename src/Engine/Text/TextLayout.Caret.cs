using SkiaSharp;

namespace Engine;

/// <summary>Where a text cursor stands.</summary>
internal readonly record struct Caret(float X, float Top, float Height);

internal sealed partial class TextLayout
{
    /// <summary>The place before the character at an index of the text; at its length, the place after the last one.</summary>
    public Caret CaretAt(int index)
    {
        var cells = content.Cells;
        var line = lines[^1];
        for (var i = lines.Count - 1; i >= 0; i--)
        {
            line = lines[i];
            if (line.Start < cells.Length && cells[line.Start].Source <= index)
                break;
            if (line.Start == cells.Length && index >= text.Length)
                break;
        }
        var x = line.X;
        foreach (ref readonly var cell in cells[line.Start..line.End])
        {
            if (cell.Source + cell.Length > index)
                break;
            x += cell.Advance * scale;
        }
        return new Caret(x, line.Top, line.Height);
    }

    /// <summary>The index whose place is nearest to a point.</summary>
    public int IndexAt(float x, float y)
    {
        var cells = content.Cells;
        var number = lines.FindIndex(line => y < line.Top + line.Height);
        var line = lines[number < 0 ? ^1 : number];
        var pen = line.X;
        for (var i = line.Start; i < line.End; i++)
        {
            ref readonly var cell = ref cells[i];
            var width = cell.Advance * scale;
            // Behind the last letter of a broken line the cursor would already stand in the next one.
            var isLast = i == line.End - 1 && line.End < cells.Length;
            if (x < pen + width / 2 || isLast)
                return cell.Source;
            pen += width;
        }
        return text.Length;
    }

    /// <summary>
    /// The areas of the characters from one index up to another, in each line that they run through, from the line's top down
    /// to its baseline.
    /// </summary>
    public List<SKRect> AreasOf(int start, int end)
    {
        var areas = new List<SKRect>();
        foreach (ref readonly var line in Lines)
        {
            var (pen, left, right) = (line.X, float.NaN, 0f);
            foreach (ref readonly var cell in content.Cells[line.Start..line.End])
            {
                var isInside = cell.Source >= start && cell.Source < end;
                if (isInside && float.IsNaN(left))
                    left = pen;
                pen += cell.Advance * scale;
                if (isInside)
                    right = pen;
            }
            if (right > left)
                areas.Add(new SKRect(left, line.Top, right, line.Baseline));
        }
        return areas;
    }
}
