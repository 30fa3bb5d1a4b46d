using BRIO.Menu.Event;

namespace BRIO.Menu.Broadcast;

/// <summary>An event with live shows, as the player finds it.</summary>
public sealed class BroadcastModel
{
    private readonly Api.Broadcast.Answer data;

    private BroadcastModel(int eventId, Api.Broadcast.Answer data)
    {
        (EventId, this.data, EventInfo) = (eventId, data, new EventInfoModel(data.event_info));
        var user = UserModelManager.Instance;
        user.SetItemData(data.good_item_list);
        user.SetItemData(data.broadcast_ticket_item);
        user.SetPresentCount(data.present_count);
        NoticeModel.Instance.Remove(NoticeId.NewEvent);
        GoodItemList = Array.ConvertAll(data.good_item_list, static item => UserModelManager.Instance.GetItem((ItemType)item.type, item.id));
        BroadcastSelectList = [.. data.broadcast_list.OrderBy(static show => show.day_count).Select(static show => new BroadcastSelectModel(show))];
        Manual = new ManualModel(data.manual, isForceReading: false);
        TacticsManuals = Array.ConvertAll(data.tactics_manual_list, static manual => new BroadcastTacticsManualModel(manual));
    }

    public int EventId { get; }
    public EventInfoModel EventInfo { get; }

    /// <summary>The combos and reactions of a play, among others.</summary>
    public Api.Broadcast.Answer Rules => data;

    /// <summary>The heroines by the likes of all players, the best first.</summary>
    public BroadcastTopHeroineModel[] TopHeroines =>
        Array.ConvertAll(data.top_heroine_list, static heroine => new BroadcastTopHeroineModel(heroine.heroine_id, heroine.total_point));

    public int[] HeroineIds => data.heroine_id_list;

    /// <summary>The player's likes in this event.</summary>
    public int TotalPoint => data.total_point;

    /// <summary>The stamps that the player has; the first is the usual one.</summary>
    public ItemModel[] GoodItemList { get; }

    /// <summary>Lets the player in when a show is over.</summary>
    public ItemModel TicketItem => UserModelManager.Instance.GetItem(ItemTypeId.BroadcastTicket);

    public int ExchangeId => data.exchange_id;

    /// <summary>An evening waits that the player has not heard.</summary>
    public bool IsNew => data.is_new || Array.Exists(BroadcastSelectList, static evening => evening.IsNew);

    // Shows

    public BroadcastSelectModel[] BroadcastSelectList { get; private set; }

    /// <summary>The evening that was on air last, from 1; 0 before the first.</summary>
    public int NowDayCount => data.now_day_count;
    public int LastDayCount => BroadcastSelectList.Length;
    public bool IsFirstLiveStarted => BroadcastSelectList is [var first, ..] && first.StartAt <= TimeManager.Instance.GetCurrentTime();
    public bool IsLastLiveEnded => BroadcastSelectList is [.., var last] && last.EndAt < TimeManager.Instance.GetCurrentTime();

    /// <summary>The number of heroines who are on air now. When all is over, as many as there can be.</summary>
    public int NowHeroineCount
    {
        get
        {
            const int most = 4;
            if (NowDayCount > 0)
                return BroadcastSelectList.ElementAtOrDefault(NowDayCount - 1)?.HeroineIdList.Length ?? 0;
            return EventInfo.IsEventHeld ? 0 : most;
        }
    }

    // Rewards

    public EventAchieveRewardModel[] AchieveRewardList => Array.ConvertAll(data.achieve_reward_list,
        static reward => new EventAchieveRewardModel(new() { achieve_point = reward.achieve_point, is_completed = reward.is_completed, item = reward.item }));

    /// <summary>The reward that comes again and again after the last of the others, for so many likes each time. None where there is none.</summary>
    public EventAchieveRewardModel? LoopAchieveReward => data.achieve_loop_reward is { item.type: > 0 } loop
        ? new(new() { achieve_point = loop.loop_achieve_point, item = loop.item })
        : null;

    /// <summary>The next reward, and the likes that are missing for it.</summary>
    public (ItemModel Item, int Missing)? NextReward =>
        AchieveRewardList.FirstOrDefault(static reward => !reward.IsCompleted) is { } next ? (next.Item, next.AchievePoint - TotalPoint)
        : LoopAchieveReward is { } loop ? (loop.Item, data.achieve_loop_reward.to_next_point) : null;

    /// <summary>Stamps and tickets for the player's first visit.</summary>
    public ItemModel[] FirstPresents =>
    [
        .. from present in new[] { data.good_item_present, data.ticket_present }
           where present is { type: > 0, quantity: > 0 }
           select new ItemModel(present),
    ];

    // Guides

    public ManualModel Manual { get; }

    /// <summary>The advice on likes, for each number of heroines on air.</summary>
    public BroadcastTacticsManualModel[] TacticsManuals { get; }
    public IEnumerable<ManualModel> AllManuals => TacticsManuals.OrderBy(static manual => manual.HeroineCount).Prepend(Manual);

    /// <summary>Manuals that the player should know now and has not read.</summary>
    public ManualModel[] UnreadManuals =>
    [
        .. new[] { Manual }.Where(static manual => !manual.IsReading),
        .. TacticsManuals.Where(manual => manual.CanReadNotYet && !manual.IsReading && manual.HeroineCount == NowHeroineCount).Take(1),
    ];

    // Requests

    public static async Task<BroadcastModel> Request(int eventId) => new(eventId, await new Api.Broadcast(eventId).Send());

    public async Task RequestSelectList()
    {
        var answer = await new Api.BroadcastSelectList(EventId).Send();
        BroadcastSelectList = Array.ConvertAll(answer.broadcast_list, static show => new BroadcastSelectModel(show));
    }

    public async Task RequestManualCompleted()
    {
        var read = UnreadManuals;
        await new Api.BroadcastManualCompleted(EventId, Array.ConvertAll(read, static manual => (int)manual.Id)).Send();
        foreach (var manual in read)
            manual.SetAsRead();
    }
}

/// <summary>The state of an evening's show for the player.</summary>
public enum BroadcastStatus { FirstTimeInLiveTime = 1, MoreThanSecondInLiveTime, LiveTimeExpired, NotYetOpen, PastNotWatched, PastWatched }

/// <summary>The show of one evening.</summary>
public sealed class BroadcastSelectModel(Api.CommonBroadcast.BroadcastData data)
{
    private readonly bool wasOver = TimeManager.Instance.GetCurrentTime() > data.end_at;
    private readonly bool wasToCome = (BroadcastStatus)data.broadcast_status == BroadcastStatus.NotYetOpen;

    public int DayCount => data.day_count;
    public int PartCount => data.part_count;
    public int[] HeroineIdList => data.heroine_id_list;

    /// <summary>The status changes when the evening begins, also for a player who waits before the closed door.</summary>
    public BroadcastStatus BroadcastStatus => HasJustBegun ? BroadcastStatus.FirstTimeInLiveTime : (BroadcastStatus)data.broadcast_status;
    public bool IsNew => data.is_new || HasJustBegun;
    private bool HasJustBegun => wasToCome && StartAt <= TimeManager.Instance.GetCurrentTime();

    /// <summary>In seconds.</summary>
    public int Duration => data.duration;

    /// <summary>The likes of all players, which the server tells in thousands.</summary>
    public long GoodCount => data.good_count * 1000L;

    public long StartAt => data.start_at;
    public long EndAt => data.end_at;

    public bool IsWithinLiveTime => TimeManager.Instance.GetCurrentTime() is var now && StartAt <= now && now <= EndAt;

    /// <summary>Whether the show costs a ticket: not while it is on air, nor for whoever has paid and has not heard its end.</summary>
    public bool NeedsTicket => IsWatchable && !IsWithinLiveTime && !(wasOver && BroadcastStatus != BroadcastStatus.LiveTimeExpired);
    public bool IsPast => BroadcastStatus is BroadcastStatus.PastNotWatched or BroadcastStatus.PastWatched;
    public bool IsNotYetOpen => BroadcastStatus == BroadcastStatus.NotYetOpen;

    public bool IsWatchable =>
        BroadcastStatus is BroadcastStatus.FirstTimeInLiveTime or BroadcastStatus.MoreThanSecondInLiveTime or BroadcastStatus.LiveTimeExpired;
}

/// <summary>Heroine 0: the likes are still being counted.</summary>
public sealed record BroadcastTopHeroineModel(int HeroineId, int TotalPoint)
{
    public bool IsUnderAggregation => HeroineId == 0;
}

public sealed class BroadcastTacticsManualModel(Api.Broadcast.Answer.TacticsManualData data) : ManualModel(data, isForceReading: false)
{
    private const int IsUnread = 2;

    public int HeroineCount { get; } = data.heroine_count;
    public bool CanReadNotYet { get; } = data.manual_status == IsUnread;
}
