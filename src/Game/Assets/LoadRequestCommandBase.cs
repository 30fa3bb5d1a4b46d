namespace BRIO.Load;

/// <summary>Asks for something, and gives back what it took.</summary>
public abstract class LoadRequestCommandBase(string commandName)
{
    public string CommandName => commandName;

    public abstract void Request();
    public abstract void Release(bool forceRelease);

    protected static void AddRequest(params IEnumerable<LoadRequestBase> requests) => LoadManager.Instance.AddRequest(requests);
    protected static void AddRequestDownloadOnly(params IEnumerable<LoadRequestBase> requests) => LoadManager.Instance.AddRequestDownloadOnly(requests);
    protected static void RemoveRequest(params IEnumerable<LoadRequestBase> requests) => LoadManager.Instance.RemoveRequest(requests);
}

/// <summary>A command whose object also comes as a stream: once, or as a failure.</summary>
public abstract class LoadRequestCommandObservableBase<T>(string commandName, Action<T>? loadedEvent, Action<LoadException>? errorEvent)
    : LoadRequestCommandBase(commandName)
{
    public override void Request() => Load(loaded => loadedEvent?.Invoke(loaded), error => errorEvent?.Invoke(error));

    /// <summary>Ending the subscription while it loads gives everything back.</summary>
    public Observable<T> RequestAsObservable() => Observable.Create<T>(observer => Load(loaded =>
    {
        loadedEvent?.Invoke(loaded);
        observer.OnNext(loaded);
        observer.OnCompleted();
    }, error =>
    {
        errorEvent?.Invoke(error);
        observer.OnCompleted(Result.Failure(error));
    }));

    /// <summary>Starts the load. What it answers ends the load while it is under way, and nothing after.</summary>
    protected abstract IDisposable Load(Action<T> loaded, Action<LoadException> failed);
}
