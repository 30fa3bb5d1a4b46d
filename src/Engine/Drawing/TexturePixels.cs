/*
 * Converts between textures and arrays of pixels with straight alpha, and builds edited textures
 * on that. Cut, Merge and Turn get an array from ReadPixels, rearrange or mix it, and make a new
 * texture with FromPixels, so their sources stay unchanged. Skia counts rows from the top, so Flip
 * reverses them on the way in and on the way out.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>A colour as four bytes, not premultiplied.</summary>
public readonly record struct Pixel(byte R, byte G, byte B, byte A = 255);

/// <summary>Textures as rows of pixels, which are counted from the bottom left.</summary>
public partial class Texture
{
    public static Texture FromPixels(int width, int height, ReadOnlySpan<Pixel> pixels)
    {
        var rows = Flip(pixels, width, height);
        using var plain = SKImage.FromPixelCopy(Info(width, height), MemoryMarshal.AsBytes(rows.AsSpan()), width * 4);
        // This bitmap has Skia's default format, with premultiplied alpha, and ReadPixels converts
        // into it. FromBitmap then disposes of it.
        var ready = new SKBitmap(width, height);
        plain.ReadPixels(ready.Info, ready.GetPixels());
        return FromBitmap(ready);
    }

    /// <summary>Row after row from the bottom up.</summary>
    public Pixel[] ReadPixels()
    {
        var rows = new Pixel[Width * Height];
        // A render texture that was never drawn has a size but no image, and reads as fully
        // transparent.
        if (Image is null)
            return rows;
        unsafe
        {
            fixed (Pixel* start = rows)
                if (!Image.ReadPixels(Info(Width, Height), (nint)start, Width * 4))
                    throw new InvalidOperationException($"{this} can't be read");
        }
        return Flip(rows, Width, Height);
    }

    /// <summary>A part, whose lower left corner is (x, y).</summary>
    public Texture Cut(int x, int y, int width, int height)
    {
        if (x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) with {width} × {height} does not lie in {Width} × {Height}");
        var all = ReadPixels();
        var part = new Pixel[width * height];
        for (var row = 0; row < height; row++)
            all.AsSpan((y + row) * Width + x, width).CopyTo(part.AsSpan(row * width));
        return FromPixels(width, height, part);
    }

    /// <summary>This picture with another of the same size laid over it: each pixel mixed by the opacity of the upper one.</summary>
    public Texture Merge(Texture above)
    {
        if (above.Width != Width || above.Height != Height)
            throw new ArgumentException($"{above.Width} × {above.Height} does not fit {Width} × {Height}");
        var (lower, upper) = (ReadPixels(), above.ReadPixels());
        for (var i = 0; i < lower.Length; i++)
        {
            var (below, over) = (lower[i], upper[i]);
            lower[i] = new Pixel(Mix(below.R, over.R, over.A), Mix(below.G, over.G, over.A), Mix(below.B, over.B, over.A), Mix(below.A, over.A, over.A));
        }
        return FromPixels(Width, Height, lower);

        // Integer mix, rounded by the 127: from 100 to 200 with share 128 is 38427 / 255, cut to
        // 150. Share 0 keeps the lower value, 255 takes the upper.
        static byte Mix(int from, int to, int share) => (byte)((from * (255 - share) + to * share + 127) / 255);
    }

    /// <summary>Turned by a quarter.</summary>
    public Texture Turn(bool clockwise)
    {
        var (width, height) = (Width, Height);
        var from = ReadPixels();
        var turned = new Pixel[from.Length];
        // Width and height change places. Of 3 × 2 pixels the lower left one, index 0, goes
        // clockwise to index 4, the upper left of the 2 × 3 result, and otherwise to index 1, its
        // lower right.
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                turned[clockwise ? (width - 1 - x) * height + y : x * height + height - 1 - y] = from[y * width + x];
        return FromPixels(height, width, turned);
    }

    public byte[] ToPng()
    {
        var image = Image ?? throw new InvalidOperationException($"{this} holds no picture");
        // Encoding needs pixels in main memory. Only this temporary copy is disposed of here, not
        // the texture's own image.
        using var read = image.IsTextureBacked ? image.ToRasterImage(ensurePixelData: true) : null;
        using var data = (read ?? image).Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Takes the pixels over as they are.</summary>
    private static Texture FromBitmap(SKBitmap pixels)
    {
        // An image shares pixels that nobody can change any more.
        pixels.SetImmutable();
        using (pixels)
            return new Texture(SKImage.FromBitmap(pixels));
    }

    /// <summary>
    /// The channel order must match the fields of Pixel, whose memory Skia reads and writes
    /// directly.
    /// </summary>
    private static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>
    /// Its own inverse, so it serves both directions: of 3 rows, row 0 becomes row 2. Too short an
    /// input throws in Slice.
    /// </summary>
    private static Pixel[] Flip(ReadOnlySpan<Pixel> rows, int width, int height)
    {
        var flipped = new Pixel[width * height];
        for (var y = 0; y < height; y++)
            rows.Slice(y * width, width).CopyTo(flipped.AsSpan((height - 1 - y) * width));
        return flipped;
    }
}
