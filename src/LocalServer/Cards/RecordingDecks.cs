namespace LocalServer;

/// <summary>
/// Casts for recordings and for the festival: a card for each role, no heroine twice, and others that support them, as many as
/// the player's rank allows. Places may be empty; a card stands in a deck only once.
/// </summary>
internal static class RecordingDecks
{
    public const int Supporters = 3; // without so many a deck can't record

    /// <summary>How many places there are beside the roles.</summary>
    public static int OpenPlaces(int rank) =>
        ServerMaster.Values.recording_sub_card_limit_list.Last(row => row.user_rank <= rank).support_card_limit;

    private static int OpenPlaces(Call call) => OpenPlaces(call.Account.Get<Standing>().rank);

    /// <summary>The deck with a place for each supporter that the player may have by now.</summary>
    public static T Of<T>(Call call, T deck) where T : Common.RecordingDeckData, new() => new()
    {
        id = deck.id, deck_name = deck.deck_name, is_main = deck.is_main,
        main_card_ids = deck.main_card_ids, sub_card_ids = Supporting(call, deck.sub_card_ids),
    };

    /// <summary>A place for each supporter that the player may have by now.</summary>
    public static long[] Supporting(Call call, long[] cards) => [.. cards.Concat(new long[OpenPlaces(call)]).Take(OpenPlaces(call))];

    public static Common.RecordingDeckData Find(Call call, long id) => Find(call.Account.Get<CardBox>().recording_decks, id);

    public static T Find<T>(List<T> decks, long id) where T : Common.RecordingDeckData =>
        decks.Find(deck => deck.id == id) ?? throw new Refusal(Refusal.BadInput, "デッキが見つかりません");

    public static bool CanRecord(Common.RecordingDeckData deck) =>
        !deck.main_card_ids.Contains(0) && deck.sub_card_ids.Count(static id => id != 0) >= Supporters;

    /// <summary>Puts the cards that a request names into a deck, unless they can't stand there.</summary>
    /// <param name="call">The player's request.</param>
    /// <param name="deck">The deck, which has as many roles as before.</param>
    /// <param name="main">A card for each role.</param>
    /// <param name="sub">The others.</param>
    public static T Fill<T>(Call call, T deck, long[] main, long[] sub) where T : Common.RecordingDeckData, new()
    {
        var (cards, cast, places) = (call.Account.Get<CardBox>().In([.. main, .. sub]), HeroinesOf(call, main), OpenPlaces(call));
        if (main.Length != deck.main_card_ids.Length || cards.Distinct().Count() != cards.Length || cast.Distinct().Count() != cast.Length
            || sub.Skip(places).Any(static id => id != 0))
            throw new Refusal(Refusal.BadInput, "この組み合わせにはできません");
        (deck.main_card_ids, deck.sub_card_ids) = (main, [.. sub.Take(places)]);
        return Of(call, deck);
    }

    /// <summary>Makes a deck the main one, with which recordings begin, or leaves them without any. Answers the number of the main deck.</summary>
    public static int Choose(IReadOnlyList<Common.RecordingDeckData> decks, Common.RecordingDeckData chosen, bool isMain)
    {
        if (isMain && !CanRecord(chosen))
            throw new Refusal(Refusal.BadInput, "このデッキでは収録できません");
        foreach (var deck in decks)
            deck.is_main = isMain && deck == chosen;
        return isMain ? chosen.id : 0;
    }

    /// <summary>The new name of a deck, unless it can't be had.</summary>
    public static string Check(string name)
    {
        const int longest = 15;
        return string.IsNullOrWhiteSpace(name) || name.Length > longest ? throw new Refusal(Refusal.BadInput, "この名前は使えません") : name;
    }

    /// <summary>The heroines of a deck's cards, without its empty places; a refusal if the player has not all of them.</summary>
    public static int[] HeroinesOf(Call call, long[] deck) =>
        Array.ConvertAll(call.Account.Get<CardBox>().In(deck), card => call.World.Master.Card(card.master_id).HeroineId);
}

internal sealed class DeckRecordingUpdate() : Handler<Api.DeckRecordingUpdate.RequestBody>("deck/recording_update")
{
    protected override Api.DeckRecordingUpdate.Answer Answer(Call call, Api.DeckRecordingUpdate.RequestBody asked) =>
        new() { recording_deck = RecordingDecks.Fill(call, RecordingDecks.Find(call, asked.deck_id), asked.main_card_ids, asked.sub_card_ids) };
}

internal sealed class DeckRecordingRename() : Handler<Api.DeckRecordingRename.RequestBody>("deck/recording_rename")
{
    protected override Api.DeckRecordingRename.Answer Answer(Call call, Api.DeckRecordingRename.RequestBody asked) =>
        new() { deck_name = RecordingDecks.Find(call, asked.deck_id).deck_name = RecordingDecks.Check(asked.deck_name) };
}

internal sealed class DeckRecordingMain() : Handler<Api.DeckRecordingMain.RequestBody>("deck/recording_main")
{
    protected override Api.DeckRecordingMain.Answer Answer(Call call, Api.DeckRecordingMain.RequestBody asked)
    {
        var decks = call.Account.Get<CardBox>().recording_decks;
        return new() { main_deck_id = RecordingDecks.Choose(decks, RecordingDecks.Find(decks, asked.deck_id), asked.is_main != 0) };
    }
}

/// <summary>The cards that others can ask as guests. One may stand in several places.</summary>
internal sealed class DeckGuestUpdate() : Handler<Api.DeckGuestUpdate.RequestBody>("deck/guest_update")
{
    protected override Api.DeckGuestUpdate.Answer Answer(Call call, Api.DeckGuestUpdate.RequestBody asked)
    {
        var (box, cards) = (call.Account.Get<CardBox>(), asked.card_ids);
        if (cards.Length != box.guest_deck.Length || Array.Exists(cards, id => id != 0 && !box.cards.Exists(card => card.id == id)))
            throw new Refusal(Refusal.BadInput, "この組み合わせにはできません");
        return new() { card_ids = box.guest_deck = cards };
    }
}
