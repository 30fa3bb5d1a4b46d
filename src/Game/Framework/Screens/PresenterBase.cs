using BRIO.Menu;

namespace BRIO;

/// <summary>
/// One of the screens that a scene shows. Each hook that is given callbacks ends with one of them; the base completes at once.
/// </summary>
public class PresenterBase : Component
{
    /// <summary>The settings of a screen in its template.</summary>
    public sealed class PresenterParam
    {
        public MoverBase[] Movers { get; set; } = [];
        public float FadeTime { get; set; } = 0.25f;
        public BackgroundType BackgroundType { get; set; }

        /// <summary>0 leaves the music as it is, -1 stops it.</summary>
        public int BgmId { get; set; }

        public bool IsBackgroundBlur { get; set; } = true;

        /// <summary>How far it lies in the flow of its scene, 0 for none. Coming back to an earlier step forgets the later ones.</summary>
        public int Progress { get; set; }

        /// <summary>"Back" never leads here.</summary>
        public bool IsDontBack { get; set; }

        /// <summary>Plays what the player has chosen, if they have.</summary>
        public bool IsEnablePlayList { get; set; }

        /// <summary>Whether the header shows what <see cref="MenuDispFlag"/> says.</summary>
        public bool IsMenuChange { get; set; }

        public MenuHeader.DispFlag MenuDispFlag { get; set; }
    }

    [Authored] private PresenterParam param = new();

    private ResourceCommand<BG.Background>? backgroundCommand;

    public PresenterParam Param => param;

    /// <summary>Whether it has been set up once.</summary>
    public bool IsReady { get; set; }

    /// <summary>Sets up what stays for all visits.</summary>
    protected virtual void OnAwake(Action completedEvent, Action<Exception> errorEvent) => completedEvent();

    /// <summary>Sets up each visit.</summary>
    protected virtual void OnInitialize(Action completedEvent, Action<Exception> errorEvent) => ScreenStep.Follow(Prepare, completedEvent, errorEvent);

    /// <summary>Sets up each visit, and awaits what it needs for that. If it fails, the player is told why, and the screen before stays.</summary>
    protected virtual Task Prepare() => Task.CompletedTask;

    /// <summary>The player sees it.</summary>
    protected virtual void OnStart() { }

    protected virtual void PlayInAnim(Action? completedEvent)
    {
        var movers = new Pending(this);
        foreach (var mover in param.Movers)
            mover.PlayIn(param.FadeTime, movers.Add());
        movers.Then(() => completedEvent?.Invoke());
    }

    protected virtual void OnLoadBackground(Action<ResourceCommand<BG.Background>?> completedEvent, Action<Exception> errorEvent) =>
        BackgroundManager.Instance.LoadType(param.BackgroundType, completedEvent, errorEvent);

    protected virtual void ChangeBackground()
    {
        if (backgroundCommand is not null)
            BackgroundManager.Instance.Change(backgroundCommand, param.IsBackgroundBlur, true, param.FadeTime, null, null);
        else
            BackgroundManager.Instance.ChangeBackgroundBlur(param.IsBackgroundBlur, true);
    }

    protected virtual void PlayOutAnim(Action? completedEvent)
    {
        var movers = new Pending(this);
        foreach (var mover in param.Movers)
            mover.PlayOut(param.FadeTime, movers.Add());
        movers.Then(() => completedEvent?.Invoke());
    }

    /// <summary>The player leaves it.</summary>
    protected virtual void OnRelease() { }

    public void Initialize(Action? completedEvent, Action<Exception> errorEvent)
    {
        Object.Active = false;
        if (IsReady)
            Enter();
        else
            OnAwake(Enter, errorEvent);

        void Enter() => OnInitialize(() => OnLoadBackground(Stand, error =>
        {
            Run.Log.Exception(error);
            Stand(null);
        }), errorEvent);

        // Where its own background can't be had, it stands before the last one.
        void Stand(ResourceCommand<BG.Background>? background)
        {
            ReleaseBackground();
            backgroundCommand = background;
            PlayBgm(() =>
            {
                IsReady = true;
                completedEvent?.Invoke();
            });
        }
    }

    /// <summary>Shows the background that belongs here now.</summary>
    protected void ReloadBackground() => OnLoadBackground(background =>
    {
        var before = backgroundCommand;
        backgroundCommand = background;
        ChangeBackground();
        before?.Release();
    }, Run.Log.Exception);

    public void PlayBgm(Action onCompleted) => ScreenMusic.Play(this, param.IsEnablePlayList, param.BgmId, onCompleted);

    public void Open(Action? completedEvent)
    {
        Object.Active = true;
        PlayInAnim(() =>
        {
            completedEvent?.Invoke();
            OnStart();
        });
        ChangeBackground();
    }

    /// <summary>Stands there at once.</summary>
    public void Show()
    {
        Object.Active = true;
        foreach (var mover in param.Movers)
            mover.Show();
        ChangeBackground();
    }

    public void StartFromShow() => OnStart();

    public void Close(Action? completedEvent) => PlayOutAnim(() =>
    {
        ReleaseBackground();
        OnRelease();
        Object.Active = false;
        completedEvent?.Invoke();
    });

    // A screen may go with its scene, without being closed.
    protected override void Destroyed() => ReleaseBackground();

    private void ReleaseBackground()
    {
        backgroundCommand?.Release();
        backgroundCommand = null;
    }
}
