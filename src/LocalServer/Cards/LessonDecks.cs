/*
 * Fills and renames lesson decks and chooses the main one. The handlers find a deck through
 * LessonDecks.Find and borrow the checks of heroines and names from RecordingDecks. Two of them
 * together keep the main deck full: one refuses to make a deck with empty places the main one, the
 * other refuses to empty a place of the main deck.
 */
namespace LocalServer;

/// <summary>Cards that go to lessons together, no heroine twice. Places may be empty until a lesson begins.</summary>
internal static class LessonDecks
{
    public static Common.LessonDeckData Find(Call call, long id) =>
        call.Account.Get<CardBox>().lesson_decks.Find(deck => deck.id == id) ?? throw new Refusal(Refusal.BadInput, "デッキが見つかりません");
}

internal sealed class DeckLessonUpdate() : Handler<Api.DeckLessonUpdate.RequestBody>("deck/lesson_update")
{
    protected override Api.DeckLessonUpdate.Answer Answer(Call call, Api.DeckLessonUpdate.RequestBody asked)
    {
        var (deck, places) = (LessonDecks.Find(call, asked.deck_id), asked.card_ids);
        // Leaves out empty places and refuses cards that the player lacks, so its length is the
        // number of filled places. Comparing heroines also catches the same card named twice.
        var heroines = RecordingDecks.HeroinesOf(call, places);
        if (places.Length > NewPlayer.DeckSize || heroines.Distinct().Count() != heroines.Length
            || deck.is_main && heroines.Length < NewPlayer.DeckSize)
            throw new Refusal(Refusal.BadInput, "この組み合わせにはできません");
        // Fills up with zeros, which mean empty places. The length check above keeps the size of
        // the added array from going negative.
        deck.card_ids = [.. places, .. new long[NewPlayer.DeckSize - places.Length]];
        return new() { lesson_deck = deck };
    }
}

internal sealed class DeckLessonRename() : Handler<Api.DeckLessonRename.RequestBody>("deck/lesson_rename")
{
    protected override Api.DeckLessonRename.Answer Answer(Call call, Api.DeckLessonRename.RequestBody asked) =>
        new() { deck_name = LessonDecks.Find(call, asked.deck_id).deck_name = RecordingDecks.Check(asked.deck_name) };
}

/// <summary>Lessons begin with the main deck. There is always one, and nobody is missing from it.</summary>
internal sealed class DeckLessonMain() : Handler<Api.DeckLessonMain.RequestBody>("deck/lesson_main")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DeckLessonMain.RequestBody asked)
    {
        var main = LessonDecks.Find(call, asked.deck_id);
        if (main.card_ids.Contains(0))
            throw new Refusal(NetworkResultCode.AssignLessonNotEnough, "空いている枠があります");
        // The refusal above comes first, so a failed request leaves the old main deck as it was.
        foreach (var deck in call.Account.Get<CardBox>().lesson_decks)
            deck.is_main = deck == main;
        return null;
    }
}
