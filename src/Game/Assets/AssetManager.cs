using BRIO.Load;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>
/// Knows all bundles, and keeps those open that somebody holds, each with all that it needs. Whoever loads something gets a
/// hold on it; ending that gives back exactly what it took, whether it has arrived or not.
/// </summary>
public sealed class AssetManager : SingletonClass<AssetManager>
{
    private const string CatalogueFolder = "catalogue";

    private readonly Dictionary<string, CachedAssetBundleModel> cachedAssetBundles = new(StringComparer.OrdinalIgnoreCase);

    // Bundles that are known to be on this device, or missing there
    private readonly Dictionary<string, bool> downloaded = new(StringComparer.OrdinalIgnoreCase);
    private CustomAssetBundleManifest? manifest;
    private Action? manifestLoadedEvent;

    public IReadOnlyCollection<CachedAssetBundleModel> CachedAssetBundleList => cachedAssetBundles.Values;

    private static bool IsLocal => AssetBundleConfig.LoadType != LoadType.Network;

    /// <summary>Fetches the catalogue. Without a server, the last one of this version will do.</summary>
    public void Initialize(Action completedEvent, Action<Exception> errorEvent)
    {
        downloaded.Clear();
        if (IsLocal || manifest is not null)
        {
            completedEvent();
            return;
        }
        var (url, kept) = (AssetBundleUtil.ManifestUrl, $"{AssetBundleConfig.AssetVersion.Length}{BundleHash.OfName(AssetBundleConfig.AssetVersion)}");
        AssetBundleLog.Format("LoadManifest: {0}", url);
        new DataLoaderFromWebRequest(url).Load(data =>
        {
            if (Use(data, errorEvent))
                Keep(manifest!, kept, data);
        }, error =>
        {
            if (error.ErrorType == LoadErrorType.NotFound || Run.Files.Cache.Read($"{CatalogueFolder}/{kept}") is not { } data)
                errorEvent(error);
            else
                Use(data, errorEvent);
        });

        bool Use(byte[] data, Action<Exception> failed)
        {
            try
            {
                manifest = new CustomAssetBundleManifest(data);
            }
            catch (Exception e)
            {
                Run.Log.Exception(e);
                failed(new LoadException(LoadErrorType.Damaged, url));
                return false;
            }
            var waiting = manifestLoadedEvent;
            manifestLoadedEvent = null;
            if (waiting is not null)
                Run.Current.Post(waiting);
            completedEvent();
            return true;
        }
    }

    /// <summary>Writes the catalogue down for a start without a server, and deletes what only older ones need.</summary>
    private static void Keep(CustomAssetBundleManifest manifest, string file, byte[] data)
    {
        var (files, bundles) = (Run.Files.Cache, Run.Bundles.Cache);
        Run.Errands.Send("keep the catalogue", () =>
        {
            bundles.DropOld(manifest.GetAllAssetBundles().Select(name => (name, manifest.Find(name)!.Hash)));
            foreach (var old in files.List(CatalogueFolder).Where(name => name != file))
                files.Delete($"{CatalogueFolder}/{old}");
            files.Write($"{CatalogueFolder}/{file}", data);
            return true;
        }, static _ => { }, Run.Log.Exception);
    }

    // Loading

    /// <summary>Opens a bundle with all that it needs.</summary>
    public IDisposable Load(string assetBundleName, LoadType loadType, Action<Bundle> loadedEvent, Action<LoadException> errorEvent)
    {
        var hold = new AssetBundleHold(this, assetBundleName, loadedEvent, errorEvent);
        if (loadType is LoadType.ResourcesLoad or LoadType.StreamingAssets || IsLocal)
            OpenOwn(assetBundleName, hold);
        else
            WhenListed(Start);
        return hold;

        void Start()
        {
            if (loadType == LoadType.Auto && IsOwn(assetBundleName))
                OpenOwn(assetBundleName, hold);
            else
                hold.Start();
        }
    }

    /// <summary>Does something that needs the catalogue: at once, or in the frame after that arrives.</summary>
    internal void WhenListed(Action work)
    {
        if (IsLocal || manifest is not null)
            work();
        else
            manifestLoadedEvent += work;
    }

    /// <summary>Out of what the program brings along.</summary>
    private static void OpenOwn(string name, AssetBundleHold hold) =>
        Run.Bundles.Open(name, () => hold.Arrive(Run.Bundles.Find(name)!), error =>
        {
            Run.Log.Error(error.Message);
            hold.Fail(new LoadException(LoadErrorType.NotFound, name));
        });

    /// <summary>Loads an asset of a bundle; without a name, the one that the bundle is named after.</summary>
    public IDisposable Load(Type type, string assetBundleName, string assetName, LoadType loadType, Action<Asset> loadedEvent, Action<LoadException> errorEvent)
    {
        var hold = new SingleAssignmentDisposable();
        hold.Disposable = Load(assetBundleName, loadType, bundle =>
        {
            if (bundle.Find(type, assetName) is { } asset)
            {
                loadedEvent(asset);
                return;
            }
            hold.Dispose();
            errorEvent(new LoadException(LoadErrorType.Null, $"{assetBundleName} {assetName}"));
        }, errorEvent);
        return hold;
    }

    /// <summary>The bundle's entry with one holder more; none when there is no such bundle.</summary>
    internal CachedAssetBundleModel? Take(string name)
    {
        if (cachedAssetBundles.TryGetValue(name, out var known))
        {
            known.ReferenceCount++;
            return known;
        }
        if (manifest!.Find(name) is not { } info)
            return null;
        var entry = cachedAssetBundles[name] = new CachedAssetBundleModel(this, name, info.FileSize);
        entry.Dependencies = [.. manifest.GetAllDependencies(name).Where(need => !IsBeingMade(need)).Select(Take).OfType<CachedAssetBundleModel>()];
        entry.Load(info.Hash);
        return entry;

        // Bundles that need each other would hold each other for ever.
        bool IsBeingMade(string need) => cachedAssetBundles.TryGetValue(need, out var other) && other.Dependencies is null;
    }

    internal void Forget(CachedAssetBundleModel entry)
    {
        if (cachedAssetBundles.GetValueOrDefault(entry.AssetBundleName) == entry)
            cachedAssetBundles.Remove(entry.AssetBundleName);
    }

    // Downloads

    /// <summary>Prepares the download of one bundle into the cache.</summary>
    public DownloadAssetBundleRequest? CreateDownloadOnlyAssetBundleRequest(string assetBundleName)
    {
        if (manifest?.Find(assetBundleName) is not { } info)
            return null;
        var downloader = new AssetBundleDownloader(AssetBundleUtil.UrlOf(assetBundleName), assetBundleName, info.Hash, IsHere(assetBundleName));
        return new DownloadAssetBundleRequest(assetBundleName, downloader, _ => Arrive(assetBundleName), error =>
        {
            LoadingLog.LogError($"AssetBundleRequest エラー : {error.Message} ({assetBundleName})");
            // The bundle can't be had for now, so that nobody needs to be asked about it again.
            Arrive(assetBundleName);
        });
    }

    /// <summary>Whether the bundle is on this device. One that is not listed can't be fetched, and counts as here.</summary>
    public bool IsAlreadyDownloaded(string assetBundleName, bool isDependencies)
    {
        if (IsLocal)
            return true;
        if (manifest is null)
            return false;
        if (!IsHere(assetBundleName))
            return false;
        return !isDependencies || manifest.GetAllDependencies(assetBundleName).All(IsHere);
    }

    private bool IsHere(string name)
    {
        if (downloaded.TryGetValue(name, out var isHere))
            return isHere;
        var info = manifest!.Find(name);
        if (info is null)
            Run.Log.Error($"AssetBundleManifestに{name.ToLowerInvariant()}が存在しません!!");
        return downloaded[name] = info is null || IsOwn(name) || Run.Bundles.Cache.Has(name, info.Hash);
    }

    /// <summary>Notes that a bundle has been brought into the cache.</summary>
    internal void Arrive(string name) => downloaded[name] = true;

    /// <summary>Whether a bundle comes from where <see cref="AssetBundleConfig.ByPlatformLoadType"/> says.</summary>
    public bool IsAssetBundleByPlatform(string assetBundleName) => manifest?.Find(assetBundleName)?.ByPlatform == true;

    /// <summary>Whether the program brings it along.</summary>
    private bool IsOwn(string name) => IsAssetBundleByPlatform(name) && AssetBundleConfig.ByPlatformLoadType != LoadType.Network;

    /// <summary>Whether the catalogue has it, as far as it is known.</summary>
    public bool IsListed(string assetBundleName) => manifest?.Find(assetBundleName) is not null || manifest is null;

    public string[] GetDependencyAssetBundleName(string assetBundleName) => manifest?.GetAllDependencies(assetBundleName) ?? [];

    public string[] GetAllAssetBundles() => manifest?.GetAllAssetBundles() ?? [];

    /// <summary>In bytes.</summary>
    public long GetAssetBundleSize(IEnumerable<string> assetBundleNames) => assetBundleNames.Sum(name => manifest?.Find(name)?.FileSize ?? 0);

    /// <summary>Deletes all that was downloaded, and says when that fails.</summary>
    public bool ClearStorageCache()
    {
        var isCleared = ClearStorageCacheWithNoError();
        if (!isCleared)
            Quill.Network.ErrorScreens.Instance.Error("キャッシュクリアに失敗しました", static () => { });
        return isCleared;
    }

    public bool ClearStorageCacheWithNoError()
    {
        var isCleared = Run.Bundles.Cache.Clear();
        AssetBundleLog.Format("ClearCache: {0}", isCleared);
        downloaded.Clear();
        return isCleared;
    }

    /// <summary>Closes everything, whoever still holds it.</summary>
    public override void Release()
    {
        manifestLoadedEvent = null;
        foreach (var entry in cachedAssetBundles.Values.ToArray())
            entry.Close();
        cachedAssetBundles.Clear();
        base.Release();
    }
}
