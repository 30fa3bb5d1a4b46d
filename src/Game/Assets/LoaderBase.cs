using Quill.AssetBundle;

namespace BRIO.Load;

/// <summary>
/// Fetches one thing from one place. Each <see cref="Load"/> ends in one of its two callbacks, unless the loader is disposed
/// before; then it can start again.
/// </summary>
public abstract class LoaderBase<T> : IDisposable
{
    /// <summary>From 0 to 1. It is 1 from the start for what is on this device.</summary>
    public virtual float Progress => 1;

    /// <summary>May begin before <see cref="Load"/>, which then finds it on its way or here. A failure shows only then.</summary>
    public virtual void Prepare(WebTurns turns) { }

    public abstract void Load(Action<T> completedEvent, Action<LoadException> errorEvent);

    public virtual void Dispose() { }
}

/// <summary>A transfer that may take as long as it likes, but must not stand still.</summary>
public abstract class WebLoader<T>(string url) : LoaderBase<T>
{
    private readonly SerialDisposable transfer = new();
    private readonly SerialDisposable watch = new();
    private WebRequest? request;

    public string Url => url;

    public override float Progress => request?.Progress ?? 0;

    /// <summary>Caches on the way must not answer.</summary>
    protected string FreshUrl => StringExtensions.AddQueryString(url, "t", Run.Clock.UtcNow.ToLocalTime().ToString("yyyyMMddHHmmss"));

    /// <summary>Starts a request whose good end is <paramref name="arrived"/>.</summary>
    protected void Fetch(Func<Action<WebRequest>, WebRequest> send, Action<WebRequest> arrived, Action<LoadException> errorEvent)
    {
        var sent = send(ended =>
        {
            watch.Disposable = null;
            if (ended.Error.Length == 0)
                arrived(ended);
            else
                errorEvent(new LoadException(ErrorOf(ended), url));
        });
        transfer.Disposable = request = sent;
        watch.Disposable = Observable.EveryUpdate().Where(_ => sent.Stalled >= AssetBundleConfig.TimeOutSeconds).Take(1).Subscribe(_ =>
        {
            LoadingLog.LogError("Timeout: " + url);
            Stop();
            errorEvent(new LoadException(LoadErrorType.Timeout, url));
        });
    }

    private static LoadErrorType ErrorOf(WebRequest ended) => ended switch
    {
        { Status: 404 } => LoadErrorType.NotFound,
        { IsDamaged: true } => LoadErrorType.Damaged,
        _ => LoadErrorType.NotConnected,
    };

    /// <summary>Adds work on the answer, which can be given up like the transfer.</summary>
    protected void Then(IDisposable work) => transfer.Disposable = work;

    public override void Dispose() => Stop();

    private void Stop()
    {
        watch.Disposable = null;
        transfer.Disposable = null;
        request = null;
    }
}
