using BRIO;
using BRIO.Load;

namespace Quill.AssetBundle;

/// <summary>
/// Bundles by name alone, for tools that keep no handle: one after another, and whoever asks decides what becomes of one that
/// fails. What it loads is counted with everybody else's, so that nobody loses a bundle that a tool lets go.
/// </summary>
public static class AssetLoader
{
    private sealed class Settings
    {
        public AssetLoaderQueue Queue = new(AssetManager.Instance);
        public RetryHandlingDelegate? RetryHandling;
        public string[] Variants = [];
    }

    private static readonly RunLocal<Settings> Own = new(static () => new Settings());

    /// <summary>Decides about failures for all who have no handler of their own. Without any, a bundle that fails is left out.</summary>
    public static event RetryHandlingDelegate? RetryHandlingEvent
    {
        add => Own.Value.RetryHandling += value;
        remove => Own.Value.RetryHandling -= value;
    }

    /// <summary>
    /// Endings such as "hd". A bundle that is missing among those beside the program is looked for with each of them behind each
    /// part of its name.
    /// </summary>
    public static string[] Variants { get => Own.Value.Variants; set => Own.Value.Variants = value; }

    public static bool IsLoading => Queue.CachedAssetList.Any(static entry => entry.AssetBundle is null);

    /// <summary>The failure that somebody has to decide about.</summary>
    public static AssetBundleException? Exception => Queue.Exception;

    public static IReadOnlyList<CachedAssetBundleData> CachedAssetList => Queue.CachedAssetList;

    internal static RetryHandlingDelegate RetryHandling => Own.Value.RetryHandling ?? (static (_, _, _, ignore) => ignore());

    private static AssetLoaderQueue Queue
    {
        get
        {
            // After a restart nothing is open any more.
            if (Own.Value.Queue.Manager != AssetManager.Instance)
                Own.Value.Queue = new AssetLoaderQueue(AssetManager.Instance);
            return Own.Value.Queue;
        }
    }

    /// <summary>Loads one asset or fails. Without a name, it is the one that the bundle is named after.</summary>
    /// <param name="assetBundleName">Held until <see cref="UnloadAsset"/>, or until whoever subscribed gives up before it is there.</param>
    /// <param name="assetName">In the bundle.</param>
    /// <param name="isAutoUnload">Gives the bundle back as soon as whoever subscribed has seen the asset.</param>
    /// <param name="retryHandlingEvent">Decides when it fails.</param>
    public static Observable<T> LoadAsObservable<T>(
        string assetBundleName, string assetName = "", bool isAutoUnload = false, RetryHandlingDelegate? retryHandlingEvent = null) where T : Asset =>
        LoadAsObservable<T>(assetBundleName, [assetName], isAutoUnload, retryHandlingEvent).Select(static found => found[0]!);

    /// <summary>Several assets of a bundle in the order of their names, with gaps. It fails if there is none of them.</summary>
    public static Observable<T?[]> LoadAsObservable<T>(
        string assetBundleName, string[] assetNames, bool isAutoUnload = false, RetryHandlingDelegate? retryHandlingEvent = null) where T : Asset =>
        Request(assetBundleName, retryHandlingEvent, isAutoUnload, bundle =>
        {
            var found = Array.ConvertAll(assetNames, name => bundle.Find(typeof(T), name) as T);
            return Array.TrueForAll(found, static asset => asset is null) ? null : found;
        });

    /// <summary>Goes without what fails, whoever else would decide.</summary>
    public static Observable<T> DebugLoadAsObservable<T>(string assetBundleName) where T : Asset =>
        LoadAsObservable<T>(assetBundleName, retryHandlingEvent: static (_, _, _, ignore) => ignore());

    /// <summary>Brings a bundle and all that it needs onto this device; tells each new share that is there, 1 at last.</summary>
    public static Observable<float> DownloadAsObservable(string assetBundleName, RetryHandlingDelegate? retryHandlingEvent = null) => Observable.Defer(() =>
    {
        var arrival = Request(assetBundleName, retryHandlingEvent, isAutoUnload: true, static _ => "").Select(static _ => 1f).Share();
        return Watches.Watch(() => DownloadProgress(assetBundleName)).Where(static share => share < 1).TakeUntil(arrival).Merge(arrival);
    });

    /// <summary>The share of a requested bundle, and of all that it needs, that is on this device.</summary>
    public static float DownloadProgress(string assetBundleName) => Queue.Find(assetBundleName)?.TotalProgress ?? 0;

    /// <summary>Gives back what one load of this bundle took, or by force what all did.</summary>
    public static void UnloadAsset(string assetBundleName, bool isForceRelease = false)
    {
        if (Queue.Find(assetBundleName) is { } entry)
            Queue.Release(entry, isForceRelease);
    }

    /// <summary>Gives everything back.</summary>
    public static void Release() => Queue.ReleaseAll();

    public static Observable<Scene> LoadSceneAsObservable(string sceneName, SceneLoadMode sceneMode = SceneLoadMode.Additive) =>
        new SceneAssetRequestCommand(sceneName, sceneMode).RequestAsObservable();

    public static void LoadScene(
        string sceneName, SceneLoadMode sceneMode = SceneLoadMode.Additive, Action<Scene>? completedEvent = null, Action<LoadException>? errorEvent = null) =>
        new SceneAssetRequestCommand(sceneName, sceneMode, LoadType.Auto, completedEvent, errorEvent).Request();

    /// <param name="sceneName">Who opened it does not matter.</param>
    /// <param name="isUnloadScene">False when another scene has taken its place already.</param>
    /// <param name="completedEvent">Called when it is gone.</param>
    public static void UnloadScene(string sceneName, bool isUnloadScene = true, Action? completedEvent = null) =>
        new SceneAssetRequestCommand(sceneName).Release(isUnloadScene, completedEvent);

    /// <param name="find">Answers nothing when the bundle lacks what was wanted.</param>
    private static Observable<T> Request<T>(string name, RetryHandlingDelegate? handler, bool isAutoUnload, Func<Bundle, T?> find) where T : class =>
        Observable.Create<T>(observer =>
        {
            var asker = new CachedAssetBundleData.Asker(bundle =>
            {
                var found = find(bundle);
                if (found is not null)
                    observer.OnNext(found);
                if (found is null || isAutoUnload)
                    UnloadAsset(name);
                observer.OnCompleted(found is null ? Result.Failure(new AssetBundleException(ErrorType.Null, name)) : Result.Success);
            }, error => observer.OnCompleted(Result.Failure(error)));
            var (queue, entry) = (Queue, Queue.Request(name, asker, handler));
            return Disposable.Create(() =>
            {
                if (entry.Askers.Remove(asker))
                    queue.Release(entry, isForceRelease: false);
            });
        });
}
