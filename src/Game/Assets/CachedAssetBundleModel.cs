using BRIO.Load;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>A bundle that somebody holds, on its way or open.</summary>
public sealed class CachedAssetBundleModel(AssetManager manager, string assetBundleName, long selfSize)
{
    private readonly float start = Run.Clock.RealTime;
    private LoadAssetBundleRequest? request;

    public string AssetBundleName => assetBundleName;
    public long SelfSize => selfSize;

    /// <summary>With all that it needs.</summary>
    public long TotalSize => selfSize + (Dependencies?.Sum(static need => need.SelfSize) ?? 0);

    public Bundle? AssetBundle { get; private set; }
    public int ReferenceCount { get; internal set; } = 1;

    /// <summary>In milliseconds.</summary>
    public long ElapsedTime { get; private set; }

    /// <summary>None while they are being gathered.</summary>
    internal CachedAssetBundleModel[]? Dependencies { get; set; }

    internal LoadException? Error { get; private set; }

    /// <summary>The bundle is open, or has failed.</summary>
    internal event Action? Ended;

    internal void Load(BundleHash hash)
    {
        // The program brings it along, or has not closed it yet.
        if (Run.Bundles.Find(assetBundleName) is { } open)
        {
            AssetBundle = open;
            return;
        }
        var loader = new AssetBundleLoaderFromWebRequest(AssetBundleUtil.UrlOf(assetBundleName), assetBundleName, hash);
        request = new LoadAssetBundleRequest(assetBundleName, loader, bundle =>
        {
            (request, AssetBundle) = (null, bundle);
            manager.Arrive(assetBundleName);
            ElapsedTime = (long)((Run.Clock.RealTime - start) * 1000);
            Ended?.Invoke();
        }, error =>
        {
            (request, Error) = (null, error);
            Run.Log.Error($"AssetBundleRequest エラー : {error.Message} ({assetBundleName})");
            // Code that asks from now on starts anew.
            manager.Forget(this);
            Ended?.Invoke();
        });
        LoadManager.Instance.AddRequest([request]);
    }

    internal void Release()
    {
        if (--ReferenceCount != 0)
            return;
        manager.Forget(this);
        Close();
        foreach (var dependency in Dependencies!)
            dependency.Release();
    }

    internal void Close()
    {
        // Late releases of those who held it find nothing left to close.
        ReferenceCount = 0;
        if (request is not null)
            LoadManager.Instance.RemoveRequest([request]);
        if (AssetBundle is not null)
            Run.Bundles.Close(assetBundleName);
        (request, AssetBundle) = (null, null);
    }
}

/// <summary>One holder's share of a bundle and of all that it needs.</summary>
internal sealed class AssetBundleHold(AssetManager manager, string name, Action<Bundle> loadedEvent, Action<LoadException> errorEvent) : IDisposable
{
    private CachedAssetBundleModel? entry;
    private CachedAssetBundleModel[] awaited = [];
    private bool isEnded;
    private bool isDisposed;

    public void Start()
    {
        if (isDisposed)
            return;
        entry = manager.Take(name);
        if (entry is null)
        {
            Fail(new LoadException(LoadErrorType.NotFound, name));
            return;
        }
        awaited = [entry, .. entry.Dependencies!];
        foreach (var part in awaited)
            part.Ended += Look;
        Look();
    }

    private void Look()
    {
        if (isEnded || isDisposed)
            return;
        if (Array.Find(awaited, part => part.Error is not null && (part == entry || !ResourcePaths.IsSpare(part.AssetBundleName))) is { } failed)
            Fail(failed.Error!);
        // A scene is opened even if a picture in it is missing, or a popup that nobody may ever ask for.
        else if (Array.TrueForAll(awaited, static part => part.AssetBundle is not null || part.Error is not null))
            Arrive(entry!.AssetBundle!);
    }

    public void Arrive(Bundle bundle)
    {
        if (isEnded || isDisposed)
            return;
        End();
        loadedEvent(bundle);
    }

    public void Fail(LoadException error)
    {
        if (isEnded || isDisposed)
            return;
        Dispose();
        errorEvent(error);
    }

    private void End()
    {
        isEnded = true;
        foreach (var part in awaited)
            part.Ended -= Look;
        awaited = [];
    }

    public void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        End();
        entry?.Release();
    }
}
