using BRIO.Menu.Lesson;
using BRIO.Menu.Story;

namespace BRIO.Menu.Event;

/// <summary>The event that the player is looking at: what it offers, and how far they are in it.</summary>
public sealed partial class EventModel : SingletonClass<EventModel>
{
    public int EventId { get; private set; }

    /// <summary>Shared with all who know this event.</summary>
    public EventInfoModel? EventInfo { get; private set; }

    /// <summary>The work that is rehearsed and recorded in it.</summary>
    public int ProductId { get; private set; }

    /// <summary>The music of the event's screens.</summary>
    public int BgmId => MasterModelManager.Instance.GetEventMaster(EventId)?.BgmId ?? 0;
    public int TotalPoint { get; private set; }

    /// <summary>The player's place; 0 for none yet.</summary>
    public int Rank { get; private set; }

    // The player's own items
    public ItemModel? Ticket { get; private set; }
    public ItemModel? ScoutCoin { get; private set; }
    public ItemModel? Exchange { get; private set; }

    public EventAchieveRewardModel[] AchieveRewardList { get; private set; } = [];
    public EventRankRewardModel[] RankRewardList { get; private set; } = [];
    public int StoryChapterId { get; private set; }
    public EventAchieveStoryModel[] StoryList { get; private set; } = [];
    public EventMissionModel? Mission { get; private set; }
    public ManualModel? Manual { get; private set; }
    public BannerModel? ScoutBanner { get; private set; }
    public int ExchangeId { get; private set; }
    public CampaignModel Campaign { get; private set; } = new();
    public bool IsUnlockRecording { get; private set; }

    /// <summary>The event has one more recording, for a while.</summary>
    public bool IsAddRecording { get; private set; }

    /// <summary>Stories that the points of recordings opened, until the player has heard of them.</summary>
    public StoryEventScenarioModel[] UnlockStoryList { get; private set; } = [];

    // Pictures. Whoever shows one loads and releases it.
    public ResourceCommand<Sprite>? BgResourceCmd { get; private set; }
    public ResourceCommand<Sprite>? LogoCmd { get; private set; }
    public ResourceCommand<Texture>? SelectBgCmd { get; private set; }
    public ResourceCommand<Sprite>? ScoutButtonCmd { get; private set; }

    /// <summary>The state of the event is out of date: the event's first screen asks again when it opens.</summary>
    public bool IsRequestTop { get; set; }

    public bool IsMarathonEvent => EventInfo?.Type == EventType.Marathon;
    public bool IsRankingEvent => EventInfo?.Type == EventType.Ranking;

    /// <summary>Such an event has no lessons of its own: its items drop in the usual ones.</summary>
    public bool IsScenariolessEvent => EventInfo?.Type == EventType.Scenarioless;
    public bool IsNormalLesson => IsScenariolessEvent;
    public bool HasExchange => (IsRankingEvent || IsScenariolessEvent) && Exchange is { IsValid: true };
    public bool HasExtraBox => (IsMarathonEvent || IsScenariolessEvent) && ScoutCoin is { IsValid: true };

    public bool IsAchieveReward => AchieveRewardList.Length > 0;
    public bool HasStory => StoryList.Length > 0;

    /// <summary>None when all have been earned.</summary>
    public EventAchieveRewardModel? NextAchieveReward => Array.Find(AchieveRewardList, static reward => !reward.IsCompleted);

    public EventAchieveStoryModel? GetNextAchieveStory => Array.Find(StoryList, story => !story.Story.IsUnlock && story.AchievePoint > TotalPoint);
    public int StoryProgress => StoryList.Count(story => story.Story.IsUnlock && story.AchievePoint <= TotalPoint);
    public bool IsUnreadStory => Array.Exists(StoryList, static story => story.Story.IsNew);

    public void SetEventId(int eventId)
    {
        if (eventId != EventId)
            SetUnlockStory(null);
        EventId = eventId;
    }

    public void SetEventPoint(int point) => TotalPoint = point;
    public void SetRank(int rank) => Rank = rank;
    public void UpdateUnlockRecording() => IsUnlockRecording = true;

    /// <param name="list">Joins what the player has not heard of yet; null when they have heard of all.</param>
    public void SetUnlockStory(Api.CommonEvent.PointResultData.UnlockStoryData[]? list)
    {
        UnlockStoryList = list is null ? [] : [.. UnlockStoryList, .. list.Select(Open)];

        static StoryEventScenarioModel Open(Api.CommonEvent.PointResultData.UnlockStoryData story) =>
            new(story.id, new Api.CommonStory.StoryData { id = story.story_id, is_unlock = true, is_unread = true });
    }

    /// <summary>The events that run, in the server's order.</summary>
    public static async Task<EventInfoModel[]> RequestEventList()
    {
        var list = (await new Api.EventEventList().Send()).event_list;
        MasterModelManager.Instance.SetEventMaster(list);
        return Array.ConvertAll(list, static data => new EventInfoModel(data));
    }

    /// <summary>How far the player is in a campaign that rewards spending stamina.</summary>
    public static async Task<StaminaCampaignModel> RequestCampaignTop(int eventId) => new(await new Api.EventCampaignTop(eventId).Send());

    public async Task RequestTop(int eventId)
    {
        var data = await new Api.EventTop(eventId).Send();
        // No screen can do without the event itself.
        SetTop(MasterModelManager.Instance.AddEventMaster(data.event_info) ?? throw new Api.NetworkException(), data);
    }

    private void SetTop(EventInfoModel info, Api.EventTop.Answer data)
    {
        var (user, eventId) = (UserModelManager.Instance, info.Id);
        SetEventId(eventId);
        EventInfo = info;
        NoticeModel.Instance.Remove(NoticeId.NewEvent);
        (ProductId, TotalPoint, Rank, ExchangeId) = (data.product_id, data.total_point, data.rank, data.exchange_id);
        (Ticket, ScoutCoin, Exchange) = (Own(data.ticket), Own(data.scout_coin), Own(data.exchange));
        AchieveRewardList = Array.ConvertAll(data.achieve_reward_list, static reward => new EventAchieveRewardModel(reward));
        RankRewardList = IsRankingEvent ? Array.ConvertAll(data.rank_reward_list, static reward => new EventRankRewardModel(reward)) : [];
        StoryList = Array.ConvertAll(data.story_info_list, static story => new EventAchieveStoryModel(story));
        if (StoryList is [var first, ..])
            StoryChapterId = first.StoryId;
        Mission = data.mission is { mission_count: > 0 } mission ? new EventMissionModel(mission) : null;
        user.SetExtraManual(Manual = new ManualModel(data.manual, isForceReading: true));
        ScoutBanner = data.scout_banner is { image_id.Length: > 0 } banner ? new BannerModel(banner) : null;
        (IsUnlockRecording, IsAddRecording) = (data.is_unlock_recording, data.is_add_recording);
        LessonModel.Instance.Lesson.EventId = eventId;
        Campaign = new CampaignModel(data.campaign);
        (BgResourceCmd, LogoCmd) = (new(ResourceType.EventBg, eventId), new(ResourceType.EventLogo, eventId));
        (SelectBgCmd, ScoutButtonCmd) = (new(ResourceType.EventSelectBg, eventId), new(ResourceType.EventScoutButton, eventId));
    }

    /// <summary>The player's own record of it, if there is such a thing.</summary>
    private static ItemModel? Own(Api.Common.ItemData? item) => item is { type: > 0 } ? UserModelManager.Instance.SetItemData(item) : null;

    // Changes by developers

    public async Task RequestDebugEventPoint(int point) => TotalPoint = (await new Api.DebugEventPoint(EventId, point).Send()).total_point;
    public async Task RequestDebugEventTicket(int ticket) => Ticket = Own((await new Api.DebugEventTicket(EventId, ticket).Send()).ticket);
    public async Task RequestDebugEventCoin(int coin) => ScoutCoin = Own((await new Api.DebugEventCoin(EventId, coin).Send()).scout_coin);
    public async Task RequestDebugEventExchange(int exchange) => Exchange = Own((await new Api.DebugEventExchange(EventId, exchange).Send()).exchange);
    public Task RequestDebugEventLessonOpen() => new Api.DebugEventLessonOpen(EventId).Send();
    public Task RequestDebugEventRecordingOpen() => new Api.DebugEventRecordingOpen(EventId).Send();
}
