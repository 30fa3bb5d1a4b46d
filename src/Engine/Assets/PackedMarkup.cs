using System.Collections.Concurrent;
using System.IO.Compression;

namespace Engine;

/// <summary>The markup that bundles have brought, read once for all runs of the process that use it at the same time.</summary>
internal static class PackedMarkup
{
    private static readonly ConcurrentDictionary<(string File, uint Checksum, long Length), WeakReference<Markup>> Known = new();

    public static Markup Read(ZipArchiveEntry entry)
    {
        var known = Known.GetOrAdd((entry.FullName, entry.Crc32, entry.Length), static _ => new(null!));
        if (known.TryGetTarget(out var markup))
            return markup;
        using var text = new StreamReader(entry.Open());
        known.SetTarget(markup = Markup.Read(text.ReadToEnd(), entry.FullName));
        return markup;
    }
}
