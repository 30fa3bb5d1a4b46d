/*
 * Handles the taps on the result screen and the ways out of it. End and Retry both finish through
 * Leave, with a different event, after a check that may open a popup first. Changes to the repeat
 * mode pass through SetRepeat, which keeps the session, the button's sprite and the waiting
 * automatic retry in agreement.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

// Buttons of the result
partial class LessonActionResult
{
    [Authored] private LessonActionFeverCautionPopup feverCautionPopup;
    [Authored] private LessonLPShortagePopup lPShortagePopup;
    [Authored] private StaminaRecoveryListPopup recoveryListPopup;
    [Authored] private LessonActionTotalDataPopup totalDataPopup;

    /// <summary>The next lesson would go on with a fever that is lost if the player leaves.</summary>
    private bool IsFeverLeft => sceneModel.LessonMode == LessonMode.Fever && sceneModel.FeverGamePoint > 0;

    private void InitButtons()
    {
        UpdateRepeatButton(Session.Lesson.RepeatMode);
        this.OnTap(skipButton, Skip);
        this.OnTap(returnButton, End);
        this.OnTap(retryButton, Retry);
        this.OnTap(repeatChangeButton, () =>
        {
            // The session picks the next mode itself; SetRepeat then applies it to the button and,
            // if it is None, cancels the waiting retry.
            Session.SwitchingRepeatType(resultModel.TurnTotal);
            SetRepeat(Session.Lesson.RepeatMode);
        });
        this.OnTap(totalDataButton, () =>
        {
            if (isRedone)
                return;
            // An automatic retry closes all popups, so repetition is ended before the player
            // starts reading this one.
            SetRepeat(LessonModel.RepeatType.None);
            PopupManager.Instance.Open(totalDataPopup).Init(sceneModel);
        });
        var isTutorial = !GameModel.IsTutorialEnd;
        // In the tutorial these four are hidden together, while the return button is left as it
        // is.
        retryButton.Object.Active = lpView.Active = repeatChangeButton.Object.Active = totalDataButton.Object.Active = !isTutorial;
    }

    private void End()
    {
        // Repetition stops even if the fever popup comes next, so no retry can start while the
        // player decides.
        SetRepeat(LessonModel.RepeatType.None);
        if (!isRedone && IsFeverLeft)
            PopupManager.Instance.Open(feverCautionPopup).Init(() => Leave(endEvent));
        else
            Leave(endEvent);
    }

    private void Retry()
    {
        var (now, cost) = (NowLp, sceneModel.LessonStageModel.GetStamina());
        // LP equal to the cost is enough: 20 of 20 retries at once, 19 of 20 leads to the shortage
        // popup.
        if (now >= cost)
        {
            Leave(retryEvent);
            return;
        }
        if (isRedone)
            return;
        var popup = PopupManager.Instance.Open(lPShortagePopup);
        popup.Init("LPが不足しているため、リトライできません。\nLPを回復しますか？", now, cost, () =>
        {
            OpenRecoveryListPopup();
            popup.Close();
        });
    }

    public void OpenRecoveryListPopup() => recoveryListPopup.Request(StaminaType.Lesson);

    /// <summary>Without repetition, the lesson that was about to begin does not.</summary>
    private void SetRepeat(LessonModel.RepeatType repeatType)
    {
        Session.Lesson.RepeatMode = repeatType;
        UpdateRepeatButton(repeatType);
        // The handle is null until Finish has set up an automatic retry, so earlier calls have
        // nothing to cancel.
        if (repeatType == LessonModel.RepeatType.None)
            autoRetryDisposable?.Dispose();
    }

    /// <summary>
    /// The sprite is found by the enum's number, so the array needs one for each RepeatType in that
    /// order; a missing one throws.
    /// </summary>
    public void UpdateRepeatButton(LessonModel.RepeatType repeatType) => repeatImage.Sprite = repeatButtonSprites[(int)repeatType];
}
