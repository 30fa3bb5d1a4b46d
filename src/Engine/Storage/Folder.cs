namespace Engine;

/// <summary>
/// A folder that the game may use. Files go by their path below it, or by their full path. A name that leads out of the
/// folder is refused, wherever it came from. Usable from any thread.
/// </summary>
public sealed class Folder
{
    private const string Unfinished = ".unfinished";

    private readonly Clock clock;

    internal Folder(string path, Clock clock)
    {
        Path = System.IO.Path.GetFullPath(path);
        this.clock = clock;
    }

    /// <summary>The folder's full path, without a slash at the end.</summary>
    public string Path { get; }

    /// <summary>Free room on its disk, in whole megabytes. A test can make it small.</summary>
    public long FreeMegabytes
    {
        get => field > 0 ? field : new DriveInfo(Directory.CreateDirectory(Path).FullName).AvailableFreeSpace >> 20;
        set;
    }

    /// <summary>The full path of a name, which need not exist.</summary>
    public string PathOf(string name)
    {
        var path = System.IO.Path.GetFullPath(name, Path);
        if (!path.StartsWith(Path + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal))
            throw new ArgumentException($"'{name}' lies outside {Path}");
        return path;
    }

    /// <summary>This folder or one below it, by its path; no name leads out of that either.</summary>
    public Folder In(string path)
    {
        var full = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(path, Path));
        return full == Path ? this : new Folder(PathOf(full), clock);
    }

    public bool Has(string name) => File.Exists(PathOf(name));

    public bool HasFolder(string name) => Directory.Exists(PathOf(name));

    public void MakeFolder(string name) => Directory.CreateDirectory(PathOf(name));

    /// <summary>The file's bytes; none when it is missing.</summary>
    public byte[]? Read(string name)
    {
        var path = PathOf(name);
        if (!File.Exists(path))
            return null;
        var bytes = File.ReadAllBytes(path);
        // Disks seldom keep this themselves.
        File.SetLastAccessTimeUtc(path, clock.UtcNow);
        return bytes;
    }

    /// <summary>The file for reading; none when it is missing.</summary>
    public Stream? Open(string name) => PathOf(name) is var path && File.Exists(path) ? File.OpenRead(path) : null;

    /// <summary>Replaces the whole file; whatever happens meanwhile, the old or the new one is there.</summary>
    /// <param name="name">The file.</param>
    /// <param name="bytes">All that it holds.</param>
    /// <param name="isPrivate">Other users of this machine can't read it.</param>
    public void Write(string name, ReadOnlySpan<byte> bytes, bool isPrivate = false)
    {
        using var file = Create(name, isPrivate: isPrivate);
        file.Write(bytes);
        file.Close();
        file.Name();
    }

    /// <summary>A new file that gets its name, and replaces what had it, when it is complete.</summary>
    internal NewFile Create(string name, BundleHash content = default, bool isPrivate = false) =>
        new(PathOf(name), System.IO.Path.Combine(Path, Unfinished), clock.UtcNow, content, isPrivate);

    /// <summary>In bytes; 0 when it is missing.</summary>
    public long Length(string name) => new FileInfo(PathOf(name)) is { Exists: true } file ? file.Length : 0;

    /// <summary>When the file was last read or written, in UTC on the run's clock.</summary>
    public DateTime LastAccess(string name) => File.GetLastAccessTimeUtc(PathOf(name));

    /// <summary>Files and folders directly in a folder, by name.</summary>
    public IReadOnlyList<string> List(string name = "") =>
        new DirectoryInfo(name.Length == 0 ? Path : PathOf(name)) is { Exists: true } folder
            ? [.. folder.EnumerateFileSystemInfos().Select(static item => item.Name).Where(static item => item != Unfinished).Order(StringComparer.Ordinal)]
            : [];

    /// <summary>Deletes a file, or a folder with everything in it. Answers whether it is gone now.</summary>
    public bool Delete(string name)
    {
        var path = PathOf(name);
        try
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            else if (File.Exists(path))
                File.Delete(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Removes what an earlier life of the program left half written.</summary>
    internal void Tidy()
    {
        var unfinished = new DirectoryInfo(System.IO.Path.Combine(Path, Unfinished));
        if (!unfinished.Exists)
            return;
        foreach (var file in unfinished.EnumerateFiles())
            if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1))
                Delete(file.FullName);
    }
}
