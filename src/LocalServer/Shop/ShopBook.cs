using BRIO;
using Engine;

namespace LocalServer;

/// <summary>The purchases of a player in the shops, and the shops that they know.</summary>
[SavedAs("ShopBook")]
public sealed class ShopBook
{
    public List<Deal> deals = [];
    public List<int> known = []; // exchanges and shops by their ids

    public List<SeenStock> stocks = []; // of exchanges and shops, as the player saw them last

    public sealed class SeenStock
    {
        public int counter;
        public long period;
    }

    /// <summary>How often something was bought since it was last stocked up.</summary>
    public sealed class Deal
    {
        public int ware, count;
        public long period;
    }

    public int CountOf(int ware, long period) => deals.Find(deal => deal.ware == ware && deal.period == period)?.count ?? 0;

    public void Note(int ware, long period, int count)
    {
        if (deals.Find(deal => deal.ware == ware) is not { } deal)
            deals.Add(deal = new() { ware = ware });
        (deal.period, deal.count) = (period, (deal.period == period ? deal.count : 0) + count);
    }

    /// <summary>The player has seen an exchange or a shop with the stock that it has now.</summary>
    public void Know(int counter, long period)
    {
        if (!known.Contains(counter))
            known.Add(counter);
        stocks.RemoveAll(seen => seen.counter == counter);
        stocks.Add(new() { counter = counter, period = period });
    }
}

/// <summary>When shops are stocked up.</summary>
internal static class Stock
{
    /// <summary>A number that changes with each new stock, and when the present one ends, in Unix seconds; 0 for never.</summary>
    public static (long Period, long EndAt) PeriodOf(this World world, Renewal renewal)
    {
        var today = world.Now;
        var month = new DateTimeOffset(today.Year, today.Month, 1, 0, 0, 0, today.Offset).AddMonths(1);
        return renewal switch
        {
            Renewal.Daily => (world.Day, World.StartOf(world.Day + 1)),
            Renewal.Monthly => Until(month.ToUnixTimeSeconds()),
            Renewal.WithEvents =>
                Until(world.Events.Where(static round => round.OpensExchange).Select(static round => round.CloseAt).DefaultIfEmpty().Max()),
            _ => (0, 0),
        };

        static (long, long) Until(long end) => (end, end);
    }
}
