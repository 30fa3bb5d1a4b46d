using System.Collections.Concurrent;
using System.IO.Compression;
using SkiaSharp;

namespace Engine;

/// <summary>The pictures that bundles bring. They are decoded when they are drawn, which a small one does in no time.</summary>
internal static class PackedPictures
{
    /// <summary>In pixels. A larger one would hold up the frame that first shows it.</summary>
    private const int Small = 300 * 300;

    /// <summary>As they were packed, each once for all stepped runs of the process.</summary>
    private static readonly ConcurrentDictionary<(uint Checksum, long Length), SKImage> Known = new();

    /// <param name="entry">The place of the picture in the bundle.</param>
    /// <param name="isAhead">Decodes a large one now, beside the frame loop. Nothing of it outlives the texture.</param>
    public static Texture Read(ZipArchiveEntry entry, bool isAhead)
    {
        if (!isAhead)
            return new Texture(Known.GetOrAdd((entry.Crc32, entry.Length), _ => Unpack(entry)), isShared: true);
        var packed = Unpack(entry);
        if (packed.Width * packed.Height <= Small)
            return new Texture(packed);
        using (packed)
            return new Texture(packed.ToRasterImage(ensurePixelData: true));
    }

    private static SKImage Unpack(ZipArchiveEntry entry)
    {
        using var stream = entry.Open();
        using var data = SKData.Create(stream, entry.Length);
        return SKImage.FromEncodedData(data) ?? throw new InvalidDataException($"{entry.FullName} is no picture");
    }
}
