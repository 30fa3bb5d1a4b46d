/*
 * Parses HTML and walks its body into a tree of page blocks. Elements that stand as blocks become
 * children and are read in turn; text and inline elements go to one text writer shared by the
 * whole walk. Whenever a block begins or ends, AddText empties that writer into a "text" child,
 * which keeps words and blocks in their order. Each call makes its own reader, so the writer and
 * the count are not shared between calls.
 */
using System.Globalization;
using System.Numerics;
using AngleSharp.Dom;
using AngleSharp.Html.Parser;

namespace Engine;

/// <summary>Takes from an HTML document what pages can show. Whatever it says besides is left out.</summary>
internal sealed class PageReader
{
    // Pages come from outside: one that goes beyond this was not written to be read.
    private const int Deepest = 40;
    /// <summary>
    /// Counts elements that became blocks in the whole page, not the text blocks made between them.
    /// </summary>
    private const int MostBlocks = 4000;

    /// <summary>
    /// An img counts too, so a picture within a paragraph splits its text in two.
    /// </summary>
    private static readonly HashSet<string> Blocks =
    [
        "address", "article", "aside", "blockquote", "center", "dd", "details", "div", "dl", "dt", "figcaption", "figure", "footer", "form",
        "h1", "h2", "h3", "h4", "h5", "h6", "header", "hr", "img", "li", "main", "nav", "ol", "p", "section", "summary", "table", "tbody",
        "td", "tfoot", "th", "thead", "tr", "ul",
    ];

    /// <summary>
    /// Left out with everything inside them, both as blocks and within text.
    /// </summary>
    private static readonly HashSet<string> Unseen =
    [
        "audio", "button", "canvas", "embed", "head", "iframe", "input", "noscript", "object", "rp", "script", "select", "style", "svg", "template",
        "textarea", "title", "video",
    ];

    private readonly PageTextWriter text = new();
    private int count;

    /// <summary>Any thread may call it.</summary>
    public static async Task<PageBlock> Read(string html, CancellationToken token)
    {
        using var document = await new HtmlParser().ParseDocumentAsync(html, token);
        var page = new PageBlock("body", []);
        // The tree holds strings and numbers taken from the document, no nodes, so it outlives the
        // document's disposal.
        if (document.Body is { } body)
            new PageReader().Read(page, body, 0);
        return page;
    }

    private void Read(PageBlock block, IElement parent, int depth)
    {
        foreach (var node in parent.ChildNodes)
        {
            if (node is not IElement element || !IsBlock(element, depth))
            {
                ReadInline(node, depth);
                continue;
            }
            // Words before the child must be taken first, or they would end up inside it.
            AddText(block);
            // Ends this parent here, leaving out its later siblings too. The parents above go on
            // until their own next block, where the count stops them as well.
            if (depth == Deepest || ++count > MostBlocks)
                return;
            var child = new PageBlock(element.LocalName, [.. element.ClassList])
            {
                Id = element.Id ?? "",
                Address = element.GetAttribute(element.LocalName == "img" ? "src" : "href") ?? "",
                Size = element.LocalName == "img" ? new Vector2(Pixels(element, "width"), Pixels(element, "height")) : default,
            };
            block.Children.Add(child);
            Read(child, element, depth + 1);
        }
        AddText(block);
    }

    /// <summary>
    /// Whether it stands below what comes before it. A link with a class does: it is a button, or a row that can be tapped.
    /// </summary>
    private static bool IsBlock(IElement element, int depth) => !Unseen.Contains(element.LocalName)
        && (Blocks.Contains(element.LocalName) || (element.LocalName == "a" && element.ClassList.Length > 0)
            || (depth < Deepest && element.Children.Any(child => IsBlock(child, depth + 1))));

    /// <summary>Text among blocks becomes one itself.</summary>
    private void AddText(PageBlock block)
    {
        // Blanks between tags give null, and so no empty block.
        if (text.Take() is { } words)
            block.Children.Add(new PageBlock("text", []) { Text = words });
    }

    private void ReadInline(INode node, int depth)
    {
        if (node is IText words)
            text.Write(words.Data);
        // A text node ends here, as do comments, which are neither text nor element.
        if (node is not IElement element || depth == Deepest || Unseen.Contains(element.LocalName))
            return;
        if (element.LocalName == "br")
        {
            text.Break();
            return;
        }
        var tags = PageStyle.Inline(element.LocalName);
        // Unknown elements such as span get empty tags, so their words pass through plain. Nothing
        // returns between Begin and End, which must stay paired because End takes the link that
        // Begin put on the stack.
        text.Begin(tags, element.LocalName == "a" ? element.GetAttribute("href") ?? "" : "");
        // An rt is a reading for the letters just before it: in a ruby element with 漢 and the rt
        // かん, one letter gets a reading of two. Only text directly inside the rt counts.
        foreach (var child in element.ChildNodes)
            if (child is IElement { LocalName: "rt" } reading)
                text.Read(string.Concat(reading.ChildNodes.OfType<IText>().Select(static part => part.Data)));
            else
                ReadInline(child, depth + 1);
        text.End(tags);
    }

    /// <summary>
    /// Takes plain numbers only: "120.5" is read, while "50%", "-3" or a missing attribute give 0,
    /// which leaves the size to the picture. "99999" is held to 4000.
    /// </summary>
    private static float Pixels(IElement element, string name) =>
        float.TryParse(element.GetAttribute(name), NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var value) ? Math.Min(value, 4000) : 0;
}
