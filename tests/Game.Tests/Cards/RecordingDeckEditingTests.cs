/*
 * Drives the recording deck editor through its own buttons and pickers and checks each outcome
 * twice where it matters: in the client's deck models and in what the local server holds. Every
 * test starts with the constructor, which logs in, opens the edit scene and turns to the recording
 * tab. From there a test opens a picker, changes the choice with Choose, reads Warning or
 * CanAgree, and taps okButton to send the deck. The helpers that look into a popup need one to be
 * open. Complaints is checked at the end of most tests.
 */
using BRIO;
using BRIO.Menu.Edit;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Cards;

/// <summary>Recording decks edited by hand, against the server. A player of some weeks has four whole ones, with five supporters each.</summary>
public sealed class RecordingDeckEditingTests : ScreenTest
{
    public RecordingDeckEditingTests() : base(SampleAccount.Weeks, downloads: false)
    {
        // The player has to be in the game before the scene can change, and the tab exists only
        // once the edit scene is there.
        Playing.Enter(Run);
        Open(SceneType.Edit);
        Tap("recordingTab");
    }

    private void Open(SceneType scene)
    {
        // ChangeScene only starts the change; the wait after it keeps later taps from landing on
        // the scene being left.
        SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(Run, scene);
    }

    /// <summary>
    /// Read anew from the manager at each use, so a check made after Reload sees the decks as they
    /// are then.
    /// </summary>
    private static RecordingDeckModel[] Decks => UserModelManager.Instance.RecordingDeckList;
    private CardBox Box => Account.Get<CardBox>();

    /// <summary>Taps cards of a picker's list; chosen ones lead it.</summary>
    private void Choose(params ReadOnlySpan<int> places)
    {
        foreach (var place in places)
        {
            // A place can lie outside the visible part of the list, so it is scrolled into view
            // before the tap, and the frames afterwards let the picker answer before the next one.
            Hand.ScrollTo($"ScrollItem{place}");
            Hand.Tap($"ScrollItem{place}");
            Run.Frames(3);
        }
    }

    private static string Warning => Part<Label>(Popups, "warningText").Text;
    private static bool CanAgree => Part<Button>(Popups, "okButton").Interactable;
    /// <summary>
    /// Decks are compared by card id, which still works when a reload has made new card objects; an
    /// empty place gives null.
    /// </summary>
    private static IEnumerable<long?> Ids(DeckModelBase deck) => deck.CardList.Select(static card => card?.Id);

    /// <summary>
    /// Icons are known by their object's name. Find gives null when no icon bears it, so a place
    /// beyond the list fails in the caller.
    /// </summary>
    private static EditCardIcon Icon(int place) =>
        Popups.Object.GetBelow<ScrollView>()!.Object.GetAllBelow<EditCardIcon>().Find(icon => icon.Object.Name == $"ScrollItem{place}")!;

    /// <summary>The player's cards as the picker sorts them.</summary>
    private static CardModel[] Sorted(bool isMain) =>
        CardSort.DoRecording(UserModelManager.Instance.CardList, Popups.Object.GetBelow<CardListSortController>()!.Data, null, -1, isMain);

    /// <summary>
    /// Asks the server for the player again, so that what follows tests the saved deck and not just
    /// the edited models.
    /// </summary>
    private void Reload() => Await(UserModelManager.Instance.RequestPlayer());

    [Fact]
    public void Both_halves_are_chosen_at_once_and_stay_so()
    {
        Tap("nextDeckButton", "まとめて編成");
        Run.Frames(20);
        // Taken before any tap, as the checks at the end need the old order. The freed card is the
        // first of the cast, which is also the first of the whole deck.
        var (before, freed) = (Decks[1].CardList, Decks[1].MainDeck.CardList[0]!);
        Choose(0);
        Assert.Equal(("メインキャストは4名必要です。", false), (Warning, CanAgree));

        // A heroine who has left the cast can support it; the others see that she does.
        Tap("subTab");
        Choose(0, 1, 2);
        Assert.Equal("メインキャストは4名必要です。\nサブキャストは3名以上必要です。", Warning);
        // The deck without the freed card: three of the cast and five supporters, eight in all.
        CardModel?[] chosen = [.. before[1..]];
        // Chosen cards lead the list and the others follow in sorted order, so the freed card
        // stands at 8 plus its index among the others: index 2 would be place 10. Places 0 and 1
        // then take back two of the three supporters just dropped, which makes five again.
        Choose(chosen.Length + Sorted(isMain: false).Where(card => !chosen.Contains(card)).ToList().IndexOf(freed), 0, 1);
        Assert.Equal("メインキャストは4名必要です。", Warning);
        Tap("mainTab");
        // The search begins at place 4, past the leading cards. It skips heroines already in the
        // cast and cards that support, and stops as soon as the picker can be agreed to.
        var place = 3;
        while (!CanAgree)
            if (!Icon(++place).CheckMessage(EditCardIcon.MessageFlag.SameHeroine | EditCardIcon.MessageFlag.SubBelong))
                Choose(place);
        Assert.True(Icon(place).CheckCanSelectMessage(EditCardIcon.CanSelectMessageFlag.Selected));
        Tap("okButton");
        Run.Frames(20);

        var after = Ids(Decks[1]).ToArray();
        // The other three keep their places; the newcomer fills the one that was freed.
        Assert.Equal(before[1..4].Select(static card => card?.Id), after[1..4]);
        Assert.Contains(freed.Id, after[4..]);
        Reload();
        Assert.Equal(after, Ids(Decks[1]));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void One_role_takes_a_supporter_in_exchange_and_is_compared_first()
    {
        var (before, supporter) = (Decks[0].MainDeck.CardList[0]!, Decks[0].SubDeck.CardList[0]!);
        Tap("cardList");
        Run.Frames(10);
        Assert.False(CanAgree);
        var list = Popups.Object.GetBelow<ScrollView>()!.Object;
        var blocked = list.GetAllBelow<EditCardIcon>().First(static icon => icon.CheckMessage(EditCardIcon.MessageFlag.SameHeroine));
        // A tap on a card whose heroine is already in the cast must change nothing, so the button
        // stays off.
        Hand.Tap(blocked);
        Run.Frames(3);
        Assert.False(CanAgree);

        // Looks at places 3 to 7. The checks below hold only if the pick was a supporter: the old
        // card moves to the supporters and their number stays five.
        var free = Enumerable.Range(3, 5).First(place => !Icon(place).CheckMessage(EditCardIcon.MessageFlag.SameHeroine));
        Choose(free);
        Assert.True(CanAgree);
        Assert.Equal(2, Popups.Object.GetAllBelow<EditRecordingDeckCompIcon>().Count);
        Tap("okButton");
        Run.Frames(20);
        Assert.Contains(before, Decks[0].SubDeck.CardList);
        Assert.DoesNotContain(before, Decks[0].MainDeck.CardList);
        Assert.Equal(5, Decks[0].SubDeck.CurrentCardLength);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_main_mark_comes_and_goes_and_is_only_for_whole_decks()
    {
        Tap("メインから外す");
        Assert.DoesNotContain(Decks, static deck => deck.IsMain);
        Hand.Drag("cardList", new(-300, 0));
        Run.Frames(20);
        // The drag went from the first deck to the second, and this button goes on to the third,
        // hence index 2.
        Tap("nextDeckButton", "メインにする");
        Assert.True(Decks[2].IsMain);

        // The buttons on the page follow it from deck to deck.
        Tap("subEditButton");
        Choose(0);
        Tap("okButton");
        Run.Frames(20);
        Assert.Equal(4, Decks[2].SubDeck.CurrentCardLength);
        Assert.Equal(5, Decks[0].SubDeck.CurrentCardLength);

        // Six cards fill the cast and two supporter places, one short of the three a whole deck
        // needs.
        Await(Decks[0].RequestUpdate([.. Decks[0].CardList[..6], null, null, null]));
        Tap("tab1");
        Run.Frames(20);
        // The button is expected to be missing, so a short patience keeps the wait for the failure
        // brief.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.2f }.Tap("メインにする"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_place_that_the_rank_has_just_opened_can_be_filled()
    {
        Assert.Equal(5, Decks[0].SubDeck.CardList.Length);
        // The rank is raised on the server's side; leaving for home and coming back builds the
        // edit page again with the new place.
        Account.Get<Standing>().rank = 31;
        Open(SceneType.Home);
        Open(SceneType.Edit);
        Tap("recordingTab", "subEditButton");
        // Nine chosen cards take places 0 to 8, so place 9 is the first free card.
        Choose(9);
        Tap("okButton");
        Run.Frames(20);
        Assert.Equal(6, Decks[0].SubDeck.CurrentCardLength);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_recommended_deck_is_whole()
    {
        Tap("おすすめ編成", "テクニック", "編成する");
        Run.Frames(30);
        var cast = Decks[0].MainDeck.CardList;
        Assert.Equal(UserModelManager.Instance.CardList.Max(static card => card.Parameter.Technic), cast.Max(static card => card!.Parameter.Technic));
        Assert.Equal((true, 5), (Decks[0].IsPossible, Decks[0].SubDeck.CurrentCardLength));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_refused_deck_stays_as_it_was_and_the_picker_open()
    {
        var before = Ids(Decks[0]).ToArray();
        Tap("まとめて編成", "subTab");
        Choose(0);
        // With its decks gone, the server has nothing to update and refuses the request.
        Box.recording_decks.Clear();
        Tap("okButton");
        Run.Until(static () => Popups.Object.GetBelow<ErrorPopup>().Exists());
        Tap("OK");
        Assert.Equal(before, Ids(Decks[0]));
        Tap("やめる");
        Run.Frames(20);
        Assert.Equal((false, 0), (Popups.IsOpenPopup, UI.BlockCount));
    }

    [Fact]
    public void An_answer_may_come_after_the_player_has_gone_on()
    {
        var before = Decks[0].SubDeck.CurrentCardLength;
        Tap("subEditButton");
        Choose(0);
        // Answers to deck requests take 200 frames, others one. It is set before the tap so that
        // the answer arrives when the picker and the scene are already gone.
        Run.Errands.Frames = static name => name.Contains("deck/") ? 200 : 1;
        Hand.Tap("okButton");
        Run.Frames(2);
        Popups.CloseAll(null);
        SequenceManager.Instance.ChangeScene(SceneType.Home, SceneLoadMode.Additive, LoadType.Auto, null);
        Run.Until(() => Decks[0].SubDeck.CurrentCardLength < before, seconds: 30);
        Playing.Await(Run, SceneType.Home);
        Run.Frames(60);
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_guest_card_may_stand_for_two_attributes()
    {
        var deck = UserModelManager.Instance.GuestDeck!;
        Tap("ゲスト用カード", "guestList");
        Run.Frames(10);
        var wanted = deck.CardList[1];
        // Counted in the sorted list without the card now in the first place, and with nothing
        // added for chosen cards.
        Choose(Sorted(isMain: true).Where(card => card != deck.CardList[0]).ToList().IndexOf(wanted!));
        Tap("okButton");
        Run.Frames(20);
        Assert.Equal([wanted, wanted], deck.CardList[..2]);
        Assert.Equal(wanted!.Id, Box.guest_deck[0]);
        Assert.Empty(Complaints);
    }
}
