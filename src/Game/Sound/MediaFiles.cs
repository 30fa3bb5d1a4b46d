using BRIO.Load;

namespace BRIO.Sound;

/// <summary>
/// Where the files of sounds, or of movies, lie: with the program, in a developer's folder, or in the cache that the resource
/// server fills. A new hash means a new folder in the cache.
/// </summary>
/// <param name="folder">Below the content, and below a developer's folder.</param>
/// <param name="cache">Below the cache.</param>
/// <param name="label">Stands before paths in the log.</param>
/// <param name="kind">The word for such a file in warnings.</param>
internal sealed class MediaFiles(string folder, string cache, string label, string kind)
{
    private Folder Cache => Run.Files.Cache.In(cache);

    private static string FolderOf(CriSoundFileModel file) => $"{file.Name}/{file.Hash}";
    private string CachedPath(CriSoundFileModel file) => Cache.PathOf($"{FolderOf(file)}/{file.Name}{file.Extension}");

    private static ResourcesLoadType TypeOf(CriSoundFileModel file) =>
        file.IsLoadFromStreamingAssets ? ResourcesLoadType.StreamingAssets : file.ByPlatform ? ResourcesConfig.ByPlatformLoadType : ResourcesConfig.LoadType;

    public static bool IsRemote(CriSoundFileModel file) => TypeOf(file) == ResourcesLoadType.Network;

    /// <summary>Whether its names, which came from a server, stay within the cache.</summary>
    public static bool IsInside(CriSoundFileModel file) =>
        $"{FolderOf(file)}{file.Extension}" is var name && !name.Contains("..") && !Path.IsPathRooted(name);

    /// <summary>Whether the cache has all of it. What has another length is deleted, lest somebody take it for the file.</summary>
    public bool IsWhole(CriSoundFileModel file)
    {
        var path = CachedPath(file);
        if (!Cache.Has(path))
        {
            CRILog.LogWarning($"{kind}ファイルが存在しません! {path}");
            return false;
        }
        if (Cache.Length(path) == file.FileSize)
            return true;
        CRILog.LogWarning($"{kind}ファイルが不正です! {path}");
        Cache.Delete(path);
        return false;
    }

    public LoaderBase<string> CreateLoader(CriSoundFileModel file, bool isCached)
    {
        var name = $"{folder}/{file.Name}{file.Extension}";
        switch (TypeOf(file))
        {
            case ResourcesLoadType.Network:
                return isCached ? new FileLoaderFromLocal(CachedPath(file)) : CreateDownloader(file);
            case ResourcesLoadType.Local:
                var local = $"{Run.Files.Data.Path}/{ResourcesConfig.LocalLoadDirectoryPath}{name}";
                CRILog.Log($"ローカルパスからロード : {label}{local}");
                return new FileLoaderFromLocal(local);
            default:
                var shipped = $"{Run.Files.Content?.Path}/{name}";
                CRILog.Log($"ストリーミングアセットからロード : {label}{shipped}");
                return new FileLoaderFromStreamingAssets(shipped);
        }
    }

    public LoaderBase<string> CreateDownloader(CriSoundFileModel file)
    {
        var path = CachedPath(file);
        // The loader takes whatever has this name for the file.
        if (Cache.Length(path) != file.FileSize)
            Cache.Delete(path);
        var address = $"{ResourcesConfig.ResourceServerAddress}{folder}/{ResourcesConfig.ResourceServerVersion}";
        return new FileLoaderFromWebRequest($"{address}/{file.Name}{file.Extension}", path);
    }

    /// <summary>Removes this version of a file.</summary>
    public void Delete(CriSoundFileModel file)
    {
        if (!Cache.Has(CachedPath(file)))
            return;
        CRILog.Log($"{file.Name} 最新でないキャッシュディレクトリ削除 Path: {Cache.PathOf(FolderOf(file))}");
        Cache.Delete(FolderOf(file));
    }

    public void Clear() => Run.Files.Cache.Delete(cache);
}
