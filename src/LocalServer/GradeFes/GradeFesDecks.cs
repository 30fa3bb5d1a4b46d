namespace LocalServer;

/// <summary>The casts for the festival. They have rules and places like those for other recordings, and one more in front, who has no role.</summary>
internal static class GradeFesDecks
{
    /// <summary>With a place for each supporter that the player may have by now.</summary>
    public static Common.GradeFesDeckData Of(Call call, Common.GradeFesDeckData deck) => new()
    {
        id = deck.id, deck_name = deck.deck_name, is_main = deck.is_main, main_card_ids = deck.main_card_ids, sub_card_ids = RecordingDecks.Supporting(call, deck.sub_card_ids),
    };

    public static Common.GradeFesDeckData Find(Call call, long id) =>
        call.Account.Get<CardBox>().gradefes_decks.Find(deck => deck.id == id) ?? throw new Refusal(Refusal.BadInput, "デッキが見つかりません");
}

internal sealed class DeckGradefesUpdate() : Handler<Api.DeckGradefesUpdate.RequestBody>("deck/gradefes_update")
{
    protected override Api.DeckGradefesUpdate.Answer Answer(Call call, Api.DeckGradefesUpdate.RequestBody asked)
    {
        var deck = GradeFesDecks.Find(call, asked.deck_id);
        (deck.main_card_ids, deck.sub_card_ids) = RecordingDecks.Check(call, asked.main_card_ids, asked.sub_card_ids, deck.main_card_ids.Length);
        return new() { grade_fes_deck = GradeFesDecks.Of(call, deck) };
    }
}

internal sealed class DeckGradefesRename() : Handler<Api.DeckGradefesRename.RequestBody>("deck/gradefes_rename")
{
    protected override Api.DeckGradefesRename.Answer Answer(Call call, Api.DeckGradefesRename.RequestBody asked) =>
        new() { deck_name = GradeFesDecks.Find(call, asked.deck_id).deck_name = RecordingDecks.Check(asked.deck_name) };
}

/// <summary>The festival begins with the main deck. There may be none.</summary>
internal sealed class DeckGradefesMain() : Handler<Api.DeckGradefesMain.RequestBody>("deck/gradefes_main")
{
    protected override Api.DeckGradefesMain.Answer Answer(Call call, Api.DeckGradefesMain.RequestBody asked)
    {
        var (chosen, isMain) = (GradeFesDecks.Find(call, asked.deck_id), asked.is_main != 0);
        if (isMain && !RecordingDecks.CanRecord(chosen.main_card_ids, chosen.sub_card_ids))
            throw new Refusal(Refusal.BadInput, "このデッキでは収録できません");
        foreach (var deck in call.Account.Get<CardBox>().gradefes_decks)
            deck.is_main = isMain && deck == chosen;
        return new() { main_deck_id = isMain ? chosen.id : 0 };
    }
}
