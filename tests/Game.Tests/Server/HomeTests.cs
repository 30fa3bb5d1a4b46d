/*
 * Sends the commands behind the home screen to a local server and checks both their direct answers
 * and what the home command reports afterwards. The second look matters, because it shows that a
 * change was kept and not merely echoed. LogIn makes a fresh server with a player for each test,
 * which disposes of it, and Home fetches the state to compare. Written turns that state into text
 * for the test that expects no change at all.
 */
using System.Text.Json;
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Server;

/// <summary>What the server does with what players change on the home screen.</summary>
public class HomeTests
{
    private static ServerRun LogIn(SampleAccount account = SampleAccount.New)
    {
        var run = new ServerRun(account: account);
        run.LogIn();
        return run;
    }

    private static Api.Home.Answer Home(ServerRun run) => run.Play(new Api.Home()).ResponseData;

    /// <summary>
    /// The serializer leaves out public fields unless told otherwise, and two states that differ in
    /// them would then look the same.
    /// </summary>
    private static string Written(Api.Home.Answer home) => JsonSerializer.Serialize(home, new JsonSerializerOptions { IncludeFields = true });

    [Fact]
    public void Heroines_change_their_places_distance_and_group()
    {
        using var run = LogIn();
        var decks = Home(run).home_heroine_deck_list;
        // Group n has n places, which is why group 2 is given two heroines below.
        Assert.Equal([1, 2, 3, 4], decks.Select(static deck => deck.heroine_list.Length));

        var deck = run.Play(new DeckHomeHeroineUpdate(2, [5, 10])).ResponseData.home_heroine_deck;
        Assert.Equal([5, 10], deck.heroine_list.Select(static heroine => heroine.id));
        run.Play(new DeckHomeHeroineDistanceUpdate(1, 1));
        run.Play(new DeckHomeHeroineMain(2));

        decks = Home(run).home_heroine_deck_list;
        Assert.Equal([5, 10], decks[1].heroine_list.Select(static heroine => heroine.id));
        // Making group 2 the main one must also take that mark from group 1, whose new distance
        // stays.
        Assert.Equal((1, false, true), (decks[0].distance, decks[0].is_main, decks[1].is_main));
    }

    /// <summary>
    /// Group 2 needs two different heroines, so one alone or the same one twice is refused, and
    /// there is no group 9. Four empty places are refused as well, although single empty ones are
    /// allowed in the last test.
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
        var before = Written(Home(run));
        Assert.Throws<InvalidOperationException>(() => run.Play(command));
        // The whole state is compared, so a command that is refused after changing something would
        // be noticed.
        Assert.Equal(before, Written(Home(run)));
    }

    [Fact]
    public void A_heroine_knows_all_her_lines_and_wears_her_costume_in_every_group()
    {
        using var run = LogIn();
        var home = Home(run);
        Assert.Equal([1], home.new_costume_heroine_id_list);
        Assert.All(home.home_heroine_deck_list.SelectMany(static deck => deck.heroine_list), static heroine =>
        {
            // Distinct keeps the order of first appearance, so the order of the situations is
            // checked along with their presence.
            Assert.Equal([SituationType.Home, SituationType.HomeMorning, SituationType.HomeNoon, SituationType.HomeNight, SituationType.HomeMidNight, SituationType.HomeNotice, SituationType.HomeEvent],
                heroine.voice_list.Select(static voice => (SituationType)voice.situation_type).Distinct());
            Assert.Distinct(heroine.voice_list.Select(static voice => voice.id));
        });
        Assert.All(home.home_deck.heroine_list, static heroine => Assert.NotEmpty(heroine.voice_list));

        var costumes = run.Play(new PortalCostumeList(1)).ResponseData.costume_list;
        Assert.Equal([(1, false), (2, true)], costumes.Select(static costume => (costume.costume_id, costume.is_new)));
        run.Play(new PortalCostumeUpdate(1, 2));
        home = Home(run);
        Assert.Empty(home.new_costume_heroine_id_list);
        // The costume belongs to the heroine and not to a group: heroine 1 wears 2 wherever she
        // stands, and the others keep 1.
        Assert.All(home.home_heroine_deck_list.SelectMany(static deck => deck.heroine_list), static heroine => Assert.Equal(heroine.id == 1 ? 2 : 1, heroine.costume_id));
    }

    [Fact]
    public void Other_cards_take_turns_with_what_their_heroines_say()
    {
        using var run = LogIn();
        var cards = run.Play(new Player()).ResponseData.card_list;
        var deck = run.Play(new DeckHomeUpdate([cards[6].id, 0, cards[5].id, 0])).ResponseData.home_deck;
        // Empty places are left out of the heroines but stay in card_ids as 0, so the cards keep
        // their positions.
        Assert.Equal([7, 6], deck.heroine_list.Select(static heroine => heroine.id));
        Assert.Equal([cards[6].id, 0, cards[5].id, 0], Home(run).home_deck.card_ids);
    }
}
