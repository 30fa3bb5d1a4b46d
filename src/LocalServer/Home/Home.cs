/*
 * Answers the "home" request in two stages. Answer first moves the account forward with bonuses,
 * greetings, loans, titles and the festival books, and then reads the same saved state into one
 * large answer. Because of that, a step that changes state belongs above the return. Appeals and
 * Appeal build the pictures that pop up over the screen, while the groups, cards, news and marks
 * come from HomeDecks, News and Notices.
 */
using BRIO;

namespace LocalServer;

internal sealed class Home() : Handler("home")
{
    /// <summary>
    /// Goes out as lesson_drop_mode while Events.AreInLessons holds; otherwise the mode is 0.
    /// </summary>
    private const int LessonsBringMore = 2;

    public override Api.Home.Answer Answer(Call call)
    {
        var (world, standing, purse) = (call.World, call.Account.Get<Standing>(), call.Account.Get<Purse>());
        // The groups are made here because the greetings below need the main one. The same array
        // goes out as home_heroine_deck_list, so costumes and lines are those from before the
        // steps that follow.
        var (places, welcomed, decks) = (call.Account.Get<Places>(), call.Account.Get<Welcomed>(), HomeDecks.Heroines(call));
        // Both books go on before the answer looks at FestivalEventBook.news, so the reward flag
        // reflects what these calls leave there.
        call.Account.Get<FestivalBook>().GoOn();
        call.Account.Get<FestivalEventBook>().GoOn();
        // The presents of bonuses and greetings are in the box before they are counted.
        var bonuses = welcomed.GiveLoginBonus(call);
        welcomed.GiveMeal(call);
        // The first heroine of the main group gives the greetings. There is one to take, since
        // groups start with at least one heroine and an update must keep their number.
        var greetings = welcomed.GiveGreetings(call, decks.Get(static deck => deck.is_main).heroine_list[0].id);
        var loans = call.Account.Get<Friends>().SettleLoans(call);
        // Friends, titles and the library are brought up to date before Notices.For asks them for
        // HasNew, so what these steps add can already be marked in this answer.
        call.Account.Get<Friends>().Meet(call);
        call.Account.Get<Titles>().Update(call);
        new Library(call).KeepEvents();
        return new()
        {
            present_count = call.PresentCount,
            cutin_list = welcomed.TakeCutins(world),
            login_bonus_list = bonuses,
            surprise_list = greetings,
            lesson_drop_mode = Events.AreInLessons(world) ? LessonsBringMore : 0,
            is_get_gradefes_event_reward = call.Account.Get<FestivalEventBook>().news.Count > 0,
            friend_result = loans,
            event_info_list = [.. world.Events.Where(static round => round.IsListed).Select(round => Events.Info(world, round))],
            banner_list =
            [
                Pictures.Banner(world, "home_scout", LinkType.Gacha, $"{world.Master.Gachas()[0].Id}"),
                Pictures.Banner(world, "home_lesson", LinkType.Working, "0"),
                Pictures.Banner(world, "home_bonds", LinkType.Portal),
                Pictures.Banner(world, "home_agency", LinkType.Housing),
            ],
            appeal_banner_list = Appeals(world, standing, welcomed),
            beginner_mission = new Missions(call).Beginning,
            background_detail = places.Home,
            has_new_background = places.HasNew(purse),
            news_list = News.At(world),
            notice_id_list = Array.ConvertAll(Notices.For(call), static id => (int)id),
            is_gacha_reload = call.Account.Get<GachaBook>().open.gacha != 0,
            player = new()
            {
                stamina_list = purse.StaminasAt(world.Time),
                charge_gem = purse.charge_gem,
                free_gem = purse.free_gem,
                rank = standing.rank,
                exp = standing.exp,
                next_exp = standing.NextExp(world.Master),
                currency = purse.currency,
                memory_note_list = [purse.Find(ItemType.MemoryNote, 1)],
            },
            campaign = Campaigns.At(world),
            home_deck = HomeDecks.Cards(call),
            home_heroine_deck_list = decks,
            new_costume_heroine_id_list = call.Account.Get<Wardrobe>().NewFor(world),
            contents_unlock = new()
            {
                is_unlock_recording = standing.unlocked.is_unlock_recording,
                is_unlock_showing = standing.unlocked.is_unlock_showing,
                is_unlock_credit = standing.unlocked.is_unlock_credit,
                is_unlock_gradefes = standing.unlocked.is_unlock_gradefes,
            },
        };
    }

    /// <summary>
    /// Pictures that pop up over the home screen: first the player learns their way about it, and what is on they hear the next day,
    /// unless its login bonus has told them already.
    /// </summary>
    private static Api.Home.Answer.AppealBannerData[] Appeals(World world, Standing standing, Welcomed welcomed)
    {
        // Nothing pops up unless the world has the Appeals flag and the player has read the
        // TutorialEnd manual.
        if (!world.Welcome.HasFlag(Welcome.Appeals) || !standing.manuals_read.Contains((int)ManualId.TutorialEnd))
            return [];
        // On login day 1 only the welcome picture is shown. From then on an event must be listed,
        // be held now and have no stamp in Welcomed.
        var events = welcomed.login_days == 1 ? []
            : Array.FindAll(world.Events, round => round.IsListed && round.IsHeld(world) && !welcomed.HasStampOf(round));
        // The welcome picture has the fixed id 1. An event takes the number of the day on which it
        // starts: a start 20,000 days and 5 hours after zero gives 20000. The id therefore stays
        // the same while the round lasts.
        return
        [
            Appeal(world, 1, "appeal_welcome"),
            .. events.Select(round => Appeal(world, (int)(round.StartAt / Round.SecondsOfDay), $"appeal_event_{round.Id}")),
        ];
    }

    /// <summary>
    /// Borrows the name and hash from Pictures.Banner and leaves its link behind, so these pictures
    /// lead nowhere.
    /// </summary>
    private static Api.Home.Answer.AppealBannerData Appeal(World world, int id, string name)
    {
        var picture = Pictures.Banner(world, name);
        return new() { id = id, image_id = picture.image_id, image_hash = picture.image_hash };
    }
}
