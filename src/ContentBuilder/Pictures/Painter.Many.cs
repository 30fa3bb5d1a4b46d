/*
 * Draws many things from one element: Row and Scatter repeat what stands inside it, and Books
 * makes up its rectangles itself. Chance comes from a generator seeded by the element, so the same
 * markup gives the same picture. The order in which random numbers are taken is therefore part of
 * the result, and one more or one fewer changes what follows. While a copy is drawn, Pick sets the
 * colour that "pick" stands for, which Colour in the same class reads.
 */
using SkiaSharp;

namespace ContentBuilder.Pictures;

internal sealed partial class Painter
{
    /// <summary>Copies one after another, each a step further; <c>stray</c> and <c>grow</c> take them out of line.</summary>
    private void Row(SKCanvas canvas, Element element)
    {
        var (step, stray, random) = (element.Pair("step"), element.Pair("stray"), new Random((int)element.Number("seed", 1)));
        var colours = Colours(element);
        for (var i = 0; i < (int)element.Number("count"); i++)
        {
            canvas.Save();
            // Stray goes both ways: with a step of 40 and a stray of 5, the copy with index 2
            // stands between 75 and 85. The two numbers are taken even when there is no stray.
            canvas.Translate(step.X * i + stray.X * (random.NextSingle() * 2 - 1), step.Y * i + stray.Y * (random.NextSingle() * 2 - 1));
            canvas.Scale(Between(element, "grow", random, 1));
            Pick(colours, i, () => DrawAll(canvas, element));
            canvas.Restore();
        }
    }

    /// <summary>Copies at random places, always the same ones for the same seed; circles can be kept <c>clear</c> of them.</summary>
    private void Scatter(SKCanvas canvas, Element element)
    {
        var random = new Random((int)element.Number("seed", 1));
        var colours = Colours(element);
        if (element.Numbers("in") is not [var left, var top, var width, var height])
            throw element.Wrong("needs the area to scatter in");
        // Three numbers a circle: its centre and its radius, measured like the area itself.
        var clear = element.Numbers("clear").Chunk(3).ToArray();
        for (var i = 0; i < (int)element.Number("count"); i++)
        {
            var (x, y) = (random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
            if (element["round"] is not null)
            {
                // Brings the point into a circle: the division leaves just the direction, and the
                // root of a random number becomes the distance, so that copies do not crowd in the
                // middle. From (0.6, 0.8) and 0.25 comes (0.3, 0.4). The 0.01 keeps a point near
                // the middle from a division by zero.
                var reach = MathF.Sqrt(random.NextSingle()) / MathF.Max(0.01f, MathF.Sqrt(x * x + y * y));
                (x, y) = (x * reach, y * reach);
            }
            (x, y) = (left + width * (x + 1) / 2, top + height * (y + 1) / 2);
            // A copy that falls into a circle is dropped and not placed anew, so fewer than count
            // may appear. It also takes no numbers for turn, size or colour, so the copies after
            // it change.
            if (clear.Any(IsIn))
                continue;
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(Between(element, "turn", random, 0));
            canvas.Scale(Between(element, "grow", random, 1));
            var alpha = Between(element, "see", random, 1);
            using var glaze = alpha < 1 ? new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * alpha)) } : null;
            // The layer fades the copy as a whole; otherwise its overlapping parts would show
            // through each other.
            if (glaze is not null)
                canvas.SaveLayer(glaze);
            Pick(colours, random.Next(colours.Length), () => DrawAll(canvas, element));
            if (glaze is not null)
                canvas.Restore();
            canvas.Restore();

            bool IsIn(float[] circle) => SKPoint.Distance(new SKPoint(x, y), new SKPoint(circle[0], circle[1])) < circle[2];
        }
    }

    /// <summary>Books that stand side by side on a board, to the right and upwards, some leaning.</summary>
    private void Books(SKCanvas canvas, Element element)
    {
        var random = new Random((int)element.Number("seed", 1));
        var colours = Colours(element);
        float length = element.Number("length"), tall = element.Number("tall", 80), thick = element.Number("thick", 18), at = 0;
        using var paint = new SKPaint { IsAntialias = true };
        while (true)
        {
            // With the usual measures books are 10.8 to 25.2 thick and 57.6 to 80 tall.
            var (w, h) = (thick * (0.6f + 0.8f * random.NextSingle()), tall * (0.72f + 0.28f * random.NextSingle()));
            var leans = random.Next(9) == 0;
            // The first book that does not fit ends the row, so a length of zero draws none.
            if (at + w + (leans ? h * 0.2f : 0) > length)
                return;
            var colour = colours[random.Next(colours.Length)];
            canvas.Save();
            canvas.Translate(at, 0);
            if (leans)
            {
                // Turned about its lower right corner. The sine of 11 degrees is about 0.19, so
                // the top leans over by that share of the height; a leaning book 70 tall takes 14
                // more of the board.
                canvas.RotateDegrees(11, w, 0);
                canvas.Translate(h * 0.19f, 0);
                at += h * 0.2f;
            }
            Fill(new SKRect(0, -h, w, 0), colour);
            // Colour adds such a step to those the colour already has: "wood-1" becomes "wood-0.1"
            // here.
            Fill(new SKRect(0, -h, w * 0.28f, 0), colour + "+0.9");
            Fill(new SKRect(w * 0.8f, -h, w, 0), colour + "-1");
            // One of three: no band, a narrow one from 0.84 to 0.78 of the height, or a wide one
            // down to 0.6.
            var band = random.Next(3);
            if (band > 0)
                Fill(new SKRect(0, -h * 0.84f, w, -h * (band == 1 ? 0.78f : 0.6f)), band == 1 ? "#FFE9B0" : "#FFFFFF@0.85");
            canvas.Restore();
            at += w + 0.6f;
        }

        void Fill(SKRect area, string colour)
        {
            paint.Color = Colour(element, colour);
            canvas.DrawRect(area, paint);
        }
    }

    /// <summary>
    /// Takes a random number only if the element gives a range, so adding one also moves the copies
    /// that follow.
    /// </summary>
    private static float Between(Element element, string name, Random random, float usual) =>
        element.Numbers(name) is [var from, var to] ? from + (to - from) * random.NextSingle() : usual;

    /// <summary>
    /// Without colours of its own the element gives "pick", which Pick replaces with the colour
    /// already picked outside.
    /// </summary>
    private static string[] Colours(Element element) => element["pick"]?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? ["pick"];

    private void Pick(string[] colours, int index, Action draw)
    {
        var before = picked;
        // Replacing "pick" lets rows stand in rows: an inner "pick-0.5" within "wood-1" becomes
        // "wood-1-0.5". The outer colour comes back after the drawing.
        picked = colours[index % colours.Length].Replace("pick", before);
        draw();
        picked = before;
    }
}
