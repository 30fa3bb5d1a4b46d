/*
 * Checks what a CardModel works out from the server's data and the master tables: growth, steps,
 * limits, skills, copies and pictures, and how a heroine's power adds up from her cards. Most
 * tests build the data with Card, change single fields and only then make the model from it.
 * Models made from a master id alone serve as previews. Where a request goes out, the test answers
 * it with Succeed or Fail and runs two frames before it looks at the result.
 */
using System.Globalization;
using BRIO;
using Game.Tests.Data;
using Xunit;

namespace Game.Tests.Cards;

public sealed class CardModelTests : PlayerTest
{
    /// <summary>From 100 at the first level to 1000 at the fiftieth; each value in between is rounded up.</summary>
    [Theory]
    [InlineData(1000, 1, 100)]
    [InlineData(1000, 2, 119)]
    [InlineData(1000, 25, 541)]
    [InlineData(1000, 50, 1000)]
    [InlineData(2000, 2, 101)]
    [InlineData(2000, 25, 316)]
    [InlineData(2000, 50, 1000)]
    public void Parameters_grow_along_a_curve(int coefficient, int level, int expected)
    {
        // The changed values have to be set in the master before the model is made and asked for
        // its parameters.
        var values = ServerValues;
        values.training_coefficient = coefficient;
        Master.SetMaster(values);

        Assert.Equal(expected, new CardModel(Card(1, 103), true).CalcParameter(level).Mental);
    }

    /// <summary>
    /// The curve gives 119 at level 2, so this card has 7 more than its curve. The same 7 are added
    /// to the 541 of level 25, which makes 548.
    /// </summary>
    [Fact]
    public void What_a_card_has_beyond_its_curve_it_has_at_every_level() =>
        Assert.Equal(541 + 7, new CardModel(Card(1, 103, parameter: 119 + 7, level: 2), true).GetParameterFromLevel(25).Voice);

    [Fact]
    public void A_card_takes_what_the_server_knows_and_looks_up_the_rest()
    {
        var data = Card(5, 203, intimacy: 250, level: 20);
        (data.tree_step, data.overlimit, data.reserve_card_ids, data.proper_unlock_list) = (6, 1, [11, 12, 13], [false, true]);
        var card = new CardModel(data, true);

        // The server's tree step 6 is past the last board. Step and StepId become 5, and CapedStep
        // stops at 4, the last board's index; that is why both 4 and 5 count as the current step
        // below.
        Assert.Equal((5, 5, 4), (card.Step, card.StepId, card.CapedStep));
        Assert.Equal([4, 5], Enumerable.Range(0, 6).Where(card.IsCurrentStep));
        // With one limit break the card may reach level 20 and stands there, so it is at its limit
        // but not at the highest level of all.
        Assert.Equal((20, 190, true, false), (card.LimitLevel, card.LimitLevelExp, card.IsLevelLimit, card.IsLevelMax));
        // An intimacy of 250 gives a rate of 2.5, and the rank is its whole part.
        Assert.Equal((2, 2.5f, false), (card.IntimacyRank, card.IntimacyRate, card.IsIntimacyMax));
        // The first aptitude is open from the start. The server's two flags speak of the second
        // and third, so false and true leave 1 and 3.
        Assert.Equal([1, 3], card.UnlockedProperList.Select(proper => proper.Id));
        Assert.Equal([0, 0, 1, 2], card.RecordingSkillList.Select(skill => skill.UnlockOverlimit));
        Assert.Equal((2, 0), (card.RecordingMainSkillList.Length, card.RecordingSubSkillList.Length));
        Assert.Equal("声野2", card.FullName);
        Assert.Equal((ItemTypeId.MemoryNote, 500), (card.SellMaster!.ItemTypeId, card.SellMaster.Currency));
    }

    /// <summary>A property that the copy forgets differs here. These tell of the place where a card is shown, not of the card.</summary>
    [Fact]
    public void A_copy_has_all_that_its_card_has()
    {
        // A new property is compared unless its name is added here, so only what depends on the
        // place of display belongs in this list.
        string[] ofThePlace =
        [
            nameof(CardModel.IsReserve), nameof(CardModel.HasEventBonus), nameof(CardModel.RecordingCutParam), nameof(CardModel.RecordingProperMatchCount),
            nameof(CardModel.IsFollow),
        ];
        var card = new CardModel(Card(5, 203, intimacy: 250, level: 20), true);
        // Indexers are left out because GetValue cannot read them without an index.
        var properties = Array.FindAll(typeof(CardModel).GetProperties(), property =>
            property.GetIndexParameters().Length == 0 && !ofThePlace.Contains(property.Name));
        // A forgotten property would keep its default in the copy and could look equal by chance.
        // Writing 1, which becomes true for a bool, makes most defaults differ.
        foreach (var property in properties.Where(static property => property.CanWrite && property.PropertyType.IsPrimitive))
            property.SetValue(card, Convert.ChangeType(1, property.PropertyType, CultureInfo.InvariantCulture));
        var copy = new CardModel(card);
        Assert.All(properties.Where(static property => property.CanWrite), property => Assert.Equal(property.GetValue(card), property.GetValue(copy)));
    }

    /// <summary>
    /// A count above the number of copies gives all of them, and so does -1. A number further below
    /// zero, here -5, gives none.
    /// </summary>
    [Theory]
    [InlineData(10, new long[] { 11, 12, 13 })]
    [InlineData(2, new long[] { 11, 12 })]
    [InlineData(-1, new long[] { 11, 12, 13 })]
    [InlineData(-5, new long[0])]
    public void Copies_are_counted_from_the_first(int count, long[] expected)
    {
        var data = Card(5, 203);
        data.reserve_card_ids = [11, 12, 13];
        Assert.Equal(expected, new CardModel(data, true).GetReserveCardIdList(count));
    }

    [Fact]
    public void A_full_preview_has_all_that_a_card_can_reach()
    {
        var card = new CardModel(203, 0, isMax: true, isReserve: false);

        Assert.Equal((50, 4, 5, 300), (card.Level, card.Overlimit, card.Step, card.Intimacy));
        // The curve's end, five steps, and of the board the panels for technic and for all
        Assert.Equal([1000 + 5 + 5, 1000 + 10 + 10 + 5, 1000 + 15 + 5, 1000 + 20 + 5], card.Parameter.ToArray());
        Assert.Equal(3, card.UnlockedProperList.Length);
        // The master's final value is the curve's end alone, without the steps and panels that the
        // preview above adds.
        Assert.Equal(1000, Master.GetCard(203)!.FinalParameter.Voice);

        var fresh = new CardModel(203, 0, isMax: false, isReserve: false);
        Assert.Equal([1, 1, 0, 0], fresh.RecordingSkillList.Select(skill => skill.Level));
        // A card that has just come has its first two skills at level 1, the later two at 0, and
        // only the first aptitude open.
        Assert.Equal([true, false, false], fresh.ProperList.Select(proper => proper.IsUnlock));
    }

    [Fact]
    public void Only_the_players_own_card_in_bloom_asks_before_it_changes_its_picture()
    {
        var data = Card(5, 203);
        var closed = new CardModel(data, true);
        _ = closed.RequestImageChange();
        // A card that is not in bloom sends nothing at all.
        Assert.Empty(Waiting);

        data.is_blooming = true;
        var card = new CardModel(data, true);
        _ = card.RequestImageChange();
        Assert.Equal(1, Sent<Quill.Network.CardChangeImage>().Request.is_change_image);
        // The picture stays as it is until the server agrees, so a refusal leaves nothing to take
        // back.
        Assert.False(card.IsChangeImage);
        Fail();
        Run.Frames(2);
        Assert.False(card.IsChangeImage);
        // The refusal must not block the card: a second request goes out and succeeds.
        _ = card.RequestImageChange();
        Succeed();
        Run.Frames(2);
        Assert.Equal((true, 2), (card.IsChangeImage, card.CostumeId));

        // A preview belongs to nobody, so it changes at once, without an answer from the server.
        var preview = new CardModel(203, isMax: false, isBlooming: true, isChangeImage: false);
        _ = preview.RequestImageChange();
        Assert.True(preview.IsChangeImage);
    }

    [Fact]
    public void Skills_show_what_rises_with_the_next_level()
    {
        var card = new CardModel(Card(5, 203), true);
        var next = $"<color={UIManager.Instance.ColorPresetList.GetHtmlRGBString(ColorPresetType.Addition)}>";
        const string same = "<color=#2B6DB0>", end = "</color>";

        Assert.Equal($"{same}30{end}% {same}15{end}% +{same}2{end}", card.LessonSkill.Description);
        // Only numbers that rise take the colour for additions. The 30 and 15 become 35 and 16.5,
        // while the 2 stays and keeps its usual colour.
        Assert.Equal($"{next}35{end}% {next}16.5{end}% +{same}2{end}", card.LessonSkill.NextLevelDescription);
        Assert.Equal($"{same}40{end}% {next}22{end}% {next}11{end}%", card.RecordingSkillList[0].NextLevelDescription);

        // At the highest level there is no next one, so the text repeats the present level without
        // any added colour.
        card.LessonSkill.SetLevel(5);
        Assert.True(card.LessonSkill.IsLevelMax);
        Assert.Equal(card.LessonSkill.Description, card.LessonSkill.NextLevelDescription);

        // The fourth skill opens at the second limit break, and its message names that number.
        var locked = card.RecordingSkillList[3];
        Assert.Equal((false, "限界突破2回目で解放", 1000), (locked.IsUnlock, locked.LockMessage, locked.TriggerRate));
    }

    /// <summary>Each card's power is cut before the bonds raise the sum.</summary>
    [Theory]
    [InlineData(25, new[] { 250 }, new[] { 3, 2, 1, 0, 0 }, 1590)]
    [InlineData(0, new[] { 250 }, new[] { 3, 2, 1, 0, 0 }, 1060)]
    [InlineData(0, new[] { 13, 13 }, new[] { 1, 0, 0, 0, 0 }, 104)]
    [InlineData(50, new int[0], new int[0], 0)]
    public void A_heroines_power_comes_from_her_cards_skills_and_bonds(int bonds, int[] parameters, int[] skills, int expected)
    {
        // The numbers fit four parameters per card and one percent for each skill level: 4 × 250
        // with six levels gives 1060, and 25 bonds raise it by half to 1590. With 13 and one level
        // a card has 52.52, cut to 52, so two make 104; cutting only the sum would give 105.
        User.AddCard([.. parameters.Select((parameter, i) =>
        {
            var card = Card(i + 1, 201 + i, parameter);
            card.lesson_actor_skill.level = skills[0];
            card.actor_skill_list = [.. skills.Skip(1).Select(level => new Quill.Network.Common.CardData.ActorSkillData { level = level })];
            return card;
        })]);
        // A strong card of another heroine, which must add nothing to the power or the level of
        // heroine 2.
        User.AddCard(Card(9, 301, 5000));

        var heroine = new HeroineModel(new() { id = 2, bonds_level = bonds });
        heroine.UpdateHeroineStatus();

        Assert.Equal(expected, heroine.Status!.TotalPower);
        // Every card here is at level 1, so the levels add up to the number of her cards.
        Assert.Equal(parameters.Length, heroine.Status.TotalLevel);
    }
}
