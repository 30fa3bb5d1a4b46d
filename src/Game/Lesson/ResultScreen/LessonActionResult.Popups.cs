/*
 * Tells the news of the lesson in a row of popups and then settles how the screen goes on.
 * TellNews awaits each popup through Seen, so the next one opens only when the last has called
 * back. Finish runs a frame after them, shows the end view, decides whether repetition continues
 * and, if so, sets the timer for the next lesson. That timer's handle is shared with SetRepeat,
 * which cancels it when repetition ends.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Lesson.LessonAction;

// Popups about what the lesson has unlocked, and what follows the last popup
partial class LessonActionResult
{
    private const float PopupInterval = 0.3f;
    private const float EndViewTime = 0.25f;

    [Authored] private LessonResultEventFesGetRequestPopup eventfesGetRequestPopup;
    [Authored] private LessonActionUnlockWorkPopup unlockWorkPopup;
    [Authored] private LessonActionRewardPopup rewardPopup;
    [Authored] private ItemGetPopupController itemGetPopupController;
    [Authored] private StaminaCampaignResultPopup staminaCampaignResultPopup;
    [Authored] private LessonActionRepeatEndPopup repeatEndPopup;

    /// <summary>Opens one after another what there is to tell.</summary>
    public void OpenPopup() => ScreenStep.Show(TellNews, () => this.AfterFrames(1, Finish));

    private async Task TellNews()
    {
        var result = resultModel;
        // Decided before the first await, so what happens during the popups does not change it.
        var isRepeatOver = Session.IsRepeat && !result.IsRetry;
        // The pattern matches a list with at least one entry and takes the first; an empty list
        // opens nothing.
        if (result.DropRequestList is [var request, ..])
            await Seen(next => Open(eventfesGetRequestPopup).Init(request, next, Session.IsRepeat));
        foreach (var work in result.FindUnlockedWorks(sceneModel))
            await Seen(next => Open(unlockWorkPopup).Init(work, next, Session.IsRepeat));
        if (result.HasMissionReward)
            await Seen(next => Open(rewardPopup).Init(result, next, Session.IsRepeat));
        if (result.GiftItemList.Length > 0)
            await Seen(next => OpenItems(() => itemGetPopupController.OpenGift(result.GiftItemList, next)));
        if (result.StaminaCampaignItemList.Length > 0)
            await Seen(next => OpenItems(() => itemGetPopupController.OpenStaminaCampaign(result.StaminaCampaignItemList, next)));
        // Also opens when there is no next item but some were just received, so these items get
        // two popups: the items themselves and then this result.
        if (result.NextStaminaCampaignItem is not null || result.StaminaCampaignItemList.Length > 0)
            await Seen(next => Open(staminaCampaignResultPopup).Init(result, next, Session.IsRepeat));
        if (isRepeatOver)
            await Seen(next =>
            {
                // Ended before the popup opens, so the repeat button behind it already shows the
                // new mode.
                SetRepeat(LessonModel.RepeatType.None);
                var popup = Open(repeatEndPopup);
                popup.Init("LPが不足したため", static () => { });
                // However it is closed.
                popup.AddCloseEvent(_ => next());
            });
    }

    /// <param name="open">Calls what it is given when the popup closes.</param>
    private async Task Seen(Action<Action> open)
    {
        await this.Seconds(PopupInterval);
        // The wait ends when the popup calls the action handed to it. An open that never passes it
        // on would stop the chain, and Finish would not run.
        await ScreenStep.AwaitAnimation(this, open);
    }

    private static T Open<T>(T template) where T : BasePopup => PopupManager.Instance.Open(template);

    private void OpenItems(Action open)
    {
        open();
        // The item popups are not told about repetition as the others are, so a timer closes them
        // from here.
        if (Session.IsRepeat)
            this.After(LessonActionConfig.GetRepeatModeSkipSec(1), itemGetPopupController.ClosePopup);
    }

    private void Finish()
    {
        PlayAnimation(ResultState.Other);
        endView.PlayIn(EndViewTime);
        // Repetition that is meant to stop ends when the turn total equals ClearTurn exactly; with
        // any other total it goes on.
        if (Session.IsRepeatStop && resultModel.TurnTotal == sceneModel.StageModel.ClearTurn)
            SetRepeat(LessonModel.RepeatType.None);
        // Nobody is led away from a fever.
        if (!IsFeverLeft && TutorialManager.Guide(NavigationId.Recording, 1))
        {
            // The player is being guided elsewhere, and an automatic retry would pull the screen
            // away.
            SetRepeat(LessonModel.RepeatType.None);
            live2DImage.MakeRoom();
        }
        // Checked last, because both steps above can end repetition. The handle is kept so that a
        // later tap can still call the retry off.
        if (Session.IsRepeat)
            autoRetryDisposable = this.After(LessonActionConfig.GetRepeatModeSkipSec(1), RetryByItself);
    }

    private void RetryByItself()
    {
        if (isRedone)
            return;
        // With popups open, leaving waits for the callback of CloseAll, so that none is left over
        // the next lesson.
        if (PopupManager.Instance.IsOpenPopup)
            PopupManager.Instance.CloseAll(() => Leave(retryEvent));
        else
            Leave(retryEvent);
    }
}
