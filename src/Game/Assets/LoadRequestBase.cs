namespace BRIO.Load;

/// <summary>One unit of work in a queue, and all who wait for it. Each of them is told one end, or withdraws.</summary>
public abstract class LoadRequestBase(string name) : IDisposable
{
    /// <summary>The name that makes two requests of a class the same, in small letters.</summary>
    public string RequestName { get; } = name.ToLowerInvariant();

    public abstract float Progress { get; }
    public bool IsLoadCompleted { get; protected set; }

    /// <summary>The file is on this device.</summary>
    public bool IsDownloadCompleted { get; protected set; }

    /// <summary>Screens do without it when the server does not have it.</summary>
    public virtual bool IsOptional => false;

    /// <summary>Nobody waits for the request any more.</summary>
    public abstract bool IsReleased { get; }

    /// <summary>Soon its turn will come: what takes long may begin.</summary>
    public abstract void Prepare(WebTurns turns);

    /// <summary>A run, which ends in one of the two unless it is aborted.</summary>
    public abstract void Request(Action successEvent, Action<LoadException> failureEvent);

    /// <summary>Takes over those who wait for the same.</summary>
    public abstract void AddCompletedEvent(LoadRequestBase request);

    public abstract void RemoveCompletedEvent(LoadRequestBase request);

    /// <summary>Stops the run; it can start again.</summary>
    public abstract void Abort();

    /// <summary>The queue has given up: tells all who wait.</summary>
    public abstract void Fail(LoadException error);

    public abstract void Dispose();

    public bool IsSameRequest(LoadRequestBase other) => GetType() == other.GetType() && RequestName == other.RequestName;
}

public abstract class LoadRequest<T> : LoadRequestBase
{
    private readonly record struct Asker(LoadRequestBase Request, Action<T> Completed, Action<LoadException>? Failed);

    private readonly LoaderBase<T> loader;
    private readonly List<Asker> askers = [];
    private T result = default!;
    private int run;

    protected LoadRequest(string name, LoaderBase<T> loader, Action<T> completedEvent, Action<LoadException>? errorEvent) : base(name)
    {
        this.loader = loader;
        askers.Add(new Asker(this, completedEvent, errorEvent));
        IsDownloadCompleted = loader.Progress == 1;
    }

    public override float Progress => IsDownloadCompleted ? 1 : loader.Progress;
    public override bool IsReleased => askers.Count == 0;

    public override void Prepare(WebTurns turns) => loader.Prepare(turns);

    public override void Request(Action successEvent, Action<LoadException> failureEvent)
    {
        var mine = ++run;
        try
        {
            loader.Load(loaded =>
            {
                if (mine != run)
                    return;
                run++;
                result = loaded;
                IsDownloadCompleted = IsLoadCompleted = true;
                foreach (var asker in TakeAskers())
                    Tell(asker.Completed, loaded);
                successEvent();
            }, error =>
            {
                if (mine != run)
                    return;
                run++;
                failureEvent(error);
            });
        }
        catch (Exception e)
        {
            // A name that leads out of its folder, for one: trying again would not help.
            Run.Log.Exception(e);
            Fail(new LoadException(LoadErrorType.Other, RequestName));
            successEvent();
        }
    }

    public override void AddCompletedEvent(LoadRequestBase request)
    {
        foreach (var asker in ((LoadRequest<T>)request).TakeAskers())
            if (IsLoadCompleted)
                Tell(asker.Completed, result);
            else
                askers.Add(asker);
    }

    public override void RemoveCompletedEvent(LoadRequestBase request) => askers.RemoveAll(asker => asker.Request == request);

    public override void Abort()
    {
        run++;
        loader.Dispose();
    }

    public override void Fail(LoadException error)
    {
        Abort();
        foreach (var asker in TakeAskers())
            if (asker.Failed is { } failed)
                Tell(failed, error);
    }

    public override void Dispose()
    {
        Abort();
        askers.Clear();
    }

    private Asker[] TakeAskers()
    {
        Asker[] all = [.. askers];
        askers.Clear();
        return all;
    }

    /// <summary>A listener who fails must not keep the others waiting.</summary>
    private static void Tell<TWhat>(Action<TWhat> callback, TWhat what)
    {
        try
        {
            callback(what);
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
    }
}
