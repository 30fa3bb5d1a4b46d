using BRIO.Movie;
using BRIO.Sound;
using Quill;

namespace BRIO.Title;

/// <summary>Deletes what was downloaded. That takes a restart: meanwhile nothing holds the files.</summary>
internal static class CacheClearing
{
    public static void ClearBundles() => Clear(static () => { });

    public static void ClearAll()
    {
        var (sounds, movies) = (CriSoundManager.Instance, CriMovieManager.Instance);
        Clear(() =>
        {
            sounds.ClearCache();
            movies.ClearCache();
        });
    }

    private static void Clear(Action clearMedia)
    {
        GameManager.Instance.Restart();
        CacheClearMessage.Instance.Show();
        GameManager.Instance.StateAsObservableOnce(GameManager.State.Released).Subscribe(_ =>
        {
            QuillDebug.Log("ClearCache!!!");
            clearMedia();
            // What could not be deleted is found again at the next start.
            if (AssetManager.Instance.ClearStorageCache())
                GameManager.Instance.SetLatestAssetCacheVersion();
            CacheClearMessage.Instance.Hide();
        });
    }
}
