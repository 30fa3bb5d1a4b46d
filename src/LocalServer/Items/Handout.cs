using BRIO;

namespace LocalServer;

/// <summary>Gives a player things, as far as they can hold them, and tells all that has changed.</summary>
internal sealed class Handout(Account account, World world)
{
    private readonly Purse purse = account.Get<Purse>();
    private readonly CardBox box = account.Get<CardBox>();
    private readonly HashSet<Common.CardData> cards = [];
    private readonly HashSet<Common.ItemData> changed = [];
    private readonly List<Common.ItemData> kept = [];

    public Common.ItemGetResultData Result => new()
    {
        player = new()
        {
            charge_gem = purse.charge_gem, free_gem = purse.free_gem, friend_point = purse.friend_point, currency = purse.currency,
            stamina_list = purse.StaminasAt(world.Time), add_card_list = [.. cards], item_list = [.. changed],
        },
        gift_item_list = [.. kept],
    };

    /// <summary>Answers whether there was room for it. A part of it is never given.</summary>
    public bool Give(Common.ItemData item)
    {
        if (!HasRoom(item))
            return false;
        switch (Keeping.Of(item).Shelf)
        {
            case Shelf.CardBox:
                var master = world.Master.Card(item.id);
                for (var i = 0; i < item.quantity; i++)
                    cards.Add(box.Receive(master, world.Time));
                break;
            case Shelf.Titles: account.Get<Titles>().Earn(item.id); break;
            case Shelf.Wardrobe: account.Get<Wardrobe>().Hang(item.id); break;
            case Shelf.Calendar: account.Get<Welcomed>().Extend(item.quantity, world); break;
            default:
                purse.Add(item);
                if (purse.items.Find(own => own.type == item.type && own.id == item.id) is { } own)
                    changed.Add(own);
                break;
        }
        return true;
    }

    /// <summary>Gives an item. What the player can't hold waits in the present box, and the result says so.</summary>
    public void GiveOrKeep(Common.ItemData item, string reason = "もちきれなかった分です")
    {
        if (Give(item))
            return;
        account.Get<PresentBox>().PutTogether(item, reason, world.Time);
        kept.Add(item);
    }

    /// <summary>Tells also of something that was spent for it.</summary>
    public void Mention(Common.ItemData item) => changed.Add(item);

    private bool HasRoom(Common.ItemData item)
    {
        var keeping = Keeping.Of(item);
        if (keeping.Shelf == Shelf.CardBox)
            return box.HasRoomFor(item.id);
        var held = Array.Find(purse.AllItems, own => own.type == item.type && own.id == item.id)?.quantity ?? 0;
        return (long)held + item.quantity <= keeping.Most;
    }
}
