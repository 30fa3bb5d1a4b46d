namespace BRIO.Load;

/// <summary>Brings a bundle into the cache and no further.</summary>
public sealed class AssetBundleDownloader(string url, string name, BundleHash hash, bool isHere = false) : WebLoader<BundleHash>(url)
{
    private bool isHere = isHere;
    private bool isUnderWay;
    private bool isPrepared;
    private Action<BundleHash>? completedEvent;
    private Action<LoadException>? errorEvent;

    public override float Progress => isHere ? 1 : base.Progress;

    public override void Prepare(WebTurns turns)
    {
        if (isHere || isPrepared)
            return;
        isPrepared = true;
        Download(turns);
    }

    public override void Load(Action<BundleHash> completedEvent, Action<LoadException> errorEvent)
    {
        (this.completedEvent, this.errorEvent) = (completedEvent, errorEvent);
        if (!isUnderWay && !isHere)
            // Others may have fetched it meanwhile.
            isHere = Run.Bundles.Cache.Has(name, hash);
        if (isHere)
            completedEvent(hash);
        else if (!isUnderWay)
            Download(null);
    }

    private void Download(WebTurns? turns)
    {
        isUnderWay = true;
        Fetch(done => Run.Bundles.Cache.Download(FreshUrl, name, hash, done, turns), _ =>
        {
            (isUnderWay, isHere) = (false, true);
            completedEvent?.Invoke(hash);
        }, error =>
        {
            isUnderWay = false;
            errorEvent?.Invoke(error);
        });
    }

    public override void Dispose()
    {
        base.Dispose();
        (isUnderWay, isPrepared, completedEvent, errorEvent) = (false, false, null, null);
    }
}

/// <summary>Opens a bundle out of the cache, which is filled first if need be.</summary>
public sealed class AssetBundleLoaderFromWebRequest(string url, string name, BundleHash hash) : LoaderBase<Bundle>
{
    private readonly AssetBundleDownloader download = new(url, name, hash, Run.Bundles.Cache.Has(name, hash));
    private readonly SerialDisposable work = new();

    public override float Progress => download.Progress;

    public override void Prepare(WebTurns turns) => download.Prepare(turns);

    public override void Load(Action<Bundle> completedEvent, Action<LoadException> errorEvent) =>
        download.Load(_ => Open(completedEvent, _ =>
        {
            // One that was damaged is gone now, and comes anew.
            var again = new AssetBundleDownloader(url, name, hash);
            work.Disposable = again;
            again.Load(_ => Open(completedEvent, error =>
            {
                Run.Log.Exception(error);
                errorEvent(new LoadException(LoadErrorType.Null, url));
            }), errorEvent);
        }), errorEvent);

    private void Open(Action<Bundle> completedEvent, Action<Exception> errorEvent) =>
        work.Disposable = Run.Bundles.Open(name, hash, completedEvent, errorEvent);

    public override void Dispose()
    {
        download.Dispose();
        work.Disposable = null;
    }
}
