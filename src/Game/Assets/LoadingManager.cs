using BRIO.Load;
using Quill.Network;

namespace BRIO;

/// <summary>
/// Tells the player that the game is busy: a small sign while anybody waits, another one while the server is asked, and a view
/// with the progress of a download that asked for one.
/// </summary>
public sealed class LoadingManager : SingletonComponent<LoadingManager>
{
    /// <summary>The change of a view's opacity in a second.</summary>
    private const float FadeSpeed = 5;

    /// <summary>Seconds of waiting that need no sign; shorter ones would only flicker.</summary>
    private const float Patience = 0.25f;

    [Authored] private TouchArea blockGraphicCast;
    [Authored] private SceneObject nowLoadingEffect;
    [Authored] private MainDownloadingView mainDownloadingView;
    [Authored] private DownloadingViewBase subDownloadingView;
    [Authored] private SceneObject apiConnectingObject;

    private DownloadingViewBase? activeView;
    private bool wasDownloading;
    private bool isRequesting;
    private bool isBlocking;
    private float waited;
    private float requested;

    /// <summary>True once the pictures of the progress view are here.</summary>
    public static bool IsInitialized => IsValid && Instance.mainDownloadingView.IsLoaded;

    /// <summary>The number of features that wait.</summary>
    public int LoadingCount { get; private set; }

    /// <summary>For features that want no sign on top of them.</summary>
    public bool IsHideLoading { get; set; }

    /// <summary>The view that the next download shows.</summary>
    public DownloadViewMode DownloadViewMode { get; set; }

    public bool IsLoading => LoadingCount > 0 && !IsHideLoading;

    protected override void Created()
    {
        base.Created();
        mainDownloadingView.Object.Active = subDownloadingView.Object.Active = false;
        apiConnectingObject.Active = nowLoadingEffect.Active = false;
    }

    protected override void Started()
    {
        mainDownloadingView.LoadSprites();
        SequenceManager.LoadingEvent += SetLoading;
        NetworkManager.LoadingEvent += SetLoading;
        NetworkManager.LoadingEvent += SetRequesting;
        LoadManager.LoadingEvent += SetLoading;
    }

    protected override void Destroyed()
    {
        SequenceManager.LoadingEvent -= SetLoading;
        NetworkManager.LoadingEvent -= SetLoading;
        NetworkManager.LoadingEvent -= SetRequesting;
        LoadManager.LoadingEvent -= SetLoading;
        mainDownloadingView.Release();
        Block(false);
        base.Destroyed();
    }

    /// <summary>Shows that the player has to wait until what it answers is disposed.</summary>
    public static IDisposable Wait()
    {
        if (!IsValid)
            return Disposable.Empty;
        Instance.SetLoading(true);
        return Disposable.Create(Instance, static manager => manager.SetLoading(false));
    }

    /// <summary>Lets the player answer a question in the middle of a change of scenes, until what it answers is disposed.</summary>
    public static IDisposable LetAnswer(Component owner)
    {
        var touches = UIManager.Instance.Apply(owner);
        Instance.SetLoading(false);
        return Disposable.Create(touches, static touches =>
        {
            touches.Dispose();
            Instance.SetLoading(true);
        });
    }

    public void SetLoading(bool isLoading) => LoadingCount = Math.Max(0, LoadingCount + (isLoading ? 1 : -1));

    public void SetRequesting(bool isRequesting) => this.isRequesting = isRequesting;

    protected override void Updated()
    {
        var isDownloading = LoadManager.Instance.IsDownloading;
        if (isDownloading && !wasDownloading)
            InitializeDownloadingView(DownloadViewMode);
        wasDownloading = isDownloading;
        if (activeView.Exists())
            Fade(activeView, isDownloading);
        blockGraphicCast.Object.Active = IsLoading && !activeView.Exists();
        // While the player reads what went wrong, nothing is on its way.
        var isAtWork = !PopupManager.IsValid || !PopupManager.Instance.IsTellingError;
        nowLoadingEffect.Active = HasLasted(blockGraphicCast.Object.Active && isAtWork, ref waited);
        apiConnectingObject.Active = HasLasted(isRequesting && !IsHideLoading && isAtWork, ref requested);
    }

    private static bool HasLasted(bool isOn, ref float seconds)
    {
        seconds = isOn ? seconds + Run.Clock.RealDelta : 0;
        return seconds > Patience;
    }

    private void InitializeDownloadingView(DownloadViewMode mode)
    {
        if (activeView.Exists())
            activeView.Hide();
        activeView = mode switch
        {
            DownloadViewMode.Main => mainDownloadingView,
            DownloadViewMode.Sub => subDownloadingView,
            _ => null,
        };
        Block(activeView.Exists());
        if (activeView.Exists())
            activeView.Initialize(LoadManager.Instance.DownloadlingRequestCount);
    }

    private void Fade(DownloadingViewBase view, bool isDownloading)
    {
        var step = FadeSpeed * Run.Clock.RealDelta;
        view.UpdateView(view.Alpha + (isDownloading ? step : -step), LoadManager.Instance.DownloadlingRequestCount);
        if (view.Alpha > 0)
            return;
        activeView = null;
        Block(false);
        DownloadViewMode = DownloadViewMode.None;
    }

    /// <summary>Keeps the player's hands off and the screen awake while a view is there.</summary>
    private void Block(bool isBlock)
    {
        if (isBlock == isBlocking)
            return;
        Run.Screen.KeepAwake = isBlocking = isBlock;
        if (UIManager.IsValid)
            UIManager.Instance.ForceBlock(isBlock);
    }
}
