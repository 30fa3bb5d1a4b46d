namespace LocalServer;

/// <summary>Cards that go to lessons together, no heroine twice. Places may be empty until a lesson begins.</summary>
internal static class LessonDecks
{
    public static Common.LessonDeckData Find(Call call)
    {
        var id = call["deck_id"].GetInt64();
        return call.Account.Get<CardBox>().lesson_decks.Find(deck => deck.id == id) ?? throw new Refusal(Refusal.BadInput, "デッキが見つかりません");
    }
}

internal sealed class DeckLessonUpdate() : Handler("deck/lesson_update")
{
    public override Api.DeckLessonUpdate.Answer Answer(Call call)
    {
        var (deck, places) = (LessonDecks.Find(call), RecordingDecks.Places(call, "card_ids"));
        int[] heroines = [.. places.Where(static id => id != 0).Select(id => RecordingDecks.HeroineOf(call, id))];
        if (places.Length > NewPlayer.DeckSize || heroines.Distinct().Count() != heroines.Length
            || deck.is_main && heroines.Length < NewPlayer.DeckSize)
            throw new Refusal(Refusal.BadInput, "この組み合わせにはできません");
        deck.card_ids = [.. places, .. new long[NewPlayer.DeckSize - places.Length]];
        return new() { lesson_deck = deck };
    }
}

internal sealed class DeckLessonRename() : Handler("deck/lesson_rename")
{
    public override Api.DeckLessonRename.Answer Answer(Call call) => new() { deck_name = LessonDecks.Find(call).deck_name = RecordingDecks.NameOf(call) };
}

/// <summary>Lessons begin with the main deck. There is always one, and nobody is missing from it.</summary>
internal sealed class DeckLessonMain() : Handler("deck/lesson_main")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var main = LessonDecks.Find(call);
        if (main.card_ids.Contains(0))
            throw new Refusal(NetworkResultCode.AssignLessonNotEnough, "空いている枠があります");
        foreach (var deck in call.Account.Get<CardBox>().lesson_decks)
            deck.is_main = deck == main;
        return null;
    }
}
