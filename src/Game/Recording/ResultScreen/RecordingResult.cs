/*
 * Runs the result screen of a recording from the first row to the last popup. Play fills the
 * widgets, then starts PlayEffects, which counts the points, stamps the rank, lets the leader
 * speak and lays out the items. The flag isEffectPlaying decides what a tap on proceedButton does:
 * it speeds up the clock while the effects run, and starts TellNews after them. TellNews awaits
 * the festival's screens and the popups one by one, and then completedEvent hands control back.
 * The steps share the model and the resource that Play stores first.
 */
using BRIO.Sound;

namespace BRIO.Menu.Recording;

/// <summary>
/// The result of a recording: the cast by their points, the points of the cuts, the rank, and what it brings. A tap hurries it;
/// the next one leads on, to what the player has to know before they leave.
/// </summary>
public sealed class RecordingResult : Component
{
    private const float Hurry = 20;

    private const int LettersOfLine = 10; // in the leader's bubble

    private const int ItemsInRow = 5;

    [Authored] private Image bgImage;
    [Authored] private Image logoImage;
    [Authored] private Label chapterText;
    [Authored] private Label subName;
    [Authored] private Label difficultyText;
    [Authored] private RecordingResultRow[] mainLogCardInfoList = [];
    [Authored] private Animator subcastAnimator;
    [Authored] private RecordingLogCardIcon[] subLogCardIconList = [];
    [Authored] private Label subPointText;
    [Authored] private Button linkBonusButton;
    [Authored] private BadgeIcon linkBonusBadge;
    [Authored] private Label recordingPointText;
    [Authored] private Label[] cutPointTexts = [];
    [Authored] private RecordingActionGauge gauge;
    [Authored] private SceneObject boostRoot;
    [Authored] private Label boostRate;
    [Authored] private RecordingResultRank rank;

    /// <summary>The words of the cast's leader to the result.</summary>
    [Authored] private SceneObject messageRoot;
    [Authored] private Label leaderName;
    [Authored] private Label message;
    [Authored] private SceneObject itemHolder;
    [Authored] private RecordingActionItemIcon itemIcon;
    [Authored] private SceneObject touchScreenObj;
    [Authored] private Button proceedButton;
    [Authored] private RecordingLinkBonusPopup linkBonusPopup;
    [Authored] private RecordingOrderCompletePopup orderPopup;
    [Authored] private RecordingFriendRequestPopup friendPopup;
    [Authored] private RecordingEventResultPopup eventResultPopup;
    [Authored] private RecordingGradeFesResult gradeFesResult;
    [Authored] private RecordingGradeFesEventResult gradeFesEventResult;
    [Authored] private RecordingEventFesBorderResult eventFesBorderResult;
    [Authored] private ItemGetPopupController itemGetPopupController;

    /// <summary>Says that an event has one more recording.</summary>
    [Authored] private Animator eventAddRecordingAnime;

    // Seconds
    [Authored] private float rowTime = 0.12f;
    [Authored] private float rankTime = 1;
    [Authored] private float itemTime = 0.18f;
    [Authored] private float endTime = 0.5f;
    [Authored] private float addRecordingTime = 3;

    private RecordingActionSceneModel model = null!;
    private RecordingActionResource resource = null!;
    private bool isEffectPlaying;

    private RecordingResultLogModel Log => model.Result.ResultLog;

    /// <param name="model">The recording.</param>
    /// <param name="resource">The pictures and figures that were loaded for it.</param>
    /// <param name="completedEvent">The player has seen all.</param>
    public void Play(RecordingActionSceneModel model, RecordingActionResource resource, Action completedEvent)
    {
        (this.model, this.resource) = (model, resource);
        Object.Active = true;
        Fill();
        this.OnTap(linkBonusButton, () => PopupManager.Instance.Open(linkBonusPopup).Init(Log.LinkBonusList, model.Stage.Master.AttributeType));
        proceedButton.OnClickAsObservableWithTime(1).Subscribe(_ =>
        {
            if (isEffectPlaying)
            {
                // The speed stays up until the end of PlayEffects puts Scale back to 1, so that
                // the news doesn't run at the hurried pace.
                Run.Clock.Scale = Hurry;
                return;
            }
            // Stops further taps, so that TellNews isn't started a second time.
            proceedButton.Interactable = false;
            ScreenStep.Show(TellNews, () =>
            {
                AppNotificationModel.Present();
                completedEvent();
            });
        }).AddTo(this);
        // Set before the effects start, because their end sets it to false. The other way round it
        // could stay true, and a tap would only ever hurry.
        isEffectPlaying = true;
        ScreenStep.Show(PlayEffects, () => (isEffectPlaying, touchScreenObj.Active, Run.Clock.Scale) = (false, true, 1));
    }

    private void Fill()
    {
        var stage = model.Stage.Master;
        // The last of the chapter's backgrounds; the list must not be empty, or the index throws.
        bgImage.Sprite = resource.ChapterBackgrounds[^1];
        logoImage.Show(model.Product.LogoResourceCmd, isFadeIn: false);
        (chapterText.Text, subName.Text, difficultyText.Text) = (model.Stage.Heading, $"「{stage.SubName}」", model.Stage.GetLevelString());
        // The log may hold fewer cards than there are rows: ElementAtOrDefault gives null then,
        // and Init hides the row. The rows share one basic point, so their bars can be compared.
        for (var i = 0; i < mainLogCardInfoList.Length; i++)
            mainLogCardInfoList[i].Init(Log.MainDeckCardLogList.ElementAtOrDefault(i), model.Result.SuccessLog.GetBasicPoint());
        for (var i = 0; i < subLogCardIconList.Length; i++)
            subLogCardIconList[i].Init(Log.SubDeckCardLogList.ElementAtOrDefault(i));
        subPointText.Text = $"{Log.SubCardPoint:#,0}";
        linkBonusBadge.SetBadgeNum(Log.LinkBonusList.Length);
        gauge.Initialize(model.Result);
        recordingPointText.Text = "0";
        foreach (var text in cutPointTexts)
            text.Text = "0";
        // Hidden without a boost and at a rate of 1 or less, so the bare × of a missing boost
        // isn't seen.
        boostRoot.Active = model.Boost is { Rate: > 1 };
        boostRate.Text = $"×{model.Boost?.Rate}";
        touchScreenObj.Active = messageRoot.Active = false;
    }

    private async Task PlayEffects()
    {
        foreach (var row in mainLogCardInfoList)
        {
            row.Show();
            await this.Seconds(rowTime);
        }
        subcastAnimator.Play("In");
        // The rank and the leader's words wait for the whole count, so they don't give the outcome
        // away.
        await CountPoints();
        rank.Show(Log.ClearRank);
        LetLeaderSpeak();
        await this.Seconds(rankTime);
        MakeRoom(model.Result.RewardList.Length);
        foreach (var item in model.Result.RewardList)
        {
            itemIcon.Copy(itemHolder).Open(item);
            await this.Seconds(itemTime);
        }
        await this.Seconds(endTime);
    }

    /// <summary>The more items, the smaller: they never stand beside the panel.</summary>
    private void MakeRoom(int items)
    {
        // Up to five items leave the holder as it is. Eight give a share of 1.6: the width grows
        // by 1.6 and the zoom falls to 0.625, so the row takes the same room as before. Width is
        // multiplied in place, so a second call would widen it again.
        var share = Math.Max(1, (float)items / ItemsInRow);
        itemHolder.Place.Width *= share;
        itemHolder.Place.Zoom = 1 / share;
    }

    private void LetLeaderSpeak()
    {
        var heroine = model.LeaderCast.CardModel.HeroineMaster;
        // None is the lowest outcome here and gets the D voice and words; a rank that is neither S
        // nor None shares one set.
        var (voice, situation) = Log.ClearRank switch
        {
            RecordingClearRank.S => (RecordingVoice.voice_recording_rank_s_001, SituationType.RecordingRankS),
            RecordingClearRank.None => (RecordingVoice.voice_recording_rank_d_001, SituationType.RecordingRankD),
            _ => (RecordingVoice.voice_recording_rank_abc_001, SituationType.RecordingRankABC),
        };
        RecordingActionSceneSoundManager.Instance.PlayVoice(heroine.Id, voice);
        var words = Live2DManager.Instance.SituationAsset.Get(heroine.Id, situation).message ?? "";
        (leaderName.Text, message.Text) = (heroine.FullName, BreakInTwo(words));
        // Without words for this situation the bubble stays hidden, though the voice is still
        // played.
        messageRoot.Active = message.Text != "";
    }

    /// <summary>A line that is too long for one goes on after the pause that is nearest to its middle.</summary>
    private static string BreakInTwo(string line)
    {
        const string pauses = "、。！？…";
        if (line.Length <= LettersOfLine)
            return line;
        // A break may follow a pause only if the next letter is not a pause too, so a run such as
        // ！？ stays together. The range leaves out the end of the line.
        var breaks = Enumerable.Range(1, line.Length - 1).Where(at => pauses.Contains(line[at - 1]) && !pauses.Contains(line[at])).ToArray();
        // Compares twice the distance from the middle, which avoids halves. In a line of 14
        // letters with breaks at 4 and 9 these are 6 and 4, so the two lines get 9 and 5 letters.
        // The first break wins a tie, and a line without a pause inside stays whole.
        return breaks.Length == 0 ? line : line.Insert(breaks.MinBy(at => Math.Abs(2 * at - line.Length)), "\n");
    }

    private async Task CountPoints()
    {
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Countup);
        var total = 0;
        foreach (var turn in model.TurnList)
        {
            // The sum of the earlier cuts is kept in start while this cut counts from 0: after
            // 1,200 points, a value of 300 in the second cut shows 1,500 above and 300 for the
            // cut.
            var (start, counted) = (total, new TaskCompletionSource());
            // Turn starts at 1, so the label's index is one less, while the gauge takes the number
            // as it is. The next cut begins only when the end of this one has completed counted.
            this.CountUp(turn.TotalPoint, value =>
            {
                (recordingPointText.Text, cutPointTexts[turn.Turn - 1].Text) = ($"{start + value:#,0}", $"{value:#,0}");
                gauge.SetPoint(turn.Turn, value);
            }, () => counted.TrySetResult());
            await counted.Task;
            total += turn.TotalPoint;
        }
        CriSoundManager.CommonSeManager?.Stop();
    }

    /// <summary>Tells the rest of the news, one after another.</summary>
    private async Task TellNews()
    {
        var (result, guest) = (model.Result, model.Guest);
        // This result is the key to the whole festival part: without it, none of the three screens
        // in PlayFestival is shown.
        if (model.GradeFesResult is not null)
            await PlayFestival();
        if (result.OrderList.Length > 0)
            await Seen(next => PopupManager.Instance.Open(orderPopup).Init(result.OrderList, next));
        if (result.SRankReward is { } reward)
            await Seen(next => itemGetPopupController.Open([reward], "Sランク達成報酬が\nプレゼントボックスに送られました。", next));
        if (result.CampaignItemList.Length > 0)
            await Seen(next => itemGetPopupController.OpenStaminaCampaign(result.CampaignItemList, next));
        // Asks only after the tutorial, for a guest who isn't followed yet but can be, and if
        // CheckCanFollow agrees. A null guest fails the pattern.
        if (GameModel.IsTutorialEnd && guest is { IsFollow: false, IsFollowable: true } && UserModelManager.Instance.CheckCanFollow())
            await Seen(next => PopupManager.Instance.Open(friendPopup).Init(guest, next));
        if (model.EventResult is { } points)
            await TellOfEvent(points);
    }

    private async Task TellOfEvent(RecordingEventResultModel points)
    {
        await Seen(next => PopupManager.Instance.Open(eventResultPopup).Init(points, model.Stage, Log.ClearRank, model.Boost, next));
        if (points.GetRewardList.Length > 0)
            await Seen(next => itemGetPopupController.Open(points.GetRewardList, "累計Pt報酬を獲得しました。\nプレゼントボックスを確認してください。", next));
        if (points.AddRecordingProduct is null)
            return;
        // The animation isn't given a callback as the popups are, so a fixed wait keeps the step
        // open while it plays.
        eventAddRecordingAnime.Play("In");
        RecordingActionSceneSoundManager.Instance.PlaySe(RecordingSe.recording_009);
        await this.Seconds(addRecordingTime);
    }

    /// <summary>
    /// The opener passes next on as its callback, and the step lasts until that is called.
    /// </summary>
    private Task Seen(Action<Action> open) => ScreenStep.AwaitAnimation(this, open);

    private async Task PlayFestival()
    {
        if (model.GradeFesResult is { IsNeedResult: true } score)
            await gradeFesResult.Play(score);
        if (model.GradeFesEventResult is { } level)
            await gradeFesEventResult.Play(level);
        // The border screen needs the festival's list of borders, which is reached here through a
        // GradeFesStageModel; on another kind of stage it is left out.
        if (model is { EventFesBorderResult: { } border, Stage: GradeFes.GradeFesStageModel { Festival: var festival } })
        {
            var leader = model.LeaderCast;
            await eventFesBorderResult.Play(border, Log.TotalPoint, festival.EventFesInfo, resource.HeroineOf(leader), leader.CardModel.HeroineMaster.Id);
        }
    }
}
