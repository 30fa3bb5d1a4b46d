/*
 * Checks in which order CardSort puts cards and which ones its filters let through. The
 * constructor gives the player five cards, and xUnit builds the class anew for each case, so no
 * case sees the changes of another. By makes the settings for a main and a second order, and a
 * test then sets bits in FilterList where it needs them. Results are compared by card ids, mostly
 * as a whole list.
 */
using BRIO;
using BRIO.Menu.Recording;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Cards;

public sealed class CardSortTests : PlayerTest
{
    private readonly CardModel[] cards;

    /// <summary>
    /// The values are chosen for their ties and edges: three cards share level 10, two have no
    /// intimacy, 99 lies just below 100, and the times do not follow the ids.
    /// </summary>
    public CardSortTests() => cards = User.AddCard(
    [
        Card(1, 101, level: 50, intimacy: 100, at: 4), Card(2, 203, level: 10, intimacy: 99, at: 1), Card(3, 302, level: 10, intimacy: 0, at: 3),
        Card(4, 403, level: 10, intimacy: 300, at: 2), Card(5, 501, level: 20, intimacy: 0, at: 5),
    ]);

    /// <summary>
    /// The second order keeps its default direction; only its type is set.
    /// </summary>
    private static CardListSortData By(SortType main, SortOrder order, SortType sub = SortType.None, bool isReverse = false)
    {
        var data = new CardListSortData("", SortControllerType.Invalid) { IsReverse = isReverse };
        (data.SortDataList[0].SortType, data.SortDataList[0].SortOrder, data.SortDataList[1].SortType) = (main, order, sub);
        return data;
    }

    /// <summary>
    /// Cards 2, 3 and 4 share level 10 and came at 1, 3 and 2, so the tie is settled as 2, 4, 3.
    /// Reversing turns the finished list round, ties included. With rarity as the second order,
    /// card 3 comes before 2 and 4, which are again equal and stand by time.
    /// </summary>
    [Theory]
    [InlineData(SortType.Level, SortOrder.Descending, SortType.None, false, new long[] { 1, 5, 2, 4, 3 })]
    [InlineData(SortType.Level, SortOrder.Descending, SortType.None, true, new long[] { 3, 4, 2, 5, 1 })]
    [InlineData(SortType.Level, SortOrder.Ascending, SortType.Rarity, false, new long[] { 3, 2, 4, 5, 1 })]
    [InlineData(SortType.Intimacy, SortOrder.Descending, SortType.CardId, false, new long[] { 4, 1, 2, 3, 5 })]
    [InlineData(SortType.Rarity, SortOrder.Descending, SortType.Date, false, new long[] { 2, 4, 3, 1, 5 })]
    public void Equal_cards_stand_in_the_order_in_which_they_came(SortType main, SortOrder order, SortType sub, bool isReverse, long[] expected) =>
        Assert.Equal(expected, Ids(CardSort.Do(cards, By(main, order, sub, isReverse))));

    [Fact]
    public void Cards_without_any_difference_keep_their_places()
    {
        // Forty, because an unstable sort may leave a short list in place by luck: Array.Sort, for
        // one, uses insertion sort for small ranges.
        CardModel[] same = [.. Enumerable.Range(1, 40).Select(static id => new CardModel(Card(id, 101), true))];
        Assert.Equal(Ids(same), Ids(CardSort.Do(same, new CardListSortData("", SortControllerType.RecordingGuest))));
    }

    /// <summary>The latest times that the settings must still be able to sort by lie beyond 32 bits.</summary>
    [Fact]
    public void The_list_for_selling_shows_the_commonest_and_latest_first()
    {
        long[] times = [5_000_000_000, 1, 6_000_000_000];
        CardModel[] list = [.. times.Select(static (at, i) => new CardModel(Card(i + 1, 101, at: at), true)), cards[1]];
        // The three common cards come first, latest to earliest: 3, 1, 2. The second 2 is the
        // rarer card from the shared list, which has the same id.
        Assert.Equal([3, 1, 2, 2], Ids(CardSort.Do(list, new CardListSortData("", SortControllerType.Sell))));
    }

    /// <summary>
    /// The bits of one filter are alternatives. Heroine n has bit n - 1, so 0b10010 finds heroines
    /// 2 and 5. The lowest bit of Level finds the card at 50, that of Intimacy the cards with 100
    /// and 300, but not the one with 99.
    /// </summary>
    [Theory]
    [InlineData(FilterType.Rarity, 0b100, new long[] { 2, 4 })]
    [InlineData(FilterType.Level, 0b1, new long[] { 1 })]
    [InlineData(FilterType.Intimacy, 0b1, new long[] { 1, 4 })]
    [InlineData(FilterType.Heroine, 0b10010, new long[] { 2, 5 })]
    [InlineData(FilterType.Attribute, 0b1110, new long[0])]
    [InlineData(FilterType.Event, 0b1, new long[0])]
    [InlineData(FilterType.Follow, 0b10, new long[] { 1, 2, 3, 4, 5 })]
    public void A_filter_lets_through_what_has_one_of_its_bits(FilterType type, int bits, long[] expected)
    {
        var data = By(SortType.CardId, SortOrder.Ascending);
        Assert.False(data.IsFiltered);
        data.FilterList[(int)type] = bits;
        Assert.True(data.IsFiltered);
        Assert.Equal(expected, Ids(CardSort.Do(cards, data)));
    }

    [Fact]
    public void Cards_are_marked_while_an_event_rewards_one_of_their_aptitudes()
    {
        var now = TimeManager.Instance.GetCurrentTime();
        // The first event runs for another minute, and the second is over already, so only
        // aptitude 1 can mark a card.
        Master.SetEventMaster(
        [
            new() { id = 1, end_at = now + 60, proper_list = [new() { proper_id = 1 }] },
            new() { id = 2, end_at = now - 1, proper_list = [new() { proper_id = 2 }] },
        ]);
        var data = By(SortType.CardId, SortOrder.Ascending);
        data.FilterList[(int)FilterType.Event] = 0b1;

        Assert.Equal(5, CardSort.Do(cards, data).Length);
        // One second past the end of the first event. The same settings now find nothing, so the
        // time is looked at when the list is sorted; with no event running, the filter passes no
        // card.
        Run.Step(61);
        Assert.Empty(CardSort.Do(cards, data));
    }

    [Fact]
    public void For_a_role_cards_are_sorted_by_what_they_would_earn_in_it()
    {
        AttributeType[] turns = [AttributeType.Voice, AttributeType.Voice, AttributeType.Mental];
        var stage = new RecordingStageMasterModel(RecordingType.Normal, 1, 0, 1, LevelType.Expert, 0, "", 0, 0, turns, 1, 0, []);
        var param = new RecordingParameterModel(stage, [new(new(1, 1, 0, 1, [2, 3]))]);
        var learned = Card(6, 601);
        // Card 6 has all its aptitudes open but usual parameters, while card 7 has higher
        // parameters and has learnt nothing more.
        learned.proper_unlock_list = [true, true];
        CardModel[] list = [.. cards, User.AddCard(learned), User.AddCard(Card(7, 701, 110))];
        var data = new CardListSortData("", SortControllerType.RecordingMain);

        // Aptitudes outweigh the better parameters in the main role. In the other role, below,
        // card 7 comes first.
        Assert.Equal([6, 7], Ids(CardSort.DoRecording(list, data, param, 0, isMain: true))[..2]);
        // Sorting leaves the earnings on the card itself, so they are read before the next call
        // sorts for the other role.
        Assert.Equal(375, list[5].RecordingCutParam!.Total);
        Assert.Equal([7], Ids(CardSort.DoRecording(list, data, param, 0, isMain: false))[..1]);

        // All have both aptitudes, learnt or not.
        data.FilterList[(int)FilterType.Proper] = 0b100;
        Assert.Equal(7, CardSort.DoRecording(list, data, param, 0, isMain: true).Length);
        // The bits go by how many aptitudes match, from none upwards. Bit 2 let all seven through,
        // so bits 0 and 1 have nobody left.
        data.FilterList[(int)FilterType.Proper] = 0b011;
        Assert.Empty(CardSort.DoRecording(list, data, param, 0, isMain: true));
    }
}
