/*
 * Checks how a grant from the server is turned into a result that updates the player's items,
 * stamina and cards and lists which kinds were added or changed. Grant builds the answer, and the
 * test applies it to a player whose amounts are partly set beforehand, because the lists depend on
 * the difference between old and new.
 */
using BRIO;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Items;

public sealed class ItemGetTests : PlayerTest
{
    private static Common.ItemGetResultData Grant(params Common.StaminaData[] staminas) => new()
    {
        gift_item_list = [new() { type = 11, id = 1, quantity = 3 }],
        player = new()
        {
            free_gem = 30, charge_gem = 5, currency = 700, friend_point = 20, stamina_list = staminas,
            add_card_list = [Card(9, 101)],
            item_list = [new() { type = 6, id = 1, quantity = 4 }, new() { type = 6, id = 2, quantity = 1 }, new() { type = 8, id = 1, quantity = 2 }],
        },
    };

    [Fact]
    public void A_grant_is_given_once_and_tells_what_is_new()
    {
        Assert.Null(ItemGetResultModel.Create(null));
        // Without any stamina the grant yields no result, and the gems still at zero show that
        // nothing of it was applied.
        Assert.Null(ItemGetResultModel.Create(Grant()));
        Assert.Equal(0, User.GetItem(ItemTypeId.GemTotal).Quantity);

        // The sweets are owned already, so going from 1 to 4 counts as updated but not as added.
        // The books start at zero and therefore appear in both lists.
        User.SetItemQuantity(ItemTypeId.StaminaLP50, 1);
        User.SetItemQuantity(ItemTypeId.StaminaLP100, 1);
        var result = ItemGetResultModel.Create(Grant(new Common.StaminaData { type = 1, current = 7, max = 10 }))!;
        Assert.Equal([ItemType.Card, ItemType.CardExp], result.AddedItemTypeList);
        Assert.Equal([ItemType.StaminaRecovery, ItemType.CardExp], result.UpdatedItemTypeList);
        Assert.Same(User.GetItem(ItemTypeId.StaminaLP50), result.UpdateItemList[0]);
        // The total of the gems is the free and the charged ones together: 30 + 5 = 35.
        Assert.Equal((35, 700, 7, 1, 4), (User.GetItem(ItemTypeId.GemTotal).Quantity, User.GetItem(ItemTypeId.CurrencyCoin).Quantity,
            User.GetStamina(StaminaType.Lesson)!.Current, User.CardCount, result.UpdateItemList[0].Quantity));
        Assert.Equal(3, Assert.Single(result.GiftList).Quantity);

        ItemType[] rewards = [ItemType.Costume, ItemType.Costume, ItemType.Gem, ItemType.Degree];
        result.AddExtraItemType(Array.ConvertAll(rewards, static type => new ItemModel(type, 1, 1)));
        // The second costume adds nothing, as a kind is listed once, and gems are left out.
        Assert.Equal([ItemType.Card, ItemType.CardExp, ItemType.Costume, ItemType.Degree], result.AddedItemTypeList);
    }
}
