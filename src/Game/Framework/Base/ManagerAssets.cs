/*
 * Copies the manager templates into live objects that survive scene changes, and destroys them
 * again on request. Instantiate passes each template to Make, which copies it, keeps the copy
 * across scenes and records it in createdManagers, the list that Release works through. Release
 * must come before another Instantiate, which empties the list without destroying what it names.
 */
using BRIO.Movie;
using BRIO.Sound;

namespace BRIO;

/// <summary>The templates of the managers that need bundles, and their copies, which outlast all scenes until their release.</summary>
public sealed class ManagerAssets : DataAsset
{
    private readonly List<Component> createdManagers = [];

    [Authored] public TapEffectManager TapEffectManager { get; private set; }
    [Authored] public Live2DManager Live2DManager { get; private set; }
    [Authored] public LoadingManager LoadingManager { get; private set; }
    [Authored] public CriSoundManager CriSoundManager { get; private set; }
    [Authored] public CriMovieManager CriMovieManager { get; private set; }
    [Authored] public AppNotificationManager AppNotificationManager { get; private set; }

    /// <summary>Makes all managers, each ready before the next one.</summary>
    public void Instantiate()
    {
        // GameManager must already hold both records, since the sound and movie managers are
        // initialised with them.
        var (settings, downloads) = (GameManager.Instance.SaveData, GameManager.Instance.DownloadData);
        createdManagers.Clear();
        Make(TapEffectManager).Initialize();
        Make(CriSoundManager).Initialize(settings, downloads);
        Make(Live2DManager);
        Make(LoadingManager);
        Make(CriMovieManager).Initialize(settings, downloads);
        Make(AppNotificationManager).Initialize();
        TextureCacheChecker.Check(downloads);
    }

    public void Release()
    {
        // A manager may have been destroyed elsewhere by now; such entries are skipped.
        foreach (var manager in createdManagers)
            if (manager.Exists())
                manager.Object.Destroy();
        createdManagers.Clear();
    }

    private T Make<T>(T template) where T : Component
    {
        // The properties go on holding the templates; only the copy is initialised, kept and later
        // destroyed.
        var manager = template.Copy();
        Run.Scenes.Keep(manager.Object);
        createdManagers.Add(manager);
        return manager;
    }
}
