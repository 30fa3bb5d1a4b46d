/*
 * Walks the tree of elements and draws it on a canvas. DrawAll takes the children in order, and
 * Draw places the canvas and chooses by tag: groups, rows and rooms come back to DrawAll, while
 * the rest ends as an outline in Path and Paint. Effects on a whole group go through Layered,
 * Blurred and Rimmed, and the last two draw on a surface aside first. The picked colour and the
 * view of the room are fields that change while drawing, so a painter can do only one picture at a
 * time.
 */
using ContentBuilder.Heroines;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>Draws the elements of a picture; <c>content/Art/About.txt</c> says what there is.</summary>
internal sealed partial class Painter(Cast cast, Palette palette)
{
    /// <summary>
    /// "atop" draws just where something is already, and "outside" takes away what lies beneath.
    /// </summary>
    private static readonly Dictionary<string, SKBlendMode> Blends = new()
    {
        ["screen"] = SKBlendMode.Screen, ["soft"] = SKBlendMode.SoftLight, ["atop"] = SKBlendMode.SrcATop, ["outside"] = SKBlendMode.DstOut,
    };

    private const int RimSteps = 20;

    public void Draw(SKCanvas canvas, Markup picture) => DrawAll(canvas, new Element(picture, null));

    private void DrawAll(SKCanvas canvas, Element around)
    {
        foreach (var element in around.Children)
            try
            {
                Draw(canvas, element);
            }
            catch (FormatException e)
            {
                // A number or colour that cannot be read does not know where it stands; here it
                // gets the file and line of its element. The rest of the picture is not drawn
                // then.
                throw element.Wrong(e.Message);
            }
    }

    private void Draw(SKCanvas canvas, Element element)
    {
        // Going back to this count undoes what Place did to the canvas, whatever the branches have
        // saved since.
        var before = canvas.Save();
        Place(canvas, element);
        switch (element.Tag)
        {
            // The rim is made inside the layer, so alpha, blur and shadow count for the thing
            // together with its rim.
            case "g": Layered(canvas, element, on => Rimmed(on, element, rimmed => DrawAll(rimmed, element))); break;
            case "heroine": Layered(canvas, element, on => Heroine(on, element)); break;
            case "row": Row(canvas, element); break;
            case "scatter": Scatter(canvas, element); break;
            case "books": Books(canvas, element); break;
            case "room": Room(canvas, element); break;
            case "wall" or "side" or "floor" or "stand": Plane(canvas, element); break;
            case "block": Block(canvas, element); break;
            default:
                using (var path = Path(element))
                    Paint(canvas, element, path);
                break;
        }
        canvas.RestoreToCount(before);
    }

    private static void Place(SKCanvas canvas, Element element)
    {
        // The order matters: turn, scale and clip each work in the coordinates the step before has
        // left. The tags named here are placed in space or read their place otherwise.
        if (element["at"] is not null && element.Tag is not ("room" or "wall" or "side" or "floor" or "stand" or "block"))
            canvas.Translate(element.Pair("at"));
        // For a scatter this is the range from which each copy gets its own turn.
        if (element["turn"] is not null && element.Tag != "scatter")
            canvas.RotateDegrees(element.Number("turn"));
        if (element["scale"] is not null)
            canvas.Scale(element.Pair("scale").X, element.Pair("scale").Y);
        if (element["clip"] is { } clip)
        {
            // Text with a letter in it is taken as path data. Numbers alone mean a rectangle, "0 0
            // 80 40", with a fifth as the radius of its corners.
            using var path = Element.TrySplit(clip) is [var x, var y, var w, var h, .. var round]
                ? Rounded(SKRect.Create(x, y, w, h), round is [var r] ? r : 0) : SKPath.ParseSvgPathData(clip) ?? throw element.Wrong("clips by no outline");
            canvas.ClipPath(path, antialias: true);
        }
    }

    /// <summary>Draws something as a whole, if it is to be seen through, blurred, mixed, or to throw a shadow.</summary>
    private void Layered(SKCanvas canvas, Element element, Action<SKCanvas> draw)
    {
        var alpha = element.Number("alpha", 1);
        if (element.Number("blur") is > 0 and var blur)
        {
            Blurred(canvas, blur, alpha, Blend(element), draw);
            return;
        }
        // With nothing to apply to the whole, a layer would be wasted. "whole" asks for one all
        // the same, so that blending inside the element meets just the element's own pixels.
        if (alpha >= 1 && !element.Has("shadow") && !element.Has("blend") && element["whole"] is null)
        {
            draw(canvas);
            return;
        }
        // Only the alpha of the white counts. It is applied when the layer is restored, to the
        // finished group, so overlapping parts do not show through each other.
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * alpha)), BlendMode = Blend(element) };
        if (element["shadow"]?.Split(' ') is [var x, var y, var soft, var colour])
            paint.ImageFilter = SKImageFilter.CreateDropShadow(Number(x), Number(y), Number(soft), Number(soft), Colour(element, colour));
        canvas.SaveLayer(paint);
        draw(canvas);
        canvas.Restore();
        paint.ImageFilter?.Dispose();
    }

    /// <summary>What is out of focus is drawn with fewer pixels: nobody sees them, and they take most of the time.</summary>
    private static void Blurred(SKCanvas canvas, float blur, float alpha, SKBlendMode blend, Action<SKCanvas> draw)
    {
        var (matrix, area) = (canvas.TotalMatrix, canvas.DeviceClipBounds);
        // From the element's units to pixels of the canvas, since the blur is done on an image.
        blur *= matrix.MapRadius(1);
        // A blur of up to 1.4 pixels keeps full size; one of 2.8 gets half the pixels each way and
        // one of 14 a tenth, both blurred by 1.4 there. Beyond that the share stays at a tenth and
        // the blur in the small image grows.
        var share = Math.Clamp(1.4f / blur, 0.1f, 1);
        using var image = Aside(canvas, share, draw);
        using var filter = SKImageFilter.CreateBlur(blur * share, blur * share, SKShaderTileMode.Clamp);
        var whole = SKRectI.Create(image.Width, image.Height);
        // The filter tells in part which piece of its image holds the result; that piece, not the
        // whole image, is stretched over the area below.
        using var soft = image.ApplyImageFilter(filter, whole, whole, out var part, out SKPointI _);
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * alpha)), BlendMode = blend };
        canvas.Save();
        ClipToSeen(canvas, soft, part, area, 0);
        canvas.DrawImage(soft, part, area, new SKSamplingOptions(SKCubicResampler.Mitchell), paint);
        canvas.Restore();
    }

    /// <summary>With a rim things look like stickers and stand out on any ground.</summary>
    private void Rimmed(SKCanvas canvas, Element element, Action<SKCanvas> draw)
    {
        if (element["rim"]?.Split(' ') is not [var wide, var colour])
        {
            draw(canvas);
            return;
        }
        using var image = Aside(canvas, 1, draw);
        // SrcIn keeps the image's alpha and replaces its colours, which leaves a silhouette in the
        // colour of the rim.
        using var filter = SKColorFilter.CreateBlendMode(Colour(element, colour), SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = filter };
        // Both must be read before ClipToSeen, which resets the matrix and narrows the clip.
        var (area, reach) = (canvas.DeviceClipBounds, Number(wide) * canvas.TotalMatrix.MapRadius(1));
        canvas.Save();
        ClipToSeen(canvas, image, image.Info.Rect, area, reach);
        // Twenty silhouettes, 18 degrees apart on a circle as wide as the rim, make up its outer
        // edge; the image itself then covers their middle.
        for (var i = 0; i < RimSteps; i++)
        {
            var (y, x) = MathF.SinCos(MathF.Tau * i / RimSteps);
            canvas.DrawImage(image, area.Left + x * reach, area.Top + y * reach, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
        canvas.DrawImage(image, area.Left, area.Top, SKSamplingOptions.Default);
        canvas.Restore();
    }

    /// <summary>
    /// Readies the canvas, now in its own pixels, for a part of an image that fills an area: most of it is often empty, and not worth
    /// the work.
    /// </summary>
    /// <param name="reach">How far it is going to be moved.</param>
    private static void ClipToSeen(SKCanvas canvas, SKImage image, SKRectI part, SKRectI area, float reach)
    {
        using var pixels = image.PeekPixels();
        // Starts inside out, so that the first row with something in it sets all four sides. If
        // none has, the width stays negative and the clip becomes empty.
        var seen = new SKRectI(part.Right, part.Bottom, part.Left, part.Top);
        for (var y = part.Top; y < part.Bottom; y++)
            if (pixels.GetPixelSpan<uint>(part.Left, y)[..part.Width] is var row && row.IndexOfAnyExcept(0u) is >= 0 and var first)
                seen = SKRectI.Union(seen, new SKRectI(part.Left + first, y, part.Left + row.LastIndexOfAnyExcept(0u) + 1, y + 1));
        // From here on the canvas counts in device pixels, so callers save it before and restore
        // it after.
        canvas.ResetMatrix();
        // What is made larger flows into its neighbours.
        var (scale, edge) = (new SKPoint(area.Width / (float)part.Width, area.Height / (float)part.Height), 3);
        // With an area from 100, a part from 0 and a scale of 10, pixels seen from 5 clip from 100
        // + (5 - 3) * 10 = 120, less the reach.
        canvas.ClipRect(seen.Width < 0 ? SKRect.Empty : SKRect.Create(
            area.Left + (seen.Left - part.Left - edge) * scale.X - reach, area.Top + (seen.Top - part.Top - edge) * scale.Y - reach,
            (seen.Width + 2 * edge) * scale.X + 2 * reach, (seen.Height + 2 * edge) * scale.Y + 2 * reach));
    }

    /// <summary>Draws on a surface of its own what belongs where the canvas now draws, with more or fewer pixels.</summary>
    private static SKImage Aside(SKCanvas canvas, float share, Action<SKCanvas> draw)
    {
        var area = canvas.DeviceClipBounds;
        // Rounded up, and at least one pixel, since a surface cannot be empty: 205 pixels at a
        // tenth give 21.
        var (width, height) = (MathF.Ceiling(MathF.Max(1, area.Width) * share), MathF.Ceiling(MathF.Max(1, area.Height) * share));
        using var surface = SKSurface.Create(new SKImageInfo((int)width, (int)height));
        surface.Canvas.Clear();
        // First the canvas's own matrix, then the move that brings the corner of the area to zero,
        // then the scale; so drawings land where they would have, seen from that corner. The
        // caller disposes the image.
        var aside = canvas.TotalMatrix.PostConcat(SKMatrix.CreateTranslation(-area.Left, -area.Top));
        surface.Canvas.SetMatrix(aside.PostConcat(SKMatrix.CreateScale(share, share)));
        draw(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>
    /// A heroine in a pose, with her eyes at her place. What stands inside her element is held: her hands are drawn over it
    /// once more, and her forearms with <c>hug="yes"</c>.
    /// </summary>
    private void Heroine(SKCanvas canvas, Element element)
    {
        var model = cast.Model((int)element.Number("id"), (int)element.Number("costume", 1));
        var portrait = new Portrait(model, (int)element.Number("pose", 1), (int)element.Number("face", 1), (int)element.Number("facing"))
        {
            Changes = [.. (element["set"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static change => change.Split('='))
                .Select(static pair => (Enum.Parse<CharacterParameter>(pair[0]), Number(pair[1])))],
        };
        // Her colours do not pass through Colour, so tint and haze are laid over her as a filter
        // on a layer.
        using var light = Light(element);
        if (light is not null)
            canvas.SaveLayer(light);
        // Moves her down by the height of her eyes, which puts them at the element's place.
        canvas.Translate(0, model.EyeLevel);
        portrait.Draw(canvas);
        if (element.Children.Any())
        {
            // What she holds is placed from her eyes, so the move is undone for it and made again
            // for the hands.
            canvas.Translate(0, -model.EyeLevel);
            DrawAll(canvas, element);
            canvas.Translate(0, model.EyeLevel);
            portrait.DrawHands(canvas, element["hug"] == "yes");
        }
        if (light is not null)
            canvas.Restore();
    }

    /// <summary>
    /// No name means plain drawing over, while an unknown one is a mistake in the markup.
    /// </summary>
    private static SKBlendMode Blend(Element element) =>
        element["blend"] is not { } name ? SKBlendMode.SrcOver
        : Blends.TryGetValue(name, out var mode) ? mode
        : throw element.Wrong($"no way to blend '{name}'");

    private static float Number(string text) => float.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
}
