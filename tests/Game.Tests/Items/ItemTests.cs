/*
 * Checks the item model by itself: how its key is built, how lists are stacked, and what it reads
 * from the master tables about names, pages and expiry. Most tests build a model from a type, an
 * id and a quantity and compare its properties; those about pages and expiry first set up the
 * server data or the table that these depend on.
 */
using BRIO;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Items;

public sealed class ItemTests : PlayerTest
{
    [Fact]
    public void A_key_holds_type_and_id()
    {
        // The type stands above the lower 32 bits and the id within them: 0x18 is 24, the number
        // of ActPiece, and the rest is 4.
        var item = new ItemModel((ItemTypeId)0x1800000004, 5);
        Assert.Equal((ItemType.ActPiece, 4, 5, (ItemTypeId)0x1800000004), (item.Type, item.Id, item.Quantity, item.TypeId));
        // All gems together look like free ones.
        Assert.Equal(1, new ItemModel(ItemTypeId.GemTotal, 0).Master!.Id);
    }

    [Fact]
    public void Every_kind_has_its_row_in_the_game_and_on_the_server()
    {
        // Takes the known kinds away from all the enum's values, so a new value without a row
        // fails here by name. Only the server may do without Invalid.
        Assert.Empty(Enum.GetValues<ItemType>().Except(ItemKind.Everything.Select(static kind => kind.Type)));
        Assert.Empty(Enum.GetValues<ItemType>().Except(LocalServer.Keeping.Everything.Select(static row => row.Type)).Except([ItemType.Invalid]));
    }

    [Fact]
    public void Items_of_a_kind_are_stacked_where_the_first_stood()
    {
        (ItemType Type, int Quantity)[] got = [(ItemType.CardExp, 3), (ItemType.MemoryNote, 1), (ItemType.CardExp, 2)];
        var list = Array.ConvertAll(got, static item => new Common.ItemData { type = (int)item.Type, id = 1, quantity = item.Quantity });
        // The 3 and 2 of the same kind become 5 at the place of the first, whereas Create keeps
        // three entries in their order.
        Assert.Equal([(ItemType.CardExp, 5), (ItemType.MemoryNote, 1)], ItemModel.CreateStackedList(list).Select(static item => (item.Type, item.Quantity)));
        Assert.Equal([3, 1, 2], ItemModel.Create(list).Select(static item => item.Quantity));
        Assert.Null(ItemModel.Create(new Common.ItemData { type = 8 }));
    }

    [Fact]
    public void A_card_is_an_item_under_its_heroines_name()
    {
        var item = new ItemModel(ItemType.Card, 203, 1);
        Assert.Equal(("声野2", false), (item.Name, item.IsPossessionItem()));
        // New data replaces the item's kind as well, so the card it pointed to must be gone.
        item.SetData(new Common.ItemData { type = 8, id = 1 });
        Assert.Equal(("Book", 50, null), (item.Name, item.GetCardExp(), item.Card));
    }

    [Fact]
    public void Only_what_can_be_drawn_from_has_a_page_about_it()
    {
        // The addresses are built on this server data, so it has to be set before they are read.
        GameModel.SetServerData(new() { ep_webview = "http://pages/" });
        Assert.Equal("http://pages/lootbox?id=1", new ItemModel(ItemType.RandomItemBox, 1, 0).ItemBoxDetailURL);
        Assert.False(new ItemModel(ItemType.RandomItemBox, 2, 0).IsItemDetailURLValid);
        // The 7 is not the ticket's own id, which is 1, but that of the gacha the ticket belongs
        // to.
        Assert.Equal("http://pages/gacha?id=7", new ItemModel(ItemType.GachaTicket, 1, 0).GachaDetailURL);
    }

    [Fact]
    public void An_item_lasts_through_its_last_second()
    {
        // The first pass expires at exactly the present time and is still valid then; only the
        // step after it makes it expire. The second has no date and lasts.
        var last = TimeManager.Instance.GetCurrentTime();
        Master.Setup(ContentBuilder.Master.MasterTables.Read($"""
            [Item]
            type  id  expireAt
            Pass  1   {last}
            Pass  2   -
            """).Assets);
        var (pass, endless) = (new ItemModel(ItemType.Pass, 1, 1), new ItemModel(ItemType.Pass, 2, 1));
        Assert.False(pass.IsExpired);
        Run.Step(1);
        Assert.Equal((true, false), (pass.IsExpired, endless.IsExpired));
    }
}
