using BRIO;

namespace LocalServer;

internal sealed class Home() : Handler("home")
{
    public override Api.Home.Answer Answer(Call call)
    {
        var (standing, purse, box) = (call.Account.Get<Standing>(), call.Account.Get<Purse>(), call.Account.Get<CardBox>());
        var (world, welcomed) = (call.World, call.Account.Get<Welcomed>());
        var cutins = world.Welcome.HasFlag(Welcome.Cutins) ? welcomed.Cutins(world) : [];
        var bonuses = world.Welcome.HasFlag(Welcome.LoginBonus) ? welcomed.LoginBonus(world, purse) : [];
        var greetings = world.Welcome.HasFlag(Welcome.Greetings) ? welcomed.Greetings(purse, [.. box.home_heroine_decks]) : [];
        return new()
        {
            cutin_list = cutins,
            login_bonus_list = bonuses,
            surprise_list = greetings,
            event_info_list = [.. world.HeldEvents.Select(held => Events.Info(world, held))],
            banner_list = [.. world.HeldEvents.Take(3).Select(held => Pictures.Banner(world, $"event_{held.Id}", Link.Event, $"{held.Id}"))],
            appeal_banner_list = [.. world.HeldEvents.Take(2).Select(held => Appeal(world, held.Id))],
            news_list = News.At(world.Time),
            notice_id_list = Notices(world, purse),
            player = new()
            {
                stamina_list = purse.StaminasAt(call.World.Time),
                charge_gem = purse.charge_gem,
                free_gem = purse.free_gem,
                rank = standing.rank,
                exp = standing.exp,
                next_exp = standing.NextExp,
                currency = purse.currency,
            },
            home_deck = HomeDecks.Cards(call),
            home_heroine_deck_list = HomeDecks.Heroines(call),
            new_costume_heroine_id_list = call.Account.Get<Wardrobe>().NewFor(call.World),
            contents_unlock = new()
            {
                is_unlock_recording = standing.unlocked.is_unlock_recording,
                is_unlock_showing = standing.unlocked.is_unlock_showing,
                is_unlock_credit = standing.unlocked.is_unlock_credit,
                is_unlock_gradefes = standing.unlocked.is_unlock_gradefes,
            },
        };
    }

    private static Api.Home.Answer.AppealBannerData Appeal(World world, int held)
    {
        var picture = Pictures.Banner(world, $"appeal_{held}", Link.Event, $"{held}");
        return new() { id = held, image_id = picture.image_id, image_hash = picture.image_hash, link_type = picture.link_type, link_location = picture.link_location };
    }

    private static int[] Notices(World world, Purse purse)
    {
        List<NoticeId> notices = [];
        if (world.HeldEvents.Length > 0)
            notices.Add(NoticeId.NewEvent);
        if (purse.items.Exists(static item => item is { type: (int)ItemType.GachaTicket, quantity: > 0 }))
            notices.Add(NoticeId.HasGachaTicket);
        return [.. notices.Select(static id => (int)id)];
    }
}
