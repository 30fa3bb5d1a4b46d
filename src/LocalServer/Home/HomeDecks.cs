/*
 * Keeps the heroine groups and the cards of the home screen in the player's CardBox, and answers
 * the requests that change them. A stored group holds ids, the main mark and the distance; Dressed
 * adds costumes and lines when an answer is made. The handlers look up or check what was asked and
 * throw a Refusal before they write anything, so a refused request leaves the box as it was.
 */
namespace LocalServer;

/// <summary>The heroines of the home screen: four groups of one to four heroines, and as many cards.</summary>
internal static class HomeDecks
{
    /// <summary>The groups with which everyone begins. Their numbers are also how many heroines they have.</summary>
    public static List<Common.HomeHeroineDeckData> New() => [Deck(1, 1), Deck(2, 10, 7), Deck(3, 10, 1, 7), Deck(4, 1, 2, 3, 4)];

    /// <summary>
    /// Group 1 starts as the main one. The distance starts at 2 or at the nearest allowed,
    /// whichever is greater: one heroine gives max(2, 1) = 2, four give max(2, 3) = 3.
    /// </summary>
    public static Common.HomeHeroineDeckData Deck(int id, params int[] heroines) => new()
    {
        id = id, is_main = id == 1, distance = Math.Max(2, NearestFor(heroines.Length)),
        heroine_list = Array.ConvertAll(heroines, static heroine => new Common.HomeHeroineDeckData.HeroineData { id = heroine }),
    };

    /// <summary>The more they are, the further away they have to stand.</summary>
    public static int NearestFor(int heroines) => Math.Min(heroines, 3);

    /// <summary>All groups, with what the heroines wear and say.</summary>
    public static Common.HomeHeroineDeckData[] Heroines(Call call) => [.. call.Account.Get<CardBox>().home_heroine_decks.Select(deck => Dressed(call, deck))];

    /// <summary>
    /// Makes a new object instead of filling in the stored one. Costumes and lines depend on the
    /// wardrobe, the muted lines and the events of the moment, so they are worked out anew and kept
    /// out of the saved group.
    /// </summary>
    public static Common.HomeHeroineDeckData Dressed(Call call, Common.HomeHeroineDeckData deck) => new()
    {
        id = deck.id, is_main = deck.is_main, distance = deck.distance,
        heroine_list = Array.ConvertAll(deck.heroine_list, heroine => new Common.HomeHeroineDeckData.HeroineData
        {
            id = heroine.id, costume_id = call.Account.Get<Wardrobe>().WornBy(heroine.id), voice_list = call.World.HomeLines.AtHome(heroine.id, call),
        }),
    };

    /// <summary>
    /// Returns the card ids just as they are stored, so empty places keep their position, and adds
    /// the heroines of those cards with their lines.
    /// </summary>
    public static Common.HomeDeckData Cards(Call call)
    {
        var box = call.Account.Get<CardBox>();
        // Find gives null for an id that no card has, such as that of an empty place, and OfType
        // drops it. Without that step the lookup of master_id would fail.
        var heroines = box.home_deck.card_ids.Select(id => box.cards.Find(card => card.id == id)).OfType<Common.CardData>()
            .Select(card => call.World.Master.Card(card.master_id).HeroineId).Distinct();
        return new()
        {
            card_ids = box.home_deck.card_ids,
            heroine_list = [.. heroines.Select(id => new Common.HomeDeckData.HeroineData { id = id, voice_list = call.World.HomeLines.AtHome(id, call) })],
        };
    }

    /// <summary>
    /// Returns the stored group itself, so a handler that changes it changes the account. An
    /// unknown id ends in a Refusal, which is why callers need no null check.
    /// </summary>
    public static Common.HomeHeroineDeckData Find(Call call, long id) =>
        call.Account.Get<CardBox>().home_heroine_decks.Find(deck => deck.id == id) ?? throw new Refusal(Refusal.BadInput, "デッキが見つかりません");
}

/// <summary>
/// Puts other heroines into a group without changing its size, its distance or whether it is the
/// main one.
/// </summary>
internal sealed class DeckHomeHeroineUpdate() : Handler<Api.DeckHomeHeroineUpdate.RequestBody>("deck/home_heroine_update")
{
    protected override Api.DeckHomeHeroineUpdate.Answer Answer(Call call, Api.DeckHomeHeroineUpdate.RequestBody asked)
    {
        var (deck, known, heroines) = (HomeDecks.Find(call, asked.deck_id), call.Account.Get<Standing>().heroines, asked.heroine_id_list);
        // The number must stay the same, nobody may appear twice, and the player must know them
        // all. A group of 10, 1, 7 can become 7, 2, 1 if heroine 2 is known, but neither 7, 1 nor
        // 7, 7, 1.
        if (heroines.Length != deck.heroine_list.Length || heroines.Distinct().Count() != heroines.Length
            || Array.Exists(heroines, id => !known.Exists(heroine => heroine.id == id)))
            throw new Refusal(Refusal.BadInput, "この組み合わせにはできません");
        // Deck serves only to turn the ids into a heroine_list. The 0 and the rest of that
        // temporary group are thrown away, and the stored distance still fits because the size has
        // not changed.
        deck.heroine_list = HomeDecks.Deck(0, heroines).heroine_list;
        return new() { home_heroine_deck = HomeDecks.Dressed(call, deck) };
    }
}

/// <summary>
/// Sets how far away a group stands, within limits that depend on its size.
/// </summary>
internal sealed class DeckHomeHeroineDistanceUpdate() : Handler<Api.DeckHomeHeroineDistanceUpdate.RequestBody>("deck/home_heroine_distance_update")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DeckHomeHeroineDistanceUpdate.RequestBody asked)
    {
        var (deck, distance) = (HomeDecks.Find(call, asked.deck_id), asked.distance);
        // One heroine may stand at 1 to 3, two at 2 or 3, and three or four only at 3.
        if (distance > 3 || distance < HomeDecks.NearestFor(deck.heroine_list.Length))
            throw new Refusal(Refusal.BadInput, "この距離にはできません");
        deck.distance = distance;
        return null;
    }
}

internal sealed class DeckHomeHeroineMain() : Handler<Api.DeckHomeHeroineMain.RequestBody>("deck/home_heroine_main")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DeckHomeHeroineMain.RequestBody asked)
    {
        // Looked up before the loop, so an unknown id is refused while the old main group still
        // has its mark.
        var main = HomeDecks.Find(call, asked.deck_id);
        // Sets and clears the marks in one pass, which leaves the chosen group as the only main
        // one. The home answer takes its greeting heroine from the group so marked.
        foreach (var deck in call.Account.Get<CardBox>().home_heroine_decks)
            deck.is_main = deck == main;
        return null;
    }
}

/// <summary>The cards that take turns on the home screen, no heroine twice. Places may stay empty, but not all.</summary>
internal sealed class DeckHomeUpdate() : Handler<Api.DeckHomeUpdate.RequestBody>("deck/home_update")
{
    protected override Api.DeckHomeUpdate.Answer Answer(Call call, Api.DeckHomeUpdate.RequestBody asked)
    {
        int[] heroines = RecordingDecks.HeroinesOf(call, asked.card_ids);
        // The limit counts places, including empty ones, while the other two checks look at the
        // heroines found for the cards.
        if (asked.card_ids.Length > NewPlayer.DeckSize || heroines.Length == 0 || heroines.Distinct().Count() != heroines.Length)
            throw new Refusal(Refusal.BadInput, "この組み合わせにはできません");
        // Stored in the order asked, empty places included; HomeDecks.Cards copes with ids that
        // have no card.
        call.Account.Get<CardBox>().home_deck = new() { card_ids = asked.card_ids };
        return new() { home_deck = HomeDecks.Cards(call) };
    }
}
