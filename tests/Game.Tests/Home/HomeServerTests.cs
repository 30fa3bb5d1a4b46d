/*
 * Plays commands against the local server without any screen and compares its answers. A test logs
 * in through ServerRun, sends commands with Play and usually asks for the home answer again to see
 * what was kept. Asking is not neutral: a visit can use up news such as cutins, so the number and
 * order of Home calls matter. The World of the run holds the time, which tests move to reach other
 * days.
 */
using System.Text.Json;
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.HomeScreen;

/// <summary>What the server does with what players change on the home screen.</summary>
public class HomeServerTests
{
    /// <summary>
    /// The caller owns the run and has to dispose of it.
    /// </summary>
    private static ServerRun LogIn(SampleAccount account = SampleAccount.New)
    {
        var run = new ServerRun(account: account);
        run.LogIn();
        return run;
    }

    private static Api.Home.Answer Home(ServerRun run) => run.Play(new Api.Home()).ResponseData;

    /// <summary>
    /// System.Text.Json skips fields unless told otherwise; without the option two different
    /// answers could be written alike.
    /// </summary>
    private static string Written(Api.Home.Answer home) => JsonSerializer.Serialize(home, new JsonSerializerOptions { IncludeFields = true });

    [Fact]
    public void Heroines_change_their_places_distance_and_group()
    {
        using var run = LogIn();
        var decks = Home(run).home_heroine_deck_list;
        // Deck n holds n heroines, so deck 2 takes exactly two. The list counts from zero, which
        // puts deck 2 at decks[1].
        Assert.Equal([1, 2, 3, 4], decks.Select(static deck => deck.heroine_list.Length));

        var deck = run.Play(new DeckHomeHeroineUpdate(2, [5, 10])).ResponseData.home_heroine_deck;
        Assert.Equal([5, 10], deck.heroine_list.Select(static heroine => heroine.id));
        run.Play(new DeckHomeHeroineDistanceUpdate(1, 1));
        run.Play(new DeckHomeHeroineMain(2));

        // Asks again, to see that the changes were stored and not merely echoed. Making deck 2 the
        // main one must also take that mark from deck 1.
        decks = Home(run).home_heroine_deck_list;
        Assert.Equal([5, 10], decks[1].heroine_list.Select(static heroine => heroine.id));
        Assert.Equal((1, false, true), (decks[0].distance, decks[0].is_main, decks[1].is_main));
    }

    /// <summary>
    /// Deck 2 refuses too few heroines, the same one twice and the id 101, and there is no deck 9.
    /// Distance 1 is fine for deck 1 but not for deck 2, as bigger groups have fewer distances to
    /// choose from. A zero is an empty card place, but four of them leave nobody. Heroine 1 may
    /// wear costume 2, but not 9.
    /// </summary>
    public static TheoryData<CommandBase> Impossible =>
    [
        new DeckHomeHeroineUpdate(2, [5]), new DeckHomeHeroineUpdate(2, [5, 5]), new DeckHomeHeroineUpdate(2, [5, 101]), new DeckHomeHeroineUpdate(9, [5]),
        new DeckHomeHeroineDistanceUpdate(2, 1), new DeckHomeHeroineDistanceUpdate(4, 2), new DeckHomeHeroineDistanceUpdate(1, 4),
        new DeckHomeUpdate([1, 2, 3, 99]), new DeckHomeUpdate([0, 0, 0, 0]), new PortalCostumeUpdate(2, 2), new PortalCostumeUpdate(1, 9),
    ];

    [Theory]
    [MemberData(nameof(Impossible))]
    public void What_cannot_be_is_refused_and_changes_nothing(CommandBase command)
    {
        using var run = LogIn();
        // The first visit brings news.
        Home(run);
        var before = Written(Home(run));
        Assert.Throws<InvalidOperationException>(() => run.Play(command));
        // Compares the whole answer as text, so that a half-made change shows up wherever it is.
        Assert.Equal(before, Written(Home(run)));
    }

    [Fact]
    public void A_heroine_knows_all_her_lines_and_wears_her_costume_in_every_group()
    {
        using var run = LogIn();
        // When the last event is no news any more
        run.World.TimeOffset = 100 * 86400;
        var home = Home(run);
        Assert.Equal([1], home.new_costume_heroine_id_list);
        Assert.All(home.home_heroine_deck_list.SelectMany(static deck => deck.heroine_list), static heroine =>
        {
            SituationType[] lines =
            [
                SituationType.Home, SituationType.HomeMorning, SituationType.HomeNoon,
                SituationType.HomeNight, SituationType.HomeMidNight, SituationType.HomeNotice,
            ];
            // The kinds are compared in the order in which they first appear, so a list in another
            // order fails too.
            Assert.Equal(lines, LinesOf(heroine).Distinct());
            Assert.Distinct(heroine.voice_list.Select(static voice => voice.id));
        });
        // Of an event they tell while it is new.
        run.World.GoTo(1);
        // The time has gone back to where the event is new, and only now does its line appear. The
        // variable home still holds the earlier answer.
        Assert.Contains(SituationType.HomeEvent, LinesOf(Home(run).home_heroine_deck_list[0].heroine_list[0]));

        static IEnumerable<SituationType> LinesOf(Quill.Network.Common.HomeHeroineDeckData.HeroineData heroine) =>
            heroine.voice_list.Select(static voice => (SituationType)voice.situation_type);

        Assert.All(home.home_deck.heroine_list, static heroine => Assert.NotEmpty(heroine.voice_list));

        var costumes = run.Play(new PortalCostumeList(1)).ResponseData.costume_list;
        Assert.Equal([(1, false), (2, true)], costumes.Select(static costume => (costume.costume_id, costume.is_new)));
        run.Play(new PortalCostumeUpdate(1, 2));
        home = Home(run);
        Assert.Empty(home.new_costume_heroine_id_list);
        // The change was asked for heroine 1 alone: she wears costume 2 in whichever group she
        // stands, and the others keep costume 1.
        Assert.All(home.home_heroine_deck_list.SelectMany(static deck => deck.heroine_list),
            static heroine => Assert.Equal(heroine.id == 1 ? 2 : 1, heroine.costume_id));
    }

    [Fact]
    public void Other_cards_take_turns_with_what_their_heroines_say()
    {
        using var run = LogIn();
        var cards = run.Play(new Player()).ResponseData.card_list;
        var deck = run.Play(new DeckHomeUpdate([cards[6].id, 0, cards[5].id, 0])).ResponseData.home_deck;
        // Empty places are left out of the heroines but kept among the card ids, so two heroines
        // face four ids.
        Assert.Equal([7, 6], deck.heroine_list.Select(static heroine => heroine.id));
        Assert.Equal([cards[6].id, 0, cards[5].id, 0], Home(run).home_deck.card_ids);
    }

    [Fact]
    public void A_place_opens_with_its_key_and_stays_the_background()
    {
        using var run = LogIn();
        // These number the places, not the backgrounds: place 5 shows background 6, and place 2
        // shows background 4.
        const int Reception = 2, Town = 5;
        // A new player has no key yet, so the place can be neither opened nor used.
        Assert.Throws<InvalidOperationException>(() => run.Play(new PortalBackgroundUnlock(Reception)));
        Assert.Throws<InvalidOperationException>(() => run.Play(new HomeBackgroundUpdate(Reception)));
        Assert.Equal(6, run.Play(new HomeBackgroundUpdate(Town)).ResponseData.background_detail.background_id);
        Assert.Equal((6, false), (Home(run).background_detail.background_id, Home(run).has_new_background));

        // The other sample account must be set before logging in again; the player who comes in
        // then has what it takes to open the place.
        run.World.NewPlayers = SampleAccount.Everything;
        run.LogIn();
        Assert.True(Home(run).has_new_background);
        var before = run.Play(new PortalBackgroundList(1)).ResponseData.background_list[1];
        Assert.Equal((false, true, 1), (before.is_unlock, before.is_new, before.unlock_item_count));
        // Looking at the list was enough to take the news mark away; nothing has been opened yet.
        Assert.False(Home(run).has_new_background);
        // Opening costs one item, as unlock_item_count said. A second try is refused, since the
        // place is open by then.
        Assert.Equal(before.unlock_item.quantity - 1, run.Play(new PortalBackgroundUnlock(Reception)).ResponseData.unlock_item.quantity);
        Assert.Throws<InvalidOperationException>(() => run.Play(new PortalBackgroundUnlock(Reception)));
        run.Play(new HomeBackgroundUpdate(Reception));
        Assert.Equal(4, Home(run).background_detail.background_id);
    }

    [Fact]
    public void New_players_are_shown_a_little_each_day()
    {
        using var run = new ServerRun(welcome: Welcome.All);
        run.LogIn();
        var home = Home(run);
        Assert.Empty(Assert.Single(home.cutin_list).movie_path_list);
        Assert.Empty(home.appeal_banner_list);
        Assert.Equal((1, 1, true), (home.beginner_mission.part, home.beginner_mission.clear_count, home.beginner_mission.is_reward));
        // The cutin came with the visit before, so a second visit on the same day has none.
        Assert.Empty(Home(run).cutin_list);

        // Announcements begin only when the tutorial is over: none before, one after it, and two
        // on the next day.
        run.Play(new PlayerManualCompleted((int)ManualId.TutorialEnd));
        home = Home(run);
        Assert.Equal((1, 1), (home.appeal_banner_list.Length, home.beginner_mission.clear_count));
        run.World.TimeOffset += Day;
        home = Home(run);
        Assert.Single(Assert.Single(home.cutin_list).movie_path_list);
        // Two events are on, and one of them says so with its login bonus.
        Assert.Equal((2, 2), (home.event_info_list.Length, home.appeal_banner_list.Length));
        run.World.TimeOffset += Day;
        Assert.Empty(Home(run).cutin_list);
    }

    private const int Day = 24 * 3600;

    [Fact]
    public void Greetings_come_on_their_days_in_each_year()
    {
        using var run = new ServerRun(welcome: Welcome.Greetings);
        run.LogIn();
        var days = new List<string>();
        // Walks through 730 days with one visit a day. A day without greetings adds nothing to the
        // list.
        for (var day = 0; day < 2 * 365; day++, run.World.TimeOffset += Day)
            foreach (var greeting in Home(run).surprise_list)
                days.Add($"{TimeManager.GetDateTimeFromUnixTime(run.World.Time):MM-dd} {greeting.type}");
        string[] year = ["01-01 3", "02-14 2", "05-08 1", "10-31 3", "12-24 3"];
        // Both sides are sorted, because the walk need not start on New Year's Day. Each date must
        // occur exactly twice, so a greeting on a wrong day or a repeated one fails.
        Assert.Equal(year.Concat(year).Order(), days.Order());
    }

    [Fact]
    public void Guides_have_pages_and_stay_read()
    {
        using var run = new ServerRun(welcome: Welcome.Guide);
        run.LogIn();
        var manuals = run.Play(new Player()).ResponseData.manual_list;
        Assert.All(manuals, static manual => Assert.True(manual.image_list.Length > 0 && !manual.is_reading));
        run.Play(new PlayerManualCompleted(manuals[0].id));
        // Asks for the player anew, so the mark must have been stored, and for the one guide only.
        var read = run.Play(new Player()).ResponseData.manual_list.Where(static manual => manual.is_reading);
        Assert.Equal([manuals[0].id], read.Select(static manual => manual.id));
    }
}
