/*
 * Sends deck commands to a local server and checks its answers and the player data that it gives
 * out afterwards. LogIn starts a server for a sample account, and Player reads the state anew, so
 * a test sees what was stored and not just what the command answered. A refusal arrives as an
 * InvalidOperationException out of Play.
 */
using System.Text.Json;
using LocalServer;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Recording;

/// <summary>What the server lets players do with the decks that they record with. A new player has the cards 1 to 8 of eight heroines.</summary>
public class RecordingDeckTests
{
    /// <summary>
    /// The serializer skips public fields unless told otherwise, and then the comparison of before
    /// and after would miss what the answers hold in them.
    /// </summary>
    private static readonly JsonSerializerOptions WithFields = new() { IncludeFields = true };

    private static ServerRun LogIn(SampleAccount account = SampleAccount.New)
    {
        var run = new ServerRun(account: account);
        run.LogIn();
        return run;
    }

    private static Api.Player.Answer Player(ServerRun run) => run.Play(new Api.Player()).ResponseData;

    [Fact]
    public void A_deck_keeps_its_cards_name_and_mark()
    {
        using var run = LogIn();
        // Four roles and five further places, where 0 means an empty one. The answer leaves the
        // zeros out, so seven ids remain.
        var changed = run.Play(new DeckRecordingUpdate(2, [8, 7, 6, 5], [1, 2, 3, 0, 0])).ResponseData.recording_deck;
        Assert.Equal([8, 7, 6, 5, 1, 2, 3], changed.main_card_ids.Concat(changed.sub_card_ids));
        Assert.Equal("合宿", run.Play(new DeckRecordingRename(2, "合宿")).ResponseData.deck_name);
        Assert.Equal(2, run.Play(new DeckRecordingMain(2, 1)).ResponseData.main_deck_id);
        // A guest deck takes card 1 twice, and its 0 stays in the list read back below, unlike the
        // zeros of a recording deck.
        run.Play(new DeckGuestUpdate([1, 1, 0, 4]));

        var player = Player(run);
        Assert.Equal([false, true, false, false], player.recording_deck_list.Select(static deck => deck.is_main));
        var deck = player.recording_deck_list[1];
        Assert.Equal("8 7 6 5 / 1 2 3 合宿", $"{string.Join(' ', deck.main_card_ids)} / {string.Join(' ', deck.sub_card_ids)} {deck.deck_name}");
        Assert.Equal([1, 1, 0, 4], player.guest_deck_card_ids);

        // Deck 0 takes the mark away without giving it to another deck.
        Assert.Equal(0, run.Play(new DeckRecordingMain(2, 0)).ResponseData.main_deck_id);
        Assert.DoesNotContain(Player(run).recording_deck_list, static deck => deck.is_main);
    }

    [Fact]
    public void The_rank_opens_further_places()
    {
        using var run = LogIn(SampleAccount.Weeks);
        Assert.Equal([5, 5, 5, 5], Player(run).recording_deck_list.Select(static deck => deck.sub_card_ids.Length));
    }

    public static TheoryData<CommandBase> Impossible =>
    [
        new DeckRecordingUpdate(9, [1, 2, 3, 4], [5, 6, 7]), // no such deck
        new DeckRecordingUpdate(1, [1, 2, 3], [5, 6, 7]), // a role too few
        new DeckRecordingUpdate(1, [1, 2, 3, 99], [5, 6, 7]), // no such card
        new DeckRecordingUpdate(1, [1, 2, 3, 4], [4, 6, 7]), // one card twice
        new DeckRecordingUpdate(1, [1, 2, 3, 4], [5, 6, 7, 8]), // a closed place
        new DeckRecordingRename(1, " "), // no name
        new DeckRecordingRename(1, "一二三四五六七八九十一二三四五六"), // a long name
        new DeckGuestUpdate([1, 2, 3, 99]), // somebody else's guest
    ];

    [Theory]
    [MemberData(nameof(Impossible))]
    public void What_cannot_be_is_refused_and_changes_nothing(CommandBase command)
    {
        using var run = LogIn();
        var before = JsonSerializer.Serialize(Player(run), WithFields);
        Assert.Throws<InvalidOperationException>(() => run.Play(command));
        Assert.Equal(before, JsonSerializer.Serialize(Player(run), WithFields));
    }

    [Fact]
    public void Only_a_whole_deck_records_and_only_its_cast_is_all_different()
    {
        using var run = LogIn(SampleAccount.Everything);
        var cards = Player(run).card_list;
        // Cards whose master_id agrees without its last two digits are of one heroine. The group
        // needs more than two, for three of its ids are used below.
        var pair = cards.GroupBy(static card => card.master_id / 100).First(static own => own.Count() > 2).Select(static card => card.id).ToArray();
        // Three cards from three other groups, so that the pair is the sole repetition in the
        // decks below.
        long[] others = [.. cards.Where(card => card.master_id / 100 != cards.First(first => first.id == pair[0]).master_id / 100)
            .DistinctBy(static card => card.master_id / 100).Take(3).Select(static card => card.id)];

        Assert.Throws<InvalidOperationException>(() => run.Play(new DeckRecordingUpdate(2, [pair[0], pair[1], others[0], others[1]], [])));
        // The same heroine may stand in one role and twice in the further places.
        run.Play(new DeckRecordingUpdate(2, [pair[0], others[0], others[1], others[2]], [pair[1], pair[2]]));
        // Four roles and two further cards can be stored, but a deck with places left empty can't
        // become the main one.
        Assert.Throws<InvalidOperationException>(() => run.Play(new DeckRecordingMain(2, 1)));
    }
}
