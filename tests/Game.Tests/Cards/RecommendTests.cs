/*
 * Checks the decks that the game proposes and the points a recording brings. Lesson and recording
 * proposals are first compared with small hand-made collections. The main cast is then compared,
 * over many random players and stages, with what TryAll finds by trying every combination of a
 * pool of candidates. Stage and Fill draw from a seeded generator, so a failing round can be
 * repeated as long as the order of the draws stays the same.
 */
using BRIO;
using BRIO.Menu.Recording;
using Engine;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Cards;

public sealed class RecommendTests : PlayerTest
{
    private static readonly LinkBonusModel[] None = [];

    /// <summary>
    /// Adds cards to the player, whereas SetPlayerData sets up the whole player anew.
    /// </summary>
    private static void Own(params Common.CardData[] cards) => User.AddCard(cards);

    /// <summary>Heroines 1 to 4 are unit 1, 5 to 8 unit 2.</summary>
    [Theory]
    [InlineData(LessonDeckRecommendType.ALL, 0, 0, new long[] { 11, 21, 51, 63 })]
    [InlineData(LessonDeckRecommendType.Unit, 1, 0, new long[] { 11, 21, 42, 63 })]
    [InlineData(LessonDeckRecommendType.Unit, 2, 0, new long[] { 21, 51, 63, 71 })]
    [InlineData(LessonDeckRecommendType.LinkBonus, 0, 2, new long[] { 21, 42, 51, 63 })]
    [InlineData(LessonDeckRecommendType.LinkBonus, 2, 2, new long[] { 42, 51, 63, 71 })]
    public void Lessons_get_cards_whose_intimacy_can_grow(LessonDeckRecommendType type, int unit, int bonus, long[] expected)
    {
        // 42 has reached the end of its intimacy.
        Own(Card(11, 102, intimacy: 50), Card(21, 202, intimacy: 90), Card(22, 201, intimacy: 10), Card(42, 402, intimacy: 200),
            Card(51, 502, intimacy: 60), Card(63, 603), Card(71, 701));
        // The proposal has one card for each heroine. Unit 1 offers 11, 21 and 42, the last in
        // spite of its full intimacy, and 63 fills the fourth place.
        var deck = new LessonDeckModel(new() { card_ids = [11, 21] });

        Assert.Equal(expected, Ids(deck.GetRecommend(type, unit, bonus == 0 ? None : [new LinkBonusModel(bonus)])));
        // Without a valid type the deck's present cards come back.
        Assert.Equal([11, 21], Ids(deck.GetRecommend(LessonDeckRecommendType.Invalid, unit, None)));
    }

    [Fact]
    public void A_recording_deck_is_proposed_as_a_whole_or_in_part_and_never_changed()
    {
        // The cards get weaker from 1 to 6, and cards 1 and 2 are both of heroine 1.
        Own(Card(1, 101, 500), Card(2, 102, 400), Card(3, 201, 300), Card(4, 301, 200), Card(5, 401, 100), Card(6, 501, 50));
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = [6, 5], sub_card_ids = [1, 4, 0] });
        const RecordingDeckRecommendAttrType total = RecordingDeckRecommendAttrType.Total;

        // Card 2 is passed over because its heroine is already cast. Card 1 moves up from the
        // supporting part and leaves its place there empty.
        Assert.Equal([1, 3, 0, 4, 0], Ids(deck.GetRecommend(RecordingDeckRecommendEditType.Main, total, null, null, null)));
        // Supporting cards may share a heroine, so 1 and 2 both come in.
        Assert.Equal([6, 5, 1, 2, 3], Ids(deck.GetRecommend(RecordingDeckRecommendEditType.Sub, total, null, null, null)));
        Assert.Equal([1, 3, 2, 4, 5], Ids(deck.GetRecommend(RecordingDeckRecommendEditType.All, total, null, null, null)));
        // The heroines of the bonus go before stronger cards: 4 and 5 take the roles, and the rest
        // support by strength.
        Assert.Equal([4, 5, 1, 2, 3], Ids(deck.GetRecommend(RecordingDeckRecommendEditType.All, total, [new LinkBonusModel(2)], null, null)));
        Assert.Equal([1, 4, 0], Ids(deck.SubDeck.CardList));

        // With nobody left for the second role, no card of the first one's heroine may slip into it.
        User.SetPlayerData(new Player.Answer { master = ServerValues, card_list = [Card(1, 101), Card(2, 102)] });
        Assert.Equal([1, 0, 2, 0, 0], Ids(deck.GetRecommend(RecordingDeckRecommendEditType.All, total, null, null, null)));
    }

    private static RecordingParameterModel Stage(SeededRandom random, int roles)
    {
        // The draws happen in this order, and the aptitudes follow. Another draw in between would
        // change the stage that a seed gives.
        var (own, turns) = (Attribute(), new[] { Attribute(), Attribute(), Attribute() });
        var master = new RecordingStageMasterModel(RecordingType.Normal, 1, 0, 1, LevelType.Expert, 0, "", own, 0, turns, 1, 0, []);
        return new(master, [.. Enumerable.Range(0, roles).Select(_ => new RecordingCastModel(new(1, 1, 0, 1, [random.Range(1, 4), random.Range(1, 4)])))]);

        AttributeType Attribute() => (AttributeType)random.Range(1, 5);
    }

    /// <summary>Cards that differ little, so that bonuses, aptitudes and the order of equally good ones decide.</summary>
    private static void Fill(SeededRandom random, int heroines, int cards, int spread)
    {
        User.SetPlayerData(new Player.Answer
        {
            master = ServerValues,
            heroine_list = [.. Enumerable.Range(1, heroines).Select(id => new Player.Answer.HeroineData
            {
                id = id, bonds_skill_list = [new() { id = 1, level = random.Range(0, 3) }],
            })],
            link_bonus_list = [.. Enumerable.Range(1, 3).Select(id => new Common.LinkBonusData { id = id, level = random.Range(0, 3) })],
            card_list = [.. Enumerable.Range(1, cards).Select(id =>
            {
                // The hundreds of a master id give the heroine, so one heroine can have several
                // cards here.
                var card = Card(id, 100 * random.Range(1, heroines + 1) + random.Range(1, 4));
                card.parameters = new() { vital = Value(), unique = Value(), mental = Value(), talent = Value() };
                card.proper_unlock_list = [random.Range(0, 2) == 0, random.Range(0, 2) == 0];
                return card;
            })],
        });

        // A spread of 3 gives 100, 101 or 102, so equal cards are frequent.
        int Value() => 100 + random.Range(0, spread);
    }

    [Fact]
    public void The_main_cast_is_what_trying_every_combination_finds()
    {
        var random = new SeededRandom(5);
        var found = 0;
        for (var round = 0; round < 400; round++)
        {
            var (roles, heroines) = (random.Range(1, 4), random.Range(2, 7));
            Fill(random, heroines, cards: random.Range(1, 12), spread: round % 3 == 0 ? 30 : 3);
            // The stage may have one role fewer than the deck has places.
            var param = Stage(random, roles - random.Range(0, 2));
            var guest = random.Range(0, 2) == 0 ? null : User.CardList[0];
            LinkBonusModel[] bonuses = random.Range(0, 2) == 0 ? [] : [User.LinkBonusList[random.Range(0, 3)]];
            var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = new long[roles] });

            var cast = deck.GetRecommend(RecordingDeckRecommendEditType.Main, RecordingDeckRecommendAttrType.Total, bonuses, param, guest)[..roles];

            // The heroines of the bonus are demanded first; if no cast can meet that, the search
            // runs again without them.
            var expected = TryAll(param, roles, guest, [.. bonuses.SelectMany(static bonus => bonus.Master.HeroineIds)]) ?? TryAll(param, roles, guest, []);
            // If there is no full cast at all, the places stay empty, as they were in the deck.
            Assert.Equal(Ids(expected ?? new CardModel?[roles]), Ids(cast));
            found += expected is null ? 0 : 1;
        }
        // At least half of the rounds must have a real cast, or the test could pass by comparing
        // empty ones.
        Assert.InRange(found, 200, 400);
    }

    private static CardModel[]? TryAll(RecordingParameterModel param, int roles, CardModel? guest, int[] needed)
    {
        // For each role, the best card of a heroine, with wanted heroines first and eight at most.
        // The sort is stable, so equal cards keep the player's order. The guest's heroine is left
        // out.
        CardModel[] pool = [.. Enumerable.Range(0, roles).SelectMany(role => User.CardList
            .OrderBy(card => needed.Contains(card.HeroineMaster.Id) ? 0 : 1).ThenByDescending(card => param.GetMainCutParameter(card, role).Total)
            .DistinctBy(static card => card.HeroineMaster.Id).Take(8)).Distinct().Where(card => card.HeroineMaster.Id != guest?.HeroineMaster.Id)];
        var (best, bestScore) = ((CardModel[]?)null, 0);
        for (var i = 0; i < Math.Pow(pool.Length, roles); i++)
        {
            // Reads i as a number in base pool.Length with one digit for each role. With five
            // cards, i = 7 gives card 2 for role 0 and card 1 for role 1. An empty pool gives no
            // rounds.
            CardModel[] cast = [.. Enumerable.Range(0, roles).Select(role => pool[i / (int)Math.Pow(pool.Length, role) % pool.Length])];
            int[] heroines = [.. cast.Select(static card => card.HeroineMaster.Id)];
            // Skips casts that repeat a heroine or lack a wanted one; the guest counts as present.
            if (heroines.Distinct().Count() < roles || needed.Except(heroines).Any(id => id != guest?.HeroineMaster.Id))
                continue;
            var deck = new RecordingDeckModel(DeckType.Recording, 1);
            deck.MainDeck.SetCardList(cast);
            var factor = deck.GetLinkBonusRate(guest, param.StageMaster.AttributeType);
            // Each value is rounded up on its own before adding, since rounding the sum would give
            // other scores.
            var score = param.GetMainCutParameterTotal(cast).Parameters.Sum(value => (int)MathF.Ceiling(factor * value));
            // Only a higher score replaces the best, so among equals the first cast wins. The
            // order of the loop is therefore part of the expected result.
            if (score > bestScore)
                (best, bestScore) = (cast, score);
        }
        return best;
    }

    [Fact]
    public void Wanted_heroines_who_cannot_all_play_are_not_waited_for()
    {
        Own(Card(1, 101, 500), Card(2, 201, 400), Card(3, 301, 300), Card(4, 401, 200));
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = [4, 0], sub_card_ids = [0, 0, 0] });
        var param = Stage(new SeededRandom(1), 0);

        // Bonus 3 wants heroines 1 and 3; bonus 2 wants three, one of whom the player does not know.
        Assert.Equal([3, 1], Main([new LinkBonusModel(3)], null).Order().Reverse());
        Assert.Equal([2, 1], Main([new LinkBonusModel(2)], null).Order().Reverse());
        // The guest brings heroine 1, so only 3 is still needed, and 2 is the strongest of the
        // others. Sorting the ids leaves open who plays which role.
        Assert.Equal([3, 2], Main([new LinkBonusModel(3)], User.GetCard(1)).Order().Reverse());

        // There are not enough heroines for a cast.
        User.SetPlayerData(new Player.Answer { master = ServerValues, card_list = [Card(4, 401)] });
        // One heroine cannot fill two roles, and card 4 stays alone in the first, as the deck had
        // it.
        Assert.Equal([4, 0], Main([], null));

        long[] Main(LinkBonusModel[] bonuses, CardModel? guest) =>
            Ids(deck.GetRecommend(RecordingDeckRecommendEditType.Main, RecordingDeckRecommendAttrType.Total, bonuses, param, guest))[..2];
    }

    [Fact]
    public void Points_are_rounded_value_by_value()
    {
        Own(Card(1, 101), Card(2, 201, 95), Card(3, 301, 101));
        var param = new RecordingParameterModel(Stage(new SeededRandom(1), 0).StageMaster, [new(new(1, 1, 0, 1, [1]))]);
        var deck = new RecordingDeckModel(new Common.RecordingDeckData { main_card_ids = [0, 1], sub_card_ids = [2, 3, 0] });

        // The role asks for an aptitude that all have: a tenth more, and not a point beyond.
        Assert.Equal([110, 110, 110], param.GetMainCutParameter(User.GetCard(1), 0).Parameters);
        // Support gives a tenth, rounded up: 95 becomes 10 and 101 becomes 11.
        Assert.Equal([10, 10, 10], param.GetSubParameter(User.GetCard(2)).Parameters);
        Assert.Equal([11, 11, 11], param.GetSubParameter(User.GetCard(3)).Parameters);
        // Card 1 is in the second place, which has no role, so it gets no extra tenth: 100 × 1.075
        // gives 108. The supporting 10 and 11 become 11 and 12, for three values each.
        Assert.Equal(3 * (108 + 11 + 12), param.GetRecordingPoint(deck, null, 1.075f));
        // The guest adds 95 × 1.075 = 102.125, rounded up to 103.
        Assert.Equal(3 * (108 + 11 + 12 + 103), param.GetRecordingPoint(deck, new CardModel(Card(9, 901, 95), false), 1.075f));
    }

    [Fact]
    public void Bonds_raise_only_the_players_own_cards()
    {
        User.SetPlayerData(new Player.Answer
        {
            master = ServerValues,
            heroine_list = [new() { id = 1, bonds_skill_list = [new() { id = 1, level = 3 }, new() { id = 2, level = 2 }] }],
        });
        var param = Stage(new SeededRandom(1), 0);

        Assert.Equal([166, 106], new[] { AttributeType.ALL, AttributeType.Mental }.Select(type => param.GetParamter(new CardModel(Card(1, 101), true), type)));
        // The same card built with false gets nothing from the bonds and keeps its plain 100.
        Assert.Equal(100, param.GetParamter(new CardModel(Card(1, 101), false), AttributeType.Voice));
    }
}
