namespace ContentBuilder;

/// <summary>Keeps what was built from a source until the source changes.</summary>
internal sealed class Cache(string folder)
{
    private readonly HashSet<string> used = [];

    public byte[] Get(string stamp, string kind, Func<byte[]> build)
    {
        var file = Path.Combine(folder, $"{stamp}.{kind}");
        lock (used)
            used.Add(file);
        if (File.Exists(file))
            return File.ReadAllBytes(file);
        var built = build();
        Directory.CreateDirectory(folder);
        Files.Write(file, built);
        return built;
    }

    /// <summary>Forgets what no source asked for any more.</summary>
    public void Sweep()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.GetFiles(folder))
            if (!used.Contains(file))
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
