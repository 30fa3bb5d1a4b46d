namespace Engine;

/// <summary>A file under way. It gets its name when it is complete; until then nothing of it shows, and nothing stays.</summary>
internal sealed class NewFile : IDisposable
{
    private readonly string path;
    private readonly string draft;
    private readonly DateTime now;
    private readonly FileStream content;

    public NewFile(string path, string draftFolder, DateTime now)
    {
        (this.path, this.now) = (path, now);
        Directory.CreateDirectory(draftFolder);
        draft = Path.Combine(draftFolder, Guid.NewGuid().ToString("N"));
        content = new FileStream(draft, FileMode.CreateNew, FileAccess.Write, FileShare.None);
    }

    public Stream Content => content;

    /// <summary>Brings the content to the disk, which takes its time.</summary>
    public void Close()
    {
        content.Flush(flushToDisk: true);
        content.Dispose();
        File.SetLastAccessTimeUtc(draft, now);
    }

    public void Name()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Move(draft, path, overwrite: true);
    }

    public void Dispose()
    {
        content.Dispose();
        File.Delete(draft);
    }
}
