/*
 * Shows the state of an event and the ways on from it. Prepare requests the event once and fills
 * points, heroines and evenings from that one model, which is also handed on to the list of
 * evenings, the rankings and the rewards. What can change while the screen is open, such as the
 * end of the event, is watched; the rest is set once. When the screen starts, Welcome shows unread
 * manuals and then the first presents. The popups at the end build their lists from what they are
 * given when opened.
 */
using BRIO.Menu.Event;
using BRIO.Menu.Mission;

namespace BRIO.Menu.Broadcast;

/// <summary>The days of the live show: who leads, how much the player gave, and what is on tonight.</summary>
public sealed class BroadcastTop : Screen<BroadcastTop.To>
{
    public sealed record To(int EventId) : Destination(SceneType.BroadcastTop);

    [Authored] private Image bgImage;
    [Authored] private Image logoImage;

    // Points of the player
    [Authored] private Label totalPointText;
    [Authored] private SceneObject nextBonusObj;
    [Authored] private ItemIcon nextBonusItemIcon;
    [Authored] private Label nextBonusItemNameText;
    [Authored] private Label nextBonusPointText;
    [Authored] private SceneObject eventEndRewardText;
    [Authored] private Button rewardListButton;
    [Authored] private BroadcastRewardPopup rewardPopup;

    /// <summary>Until when: of playing, and then of receiving.</summary>
    [Authored] private SceneObject[] periodTitleList = [];
    [Authored] private Label eventPeriodText;

    // The heroines by their likes
    [Authored] private Image heroineImage;
    [Authored] private SceneObject crownObj;
    [Authored] private BroadcastTopHeroineInfo topHeroine;
    [Authored] private SceneObject otherHeroinesHolder;
    [Authored] private BroadcastTopHeroineInfo otherHeroine;

    // The evenings
    [Authored] private SceneObject eveningHolder;
    [Authored] private BroadcastListItem tonight;
    [Authored] private BroadcastListItem otherEvening;
    [Authored] private Button broadcastButton;
    [Authored] private SceneObject newBadge;

    // Ways on
    [Authored] private Button manualButton;
    [Authored] private Button dailyRankingButton;
    [Authored] private Button heroineRankingButton;
    [Authored] private Button eventMissionButton;
    [Authored] private Button broadcastItemButton;
    [Authored] private EventConsumeItem basicGoodItem;
    [Authored] private Button exchangeButton;
    [Authored] private Button lessonButton;

    /// <summary>The mark on the lesson button: lessons bring stamps.</summary>
    [Authored] private SceneObject lessonEventDropObj;
    [Authored] private BroadcastRankingPopup rankPopup;
    [Authored] private BroadcastItemListPopup itemListPopup;
    [Authored] private ItemGetPopupController itemGetPopup;

    private BroadcastModel model = null!;

    protected override async Task Prepare(To to)
    {
        model = await BroadcastModel.Request(to.EventId);
        bgImage.Show(new ResourceCommand<Sprite>(ResourceType.EventSelectBg, to.EventId));
        logoImage.Show(new ResourceCommand<Sprite>(ResourceType.EventLogo, to.EventId));
        ShowPoints();
        ShowHeroines();
        ShowEvenings();
        DebugButton.Add(manualButton.Object.GetAbove<Canvas>()!.Object, "デバッグ", EventDebugPopup.ShowBroadcast);
        basicGoodItem.Init(UserModelManager.Instance.GetItem(ItemType.Broadcast, 1), 1);
        this.OnTap(manualButton, () => MultiManualPopup.Show(model.AllManuals, null));
        this.OnTap(rewardListButton, () => PopupManager.Instance.Open(rewardPopup).Init(model));
        this.OnTap(eventMissionButton, static () => MissionPopup.Show(MissionType.Event));
        // The stamps are filtered at the tap and not in advance, so the popup gets those that the
        // player has at that moment.
        this.OnTap(broadcastItemButton, () => PopupManager.Instance.Open(itemListPopup).Init(Array.FindAll(model.GoodItemList, static item => !item.IsEmpty)));
        this.OnTap(exchangeButton, () => Go.To(new Exchange.Exchange.To(LinkType.Exchange, model.ExchangeId)));
        this.OnTap(lessonButton, static () => LinkModel.DoLink(LinkType.Working, "", null));
        this.OnTap(broadcastButton, GoToEvenings);
        this.OnTap(dailyRankingButton, () => ShowRanking(BroadcastRankingDisplayType.DailyRanking), EventEnd.TellAtDoor);
        this.OnTap(heroineRankingButton, () => ShowRanking(BroadcastRankingDisplayType.HeroineRanking), EventEnd.TellAtDoor);
        // Before that nobody has liked anything.
        dailyRankingButton.Interactable = heroineRankingButton.Interactable = model.IsFirstLiveStarted;
    }

    /// <summary>
    /// A new ranking model is made for each call, so nothing is kept here from an earlier look.
    /// </summary>
    private Task ShowRanking(BroadcastRankingDisplayType type) => BroadcastRankingPopup.Show(rankPopup, new BroadcastRankingModel(model, type));

    /// <summary>
    /// Hands on the model itself, so both screens work on the same event.
    /// </summary>
    private void GoToEvenings() => Go.To(new BroadcastSelect.To(model));

    private void ShowPoints()
    {
        totalPointText.Text = $"{model.TotalPoint:#,0}";
        (nextBonusObj.Active, eventEndRewardText.Active) = (model.NextReward is not null, model.NextReward is null);
        // Matches only if there is a next reward, and takes it apart into the item and the points
        // still missing. Otherwise the group is hidden and its old texts don't matter.
        if (model.NextReward is var (item, missing))
        {
            nextBonusItemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
            (nextBonusItemNameText.Text, nextBonusPointText.Text) = ($"{item.Name}　×{item.Quantity}", $"{missing:#,0}<size=17>Pt</size>");
        }
        // The event may end while the screen is open. The four buttons in the list below are then
        // locked, while rewards, rankings and evenings are not touched here.
        this.Watch(() => model.EventInfo.IsEventHeld, isHeld =>
        {
            (periodTitleList[0].Active, periodTitleList[1].Active) = (isHeld, !isHeld);
            // Read within the watch, so the text is renewed together with its title when the
            // period changes.
            eventPeriodText.Text = model.EventInfo.EndText;
            foreach (var button in (Button[])[exchangeButton, broadcastItemButton, eventMissionButton, lessonButton])
                button.Interactable = isHeld;
            lessonEventDropObj.Active = isHeld;
        });
    }

    private void ShowHeroines()
    {
        var heroines = model.TopHeroines;
        topHeroine.Object.Active = heroines.Length > 0;
        // Without heroines the top place is already hidden, and there is nothing more to fill.
        if (heroines is not [var first, ..])
            return;
        topHeroine.Init(first, 1);
        crownObj.Active = !first.IsUnderAggregation;
        // While the first is under aggregation she has no crown and her own id isn't used: the
        // picture is that of the first in HeroineIds, or of id 0 if there are none.
        var shown = first.IsUnderAggregation ? model.HeroineIds.FirstOrDefault() : first.HeroineId;
        heroineImage.Show(new ResourceCommand<Sprite>(ResourceType.BroadcastTopHeroineIcon, shown));
        // The list is taken as already sorted by likes. Index 0 is shown above, so index 1 gets
        // rank 2, and equal points still get different ranks.
        for (var i = 1; i < heroines.Length; i++)
            otherHeroine.Copy(otherHeroinesHolder).Init(heroines[i], i + 1);
    }

    /// <summary>The next one first and large, then as they are listed.</summary>
    private void ShowEvenings()
    {
        // True comes first where the order is descending: the live evening, then today's, then
        // those not past, then the past ones. If today is day 3, with 1 and 2 past and none live,
        // the order is 3, 4, 1, 2. Equal ones keep the order of the list.
        BroadcastSelectModel[] evenings =
        [
            .. from evening in model.BroadcastSelectList
               orderby evening.IsWithinLiveTime descending, evening.DayCount == model.NowDayCount descending, evening.IsPast
               select evening,
        ];
        // Only the first gets the large layout. A tap on any row ignores which evening it was and
        // opens the list, since an evening is entered only from there.
        for (var i = 0; i < evenings.Length; i++)
            (i == 0 ? tonight : otherEvening).Copy(eveningHolder).Init(model.EventId, evenings[i], _ => GoToEvenings());
        this.Watch(() => model.IsNew, isNew => newBadge.Active = isNew);
    }

    protected override void OnStart()
    {
        EventEnd.Guard(this, () => model.EventInfo);
        this.Perform(Welcome, isWithPlayer: true);
    }

    private async Task Welcome()
    {
        // Manuals are shown only while the event is held, but the presents below don't depend on
        // that.
        if (model.EventInfo.IsEventHeld && model.UnreadManuals is { Length: > 0 } unread)
        {
            await ScreenStep.Await(this, done => MultiManualPopup.Show(unread, done));
            // Comes after the popup has called done, so manuals are not reported as read while
            // they are still open.
            await model.RequestManualCompleted();
        }
        // Opened last so that it doesn't lie over the manuals. Nothing waits for it to close.
        itemGetPopup.Open(model.FirstPresents, "初回いいねアイテムを入手しました。", null);
    }

    protected override void Destroyed()
    {
        // The model is null if the screen goes away before the request in Prepare has been
        // answered.
        model?.Manual.Release();
        base.Destroyed();
    }
}

/// <summary>A heroine with her place among the liked ones.</summary>
public sealed class BroadcastTopHeroineInfo : Component
{
    [Authored] private Label rankText;
    [Authored] private Label heroineNameText;
    [Authored] private Image heroineNameBGImage;

    /// <summary>Only the first shows what she has.</summary>
    [Authored] private Label? totalPointText;
    [Authored] private SceneObject underAggregationObj;

    public void Init(BroadcastTopHeroineModel model, int rank)
    {
        // Null while the result is under aggregation, and name, colour and points all go by it, so
        // none of them gives her away. Only the rank is still shown. A heroine who isn't found is
        // treated in the same way.
        var heroine = model.IsUnderAggregation ? null : MasterModelManager.Instance.GetHeroine(model.HeroineId);
        (rankText.Text, heroineNameText.Text) = ($"{rank}<size=15>位</size>", heroine?.FullName ?? "");
        if (heroine is not null)
            heroineNameBGImage.Color = heroine.ImageColor;
        if (totalPointText.Exists())
            totalPointText.Text = heroine is null ? "" : $"{model.TotalPoint.ToShortString()} pt";
        underAggregationObj.Active = model.IsUnderAggregation;
    }
}

/// <summary>The rewards for likes.</summary>
public sealed class BroadcastRewardPopup : BasePopup
{
    private readonly ScrollAssistant<EventAchieveRewardListItem> scroll = new();
    [Authored] private ScrollView achieveScrollRect;
    [Authored] private EventAchieveRewardListItem achieveItem;
    [Authored] private Label totalPointText;

    public void Init(BroadcastModel model)
    {
        var (all, again) = (model.AchieveRewardList, model.LoopAchieveReward);
        // What can still be reached comes first, then the reward that repeats, then what is done.
        // With rewards at 100, 200 and 300 and the first completed, the rows are 200, 300, the
        // repeating one, 100.
        EventAchieveRewardModel[] rewards =
        [
            .. all.Where(static reward => !reward.IsCompleted), .. again is null ? Array.Empty<EventAchieveRewardModel>() : [again],
            .. all.Where(static reward => reward.IsCompleted),
        ];
        // Takes the last reward as the highest, so the list must come in rising order. With the
        // last at 50000 and a repeat of 10000, the text says every 10,000 from 50,000 on.
        var rule = $"累計Pt{all.LastOrDefault()?.AchievePoint ?? 0:#,0}以降{again?.AchievePoint:#,0}ごとに獲得";
        scroll.Init(achieveScrollRect, achieveItem);
        // The rule is given only to the row of the repeating reward; the others get null.
        scroll.Load(rewards.Length, (row, i) => row.Init(rewards[i], rewards[i] == again ? rule : null));
        totalPointText.Text = $"{model.TotalPoint:#,0}";
    }
}

/// <summary>The stamps that the player has.</summary>
public sealed class BroadcastItemListPopup : BasePopup
{
    private readonly ScrollAssistant<EventConsumeItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private EventConsumeItem listItem;
    [Authored] private SceneObject nothingView;

    public void Init(ItemModel[] items)
    {
        // An empty array is an ordinary case: the view for nothing appears and the list is loaded
        // with 0 rows.
        nothingView.Active = items.Length == 0;
        scroll.Init(scrollRect, listItem);
        scroll.Load(items.Length, (row, i) => row.Init(items[i], 1));
    }
}
