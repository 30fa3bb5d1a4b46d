/*
 * Shows a festival's event on one page and leads on to the festival and the exchange. Prepare
 * waits for EventGradeFesModel, which turns one server answer into level, missions, borders and
 * rewards; ShowProgress then fills in what stays fixed for the visit, and ShowWays watches what
 * changes with time. OnStart needs that model, as it shows the manual and then the mission
 * rewards. EventGradeFesMissionClearProgress draws the mission bar with its marks, and
 * EventGradeFesRewardPopup lists level or mission rewards by the same method.
 */
using BRIO.Menu.GradeFes;

namespace BRIO.Menu.Event;

/// <summary>The festival's event, as the server tells it.</summary>
public sealed class EventGradeFesModel(Api.EventGradefesTop.Answer data)
{
    /// <summary>Shared with all who know this event.</summary>
    public EventInfoModel EventInfo { get; } = MasterModelManager.Instance.AddEventMaster(data.event_info) ?? throw new Api.NetworkException();

    /// <summary>0 for none.</summary>
    public int ExchangeId => data.exchange_id;

    /// <summary>The player's own.</summary>
    public ItemModel? ExchangeItem { get; } = UserModelManager.Instance.SetItemData(data.exchange_item);
    public ManualModel Manual { get; } = new(data.manual, isForceReading: true);
    public CampaignModel Campaign { get; } = new(data.campaign);
    /// <summary>
    /// A count of 0 is treated like missing data. The page hides the mission button on null and
    /// passes 0 as the maximum, which hides the bar.
    /// </summary>
    public EventMissionModel? Mission { get; } = data.mission is { mission_count: > 0 } mission ? new(mission) : null;
    public EventGradeFesProgressModel Progress { get; } = new(data.progress.level, data.progress.point, data.progress.border);

    /// <summary>The rewards, by the level that each takes.</summary>
    public EventGradeFesRewardModel[] RewardList { get; } =
        Array.ConvertAll(data.reward_list, static reward => new EventGradeFesRewardModel(reward.level, new(reward.reward)));
    public int MissionClearCount => data.mission_clear_count;

    /// <summary>The rewards, by the number of missions that each takes.</summary>
    public EventGradeFesRewardModel[] MissionClearRewardList { get; } =
        Array.ConvertAll(data.mission_clear_reward_list, static reward => new EventGradeFesRewardModel(reward.need_clear_count, new(reward.reward)));

    /// <summary>Rewards of missions since the player was here.</summary>
    public ItemModel[] GetMissionClearRewardList { get; } = ItemModel.Create(data.get_mission_clear_reward_list);
    /// <summary>
    /// The data may be missing; the model then has empty lists, and the page hides the border
    /// block.
    /// </summary>
    public EventFesInfoModel EventFesInfo { get; } = new(data.eventfes_info);

    public static async Task<EventGradeFesModel> Request(int eventId) => new(await new Api.EventGradefesTop(eventId).Send());
}

/// <summary>A level, and how much of the way to the next one is done.</summary>
public sealed record EventGradeFesProgressModel(int Level, int Current, int Border)
{
    /// <summary>
    /// What is still missing to the next level: a border of 500 and 120 points leave 380.
    /// </summary>
    public int RestPoint => Border - Current;
    /// <summary>
    /// The same 120 of 500 gives 0.24. The cast avoids whole-number division, and a border of 0
    /// gives an empty gauge instead of a division by zero.
    /// </summary>
    public float Rate => Border > 0 ? (float)Current / Border : 0;
}

/// <summary>A reward, and what it takes.</summary>
public sealed record EventGradeFesRewardModel(int Need, ItemModel Reward);

/// <summary>The festival's event on one page: its level, its borders, its missions, and the way to the festival.</summary>
public sealed class EventGradeFesTop : Screen<EventGradeFesTop.To>
{
    public sealed record To(int EventId) : Destination(SceneType.EventGradeFesTop);

    [Authored] private Image bgImage;
    [Authored] private Image logoImage;
    [Authored] private SceneObject[] preriodTitleList = [];
    [Authored] private Label eventPeriodText;
    [Authored] private SceneObject eventEndObj;

    // The level
    [Authored] private Label level;
    [Authored] private Label restPoint;
    [Authored] private Image gauge;
    [Authored] private Button rewardButton;

    // Missions
    [Authored] private EventMissionPanel missionPanel;
    [Authored] private EventGradeFesMissionClearProgress missionClearProgress;
    [Authored] private Button missionClearRewardButton;

    // Borders and requests
    [Authored] private SceneObject eventFesBorderInfoObj;
    [Authored] private Label eventFesCurrentBorderText;
    [Authored] private Label eventFesBestScoreText;
    [Authored] private Button eventFesBorderListButton;
    [Authored] private Button eventFesRequestListButton;

    // Ways on
    [Authored] private EventConsumeItem exchangeItem;
    [Authored] private Button exchangeButton;
    [Authored] private Button gradeFesButton;
    [Authored] private SceneObject gradefesLockObject;
    [Authored] private SceneObject campaignObj;
    [Authored] private EventGradeFesRewardPopup rewardPopup;
    [Authored] private ItemGetPopupController getPopupController;

    /// <summary>
    /// Null until Prepare has its answer, so only code that runs after that may read it without a
    /// check.
    /// </summary>
    private EventGradeFesModel model = null!;
    private int eventId;

    /// <summary>
    /// Looks up the event by id and not through the model, so it does not depend on the answer
    /// being there. An event without a master row gets the base music.
    /// </summary>
    protected override int MusicId => MasterModelManager.Instance.GetEventMaster(eventId)?.BgmId ?? base.MusicId;

    protected override async Task Prepare(To to)
    {
        eventId = to.EventId;
        model = await EventEnd.AtDoor(EventGradeFesModel.Request(eventId));
        UserModelManager.Instance.SetExtraManual(model.Manual);
        bgImage.Show(new ResourceCommand<Sprite>(ResourceType.EventBg, eventId));
        logoImage.Show(new ResourceCommand<Sprite>(ResourceType.EventLogo, eventId));
        ShowProgress();
        ShowWays();
        DebugButton.Add(exchangeButton.Object.GetAbove<Canvas>()!.Object, "デバッグ", () => EventDebugPopup.ShowFestival(eventId));
    }

    /// <summary>
    /// Filled once from a single answer, with no watches, so these values are as old as the page's
    /// last request.
    /// </summary>
    private void ShowProgress()
    {
        var (progress, festival) = (model.Progress, model.EventFesInfo);
        (level.Text, restPoint.Text, gauge.FillAmount) = ($"{progress.Level}", $"次のレベルまで あと {progress.RestPoint:#,0}pt", progress.Rate);
        missionPanel.Init(model.Mission);
        missionClearRewardButton.Object.Active = model.Mission is not null;
        missionClearProgress.SetData(model.MissionClearRewardList, model.MissionClearCount, model.Mission?.MissionCount ?? 0);
        // Without festival data the current border's id is 0, which counts as all cleared, and the
        // text below would read COMPLETED!!. Hiding the whole block keeps that from view.
        eventFesBorderInfoObj.Active = festival.HasEventFesBorderInfo;
        eventFesCurrentBorderText.Text = festival.GetCurrentBorderText(18);
        eventFesBestScoreText.Text = $"{festival.EventFesBorderBestScore:#,0}<size=18>Pt</size>";
        this.OnTap(rewardButton, () => PopupManager.Instance.Open(rewardPopup).InitLevels(model.RewardList, progress.Level));
        this.OnTap(missionClearRewardButton, () => PopupManager.Instance.Open(rewardPopup).InitMissions(model.MissionClearRewardList, model.MissionClearCount));
        this.OnTap(eventFesBorderListButton, () => EventFesBorderListPopup.Create(festival));
        this.OnTap(eventFesRequestListButton, () => EventFesRequestListPopup.Create(festival.EventFesRequestModelList));
    }

    private void ShowWays()
    {
        (exchangeItem.Object.Active, exchangeButton.Object.Active) = (model.ExchangeId != 0, model.ExchangeId != 0);
        // The item can be null, and its display is then left uninitialised.
        if (model.ExchangeItem is not null)
            exchangeItem.Init(model.ExchangeItem, 1);
        // Read once when the page is prepared, unlike the watched states below.
        gradefesLockObject.Active = !SceneInfo.Of(SceneType.GradeFesTop).IsOpen;
        // The title list needs two entries: the first shows while the event is held, the second
        // afterwards. The end mark and the festival button switch at the same moment.
        this.Watch(() => model.EventInfo.IsEventHeld, isHeld =>
        {
            eventPeriodText.Text = model.EventInfo.EndText;
            (preriodTitleList[0].Active, preriodTitleList[1].Active, eventEndObj.Active, gradeFesButton.Interactable) = (isHeld, !isHeld, !isHeld, isHeld);
        });
        // The exchange follows IsAccept and not IsEventHeld, so its button is independent of the
        // one for the festival.
        this.Watch(() => model.EventInfo.IsAccept, isAccept => exchangeButton.Interactable = isAccept);
        this.Watch(() => model.Campaign.CheckActive(CampaignContentsType.GradefesRecording), isActive => campaignObj.Active = isActive);
        this.OnTap(exchangeButton, () => Go.To(new Exchange.Exchange.To(LinkType.Exchange, model.ExchangeId)));
        this.OnTap(gradeFesButton, static () => Go.To(SceneType.GradeFesTop));
    }

    protected override void OnStart()
    {
        var settings = GameManager.Instance.SaveData;
        if (!settings.IsEventTutorial(eventId))
        {
            settings.SetIsEventTutorial(eventId);
            // TellRewards is handed to the manual popup so that the rewards follow it and do not
            // open over it. On later visits they come at once.
            ManualPopup.Show(model.Manual, TellRewards);
        }
        else
            TellRewards();
        EventEnd.Guard(this, () => model.EventInfo);
    }

    private void TellRewards() => getPopupController.Open(model.GetMissionClearRewardList, $"目標達成報酬です。\n{GradeFes.GradeFesTop.InPresentBox}", null);

    protected override void Destroyed()
    {
        // The model is null if the page is destroyed before its request was answered.
        model?.Manual.Release();
        base.Destroyed();
    }
}

/// <summary>How many missions are done, with marks where that brings something.</summary>
public sealed class EventGradeFesMissionClearProgress : Component
{
    [Authored] private Image gauge;
    [Authored] private SceneObject markContent;
    [Authored] private EventGradeFesMissionClearBorder mark;
    [Authored] private SceneObject descriptionText;
    [Authored] private Label nextClearCountText;
    [Authored] private SceneObject allClearText;

    public void SetData(EventGradeFesRewardModel[] rewardList, int current, int max)
    {
        // Without missions the whole bar goes away, and the return keeps the divisions by max
        // below from meeting a zero.
        Object.Active = max > 0;
        if (max <= 0)
            return;
        // Clamped, so a count above the maximum still gives just a full gauge.
        gauge.FillAmount = Math.Clamp((float)current / max, 0, 1);
        // Takes the first match, so the rewards must come in rising order of Need for this to be
        // the nearest one. Null when all are reached.
        var next = Array.Find(rewardList, reward => reward.Need > current);
        // Where marks are close together the earlier one lies on top, and over all the next one.
        foreach (var reward in rewardList.OrderBy(reward => reward == next).ThenByDescending(static reward => reward.Need))
        {
            // With needs of 5, 10 and 15 and 7 missions done, the copies are made in the order 15,
            // 5, 10. Each call adds marks and removes none; the page calls this once, from
            // Prepare.
            var made = mark.Copy(markContent);
            // Places the mark in proportion to the bar: on a width of 400 with 20 missions, a need
            // of 5 lies at 100.
            made.Place.Offset = new(markContent.Place.Width * reward.Need / max, 0);
            made.Init(reward.Reward, isGet: reward.Need <= current, isNext: reward == next);
        }
        (descriptionText.Active, allClearText.Active) = (next is not null, next is null);
        // With 12 done and the next reward at 15 this says 3.
        nextClearCountText.Text = $"{(next?.Need ?? 0) - current}";
    }
}

/// <summary>
/// One mark on the mission bar. It decides nothing itself: the bar compares the counts and passes
/// in whether the reward is reached or is the next one.
/// </summary>
public sealed class EventGradeFesMissionClearBorder : Component
{
    [Authored] private ItemIcon rewardIcon;
    [Authored] private SceneObject getIcon;
    [Authored] private SceneObject nextIcon;

    public void Init(ItemModel item, bool isGet, bool isNext)
    {
        rewardIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        (getIcon.Active, nextIcon.Active) = (isGet, isNext);
    }
}

/// <summary>The rewards of levels, or of missions. Those that can still be had come first.</summary>
public sealed class EventGradeFesRewardPopup : BasePopup
{
    private readonly ScrollAssistant<EventAchieveRewardListItem> scroll = new();
    [Authored] private Label titleText;
    [Authored] private ScrollView scrollRect;
    [Authored] private EventAchieveRewardListItem listItem;

    /// <summary>The last one comes for all levels after it, too.</summary>
    public void InitLevels(EventGradeFesRewardModel[] rewardList, int currentLevel)
    {
        // DefaultIfEmpty makes this 0 for an empty list, where Max alone would throw.
        var last = rewardList.Select(static reward => reward.Need).DefaultIfEmpty().Max();
        // A level counts as cleared once it is passed, hence the strict comparison: at level 5 the
        // rewards for 1 to 4 are cleared, and 5 is not. Min keeps the last one open for good, as
        // it repeats: with a last reward at 10, a player at level 12 has cleared only those below
        // 10.
        Fill("コンペレベル報酬", rewardList, reward => $"Lv{reward.Need}{(reward.Need == last ? "～" : "")}をクリア", reward => reward.Need < Math.Min(currentLevel, last));
    }

    /// <summary>
    /// Here reaching the number is enough, so 5 missions done clear a need of 5, unlike with
    /// levels.
    /// </summary>
    public void InitMissions(EventGradeFesRewardModel[] rewardList, int current) =>
        Fill("目標達成報酬", rewardList, static reward => $"課題を{reward.Need}個達成", reward => reward.Need <= current);

    private void Fill(
        string title, EventGradeFesRewardModel[] rewardList, Func<EventGradeFesRewardModel, string> condition, Func<EventGradeFesRewardModel, bool> isCleared)
    {
        titleText.Text = title;
        // False sorts before true, so open rewards come first. The sort is stable and keeps the
        // given order within both groups.
        EventGradeFesRewardModel[] rewards = [.. rewardList.OrderBy(isCleared)];
        scroll.Init(scrollRect, listItem);
        // The row index refers to the sorted copy, so reward, condition text and cleared state
        // must all be taken from it and not from rewardList.
        scroll.Load(rewards.Length, (row, i) => row.Init(rewards[i].Reward, condition(rewards[i]), isCleared(rewards[i])));
    }
}
