/*
 * Keeps three stored lists, of sounds, movies and picture paths. The Set methods hold each name or
 * path once: a known model is updated in place, a new one is appended. The Remove methods go by
 * the same name or path, and upper and lower case count as different.
 */
using BRIO.Movie;
using BRIO.Sound;

namespace BRIO;

/// <summary>The sounds, movies and web pictures that this device has. Code that changes the record marks it to be saved.</summary>
[SavedAs("BRIO.DownloadData")]
public sealed class DownloadData : Quill.JsonSaveData<DownloadData>
{
    [Stored] private List<CriSoundModel> criSoundCacheList = [];
    [Stored] private List<CriMovieModel> criMovieCacheList = [];
    [Stored] private List<string> texturePathList = [];

    public IReadOnlyList<CriSoundModel> CriSoundCacheList => criSoundCacheList;
    public IReadOnlyList<CriMovieModel> CriMovieCacheList => criMovieCacheList;
    public IReadOnlyList<string> TexturePathList => texturePathList;

    public void SetCriSoundCache(CriSoundModel model)
    {
        // The known model stays in the list and takes over a copy of the file list, so code that
        // holds it goes on with the entry that is saved.
        if (criSoundCacheList.Find(known => known.Name == model.Name) is { } known)
            known.Update([.. model.Files]);
        else
            criSoundCacheList.Add(model);
    }

    public void SetCriMovieCache(CriMovieModel model)
    {
        if (criMovieCacheList.Find(known => known.Name == model.Name) is { } known)
            known.Update(model.Hash, model.FileSize, model.IsLoadFromStreamingAssets, model.ByPlatform);
        else
            criMovieCacheList.Add(model);
    }

    public void SetTexturePath(string path)
    {
        if (!texturePathList.Contains(path))
            texturePathList.Add(path);
    }

    public void RemoveCriSoundCache(string name) => criSoundCacheList.RemoveAll(model => model.Name == name);
    public void RemoveCriMovieCache(string name) => criMovieCacheList.RemoveAll(model => model.Name == name);
    public void RemoveTexturePath(string path) => texturePathList.Remove(path);

    /// <summary>
    /// Puts new lists in place of the old ones. A list that was taken from the properties before
    /// keeps its entries and no longer follows the record.
    /// </summary>
    public void SetDefaultSetting() => (criSoundCacheList, criMovieCacheList, texturePathList) = ([], [], []);
}
