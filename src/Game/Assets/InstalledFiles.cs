using Quill.AssetBundle;

namespace BRIO;

/// <summary>Files that were installed with the program: some other program may have taken a part of them away.</summary>
public static class InstalledFiles
{
    /// <summary>Fails with a <see cref="DamagedFileException"/> where something is missing that the game can't do without.</summary>
    /// <param name="folder">The built content.</param>
    public static void Check(string folder)
    {
        using var run = new Run(new RunOptions { ContentFolder = folder });
        var content = Run.Files.Content!;
        var catalogue = AssetBundleUtil.ManifestName(AssetBundleUtil.PlatformFolderForAssetBundles);
        foreach (var bundle in Read(content, catalogue).GetAllAssetBundles())
            if (bundle.ToLowerInvariant() + BundleShelf.Extension is var file && !content.Has(file) && !ResourcePaths.IsSpare(bundle))
                throw new DamagedFileException(file, new FileNotFoundException("It is missing"));
    }

    private static CustomAssetBundleManifest Read(Folder content, string catalogue)
    {
        try
        {
            using var file = content.Open(catalogue) ?? throw new FileNotFoundException("It is missing");
            var bytes = new byte[file.Length];
            file.ReadExactly(bytes);
            return new CustomAssetBundleManifest(bytes);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            throw new DamagedFileException(catalogue, e);
        }
    }
}
