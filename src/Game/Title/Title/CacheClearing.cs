using BRIO.Movie;
using BRIO.Sound;
using Quill;

namespace BRIO.Title;

/// <summary>Deletes what was downloaded. That takes a restart: meanwhile nothing holds the files.</summary>
internal static class CacheClearing
{
    /// <summary>
    /// Because a new build wants it. What some other program holds stays where it is and is never looked at again: the player
    /// must not be asked for ever.
    /// </summary>
    public static void ClearBundles() => Clear(static () =>
    {
        GameManager.Instance.SetLatestAssetCacheVersion();
        AssetManager.Instance.ClearStorageCacheWithNoError();
    });

    /// <summary>Because the player wants it, who is told if it fails.</summary>
    public static void ClearAll()
    {
        var (sounds, movies) = (CriSoundManager.Instance, CriMovieManager.Instance);
        Clear(() =>
        {
            sounds.ClearCache();
            movies.ClearCache();
            if (AssetManager.Instance.ClearStorageCache())
                GameManager.Instance.SetLatestAssetCacheVersion();
        });
    }

    private static void Clear(Action clear)
    {
        GameManager.Instance.Restart();
        CacheClearMessage.Instance.Show();
        GameManager.Instance.StateAsObservableOnce(GameManager.State.Released).Subscribe(_ =>
        {
            QuillDebug.Log("ClearCache!!!");
            clear();
            CacheClearMessage.Instance.Hide();
        });
    }
}
