/*
 * Turns the colour texts of an element into paint and puts outlines on the canvas with it. Paint
 * draws shadow, fill and line; for the last two Ink sets a plain colour or a gradient. Ink gets
 * its colours from Colour, which puts in the picked colour, sums up the steps, asks the palette
 * and applies tint and haze. The picked colour is state of the painter that Pick changes while a
 * copy is drawn. Things that bring their own colours get the same light through a filter instead.
 */
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

internal sealed partial class Painter
{
    /// <summary>The colour that stands for <c>pick</c>: each copy in a row or a scatter takes the next one.</summary>
    private string picked = "#FFFFFF";

    /// <summary>Fills an outline and draws its line, softened and mixed as the element says.</summary>
    private void Paint(SKCanvas canvas, Element element, SKPath path)
    {
        using var paint = new SKPaint { IsAntialias = true, BlendMode = Blend(element) };
        var blur = element.Number("blur");
        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        // Needs exactly four parts: the way right, the way down, the softness and the colour.
        // Drawn first, so that fill and line cover it.
        if (element["shadow"]?.Split(' ') is [var x, var y, var size, var colour])
        {
            using var edge = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Number(size));
            using var shade = new SKPaint { IsAntialias = true, Color = Colour(element, colour), MaskFilter = edge };
            canvas.Save();
            canvas.Translate(Number(x), Number(y));
            canvas.DrawPath(path, shade);
            canvas.Restore();
        }
        paint.MaskFilter = soft;
        var alpha = element.Number("alpha", 1);
        if (element.Has("fill"))
        {
            Ink(paint, element, element["fill"]!, path.Bounds, alpha);
            canvas.DrawPath(path, paint);
        }
        // The same paint goes on to the line, which therefore keeps the blur and the blend mode;
        // as it comes after the fill, its inner half covers the fill's edge.
        if (!element.Has("line"))
            return;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = element.Number("width", 3);
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.StrokeCap = element["cap"] == "flat" ? SKStrokeCap.Butt : SKStrokeCap.Round;
        // Fewer than two numbers make no dash, and the line is drawn through.
        using var dash = element.Numbers("dash") is [_, _, ..] and var parts ? SKPathEffect.CreateDash(parts, 0) : null;
        paint.PathEffect = dash;
        Ink(paint, element, element["line"]!, path.Bounds, alpha);
        canvas.DrawPath(path, paint);
    }

    private void Ink(SKPaint paint, Element element, string text, SKRect area, float alpha)
    {
        var colors = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(colour => Colour(element, colour)).ToArray();
        // The paint may still hold the gradient of the fill, which would win over a plain colour.
        paint.Shader = null;
        // A single colour has its own alpha multiplied: 128 at alpha 0.5 gives 64. With a gradient
        // only the alpha of this white counts, and it fades the whole shader.
        paint.Color = colors is [var one] ? one.WithAlpha((byte)(one.Alpha * alpha)) : SKColors.White.WithAlpha((byte)(255 * alpha));
        if (colors.Length < 2)
            return;
        // Stops count only if there is one for each colour. Since they are handed down from outer
        // elements, their number may not fit; null spreads the colours evenly.
        var stops = element.Numbers("stops") is { Length: > 0 } own && own.Length == colors.Length ? own : null;
        var way = element["way"] ?? "down";
        if (way.StartsWith("out", StringComparison.Ordinal))
        {
            // Either "out" alone, from the middle of the area to half its longer side, or "out 10
            // 20 50" for a centre at (10, 20) and a radius of 50.
            var (middle, reach) = Element.Split(way[3..]) is [var x, var y, var r]
                ? (new SKPoint(x, y), r) : (new SKPoint(area.MidX, area.MidY), MathF.Max(area.Width, area.Height) / 2);
            // Light ends where its oval does, also in a flat one: else its edge would be seen.
            var shape = element.Tag == "oval" && way == "out" && area.Width > 0 && area.Height > 0
                ? SKMatrix.CreateScale(area.Width / 2 / reach, area.Height / 2 / reach, middle.X, middle.Y) : SKMatrix.Identity;
            // For an oval 200 wide and 100 high, reach is 100 and the matrix scales by 1 and 0.5
            // around the middle, so the round gradient fits the oval.
            paint.Shader = SKShader.CreateRadialGradient(middle, reach, colors, stops, SKShaderTileMode.Clamp, shape);
            return;
        }
        var (from, to) = way switch
        {
            "down" => (new SKPoint(0, area.Top), new SKPoint(0, area.Bottom)),
            "right" => (new SKPoint(area.Left, 0), new SKPoint(area.Right, 0)),
            _ => Element.Split(way) is [var x1, var y1, var x2, var y2] ? (new(x1, y1), new(x2, y2)) : throw element.Wrong($"no way '{way}'"),
        };
        paint.Shader = SKShader.CreateLinearGradient(from, to, colors, stops, SKShaderTileMode.Clamp);
    }

    /// <summary>A colour in the light that falls on the element.</summary>
    private SKColor Colour(Element element, string text)
    {
        try
        {
            // The picked colour goes in before the sum, as it may bring steps of its own:
            // "pick-0.5" with "wood-1" picked becomes "wood-1-0.5" and then "wood-1.5@1".
            var colour = (SKColor)palette.Read(Sum(text.Replace("pick", picked)));
            return Lights(element) is var (tint, haze) ? Lit(colour, tint, haze) : colour;
        }
        catch (FormatException e)
        {
            throw element.Wrong(e.Message);
        }
    }

    /// <summary>A part may make its colour darker that was made darker already: <c>wood-1-0.5@0.5@0.4</c>.</summary>
    private static string Sum(string text)
    {
        if (text.IndexOfAny(Signs) is not (> 0 and var end))
            return text;
        var (steps, alpha) = (0f, 1f);
        for (var at = end; at < text.Length;)
        {
            var next = text.IndexOfAny(Signs, at + 1) is > 0 and var found ? found : text.Length;
            if (text[at] == '@')
                alpha *= Number(text[(at + 1)..next]);
            else
                steps += Number(text[at..next]);
            at = next;
        }
        return FormattableString.Invariant($"{text[..end]}{steps:+0.###;-0.###;+0}@{alpha}");
    }

    private static readonly char[] Signs = ['+', '-', '@'];

    private (SKColor Tint, SKColor Haze)? Lights(Element element)
    {
        if (!element.Has("tint") && !element.Has("haze"))
            return null;
        // The defaults change nothing: white multiplies by one, and a transparent haze covers
        // nothing.
        return (Light("tint", SKColors.White), Light("haze", SKColors.Transparent));

        SKColor Light(string name, SKColor none) => element[name] is { } colour ? (SKColor)palette.Read(colour) : none;
    }

    private static SKColor Lit(SKColor colour, SKColor tint, SKColor haze)
    {
        // Multiplies by the tint, then mixes in the haze by its alpha. Own 200, tint 128 and haze
        // 100 with alpha 51 give 100.4 * 0.8 + 100 * 0.2, cut to 100. The colour's own alpha
        // stays.
        var (keeps, covers) = (1 - haze.Alpha / 255f, haze.Alpha / 255f);
        return new SKColor(
            Part(colour.Red, tint.Red, haze.Red), Part(colour.Green, tint.Green, haze.Green), Part(colour.Blue, tint.Blue, haze.Blue), colour.Alpha);

        byte Part(byte own, byte tinted, byte covering) => (byte)(own * tinted / 255f * keeps + covering * covers);
    }

    /// <summary>The light on an element that brings its own colours.</summary>
    private SKPaint? Light(Element element)
    {
        if (Lights(element) is not var (tint, haze))
            return null;
        var cover = haze.Alpha / 255f;
        float Part(byte tinted) => tinted / 255f * (1 - cover);
        // The sum of Lit as a matrix: each of the first three rows scales one channel and adds the
        // haze's share at its end, and the last row keeps alpha. A change to one of the two must
        // be made in the other. The caller disposes the paint.
        return new SKPaint
        {
            ColorFilter = SKColorFilter.CreateColorMatrix(
            [
                Part(tint.Red), 0, 0, 0, haze.Red / 255f * cover, 0, Part(tint.Green), 0, 0, haze.Green / 255f * cover,
                0, 0, Part(tint.Blue), 0, haze.Blue / 255f * cover, 0, 0, 0, 1, 0,
            ]),
        };
    }
}
