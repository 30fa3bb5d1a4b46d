/*
 * Turns the festival part of a recording's answer into two models and plays a screen for each: the
 * level gauge of the event, and the points that count for its borders and requests. Each model's
 * Create gives null when there is nothing to show. The gauge screen asks At for the level and the
 * fill at each step of its count and puts them into labels in Show. The border screen fills its
 * labels first, then goes through RecordingGradeFesResult.PlayUntilTap, the celebration and the
 * reward popups. Both Play tasks hide their object at the end, so a caller can await them in turn.
 */
using BRIO.Menu.GradeFes;
using BRIO.Sound;
using EventResultData = Quill.Network.GradefesStart.Answer.GradeFesEventResultData;

namespace BRIO.Menu.Recording;

/// <summary>The rise of the player's level in the festival's event by a recording.</summary>
public sealed class RecordingGradeFesEventResultModel(EventResultData data)
{
    public int LevelUpCount => data.level_up_count;
    public bool IsLevelUp => LevelUpCount > 0;
    public int BeforeLevel => data.before_level;
    public int BeforePoint => data.before_point;
    public int AfterLevel => data.after_level;
    public int AfterPoint => data.after_point;

    /// <summary>Rewards, which lie in the present box.</summary>
    public ItemModel[] RewardList { get; } = ItemModel.Create(data.reward_list);

    /// <summary>None without an event.</summary>
    public static RecordingGradeFesEventResultModel? Create(EventResultData? data) => data is { before_level: not 0 } ? new(data) : null;

    /// <summary>The points that fill a level; the next lower one known stands for one that is not.</summary>
    public int BorderOf(int level)
    {
        // FindLast takes the last match in list order, so border_list has to be sorted by rising
        // level. With entries for the levels 1, 5 and 10, level 7 gets the entry of 5. A level
        // below them all gets the first entry, and an empty list gives null.
        var known = Array.FindLast(data.border_list, border => border.level <= level) ?? data.border_list.FirstOrDefault();
        // At least 1, since At divides by it.
        return Math.Max(1, known?.border ?? 1);
    }

    /// <summary>Where the gauge stands at a moment of its run, from 0 to 1: in which level, and how full.</summary>
    public (int Level, float Rate) At(float progress)
    {
        // Both ends are counted in levels from the start of BeforeLevel, so one straight run can
        // cross several. From level 3 with 50 of 100 points to level 5 with 30 of 120, start is
        // 0.5 and end is 0.25 + 2 = 2.25; halfway the value is 1.375, which is level 4 filled to
        // 0.375.
        var (start, end) = ((float)BeforePoint / BorderOf(BeforeLevel), (float)AfterPoint / BorderOf(AfterLevel) + LevelUpCount);
        var value = start + (end - start) * progress;
        // The cap keeps a last level that is exactly full: with two new levels and a value of 3,
        // the gauge stays full at the second one instead of passing to a third that is empty.
        var levels = Math.Min((int)value, LevelUpCount);
        return (BeforeLevel + levels, value - levels);
    }
}

/// <summary>The outcome of a recording for the borders and requests of the festival's event.</summary>
public sealed class RecordingEventFesBorderResultModel(EventResultData data)
{
    public EventFesRequestModel[] AppliedRequestList { get; } = ToModels(data.applied_request_list);
    public EventFesRequestModel[] AchievedRequestList { get; } = ToModels(data.achieved_request_list);
    public EventFesBorderModel[] AchievedBorderList { get; } = Array.ConvertAll(data.achieved_border_list, static border => new EventFesBorderModel(border));

    /// <summary>0 after the last.</summary>
    public int CurrentBorderId => data.eventfes_current_border;
    public int RequestBonusScore => data.request_bonus_score;
    public int TotalBorderScore => data.total_border_score;

    public bool IsAllBorderCleared => CurrentBorderId == 0;
    public bool HasAchievedBorder => AchievedBorderList.Length > 0;
    public bool HasAchievedRequest => AchievedRequestList.Length > 0;

    /// <summary>None without an event.</summary>
    public static RecordingEventFesBorderResultModel? Create(EventResultData? data) =>
        data is { before_level: not 0, applied_request_list: not null, achieved_request_list: not null, achieved_border_list: not null } ? new(data) : null;

    private static EventFesRequestModel[] ToModels(Api.CommonEvent.EventfesRequestData[] list) =>
        Array.ConvertAll(list, static request => new EventFesRequestModel(request));
}

/// <summary>The level's gauge fills, as often as there are new levels.</summary>
public sealed class RecordingGradeFesEventResult : Component
{
    private const float StartTime = 0.8f, RewardTime = 0.5f;

    [Authored] private Animator anime;
    [Authored] private Image gauge;
    [Authored] private float gaugeDuration = 0.5f;
    [Authored] private Label level;
    [Authored] private Label remainPoint;
    [Authored] private SceneObject levelUpObj;
    [Authored] private Button nextButton;
    [Authored] private ItemGetPopupController getPopupController;

    public async Task Play(RecordingGradeFesEventResultModel model)
    {
        levelUpObj.Active = false;
        // The old level and points go in before the object is shown, so it doesn't appear with
        // other texts.
        Show(model, 0);
        Object.Active = true;
        anime.Play("In");
        await this.Seconds(StartTime);
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Countup);
        var run = new TaskCompletionSource();
        // One share of gaugeDuration for each new level and one more for the rest: two new levels
        // at 0.5 take 1.5 seconds. The end of the count completes run, which makes it something to
        // await.
        this.CountupAsObservable(gaugeDuration * (1 + model.LevelUpCount)).Subscribe(progress => Show(model, progress), _ => run.TrySetResult()).AddTo(this);
        await run.Task;
        CriSoundManager.CommonSeManager?.Stop();
        // Sets the end state exactly, whatever progress the last step of the count had.
        Show(model, 1);
        if (model.IsLevelUp)
        {
            levelUpObj.Active = true;
            CriSoundManager.CommonSeManager?.Play(CommonSeType.ContentsUnlock);
            await this.Seconds(RewardTime);
            // The step lasts until the popup calls done; only then is nextButton awaited.
            await ScreenStep.Await(this, done => getPopupController.Open(model.RewardList, "コンペレベルクリア報酬を\nプレゼントボックスに送りました。", done));
        }
        await nextButton.Clicks;
        Object.Active = false;
    }

    private void Show(RecordingGradeFesEventResultModel model, float progress)
    {
        // The points left are the unfilled share of the level's border: 200 points at a rate of
        // 0.25 read 150Pt, and a full gauge reads 0Pt.
        var (shown, rate) = model.At(progress);
        (level.Text, gauge.FillAmount, remainPoint.Text) = ($"{shown}", rate, $"{model.BorderOf(shown) * (1 - rate):#,0}Pt");
    }
}

/// <summary>The points that count for the borders: the recording's, and more for each request that the deck fulfils.</summary>
public sealed class RecordingEventFesBorderResult : Component
{
    private const int RequestRows = 4;

    [Authored] private Animator animator;
    [Authored] private SceneObject currentBorderObj;
    [Authored] private Label currentBorderText;
    [Authored] private Label totalScoreText;
    [Authored] private Label recordingPointText;
    [Authored] private Label requestBonusText;
    [Authored] private SceneObject requestHolder;
    [Authored] private EventFesRequestListItem requestItem;
    [Authored] private SceneObject passedObj;
    [Authored] private EventFesRecordingResultBorderClear borderClear;
    [Authored] private Button nextButton;

    // More about the points
    [Authored] private SceneObject detailObj;
    [Authored] private Button borderButton;
    [Authored] private Button requestButton;
    [Authored] private ItemGetPopupController itemGetPopupController;

    /// <param name="model">The outcome of the recording.</param>
    /// <param name="recordingScore">The recording's own points.</param>
    /// <param name="festival">Knows the borders.</param>
    /// <param name="leader">The leader of the cast.</param>
    /// <param name="heroineId">Her number.</param>
    public async Task Play(
        RecordingEventFesBorderResultModel model, int recordingScore, EventFesInfoModel festival, Live2DCharaController? leader, int heroineId)
    {
        // Null when the id is 0 or no border of the festival has it. The current border's panel is
        // hidden then, and its label holds only the unit.
        var next = Array.Find(festival.EventFesBorderModelList, border => border.Id == model.CurrentBorderId);
        (currentBorderObj.Active, passedObj.Active, borderClear.Object.Active) = (next is not null, model.HasAchievedBorder, false);
        currentBorderText.Text = $"{next?.BorderValue:#,0}<size=28>Pt</size>";
        totalScoreText.Text = $"{model.TotalBorderScore:#,0}<size=40>Pt</size>";
        (recordingPointText.Text, requestBonusText.Text) = ($"{recordingScore:#,0}<size=20>Pt</size>", $"+{model.RequestBonusScore:#,0}<size=20>Pt</size>");
        // The requests with the highest effect come first, and those beyond RequestRows get no
        // row; the popup behind requestButton receives them all.
        foreach (var request in model.AppliedRequestList.OrderByDescending(static request => request.EffectValue).Take(RequestRows))
            requestItem.Copy(requestHolder).Init(request);
        detailObj.Active = true;
        requestButton.Object.Active = model.AppliedRequestList.Length > 0;
        borderButton.Object.Active = next is not null || model.IsAllBorderCleared;
        this.OnTap(borderButton, () => EventFesRecordingResultBorderPopup.Create(model, recordingScore, next));
        this.OnTap(requestButton, () => EventFesRecordingResultRequestPopup.Create(model.AppliedRequestList));
        Object.Active = true;
        await RecordingGradeFesResult.PlayUntilTap(animator, nextButton);
        // The details make way for the celebration, which waits for a tap of its own before the
        // rewards are told.
        if (model.HasAchievedBorder)
        {
            detailObj.Active = false;
            borderClear.Play(leader, heroineId);
            RecordingActionSceneSoundManager.Instance.PlayVoice(heroineId, RecordingVoice.voice_recording_rank_s_001);
            await nextButton.Clicks;
        }
        // The rewards of all achieved borders go in as one sequence, so a single popup tells of
        // them.
        await Tell(ItemModel.Total(model.AchievedBorderList.SelectMany(static border => border.RewardList)), "ボーダー");
        // OfType drops the null of a request without a reward.
        await Tell([.. model.AchievedRequestList.Select(static request => request.Reward).OfType<ItemModel>()], "リクエスト");
        Object.Active = false;
    }

    private Task Tell(ItemModel[] rewards, string goal) =>
        ScreenStep.Await(this, done => itemGetPopupController.Open(rewards, $"{goal}達成報酬をプレゼントボックスに送りました。", done));

    public void PlaySE() => RecordingActionSceneSoundManager.Instance.PlaySe(GradeFesSe.gradefes_004);
}
