/*
 * Lays out a table: Collect gathers the rows, Share settles the column widths, and Tabulate stacks
 * the cells and returns the y below the last row. A cell's height is known only when its whole row
 * is stacked, and the table's only at the end, so areas are completed afterwards.
 */
using SkiaSharp;

namespace Engine;

internal sealed partial class PageLayout
{
    private const int MostColumns = 12;

    private float Tabulate(PageBlock table, PageStyle style, float x, float y, float width)
    {
        var rows = new List<List<PageBlock>>();
        Collect(table, rows);
        if (rows.Count == 0)
            return y;
        var widths = Share(rows, style, width);
        // Remembers where the table begins in parts, so that its boxes can be inserted ahead of
        // whatever is added from here on.
        var (frame, top) = (parts.Count, y);
        var cells = new List<(SKRect Area, PageStyle Style)>();
        foreach (var row in rows)
        {
            var (left, bottom, first) = (x, y, cells.Count);
            for (var i = 0; i < row.Count; i++)
            {
                var own = PageStyle.Of(row[i], style);
                // The last cell of a short row takes what is left.
                var room = i == row.Count - 1 ? x + width - left : widths[i];
                var end = Stack(row[i], own, left + own.Padding.Left, y + own.Padding.Top, room - own.Padding.Left - own.Padding.Right) + own.Padding.Bottom;
                cells.Add((new SKRect(left, y, left + room, 0), own));
                (left, bottom) = (left + room, Math.Max(bottom, end));
            }
            // Every cell of the row reaches down to the bottom of the tallest one.
            for (var i = first; i < cells.Count; i++)
                cells[i] = (cells[i].Area with { Bottom = bottom }, cells[i].Style);
            y = bottom;
        }
        var area = new SKRect(x, top, x + width, y);
        var within = new SKRoundRect(area, style.Corner);
        var boxes = cells.Select(cell => new PageBox(cell.Area, cell.Style with { Edge = style.Edge }, within));
        parts.InsertRange(frame, [.. boxes, new PageBox(area, style, null)]);
        return y;
    }

    /// <summary>The rows of a table, wherever its heads and bodies hold them.</summary>
    private static void Collect(PageBlock block, List<List<PageBlock>> rows)
    {
        // The search stops at a row, so a table nested in a cell keeps its rows to itself. Rows
        // without cells are dropped, and cells beyond MostColumns are left out.
        foreach (var child in block.Children)
            if (child.Kind != "tr")
                Collect(child, rows);
            else if (child.Children.Where(static cell => cell.Kind is "td" or "th").Take(MostColumns).ToList() is { Count: > 0 } cells)
                rows.Add(cells);
    }

    /// <summary>Columns get what they ask for; if that is too much, the wide ones give way.</summary>
    private static float[] Share(List<List<PageBlock>> rows, PageStyle style, float width)
    {
        using var text = new TextLayout();
        var asked = new float[rows.Max(static row => row.Count)];
        foreach (var row in rows)
            for (var i = 0; i < row.Count; i++)
                asked[i] = Math.Max(asked[i], Ask(row[i], PageStyle.Of(row[i], style)));

        var shares = new float[asked.Length];
        // Narrowest first, so what a column leaves of its fair part goes to the wider ones. With
        // 300 for asks of 50, 100 and 400, the fair parts are 100, 125 and 150, and the shares 50,
        // 100 and 150.
        var (left, open) = (width, Enumerable.Range(0, asked.Length).OrderBy(i => asked[i]).ToList());
        foreach (var i in open)
        {
            var fair = left / (open.Count - open.IndexOf(i));
            shares[i] = Math.Min(asked[i], fair);
            left -= shares[i];
        }
        var total = shares.Sum();
        // Stretches the columns when they ask for less than the width: 50 and 100 in 300 become
        // 100 and 200.
        return Array.ConvertAll(shares, share => share * width / total);

        float Ask(PageBlock block, PageStyle own)
        {
            var widest = 0f;
            if (block.Text is { } words)
            {
                text.Set(words.Markup, new TextStyle { Size = own.Size, Weight = own.Weight });
                widest = text.PreferredWidth;
            }
            // Children stand below one another, so the widest counts, not the sum.
            foreach (var child in block.Children)
                widest = Math.Max(widest, Ask(child, PageStyle.Of(child, own)));
            return widest + own.Padding.Left + own.Padding.Right + 1;
        }
    }
}
