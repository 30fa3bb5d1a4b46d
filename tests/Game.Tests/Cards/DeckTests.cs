/*
 * Checks the deck and link bonus models without a screen, with the test itself playing the server.
 * Follow starts a request and returns as soon as it waits; Sent shows what would go out, and
 * Succeed or Fail answers it and runs frames so that the model takes the answer in. Only then are
 * the counters and the deck compared. All tests share the nine cards that the constructor gives
 * the player, and some replace the player's data with their own.
 */
using BRIO;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Cards;

public sealed class DeckTests : PlayerTest
{
    /// <summary>
    /// Outcomes of the requests started by Follow. xUnit makes a new instance for each test, so
    /// both begin at 0.
    /// </summary>
    private int completed, failed;

    /// <summary>
    /// Card n has the master 100n + 1, which makes nine cards of nine different heroines.
    /// </summary>
    public DeckTests() => User.AddCard([.. Enumerable.Range(1, 9).Select(static id => Card(id, 100 * id + 1))]);

    /// <summary>
    /// Being async void, it hands control back at the first wait, so the test can look at the
    /// request and answer it. A request that needs no server is counted before the call returns.
    /// Only a NetworkException counts as failed.
    /// </summary>
    private async void Follow(Task request)
    {
        try
        {
            await request;
            completed++;
        }
        catch (NetworkException)
        {
            failed++;
        }
    }

    /// <summary>
    /// Hides the base method to add two frames, in which the code waiting for the answer goes on;
    /// without them the counters would be read too early.
    /// </summary>
    private new void Succeed(string data = "{}")
    {
        PlayerTest.Succeed(data);
        Run.Frames(2);
    }

    private new void Fail()
    {
        PlayerTest.Fail();
        Run.Frames(2);
    }

    private static CardModel Own(int id) => User.GetCard(id)!;

    /// <summary>
    /// In the first row card 3 goes to place 0. At home it changes places with card 1, giving 3 2 1
    /// 4; among guests it is only written there, so 3 appears twice. Card 0 does not exist and
    /// empties the place.
    /// </summary>
    [Theory]
    [InlineData(0, 3, new long[] { 3, 2, 1, 4 }, new long[] { 3, 2, 3, 4 })]
    [InlineData(2, 3, new long[] { 1, 2, 3, 4 }, new long[] { 1, 2, 3, 4 })]
    [InlineData(1, 5, new long[] { 1, 5, 3, 4 }, new long[] { 1, 5, 3, 4 })]
    [InlineData(1, 0, new long[] { 1, 0, 3, 4 }, new long[] { 1, 0, 3, 4 })]
    public void A_card_moves_within_a_deck_but_stays_among_the_guests(int place, int card, long[] home, long[] guests)
    {
        long[] ids = [1, 2, 3, 4];
        Assert.Equal(home, Ids(new HomeDeckModel(new() { card_ids = ids }).SwitchCardPreview(place, User.GetCard(card))));
        Assert.Equal(guests, Ids(new GuestDeckModel(ids).SwitchCardPreview(place, User.GetCard(card))));
    }

    [Fact]
    public void A_copy_of_a_card_counts_as_the_card()
    {
        var deck = new HomeDeckModel(new() { card_ids = [1, 2, 3, 4] });
        // The copy is recognised by its id, so the swap happens as it would with the card itself.
        Assert.Equal([3, 2, 1, 4], Ids(deck.SwitchCardPreview(0, new CardModel(Own(3)))));
        // The four ids agree in order, yet one copy among them is enough for the lists not to be
        // the same.
        Assert.False(deck.IsSameCardList([new CardModel(Own(1)), Own(2), Own(3), Own(4)]));
    }

    /// <summary>
    /// The index wraps in both directions: with four cards, 5 becomes 1 and -9 becomes 3, as -9 +
    /// 12 = 3. An empty deck stays at 0.
    /// </summary>
    [Theory]
    [InlineData(4, -1, 3)]
    [InlineData(4, 5, 1)]
    [InlineData(4, -9, 3)]
    [InlineData(0, -1, 0)]
    public void The_home_screen_goes_round_its_cards(int count, int index, int expected)
    {
        // Only heroine 2 is in the list, so a current heroine is found just when the card at index
        // 1 is shown.
        var deck = new HomeDeckModel(new() { card_ids = [.. Enumerable.Range(1, count)], heroine_list = [new() { id = 2 }] });
        deck.ChangeCurrent(index);
        Assert.Equal(expected, deck.GetCurrentIndex());
        Assert.Equal(expected == 1 ? 2 : null, deck.GetCurrentHeroine()?.id);
    }

    [Fact]
    public void A_deck_changes_only_with_the_servers_answer()
    {
        var deck = new LessonDeckModel(new() { id = 7, deck_name = "A", card_ids = [1, 2, 0, 9999] });
        // An id that the player does not own, 9999, leaves the place as empty as 0 does, and a
        // deck with gaps is not possible.
        Assert.Equal([1, 2, 0, 0], Ids(deck.CardList));
        Assert.False(deck.IsPossible);

        // These are the cards the deck already has, so nothing is sent and the request completes
        // at once.
        Follow(deck.RequestUpdate([Own(1), Own(2), null, null]));
        Assert.Empty(Waiting);
        Assert.Equal(1, completed);

        CardModel?[] other = [Own(2), Own(1), null, Own(4)];
        Follow(deck.RequestUpdate(other));
        Assert.Equal([2, 1, 0, 4], Sent<DeckLessonUpdate>().Request.card_ids);
        Fail();
        // After the failure the first place still holds card 1: the deck did not take over the
        // wish in advance.
        Assert.Equal((1, 1, 1), (completed, failed, Ids(deck.CardList)[0]));

        Follow(deck.RequestUpdate(other));
        // The answer differs from what was asked, with card 3 in the gap and another name. The
        // deck must follow the answer.
        Succeed("""{"lesson_deck":{"id":7,"card_ids":[2,1,3,4],"deck_name":"B"},"app_notification":{"notification_list":[{"message":"news"}]}}""");
        Assert.Equal([2, 1, 3, 4], Ids(deck.CardList));
        Assert.Equal((2, "B", true), (completed, deck.Name, deck.IsPossible));
        Assert.Contains(AppNotificationModel.Instance.NotificationList, static news => news.Message == "news");

        Follow(deck.RequestRename("C"));
        Succeed("""{"deck_name":"C!"}""");
        Assert.Equal("C!", deck.Name);
    }

    [Fact]
    public void One_lesson_deck_is_the_main_one_and_at_most_one_recording_deck()
    {
        User.SetPlayerData(new Player.Answer
        {
            master = ServerValues,
            lesson_deck_list = [new() { id = 1, is_main = true }, new() { id = 2 }],
            recording_deck_list = [new() { id = 1, is_main = true }, new() { id = 2 }],
        });

        // This deck is the main one already, so no request goes out.
        Follow(User.LessonDeckList[0].RequestMain());
        Assert.Empty(Waiting);
        Follow(User.LessonDeckList[1].RequestMain());
        Fail();
        Assert.Equal([true, false], User.LessonDeckList.Select(static deck => deck.IsMain));
        Follow(User.LessonDeckList[1].RequestMain());
        // An empty answer is enough here: the mark moves from the first deck to the second on
        // success alone.
        Succeed();
        Assert.Equal([false, true], User.LessonDeckList.Select(static deck => deck.IsMain));

        // Asking for the recording deck that is already main turns it off, so 0 is sent, and an
        // answer naming deck 0 leaves none.
        Follow(User.RecordingDeckList[0].RequestMain());
        Assert.Equal(0, Sent<DeckRecordingMain>().Request.is_main);
        Succeed("""{"main_deck_id":0}""");
        Assert.DoesNotContain(User.RecordingDeckList, static deck => deck.IsMain);
    }

    [Fact]
    public void A_recording_deck_has_a_place_for_each_role_and_those_that_the_rank_opens()
    {
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { id = 3, main_card_ids = [1, 2], sub_card_ids = [3, 4, 0] });
        Assert.Equal((AttributeType.Mental, 5, false), (deck.AttrType, deck.CardLimit, deck.IsPossible));
        // Three supporting places at rank 4, four at 5 and six at 10, with no more at 99. In the
        // other direction, place index 3 needs rank 5, index 4 needs 10, and index 6 gives 0.
        Assert.Equal([3, 4, 6, 6], new[] { 4, 5, 10, 99 }.Select(RecordingSubDeckModel.GetSubCardLimit));
        Assert.Equal([5, 5, 10, 0], new[] { 0, 3, 4, 6 }.Select(deck.SubDeck.GetSlotNeedRank));
        // Two whole cards and a tenth of two others
        Assert.Equal(220, deck.Parameter.Voice);

        // Twelve cards are handed over for two roles: two are sent as main cards and nine as
        // supporting ones, so one is left out.
        Follow(deck.RequestUpdate([.. Enumerable.Repeat(Own(5), 12)]));
        var sent = Sent<DeckRecordingUpdate>().Request;
        Assert.Equal((2, 9), (sent.main_card_ids.Length, sent.sub_card_ids.Length));
    }

    [Fact]
    public void Only_the_main_cast_may_not_repeat_a_heroine()
    {
        // Further cards of heroines 1 and 3, who are in the deck with cards 1 and 3.
        User.AddCard([Card(21, 102), Card(22, 302)]);
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = [1, 2], sub_card_ids = [3] });

        // Card 21 in place of 2 would put heroine 1 on the main cast twice. In place of 1 it would
        // not, and cards 1 and 2 may change places. Card 22 is free because heroine 3 only
        // supports.
        Assert.True(deck.CheckIsSameHeroineLimit(Own(21), Own(2)));
        Assert.False(deck.CheckIsSameHeroineLimit(Own(21), Own(1)));
        Assert.False(deck.CheckIsSameHeroineLimit(Own(1), Own(2)));
        Assert.False(deck.CheckIsSameHeroineLimit(Own(22), null));
        Assert.Equal([2, 3, 4, 5], Ids(deck.GetAfterSortCardList([Own(4), Own(3), Own(5), Own(2)])));
    }

    [Fact]
    public void In_the_tutorial_a_recording_deck_needs_no_server()
    {
        GameModel.IsTutorialEnd = false;
        var guest = new BRIO.Menu.Recording.RecordingGuestModel(new() { guest_info = new() { card_master_id = 902 }, guest_card = Card(9, 902) });
        TutorialModel.Instance.GuestList = [guest];
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = [1, 2] });

        // Nothing answers this request. The first two cards fill the two roles, the third goes to
        // the supporting part, and the guest of the tutorial is selected as well.
        Follow(deck.RequestUpdate([Own(2), Own(3), Own(4)]));

        DeckModelBase[] parts = [deck.MainDeck, deck.SubDeck, deck];
        Assert.Equal(["2 3", "4", "2 3 4"], parts.Select(static part => string.Join(' ', Ids(part.CardList))));
        Assert.Equal(1, completed);
        Assert.Same(guest, BRIO.Menu.Recording.RecordingModel.Instance.SelectGuest);
    }

    [Fact]
    public void A_festival_deck_keeps_its_name_and_ends_with_a_card_without_a_role()
    {
        var deck = new GradeFesDeckModel(new() { id = 3, deck_name = "A", main_card_ids = [1, 2, 5] });
        // The third id is the extra card, beyond the two roles.
        Assert.Equal((AttributeType.Mental, 5L), (deck.AttrType, deck.ExtraCard!.Id));

        Follow(deck.RequestRename("B"));
        Succeed("""{"deck_name":"B"}""");
        // One place is changed, but the whole deck is sent.
        Follow(deck.RequestUpdate(0, Own(4)));
        Assert.Equal([4, 2, 5], Sent<DeckGradefesUpdate>().Request.main_card_ids);
        // The answer still says A, yet the name must stay B: an update of the cards does not touch
        // it. The 0 in third place takes the extra card away.
        Succeed("""{"grade_fes_deck":{"deck_name":"A","main_card_ids":[4,2,0]}}""");

        Assert.Equal("B", deck.Name);
        Assert.Null(deck.ExtraCard);
    }

    [Fact]
    public void Link_bonuses_need_all_their_heroines_and_the_strongest_counts_first()
    {
        User.SetPlayerData(new Player.Answer
        {
            master = ServerValues,
            card_list = [.. Enumerable.Range(1, 9).Select(static id => Card(id, 100 * id + 1))],
            link_bonus_list = [new() { id = 1, level = 1, exp = 10 }, new() { id = 2 }, new() { id = 3, level = 2, exp = 30 }],
        });
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = [1, 3], sub_card_ids = [2] });

        // The supporting card of heroine 2 does not count, so bonus 1 is inactive until she comes
        // as the guest. Bonus 3 then stays in front, with 7.5 against 5 per cent.
        Assert.Equal([3], deck.GetActiveLinkBonusList(null, AttributeType.Unknown).Select(static bonus => bonus.Id));
        Assert.Equal([3, 1], deck.GetActiveLinkBonusList(Own(2), AttributeType.Unknown).Select(static bonus => bonus.Id));
        // 7.5 and 5 per cent; a bonus of the stage's attribute is half as much again.
        Assert.Equal(1.125f, deck.GetLinkBonusRate(Own(2), AttributeType.Unknown));
        // Written as a sum because the floats are compared exactly. Voice raises bonus 1 from 5 to
        // 7.5 per cent; bonus 3 stays as it was.
        Assert.Equal(1 + 0.075f + 0.075f, deck.GetLinkBonusRate(Own(2), AttributeType.Voice));
        Assert.Equal(1, new RecordingDeckModel(DeckType.Recording, 1).GetLinkBonusRate(null, AttributeType.Voice));

        var lesson = new LessonDeckModel(new() { card_ids = [1, 2, 3, 0] });
        Assert.Equal(2, lesson.GetUnlockedLinkBonusCount());
        Assert.Equal([2, 0], User.LinkBonusList[..2].Select(bonus => lesson.IsLinkBonusActive(bonus) ? lesson.GetLinkBonusMatchCount(bonus) : 0));

        // Bonus 2 has no level yet. Passed as the one that may be unlocked, it is listed only for
        // the deck that has its heroines.
        var unlockable = new LinkBonusModel(2);
        Assert.Equal([1, 3], User.GetLessonableLinkBonusList(lesson, unlockable).Select(static bonus => bonus.Id));
        lesson = new LessonDeckModel(new() { card_ids = [3, 4, 5, 1] });
        Assert.Equal([2, 3], User.GetLessonableLinkBonusList(lesson, unlockable).Select(static bonus => bonus.Id));
    }

    [Fact]
    public void A_link_bonus_grows_up_to_its_last_level()
    {
        var bonus = new LinkBonusModel(new Common.LinkBonusData { id = 1, level = 1, exp = 15 });
        // Progress is measured within the level. With level 1 reached at 10 and level 2 at 30, 15
        // is 5 of 20, or 0.25.
        Assert.Equal((0.25f, 5f, "7.5"), (bonus.Exp01, bonus.GetEffectRate(AttributeType.Mental), bonus.GetDescription(AttributeType.Voice)));

        var copy = new LinkBonusModel(bonus);
        copy.AddExp(20);
        Assert.Equal((2, 5f), (copy.Level, copy.GetEffectRate(AttributeType.Mental)));
        // 35 + 1000 is cut to 60, where the last level counts as full. The bonus that was copied
        // keeps its own 15.
        copy.AddExp(1000);
        Assert.Equal((3, 60, true, 1f), (copy.Level, copy.Exp, copy.IsLevelMax, copy.Exp01));
        Assert.Equal((1, 15), (bonus.Level, bonus.Exp));
        Assert.Equal(0, new LinkBonusModel(1).Exp01);
    }
}
