namespace BRIO.Menu.Recording;

/// <summary>The controls of a replay: hold it, play it faster, or go to the result.</summary>
public sealed class RecordingActionMainView : Component
{
    /// <summary>Hidden until there is a replay.</summary>
    [Authored] private SceneObject buttons;
    [Authored] private Button skipButton;
    [Authored] private Button pauseButton;
    [Authored] private SceneObject pauseButtonObject;
    [Authored] private SceneObject playButtonObject;
    [Authored] private SceneObject pauseObject;
    [Authored] private Button timeButton;
    [Authored] private Label timeText;

    /// <summary>The speeds of the replay; each tap on its button leads to the next.</summary>
    [Authored] private float[] timeSettings = [];

    /// <summary>Covers the stage when the replay ends.</summary>
    [Authored] private Animator fadeAnime;

    private bool isPause;
    private int timeScaleIndex;

    private static UserSaveData Settings => GameManager.Instance.SaveData;

    public void Initialize(RecordingActionSceneModel model, Action skipEvent)
    {
        buttons.Active = true;
        timeScaleIndex = Settings.RecordingTimeScaleIndex % timeSettings.Length;
        skipButton.OnClickAsObservableWithTime(0.5f).Where(_ => !isPause).Subscribe(_ => skipEvent()).AddTo(this);
        pauseButton.Clicks.Subscribe(_ => isPause = !isPause).AddTo(this);
        timeButton.Clicks.Subscribe(_ =>
        {
            timeScaleIndex = (timeScaleIndex + 1) % timeSettings.Length;
            Settings.SetRecordingTimeScaleIndex(timeScaleIndex);
        }).AddTo(this);
        this.Watch(() => (isPause, timeScaleIndex, model.State.IsPlayResult), state => Apply(state.IsPlayResult));
    }

    /// <summary>The result always has its usual speed.</summary>
    private void Apply(bool isResult)
    {
        var isHeld = isPause && !isResult;
        (playButtonObject.Active, pauseButtonObject.Active, pauseObject.Active) = (isHeld, !isHeld, isHeld);
        skipButton.Interactable = !isHeld;
        timeText.Text = $"×{timeSettings[timeScaleIndex]:0.#}";
        Run.Clock.Scale = isHeld ? 0 : isResult ? 1 : timeSettings[timeScaleIndex];
        RecordingActionSceneSoundManager.Instance.Pause(isHeld);
    }

    /// <summary>The stage goes dark, and the buttons with it.</summary>
    public void Finish(Action completedEvent) => fadeAnime.PlayAsObservable("Finish").Subscribe(static _ => { }, _ =>
    {
        buttons.Active = false;
        completedEvent();
        fadeAnime.Play("FadeOut");
    }).AddTo(this);
}
