namespace ContentBuilder;

/// <summary>Keeps what was built from a source. Several checkouts can share one folder.</summary>
internal sealed class Cache(string folder)
{
    /// <summary>How long it keeps what nobody has asked for: sources come and go between branches.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromDays(3);

    /// <summary>In bytes: only songs and films are as large, and hundreds of megabytes lie around when one is done.</summary>
    private const int LargeFile = 1_000_000;

    public byte[] Get(string stamp, string kind, Func<byte[]> build)
    {
        var bytes = GetQuietly(stamp, kind, build);
        Progress.Count(kind);
        return bytes;
    }

    private byte[] GetQuietly(string stamp, string kind, Func<byte[]> build)
    {
        var file = Path.Combine(folder, $"{stamp}.{kind}");
        if (File.Exists(file))
        {
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > Patience / 2)
                File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return File.ReadAllBytes(file);
        }
        var built = build();
        Directory.CreateDirectory(folder);
        Files.Write(file, built);
        // Unasked, the collector would let the remains of several gather.
        if (built.Length > LargeFile)
            GC.Collect();
        return built;
    }

    /// <summary>Forgets what no source has asked for in a long time.</summary>
    public void Sweep()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.GetFiles(folder))
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > Patience)
                File.Delete(file);
    }
}

internal static class Files
{
    /// <summary>A file is whole or not there at all, also when two write the same one.</summary>
    public static void Write(string file, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var part = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.part";
        File.WriteAllBytes(part, bytes);
        File.Move(part, file, overwrite: true);
    }
}
