namespace Engine;

/// <summary>How a text is set and painted; lengths are design pixels.</summary>
public sealed record TextStyle
{
    public FontWeight Weight { get; init; } = FontWeight.Medium;
    public float Size { get; init; } = 24;
    /// <summary>Height of a line as a multiple of its largest letters.</summary>
    public float LineHeight { get; init; } = 1.4f;
    public float LetterSpacing { get; init; }
    public HorizontalAlign Align { get; init; }
    public VerticalAlign VerticalAlign { get; init; }
    /// <summary>Whether lines break at the box's width; written line breaks always count.</summary>
    public bool Wrap { get; init; } = true;
    public TextOverflow Overflow { get; init; }
    /// <summary>The smallest size that <see cref="TextOverflow.Shrink"/> may reach.</summary>
    public float MinSize { get; init; } = 12;
    /// <summary>Shows markup as it was typed: for everything that players write.</summary>
    public bool Literal { get; init; }

    public Color Color { get; init; } = Color.Black;
    /// <summary>Takes the place of <see cref="Color"/>, whose alpha stays; coloured parts keep their own colour.</summary>
    public TextGradient? Gradient { get; init; }
    public Color OutlineColor { get; init; } = Color.White;
    public float OutlineWidth { get; init; }
    public Color ShadowColor { get; init; }
    public float ShadowX { get; init; }
    public float ShadowY { get; init; } = 2;
    public float ShadowSoftness { get; init; } = 2;

    /// <summary>Whether a text laid out in the other style could only differ in its paint.</summary>
    internal bool MeasuresLike(TextStyle other) => ReferenceEquals(this, other)
        || Weight == other.Weight && Size == other.Size && LineHeight == other.LineHeight
        && LetterSpacing == other.LetterSpacing && Align == other.Align && VerticalAlign == other.VerticalAlign
        && Wrap == other.Wrap && Overflow == other.Overflow && MinSize == other.MinSize && Literal == other.Literal;
}

/// <summary>Four corner colours, spread over the letters of a whole text.</summary>
public sealed record TextGradient(Color TopLeft, Color TopRight, Color BottomLeft, Color BottomRight)
{
    /// <summary>Four colours, or two from top to bottom.</summary>
    internal static TextGradient? Read(string text)
    {
        var words = text.Split(' ');
        var colors = new Color[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!Color.TryParse(words[i], out colors[i]))
                return null;
        return colors switch
        {
            [var topLeft, var topRight, var bottomLeft, var bottomRight] => new TextGradient(topLeft, topRight, bottomLeft, bottomRight),
            [var top, var bottom] => new TextGradient(top, top, bottom, bottom),
            _ => null,
        };
    }
}

public enum FontWeight
{
    Thin = 100, ExtraLight = 200, Light = 300, Regular = 400, Medium = 500,
    SemiBold = 600, Bold = 700, ExtraBold = 800, Black = 900,
}

public enum HorizontalAlign { Left, Center, Right }

public enum VerticalAlign { Top, Middle, Bottom }

/// <summary>What happens to a text that is larger than its box.</summary>
public enum TextOverflow
{
    /// <summary>The text runs over the edges.</summary>
    Overflow,
    /// <summary>The text is cut and ends in …</summary>
    Ellipsis,
    /// <summary>The text is set smaller, down to the smallest size, and then cut.</summary>
    Shrink,
}
