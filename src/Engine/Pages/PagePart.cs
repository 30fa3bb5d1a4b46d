/*
 * Draws the pieces of a page, each at a place fixed when it was made. One paint is handed from
 * part to part, so a part sets the colour it needs and must leave the paint filling, without a
 * shader, for the next. Canvas clips and shifts are likewise undone before a part returns. The
 * alpha given to Draw fades the part as a whole, on top of its colours' own.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Something drawn at its place on a page.</summary>
internal abstract class PagePart
{
    public abstract void Draw(SKCanvas canvas, SKPaint paint, float alpha);

    protected static SKColor Faded(Color color, float alpha) => color.WithAlpha(color.A * alpha).ToSkia();
}

/// <summary>The ground behind a part of the page, and its edge.</summary>
internal sealed class PageBox(SKRect area, PageStyle style, SKRoundRect? within) : PagePart
{
    /// <summary>
    /// The stroke runs centred on the outline, so half of it, 1, lies outside the area.
    /// </summary>
    private const float EdgeWidth = 2;

    public override void Draw(SKCanvas canvas, SKPaint paint, float alpha)
    {
        if (within is not null)
        {
            canvas.Save();
            canvas.ClipRoundRect(within, antialias: true);
        }
        var (top, bottom) = style.Ground;
        // A style without a ground has a clear colour here, and nothing is filled.
        if (top.A > 0)
        {
            // Two equal colours need no shader. With one, the fading is already in its colours, so
            // the paint is opaque white; a faded paint would fade it twice.
            using var shade = top == bottom ? null : SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Bottom),
                [Faded(top, alpha), Faded(bottom, alpha)], SKShaderTileMode.Clamp);
            (paint.Shader, paint.Color) = (shade, shade is null ? Faded(top, alpha) : SKColors.White);
            canvas.DrawRoundRect(area, style.Corner, style.Corner, paint);
            // The shader is disposed at the end of this block, and later parts must not paint with
            // it.
            paint.Shader = null;
        }
        if (style.Bar.A > 0)
        {
            paint.Color = Faded(style.Bar, alpha);
            // A radius of 3, half the width of 6, makes the ends round.
            canvas.DrawRoundRect(new SKRect(area.Left, area.Top + 4, area.Left + 6, area.Bottom - 4), 3, 3, paint);
        }
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (true, EdgeWidth, SKStrokeCap.Round);
        if (style.Edge.A > 0)
        {
            paint.Color = Faded(style.Edge, alpha);
            canvas.DrawRoundRect(area, style.Corner, style.Corner, paint);
        }
        if (style.HasArrow)
        {
            (paint.Color, paint.StrokeWidth) = (Faded(style.Bar.A > 0 ? style.Bar : style.Ink, alpha * 0.6f), 4);
            // With the right edge at 600 the arrow spans 566 to 576, inside the 60 that the "row"
            // class keeps free there.
            var (x, y) = (area.Right - 34, area.MidY);
            canvas.DrawLine(x, y - 10, x + 10, y, paint);
            canvas.DrawLine(x + 10, y, x, y + 10, paint);
        }
        // Letters aside, the parts after this one fill with the same paint and would otherwise
        // draw outlines.
        paint.IsStroke = false;
        if (within is not null)
            canvas.Restore();
    }
}

internal sealed class PageLetters(TextLayout text, float x, float y) : PagePart
{
    public override void Draw(SKCanvas canvas, SKPaint paint, float alpha)
    {
        canvas.Save();
        // The text draws from its own origin, so the canvas is moved there and back.
        canvas.Translate(x, y);
        text.Draw(canvas, alpha);
        canvas.Restore();
    }
}

/// <param name="letters">From the top of the line to its baseline.</param>
internal sealed class PageUnderline(SKRect letters) : PagePart
{
    public override void Draw(SKCanvas canvas, SKPaint paint, float alpha)
    {
        paint.Color = Faded(PageStyle.Link, alpha * 0.6f);
        canvas.DrawRect(letters.Left, letters.Bottom + 4, letters.Width, 1.5f, paint);
    }
}

internal sealed class PagePicture(SKRect area, PageStyle style, Texture? picture) : PagePart
{
    public override void Draw(SKCanvas canvas, SKPaint paint, float alpha)
    {
        canvas.Save();
        canvas.ClipRoundRect(new SKRoundRect(area, style.Corner), antialias: true);
        // Until there is an image to use, a pale area holds its place.
        if (picture?.Use() is { } image)
        {
            // An image takes only the alpha of the paint's colour: 0.5 gives 127 of 255.
            paint.Color = SKColors.White.WithAlpha((byte)(alpha * 255));
            canvas.DrawImage(image, area, Run.Drawing.Sampling, paint);
        }
        else
        {
            paint.Color = Faded(new Color(0.9f, 0.95f, 0.95f), alpha);
            canvas.DrawRect(area, paint);
        }
        canvas.Restore();
    }
}
