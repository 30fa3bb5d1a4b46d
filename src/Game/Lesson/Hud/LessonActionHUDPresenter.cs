using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>What the playback of the turns asks of the gauges, counts and buttons around the stage.</summary>
public sealed class LessonActionHUDPresenter : Component
{
    [Authored] private Button speedTypeButton;
    [Authored] private Button pauseButton;
    [Authored] private LessonActionPauseDetailPopup pausePopup;

    private readonly CompositeDisposable subscriptions = [];
    private LessonActionSceneModel sceneModel = null!;

    /// <summary>Turn, gains, options and progress, which slide in with the first turn and out with the last.</summary>
    [Authored] public Mover[] Panels { get; private set; } = [];

    /// <summary>Where on the gauge the sparks of a success arrive.</summary>
    [Authored] public SceneObject GaugePosition { get; private set; }

    private static LessonModel Session => LessonModel.Instance;
    private static LessonActionOption Option => GameManager.Instance.SaveData.LessonActionOption;

    /// <summary>Shows how a lesson begins.</summary>
    public void Init(LessonActionSceneModel model)
    {
        sceneModel = model;
        subscriptions.Clear();
        model.SpeedType = LessonActionOption.LessonSpeedSettings.Normal;
        speedTypeButton.Clicks.Subscribe(_ => model.SwitchingSpeedType()).AddTo(subscriptions);
        pauseButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => OnBackButtonEvent()).AddTo(subscriptions);
        Watches.Watch(() => model.SpeedType).Skip(1).Subscribe(ChangeSpeed).AddTo(subscriptions);
        Watches.Watch(() => model.IsPause).Where(static isPause => isPause).Subscribe(_ => Pause()).AddTo(subscriptions);
        UIManager.Instance.SetBackButtonEvent(OnBackButtonEvent);
    }

    /// <summary>Takes up what a turn brings, and shows its mode at once.</summary>
    public void LessonUpdate(LessonActionPlayModel playModel) { }

    public void PlayTurnChange() { }
    public void PlayTurnGaugeAnimation(LessonActionPlayModel playModel) { }
    public void PlayProgress() { }
    public void PlayTurnResult() { }
    public void PlayLinkBonus(LessonActionPlayModel playModel) { }

    // The same at once, for turns that are passed over

    public void SetTension() { }
    public void SetProgress() { }
    public void SetTurnResult() { }

    /// <summary>Empties the gauge of the mode that is being left.</summary>
    public void LessonModeViewInit(LessonMode mode) { }

    public void TrainingModeViewActive(bool isActive) { }

    /// <summary>Pauses, where that is allowed.</summary>
    public bool OnBackButtonEvent()
    {
        sceneModel.IsPause |= sceneModel.CanPause;
        return sceneModel.CanPause;
    }

    private void ChangeSpeed(LessonActionOption.LessonSpeedSettings speed)
    {
        Option.SetLessonSpeedSettings(speed);
        GameManager.Instance.SaveData.IsDirty = true;
        Run.Clock.Scale = LessonAction.PlaybackSpeed;
    }

    private void Pause()
    {
        Session.IsHighSpeedLesson = false;
        PopupManager.Instance.Open(pausePopup).Init(Session, sceneModel, Array.ConvertAll(sceneModel.CardModelList, static card => card.BaseCardModel),
            LessonAction.Leave, () => sceneModel.IsPause = false);
    }

    protected override void Destroyed()
    {
        subscriptions.Dispose();
        if (UIManager.IsValid)
            UIManager.Instance.SetBackButtonEvent(null);
    }
}
