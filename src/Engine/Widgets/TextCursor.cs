/*
 * Draws text marks from the layout of the Label on the same object, which has to be there. Show
 * stores what to mark, Blink has to be called again and again to switch the caret on and off, and
 * Draw paints from that state.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The marks that a text field draws over its label: the caret, the selection, and the line below what is being composed.</summary>
internal sealed class TextCursor : Graphic
{
    private const float BlinkTime = 0.5f;

    private bool isShown;
    private bool isLit;
    private float changed;
    private int caret;
    /// <summary>
    /// End is exclusive, and an empty range draws nothing.
    /// </summary>
    private (int Start, int End) selection;
    private (int Start, int End) composing;

    public Caret Caret => Get<Label>()!.Layout.CaretAt(caret);

    /// <summary>
    /// Restarts the blinking, so the caret stays lit for the first half second after each call.
    /// </summary>
    public void Show(bool shown, int at, (int, int) selected, (int, int) composed)
    {
        (isShown, isLit, changed) = (shown, true, Run.Clock.RealTime);
        (caret, selection, composing) = (at, selected, composed);
        Object.Touch();
    }

    public void Blink()
    {
        // Even half seconds are lit: 0.7 seconds gives 1 and is dark, 1.2 gives 2 and is lit.
        var lit = (int)((Run.Clock.RealTime - changed) / BlinkTime) % 2 == 0;
        if (lit == isLit)
            return;
        isLit = lit;
        Object.Touch();
    }

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (!isShown)
            return;
        var text = Get<Label>()!.Layout;
        using var paint = new SKPaint { Color = new SKColor(0x13, 0xA0, 0xA1, (byte)(70 * alpha)) };
        foreach (var part in Parts(text, selection))
            canvas.DrawRect(part, paint);
        paint.Color = Get<Label>()!.Color.WithAlpha(alpha).ToSkia();
        // Starts 3 above the bottom and is 2 high, which leaves 1 free below.
        foreach (var part in Parts(text, composing))
            canvas.DrawRect(part.Left, part.Bottom - 3, part.Width, 2, paint);
        var at = text.CaretAt(caret);
        if (isLit)
            canvas.DrawRect(at.X - 1, at.Top + at.Height * 0.1f, 2, at.Height * 0.8f, paint);
    }

    /// <summary>One rectangle for each letter and each line on which the range stands.</summary>
    private static IEnumerable<SKRect> Parts(TextLayout text, (int Start, int End) range)
    {
        for (var i = range.Start; i < range.End; i++)
        {
            // A step that ends on another line, as over a line break, or that does not lead to the
            // right gives no rectangle.
            var (from, to) = (text.CaretAt(i), text.CaretAt(i + 1));
            if (from.Top == to.Top && to.X > from.X)
                yield return new SKRect(from.X, from.Top, to.X, from.Top + from.Height);
        }
    }
}
