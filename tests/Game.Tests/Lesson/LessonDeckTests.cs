using LocalServer;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Lesson;

/// <summary>What the server lets players do with their lesson decks. A new player has the cards 1 to 8 of eight heroines.</summary>
public class LessonDeckTests
{
    [Fact]
    public void A_deck_keeps_its_cards_name_and_mark()
    {
        using var run = new ServerRun();
        run.LogIn();
        Assert.Equal([8, 7, 0, 0], run.Play(new DeckLessonUpdate(2, [8, 7])).ResponseData.lesson_deck.card_ids);
        Assert.Throws<InvalidOperationException>(() => run.Play(new DeckLessonMain(2)));
        run.Play(new DeckLessonUpdate(2, [8, 7, 6, 5]));
        run.Play(new DeckLessonMain(2));
        Assert.Equal("朝の部", run.Play(new DeckLessonRename(2, "朝の部")).ResponseData.deck_name);

        var decks = run.Play(new Api.Player()).ResponseData.lesson_deck_list;
        Assert.Equal([false, true, false, false], decks.Select(static deck => deck.is_main));
        Assert.Equal(("朝の部", "8 7 6 5"), (decks[1].deck_name, string.Join(' ', decks[1].card_ids)));
    }

    public static TheoryData<CommandBase> Impossible =>
    [
        new DeckLessonUpdate(9, [1, 2, 3, 4]), // no such deck
        new DeckLessonUpdate(2, [1, 2, 3, 99]), // no such card
        new DeckLessonUpdate(2, [1, 2, 3, 3]), // one heroine twice
        new DeckLessonUpdate(2, [1, 2, 3, 4, 5]), // a place too many
        new DeckLessonUpdate(1, [1, 2, 3, 0]), // the main deck with a hole
        new DeckLessonRename(1, " "), // no name
        new DeckLessonMain(9), // no such deck
    ];

    [Theory]
    [MemberData(nameof(Impossible))]
    public void What_cannot_be_is_refused_and_changes_nothing(CommandBase command)
    {
        using var run = new ServerRun();
        run.LogIn();
        string Decks() => string.Join('\n', run.Play(new Api.Player()).ResponseData.lesson_deck_list
            .Select(static deck => $"{deck.id} {deck.deck_name} {deck.is_main} {string.Join(' ', deck.card_ids)}"));
        var before = Decks();
        Assert.Throws<InvalidOperationException>(() => run.Play(command));
        Assert.Equal(before, Decks());
    }
}
