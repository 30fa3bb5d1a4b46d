using System.Collections.Concurrent;
using System.IO.Compression;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The pictures that bundles have brought, as they were packed, each once for all runs of the process. They are decoded when
/// they are drawn, which a small one does in no time.
/// </summary>
internal static class PackedPictures
{
    /// <summary>In pixels. A larger one would hold up the frame that first shows it.</summary>
    private const int Small = 300 * 300;

    private static readonly ConcurrentDictionary<(uint Checksum, long Length), SKImage> Known = new();

    /// <param name="entry">Where it lies.</param>
    /// <param name="isAhead">Decodes a large one now, beside the frame loop.</param>
    public static Texture Read(ZipArchiveEntry entry, bool isAhead)
    {
        var packed = Known.GetOrAdd((entry.Crc32, entry.Length), _ =>
        {
            using var stream = entry.Open();
            using var data = SKData.Create(stream, entry.Length);
            return SKImage.FromEncodedData(data) ?? throw new InvalidDataException($"{entry.FullName} is no picture");
        });
        return isAhead && packed.Width * packed.Height > Small ? new Texture(packed.ToRasterImage(ensurePixelData: true)) : new Texture(packed, isShared: true);
    }
}
