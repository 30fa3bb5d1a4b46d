/*
 * Shows how managers rank by likes, for one evening or for one heroine, and lets the player leaf
 * between them. The model's SubParameter is the shared state: arrows and heroine buttons change
 * it, and the next request sends it with the ranking type. Show awaits the first top list before
 * it opens the popup, so a request that throws opens nothing. An evening yet to come is not
 * requested; its schedule takes the place of the list.
 */
using BRIO.Sound;

namespace BRIO.Menu.Broadcast;

/// <summary>
/// The number of the member goes to the server with each request, 1 for DailyRanking and 2 for
/// HeroineRanking, so the order here must stay.
/// </summary>
public enum BroadcastRankingDisplayType { None, DailyRanking, HeroineRanking }

/// <summary>The ranking of managers by likes: on an evening, or for a heroine.</summary>
public sealed class BroadcastRankingModel(BroadcastModel held, BroadcastRankingDisplayType type)
    : RankingModel(new ResourceCommand<Sprite>(ResourceType.EventLogo, held.EventId))
{
    public override RankingType Type => RankingType.Broadcast;
    public BroadcastModel Event => held;
    public bool IsDailyRanking => type == BroadcastRankingDisplayType.DailyRanking;

    /// <summary>The evening, from 1, or the heroine.</summary>
    public int SubParameter { get; set; } = type != BroadcastRankingDisplayType.DailyRanking ? held.HeroineIds[0]
        : held.IsLastLiveEnded ? held.LastDayCount : held.NowDayCount;

    /// <summary>The evening that is shown has not been on air, so nobody has liked it.</summary>
    public bool IsFutureInDailyRanking => IsDailyRanking && held.NowDayCount < SubParameter && !held.IsLastLiveEnded;

    /// <summary>
    /// Stops at both ends: on evening 1, a step of -1 stays at 1. Math.Clamp throws when its
    /// maximum is below its minimum, so the event needs at least one evening.
    /// </summary>
    public void ShiftDailyRankingSubParameter(int days) => SubParameter = Math.Clamp(SubParameter + days, 1, held.LastDayCount);

    public override Task RequestRanking(RankingRequestType part) => RequestAnew(part);

    /// <summary>
    /// SubParameter is read when the request is built, so it has to be set before the ranking is
    /// asked for.
    /// </summary>
    protected override async Task<Api.Common.RankingData> OnRequestRanking(RankingRequestType part) =>
        (await new Api.BroadcastRanking(held.EventId, (int)part, (int)type, SubParameter).Send()).ranking;
}

/// <summary>Leafs through the evenings, or through the heroines.</summary>
public sealed class BroadcastRankingPopup : RankingPopup
{
    [Authored] private Label titleText;
    [Authored] private SceneObject listObj;
    [Authored] private SceneObject tabObj;
    [Authored] private SceneObject ownObj;

    [Authored] private SceneObject dailyObj;
    [Authored] private Label dayText;
    [Authored] private SceneObject todayObj;
    [Authored] private Button leftButton;
    [Authored] private Button rightButton;

    /// <summary>In place of a list: what is on that evening.</summary>
    [Authored] private SceneObject scheduleObj;
    [Authored] private BroadcastListItem schedule;

    [Authored] private SceneObject heroineObj;
    [Authored] private BroadcastHeroineRankingHeroineButton heroineButton;
    [Authored] private SpriteList heroineIconSpriteList;
    private BroadcastRankingModel model = null!;

    public static async Task Show(BroadcastRankingPopup template, BroadcastRankingModel model)
    {
        await model.RequestRanking(RankingRequestType.Top);
        PopupManager.Instance.Open(template).Init(model);
    }

    private void Init(BroadcastRankingModel model)
    {
        this.model = model;
        (titleText.Text, ListItemPointTitle) = model.IsDailyRanking ? ("いいねPtデイリーランキング", "獲得いいねPt") : ("声優別貢献ランキング", "獲得貢献Pt");
        (dailyObj.Active, heroineObj.Active, scheduleObj.Active) = (model.IsDailyRanking, !model.IsDailyRanking, false);
        Init(model, null, null, Event.EventEnd.TellAtDoor);
        if (model.IsDailyRanking)
        {
            this.OnTap(leftButton, () => Leaf(-1));
            this.OnTap(rightButton, () => Leaf(1));
            // No refresh is needed here, as Show has already fetched the list of the starting
            // evening.
            ShowDay();
            return;
        }
        foreach (var heroine in model.Event.HeroineIds)
            heroineButton.Copy(heroineObj).Init(heroineIconSpriteList.Get(heroine), () => model.SubParameter == heroine, () =>
            {
                // Must come before the refresh, which would otherwise ask for the heroine chosen
                // earlier.
                model.SubParameter = heroine;
                RefreshList(null);
            });
    }

    private void Leaf(int days)
    {
        model.ShiftDailyRankingSubParameter(days);
        ShowDay();
        // Nobody can have liked an evening to come, so only its schedule is shown and no request
        // is sent.
        if (!model.IsFutureInDailyRanking)
            RefreshList(null);
    }

    private void ShowDay()
    {
        // With evening 3 the latest of 5, day 4 shows both arrows, no mark for today, and the
        // schedule instead of the list.
        var day = model.SubParameter;
        dayText.Text = $"{day}<size=20>日目</size>";
        (leftButton.Object.Active, rightButton.Object.Active, todayObj.Active) = (day > 1, day < model.Event.LastDayCount, day == model.Event.NowDayCount);
        scheduleObj.Active = model.IsFutureInDailyRanking;
        foreach (var part in (SceneObject[])[listObj, tabObj, ownObj])
            part.Active = !model.IsFutureInDailyRanking;
        // Days count from 1 and the array from 0, so day 4 takes index 3; this relies on the list
        // being in order of days.
        if (model.IsFutureInDailyRanking)
            schedule.Init(model.Event.EventId, model.Event.BroadcastSelectList[day - 1], static _ => { });
    }
}

/// <summary>A heroine to look up.</summary>
public sealed class BroadcastHeroineRankingHeroineButton : Component
{
    [Authored] private Image heroineIcon;
    [Authored] private SceneObject selectedObj;
    [Authored] private Button button;

    public void Init(Sprite? icon, Func<bool> isSelected, Action onClicked)
    {
        heroineIcon.Sprite = icon;
        // Watched instead of set on a tap, so that choosing one heroine also clears the mark on
        // the button chosen before.
        this.Watch(isSelected, isOn => selectedObj.Active = isOn);
        this.OnTap(button, () =>
        {
            CriSoundManager.CommonSeManager?.Play(CommonSeType.Select);
            onClicked();
        });
    }
}
