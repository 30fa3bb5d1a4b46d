/*
 * Brings bundles from a URL into the cache and opens them from there:
 * AssetBundleLoaderFromWebRequest has an AssetBundleDownloader fill the cache, then opens the
 * bundle by name and hash. Prepare starts either one early, without callbacks, and a Load during
 * that work only stores its callbacks for it to call. There is one pair of them, so a second Load
 * replaces the first one's. If opening fails while somebody waits, fetching and opening are tried
 * once more.
 */
namespace BRIO.Load;

/// <summary>Brings a bundle into the cache and no further.</summary>
public sealed class AssetBundleDownloader(string url, string name, BundleHash hash, bool isHere = false) : WebLoader<BundleHash>(url)
{
    private bool isHere = isHere;
    private bool isUnderWay;
    private bool isPrepared;
    private Action<BundleHash>? completedEvent;
    private Action<LoadException>? errorEvent;

    public bool IsHere => isHere;
    public override float Progress => isHere ? 1 : base.Progress;

    public override void Prepare(WebTurns turns)
    {
        if (isHere || isPrepared)
            return;
        // Stays set when the download fails, so Prepare does not try again before Dispose; Load
        // still does.
        isPrepared = true;
        Download(turns);
    }

    public override void Load(Action<BundleHash> completedEvent, Action<LoadException> errorEvent)
    {
        (this.completedEvent, this.errorEvent) = (completedEvent, errorEvent);
        if (!isUnderWay && !isHere)
            // Another load may have fetched the bundle meanwhile.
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
            // Cleared before the callback, so that a Load called from there starts a new download.
            isUnderWay = false;
            if (error.ErrorType == LoadErrorType.Damaged)
                Run.Bundles.Cache.GiveUp(name);
            errorEvent?.Invoke(error);
        });
    }

    /// <summary>
    /// Keeps isHere, so a later Load completes without asking the cache.
    /// </summary>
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
    private bool isOpening;
    /// <summary>
    /// Opened before any Load came to take it; Dispose closes it if none does.
    /// </summary>
    private Bundle? early;
    private Action<Bundle>? completedEvent;
    private Action<LoadException>? errorEvent;

    public override float Progress => download.Progress;

    public override void Prepare(WebTurns turns)
    {
        download.Prepare(turns);
        // Opens ahead only what is here by now; otherwise Load opens it, or another Prepare.
        if (download.IsHere && !isOpening && early is null)
            Open(FetchAgain);
    }

    public override void Load(Action<Bundle> completedEvent, Action<LoadException> errorEvent)
    {
        (this.completedEvent, this.errorEvent) = (completedEvent, errorEvent);
        if (early is not null)
            HandOver(early);
        else if (!isOpening)
            download.Load(_ => Open(FetchAgain), errorEvent);
    }

    private void Open(Action<Exception> failed)
    {
        isOpening = true;
        work.Disposable = Run.Bundles.Open(name, hash, bundle =>
        {
            isOpening = false;
            HandOver(bundle);
        }, error =>
        {
            isOpening = false;
            failed(error);
        });
    }

    private void HandOver(Bundle bundle)
    {
        early = completedEvent is null ? bundle : null;
        completedEvent?.Invoke(bundle);
    }

    /// <summary>A damaged bundle is gone now, and comes anew when somebody waits for it.</summary>
    private void FetchAgain(Exception damage)
    {
        // After a mere Prepare nobody waits. The next Load opens again, and a second failure gets
        // past this check.
        if (errorEvent is not { } failed)
            return;
        // The first downloader still has isHere set and would complete without looking into the
        // cache.
        var again = new AssetBundleDownloader(url, name, hash);
        work.Disposable = again;
        // This opening reports its failure instead of coming back here, which would go round
        // without end.
        again.Load(_ => Open(error =>
        {
            Run.Log.Exception(error);
            failed(new LoadException(LoadErrorType.Null, url));
        }), failed);
    }

    public override void Dispose()
    {
        download.Dispose();
        // Null ends the current work but leaves the SerialDisposable usable for another Load.
        work.Disposable = null;
        if (early is not null)
            Run.Bundles.Close(name);
        (isOpening, early, completedEvent, errorEvent) = (false, null, null, null);
    }
}
