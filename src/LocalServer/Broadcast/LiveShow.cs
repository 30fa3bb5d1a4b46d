using BRIO;
using BRIO.Menu.Broadcast;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>A player in an event with live shows.</summary>
internal sealed class LiveShow
{
    private const int Thousand = 1000;

    private readonly Call call;
    private readonly Purse purse;

    private LiveShow(Call call, Round round)
    {
        (this.call, Round, purse, Evenings) = (call, round, call.Account.Get<Purse>(), Evening.Of(call.World, round));
        Season = call.Account.Get<BroadcastBook>().Find(round) ?? new();
    }

    /// <summary>Begins the seasons of the events with live shows that have come.</summary>
    public static void Settle(Call call)
    {
        var book = call.Account.Get<BroadcastBook>();
        foreach (var round in call.World.Events.Where(round => round.IsLiveShow && book.Find(round) is null))
            book.seasons.Add(new() { held = round.Id, start = round.StartAt });
    }

    public static LiveShow Of(Call call, int held) =>
        Array.Find(call.World.Events, round => round.Id == held && round.IsLiveShow) is { } round ? new LiveShow(call, round) : throw Fair.IsOver;

    public Round Round { get; }
    public BroadcastBook.Season Season { get; }
    public Evening[] Evenings { get; }
    public int[] Heroines => [.. Evenings.SelectMany(static evening => evening.Row.HeroineIds).Distinct()];

    /// <summary>How likes count, and what they bring beside the rewards of the event.</summary>
    public BroadcastRuleMasterModel Rule => call.World.Master.BroadcastRuleMasterAsset.ModelList[0];

    /// <summary>The evening that was on air last; 0 before the first.</summary>
    public int NowEvening => Evenings.LastOrDefault(evening => evening.StartAt <= Now)?.Number ?? 0;

    private long Now => call.World.Time;

    /// <summary>Gives the stamps and tickets that wait at the door for who comes first, and answers them; nothing later.</summary>
    public (Common.ItemData Stamps, Common.ItemData Tickets) Welcome()
    {
        if (Season.has_visited)
            return (new(), new());
        Season.has_visited = true;
        purse.Add(Rule.Stamps.Item);
        purse.Add(Rule.Tickets.Item);
        return (Rule.Stamps.Item, Rule.Tickets.Item);
    }

    // Evenings

    public CommonBroadcast.BroadcastData[] Schedule => Array.ConvertAll(Evenings, evening =>
    {
        var (row, status) = (evening.Row, StatusOf(evening));
        return new CommonBroadcast.BroadcastData
        {
            day_count = evening.Number, part_count = row.PartCount, heroine_id_list = row.HeroineIds, duration = row.Duration,
            good_count = (int)(row.HeroineIds.Sum(heroine => OthersLikes(heroine, evening)) / Thousand),
            broadcast_status = (int)status, start_at = evening.StartAt, end_at = evening.EndAt,
            is_new = status == BroadcastStatus.FirstTimeInLiveTime || status == BroadcastStatus.LiveTimeExpired && !Season.Find(evening.Number).is_heard,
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

    private Evening? Find(int number) => Array.Find(Evenings, evening => evening.Number == number);

    /// <summary>Lets the player in. What was granted and has no result yet costs nothing again.</summary>
    public Evening Enter(int number)
    {
        if (Find(number) is not { } evening || StatusOf(evening) is BroadcastStatus.NotYetOpen or BroadcastStatus.PastWatched or BroadcastStatus.PastNotWatched)
            throw new Refusal(NetworkResultCode.EventBroadcastNotOpen, "この放送は、いまは聞けません");
        var night = Season.Open(number);
        if (!night.is_open && !evening.IsOnAir(Now))
            purse.Take(ItemType.BroadcastTicket, 1, 1);
        night.is_open = true;
        return evening;
    }

    /// <summary>The stamps that can be thrown on an evening: the usual ones first, and those of the heroines on air, which stay in the studio.</summary>
    public Api.BroadcastStart.Answer.ItemData[] StampsOf(Evening evening)
    {
        var (rows, night) = (call.World.Master.BroadcastStampMasterAsset.ModelList, Season.Find(evening.Number));
        var ofHeroine = rows.Get(static row => row.IsOfHeroine);
        return
        [
            .. rows.Where(static row => !row.IsOfHeroine).Select(row => Tell(row, row.Id, heroine: 0)),
            .. evening.Row.HeroineIds.Select(heroine => Tell(ofHeroine, ofHeroine.Id + heroine, heroine)),
        ];

        Api.BroadcastStart.Answer.ItemData Tell(BroadcastStampMasterModel row, int id, int heroine) => new()
        {
            type = (int)ItemType.Broadcast, id = id, quantity = row.Lent - night.ThrownOf(id) + purse.Find(ItemType.Broadcast, id).quantity,
            heroine_id = heroine, point = row.Points, success_point = row.ComboPoints,
        };
    }

    /// <summary>Counts what was thrown, once for each time that the player was let in. Answers what it brings.</summary>
    public Common.ItemData[] Close(int number, IEnumerable<(int Id, int Used, int Combos)> thrown)
    {
        if (Find(number) is not { } evening || Season.Find(number) is not { is_open: true } night)
            return [];
        (night.is_open, night.is_heard) = (false, true);
        call.Account.Get<StoryBook>().Open(evening.Row.Address);
        var had = StampsOf(evening);
        foreach (var (id, used, combos) in thrown.DistinctBy(static stamp => stamp.Id))
            if (Array.Find(had, stamp => stamp.id == id) is { } stamp)
                Throw(night, stamp, Math.Clamp(used, 0, stamp.quantity), combos);
        new Missions(call).Count(Deed.Listen, 1, Round.Id);
        return Reach();
    }

    private void Throw(BroadcastBook.Night night, Api.BroadcastStart.Answer.ItemData stamp, int count, int combos)
    {
        var full = Math.Clamp(combos, 0, count / Rule.Combo);
        night.AddLikes(stamp.heroine_id, (count - full) * stamp.point + full * stamp.success_point);
        // Lent stamps go first.
        var lent = Math.Min(count, stamp.quantity - purse.Find(ItemType.Broadcast, stamp.id).quantity);
        night.Throw(stamp.id, lent);
        purse.Take(ItemType.Broadcast, stamp.id, count - lent);
    }

    // Rewards

    public EventPointRewardMasterModel[] Rewards => call.World.Master.PointRewards(Round.Id);

    public int ToNextLoop => Rule.LoopPoints - Math.Max(0, Season.Likes - Rewards[^1].Point) % Rule.LoopPoints;

    private Common.ItemData[] Reach()
    {
        var (before, now, rewards) = (Season.rewarded, Season.Likes, Rewards);
        Season.rewarded = now;
        Common.ItemData[] earned =
        [
            .. rewards.Between(before, now).Select(static reward => reward.Reward.Item),
            .. Enumerable.Repeat(Rule.LoopReward.Item, Loops(now) - Loops(before)),
        ];
        foreach (var item in earned)
            call.Give(item, $"「{Round.Row.Name}」でおくった、いいねのお礼です");
        return earned;

        int Loops(int likes) => Math.Max(0, likes - rewards[^1].Point) / Rule.LoopPoints;
    }

    // Everybody's likes

    /// <summary>Likes of all other managers. They grow for a day from the first minute on, and each heroine has her evenings.</summary>
    private long OthersLikes(int heroine, Evening evening)
    {
        const int hours = 24, hour = 3600;
        if (Now < evening.StartAt)
            return 0;
        var full = 200 + (heroine * 7919 + evening.Number * 104_729 + Round.Id * 31) % 500;
        return (long)full * Thousand * Math.Min(hours, 1 + (Now - evening.StartAt) / hour) / hours;
    }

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
