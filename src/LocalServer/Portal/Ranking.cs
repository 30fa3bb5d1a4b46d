/*
 * Ranks the player by the bond points kept for a heroine, in one month or in all. The colleagues'
 * points are not stored: PointsOf computes them from their number and rank, the heroine and the
 * month, so the same input gives the same score.
 */
using BRIO;

namespace LocalServer;

/// <summary>The player among the other managers, who are fond of the heroines too.</summary>
internal sealed class PortalRanking() : Handler<Api.PortalRanking.RequestBody>("portal/ranking")
{
    protected override Api.PortalRanking.Answer Answer(Call call, Api.PortalRanking.RequestBody asked)
    {
        var (heroine, at) = (Bonds.Heroine(call, asked.heroine_id), asked.ranking_at);
        // Month 0 keeps all months; a month outside the range leaves none and is refused.
        int[] months = [.. Months(BondsRules.FirstRanking, BondsRules.LastRanking(call.World)).Where(month => at == 0 || month == at)];
        if (months.Length == 0)
            throw new Refusal(Refusal.BadInput, "この月のランキングはありません");
        return new()
        {
            ranking = Rankings.Of(call, account => account.Get<Bonds>().PointsFor(heroine.id, at),
                colleague => months.Sum(month => PointsOf(colleague, heroine.id, month))),
        };
    }

    private static IEnumerable<int> Months(int first, int last)
    {
        // After December, 89 leads to the next January: 202612 + 89 = 202701.
        for (var month = first; month <= last; month += month % 100 == 12 ? 89 : 1)
            yield return month;
    }

    /// <summary>Everybody has favourites, and some months are busier than others.</summary>
    private static int PointsOf(Colleague colleague, int heroine, int month) =>
        (colleague.Number * 7 + heroine * 5) % 4 == 0 ? 0 : (20 + colleague.Rank) * ((colleague.Number * 13 + heroine * 29 + month * 17) % 40);
}
