/*
 * Shows and sells costumes, and buys costume tickets back. Costumes hang on racks from the master
 * data, and a rack takes either gems or tickets; CostumesOn decides what belongs to it. Show and
 * ProductsFor turn racks into product lists, with the Wardrobe telling what is sold out. Buy and
 * Sell check everything they can refuse by themselves before they touch the purse, and Changed
 * reports the tickets left afterwards. The handlers at the end only pass the request's numbers on.
 */
using BRIO;

namespace LocalServer;

/// <summary>Tailors costumes: each heroine's own for a ticket or for gems, and what units and seasons wear for all of them.</summary>
internal static class CostumeShop
{
    /// <summary>
    /// Also the number under which ShopBook knows this shop, and one of the two that shop/clear_new
    /// accepts.
    /// </summary>
    public const int Id = 102;
    private const int AnyGems = 2, Tickets = 3;
    private const int LinesToTry = 4;

    /// <summary>
    /// A rack names heroines and costumes separately and holds each existing pair of them: heroines
    /// 1 and 2 with costume 10 give up to two rows. CostumeId can be shared between heroines, while
    /// the row's Id is what is sold and owned.
    /// </summary>
    private static HeroineCostumeMasterModel[] CostumesOn(RackMasterModel rack, World world) => Array.FindAll(world.Master.HeroineCostumeMasterAsset.ModelList,
        costume => rack.HeroineIds.Contains(costume.HeroineId) && rack.CostumeIds.Contains(costume.CostumeId));

    public static Api.Exchange.Answer.CostumeShopData Show(Call call) => new()
    {
        id = Id, name = "衣装ショップ", banner = Pictures.Banner(call.World, "shop_costume"), display_order = 2,
        costume_product_group_list = Array.ConvertAll(call.World.Master.RackMasterAsset.ModelList, rack => Show(rack, call)),
    };

    private static CommonShop.CostumeProductGroupData Show(RackMasterModel rack, Call call)
    {
        var (products, isForTickets) = (Products(rack, call), rack.IsForTickets);
        // The shop is known as a whole, so once its id is in the book no rack is new any more. A
        // rack whose costumes are all owned is not new either.
        var isNew = !call.Account.Get<ShopBook>().known.Contains(Id) && Array.Exists(products, static product => !product.is_soldout);
        // The ticket fields are filled only for ticket racks: cost_ticket with what the purse
        // holds, ticket_sell_item with what one ticket brings. Gem racks send empty items.
        return new()
        {
            id = rack.Id, name = rack.Name, gem_type = isForTickets ? Tickets : AnyGems, total_costume_quantity = products.Length,
            owned_costume_quantity = products.Count(static product => product.is_soldout),
            cost_ticket = isForTickets ? call.Account.Get<Purse>().Find(ItemType.CostumeTicket, 1) : new(),
            ticket_sell_item = isForTickets ? Some(ItemType.Currency, 1, rack.TicketPrice) : new(),
            is_new = isNew, banner = Pictures.Banner(call.World, $"costumes_{rack.Id}"),
            live2d_bg_id = rack.Id, spine_bg_id = rack.Id, costume_product_list = products,
        };
    }

    private static CommonShop.CostumeProductData[] Products(RackMasterModel rack, Call call)
    {
        var (world, owned) = (call.World, call.Account.Get<Wardrobe>().owned);
        // Either price or cost_ticket is filled, never both, though both come from rack.Price. The
        // negated id puts later costumes first in ascending order: 12 becomes -12 and comes before
        // -11.
        return Array.ConvertAll(CostumesOn(rack, world), costume => new CommonShop.CostumeProductData
        {
            id = costume.Id, name = costume.Name, description = world.Master.Item(ItemType.Costume, costume.Id)?.Description ?? "",
            display_order = -costume.Id, is_soldout = owned.Contains(costume.Id),
            price = rack.IsForTickets ? 0 : rack.Price, cost_ticket = rack.IsForTickets ? Some(ItemType.CostumeTicket, 1, rack.Price) : new(),
            heroine_costume_id = costume.Id, icon_banner = Pictures.Banner(world, $"costume_{costume.Id}"), detail_item_list = [],
            voice_list = [.. world.HomeLines.Of(costume.HeroineId, world).Take(LinesToTry)],
        });
    }

    private static IEnumerable<RackMasterModel> RacksForTickets(World world) => world.Master.RackMasterAsset.ModelList.Where(static rack => rack.IsForTickets);

    /// <summary>
    /// Only the ticket with id 1 exists here; for another id the list is empty. A costume on two
    /// ticket racks would be listed twice.
    /// </summary>
    public static CommonShop.CostumeProductData[] ProductsFor(Call call, int ticket) =>
        ticket == 1 ? [.. RacksForTickets(call.World).SelectMany(rack => Products(rack, call))] : [];

    public static Api.ShopCostumeBuy.Answer Buy(Call call, int id)
    {
        var (world, purse, wardrobe) = (call.World, call.Account.Get<Purse>(), call.Account.Get<Wardrobe>());
        // The first rack that holds the costume sets its price and the way to pay, so the order of
        // racks matters if a costume hangs on several.
        var rack = Array.Find(world.Master.RackMasterAsset.ModelList, rack => Array.Exists(CostumesOn(rack, world), costume => costume.Id == id))
            ?? throw new Refusal(NetworkResultCode.ShopClothingNotOpen, "この衣装は、いまは仕立てられません");
        // Must come before the payment, or a player would pay for a costume that they own.
        if (wardrobe.owned.Contains(id))
            throw new Refusal(NetworkResultCode.ShopClothingCompletedInvalid, "この衣装は、もう持っています");
        if (rack.IsForTickets)
            Till.Take(purse, ItemType.CostumeTicket, 1, rack.Price, NetworkResultCode.ShopClothingShortTicket);
        else
            purse.TakeGems(rack.Price, refusal: NetworkResultCode.ShopShortPayment);
        // Reached only when the payment was not refused.
        wardrobe.Hang(id);
        return new()
        {
            get_item_list = [Some(ItemType.Costume, id, 1)], result = Changed(call), present_count = call.PresentCount,
        };
    }

    /// <summary>Buys tickets back from players who have all costumes, of any rack, that a ticket is good for.</summary>
    public static Api.ShopCostumeTicketSell.Answer Sell(Call call, int group, int quantity)
    {
        var (world, purse, owned) = (call.World, call.Account.Get<Purse>(), call.Account.Get<Wardrobe>().owned);
        // The group is a rack's id. Gem racks are not searched, so their ids are refused like
        // unknown ones, and so is a quantity below 1.
        if (RacksForTickets(world).FirstOrDefault(rack => rack.Id == group) is not { } sold || quantity < 1)
            throw new Refusal(Refusal.BadInput, "売却できませんでした");
        // Looks at all ticket racks, not just the one asked for: a single missing costume on
        // another rack still blocks the sale.
        if (RacksForTickets(world).SelectMany(rack => CostumesOn(rack, world)).Any(costume => !owned.Contains(costume.Id)))
            throw new Refusal(NetworkResultCode.ShopClothingTicketCompletedInvalid, "まだ仕立てられる衣装があります");
        // The tickets are taken before the currency is added, so a refusal here leaves nothing
        // paid out.
        Till.Take(purse, ItemType.CostumeTicket, 1, quantity, NetworkResultCode.ItemShortEmpty);
        var got = Some(ItemType.Currency, 1, checked(sold.TicketPrice * quantity));
        purse.Add(got);
        return new() { get_item_list = [got], result = Changed(call), present_count = call.PresentCount };
    }

    /// <summary>
    /// Call it after the purse has changed. The Handout is given nothing and serves only to make a
    /// result, whose item list is then replaced by the tickets now held.
    /// </summary>
    private static Common.ItemGetResultData Changed(Call call)
    {
        var result = new Handout(call.Account, call.World).Result;
        result.player.item_list = [call.Account.Get<Purse>().Find(ItemType.CostumeTicket, 1)];
        return result;
    }
}

internal sealed class ShopCostumeTicketView() : Handler<Api.ShopCostumeTicketView.RequestBody>("shop/costume_ticket_view")
{
    public override bool OnlyLooks => true;

    protected override Api.ShopCostumeTicketView.Answer Answer(Call call, Api.ShopCostumeTicketView.RequestBody asked) =>
        new() { costume_product_list = CostumeShop.ProductsFor(call, asked.item_id) };
}

internal sealed class ShopCostumeBuy() : Handler<Api.ShopCostumeBuy.RequestBody>("shop/costume_buy")
{
    protected override Api.ShopCostumeBuy.Answer Answer(Call call, Api.ShopCostumeBuy.RequestBody asked) => CostumeShop.Buy(call, asked.product_id);
}

internal sealed class ShopCostumeTicketSell() : Handler<Api.ShopCostumeTicketSell.RequestBody>("shop/costume_ticket_sell")
{
    protected override Api.ShopCostumeTicketSell.Answer Answer(Call call, Api.ShopCostumeTicketSell.RequestBody asked) =>
        CostumeShop.Sell(call, asked.group_id, asked.quantity);
}
