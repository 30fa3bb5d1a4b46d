/*
 * Presents the outcome of the lessons in a fixed sequence. Init stores the models and the closing
 * action, fills the labels with the values from before, and starts PlayGrowth, which counts
 * experience and chapter progress up while touches are blocked. The rank-up view follows, and then
 * TellNews opens the remaining popups one at a time. OnBackButton and Retry both end in Leave,
 * which runs the caller's action from the callback of Close. Init must come first, since the later
 * steps read what it stores.
 */
using BRIO.Menu.Lesson.LessonPreparation;
using BRIO.Sound;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>All that the lessons have brought that went on while the player was away.</summary>
public sealed class LessonActionAutoResultPopup : BasePopup
{
    private const float CountDelay = 1;
    private const float CountTime = 0.5f;

    [Authored] private CardIconC[] deckCardList = [];
    [Authored] private Label[] deckCardLevelTextList = [];
    [Authored] private Label repeatCountText;
    [Authored] private Label trainingCountText;
    [Authored] private Label feverCountText;
    [Authored] private Label feverMaxCount;
    [Authored] private Label partnerNameText;
    [Authored] private Label chapterText;
    [Authored] private LessonDropItems drops;

    [Authored] private Label rankText;
    [Authored] private Image userExpBar;
    [Authored] private Label userExpText;
    [Authored] private Label obtainExpText;
    [Authored] private SceneObject bonusView;
    [Authored] private LessonActionRankUpView rankUpView;

    [Authored] private Image progress;
    [Authored] private Label progressText;
    [Authored] private Label plusProgressText;
    [Authored] private Color progressGaugeNormalColor = Color.White;
    [Authored] private Color progressGaugeCompletedColor = Color.White;

    [Authored] private Image[] missionIconList = [];
    [Authored] private Sprite missionOnSprite;
    [Authored] private Sprite missionOffSprite;
    [Authored] private Button missionButton;
    [Authored] private LessonPreparationOrderPopup missionPopup;

    [Authored] private SceneObject nowFeverView;
    [Authored] private Label nowFeverCountText;
    [Authored] private Label nowLpText;
    [Authored] private Label needLpText;

    /// <summary>The button for the next lesson, and its price; only where the lesson has ended.</summary>
    [Authored] private SceneObject buttonContent;
    [Authored] private Button retryButton;
    [Authored] private Button closeButton;
    [Authored] private LessonActionFeverCautionPopup feverCautionPopup;
    [Authored] private LessonLPShortagePopup lPShortagePopup;
    [Authored] private LessonOutOfPeriodPopup outOfPeriodPopup;
    [Authored] private StaminaRecoveryListPopup recoveryListPopup;

    [Authored] private LessonActionResultLinkBonusPopup linkBonusPopup;
    [Authored] private LessonActionUnlockLinkBonusPopup unlockLinkBonusPopup;
    [Authored] private LessonResultEventFesGetRequestPopup requestPopup;
    [Authored] private LessonActionUnlockWorkPopup unlockWorkPopup;
    [Authored] private LessonActionRewardPopup rewardPopup;

    private LessonActionSceneModel sceneModel = null!;
    private LessonActionResultModel resultModel = null!;
    private Action closeEvent = null!;
    private bool isLessonEnd;
    /// <summary>
    /// Whole ranks already counted by UpdateExpBar, kept between its calls so that each rank gained
    /// sounds once.
    /// </summary>
    private int tempExpRate;

    private static LessonModel Session => LessonModel.Instance;
    private static int NowLp => UserModelManager.Instance.GetStamina(StaminaType.Lesson)!.Current;
    /// <summary>
    /// Read anew at each use, as is NowLp, so the checks on the way out see the LP after a recovery
    /// made meanwhile.
    /// </summary>
    private int NeedLp => sceneModel.LessonStageModel.GetStamina();

    /// <summary>The games that are left of the fever with which the last of the lessons ended.</summary>
    private static int FeverGames => Session.Lesson.LessonMode == LessonMode.Fever ? Session.Lesson.LessonLogicParameter.FeverMode.TurnCount : 0;

    // Before and after, as parts of the chapter
    private float BeforeProgressRate => (float)resultModel.BeforeTurnTotal / sceneModel.StageModel.ClearTurn;
    /// <summary>
    /// The cast comes before the division; whole numbers would give 0 until the chapter is
    /// complete.
    /// </summary>
    private float ProgressRate => (float)resultModel.TurnTotal / sceneModel.StageModel.ClearTurn;

    /// <param name="sceneModel">The lesson at which the server has stopped.</param>
    /// <param name="resultModel">The result of the lessons before it.</param>
    /// <param name="isLessonEnd">The lesson at which the server has stopped has ended too.</param>
    /// <param name="closeEvent">Called when the popup is gone.</param>
    /// <param name="retryEvent">In place of it, if the player wants the next lesson.</param>
    public void Init(LessonActionSceneModel sceneModel, LessonActionResultModel resultModel, bool isLessonEnd, Action closeEvent, Action retryEvent)
    {
        (this.sceneModel, this.resultModel, this.isLessonEnd, this.closeEvent) = (sceneModel, resultModel, isLessonEnd, closeEvent);
        ShowDeck();
        // The repeat count includes the lesson under way. With a count of 4, the label says 4 if
        // that lesson has ended and 3 if it has not.
        repeatCountText.Text = $"{Session.Lesson.RepeatCount - (isLessonEnd ? 0 : 1):#,0}回";
        trainingCountText.Text = $"{Session.Lesson.Counts.Trainings:#,0}回";
        feverCountText.Text = $"{Session.Lesson.Counts.FeverGames:#,0}回";
        feverMaxCount.Text = $"{Session.Lesson.Counts.LongestFever:#,0}回";
        (partnerNameText.Text, chapterText.Text) = (sceneModel.HeroineMaster.FullName, $"Chapter{sceneModel.Lesson.ChapterId}");
        // Shows the values from before the lessons; PlayGrowth at the end of Init counts up from
        // the same ones.
        ShowGrowth();
        ShowMissions();
        drops.Init([.. ItemModel.Create(Session.Lesson.DropItems), .. Session.DropRequestList]);
        (nowFeverView.Active, nowFeverCountText.Text) = (FeverGames > 0, $"{FeverGames}");
        needLpText.Text = $"消費LP {NeedLp}";
        this.Watch(static () => NowLp, lp => nowLpText.Text = $"所持LP {lp}");

        buttonContent.Active = isLessonEnd;
        // Takes the same way as the back key, so the warning about the fever cannot be bypassed
        // with this button.
        this.OnTap(closeButton, OnBackButton);
        this.OnTap(retryButton, () => Retry(retryEvent));
        PlayGrowth();
    }

    private void ShowDeck()
    {
        // The icons set the number of rounds and the index is shared, so the level labels and the
        // scene's cards must be at least as many as the icons.
        for (var i = 0; i < deckCardList.Length; i++)
        {
            var card = sceneModel.CardModelList[i].BaseCardModel;
            deckCardList[i].Init(card, ShowDetailType.None, isNeedFade: false);
            deckCardList[i].SetSortParam(SortType.Intimacy, card);
            deckCardLevelTextList[i].Text = $"LV.{card.Level}/{card.LimitLevel}";
        }
    }

    private void ShowMissions()
    {
        for (var i = 0; i < missionIconList.Length; i++)
        {
            // Icons beyond the number of missions are hidden. For them ElementAtOrDefault finds
            // nothing, and the next line falls back to the off sprite instead of throwing.
            missionIconList[i].Object.Active = i < resultModel.MissionList.Length;
            missionIconList[i].Sprite = resultModel.MissionList.ElementAtOrDefault(i) is { IsCompleted: true } ? missionOnSprite : missionOffSprite;
        }
        this.OnTap(missionButton, () => PopupManager.Instance.Open(missionPopup).Init(resultModel.MissionList));
    }

    // The player's rank and the chapter

    private void ShowGrowth()
    {
        rankText.Text = $"{resultModel.BeforeUserRank}";
        UpdateExpBar(resultModel.BeforeExpRate);
        UpdateProgress(BeforeProgressRate);
        // A rate of 1 is one whole rank, so the gain can run across ranks: from 0.5 to 1.25 it is
        // 75.0%.
        obtainExpText.Text = $"(+{Tenths((resultModel.ExpRate - resultModel.BeforeExpRate) * 100):0.0}%)";
        // Multiplied before the division, which drops the fraction: 15 more turns of 80 give 1500
        // / 80, shown as 18%. Dividing first would give 0.
        plusProgressText.Text = $"(+{(resultModel.TurnTotal - resultModel.BeforeTurnTotal) * 100 / sceneModel.StageModel.ClearTurn}%)";
        (bonusView.Active, rankUpView.Object.Active) = (resultModel.IsBonus, false);
    }

    /// <summary>Both count up, and then comes what else there is to tell.</summary>
    private void PlayGrowth()
    {
        // Held until the counting is over, so that the player cannot leave or open anything in the
        // middle of it. The second timer has to dispose of it.
        var touches = UIManager.Instance.Block(this);
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Countup);
        this.After(CountDelay, () =>
        {
            Count(resultModel.BeforeExpRate, resultModel.ExpRate, UpdateExpBar);
            Count(BeforeProgressRate, ProgressRate, UpdateProgress);
        });
        // Starts when the counting is due to end, 1.5 after the call, and so stops the sound that
        // has been playing since the beginning.
        this.After(CountDelay + CountTime, () =>
        {
            touches.Dispose();
            CriSoundManager.CommonSeManager?.Stop();
            // The news waits for the callback of the rank-up view, which is hidden first so that
            // it does not stay behind the popups.
            rankUpView.View(resultModel, resultModel.RankUpRewardList, () =>
            {
                rankUpView.Object.Active = false;
                ScreenStep.Show(TellNews);
            }, isRetry: false);
        });

        // Moves evenly between the two ends: from 0.5 to 1.5, a part of 0.5 shows 1. On completion
        // the end value is set once more, so the final figure does not depend on the last step.
        void Count(float from, float to, Action<float> show) =>
            this.CountupAsObservable(CountTime).Subscribe(part => show(from + (to - from) * part), _ => show(to)).AddTo(this);
    }

    private void UpdateExpBar(float expRate)
    {
        // A loop, because one step of the animation can pass several ranks. With a rate of 2.25
        // and nothing counted yet it runs twice, the label shows the old rank plus 2, and the bar
        // keeps the remaining 0.25.
        for (; expRate - tempExpRate >= 1; tempExpRate++)
            LessonActionSceneSoundManager.Instance.PlaySe(LessonSe.lesson_015);
        rankText.Text = $"{resultModel.BeforeUserRank + tempExpRate}";
        (userExpBar.FillAmount, userExpText.Text) = (expRate % 1, $"{Tenths(expRate % 1 * 100):0.0}%");
    }

    private void UpdateProgress(float progressRate)
    {
        // The fraction is cut off, so 99.6% still shows as 99% and does not get the completed
        // colour early.
        var percent = (int)(progressRate * 100);
        (progress.FillAmount, progressText.Text) = (progressRate, $"{percent}%");
        progress.Color = percent == 100 ? progressGaugeCompletedColor : progressGaugeNormalColor;
    }

    /// <summary>
    /// Rounds down to one decimal before formatting, which would otherwise turn 99.96 into 100.0
    /// while the bar is not full.
    /// </summary>
    private static float Tenths(float number) => MathF.Floor(number * 10) / 10;

    // What the lessons have unlocked and earned, one after another

    private async Task TellNews()
    {
        var (result, popups) = (resultModel, PopupManager.Instance);
        // Each step is awaited before the next begins, so the popups do not pile up.
        await LessonLinkNews.Tell(this, result, linkBonusPopup, unlockLinkBonusPopup, isRetry: false);
        // Only the first request of the list is told here; an empty list skips the popup.
        if (result.DropRequestList is [var request, ..])
            await Seen(next => popups.Open(requestPopup).Init(request, next, false));
        foreach (var work in result.FindUnlockedWorks(sceneModel))
            await Seen(next => popups.Open(unlockWorkPopup).Init(work, next, false));
        if (result.HasMissionReward)
            await Seen(next => popups.Open(rewardPopup).Init(result, next, false));

        // Hands each popup its continuation and returns a task to wait on, which turns the
        // callbacks into a plain sequence.
        Task Seen(Action<Action> open) => ScreenStep.AwaitAnimation(this, open);
    }

    // The ways out

    /// <summary>Warns of a fever that the next lesson could go on with.</summary>
    public override void OnBackButton()
    {
        // The warning needs all three: the lesson has ended, fever games are left, and the LP
        // suffice for another lesson. With too little LP the fever could not be continued right
        // away, so the popup just closes.
        if (isLessonEnd && FeverGames > 0 && NowLp >= NeedLp)
            PopupManager.Instance.Open(feverCautionPopup).Init(() => Leave(closeEvent));
        else
            Leave(closeEvent);
    }

    private void Retry(Action retryEvent)
    {
        // Checked before the LP, so that nobody is sent to recover LP for a lesson that can no
        // longer be started. This branch ends with the closing action, not with the retry.
        if (!Session.IsPlayWeekLesson)
            PopupManager.Instance.Open(outOfPeriodPopup).Init(() => Leave(closeEvent));
        else if (NowLp >= NeedLp)
            Leave(retryEvent);
        else
        {
            // Kept in a variable because its own callback closes it. This popup stays open below,
            // and after a recovery the player can tap retry again with the new LP.
            var popup = PopupManager.Instance.Open(lPShortagePopup);
            popup.Init("LPが不足しているため、リトライできません。\nLPを回復しますか？", NowLp, NeedLp, () =>
            {
                recoveryListPopup.Request(StaminaType.Lesson);
                popup.Close();
            });
        }
    }

    private void Leave(Action way) => Close(_ => way());
}
