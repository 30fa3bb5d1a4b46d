using Engine;

namespace LocalServer;

/// <summary>The draws of a player so far.</summary>
[SavedAs("GachaBook")]
public sealed class GachaBook
{
    private const int Kept = 100;

    public List<Tally> tallies = [];
    public List<CommonGacha.HistoryData> history = []; // the newest first
    public Repeatable open = new();
    public int panel_card; // what all panels together will bring; 0 before it is chosen
    public List<int> panels = []; // open ones
    public long news_seen; // the end of the gacha that ends last, when the player last looked

    /// <summary>The number of draws of some kind, until it begins anew.</summary>
    public sealed class Tally
    {
        public int id;
        public long run;
        public int times;
    }

    /// <summary>Cards that are paid for, but become the player's only when they are accepted.</summary>
    public sealed class Repeatable
    {
        public int gacha, offer; // 0 for none
        public int[] cards = [];
    }

    public int Times(int id, long run) => tallies.Find(tally => tally.id == id && tally.run == run)?.times ?? 0;

    public void Count(int id, long run)
    {
        if (tallies.Find(tally => tally.id == id) is not { } tally)
            tallies.Add(tally = new() { id = id });
        (tally.run, tally.times) = (run, Times(id, run) + 1);
    }

    public void Remember(IEnumerable<int> cards, string gacha, long now)
    {
        history.InsertRange(0, cards.Reverse().Select(card => new CommonGacha.HistoryData { card_master_id = card, gacha_name = gacha, get_at = now }));
        if (history.Count > Kept)
            history.RemoveRange(Kept, history.Count - Kept);
    }
}
