/*
 * Turns a tap on the auto button into a lesson that the server plays. Open pauses the scene and
 * shows the popup, whose callbacks either lead back through GoOn or call LessonAutoModel.Start. If
 * the start succeeds, StepBack covers the screen, suspends the application and goes to the title
 * on return; if it fails, OnError explains and resumes the lesson.
 */
using Quill.Network;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// Hands the running lesson to the server. The game steps back then, and whoever returns comes by the title, as after a start.
/// </summary>
public sealed class LessonActionAutoStart : Component
{
    private const float ClickTime = 0.5f;
    private const float CoverTime = 0.3f;

    [Authored] private Button autoLessonButton;
    [Authored] private LessonActionAutoPopup autoLessonPopup;
    [Authored] private StaminaRecoveryListPopup recoveryListPopup;
    [Authored] private LessonOutOfPeriodPopup outOfPeriodPopup;

    private LessonActionSceneModel sceneModel = null!;
    private IDisposable? taps;

    private static LessonModel Session => LessonModel.Instance;

    /// <param name="model">The lesson.</param>
    /// <param name="getNowTurn">Tells the number of turns that have been played.</param>
    public void Init(LessonActionSceneModel model, Func<int> getNowTurn)
    {
        sceneModel = model;
        // Init may run again for another lesson; without this, one tap would be handled twice.
        taps?.Dispose();
        // Taps count only while the lesson can pause and no popup is open. The turn is asked for
        // at the tap, since it moves on after Init.
        taps = autoLessonButton.OnClickAsObservableWithTime(ClickTime)
            .Where(_ => model.CanPause && !PopupManager.Instance.IsOpenPopup)
            .Subscribe(_ => Open(getNowTurn())).AddTo(this);
    }

    private void Open(int nowTurn)
    {
        // Every path on which the player stays has to end in GoOn, which takes this back.
        sceneModel.IsAutoLessonPause = true;
        LessonActionSceneSoundManager.Instance.StopSE(0);
        var stage = Session.Lesson.LessonStageModel;
        PopupManager.Instance.Open(autoLessonPopup).Init(stage.GetStamina(), nowTurn, Session.Lesson.TurnTotal >= stage.ClearProgress,
            () => recoveryListPopup.Request(StaminaType.Lesson),
            () => ScreenStep.Follow(() => LessonAutoModel.Instance.Start(nowTurn), StepBack, OnError), GoOn);
    }

    /// <summary>The player stays.</summary>
    private void GoOn()
    {
        // Releases the cut-ins that the popup held when it was initialised.
        LessonActionCutinManager.Instance.GoOn(LessonAction.PlaybackSpeed);
        sceneModel.IsAutoLessonPause = false;
    }

    private void OnError(Exception error)
    {
        // Both messages continue with GoOn, so a failed start does not leave the lesson paused.
        if (error is NetworkException { ResultCode: NetworkResultCode.LessonNotSchedule })
            PopupManager.Instance.Open(outOfPeriodPopup).Init(GoOn);
        else
            PopupManager.Instance.Tell(error, GoOn);
    }

    private void StepBack()
    {
        (Session.IsLessonCancel, sceneModel.CanPause) = (true, false);
        // Not lifted here: from now on the way leads to the title.
        UIManager.Instance.Block(this);
        LessonAutoPreparationViewManager.CreateInstance();
        var views = LessonAutoPreparationViewManager.Instance;
        views.Initialize(() => views.OpenStartView(() => TransitionManager.Instance.FadeIn(TransitionType.Normal, CoverTime, () =>
        {
            views.StartViewBlack();
            // Subscribed before suspending, so that the return is not missed, and limited to the
            // first one.
            var back = Run.Application.Pauses.Where(static isAway => !isAway).Take(1).Subscribe(static _ => Return()).AddTo(this);
            if (NativeCommonManager.Instance.SuspendApplication())
                return;
            // The player can still do so by hand.
            back.Dispose();
            // Reached only if the application could not be suspended. The subscription is disposed
            // of first, or a later switch away and back would return to the title a second time.
            Return();
        })));
    }

    private static void Return() => SequenceManager.Instance.ReturnTitle(static _ => LessonAutoPreparationViewManager.Instance.Close());
}
