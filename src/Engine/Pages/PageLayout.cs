/*
 * Sets a tree of page blocks into flat lists, once, in the constructor. Stack goes through the
 * children of a block, Place picks a method by kind, and Box calls Stack again for what is nested;
 * the placing methods answer the y where their block ends, which is where the next one goes on.
 * Drawing later only replays the parts in list order, so that order decides what covers what. The
 * text layouts made on the way are disposed with the page, while the pictures are only borrowed
 * from the caller.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A page set in a certain width: everything has its place, counted from the upper left corner.</summary>
internal sealed partial class PageLayout : IDisposable
{
    private const float LinkReach = 10;
    /// <summary>
    /// Stands in for a heading's own gap on its lower side: a paragraph (14) after an h2 (34)
    /// begins max(8, 14) = 14 below it.
    /// </summary>
    private const float HeadingGap = 8;
    private const float DotSize = 10;

    private readonly IReadOnlyDictionary<string, Texture> pictures;
    private readonly List<PagePart> parts = [];
    private readonly List<TextLayout> texts = [];

    public PageLayout(PageBlock page, float width, IReadOnlyDictionary<string, Texture> pictures)
    {
        this.pictures = pictures;
        // Show looks pictures up while stacking, so the field has to be set before this.
        Height = Stack(page, new PageStyle(), 0, 0, width);
    }

    public float Height { get; }

    /// <summary>The areas that can be tapped, and the addresses to which they lead.</summary>
    public List<(SKRect Area, string Address)> Links { get; } = [];

    /// <summary>How far down the parts with a name are.</summary>
    public Dictionary<string, float> Names { get; } = [];

    public void Draw(SKCanvas canvas, float alpha)
    {
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var part in parts)
            part.Draw(canvas, paint, alpha);
    }

    public void Dispose()
    {
        foreach (var text in texts)
            text.Dispose();
    }

    /// <summary>Places the children below each other and answers where the last one ends.</summary>
    private float Stack(PageBlock block, PageStyle style, float x, float y, float width)
    {
        // Null until the first child is placed: no gap is added above the first child or below the
        // last.
        float? gap = null;
        var number = 0;
        foreach (var child in block.Children)
        {
            var own = PageStyle.Of(child, style);
            if (gap is { } before)
                y += Math.Max(before, own.Gap);
            gap = own.IsHeading ? HeadingGap : own.Gap;
            if (child.Kind == "li")
                Mark(block.Kind == "ol" ? $"{++number}." : null, own, x, y);
            y = Place(child, own, x, y, width);
        }
        return y;
    }

    /// <summary>The number of an entry in a list, or a dot in the middle of its first line.</summary>
    private void Mark(string? number, PageStyle style, float x, float y)
    {
        style = style with { Ink = PageStyle.Link };
        // A smaller size would make a lower line and lift the dot. The line height grows by the
        // same factor: 22 × 1.65 = 36.3 becomes 10 × 3.63 = 36.3.
        if (number is null)
            style = style with { Size = DotSize, LineHeight = style.LineHeight * style.Size / DotSize };
        Write(new PageText(number ?? "●", []), style, x + (number is null ? 14 : 6), y, style.Padding.Left);
    }

    private float Place(PageBlock block, PageStyle style, float x, float y, float width)
    {
        // Of several blocks with the same name the first keeps it.
        if (block.Id.Length > 0)
            Names.TryAdd(block.Id, y);
        return block.Kind switch
        {
            "text" => Write(block.Text!, style, x, y, width),
            "img" => Show(block, style, x, y, width),
            "hr" => Rule(style, x, y, width),
            "table" => Tabulate(block, style, x, y, width),
            _ => Box(block, style, x, y, width),
        };
    }

    private float Box(PageBlock block, PageStyle style, float x, float y, float width)
    {
        // The box's height is known only after its children are placed, yet it must be drawn
        // before them. So it is inserted where the list stood when they began.
        var (index, padding) = (parts.Count, style.Padding);
        var bottom = Stack(block, style, x + padding.Left, y + padding.Top, width - padding.Left - padding.Right) + padding.Bottom;
        var area = new SKRect(x, y, x + width, bottom);
        parts.Insert(index, new PageBox(area, style, null));
        // Added after the links inside it, so a search from the front finds those first.
        if (block.Address.Length > 0)
            Links.Add((area, block.Address));
        return bottom;
    }

    private float Write(PageText words, PageStyle style, float x, float y, float width)
    {
        var text = new TextLayout();
        texts.Add(text);
        text.Set(words.Markup, style.Letters);
        // Paddings may use up a narrow width, even below zero; one letter's size is the least.
        text.Fit(Math.Max(width, style.Size));
        parts.Add(new PageLetters(text, x, y));
        foreach (var link in words.Links)
            foreach (var area in text.AreasOf(link.Start, link.End))
            {
                area.Offset(x, y);
                // The underline takes the area as it is here; only afterwards does it grow for the
                // finger, by 5 at each side and 10 above and below.
                parts.Add(new PageUnderline(area));
                area.Inflate(LinkReach / 2, LinkReach);
                Links.Add((area, link.Address));
            }
        return y + text.Height;
    }

    private float Show(PageBlock block, PageStyle style, float x, float y, float width)
    {
        var picture = pictures.GetValueOrDefault(block.Address);
        // Sizes from the page win over the picture's own, so room can be kept before it arrives.
        // With neither, it takes no room.
        var (wide, high) = (block.Size.X > 0 ? block.Size.X : picture?.Width ?? 0, block.Size.Y > 0 ? block.Size.Y : picture?.Height ?? 0);
        if (wide == 0 || high == 0)
            return y;
        // Only ever shrinks: 1200 × 600 in a width of 600 becomes 600 × 300, while a picture 200
        // wide keeps its size and is centred with 200 at each side.
        var scale = Math.Min(1, width / wide);
        var left = x + (width - wide * scale) / 2;
        var area = new SKRect(left, y, left + wide * scale, y + high * scale);
        parts.Add(new PagePicture(area, style, picture));
        return area.Bottom;
    }

    private float Rule(PageStyle style, float x, float y, float width)
    {
        // The edge colour becomes the ground, and the edge is cleared so that no stroke thickens
        // the line.
        parts.Add(new PageBox(new SKRect(x, y, x + width, y + 2), style with { Ground = (style.Edge, style.Edge), Edge = default }, null));
        return y + 2;
    }
}
