/*
 * Works out which bundles, cue sheets and movies of a DownloadModel are missing and how large they
 * are, and fetches them. Download is the way in: it completes at once if nothing is missing, asks
 * the player if the model wants that, and checks the free room. AddDownloadRequest then makes a
 * request for each missing file and watches LoadManager until it is idle or lost. What is missing
 * is not remembered between these steps but asked of the asset, sound and movie managers each
 * time.
 */
using BRIO.Load;
using BRIO.Movie;
using BRIO.Sound;

namespace BRIO;

/// <summary>Brings all that a feature needs onto this device, with the player's leave and before its eyes.</summary>
public sealed class DownloadManager : SingletonClass<DownloadManager>
{
    private const long MegaByte = 1 << 20;

    /// <summary>Free room beyond the download itself, in megabytes.</summary>
    private const long Reserve = 2;

    private const string NotEnoughSpace = "空き容量が不足しているため\nダウンロードできません";

    // Missing files

    public bool IsAlreadyDownloaded(DownloadModel model) =>
        model.MovieDataNameList.All(IsMovieHere) && model.CueSheetNameList.All(IsCueSheetHere)
        && model.AssetBundleNameList.All(static name => AssetManager.Instance.IsAlreadyDownloaded(name, true));

    public HashSet<string> GetRestCueSheetDownloadList(DownloadModel model) => [.. model.CueSheetNameList.Where(static name => !IsCueSheetHere(name))];
    public HashSet<string> GetRestMovieDataDownloadList(DownloadModel model) => [.. model.MovieDataNameList.Where(static name => !IsMovieHere(name))];

    /// <summary>With all that they need.</summary>
    public HashSet<string> GetRestAssetBundleDownloadList(DownloadModel model)
    {
        var rest = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        // Each part is tested by itself, so a bundle that is here can still add a dependency that
        // is not. The set takes a part that several bundles share only once, so its size is not
        // counted twice.
        foreach (var name in model.AssetBundleNameList)
            foreach (var part in AssetManager.Instance.GetDependencyAssetBundleName(name).Append(name))
                if (!AssetManager.Instance.IsAlreadyDownloaded(part, false))
                    rest.Add(part);
        return rest;
    }

    public HashSet<string> GetRestDownloadList(DownloadModel model) =>
        [.. GetRestAssetBundleDownloadList(model), .. GetRestCueSheetDownloadList(model), .. GetRestMovieDataDownloadList(model)];

    // In bytes

    public long GetRestAssetBundleDownloadSize(DownloadModel model) => AssetManager.Instance.GetAssetBundleSize(GetRestAssetBundleDownloadList(model));

    /// <summary>
    /// An empty set gives 0 without touching the manager. That matters when there is no valid one,
    /// for then no cue sheet counts as missing.
    /// </summary>
    public long GetRestCueSheetDownloadSize(DownloadModel model) =>
        GetRestCueSheetDownloadList(model) is { Count: > 0 } names ? CriSoundManager.Instance.GetTotalFileSize(names) : 0;

    public long GetRestMovieDataDownloadSize(DownloadModel model) =>
        GetRestMovieDataDownloadList(model) is { Count: > 0 } names ? CriMovieManager.Instance.GetTotalFileSize(names) : 0;

    public long GetRestDownloadSize(DownloadModel model) =>
        GetRestAssetBundleDownloadSize(model) + GetRestCueSheetDownloadSize(model) + GetRestMovieDataDownloadSize(model);

    public string GetRestDownloadSizeText(DownloadModel model) => FileUtility.ToReadableSize(GetRestDownloadSize(model));

    /// <summary>The message about a full disk, if that is why a download failed: the player can do something about it.</summary>
    internal static string? FullDisk => Run.Files.Cache.FreeMegabytes <= Reserve ? NotEnoughSpace : null;

    /// <summary>
    /// The size is rounded down to whole megabytes: 10.9 missing become 10, plus the reserve of 2,
    /// so more than 12 must be free.
    /// </summary>
    public bool IsEnoughSpace(DownloadModel model) => GetRestDownloadSize(model) / MegaByte + Reserve < Run.Files.Cache.FreeMegabytes;

    /// <summary>
    /// Without a valid sound manager a cue sheet counts as here, so it is neither requested nor
    /// keeps a download from being complete.
    /// </summary>
    private static bool IsCueSheetHere(string name) => !CriSoundManager.IsValid || CriSoundManager.Instance.IsAlreadyDownloaded(name);
    private static bool IsMovieHere(string name) => !CriMovieManager.IsValid || CriMovieManager.Instance.IsAlreadyDownloaded(name);

    // Fetching it

    /// <summary>
    /// Ends in exactly one of three: <paramref name="completedEvent"/>, within the call if nothing is missing,
    /// <paramref name="confirmCancelEvent"/> or <paramref name="notEnoughSpaceEndEvent"/>; or in the restart that a critical
    /// failure leads to.
    /// </summary>
    public void Download(
        DownloadModel model, Action? confirmEvent = null, Action? confirmOkEvent = null, Action? confirmCancelEvent = null,
        Action? completedEvent = null, Action? notEnoughSpaceEvent = null, Action? notEnoughSpaceEndEvent = null)
    {
        if (IsAlreadyDownloaded(model))
        {
            completedEvent?.Invoke();
            return;
        }
        if (Quill.QuillDebug.IsActiveLog)
            Quill.QuillDebug.Log("RestDownloadList\n" + string.Concat(GetRestDownloadList(model).Select(static name => $"-{name}\n")));
        if (!model.IsConfirmDownload)
        {
            // Nobody was asked, so confirmOkEvent is not raised on this way.
            Begin(null);
            return;
        }
        confirmEvent?.Invoke();
        PopupManager.Instance.OpenDownloadConfirm(model, () => Begin(confirmOkEvent), confirmCancelEvent);

        void Begin(Action? begun)
        {
            // After a question this runs only once the player has agreed, so size and free room
            // are measured at that moment and not when the dialog opened.
            if (IsEnoughSpace(model))
            {
                begun?.Invoke();
                AddDownloadRequest(model, completedEvent);
                return;
            }
            // Raised before the message opens; notEnoughSpaceEndEvent is handed to the message
            // itself.
            notEnoughSpaceEvent?.Invoke();
            PopupManager.Instance.OpenOK("", NotEnoughSpace, notEnoughSpaceEndEvent);
        }
    }

    private void AddDownloadRequest(DownloadModel model, Action? completedEvent)
    {
        // The overlay is optional. It is held here so that the one that was switched on is also
        // switched off, and its existence is checked again then, as it may be gone by the end.
        var overlay = LoadingManager.IsValid ? LoadingManager.Instance : null;
        // Without DisplayImage the mode is set to None, so that a mode left by an earlier download
        // does not show.
        if (overlay.Exists())
            overlay.DownloadViewMode = model.DisplayImage ? model.DownloadViewMode : DownloadViewMode.None;
        if (model.DisplayNowLoading && overlay.Exists())
            overlay.SetLoading(true);
        LoadRequestCommandBase[] requests =
        [
            .. GetRestAssetBundleDownloadList(model).Select(static name => new AssetBundleDownloadOnlyRequestCommand(name)),
            .. GetRestCueSheetDownloadList(model).Select(static name => new CriSoundDownloadOnlyRequestCommand(name)),
            .. GetRestMovieDataDownloadList(model).Select(static name => new CriMovieDownloadOnlyRequestCommand(name)),
        ];
        foreach (var request in requests)
            request.Request();

        // Holds on to the present LoadManager to notice later if another has taken its place. The
        // disposable exists before the subscription so that the callback can end its own watch.
        var (queues, start, watch) = (LoadManager.Instance, Run.Clock.RealTime, new SingleAssignmentDisposable());
        watch.Disposable = Observable.EveryUpdate().Subscribe(_ =>
        {
            // Lost means that the manager was replaced or reports an error. Loading is judged by
            // the whole manager and not by the requests made above.
            var isLost = queues != LoadManager.Instance || queues.IsError;
            if (!isLost && queues.IsLoading)
                return;
            // Before anybody is told, for they may begin the next download.
            watch.Dispose();
            // Also done after a loss, so the overlay does not stay; completedEvent is raised only
            // after a success.
            if (model.DisplayNowLoading && overlay.Exists())
                overlay.SetLoading(false);
            if (isLost)
                return;
            LoadingLog.Log($"ProcessCount {queues.DownloadOnlyProcessCount}, DownloadTime {Run.Clock.RealTime - start:0.0} s");
            completedEvent?.Invoke();
        });
    }
}
