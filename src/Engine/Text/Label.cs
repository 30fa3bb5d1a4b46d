/*
 * Holds a text and its style, and passes them to a TextLayout only when somebody measures or
 * draws. Setters go through Write or Restyle to Changed, which marks the layout as outdated and,
 * on a live label, queues a new layout pass. Each reader calls Settle first and then fits the
 * layout to its own width. They share that one layout, so a height is only valid right after its
 * own Fit.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Engine;

/// <summary>A text in a rectangle.</summary>
public sealed partial class Label : Graphic, ISized
{
    private readonly TextLayout layout = new();
    private TextStyle style = new();
    private string text = "";
    /// <summary>
    /// The text with its places still open. Null until Fill first needs it, and again after Text is
    /// set.
    /// </summary>
    private string? format;
    private bool isSet;

    public Label() => Touchable = false;

    [Authored] public string Text
    {
        // After Fill this is the filled text, not the pattern.
        get => text;
        set
        {
            // Drops the old pattern, so that the next Fill takes its places from the new text.
            format = null;
            Write(value ?? "");
        }
    }

    [Authored] public float FontSize { get => style.Size; set => Restyle(style with { Size = value }); }
    [Authored] public FontWeight Weight { get => style.Weight; set => Restyle(style with { Weight = value }); }
    [Authored] public HorizontalAlign Align { get => style.Align; set => Restyle(style with { Align = value }); }
    [Authored] public VerticalAlign VerticalAlign { get => style.VerticalAlign; set => Restyle(style with { VerticalAlign = value }); }
    [Authored] public bool Wrap { get => style.Wrap; set => Restyle(style with { Wrap = value }); }
    [Authored] public TextOverflow Overflow { get => style.Overflow; set => Restyle(style with { Overflow = value }); }
    [Authored] public float MinFontSize { get => style.MinSize; set => Restyle(style with { MinSize = value }); }
    [Authored] public float LineHeight { get => style.LineHeight; set => Restyle(style with { LineHeight = value }); }
    [Authored] public float LetterSpacing { get => style.LetterSpacing; set => Restyle(style with { LetterSpacing = value }); }

    /// <summary>Shows markup as it was typed: for everything that players write.</summary>
    [Authored] public bool Literal { get => style.Literal; set => Restyle(style with { Literal = value }); }

    [Authored] public TextGradient? Gradient { get => style.Gradient; set => Restyle(style with { Gradient = value }); }
    [Authored] public Color OutlineColor { get => style.OutlineColor; set => Restyle(style with { OutlineColor = value }); }
    [Authored] public float OutlineWidth { get => style.OutlineWidth; set => Restyle(style with { OutlineWidth = value }); }
    [Authored] public Color ShadowColor { get => style.ShadowColor; set => Restyle(style with { ShadowColor = value }); }
    [Authored] public Vector2 Shadow
    {
        get => new(style.ShadowX, style.ShadowY);
        set => Restyle(style with { ShadowX = value.X, ShadowY = value.Y });
    }

    /// <summary>The width without a line break, and the height in the present width.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            Settle();
            var width = layout.PreferredWidth;
            // Lines are limited only if Wrap is on and the two X anchors differ; otherwise the
            // infinite width sets no limit.
            layout.Fit(Wrap && Place.AnchorMin.X != Place.AnchorMax.X ? Place.Width : float.PositiveInfinity);
            return new Vector2(MathF.Ceiling(width), MathF.Ceiling(layout.Height));
        }
    }

    /// <summary>The height that the label's lines take in this width.</summary>
    internal float HeightIn(float width)
    {
        Settle();
        layout.Fit(Wrap ? width : float.PositiveInfinity);
        return MathF.Ceiling(layout.Height);
    }

    /// <summary>
    /// Fills the places {0}, {1} … of the text that the label was made with; that text is kept for the next time. A
    /// number's place can ask for its decimals: {0:2}.
    /// </summary>
    public void Fill(params ReadOnlySpan<object?> values)
    {
        // Only the first Fill copies the text, since later the places in it are already filled.
        // "{0:2}" becomes "{0:F2}", which writes 3.14159 as 3.14, while "{0}" stays as it is.
        format ??= Decimals().Replace(text, static place => $"{{{place.Groups[1].Value}:F{place.Groups[2].Value}}}");
        // Goes through Write because the setter of Text would throw the pattern away.
        Write(string.Format(CultureInfo.InvariantCulture, format, values));
    }

    [GeneratedRegex(@"\{(\d+):(\d+)\}")]
    private static partial Regex Decimals();

    internal TextLayout Layout
    {
        get
        {
            Settle();
            var size = Place.Size;
            layout.Fit(size.X, size.Y);
            return layout;
        }
    }

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        Settle();
        layout.Fit(size.X, size.Y);
        layout.Draw(canvas, alpha);
    }

    protected override void Destroyed() => layout.Dispose();

    private void Write(string value)
    {
        // An equal text stops here, so filling in the same values again causes no new layout.
        if (text == value)
            return;
        text = value;
        Changed();
    }

    private void Restyle(TextStyle value)
    {
        style = value;
        Changed();
    }

    private void Changed()
    {
        // Comes before the test for IsLive, so that a label changed while it is not live is still
        // set anew at its next use.
        isSet = false;
        if (!IsLive)
            return;
        Object.Touch();
        LayoutQueue.Changed(Object);
    }

    private void Settle()
    {
        // Color does not pass through Restyle, so a change of it is noticed only by comparing it
        // here with the colour last handed to the layout.
        if (isSet && style.Color == Color)
            return;
        style = style with { Color = Color };
        layout.Set(text, style);
        isSet = true;
    }
}
