using BRIO;
using BRIO.Load;

namespace Quill.AssetBundle;

/// <summary>
/// Bundles by name alone, for tools that keep no handle. What it loads is counted with everybody else's, so that nobody loses a
/// bundle that a tool lets go.
/// </summary>
public static class AssetLoader
{
    private static readonly RunLocal<List<LoadRequestCommandBase>> Holders = new(static () => []);

    /// <summary>One asset, or a failure. Without a name, the one that the bundle is named after.</summary>
    public static Observable<T> LoadAsObservable<T>(string assetBundleName, string assetName = "") where T : Asset => Observable.Defer(() =>
    {
        var command = new Holder<T>(assetBundleName, assetName);
        Holders.Value.Add(command);
        return command.RequestAsObservable();
    });

    /// <summary>Gives back what one load of this bundle took, or by force what all did.</summary>
    public static void UnloadAsset(string assetBundleName, bool isForceRelease = false)
    {
        foreach (var holder in Holders.Value.FindAll(holder => holder.CommandName.Equals(assetBundleName, StringComparison.OrdinalIgnoreCase)))
        {
            Holders.Value.Remove(holder);
            holder.Release(true);
            if (!isForceRelease)
                return;
        }
    }

    public static Observable<Scene> LoadSceneAsObservable(string sceneName, SceneLoadMode sceneMode = SceneLoadMode.Additive) =>
        new SceneAssetRequestCommand(sceneName, sceneMode).RequestAsObservable();

    public static void LoadScene(string sceneName, SceneLoadMode sceneMode = SceneLoadMode.Additive, Action<Scene>? completedEvent = null, Action<LoadException>? errorEvent = null) =>
        new SceneAssetRequestCommand(sceneName, sceneMode, LoadType.Auto, completedEvent, errorEvent).Request();

    /// <param name="sceneName">Who opened it does not matter.</param>
    /// <param name="isUnloadScene">False when another scene has taken its place already.</param>
    /// <param name="completedEvent">Called when it is gone.</param>
    public static void UnloadScene(string sceneName, bool isUnloadScene = true, Action? completedEvent = null) =>
        new SceneAssetRequestCommand(sceneName).Release(isUnloadScene, completedEvent);

    /// <summary>Brings a bundle and all that it needs into the cache; tells each new share that is there, 1 at last.</summary>
    public static Observable<float> DownloadAsObservable(string assetBundleName) => Observable.Create<float>(observer =>
    {
        string[] parts = [.. AssetManager.Instance.GetDependencyAssetBundleName(assetBundleName), assetBundleName];
        foreach (var part in parts.Where(static part => !IsHere(part)))
            new AssetBundleDownloadOnlyRequestCommand(part).Request();
        return Watches.Watch(() => parts.Count(IsHere) / (float)parts.Length).Subscribe(share =>
        {
            observer.OnNext(share);
            if (share == 1)
                observer.OnCompleted();
        });
    });

    private static bool IsHere(string name) => AssetManager.Instance.IsAlreadyDownloaded(name, false);

    /// <summary>Known by its bundle.</summary>
    private sealed class Holder<T>(string assetBundleName, string assetName) : HoldingRequestCommand<T>(assetBundleName, null, null) where T : Asset
    {
        protected override IDisposable Hold(Action<T> loaded, Action<LoadException> failed) =>
            AssetManager.Instance.Load(typeof(T), CommandName, assetName, LoadType.Auto, asset => loaded((T)asset), failed);
    }
}
