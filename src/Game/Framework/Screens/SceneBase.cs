using BRIO.BG;

namespace BRIO;

/// <summary>
/// The root of a scene. It shows one of its screens at a time. Each hook that is given callbacks ends with one of them; the
/// base completes at once.
/// </summary>
public partial class SceneBase : Component
{
    /// <summary>The settings of a scene in its template.</summary>
    public sealed class SceneParam
    {
        public MoverBase[] Movers { get; set; } = [];
        public float FadeTime { get; set; } = 0.25f;
        public BackgroundType BackgroundType { get; set; }

        /// <summary>0 leaves the music as it is, -1 stops it.</summary>
        public int BgmId { get; set; }

        public bool IsBackgroundBlur { get; set; } = true;

        /// <summary>Helps to build the scene and does not belong into the game.</summary>
        public SceneObject? DestroyTarget { get; set; }

        public PresenterBase[] Presenters { get; set; } = [];
        public bool IsMainScene { get; set; }

        /// <summary>"Back" never leads here.</summary>
        public bool IsDontBack { get; set; }

        /// <summary>Plays what the player has chosen, if they have.</summary>
        public bool IsEnablePlayList { get; set; }

        /// <summary>Comes and goes behind the cover.</summary>
        public bool IsNeedFade { get; set; }
    }

    [Authored] private SceneParam param = new();
    [Authored] private string sceneName = "";

    private int currentPresenterIndex;
    private ResourceCommand<Background>? backgroundCommand;
    private SceneType? sceneType;
    private readonly CompositeDisposable visit = [];

    /// <summary>The destination that led the player here.</summary>
    public Destination Arrival { get; set; } = new(SceneType.None);

    public PresenterBase? CurrentPresenter => param.Presenters.ElementAtOrDefault(currentPresenterIndex);
    public string SceneName => sceneName.Length > 0 ? sceneName : sceneName = GetType().Name;
    public SceneType SceneType => sceneType ??= Enum.Parse<SceneType>(SceneName);
    public bool IsBackgroundBlur => param.IsBackgroundBlur;
    public bool IsDontBack => param.IsDontBack;
    public bool IsNeedFade => param.IsNeedFade;

    /// <summary>Started on its own, not under the main scene.</summary>
    public bool IsDebugSubScene => !param.IsMainScene && Run.Scenes.Active.Name == SceneName;

    public virtual bool IsPlayBgm => true;
    protected virtual int MusicId => param.BgmId;

    protected override void Created()
    {
        if (param.DestroyTarget.Exists())
            param.DestroyTarget.Destroy();
    }

    protected virtual void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent) => completedEvent();

    protected virtual void OnInitializePresenter(int presenterIndex, Action completedEvent, SequenceErrorDelegate errorEvent) =>
        CurrentPresenter!.Initialize(completedEvent, exception => errorEvent(SequenceException.Of(exception)));

    /// <summary>The player sees it, and has closed its manual.</summary>
    protected virtual void OnStart() { }

    /// <summary>A screen is about to show.</summary>
    protected virtual void OnPlayPresenterAnime(int presenterIndex) { }

    /// <summary>The player leaves it.</summary>
    protected virtual void OnRelease() { }

    /// <summary>Tells the main scene what is shown under it.</summary>
    public virtual void ChangeSubScene(SceneBase subScene) { }

    protected virtual void PlayInAnim(Action completedEvent)
    {
        var parts = new Pending(this);
        foreach (var mover in param.Movers)
            mover.PlayIn(param.FadeTime, parts.Add());
        if (CurrentPresenter.Exists())
        {
            var opened = parts.Add();
            OnPlayPresenterAnime(currentPresenterIndex);
            CurrentPresenter.Open(opened);
        }
        parts.Then(completedEvent);
    }

    protected virtual void PlayOutAnim(Action completedEvent)
    {
        var parts = new Pending(this);
        foreach (var mover in param.Movers)
            mover.PlayOut(param.FadeTime, parts.Add());
        if (CurrentPresenter.Exists())
            CurrentPresenter.Close(parts.Add());
        parts.Then(completedEvent);
    }

    protected virtual void ChangeBackground()
    {
        if (param.BackgroundType == BackgroundType.Delete)
            BackgroundManager.Instance.Delete(param.FadeTime, false, false, null);
        else if (backgroundCommand is not null)
            BackgroundManager.Instance.Change(backgroundCommand, param.IsBackgroundBlur, true, param.FadeTime, null, null);
        else
            BackgroundManager.Instance.ChangeBackgroundBlur(param.IsBackgroundBlur, true);
    }

    public void PlayBgm(Action onCompleted)
    {
        if (IsPlayBgm)
            ScreenMusic.Play(this, param.IsEnablePlayList, MusicId, onCompleted);
        else
            onCompleted();
    }

    /// <summary>Shows the scene's manual to who has not read it yet.</summary>
    public void OnShowManual(Action onCompleted)
    {
        if (GameModel.IsTutorialEnd)
            ManualPopup.Show(SceneInfo.Of(SceneType).Manual, false, onCompleted);
        else
            onCompleted();
    }

    // A scene may go without being closed.
    protected override void Destroyed() => ReleaseBackground();

    private void ReleaseBackground()
    {
        backgroundCommand?.Release();
        backgroundCommand = null;
    }
}
