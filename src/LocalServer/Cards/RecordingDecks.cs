namespace LocalServer;

/// <summary>
/// Casts for recordings: a card for each role, no heroine twice, and others that support them, as many as the player's rank
/// allows. Places may be empty; a card stands in a deck only once.
/// </summary>
internal static class RecordingDecks
{
    private const int Supporters = 3; // without so many a deck can't record

    /// <summary>How many places there are beside the roles.</summary>
    public static int OpenPlaces(int rank) =>
        ServerMaster.Values.recording_sub_card_limit_list.Last(row => row.user_rank <= rank).support_card_limit;

    /// <summary>With a place for each supporter that the player may have by now.</summary>
    public static Common.RecordingDeckData Of(Call call, Common.RecordingDeckData deck) => new()
    {
        id = deck.id, deck_name = deck.deck_name, is_main = deck.is_main, main_card_ids = deck.main_card_ids, sub_card_ids = Supporting(call, deck.sub_card_ids),
    };

    /// <summary>A place for each supporter that the player may have by now.</summary>
    public static long[] Supporting(Call call, long[] cards) => [.. cards.Concat(new long[OpenPlaces(Rank(call))]).Take(OpenPlaces(Rank(call)))];

    public static Common.RecordingDeckData Find(Call call)
    {
        var id = call["deck_id"].GetInt64();
        return call.Account.Get<CardBox>().recording_decks.Find(deck => deck.id == id) ?? throw new Refusal(Refusal.BadInput, "デッキが見つかりません");
    }

    public static bool CanRecord(Common.RecordingDeckData deck) => CanRecord(deck.main_card_ids, deck.sub_card_ids);
    public static bool CanRecord(long[] main, long[] sub) => !main.Contains(0) && sub.Count(static id => id != 0) >= Supporters;

    /// <summary>The cast that a request asks for, unless it can't be.</summary>
    /// <param name="call">The request.</param>
    /// <param name="roles">How many the deck has.</param>
    public static (long[] Main, long[] Sub) Read(Call call, int roles)
    {
        var (main, sub) = (Places(call, "main_card_ids"), Places(call, "sub_card_ids"));
        long[] cards = [.. main.Concat(sub).Where(static id => id != 0)];
        int[] heroines = [.. cards.Select(id => HeroineOf(call, id))];
        var (cast, places) = (main.Count(static id => id != 0), OpenPlaces(Rank(call)));
        return main.Length != roles || cards.Distinct().Count() != cards.Length || heroines.Take(cast).Distinct().Count() != cast || sub.Skip(places).Any(static id => id != 0)
            ? throw new Refusal(Refusal.BadInput, "この組み合わせにはできません")
            : (main, [.. sub.Take(places)]);
    }

    /// <summary>The cards of a field of the request, 0 where none stands.</summary>
    public static long[] Places(Call call, string field) => [.. call[field].EnumerateArray().Select(static id => id.GetInt64())];

    /// <summary>What a deck is to be called.</summary>
    public static string NameOf(Call call)
    {
        const int longest = 15;
        var name = call["deck_name"].GetString() ?? "";
        return string.IsNullOrWhiteSpace(name) || name.Length > longest ? throw new Refusal(Refusal.BadInput, "この名前は使えません") : name;
    }

    public static int Rank(Call call) => call.Account.Get<Standing>().rank;

    /// <summary>Who a card is, or a refusal if the player has no such card.</summary>
    public static int HeroineOf(Call call, long id)
    {
        var card = call.Account.Get<CardBox>().cards.Find(card => card.id == id) ?? throw new Refusal(Refusal.BadInput, "カードが見つかりません");
        return Array.Find(call.World.Master.CardMasterAsset.ModelList, row => row.Id == card.master_id)!.HeroineId;
    }
}

internal sealed class DeckRecordingUpdate() : Handler("deck/recording_update")
{
    public override Api.DeckRecordingUpdate.Answer Answer(Call call)
    {
        var deck = RecordingDecks.Find(call);
        (deck.main_card_ids, deck.sub_card_ids) = RecordingDecks.Read(call, deck.main_card_ids.Length);
        return new() { recording_deck = RecordingDecks.Of(call, deck) };
    }
}

internal sealed class DeckRecordingRename() : Handler("deck/recording_rename")
{
    public override Api.DeckRecordingRename.Answer Answer(Call call) =>
        new() { deck_name = RecordingDecks.Find(call).deck_name = RecordingDecks.NameOf(call) };
}

/// <summary>Recordings begin with the main deck. There may be none.</summary>
internal sealed class DeckRecordingMain() : Handler("deck/recording_main")
{
    public override Api.DeckRecordingMain.Answer Answer(Call call)
    {
        var (chosen, isMain) = (RecordingDecks.Find(call), call["is_main"].GetInt32() != 0);
        if (isMain && !RecordingDecks.CanRecord(chosen))
            throw new Refusal(Refusal.BadInput, "このデッキでは収録できません");
        foreach (var deck in call.Account.Get<CardBox>().recording_decks)
            deck.is_main = isMain && deck == chosen;
        return new() { main_deck_id = isMain ? chosen.id : 0 };
    }
}

/// <summary>The cards that others can ask as guests. One may stand in several places.</summary>
internal sealed class DeckGuestUpdate() : Handler("deck/guest_update")
{
    public override Api.DeckGuestUpdate.Answer Answer(Call call)
    {
        var (box, cards) = (call.Account.Get<CardBox>(), RecordingDecks.Places(call, "card_ids"));
        if (cards.Length != box.guest_deck.Length || Array.Exists(cards, id => id != 0 && !box.cards.Exists(card => card.id == id)))
            throw new Refusal(Refusal.BadInput, "この組み合わせにはできません");
        return new() { card_ids = box.guest_deck = cards };
    }
}
