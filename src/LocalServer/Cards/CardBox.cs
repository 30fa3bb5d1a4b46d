namespace LocalServer;

/// <summary>The cards that a player owns, and the decks that they stand in.</summary>
public sealed class CardBox
{
    public List<Common.CardData> cards = [];
    public int card_limit = ServerMaster.CardMax;
    public Common.HomeDeckData home_deck = new();
    public List<Common.HomeHeroineDeckData> home_heroine_decks = [];
    public List<Common.LessonDeckData> lesson_decks = [];
    public List<Common.RecordingDeckData> recording_decks = [];
    public List<Common.GradeFesDeckData> gradefes_decks = [];
    public long[] guest_deck = [];
    public List<Common.LinkBonusData> link_bonuses = [];

    public Common.CardData Add(int masterId, long now)
    {
        var card = new Common.CardData
        {
            id = cards.Count == 0 ? 1 : cards.Max(static card => card.id) + 1,
            master_id = masterId,
            level = 1,
            parameters = new() { vital = 100, unique = 100, mental = 100, talent = 100 },
            lesson_actor_skill = new() { level = 1, limit = 10 },
            tree_step = 1,
            get_at = now,
        };
        cards.Add(card);
        return card;
    }
}
