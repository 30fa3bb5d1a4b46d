using System.Globalization;
using System.Net;
using System.Text;
using BRIO;

namespace LocalServer;

/// <summary>How likely each card is. Players read it on the gacha's page, and by nothing else cards are drawn.</summary>
internal static class Odds
{
    private const int LowestRarity = 2, HighestRarity = 4;

    /// <param name="gacha">The gacha.</param>
    /// <param name="sure">The stars that it has at least: what rarer cards leave over is theirs.</param>
    /// <param name="master">All cards.</param>
    /// <returns>Together the shares are 1.</returns>
    public static (CardMasterModel Card, double Share)[] Of(GachaMasterModel gacha, int sure, MasterAssets master)
    {
        List<(CardMasterModel, double)> all = [];
        for (var rarity = HighestRarity; rarity >= Math.Max(sure, LowestRarity); rarity--)
        {
            var rate = (rarity == sure ? gacha.Rates[..(rarity - LowestRarity + 1)].Sum() : gacha.Rates[rarity - LowestRarity]) / 1000.0;
            var cards = Array.FindAll(master.CardMasterAsset.ModelList, card => card.Rarity == rarity);
            var chosen = Array.FindAll(cards, card => gacha.Pickups.Contains(card.Id));
            var others = cards.Except(chosen).ToArray();
            if (rate == 0)
                continue;
            var half = chosen.Length == 0 ? 0 : rate / 2;
            all.AddRange(chosen.Select(card => (card, half / chosen.Length)));
            all.AddRange(others.Select(card => (card, (rate - half) / others.Length)));
        }
        return [.. all];
    }

    public static CardMasterModel Draw((CardMasterModel Card, double Share)[] odds, World world)
    {
        var at = world.Random.Range(0, int.MaxValue) / (double)int.MaxValue;
        foreach (var (card, share) in odds)
            if ((at -= share) < 0)
                return card;
        return odds[^1].Card;
    }

    /// <summary>For the page about a gacha: the shares of the rarities, then those of the cards.</summary>
    public static string Page(int id, MasterAssets master)
    {
        if (Array.Find(master.Gachas(), row => row.Id == id) is not { } gacha)
            return "";
        var offers = master.Offers(gacha);
        // A last card that is surely a good one has odds of its own.
        var columns = offers.Select(static offer => offer.Cards > 1 ? offer.Sure : 0).Append(0)
            .Concat(offers.Where(static offer => offer.Cards == 1).Select(static offer => offer.Sure)).Distinct().Order().ToArray();
        if (Array.TrueForAll(offers, static offer => offer is { Cards: 1, Sure: > 0 }))
            columns = columns[1..];
        var odds = Array.ConvertAll(columns, sure => Of(gacha, sure, master));
        var html = new StringBuilder("<h2>スカウトの割合</h2><table>");
        Row("th", "", columns.Select(static sure => sure == 0 ? "1人ごと" : $"★{sure}以上確定枠"));
        for (var rarity = HighestRarity; rarity >= LowestRarity; rarity--)
            Row("td", $"★{rarity}", odds.Select(column => Percent(column.Where(entry => entry.Card.Rarity == rarity).Sum(static entry => entry.Share))));
        html.Append("</table><h2>カードごとの割合</h2><table>");
        Row("th", "カード", columns.Select(static sure => sure == 0 ? "1人ごと" : "確定枠"));
        foreach (var (card, _) in odds.MaxBy(static column => column.Length)!)
            Row("td", $"★{card.Rarity} {card.Alias}{master.Heroine(card.HeroineId).FullName}",
                odds.Select(column => Percent(Array.Find(column, entry => entry.Card == card).Share)));
        return html.Append("</table><p class=\"note\">割合は、小数点以下第4位を四捨五入しています。</p>").ToString();

        void Row(string cell, string name, IEnumerable<string> values)
        {
            html.Append("<tr>");
            foreach (var value in values.Prepend(name))
                html.Append(CultureInfo.InvariantCulture, $"<{cell}>{WebUtility.HtmlEncode(value)}</{cell}>");
            html.Append("</tr>");
        }
    }

    private static string Percent(double share) => share == 0 ? "―" : (share * 100).ToString("0.###", CultureInfo.InvariantCulture) + "%";
}
