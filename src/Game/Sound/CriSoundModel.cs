namespace BRIO.Sound;

/// <summary>A cue sheet with its files, as the catalogue lists it and as this device remembers what it has fetched.</summary>
public sealed class CriSoundModel
{
    private CriSoundModel() { }

    public CriSoundModel(string name, CriSoundFileModel[] files) => (Name, this.files) = (name, files);

    [Stored] public string Name { get; set; } = "";
    [Stored] private CriSoundFileModel[] files = [];

    public IReadOnlyList<CriSoundFileModel> Files => files;

    public void Update(CriSoundFileModel[] files) => this.files = files;
}

/// <summary>A file of a cue sheet. The name has folders, and no extension.</summary>
public sealed class CriSoundFileModel
{
    private CriSoundFileModel() { }

    public CriSoundFileModel(string name, string extension, string hash, long fileSize, bool isLoadFromStreamingAssets, bool byPlatform)
    {
        (Name, Extension, Hash, FileSize) = (name, extension, hash, fileSize);
        (IsLoadFromStreamingAssets, ByPlatform) = (isLoadFromStreamingAssets, byPlatform);
    }

    [Stored] public string Name { get; set; } = "";
    [Stored] public string Extension { get; set; } = "";
    [Stored] public string Hash { get; set; } = "";
    [Stored] public long FileSize { get; set; }

    /// <summary>The file comes with the program and is never fetched.</summary>
    [Stored] public bool IsLoadFromStreamingAssets { get; set; }

    /// <summary>The file's address follows the second setting of where files come from.</summary>
    [Stored] public bool ByPlatform { get; set; }
}

public static class CriSoundExtension
{
    /// <summary>Whether both mean the same files in the same order, wherever they come from.</summary>
    public static bool IsSameParam(this CriSoundModel src, CriSoundModel dest) =>
        src.Name == dest.Name && src.Files.Count == dest.Files.Count && src.Files.Zip(dest.Files).All(static pair => pair.First.IsSameParam(pair.Second));

    public static bool IsSameParam(this CriSoundFileModel src, CriSoundFileModel dest) =>
        (src.Name, src.Extension, src.Hash, src.FileSize) == (dest.Name, dest.Extension, dest.Hash, dest.FileSize);
}
