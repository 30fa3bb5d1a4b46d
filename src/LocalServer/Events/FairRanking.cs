using BRIO;

namespace LocalServer;

internal sealed class EventRanking() : Handler<Api.EventRanking.RequestBody>("event/ranking")
{
    private const int AroundPlayer = 2;

    protected override Api.EventRanking.Answer Answer(Call call, Api.EventRanking.RequestBody asked) =>
        new() { ranking = FairRanking.Of(call, Fair.Of(call).Round, isAroundPlayer: asked.rank_type == AroundPlayer) };
}

/// <summary>The places of all managers in an event. The others go on day by day.</summary>
internal static class FairRanking
{
    private const double SecondsOfDay = 24 * 3600;

    public static Common.RankingData Of(Call call, Round round, bool isAroundPlayer = false) => Of(call, round.Id, round.StartAt, round.EndAt, isAroundPlayer);

    private static Common.RankingData Of(Call call, int held, long start, long end, bool isAroundPlayer = false)
    {
        var days = (Math.Min(call.World.Time, end) - start) / SecondsOfDay;
        return Rankings.Of(call,
            // Points from another year count for nothing.
            account => account.Get<EventBook>().parts.Exists(part => (part.held, part.start) == (held, start)) ? account.Get<Purse>().Find(ItemType.EventPoint, held).quantity : 0,
            colleague => (colleague.Number + held) % 5 == 0 ? 0 : (int)(12 * days * (10 + colleague.Rank) * (3 + (colleague.Number * 13 + held * 7) % 11)), isAroundPlayer);
    }

    public static int PlaceOf(Call call, Round round) => Of(call, round).player.ranking;

    public static Api.EventTop.Answer.RankRewardData[] Bands(Call call, Round round)
    {
        var users = Of(call, round).user_list;
        return Array.ConvertAll(call.World.Master.PlaceRewards(round.Id), band => new Api.EventTop.Answer.RankRewardData
        {
            start_rank = band.First, end_rank = band.Last, border_point = users.ElementAtOrDefault(band.Last - 1)?.point ?? 0,
            reward_list = Array.ConvertAll(band.Rewards, static reward => reward.Item),
        });
    }

    /// <summary>Puts into the box what the player's place brought when the event ended.</summary>
    public static void Reward(Call call, EventMasterModel row, EventBook.Part part)
    {
        var place = Of(call, row.Id, part.start, part.end).player.ranking;
        foreach (var reward in call.World.Master.PlaceRewards(row.Id).Where(band => place >= band.First && place <= band.Last).SelectMany(static band => band.Rewards))
            call.Account.Get<PresentBox>().Put(reward.Item, $"「{row.Name}」{place}位のごほうび", call.World.Time);
    }
}
