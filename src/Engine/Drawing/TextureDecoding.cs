using SkiaSharp;

namespace Engine;

/// <summary>Textures out of picture files.</summary>
public partial class Texture
{
    private const int LongestSide = 8192;
    private const int MostPixels = 32 << 20;

    private static ReadOnlySpan<byte> PngHead => [0x89, (byte)'P', (byte)'N', (byte)'G'];
    private static ReadOnlySpan<byte> JpegHead => [0xFF, 0xD8, 0xFF];

    /// <summary>The picture in the bytes of a PNG or JPEG file, or null where they are none, or one of absurd size. Any thread may call it.</summary>
    public static Texture? Decode(byte[] file)
    {
        if (!file.AsSpan().StartsWith(PngHead) && !file.AsSpan().StartsWith(JpegHead))
            return null;
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || codec.Info.Width > LongestSide || codec.Info.Height > LongestSide || (long)codec.Info.Width * codec.Info.Height > MostPixels)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKImageInfo.PlatformColorType,
            codec.Info.AlphaType == SKAlphaType.Opaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        var pixels = new SKBitmap(info);
        if (codec.GetPixels(info, pixels.GetPixels()) == SKCodecResult.Success)
            return FromBitmap(pixels);
        pixels.Dispose();
        return null;
    }

    /// <summary>Decodes beside the frame loop. Silent after it was given up.</summary>
    public static IDisposable Decode(byte[] file, Action<Texture?> done) =>
        Run.Errands.Send("decode picture", () => Decode(file), done, _ => done(null));
}
