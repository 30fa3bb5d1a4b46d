using BRIO;
using BRIO.Menu;

namespace LocalServer;

internal sealed class EventRanking() : Handler<Api.EventRanking.RequestBody>("event/ranking")
{
    protected override Api.EventRanking.Answer Answer(Call call, Api.EventRanking.RequestBody asked) =>
        new() { ranking = FairRanking.Of(call, Fair.Of(call).Round, (RankingRequestType)asked.rank_type) };
}

/// <summary>The places of all managers in an event. The others go on day by day.</summary>
internal static class FairRanking
{
    public static Common.RankingData Of(Call call, Round round, RankingRequestType part = RankingRequestType.Top) =>
        Of(call, round.Id, round.StartAt, round.EndAt, part);

    private static Common.RankingData Of(Call call, int held, long start, long end, RankingRequestType part = RankingRequestType.Top)
    {
        var days = (Math.Min(call.World.Time, end) - start) / (double)Round.SecondsOfDay;
        return Rankings.Of(call, account => PointsOf(account, held, start), colleague => PointsOf(colleague, held, days), part);
    }

    /// <summary>The points of a player. Those from another year count for nothing.</summary>
    private static int PointsOf(Account account, int held, long start)
    {
        var isIn = account.Get<EventBook>().parts.Exists(part => (part.held, part.start) == (held, start));
        return isIn ? account.Get<Purse>().Find(ItemType.EventPoint, held).quantity : 0;
    }

    /// <summary>The points of a made-up manager. Each event has some who stay away, and some who like it best.</summary>
    private static int PointsOf(Colleague colleague, int held, double days)
    {
        var (isAway, zeal) = ((colleague.Number + held) % 5 == 0, 3 + (colleague.Number * 13 + held * 7) % 11);
        return isAway ? 0 : (int)(12 * days * (10 + colleague.Rank) * zeal);
    }

    public static int PlaceOf(Call call, Round round) => Of(call, round).player.ranking;

    public static Api.EventTop.Answer.RankRewardData[] Bands(Call call, Round round)
    {
        var users = Of(call, round).user_list;
        return Array.ConvertAll(call.World.Master.PlaceRewards(round.Id), band => new Api.EventTop.Answer.RankRewardData
        {
            start_rank = band.First, end_rank = band.Last, border_point = users.ElementAtOrDefault(band.Last - 1)?.point ?? 0,
            reward_list = band.Rewards.Items(),
        });
    }

    /// <summary>Puts into the box what the player's place brought when the event ended.</summary>
    public static void Reward(Call call, EventMasterModel row, EventBook.Part part)
    {
        var place = Of(call, row.Id, part.start, part.end).player.ranking;
        var bands = Array.FindAll(call.World.Master.PlaceRewards(row.Id), band => place >= band.First && place <= band.Last);
        foreach (var reward in bands.SelectMany(static band => band.Rewards))
            call.Give(reward.Item, $"「{row.Name}」{place}位のごほうび");
    }
}
