using BRIO;
using BRIO.Menu.Card;
using Game.Tests.Data;
using Xunit;

namespace Game.Tests.Cards;

/// <summary>What the game chooses for a player who leaves it to the game. Items are written as id×quantity.</summary>
public sealed class GrowthChoiceTests : PlayerTest
{
    private static string Text(IEnumerable<ItemModel> items) => string.Join(' ', ItemModel.Total(items).Select(static item => $"{item.Id}×{item.Quantity}"));

    /// <summary>The card needs 90 for its highest level. Thin books bring 36, thick ones 360.</summary>
    [Theory]
    [InlineData(5, 1, "2×3")] // small ones are enough
    [InlineData(2, 1, "2×0 3×1")] // the thick one alone is enough
    [InlineData(2, 0, "2×2")] // all there is
    [InlineData(0, 0, "")]
    public void Training_wastes_little(int thin, int thick, string expected)
    {
        User.SetItemQuantity(ItemModel.CreateTypeId(ItemType.CardExp, 2), thin);
        User.SetItemQuantity(ItemModel.CreateTypeId(ItemType.CardExp, 3), thick);
        Assert.Equal(expected, Text(new CardTrainingModel(new CardModel(Card(1, 103), true), null).SelectMaterialFull([])));
    }

    [Fact]
    public void What_is_chosen_already_is_not_chosen_again()
    {
        var thin = User.SetItemQuantity(ItemModel.CreateTypeId(ItemType.CardExp, 2), 3);
        var model = new CardTrainingModel(new CardModel(Card(1, 103), true), null);
        Assert.Equal("2×1", Text(model.SelectMaterialFull([new ItemModel(thin.TypeId, 2)])));
        Assert.Equal(1, model.GetMaxMaterialCount(2, [new ItemModel(thin.TypeId, 2)]));
    }

    /// <summary>The next level takes 20.</summary>
    [Theory]
    [InlineData(1, 2, 2, 3, "1×2 2×1")] // 30 % each are not enough, so one of 45 % comes along
    [InlineData(3, 4, 4, 2, "3×4")] // exactly 100 % without the better ones
    [InlineData(5, 2, 6, 2, "6×2")]
    [InlineData(7, 3, 8, 2, "8×2 7×3")] // never enough: the best first
    [InlineData(7, 12, 8, 0, "7×10")] // no more than ten
    public void Skills_are_made_sure_of_with_simple_things(int first, int firstCount, int second, int secondCount, string expected)
    {
        User.SetItemQuantity(ItemModel.CreateTypeId(ItemType.Skill, first), firstCount);
        User.SetItemQuantity(ItemModel.CreateTypeId(ItemType.Skill, second), secondCount);
        var card = new CardModel(Card(1, 103), true);
        card.LessonSkill.SetLevel(2, 5);
        Assert.Equal(expected, Text(new CardSkillModel(card, null).GetAutoSelectMaterialList(card.LessonSkill)));
    }
}
