using BRIO.Sound;

namespace BRIO.Movie;

/// <summary>A movie's file, as the catalogue lists it and as this device remembers what it has fetched.</summary>
public sealed class CriMovieModel
{
    private const string Extension = ".usm";

    private CriMovieModel() { }

    public CriMovieModel(string name, string hash, long fileSize, bool isLoadFromStreamingAssets, bool byPlatform)
    {
        Name = name;
        Update(hash, fileSize, isLoadFromStreamingAssets, byPlatform);
    }

    [Stored] public string Name { get; private set; } = "";
    [Stored] public string Hash { get; private set; } = "";
    [Stored] public long FileSize { get; private set; }
    [Stored] public bool IsLoadFromStreamingAssets { get; private set; }
    [Stored] public bool ByPlatform { get; private set; }

    internal CriSoundFileModel File => new(Name, Extension, Hash, FileSize, IsLoadFromStreamingAssets, ByPlatform);

    public void Update(string hash, long fileSize, bool isLoadFromStreamingAssets, bool byPlatform) =>
        (Hash, FileSize, IsLoadFromStreamingAssets, ByPlatform) = (hash, fileSize, isLoadFromStreamingAssets, byPlatform);
}

public static class CriMovieExtension
{
    /// <summary>Whether both mean the same file, wherever it comes from.</summary>
    public static bool IsSameParam(this CriMovieModel src, CriMovieModel dest) =>
        (src.Name, src.Hash, src.FileSize) == (dest.Name, dest.Hash, dest.FileSize);
}
