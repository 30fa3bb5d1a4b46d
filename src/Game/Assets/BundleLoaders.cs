namespace BRIO.Load;

/// <summary>Brings a bundle into the cache and no further.</summary>
public sealed class AssetBundleDownloader(string url, string name, BundleHash hash) : WebLoader<BundleHash>(url)
{
    private readonly bool isCached = Run.Bundles.Cache.Has(name, hash);

    public override float Progress => isCached ? 1 : base.Progress;

    public override void Load(Action<BundleHash> completedEvent, Action<LoadException> errorEvent)
    {
        if (Run.Bundles.Cache.Has(name, hash))
            completedEvent(hash);
        else
            Fetch(done => Run.Bundles.Cache.Download(FreshUrl, name, hash, done), _ =>
            {
                Run.Bundles.Cache.DropOthers(name, hash);
                completedEvent(hash);
            }, errorEvent);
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
        Fetch(done => Run.Bundles.Cache.Download(FreshUrl, name, hash, done), _ =>
        {
            Run.Bundles.Cache.DropOthers(name, hash);
            Then(Run.Bundles.Open(name, hash, completedEvent, error =>
            {
                Run.Log.Exception(error);
                errorEvent(new LoadException(LoadErrorType.Null, Url));
            }));
        }, errorEvent);
}
