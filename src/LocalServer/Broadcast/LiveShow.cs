using BRIO;
using BRIO.Menu.Broadcast;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>A player in an event with live shows.</summary>
internal sealed class LiveShow
{
    /// <summary>The tickets that wait at the door for who comes first: an entry for each evening that they miss, and something to throw.</summary>
    private const int FirstTickets = 3;
    private static readonly Common.ItemData FirstStamps = Some(ItemType.Broadcast, 1, 300), Tickets = Some(ItemType.BroadcastTicket, 1, FirstTickets);

    /// <summary>Each evening lends so many stamps, once, beside those that the player owns.</summary>
    private static readonly (int Id, int Lent, int Points, int ComboPoints)[] Stamps = [(1, 300, 10, 50), (2, 20, 30, 150), (3, 5, 100, 500)];
    private const int HeroineStamp = 100, HeroineStamps = 20, HeroinePoints = 20, HeroineComboPoints = 200;

    private const int Thousand = 1000;

    private readonly Call call;

    private LiveShow(Call call, Round round)
    {
        (this.call, Round, Evenings) = (call, round, Evening.Of(call.World, round));
        Season = call.Account.Get<BroadcastBook>().Find(round) ?? new();
    }

    /// <summary>Begins the seasons of the events with live shows that have come.</summary>
    public static void Settle(Call call)
    {
        var book = call.Account.Get<BroadcastBook>();
        foreach (var round in call.World.Events.Where(round => round.IsLiveShow && book.Find(round) is null))
            book.seasons.Add(new() { held = round.Id, start = round.StartAt });
    }

    public Round Round { get; }
    public BroadcastBook.Season Season { get; }
    public Evening[] Evenings { get; }
    public int[] Heroines => [.. Evenings.SelectMany(static evening => evening.Row.HeroineIds).Distinct()];

    /// <summary>The evening that was on air last; 0 before the first.</summary>
    public int NowEvening => Evenings.LastOrDefault(evening => evening.StartAt <= Now)?.Number ?? 0;

    private long Now => call.World.Time;

    public static LiveShow Of(Call call, int held) =>
        Array.Find(call.World.Events, round => round.Id == held && round.IsLiveShow) is { } round ? new LiveShow(call, round) : throw Fair.IsOver;

    /// <summary>Answers the stamps and tickets that the first visit brings.</summary>
    public (Common.ItemData Stamps, Common.ItemData Tickets) Welcome()
    {
        if (Season.has_visited)
            return (new(), new());
        Season.has_visited = true;
        var purse = call.Account.Get<Purse>();
        purse.Add(FirstStamps);
        purse.Add(Tickets);
        return (FirstStamps, Tickets);
    }

    // Evenings

    public CommonBroadcast.BroadcastData[] Schedule => Array.ConvertAll(Evenings, evening =>
    {
        var status = StatusOf(evening);
        return new CommonBroadcast.BroadcastData
        {
            day_count = evening.Number, part_count = evening.Row.PartCount, heroine_id_list = evening.Row.HeroineIds, duration = evening.Row.Duration,
            good_count = (int)(evening.Row.HeroineIds.Sum(heroine => OthersLikes(heroine, evening)) / Thousand), broadcast_status = (int)status, start_at = evening.StartAt, end_at = evening.EndAt,
            is_new = status is BroadcastStatus.FirstTimeInLiveTime or BroadcastStatus.LiveTimeExpired && !Season.Find(evening.Number).is_heard,
        };
    });

    private BroadcastStatus StatusOf(Evening evening)
    {
        var night = Season.Find(evening.Number);
        if (Now < evening.StartAt)
            return BroadcastStatus.NotYetOpen;
        if (!Round.IsHeld(call.World))
            return night.is_heard ? BroadcastStatus.PastWatched : BroadcastStatus.PastNotWatched;
        if (Now > evening.EndAt && !night.is_open)
            return BroadcastStatus.LiveTimeExpired;
        return night.is_heard ? BroadcastStatus.MoreThanSecondInLiveTime : BroadcastStatus.FirstTimeInLiveTime;
    }

    /// <summary>Lets the player in. What was granted and has no result yet costs nothing again.</summary>
    public Evening Enter(int number)
    {
        if (Array.Find(Evenings, evening => evening.Number == number) is not { } evening || StatusOf(evening) is BroadcastStatus.NotYetOpen or BroadcastStatus.PastWatched or BroadcastStatus.PastNotWatched)
            throw new Refusal(NetworkResultCode.EventBroadcastNotOpen, "この放送は、いまは聞けません");
        var night = Season.Open(number);
        if (!night.is_open && !evening.IsOnAir(Now))
            call.Account.Get<Purse>().Take(ItemType.BroadcastTicket, 1, 1);
        night.is_open = true;
        return evening;
    }

    /// <summary>The usual one first, and those of the heroines on air, which stay in the studio.</summary>
    public Api.BroadcastStart.Answer.ItemData[] StampsOf(Evening evening)
    {
        var (purse, night) = (call.Account.Get<Purse>(), Season.Find(evening.Number));
        return
        [
            .. Stamps.Select(stamp => new Api.BroadcastStart.Answer.ItemData
            {
                type = (int)ItemType.Broadcast, id = stamp.Id, quantity = stamp.Lent - night.ThrownOf(stamp.Id) + purse.Find(ItemType.Broadcast, stamp.Id).quantity,
                point = stamp.Points, success_point = stamp.ComboPoints,
            }),
            .. evening.Row.HeroineIds.Select(heroine => new Api.BroadcastStart.Answer.ItemData
            {
                type = (int)ItemType.Broadcast, id = HeroineStamp + heroine, quantity = HeroineStamps - night.ThrownOf(HeroineStamp + heroine), heroine_id = heroine, point = HeroinePoints, success_point = HeroineComboPoints,
            }),
        ];
    }

    /// <summary>Counts what was thrown, once for each time that the player was let in. Answers what it brings.</summary>
    public Common.ItemData[] Close(int number, IEnumerable<(int Id, int Used, int Combos)> thrown)
    {
        if (Array.Find(Evenings, evening => evening.Number == number) is not { } evening || Season.Find(number) is not { is_open: true } night)
            return [];
        (night.is_open, night.is_heard) = (false, true);
        var address = evening.Row.Address.AssetPath;
        if (call.Account.Get<StoryBook>() is var stories && !stories.opened.Contains(address))
            stories.opened.Add(address);
        var (had, purse) = (StampsOf(evening), call.Account.Get<Purse>());
        foreach (var (id, used, combos) in thrown.DistinctBy(static stamp => stamp.Id))
        {
            if (Array.Find(had, stamp => stamp.id == id) is not { } stamp)
                continue;
            var count = Math.Clamp(used, 0, stamp.quantity);
            var full = Math.Clamp(combos, 0, count / ComboLength);
            night.AddLikes(stamp.heroine_id, (count - full) * stamp.point + full * stamp.success_point);
            // Lent stamps go first.
            var lent = Math.Min(count, stamp.quantity - purse.Find(ItemType.Broadcast, id).quantity);
            night.Throw(id, lent);
            purse.Take(ItemType.Broadcast, id, count - lent);
        }
        new Missions(call).Count(Deed.Listen, 1, Round.Id);
        return Reach();
    }

    public const int ComboLength = 10;

    // Rewards

    public EventPointRewardMasterModel[] Rewards => call.World.Master.PointRewards(Round.Id);

    /// <summary>Comes again and again after the last of them.</summary>
    public static readonly (int Points, Common.ItemData Item) Loop = (3000, Some(ItemType.EventExchangePoint, 1, 20));

    public int ToNextLoop => Loop.Points - Math.Max(0, Season.Likes - Rewards[^1].Point) % Loop.Points;

    private Common.ItemData[] Reach()
    {
        var (before, now, rewards) = (Season.rewarded, Season.Likes, Rewards);
        Season.rewarded = now;
        Common.ItemData[] earned =
        [
            .. rewards.Where(reward => reward.Point > before && reward.Point <= now).Select(static reward => reward.Reward.Item),
            .. Enumerable.Repeat(Loop.Item, Loops(now) - Loops(before)),
        ];
        foreach (var item in earned)
            call.Account.Get<PresentBox>().Put(item, $"「{Round.Row.Name}」でおくった、いいねのお礼です", Now);
        return earned;

        int Loops(int likes) => Math.Max(0, likes - rewards[^1].Point) / Loop.Points;
    }

    // Everybody's likes

    /// <summary>Likes of all other managers. They grow from the first minute on, and each heroine has her evenings.</summary>
    private long OthersLikes(int heroine, Evening evening) => Now < evening.StartAt ? 0
        : (200 + (heroine * 7919 + evening.Number * 104_729 + Round.Id * 31) % 500) * (long)Thousand * Math.Min(24, 1 + (Now - evening.StartAt) / 3600) / 24;

    /// <summary>The heroines by all their likes. While nobody has liked yet, they are being counted.</summary>
    public Api.Broadcast.Answer.TopHeroineData[] TopHeroines => NowEvening == 0 ? [new()] :
    [
        .. from heroine in Heroines
           let others = Evenings.Where(evening => evening.Row.HeroineIds.Contains(heroine)).Sum(evening => OthersLikes(heroine, evening))
           let points = (int)Math.Min(int.MaxValue, others + Season.LikesFor(heroine))
           where points > 0
           orderby points descending
           select new Api.Broadcast.Answer.TopHeroineData { heroine_id = heroine, total_point = points },
    ];
}
