/*
 * Stands between the lesson's models and the view: it keeps in hudModel what is shown and what a
 * turn leads to, and tells the view how to get from one to the other. Init shows the beginning and
 * then connects the buttons. For each turn LessonUpdate has to come first, as it sets Target; the
 * Play methods then animate from Shown to Target, or the Set methods jump there, and both move
 * Shown along. Pausing goes through sceneModel.IsPause, which Listen watches to open the popup.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Moves the gauges, counts and buttons around the stage.</summary>
public sealed class LessonActionHUDPresenter : Component
{
    private const float PauseClickTime = 0.5f;

    [Authored] private LessonActionHUDView hudView;

    /// <summary>The options of the playback, which a player's first lesson lacks.</summary>
    [Authored] private SceneObject optionView;

    // Each with a picture for every setting
    [Authored] private Button repeatButton;
    [Authored] private Image repeatImage;
    /// <summary>
    /// Picked by the number of the repeat mode, so the pictures must stand in the order of that
    /// enum; the speed pictures follow theirs in the same way.
    /// </summary>
    [Authored] private Sprite[] repeatButtonSprites = [];
    [Authored] private Button speedTypeButton;
    [Authored] private Image speedImage;
    [Authored] private Sprite[] speedButtonSprites = [];
    [Authored] private Button pauseButton;
    [Authored] private LessonActionPauseDetailPopup pausePopup;
    [Authored] private LessonActionAutoStart autoStart;

    private readonly CompositeDisposable subscriptions = [];
    private LessonActionSceneModel sceneModel = null!;
    private LessonActionHUDModel hudModel = null!;

    /// <summary>Turn, gains, options and progress, which slide in with the first turn and out with the last.</summary>
    [Authored] public Mover[] Panels { get; private set; } = [];

    /// <summary>Where on the gauge the sparks of a success arrive.</summary>
    [Authored] public SceneObject GaugePosition { get; private set; }

    private static LessonModel Session => LessonModel.Instance;
    private static LessonActionOption Option => GameManager.Instance.SaveData.LessonActionOption;

    /// <summary>Shows how a lesson begins.</summary>
    public void Init(LessonActionSceneModel model)
    {
        (sceneModel, hudModel) = (model, new LessonActionHUDModel(model));
        ShowBeginning();
        Listen();
    }

    private void ShowBeginning()
    {
        var (model, stage) = (sceneModel, sceneModel.StageModel);
        hudView.UpdateRemainTurnText(hudModel.RemainTurn);
        ShowCounts();
        hudView.UpdateLessonModeView(model.LessonMode);
        hudView.UpdateTension(model.Tension);
        hudView.UpdateTrainingCount(model.TrainingPoint);
        hudView.UpdateTrainingView(LessonActionHUDModel.GetFireStep(model.ModeType, model.FeverRatePoint));
        hudView.TrainingModeFireGaugeActive(false);
        hudView.UpdateFeverText(model.FeverGamePoint, model.NowFeverCount);
        hudView.UpdateFeverView(model.FeverType);
        // The progress appears just for a chapter that is still open when the lesson begins: 29
        // turns of 30 show it, 30 of 30 hide it.
        hudView.SetProgressActive(stage.TurnTotal < stage.ClearTurn);
        hudView.UpdateProgress(RateOf(stage.TurnTotal));
    }

    private void Listen()
    {
        // Drops the subscriptions of an earlier Init, so that a click is not handled twice. Clear
        // leaves the collection usable, which Dispose would not.
        subscriptions.Clear();
        optionView.Active = GameModel.IsTutorialEnd;
        ShowRepeatMode();
        speedImage.Sprite = speedButtonSprites[(int)Option.SpeedSettings];
        // The first turn begins at its own pace, and takes up the player's setting later.
        sceneModel.SpeedType = LessonActionOption.LessonSpeedSettings.Normal;
        repeatButton.Clicks.Subscribe(_ =>
        {
            Session.SwitchingRepeatType(Session.Lesson.TurnTotal);
            ShowRepeatMode();
        }).AddTo(subscriptions);
        speedTypeButton.Clicks.Subscribe(_ => sceneModel.SwitchingSpeedType()).AddTo(subscriptions);
        pauseButton.OnClickAsObservableWithTime(PauseClickTime).Subscribe(_ => OnBackButtonEvent()).AddTo(subscriptions);
        // The first value is the Normal set above. Without Skip it would be saved over the
        // player's own setting.
        Watches.Watch(() => sceneModel.SpeedType).Skip(1).Subscribe(ChangeSpeed).AddTo(subscriptions);
        // Opens the popup on the change of the flag and not on the click, so a pause set elsewhere
        // in the scene model opens it too.
        Watches.Watch(() => sceneModel.IsPause).Where(static isPause => isPause).Subscribe(_ => Pause()).AddTo(subscriptions);
        // Gives the index of the turn that the HUD has taken up, worked out anew at each call: 30
        // turns with 28 left give 2, and 0 before the first LessonUpdate.
        autoStart.Init(sceneModel, () => sceneModel.StageModel.TurnMax - hudModel.RemainTurn);
        UIManager.Instance.SetBackButtonEvent(OnBackButtonEvent);
    }

    // Turns

    /// <summary>Takes up what a turn brings, and shows its mode at once.</summary>
    public void LessonUpdate(LessonActionPlayModel playModel)
    {
        hudModel.SetTarget(playModel);
        hudView.UpdateLessonModeView(playModel.LessonMode);
        hudView.UpdateTrainingCount(playModel.TrainingPoint);
        // Still without the points that this turn adds, which PlayTurnGaugeAnimation puts in
        // later: with 12 points, 5 of them new, 7 show here and 12 there.
        hudView.UpdateFeverText(playModel.FeverGamePoint - playModel.AddFeverGamePoint, playModel.NowFeverCount);
    }

    public void PlayTurnChange() => hudView.UpdateRemainTurnText(hudModel.RemainTurn);

    /// <summary>Lets the gauge of the turn's mode have what the turn brings.</summary>
    public void PlayTurnGaugeAnimation(LessonActionPlayModel playModel)
    {
        switch (playModel.LessonMode)
        {
            case LessonMode.Normal:
                hudView.PlayTensionValueChange(hudModel.Shown.Tension, hudModel.Target.Tension);
                // Shown moves on at once while the gauge is still rising, so the next change
                // starts from this turn's end.
                hudModel.Shown = hudModel.Shown with { Tension = hudModel.Target.Tension };
                break;
            case LessonMode.Training:
                // A training leaves the tension at 0, so that the next normal turn rises from an
                // empty gauge and not from the value before the training.
                hudModel.Shown = hudModel.Shown with { Tension = 0 };
                hudView.UpdateTrainingView(LessonActionHUDModel.GetFireStep(playModel.ModeType, playModel.FeverRatePoint));
                break;
            case LessonMode.Fever:
                hudView.UpdateFeverText(playModel.FeverGamePoint, playModel.NowFeverCount);
                hudView.UpdateFeverView(playModel.FeverType);
                break;
        }
    }

    public void PlayProgress()
    {
        hudView.PlayProgressValueChange(RateOf(hudModel.Shown.Progress), RateOf(hudModel.Target.Progress));
        hudModel.Shown = hudModel.Shown with { Progress = hudModel.Target.Progress };
    }

    public void PlayTurnResult()
    {
        var (shown, target) = (hudModel.Shown, hudModel.Target);
        hudView.PlayObtainItemCountValueChange(shown.ItemCounts, target.ItemCounts);
        // The gain is the difference at the same index, so both counts must follow the order of
        // ObtainPieceList: 25 after 22 pops out 3 pieces. Kinds without a gain are left out, but
        // the view gets the full counts to write when the pieces are out.
        hudView.PlayObtainPieceCountsValueChange([.. sceneModel.ObtainPieceList
            .Select((piece, i) => new ItemModel(piece.Type, piece.Id, target.PieceCounts[i] - shown.PieceCounts[i]))
            .Where(static gain => gain.Quantity > 0)], target.PieceCounts);
        // Run has no label here; it is kept for the pause popup, which so counts a turn only once
        // its result has been shown.
        hudModel.Shown = shown with { ItemCounts = target.ItemCounts, PieceCounts = target.PieceCounts, Run = target.Run };
    }

    public void PlayLinkBonus(LessonActionPlayModel playModel)
    {
        // A turn that lacks either side of the link bonus plays nothing.
        if (playModel is not { AfterLinkBonus: { } after, BeforeLinkBonus: { } before })
            return;
        var heroines = before.Master.HeroineIds;
        // High when at least one card that does great belongs to a heroine of this link; a great
        // card of another heroine does not count.
        hudView.PlayLinkBonus(after, before, isHigh: playModel.LessonActionCardModelList.Exists(card => card.IsGreat && heroines.Contains(card.HeroineId)));
    }

    // The same at once, for turns that are passed over

    public void SetTension()
    {
        hudModel.Shown = hudModel.Shown with { Tension = hudModel.Target.Tension };
        hudView.UpdateTension(hudModel.Shown.Tension);
    }

    public void SetProgress()
    {
        hudModel.Shown = hudModel.Shown with { Progress = hudModel.Target.Progress };
        hudView.UpdateProgress(RateOf(hudModel.Shown.Progress));
    }

    public void SetTurnResult()
    {
        // Run has to move along here as well, or the pause popup would leave out the turns that
        // were passed over.
        hudModel.Shown = hudModel.Shown with { ItemCounts = hudModel.Target.ItemCounts, PieceCounts = hudModel.Target.PieceCounts, Run = hudModel.Target.Run };
        ShowCounts();
    }

    /// <summary>Empties the gauge of the mode that is being left.</summary>
    public void LessonModeViewInit(LessonMode mode)
    {
        // Changes the view alone. Shown keeps its values, so a later Play method still starts from
        // those and not from the emptied gauge.
        switch (mode)
        {
            case LessonMode.Normal:
                hudView.UpdateTension(0);
                break;
            case LessonMode.Training:
                hudView.UpdateTrainingCount(0);
                hudView.UpdateTrainingView(0);
                hudView.SetTrainingEffectActive(false);
                break;
            case LessonMode.Fever:
                hudView.UpdateFeverText(0, 0);
                hudView.UpdateFeverView(FeverType.None);
                hudView.SetFeverEffectActive(false);
                break;
        }
    }

    public void TrainingModeViewActive(bool isActive) => hudView.TrainingModeFireGaugeActive(isActive);

    /// <summary>
    /// The cast comes before the division, which would otherwise drop the fraction: 3 turns of 30
    /// give 0.1 and not 0.
    /// </summary>
    private float RateOf(int progress) => (float)progress / sceneModel.StageModel.ClearTurn;

    private void ShowCounts()
    {
        for (var i = 0; i < hudModel.Shown.ItemCounts.Length; i++)
            hudView.UpdateObtainItemCount(i, hudModel.Shown.ItemCounts[i]);
        hudView.UpdateObtainPieceCountTexts(hudModel.Shown.PieceCounts);
    }

    // Options

    private void ShowRepeatMode() => repeatImage.Sprite = repeatButtonSprites[(int)Session.Lesson.RepeatMode];

    /// <summary>
    /// Runs for each later change of the scene model's speed, so the button itself only has to
    /// switch the model. The option, the cut-ins and the picture follow from here.
    /// </summary>
    private void ChangeSpeed(LessonActionOption.LessonSpeedSettings speed)
    {
        Option.SetLessonSpeedSettings(speed);
        GameManager.Instance.SaveData.IsDirty = true;
        LessonActionCutinManager.Instance.SetLessonSpeed(LessonAction.PlaybackSpeed);
        speedImage.Sprite = speedButtonSprites[(int)speed];
    }

    /// <summary>Pauses, where that is allowed.</summary>
    public bool OnBackButtonEvent()
    {
        // Only ever turns the pause on: where pausing is not allowed, a pause already running
        // stays. The result tells the caller whether it is allowed.
        sceneModel.IsPause |= sceneModel.CanPause;
        return sceneModel.CanPause;
    }

    private void Pause()
    {
        // The sound of a rising tension loops until the gauge arrives, so it would go on under the
        // popup.
        hudView.LoopSoundStop();
        // A pause ends a high-speed lesson and its repeating together, which is why the repeat
        // button is drawn again below. In other lessons the repeat mode stays.
        if (Session.IsHighSpeedLesson)
            (Session.IsHighSpeedLesson, Session.Lesson.RepeatMode) = (false, LessonModel.RepeatType.None);
        ShowRepeatMode();
        // Gets Shown and not Target, so that the popup does not give away gains that are still to
        // be played. Its last callback lifts the pause, which lets the watch in Listen react to
        // the next one.
        PopupManager.Instance.Open(pausePopup).Init(sceneModel, hudModel.Shown, LessonAction.Leave, () => sceneModel.IsPause = false);
    }

    protected override void Destroyed()
    {
        subscriptions.Dispose();
        // The manager may already be gone when the scene is torn down. If it is still there, it
        // must let go of the handler, which would otherwise call into a destroyed component.
        if (UIManager.IsValid)
            UIManager.Instance.SetBackButtonEvent(null);
    }
}
