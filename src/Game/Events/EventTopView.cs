/*
 * Draws the first screen of an event from EventModel and hands its taps out as observables, which
 * EventTopPresenter subscribes to. SetView fills the points, stories, items and ways on in turn,
 * and expects EventInfo to be loaded. Some values are written once for each SetView, such as the
 * points missing to the next reward; others are registered with Watch, such as the total, the
 * place and whether the event is still held, and follow the model. When the event is over,
 * ShowWays takes back part of what the earlier steps put up.
 */
namespace BRIO.Menu.Event;

/// <summary>The first screen of an event: what it offers, and how far the player is. Its kind decides what is there at all.</summary>
public sealed class EventTopView : Component
{
    [Authored] private Image bgImage;
    [Authored] private Image logoImage;

    // Points
    [Authored] private SceneObject totalPointObj;
    [Authored] private Label totalPointText;
    [Authored] private SceneObject rankingPointObj;
    [Authored] private Label rankingPointText;
    [Authored] private Label rankingText;
    [Authored] private Button rankingButton;

    // The next reward
    [Authored] private SceneObject nextBonusObj;
    [Authored] private SceneObject nextBonusNextObj;
    [Authored] private SceneObject nextBonusCompleteObj;
    [Authored] private ItemIcon nextBonusItemIcon;
    [Authored] private Label nextBonusItemNameText;
    [Authored] private Label nextBonusItemQuantityText;
    [Authored] private Label nextBonusPointText;
    [Authored] private Button rewardListButton;

    // Stories
    [Authored] private SceneObject storyObj;
    [Authored] private SceneObject storyNextObj;
    [Authored] private SceneObject nextStoryObj;
    [Authored] private Label nextStoryPointText;
    [Authored] private Label nextStoryProgressText;
    [Authored] private SceneObject storyCompleteObj;
    [Authored] private Button eventStoryButton;
    [Authored] private SceneObject eventStoryUnreadObj;

    // The player's tickets and coins
    [Authored] private EventConsumeItem ticketItem;
    [Authored] private EventConsumeItem scoutCoinItem;
    [Authored] private EventConsumeItem exchangeItem;

    // How long it lasts
    [Authored] private Label eventPeriodText;
    [Authored] private SceneObject[] preriodTitleList = [];
    [Authored] private SceneObject eventEndObj;

    // Ways on
    [Authored] private EventMissionPanel missionPanel;
    [Authored] private Button eventMissionButton;
    [Authored] private Button eventBanner;
    [Authored] private Image eventBannerImage;
    [Authored] private Button scoutBoxButton;
    [Authored] private Button exchangeButton;
    [Authored] private Button recordingButton;
    [Authored] private SceneObject recordingLockObj;
    [Authored] private SceneObject addRecordingObj;
    [Authored] private SceneObject recordingCampaignObj;
    [Authored] private Button lessonButton;
    [Authored] private SceneObject lessonCampaignObj;
    [Authored] private SceneObject lessonEventDropObj;

    private static EventModel Model => EventModel.Instance;

    public Observable<Unit> OnRankingAsObservable => Taps(rankingButton);
    public Observable<Unit> OnRewardListAsObservable => Taps(rewardListButton);
    public Observable<Unit> OnEventStoryAsObservable => Taps(eventStoryButton);
    public Observable<Unit> OnScoutAsObservable => Taps(scoutBoxButton);
    public Observable<Unit> OnExchangeAsObservable => Taps(exchangeButton);
    public Observable<Unit> OnRecordingAsObservable => Taps(recordingButton);
    public Observable<Unit> OnLessonAsObservable => Taps(lessonButton);
    public Observable<Unit> OnBannerClickAsObservable => Taps(eventBanner);

    private static Observable<Unit> Taps(Button button) => button.OnClickAsObservableWithTime(0.5f);

    /// <summary>Gets the pictures that belong to the event.</summary>
    public void Load(Action completedEvent)
    {
        // Both commands are made in SetTop, so the event has to be loaded before this runs.
        bgImage.Show(Model.BgResourceCmd!);
        logoImage.Show(Model.LogoCmd!);
        completedEvent();
    }

    public void SetView()
    {
        // ShowWays has to stay last. For an event that is over it leads to ShowNothingToReach,
        // which reads and overrides what ShowPoints set; the other way round the next reward would
        // come back.
        ShowPoints();
        ShowStories();
        ShowItems();
        ShowWays();
    }

    private void ShowPoints()
    {
        totalPointObj.Active = !Model.IsRankingEvent;
        rankingPointObj.Active = Model.IsRankingEvent;
        // Both labels get the total, so it does not matter here which of the two objects is
        // active.
        this.Watch(static () => Model.TotalPoint, point => totalPointText.Text = rankingPointText.Text = $"{point:#,0}");
        this.Watch(static () => Model.Rank, rank => rankingText.Text = rank == 0 ? "--" : $"{rank}");
        nextBonusObj.Active = Model.IsAchieveReward;
        // Null when every reward is earned, and also when there are none; in that second case
        // nextBonusObj has just been switched off.
        var next = Model.NextAchieveReward;
        (nextBonusNextObj.Active, nextBonusCompleteObj.Active) = (next is not null, next is null);
        if (next is null)
            return;
        nextBonusItemIcon.Init(next.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        nextBonusItemNameText.Text = next.Item.Name;
        nextBonusItemQuantityText.Text = $"×{next.Item.Quantity:#,0}";
        // With 3,200 points and the next reward at 5,000 this shows 1,800.
        nextBonusPointText.Text = $"{next.AchievePoint - Model.TotalPoint:#,0}";
    }

    private void ShowStories()
    {
        storyObj.Active = Model.HasStory;
        eventStoryUnreadObj.Active = Model.IsUnreadStory;
        // The first story that is both locked and above the player's total, so the difference
        // below is at least 1. With stories at 1,000, 2,000 and 3,000 points, the first two open
        // and a total of 2,500, the progress reads 2/3 and 500 points are missing.
        var next = Model.GetNextAchieveStory;
        (storyNextObj.Active, storyCompleteObj.Active) = (next is not null, next is null);
        if (next is null)
            return;
        nextStoryProgressText.Text = $"{Model.StoryProgress}<size=22>/{Model.StoryList.Length}</size>";
        nextStoryPointText.Text = $"{next.AchievePoint - Model.TotalPoint:#,0}";
    }

    private void ShowItems()
    {
        Show(ticketItem, Model.Ticket is not null && !Model.IsScenariolessEvent, Model.Ticket);
        Show(scoutCoinItem, Model.HasExtraBox, Model.ScoutCoin);
        Show(exchangeItem, Model.HasExchange, Model.Exchange);

        static void Show(EventConsumeItem widget, bool isShown, ItemModel? item)
        {
            widget.Object.Active = isShown;
            // Each condition passed in already includes that the item is not null, so the ! holds.
            if (isShown)
                widget.Init(item!, 1);
        }
    }

    private void ShowWays()
    {
        // The watchers below keep this instance, even if EventModel later gets another EventInfo.
        var info = Model.EventInfo!;
        scoutBoxButton.Object.Active = Model.HasExtraBox;
        exchangeButton.Object.Active = Model.HasExchange;
        recordingButton.Object.Active = !Model.IsScenariolessEvent;
        eventBanner.Object.Active = Model.ScoutBanner is not null;
        if (Model.ScoutBanner is not null)
            eventBannerImage.Show(Model.ScoutButtonCmd!);
        this.Watch(static () => Model.Mission, missionPanel.Init);
        // The list preriodTitleList needs two entries: the first shows while the event is held,
        // the second when it is not.
        this.Watch(() => info.IsEventHeld, isHeld =>
        {
            eventPeriodText.Text = info.EndText;
            (preriodTitleList[0].Active, preriodTitleList[1].Active, eventEndObj.Active) = (isHeld, !isHeld, !isHeld);
            lessonButton.Interactable = isHeld;
            eventMissionButton.Object.Active = isHeld;
            lessonEventDropObj.Active = isHeld && Model.IsScenariolessEvent;
            if (!isHeld)
                ShowNothingToReach();
        });
        this.Watch(() => (info.IsEventHeld, Model.IsUnlockRecording), now =>
        {
            // While the event is held, the recording is either open to taps or shows its lock.
            // Otherwise it does neither: the button takes no taps and has no lock. A scenarioless
            // event hides the button, so its lock stays off too.
            recordingButton.Interactable = now.IsEventHeld && now.IsUnlockRecording;
            recordingLockObj.Active = now.IsEventHeld && !now.IsUnlockRecording && !Model.IsScenariolessEvent;
        });
        // Scout and exchange follow IsAccept and not IsEventHeld, so they can close at another
        // time than lessons and recordings.
        this.Watch(() => info.IsAccept, isAccept => scoutBoxButton.Interactable = exchangeButton.Interactable = isAccept);
        this.Watch(static () => Model.IsAddRecording, isAdded => addRecordingObj.Active = isAdded);
        // A scenarioless event sends the player to the usual lessons, so the campaign for those
        // counts.
        this.Watch(() => HasCampaign(Model.IsNormalLesson ? CampaignContentsType.NormalLesson : CampaignContentsType.EventLesson),
            isActive => lessonCampaignObj.Active = isActive);
        this.Watch(() => HasCampaign(CampaignContentsType.EventRecording), isActive => recordingCampaignObj.Active = isActive);

        bool HasCampaign(CampaignContentsType type) => info.IsEventHeld && Model.Campaign.CheckActive(type);
    }

    /// <summary>After the event's last day no points can be earned: the next story and the next reward go.</summary>
    private void ShowNothingToReach()
    {
        nextStoryObj.Active = false;
        // If no next reward is on show, the completed text stays as it is.
        if (!nextBonusNextObj.Active)
            return;
        (nextBonusNextObj.Active, nextBonusCompleteObj.Active) = (false, true);
        nextBonusCompleteObj.Get<Label>()!.Text = "ポイントのごほうびは、しめきりました。";
    }
}
