using Quill.Network;

namespace BRIO.Load;

public delegate bool CheckCriticalErrorDelegate(LoadException exception);
public delegate void CriticalErrorDelegate(LoadException exception);
public delegate void LoadingDelegate(bool isLoading);

/// <summary>
/// The two queues of everything that is fetched: one for what a screen waits to show, one that only fills the caches. What must
/// not be retried stops its queue and is told once until the next start.
/// </summary>
public sealed class LoadManager : SingletonClass<LoadManager>
{
    private sealed class Events
    {
        public CheckCriticalErrorDelegate Check = IsCritical;
        public CriticalErrorDelegate Critical = static error => ErrorScreens.Instance.Error(error.Message, static () => ErrorScreens.Instance.Restart());
        public LoadingDelegate Loading = static _ => { };
    }

    private static readonly RunLocal<Events> Own = new(static () => new Events());

    private readonly IDisposable watch;
    private LoadProcess mainProcess;
    private LoadProcess downloadOnlyProcess;
    private LoadException? error;
    private bool wasLoading;

    public LoadManager()
    {
        (mainProcess, downloadOnlyProcess) = (CreateProcess(1), CreateProcess(3));
        watch = Observable.EveryUpdate().Subscribe(_ =>
        {
            TellLoading();
            LoadingTables.Update(mainProcess, downloadOnlyProcess);
        });
    }

    /// <summary>Decides whether the game has to start again; a lost connection only waits for the player.</summary>
    public static CheckCriticalErrorDelegate CheckCriticalErrorDelegate { get => Own.Value.Check; set => Own.Value.Check = value; }

    /// <summary>Shows the dialog that leads to the restart.</summary>
    public static CriticalErrorDelegate CriticalErrorDelegate { get => Own.Value.Critical; set => Own.Value.Critical = value; }

    /// <summary>True when the main queue begins to wait for a download, false when it has it.</summary>
    public static event LoadingDelegate LoadingEvent
    {
        add => Own.Value.Loading += value;
        remove => Own.Value.Loading = Own.Value.Loading - value ?? (static _ => { });
    }

    public bool IsLoading => !mainProcess.IsLoadCompleted || !downloadOnlyProcess.IsLoadCompleted;
    public bool IsDownloading => !mainProcess.IsDownloadCompleted || !downloadOnlyProcess.IsDownloadCompleted;
    public bool IsError => mainProcess.IsCriticalError || downloadOnlyProcess.IsCriticalError;
    public int DownloadlingRequestCount => mainProcess.DownloadingList.Count + downloadOnlyProcess.DownloadingList.Count;
    public int DownloadOnlyProcessCount => downloadOnlyProcess.ProcessCount;

    /// <summary>The server hands out what lies beside the program: no other attempt brings anything better.</summary>
    private static bool IsOwnContent => Run.Bundles.Cache.Beside is not null;

    private static bool IsCritical(LoadException error) => error.ErrorType switch
    {
        LoadErrorType.Null => true,
        LoadErrorType.Damaged => IsOwnContent,
        LoadErrorType.NotFound => !ResourceManager.IsUseNoDataResource,
        _ => false,
    };

    public void Initialize(int downloadProcessCount) => UpdateDownloadOnlyProcess(downloadProcessCount);

    /// <summary>Changes the number of workers; what they had to do goes on.</summary>
    public void UpdateDownloadOnlyProcess(int count)
    {
        var old = downloadOnlyProcess;
        downloadOnlyProcess = CreateProcess(count);
        downloadOnlyProcess.IsDisplayTimeoutPopup = old.IsDisplayTimeoutPopup;
        AddRequestDownloadOnly(old.TakeRequests());
        old.Dispose();
    }

    public void AddRequest(IEnumerable<LoadRequestBase> requests)
    {
        foreach (var request in requests)
            mainProcess.AddRequest(request);
    }

    public void AddRequestDownloadOnly(IEnumerable<LoadRequestBase> requests)
    {
        foreach (var request in requests)
            downloadOnlyProcess.AddRequest(request);
    }

    public void RemoveRequest(IEnumerable<LoadRequestBase> requests)
    {
        foreach (var request in requests)
            mainProcess.RemoveRequest(request);
    }

    public void SetIsDisplayTimeoutPopup(bool timeoutPopup) => mainProcess.IsDisplayTimeoutPopup = timeoutPopup;
    public void SetIsDisplayTimeoutPopupDownloadOnly(bool timeoutPopup) => downloadOnlyProcess.IsDisplayTimeoutPopup = timeoutPopup;

    public override void Release()
    {
        watch.Dispose();
        mainProcess.Dispose();
        downloadOnlyProcess.Dispose();
        if (wasLoading)
            Own.Value.Loading(false);
        base.Release();
    }

    private LoadProcess CreateProcess(int count) => new(count)
    {
        CheckCriticalError = static error => Own.Value.Check(error),
        CriticalErrorEvent = first =>
        {
            if (error is not null)
                return;
            error = first;
            Own.Value.Critical(first);
        },
    };

    private void TellLoading()
    {
        if (wasLoading == !mainProcess.IsDownloadCompleted)
            return;
        wasLoading = !wasLoading;
        Own.Value.Loading(wasLoading);
    }
}
