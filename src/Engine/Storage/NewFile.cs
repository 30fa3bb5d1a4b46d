using System.Security.Cryptography;

namespace Engine;

/// <summary>A file under way. It gets its name when it is complete; until then nothing of it shows, and nothing stays.</summary>
internal sealed class NewFile : IDisposable
{
    private readonly string path;
    private readonly string draft;
    private readonly DateTime now;
    private readonly FileStream content;
    private readonly BundleHash expected;
    private readonly IncrementalHash? hash;
    private bool isNamed;

    /// <param name="path">The file's place in the end.</param>
    /// <param name="draftFolder">The folder in which the file is written.</param>
    /// <param name="now">The time at which it counts as written.</param>
    /// <param name="expected">The hash of what it must hold, if that is known. Then whoever reads it checks that too.</param>
    /// <param name="isPrivate">Whether only this user may read it.</param>
    public NewFile(string path, string draftFolder, DateTime now, BundleHash expected = default, bool isPrivate = false)
    {
        (this.path, this.now, this.expected) = (path, now, expected);
        Directory.CreateDirectory(draftFolder);
        draft = Path.Combine(draftFolder, Guid.NewGuid().ToString("N"));
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, Share = FileShare.None, BufferSize = 0 };
        if (isPrivate && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        content = new FileStream(draft, options);
        hash = expected.IsValid ? IncrementalHash.CreateHash(HashAlgorithmName.SHA256) : null;
    }

    public void Write(ReadOnlySpan<byte> bytes)
    {
        hash?.AppendData(bytes);
        content.Write(bytes);
    }

    /// <summary>Ends the content, which takes its time.</summary>
    public void Close()
    {
        if (hash is null)
            // A later reader of the file can't see whether a power cut has taken a part.
            content.Flush(flushToDisk: true);
        else if (BundleHash.OfDigest(hash.GetHashAndReset()) != expected)
            throw new InvalidDataException($"{path} does not hold what was expected");
        File.SetLastAccessTimeUtc(content.SafeFileHandle, now);
        content.Dispose();
    }

    public void Name()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Move(draft, path, overwrite: true);
        isNamed = true;
    }

    public void Dispose()
    {
        hash?.Dispose();
        content.Dispose();
        if (!isNamed)
            File.Delete(draft);
    }
}
