/*
 * Sends shop commands to the server and compares its answers with the account that it holds. Each
 * test has a run of its own, logged in by the constructor, which keeps the user code to find the
 * account by. ServerRun.Play throws InvalidOperationException when a command does not succeed, so
 * the expected exceptions stand for refusals. Tests prepare a case by changing the account
 * directly or by moving the world's time, and the next command sees the change.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Shop;

/// <summary>What the shops of the server give, what they take for it, and what they refuse.</summary>
public sealed class ShopServerTests : IDisposable
{
    /// <summary>
    /// Ids of goods in the exchanges. They are unique across all of them, which LeftOf relies on.
    /// </summary>
    private const int Candy = 101, DailyTicket = 106, Card = 202, Anyone = 207;
    private const int Day = 24 * 3600;

    private readonly ServerRun run = new(account: SampleAccount.Weeks);
    private readonly long code;

    public ShopServerTests() => code = long.Parse(run.LogIn().ResponseData.user_code);

    public void Dispose() => run.Dispose();

    /// <summary>After a refusal the server reads all players anew.</summary>
    private Account Player => run.World.Accounts.Find(code)!;

    /// <summary>
    /// Looked up at each use, because a purse kept from before a refusal would no longer be the one
    /// that the server works with.
    /// </summary>
    private Purse Purse => Player.Get<Purse>();

    /// <summary>
    /// Asks the server rather than the account, so the limit is seen as a client sees it. Single
    /// throws if the goods are missing or listed twice.
    /// </summary>
    private int LeftOf(int goods)
    {
        var exchanges = run.Play(new Api.Exchange()).ResponseData.exchange_list;
        return exchanges.SelectMany(static exchange => exchange.goods_list).Single(entry => entry.id == goods).limit_count;
    }

    [Fact]
    public void Goods_are_paid_for_and_there_again_the_next_day()
    {
        // Three are on offer each day at 100 points. Two cost 200 and leave one, so a second pair
        // is refused as a whole and the points stay at 1,140.
        var answer = run.Play(new ExchangeGet(Candy, 2)).ResponseData;
        Assert.Equal((1340 - 200, 2), (answer.update_item.quantity, answer.get_item.quantity));
        Assert.Equal(answer.update_item.quantity, answer.item_get_result.player.friend_point);
        Assert.Equal(1, LeftOf(Candy));
        Assert.Throws<InvalidOperationException>(() => run.Play(new ExchangeGet(Candy, 2)));
        Assert.Equal(1140, Purse.friend_point);
        // The offset is in seconds. A day later the limit is back at 3.
        run.World.TimeOffset += Day;
        Assert.Equal(3, LeftOf(Candy));
    }

    [Fact]
    public void New_stock_of_the_month_is_news_until_the_player_has_seen_it()
    {
        const int specialShop = 101;
        Look();
        Assert.Empty(News());
        // No month has more than 31 days, so 32 days on it is a later month whatever the date was.
        run.World.TimeOffset += 32 * Day;
        Assert.Equal([NoticeId.UpdateExchange, NoticeId.NewShopItem], News());
        Look();
        Assert.Empty(News());

        void Look()
        {
            var bundles = run.Play(new Api.Exchange()).ResponseData.special_shop.special_product_list;
            Assert.Contains(bundles, static bundle => bundle.is_new);
            run.Play(new ShopClearNew(specialShop));
        }

        // Other notices are dropped, so only the two about the shops count. Intersect keeps the
        // order of the server's list, and the expected order depends on that.
        IEnumerable<NoticeId> News()
        {
            var all = run.Play(new Api.Home()).ResponseData.notice_id_list;
            return all.Select(static id => (NoticeId)id).Intersect([NoticeId.UpdateExchange, NoticeId.NewShopItem]);
        }
    }

    [Fact]
    public void Nobody_is_told_of_something_new_that_is_sold_out()
    {
        // This bundle can be bought once for ever, so a single purchase sells it out and must take
        // its mark away without ShopClearNew.
        const int once = 2;
        Assert.True(IsNew());
        run.Play(new ShopSpecialBuy(once, 1));
        Assert.False(IsNew());

        bool IsNew() => run.Play(new Api.Exchange()).ResponseData.special_shop.special_product_list.Single(static bundle => bundle.id == once).is_new;
    }

    [Fact]
    public void What_there_is_no_room_for_waits_in_the_present_box()
    {
        Purse.Add(Some(ItemType.MemoryNote, 1, 100));
        var box = Player.Get<CardBox>();
        // The card goes first and the limit is set afterwards. The other way round its place would
        // be free and the new card would fit.
        box.cards.RemoveAll(static card => card.master_id == 1203);
        box.card_limit = box.cards.Count;
        var answer = run.Play(new ExchangeGet(Card, 1)).ResponseData;
        // The answer lists the card among the gifts, the count of presents agrees with the box at
        // the server's time, and the card box is still without it.
        Assert.Equal(1203, Assert.Single(answer.item_get_result.gift_item_list).id);
        Assert.Equal(answer.present_count, Player.Get<PresentBox>().CountAt(run.World.Time));
        Assert.DoesNotContain(Player.Get<CardBox>().cards, static card => card.master_id == 1203);
    }

    /// <summary>
    /// One command for each reason to refuse. The negative counts must not pay the player, and
    /// int.MaxValue times the price must not overflow into a sum that the player can afford.
    /// </summary>
    public static TheoryData<CommandBase> Impossible =>
    [
        new ExchangeGet(9999, 1), // no such goods
        new ExchangeGet(Candy, 0),
        new ExchangeGet(Candy, -1),
        new ExchangeGet(DailyTicket, 2), // one a day
        new ExchangeGet(Anyone, 999), // too dear
        new ExchangeGet(Anyone, int.MaxValue),
        new PlayerCardMax(7), // only by fives
        new PlayerCardMax(-5),
        new PlayerCardMax(15), // more room than there are cards is not for sale
        new ShopSpecialBuy(2, 2), // once for ever
        new ShopSpecialBuy(7, 1), // gems from the shop only
        new ShopSpecialBuy(5, 999), // too dear
        new ShopCostumeBuy(102), // owned
        new ShopCostumeBuy(101), // not for sale
        new ShopCostumeTicketSell(1, 1), // some costumes are left
        new ShopClearNew(7),
    ];

    [Theory]
    [MemberData(nameof(Impossible))]
    public void What_cannot_be_is_refused_and_costs_nothing(CommandBase command)
    {
        // Everything in the purse becomes one string of type, id and quantity, so a change
        // anywhere in it shows. The second call reads the purse again after the refusal.
        var before = Owned();
        Assert.Throws<InvalidOperationException>(() => run.Play(command));
        Assert.Equal(before, Owned());

        string Owned() => $"{string.Join(' ', Purse.AllItems.Select(static item => $"{item.type}/{item.id}:{item.quantity}"))}";
    }

    [Fact]
    public void Gems_are_spent_free_ones_first_and_the_history_tells_on_what()
    {
        // Starting from 20 places, 10 more make 30 and cost 20 gems: 2,750 free ones become 2,730.
        // Two bundles at 120 then leave 2,490. The 120 bought gems stay whole throughout.
        Player.Get<CardBox>().card_limit = 20;
        var room = run.Play(new PlayerCardMax(10)).ResponseData;
        Assert.Equal((30, 2730, 120), (room.card_max, room.free_gem, room.charge_gem));
        var bought = run.Play(new ShopSpecialBuy(3, 2)).ResponseData;
        Assert.Equal((2490, 120, 3), (bought.free_gem, bought.charge_gem, bought.limit_product.current_quantity));
        run.Play(new ShopSpecialBuy(BRIO.Menu.Shop.ShopSceneModel.PracticeGemId, 1));
        Assert.Throws<InvalidOperationException>(() => run.Play(new ShopSpecialBuy(BRIO.Menu.Shop.ShopSceneModel.PracticeGemId, 1)));
        // The practice gems arrive as the newest present and count as acquired only once
        // PresentGet has taken them.
        var present = Player.Get<PresentBox>().waiting[^1];
        run.Play(new PresentGet([present.id]));

        var history = run.Play(new ShopGemHistory()).ResponseData;
        // The newest entry comes first in both lists. The practice gems are not among the
        // expenses, only among what was acquired: 100 after the 2,750 and 120 from before.
        Assert.Equal([(240, "スペシャルショップ"), (20, "カード枠の拡張")], history.expenditure_list.Select(static entry => (entry.quantity, entry.use_type)));
        Assert.Equal([100, 2750, 120], history.acquisition_list.Select(static entry => entry.quantity));
    }

    [Fact]
    public void Room_is_sold_until_all_cards_have_a_place()
    {
        var (most, cards) = (run.Play(new Api.Player()).ResponseData.master.card_max, run.World.Master.CardMasterAsset.ModelList.Length);
        // Room is sold by fives, so the limit is the number of cards rounded up to a multiple of
        // five, at most 4 above it.
        Assert.InRange(most, cards, cards + 4);
        // Ten below the limit, a purchase of ten lands exactly on it, and even the smallest
        // further step is refused.
        Player.Get<CardBox>().card_limit = most - 10;
        Assert.Equal(most, run.Play(new PlayerCardMax(10)).ResponseData.card_max);
        Assert.Throws<InvalidOperationException>(() => run.Play(new PlayerCardMax(5)));
    }

    [Fact]
    public void Tickets_become_costumes_until_there_are_none_left_to_make()
    {
        // Enough tickets for every costume, with some over to sell.
        Purse.Add(Some(ItemType.CostumeTicket, 1, 100));
        // Racks whose ticket has id 0 take no tickets. At least two must remain, or the test could
        // not show that one rack waits for the others.
        var racks = run.Play(new Api.Exchange()).ResponseData.costume_shop.costume_product_group_list.Where(static rack => rack.cost_ticket.id != 0).ToArray();
        Assert.True(racks.Length > 1);
        var group = racks[0];
        // Collected from all the racks, since tickets can be sold only when none of them has a
        // costume left. The list is made before the loop, while the answer still shows what is
        // unsold.
        int[] wanted = [.. from rack in racks from product in rack.costume_product_list where !product.is_soldout select product.id];
        foreach (var id in wanted)
        {
            // Another rack takes the same tickets.
            Assert.Throws<InvalidOperationException>(() => run.Play(new ShopCostumeTicketSell(group.id, 1)));
            run.Play(new ShopCostumeBuy(id));
        }
        Assert.Empty(wanted.Except(Player.Get<Wardrobe>().owned));
        // The group still holds the number of tickets from before the purchases, and each costume
        // took one.
        var left = group.cost_ticket.quantity - wanted.Length;
        var sold = run.Play(new ShopCostumeTicketSell(group.id, left)).ResponseData;
        // Each ticket brings 5,000 coins on top of the 486,200 that the player had, and the ticket
        // count in the answer falls to 0.
        Assert.Equal((0, 486_200 + 5000 * left), (Assert.Single(sold.result.player.item_list).quantity, sold.result.player.currency));
    }

    private static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };
}
