namespace Engine;

/// <summary>How pages look: one sheet for all of them, by the names of their elements and by a few classes.</summary>
internal sealed record PageStyle
{
    public static readonly Color Link = Html("#0B7C7E");

    private static readonly Color Slate = Html("#3B4A57"), Quiet = Html("#5E7080"), Pale = Html("#CFE6E6");

    public float Size { get; init; } = 22;
    public FontWeight Weight { get; init; } = FontWeight.Medium;
    public Color Ink { get; init; } = Slate;
    public float LineHeight { get; init; } = 1.65f;
    public HorizontalAlign Align { get; init; }

    /// <summary>Room above and below; of two neighbours the larger one counts.</summary>
    public float Gap { get; init; } = 14;

    /// <summary>Belongs to what follows, and stands close to it.</summary>
    public bool IsHeading { get; init; }

    /// <summary>The part of the style that its letters have.</summary>
    public TextStyle Letters => new() { Size = Size, Weight = Weight, Color = Ink, LineHeight = LineHeight, Align = Align };

    /// <summary>Room between the edge and what is inside.</summary>
    public Insets Padding { get; init; }

    /// <summary>The colours behind the element, from top to bottom.</summary>
    public (Color Top, Color Bottom) Ground { get; init; }
    public Color Edge { get; init; }
    public float Corner { get; init; }

    /// <summary>A coloured stroke at its left.</summary>
    public Color Bar { get; init; }

    /// <summary>Shows that a tap leads on.</summary>
    public bool HasArrow { get; init; }

    /// <summary>The style of each element, and the changes that each class adds.</summary>
    private static readonly Dictionary<string, Func<PageStyle, PageStyle>> Sheet = new()
    {
        ["h1"] = static s => s with { Size = 34, Weight = FontWeight.Bold, LineHeight = 1.35f, Gap = 22, IsHeading = true },
        ["h2"] = static s => s with
        {
            Size = 26, Weight = FontWeight.Bold, LineHeight = 1.4f, Gap = 34, IsHeading = true, Padding = new Insets(18, 0, 0, 0), Bar = Html("#22B8B8"),
        },
        ["h3"] = static s => s with { Size = 23, Weight = FontWeight.Bold, Ink = Link, Gap = 24, IsHeading = true },
        ["li"] = static s => s with { Gap = 6, Padding = new Insets(38, 0, 0, 0) },
        ["th"] = static s => s with
        {
            Weight = FontWeight.Bold, Size = 20, Ground = (Html("#E4F4F4"), Html("#E4F4F4")), Padding = new Insets(16, 10, 16, 10), Gap = 0,
        },
        ["td"] = static s => s with { Size = 20, Padding = new Insets(16, 10, 16, 10), Gap = 0 },
        ["tr"] = static s => s with { Gap = 0 },
        ["table"] = static s => s with { Edge = Pale, Corner = 14, Gap = 18 },
        ["hr"] = static s => s with { Edge = Pale, Gap = 24 },
        ["img"] = static s => s with { Corner = 16, Gap = 20 },
        ["lead"] = static s => s with { Ink = Quiet },
        ["date"] = static s => s with { Ink = Quiet, Size = 19, Gap = 4 },
        ["right"] = static s => s with { Align = HorizontalAlign.Right, Gap = 26 },
        ["center"] = static s => s with { Align = HorizontalAlign.Center },
        ["note"] = static s => s with { Ground = (Html("#FFF4EE"), Html("#FFF4EE")), Corner = 16, Padding = new Insets(22, 16, 22, 16), Gap = 20 },
        ["row"] = static s => s with
        {
            Ground = (Color.White, Color.White), Edge = Pale, Corner = 18, Padding = new Insets(26, 18, 60, 18), Gap = 12, LineHeight = 1.5f, HasArrow = true,
        },
        ["button"] = static s => s with
        {
            Size = 24, Weight = FontWeight.Bold, Ink = Color.White, Align = HorizontalAlign.Center, LineHeight = 1.4f,
            Ground = (Html("#1A9A9B"), Html("#0B7C7E")), Corner = 20, Padding = new Insets(30, 19, 30, 19), Gap = 16,
        },
        ["warm"] = static s => s with { Ground = (Html("#E8604F"), Html("#CC4338")) },
        ["quiet"] = static s => s with { Ink = Link, Ground = (Color.White, Color.White), Edge = Html("#22B8B8") },
    };

    /// <summary>Letters look like those around, unless the sheet says something else.</summary>
    public static PageStyle Of(PageBlock block, PageStyle around)
    {
        var style = new PageStyle { Size = around.Size, Weight = around.Weight, Ink = around.Ink, LineHeight = around.LineHeight, Align = around.Align };
        foreach (var name in block.Classes.Prepend(block.Kind))
            if (Sheet.TryGetValue(name, out var change))
                style = change(style);
        return style;
    }

    /// <summary>The markup around a stretch of text.</summary>
    public static (string Start, string End) Inline(string element) => element switch
    {
        "a" => ($"<color={Link.ToHtml()}>", "</color>"),
        "strong" => ("<weight=700><color=#C8423A>", "</color></weight>"),
        "em" => ("<color=#B5563B>", "</color>"),
        "b" => ("<weight=700>", "</weight>"),
        "small" => ($"<size=18><color={Quiet.ToHtml()}>", "</color></size>"),
        _ => ("", ""),
    };

    private static Color Html(string text) => Color.TryParse(text, out var color) ? color : throw new FormatException(text);
}
