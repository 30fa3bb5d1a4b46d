namespace Engine;

/// <summary>The folders of a run. One that was given none gets them for its own lifetime.</summary>
public sealed class Files : IDisposable
{
    private readonly string? borrowed;

    internal Files(RunOptions options, Clock clock)
    {
        var root = options.DataFolder ?? (borrowed = Directory.CreateTempSubdirectory("run-").FullName);
        Data = new Folder(Path.Combine(root, "data"), clock);
        Cache = new Folder(Path.Combine(root, "cache"), clock);
        Pictures = new Folder(options.PictureFolder ?? Path.Combine(root, "pictures"), clock);
        Content = options.ContentFolder is { } content ? new Folder(content, clock) : null;
        Data.Tidy();
        Cache.Tidy();
    }

    /// <summary>The folder for files that must last.</summary>
    public Folder Data { get; }

    /// <summary>The folder for files that can be fetched again.</summary>
    public Folder Cache { get; }

    /// <summary>The folder in which the player looks for saved pictures.</summary>
    public Folder Pictures { get; }

    /// <summary>The folder of the files that come with the program, to be read only.</summary>
    public Folder? Content { get; }

    /// <summary>The data or the cache folder, whichever a full path leads into; any other path is refused.</summary>
    public Folder Holding(string path)
    {
        if (Path.GetFullPath(path).StartsWith(Cache.Path + Path.DirectorySeparatorChar, StringComparison.Ordinal))
            return Cache;
        Data.PathOf(path);
        return Data;
    }

    public void Dispose()
    {
        for (var tries = 50; borrowed is not null && Directory.Exists(borrowed); tries--)
            try
            {
                Directory.Delete(borrowed, recursive: true);
            }
            catch (IOException) when (tries > 0)
            {
                // An errand that nobody waits for any more writes its last file.
                Thread.Sleep(20);
            }
    }
}
