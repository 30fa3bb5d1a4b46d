using BRIO.Movie;
using BRIO.Sound;
using Quill;

namespace BRIO.Title;

/// <summary>Deletes what was downloaded. That takes a restart: meanwhile nothing holds the files.</summary>
internal static class CacheClearing
{
    public static void ClearBundles()
    {
        GameManager.Instance.Restart();
        CacheClearMessage.Instance.Show();
        GameManager.Instance.StateAsObservableOnce(GameManager.State.Released).Subscribe(static _ =>
        {
            QuillDebug.Log("ClearCache!!!");
            // What could not be deleted is found again at the next start.
            if (AssetManager.Instance.ClearStorageCache())
                GameManager.Instance.SetLatestAssetCacheVersion();
            CacheClearMessage.Instance.Hide();
        });
    }

    public static void ClearAll()
    {
        CriSoundManager.Instance.ClearCache();
        CriMovieManager.Instance.ClearCache();
        ClearBundles();
    }
}
