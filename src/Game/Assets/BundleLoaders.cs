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
public sealed class AssetBundleLoaderFromWebRequest(string url, string name, BundleHash hash) : WebLoader<Bundle>(url)
{
    private readonly bool isCached = Run.Bundles.Cache.Has(name, hash);

    public override float Progress => isCached ? 1 : base.Progress;

    public override void Load(Action<Bundle> completedEvent, Action<LoadException> errorEvent)
    {
        if (Run.Bundles.Cache.Has(name, hash))
            // One that was damaged is gone now, and comes anew.
            Then(Run.Bundles.Open(name, hash, completedEvent, _ => Download(completedEvent, errorEvent)));
        else
            Download(completedEvent, errorEvent);
    }

    private void Download(Action<Bundle> completedEvent, Action<LoadException> errorEvent) =>
        Fetch(done => Run.Bundles.Cache.Download(FreshUrl, name, hash, done), _ => Then(Run.Bundles.Open(name, hash, completedEvent, error =>
        {
            Run.Log.Exception(error);
            errorEvent(new LoadException(LoadErrorType.Null, Url));
        })), errorEvent);
}
