namespace BRIO.Load;

public enum ProcessState { Idle, Run, Error, Suspend, Pause }

/// <summary>
/// A queue with a fixed number of workers. Equal requests are one. A failure costs one worker its turn; when half of them are
/// out, all stand still until the player, or time, lets them try again. After a critical failure nothing moves any more.
/// </summary>
public sealed class LoadProcess(int processCount) : IDisposable
{
    private sealed class ProcessUnit
    {
        public LoadRequestBase? Request;
        public ProcessState State;
    }

    private const int LoggingCountPerProcess = 10;

    /// <summary>How many of those that wait may begin, for each worker: small files come faster than frames.</summary>
    private const int Ahead = 8;

    /// <summary>After so many in a row the player is asked in any case: it may never get better.</summary>
    private const int QuietFailures = 6;

    private const float ShortestPause = 0.5f;
    private const float LongestPause = 30;

    private readonly List<LoadRequestBase> requestList = [];
    private readonly List<LoadRequestBase> downloadingList = [];
    private readonly ProcessUnit[] units = [.. Enumerable.Range(0, processCount).Select(static _ => new ProcessUnit())];
    private readonly WebTurns turns = new(processCount);
    private readonly SerialDisposable pause = new();
    private bool isPaused;
    private bool isDistributing;
    private bool isDisposed;
    private int failures;

    public int ProcessCount => units.Length;
    public bool IsCriticalError { get; private set; }

    /// <summary>Whether the player is asked before a new attempt; else the first ones come by themselves.</summary>
    public bool IsDisplayTimeoutPopup { get; set; } = true;

    public required Func<LoadException, bool> CheckCriticalError { get; init; }
    public required Action<LoadException> CriticalErrorEvent { get; init; }

    public IReadOnlyList<LoadRequestBase> RequestList => requestList;

    public ProcessState State => IsCriticalError ? ProcessState.Error
        : isPaused ? ProcessState.Pause
        : requestList.Count > 0 || Array.Exists(units, static unit => unit.State == ProcessState.Run) ? ProcessState.Run
        : ProcessState.Idle;

    public bool IsLoadCompleted => State == ProcessState.Idle;
    public bool IsDownloadCompleted => !IsCriticalError && !isPaused && DownloadingList.Count == 0;

    /// <summary>Requests for files that are not yet on this device. The list is reused.</summary>
    public IReadOnlyList<LoadRequestBase> DownloadingList
    {
        get
        {
            downloadingList.Clear();
            foreach (var unit in units)
                if (unit.Request is { IsDownloadCompleted: false } request)
                    downloadingList.Add(request);
            foreach (var request in requestList)
                if (!request.IsDownloadCompleted)
                    downloadingList.Add(request);
            return downloadingList;
        }
    }

    public void AddRequest(LoadRequestBase request)
    {
        if (Find(request) is { } same)
        {
            same.AddCompletedEvent(request);
            return;
        }
        requestList.Add(request);
        Distribute();
    }

    /// <summary>Withdraws one who asked. What others still wait for goes on.</summary>
    public void RemoveRequest(LoadRequestBase request)
    {
        if (Find(request) is not { } same)
            return;
        same.RemoveCompletedEvent(request);
        if (!same.IsReleased || same.IsLoadCompleted)
            return;
        same.Dispose();
        requestList.Remove(same);
        foreach (var unit in units)
            if (unit.Request == same)
                Free(unit);
        Distribute();
    }

    /// <summary>Gives all unfinished work away.</summary>
    public LoadRequestBase[] TakeRequests()
    {
        LoadRequestBase[] all = [.. units.Select(static unit => unit.Request).OfType<LoadRequestBase>(), .. requestList];
        foreach (var request in all)
            request.Abort();
        requestList.Clear();
        foreach (var unit in units)
            Free(unit);
        return all;
    }

    private LoadRequestBase? Find(LoadRequestBase request)
    {
        foreach (var unit in units)
            if (unit.Request?.IsSameRequest(request) == true)
                return unit.Request;
        return requestList.Find(request.IsSameRequest);
    }

    private static void Free(ProcessUnit unit) => (unit.Request, unit.State) = (null, ProcessState.Idle);

    private bool IsStopped => isPaused || IsCriticalError || isDisposed;

    private void Distribute()
    {
        // Files of this device arrive within the call; the loop outside goes on with the next.
        if (isDistributing)
            return;
        isDistributing = true;
        while (!IsStopped && requestList.Count > 0 && Array.Find(units, static unit => unit.State == ProcessState.Idle) is { } unit)
        {
            var request = requestList[0];
            requestList.RemoveAt(0);
            (unit.Request, unit.State) = (request, ProcessState.Run);
            request.Prepare(turns);
            request.Request(() =>
            {
                failures = 0;
                if (unit.Request == request)
                    Free(unit);
                Distribute();
            }, error => Fail(unit, request, error));
        }
        isDistributing = false;
        if (State == ProcessState.Run)
            for (var i = 0; i < Math.Min(requestList.Count, units.Length * Ahead); i++)
                requestList[i].Prepare(turns);
        if (State == ProcessState.Idle)
            foreach (var unit in units)
                Free(unit);
    }

    private void Fail(ProcessUnit unit, LoadRequestBase request, LoadException error)
    {
        request.Abort();
        if (request.IsOptional && error.ErrorType is LoadErrorType.NotFound or LoadErrorType.Null or LoadErrorType.Damaged)
        {
            Free(unit);
            request.Fail(error);
            Distribute();
            return;
        }
        (unit.Request, unit.State) = (null, ProcessState.Error);
        if (CheckCriticalError(error))
        {
            IsCriticalError = true;
            Pause();
            request.Fail(error);
            CriticalErrorEvent(error);
            return;
        }
        if (units.Count(static other => other.State == ProcessState.Error) * 2 < units.Length)
        {
            AddRequest(request);
            return;
        }
        requestList.Insert(0, request);
        Pause();
        if (IsDisplayTimeoutPopup || failures >= QuietFailures)
            Quill.Network.ErrorScreens.Instance.Error(DownloadManager.FullDisk ?? ForPlayers(error).Message, Retry);
        else
        {
            var seconds = Math.Min(LongestPause, ShortestPause * Math.Pow(2, failures++));
            pause.Disposable = Observable.Timer(TimeSpan.FromSeconds(seconds), Run.Current.RealTime).Subscribe(_ => Retry());
        }
    }

    /// <summary>Causes are for developers.</summary>
    private static LoadException ForPlayers(LoadException error) =>
        ResourceManager.IsUseNoDataResource || error.ErrorType == LoadErrorType.Damaged
            ? new LoadException(error.ErrorType, "ファイル")
            : new LoadException(LoadErrorType.Timeout);

    private void Pause()
    {
        isPaused = true;
        foreach (var unit in units)
            unit.Request?.Abort();
        foreach (var request in requestList)
            request.Abort();
    }

    private void Retry()
    {
        if (!isPaused || IsCriticalError || isDisposed)
            return;
        isPaused = false;
        foreach (var unit in units)
        {
            if (unit.Request is { } request)
                requestList.Insert(0, request);
            Free(unit);
        }
        Distribute();
    }

    /// <summary>The workers and the first of those that wait, for the debug log.</summary>
    public string OutPutLog()
    {
        var text = new System.Text.StringBuilder();
        for (var i = 0; i < units.Length; i++)
        {
            var state = units[i].State == ProcessState.Error ? "<color=#ff0000ff>Error</color>" : $"{(isPaused ? ProcessState.Pause : units[i].State)}";
            text.Append($"＼ーProcessId : {i} state {state}{(units[i].Request is { } request ? $"  Request {request.RequestName}" : "")}\n");
        }
        if (requestList.Count > 0)
            text.Append("\nRequestList\n");
        foreach (var request in requestList.Take(LoggingCountPerProcess))
            text.Append($"- {request.RequestName}\n");
        return text.Append(requestList.Count > LoggingCountPerProcess ? "etc...\n" : "").ToString();
    }

    public void Dispose()
    {
        isDisposed = true;
        pause.Dispose();
        foreach (var request in TakeRequests())
            request.Dispose();
    }
}
