/*
 * Decides which buttons of the home screen carry a mark. For pairs notice ids with conditions read
 * from the account and the world, and keeps the ids whose condition holds. Home.Answer calls it
 * after its own updates and sends the ids as numbers.
 */
using BRIO;

namespace LocalServer;

/// <summary>The marks on the home screen's buttons, which lead to something new or something that waits.</summary>
internal static class Notices
{
    /// <summary>
    /// A new mark needs only a new row in the table. The conditions are worked out while the table
    /// is built, on each call, so they should stay cheap and change nothing. Where a row uses
    /// &amp;&amp;, the second half is skipped if the first fails: Festival is not asked before the
    /// grade festival is unlocked.
    /// </summary>
    public static NoticeId[] For(Call call)
    {
        var (world, account, purse, shops) = (call.World, call.Account, call.Account.Get<Purse>(), call.Account.Get<ShopBook>());
        // Made once up front, as gachas and films each answer two rows and machines is asked for
        // each id in Machines.All.
        var (gachas, machines, films) = (new Gachas(call), new Machines(world), Films.News(call));
        (NoticeId Id, bool IsDue)[] all =
        [
            (NoticeId.NewFollower, account.Get<Friends>().HasNew),
            (NoticeId.UnreadStory, new Library(call).HasNew),
            (NoticeId.NewDegree, account.Get<Titles>().HasNew),
            (NoticeId.NewEvent, Array.Exists(world.Events, round => round.IsListed && !Fair.PartOf(call, round).is_seen)),
            (NoticeId.GradeFesEnding, account.Get<Standing>().unlocked.is_unlock_gradefes && new Festival(call).IsEndingWithoutPlayer),
            (NoticeId.NewShowing, films.Work),
            (NoticeId.NewShowingChapter, films.Chapter),
            (NoticeId.NewGacha, gachas.HasNew),
            (NoticeId.HasFreeGacha, gachas.HasFree),
            (NoticeId.HasGachaTicket, purse.items.Exists(static item => item is { type: (int)ItemType.GachaTicket, quantity: > 0 })),
            (NoticeId.HousingEquipment, Array.Exists(Machines.All, id => machines.IsFull(account.Get<Workshop>().Find(id)))),
            (NoticeId.HousingNewMusic, Jukebox.NewRecordsOf(call).Any()),
            (NoticeId.HousingNewInterior, Walls.NewInteriorsOf(call).Length > 0),
            (NoticeId.NewExchange, Counters.HasNew(world, purse, shops)),
            (NoticeId.UpdateExchange, Counters.HasFreshStock(world, purse, shops)),
            (NoticeId.NewShopItem, SpecialShop.HasNew(world, shops)),
        ];
        // The marks of the missions come first, then the due rows in table order.
        return [.. new Missions(call).Notices, .. all.Where(static notice => notice.IsDue).Select(static notice => notice.Id)];
    }
}
