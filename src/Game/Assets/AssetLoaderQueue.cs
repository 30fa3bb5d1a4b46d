using BRIO;
using BRIO.Load;

namespace Quill.AssetBundle;

public enum ErrorType { None, NotFound, Null, Timeout, NotConnected }

/// <summary>Why a tool does not get its bundle.</summary>
public sealed class AssetBundleException(ErrorType errorType, string? errorName = null) : Exception
{
    public ErrorType ErrorType => errorType;

    public override string Message => errorName is not null && QuillDebug.IsActiveLog ? $"{Text}\n{errorName}" : Text;

    private string Text => errorType switch
    {
        ErrorType.NotFound => "アセットのダウンロードに失敗しました",
        ErrorType.Null => "アセット情報が空でした",
        ErrorType.Timeout => "タイムアウトになりました",
        ErrorType.NotConnected => "通信状況が悪いです",
        _ => "不明なエラーが発生しました",
    };
}

/// <summary>Decides about a bundle that failed, at any time, by calling one of the three. Until then no other one loads.</summary>
/// <param name="exception">The failure.</param>
/// <param name="retryEvent">Tries this bundle again.</param>
/// <param name="criticalErrorEvent">Gives up everything that tools have loaded.</param>
/// <param name="ignoreEvent">Goes on without this bundle.</param>
public delegate void RetryHandlingDelegate(AssetBundleException exception, Action retryEvent, Action criticalErrorEvent, Action ignoreEvent);

/// <summary>A bundle that tools asked for, waiting, on its way or open.</summary>
public sealed class CachedAssetBundleData(string assetBundleName, RetryHandlingDelegate? retryHandlingEvent)
{
    internal sealed record Asker(Action<Bundle> Completed, Action<AssetBundleException> Failed);

    public string AssetBundleName => assetBundleName;
    public RetryHandlingDelegate? RetryHandlingEvent => retryHandlingEvent;
    public int ReferenceCount { get; internal set; }
    public bool IsStartLoading { get; internal set; }
    public Bundle? AssetBundle { get; internal set; }

    /// <summary>The share of it, and of all that it needs, that is on this device.</summary>
    public float TotalProgress => AssetBundle is not null ? 1 : PartCount == 0 ? 0 : (PartsHere + (Download?.Progress ?? 0)) / PartCount;

    internal List<Asker> Askers { get; } = [];
    internal int PartCount { get; set; }
    internal int PartsHere { get; set; }

    /// <summary>The part that is under way.</summary>
    internal DownloadAssetBundleRequest? Download { get; set; }

    internal SerialDisposable Hold { get; } = new();

    internal Asker[] TakeAskers()
    {
        Asker[] all = [.. Askers];
        Askers.Clear();
        return all;
    }
}

/// <summary>Loads one bundle after another, in the order in which they were asked for.</summary>
internal sealed class AssetLoaderQueue(AssetManager manager)
{
    private readonly List<CachedAssetBundleData> cachedAssetList = [];
    private CachedAssetBundleData? loadingAsset;

    public AssetManager Manager => manager;
    public IReadOnlyList<CachedAssetBundleData> CachedAssetList => cachedAssetList;
    public AssetBundleException? Exception { get; private set; }

    public CachedAssetBundleData? Find(string name) => cachedAssetList.Find(entry => entry.AssetBundleName.Equals(name, StringComparison.OrdinalIgnoreCase));

    public CachedAssetBundleData Request(string name, CachedAssetBundleData.Asker asker, RetryHandlingDelegate? handler)
    {
        var entry = Find(name);
        if (entry is null)
            cachedAssetList.Add(entry = new CachedAssetBundleData(name, handler));
        entry.ReferenceCount++;
        if (entry.AssetBundle is { } bundle)
            asker.Completed(bundle);
        else
            entry.Askers.Add(asker);
        Next();
        return entry;
    }

    /// <summary>Gives back one reference or, by force, all. Who still waits for the bundle then hears of a failure.</summary>
    public void Release(CachedAssetBundleData entry, bool isForceRelease, AssetBundleException? reason = null)
    {
        if (--entry.ReferenceCount > 0 && !isForceRelease || !cachedAssetList.Remove(entry))
            return;
        entry.ReferenceCount = 0;
        entry.Download?.Dispose();
        entry.Hold.Dispose();
        End(entry);
        foreach (var asker in entry.TakeAskers())
            asker.Failed(reason ?? new AssetBundleException(ErrorType.None, entry.AssetBundleName));
    }

    public void ReleaseAll(AssetBundleException? reason = null)
    {
        foreach (var entry in cachedAssetList.ToArray())
            Release(entry, isForceRelease: true, reason);
    }

    private void Next()
    {
        if (loadingAsset is not null || cachedAssetList.Find(static entry => !entry.IsStartLoading) is not { } entry)
            return;
        (loadingAsset, entry.IsStartLoading) = (entry, true);
        manager.WhenListed(() => Fetch(entry));
    }

    private void End(CachedAssetBundleData entry)
    {
        if (loadingAsset != entry)
            return;
        (loadingAsset, Exception) = (null, null);
        Next();
    }

    /// <summary>Fetches what is missing, one part after another, then opens the bundle.</summary>
    private void Fetch(CachedAssetBundleData entry)
    {
        if (loadingAsset != entry)
            return;
        string[] parts = [.. manager.GetDependencyAssetBundleName(entry.AssetBundleName), entry.AssetBundleName];
        string[] missing = [.. parts.Where(part => !manager.IsAlreadyDownloaded(part, false))];
        (entry.PartCount, entry.PartsHere) = (parts.Length, parts.Length - missing.Length);
        entry.Download = missing.Length > 0 ? manager.CreateDownloadOnlyAssetBundleRequest(missing[0]) : null;
        if (entry.Download is { } download)
            download.Request(() => Fetch(entry), error => Fail(entry, error));
        else
            Open(entry, NamesOf(entry.AssetBundleName).ToArray());
    }

    private void Open(CachedAssetBundleData entry, ReadOnlyMemory<string> names) =>
        entry.Hold.Disposable = manager.Load(names.Span[0], LoadType.Auto, bundle =>
        {
            AssetBundleLog.Format("Load Succeeded: {0}", names.Span[0]);
            entry.AssetBundle = bundle;
            foreach (var asker in entry.TakeAskers())
                asker.Completed(bundle);
            End(entry);
        }, error =>
        {
            if (names.Length > 1 && error.ErrorType == LoadErrorType.NotFound)
                Run.Current.Post(() => OpenNext(entry, names[1..]));
            else
                Fail(entry, error);
        });

    private void OpenNext(CachedAssetBundleData entry, ReadOnlyMemory<string> names)
    {
        if (loadingAsset == entry)
            Open(entry, names);
    }

    private void Fail(CachedAssetBundleData entry, LoadException error)
    {
        var exception = Exception = new AssetBundleException(error.ErrorType switch
        {
            LoadErrorType.NotFound => ErrorType.NotFound,
            LoadErrorType.Null => ErrorType.Null,
            LoadErrorType.Timeout => ErrorType.Timeout,
            LoadErrorType.NotConnected => ErrorType.NotConnected,
            _ => ErrorType.None,
        }, entry.AssetBundleName);
        AssetBundleLog.Debug.AddLogError($"{exception.Message}: {entry.AssetBundleName}");
        (entry.RetryHandlingEvent ?? AssetLoader.RetryHandling)(exception, () => Decide(() =>
        {
            Exception = null;
            Run.Current.Post(() => Fetch(entry));
        }), () => Decide(() => ReleaseAll(exception)), () => Decide(() => Release(entry, isForceRelease: true, exception)));

        // Only the first decision counts, and none about a bundle that was given up meanwhile.
        void Decide(Action act)
        {
            if (Exception == exception)
                act();
        }
    }

    /// <summary>Names that a bundle may have beside the program: as it is, or with an ending behind one of its parts.</summary>
    private static IEnumerable<string> NamesOf(string name)
    {
        yield return name;
        if (AssetBundleConfig.LoadType == LoadType.Network)
            yield break;
        var parts = name.Split('/');
        foreach (var variant in AssetLoader.Variants)
            for (var i = 0; i < parts.Length; i++)
                yield return string.Join('/', parts.Select((part, at) => at == i ? $"{part}.{variant}" : part));
    }
}
