namespace Engine;

/// <summary>A file under way. It gets its name when it is complete; until then nothing of it shows, and nothing stays.</summary>
internal sealed class NewFile : IDisposable
{
    private readonly string path;
    private readonly string draft;
    private readonly DateTime now;
    private readonly FileStream content;

    private readonly BundleHash expected;

    public NewFile(string path, string draftFolder, DateTime now, BundleHash expected = default)
    {
        (this.path, this.now, this.expected) = (path, now, expected);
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
        if (expected.IsValid)
        {
            using var written = File.OpenRead(draft);
            if (BundleHash.Of(written) != expected)
                throw new InvalidDataException($"{path} does not hold what was expected");
        }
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
