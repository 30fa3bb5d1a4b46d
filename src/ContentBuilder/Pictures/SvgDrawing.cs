/*
 * Makes a Picture from a source file. Build passes on files of other kinds as they are, and for an
 * .svg takes the PNG from the cache or has Draw make it. Header reads density and border from the
 * outermost element, for Build on each call and for Draw to size the pixels.
 */
using System.Globalization;
using System.Xml;
using Engine;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Pictures;

/// <summary>
/// Turns drawn sources into pixels. A drawing says on its outermost element how many pixels each of its units gets
/// (<c>data-density</c>, else 2) and which borders keep their size when it is stretched (<c>data-border</c>).
/// </summary>
internal static class SvgDrawing
{
    public static Picture Build(Source source, Cache cache)
    {
        if (source.Kind != ".svg")
        {
            var file = File.ReadAllBytes(source.File);
            // Decoded only to find out whether it can be; the picture keeps the bytes of the file.
            using var pixels = Texture.Decode(file) ?? throw new InvalidDataException("is no picture");
            return new Picture(file, 1, "0");
        }
        var (density, border) = Header(source.File);
        return new Picture(cache.Get(source.Stamp, "picture", () => Draw(source)), density, border);
    }

    public static byte[] Draw(Source source)
    {
        var (density, _) = Header(source.File);
        using var svg = new SKSvg();
        using var drawing = svg.Load(source.File) ?? throw new InvalidDataException("is no drawing");
        var size = drawing.CullRect;
        // Rounded up so that the edge isn't cut: 10.3 units at density 2 need 21 pixels.
        using var surface = SKSurface.Create(new SKImageInfo(
            (int)MathF.Ceiling(size.Width * density), (int)MathF.Ceiling(size.Height * density), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        // Scale comes before Translate, so the shift counts in units of the drawing: with Left at
        // -5 and density 2, the point -5 lands on pixel 0.
        surface.Canvas.Scale(density);
        surface.Canvas.Translate(-size.Left, -size.Top);
        surface.Canvas.DrawPicture(drawing);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    private static (float Density, string Border) Header(string file)
    {
        // By default the reader throws on a DOCTYPE, which drawings may have; here it is skipped.
        using var reader = XmlReader.Create(file, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        var density = reader.GetAttribute("data-density") is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : 2;
        return (density, reader.GetAttribute("data-border") ?? "0");
    }
}
