using BRIO;

namespace LocalServer;

internal sealed class EventRanking() : Handler("event/ranking")
{
    private const int AroundPlayer = 2;

    public override Api.EventRanking.Answer Answer(Call call) => new()
    {
        ranking = FairRanking.Of(call, Fair.Of(call).Row, FairRanking.DaysSoFar(call.World), isAroundPlayer: call["rank_type"].GetInt32() == AroundPlayer),
    };
}

/// <summary>Who is how far in an event. The others go on day by day.</summary>
internal static class FairRanking
{
    public static double DaysSoFar(World world) => Events.Fortnight - (Events.EndAt(world) - world.Time) / (24 * 3600.0);

    public static Common.RankingData Of(Call call, EventMasterModel row, double days, bool isAroundPlayer = false) =>
        Rankings.Of(call, call.Account.Get<Purse>().Find(ItemType.EventPoint, row.Id).quantity,
            colleague => (colleague.Number + row.Id) % 5 == 0 ? 0 : (int)(days * (10 + colleague.Rank) * (3 + (colleague.Number * 13 + row.Id * 7) % 11)), isAroundPlayer);

    public static int PlaceOf(Call call, Fair fair) => Of(call, fair.Row, DaysSoFar(call.World)).player.ranking;

    public static Api.EventTop.Answer.RankRewardData[] Bands(Call call, Fair fair)
    {
        var users = Of(call, fair.Row, DaysSoFar(call.World)).user_list;
        return Array.ConvertAll(FairTable.Places, band => new Api.EventTop.Answer.RankRewardData
        {
            start_rank = band.First, end_rank = band.Last, border_point = users.ElementAtOrDefault(band.Last - 1)?.point ?? 0, reward_list = band.Items,
        });
    }

    /// <summary>Puts into the box what the player's place brought when the event ended.</summary>
    public static void Reward(Call call, EventMasterModel row)
    {
        var place = Of(call, row, Events.Fortnight).player.ranking;
        foreach (var item in FairTable.Places.Where(band => place >= band.First && place <= band.Last).SelectMany(static band => band.Items))
            call.Account.Get<PresentBox>().Put(item, $"「{row.Name}」{place}位のごほうび", call.World.Time);
    }
}
