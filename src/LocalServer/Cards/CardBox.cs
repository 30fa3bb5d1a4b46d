using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The cards that a player owns, and the decks that they stand in.</summary>
[SavedAs("CardBox")]
public sealed class CardBox
{
    public const int SkillLimit = 5; // panels of the step-up board raise it
    public const int FirstRoom = 30; // the shop sells more
    public const int FirstSkills = 2; // each limit break unlocks one more

    public List<Common.CardData> cards = [];
    public int card_limit = 100;
    public Common.HomeDeckData home_deck = new();
    public List<Common.HomeHeroineDeckData> home_heroine_decks = [];
    public List<Common.LessonDeckData> lesson_decks = [];
    public List<Common.RecordingDeckData> recording_decks = [];
    public List<Common.GradeFesDeckData> gradefes_decks = [];
    public long[] guest_deck = [];
    public List<Common.LinkBonusData> link_bonuses = [];
    public List<Board> boards = [];

    /// <summary>The panels that a card has learnt of its present step. With the last one the step is done.</summary>
    public sealed class Board
    {
        public long card_id;
        public int[] panels = [];
    }

    public Common.CardData Find(long id) => cards.Find(card => card.id == id) ?? throw new Refusal(NetworkResultCode.CardNotHave, "カードが見つかりません");

    /// <summary>The card by which others know the player.</summary>
    public Common.CardData Front => Find(Array.Find(home_deck.card_ids, static id => id != 0));

    /// <summary>The cards of a deck, without its empty places.</summary>
    public Common.CardData[] In(long[] deck) => [.. deck.Where(static id => id != 0).Select(Find)];

    public int[] PanelsOf(Common.CardData card) => boards.Find(board => board.card_id == card.id)?.panels ?? [];

    public void SetPanels(Common.CardData card, int[] panels)
    {
        boards.RemoveAll(board => board.card_id == card.id);
        if (panels.Length > 0)
            boards.Add(new() { card_id = card.id, panels = panels });
    }

    public Common.CardData Add(CardMasterModel master, long now)
    {
        var card = new Common.CardData
        {
            id = NewId(),
            master_id = master.Id,
            level = 1,
            parameters = new()
            {
                vital = master.InitialParameter.Voice,
                unique = master.InitialParameter.Technic,
                mental = master.InitialParameter.Mental,
                talent = master.InitialParameter.Charisma,
            },
            lesson_actor_skill = new() { level = 1, limit = SkillLimit },
            actor_skill_list = [.. master.RecordingSkillidList.Select(static (_, i) =>
                new Common.CardData.ActorSkillData { level = i < FirstSkills ? 1 : 0, limit_level = SkillLimit })],
            proper_unlock_list = new bool[master.AdditionalProperIdList.Length],
            tree_step = 1,
            get_at = now,
        };
        cards.Add(card);
        return card;
    }

    /// <summary>A further copy of a card needs no place of its own.</summary>
    public bool HasRoomFor(int master) => cards.Count < card_limit || cards.Exists(card => card.master_id == master);

    /// <summary>A new card, or one more copy inside of that which the player has.</summary>
    public Common.CardData Receive(CardMasterModel master, long now)
    {
        if (cards.Find(card => card.master_id == master.Id) is not { } own)
            return Add(master, now);
        own.reserve_card_ids = [.. own.reserve_card_ids, NewId()];
        return own;
    }

    /// <summary>Copies inside of cards have ids too.</summary>
    public long NewId() => cards.SelectMany(static card => card.reserve_card_ids.Append(card.id)).DefaultIfEmpty().Max() + 1;
}
