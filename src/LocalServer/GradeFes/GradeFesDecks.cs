/*
 * Lets the player fill, rename and choose the festival's decks: each handler finds the deck by the
 * request's id among the gradefes_decks of the account's CardBox, and RecordingDecks does the
 * rest.
 */
namespace LocalServer;

/// <summary>The casts for the festival. They have one place more than <see cref="RecordingDecks"/>, in front, for who has no role.</summary>
internal static class GradeFesDecks
{
    public static Common.GradeFesDeckData Find(Call call, long id) => RecordingDecks.Find(call.Account.Get<CardBox>().gradefes_decks, id);
}

internal sealed class DeckGradefesUpdate() : Handler<Api.DeckGradefesUpdate.RequestBody>("deck/gradefes_update")
{
    protected override Api.DeckGradefesUpdate.Answer Answer(Call call, Api.DeckGradefesUpdate.RequestBody asked) =>
        new() { grade_fes_deck = RecordingDecks.Fill(call, GradeFesDecks.Find(call, asked.deck_id), asked.main_card_ids, asked.sub_card_ids) };
}

internal sealed class DeckGradefesRename() : Handler<Api.DeckGradefesRename.RequestBody>("deck/gradefes_rename")
{
    /// <summary>
    /// The name is stored only once Check has returned, and the answer carries what Check returned,
    /// not the text of the request.
    /// </summary>
    protected override Api.DeckGradefesRename.Answer Answer(Call call, Api.DeckGradefesRename.RequestBody asked) =>
        new() { deck_name = GradeFesDecks.Find(call, asked.deck_id).deck_name = RecordingDecks.Check(asked.deck_name) };
}

internal sealed class DeckGradefesMain() : Handler<Api.DeckGradefesMain.RequestBody>("deck/gradefes_main")
{
    protected override Api.DeckGradefesMain.Answer Answer(Call call, Api.DeckGradefesMain.RequestBody asked)
    {
        var decks = call.Account.Get<CardBox>().gradefes_decks;
        // Every number but 0 in is_main counts as yes. Choose gets the whole list besides the deck
        // found in it.
        return new() { main_deck_id = RecordingDecks.Choose(decks, RecordingDecks.Find(decks, asked.deck_id), asked.is_main != 0) };
    }
}
