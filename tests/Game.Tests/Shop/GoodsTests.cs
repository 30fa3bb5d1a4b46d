/*
 * Builds answers by hand, wraps them in the client's exchange and bundle models and checks what
 * the models make of them: order, count, name and row. No test here sends a command. Goods and
 * Bundle fill in a product for each case, and where a count depends on what the player owns, the
 * test sets that through User before it asks the model.
 */
using BRIO;
using BRIO.Menu.Exchange;
using BRIO.Menu.Shop;
using Game.Tests.Data;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Shop;

/// <summary>What goods and bundles say about themselves.</summary>
public sealed class GoodsTests : PlayerTest
{
    private static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };

    /// <summary>
    /// The id doubles as the display order, so a list of ids shows the order directly. The price is
    /// always in memory notes.
    /// </summary>
    private static Api.Exchange.Answer.ExchangeData.GoodsData Goods(int order, int left, int price = 10, int quantity = 1, ItemType type = ItemType.CardExp) =>
        new() { id = order, display_order = order, limit_count = left, cost_item = Some(ItemType.MemoryNote, 1, price), get_item = Some(type, 1, quantity) };

    [Fact]
    public void What_is_sold_out_stands_at_the_end()
    {
        // By display order this would be 1, 2, 3. Goods 1 has none left and goes last, while -1
        // means no limit and doesn't count as sold out.
        var exchange = new ExchangeModel(new()
        {
            banner = new(), main_item = Some(ItemType.MemoryNote, 1, 5), goods_list = [Goods(3, 1), Goods(1, 0), Goods(2, -1)],
        });
        Assert.Equal([2, 3, 1], exchange.GooldsList.Select(static goods => goods.Id));
        Assert.Same(exchange.MainItem, exchange.GooldsList[0].PlayerItem);
    }

    [Theory]
    [InlineData(25, 5, 2)]
    [InlineData(25, 1, 1)]
    [InlineData(9, 5, 0)]
    [InlineData(99_999, -1, 999)]
    public void Trades_end_with_the_goods_or_with_what_pays_for_them(int owned, int left, int expected)
    {
        // At a price of 10, 25 notes pay for 2 trades, a limit of 1 cuts that to 1, and 9 notes
        // pay for none. 99,999 notes would pay for 9,999, but without a limit the count stops at
        // 999.
        User.SetItemQuantity(ItemTypeId.MemoryNote, owned);
        Assert.Equal(expected, new ExchangeGoodsModel(Goods(1, left)).GetGettableCount());
    }

    [Theory]
    [InlineData(ItemType.CardExp, 1, "Book")]
    [InlineData(ItemType.CardExp, 1500, "Book×1500")]
    [InlineData(ItemType.Currency, 1500, "Coin×1,500")]
    public void Names_say_how_many_there_are(ItemType type, int quantity, string expected) =>
        Assert.Equal(expected, new ExchangeGoodsModel(Goods(1, 1, 10, quantity, type)).GetName());

    /// <summary>
    /// A max of 0 means that there is no limit, whatever is left.
    /// </summary>
    private static ExchangeSpecialProductModel Bundle(int size, int gems = 2, int left = 0, int max = 0) => new(new()
    {
        display_type = size, gem_type = gems, price = 100, icon_banner = new(), detail_item_list = [],
        limit_product = new() { current_quantity = left, max_quantity = max },
    });

    [Theory]
    [InlineData("12112", "12 11 2")]
    [InlineData("1121", "11 2 1")]
    [InlineData("", "")]
    public void Bundles_share_rows_unless_they_are_large(string sizes, string expected)
    {
        // Each digit is a display type. The order is kept: in 12112 the first single shares with
        // the double after it, but in 1121 the single after a double starts a row of its own.
        var rows = ExchangeSpecialProductModel.Pack([.. sizes.Select(static size => Bundle(size - '0'))]);
        Assert.Equal(expected, string.Join(' ', rows.Select(static row => string.Concat(row.Select(static one => one.IsDouble ? '2' : '1')))));
    }

    [Theory]
    [InlineData(2, 0, 0, 2)] // any gems, no limit
    [InlineData(1, 0, 0, 0)] // only those from the shop
    [InlineData(2, 1, 5, 1)]
    [InlineData(2, 0, 5, 0)]
    public void Bundles_are_sold_as_far_as_gems_and_limit_go(int gems, int left, int max, int expected)
    {
        // Of the 250 gems only 50 are from the shop. At 100 each, any gems pay for 2 bundles and
        // shop gems alone for none.
        User.SetTotalGem(50, 200);
        Assert.Equal(expected, Bundle(1, gems, left, max).GetMaxCount());
    }
}
