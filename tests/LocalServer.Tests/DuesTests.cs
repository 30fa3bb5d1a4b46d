/*
 * Checks what happens to a player when time passes on the server: which rewards come due, that
 * they come once, and that merely asking changes nothing. Each test has its own server, set up
 * with a player who leads in an event and in a festival season. Time stands still unless a test
 * moves it by the world's offset, so the results don't depend on the day of the test. Saved
 * records are compared as text before and after.
 */
using System.Text.Json.Nodes;
using BRIO;
using BRIO.Menu.Mission;
using ContentBuilder.Master;
using Engine;
using Xunit;

namespace LocalServer.Tests;

/// <summary>Somebody who comes back after some time. Events and seasons have ended meanwhile, and others have begun.</summary>
public sealed class DuesTests : IAsyncLifetime
{
    /// <summary>
    /// A day in seconds, 86400, which is the unit of the world's offset and of the timestamps.
    /// </summary>
    private const int Championship = 2, Day = 24 * 3600;

    private static readonly MasterAssets Master = MasterTables.Build(Path.Combine(AppContext.BaseDirectory, "../../../../../content")).Assets;
    /// <summary>
    /// Found by their attribute, so that a newly added kind of record is compared too without a
    /// change here.
    /// </summary>
    private static readonly Type[] SavedTypes =
        Array.FindAll(typeof(Account).Assembly.GetTypes(), static type => type.IsDefined(typeof(SavedAsAttribute), inherit: false));

    private readonly GameServer server = new();
    private readonly World world;
    private readonly BareClient client;
    private Account account = null!;

    public DuesTests()
    {
        world = server.Open(new WorldOptions { Master = Master, Seed = 1, NewPlayers = SampleAccount.Weeks, Clock = static () => new DateTime(2026, 4, 1) });
        client = new BareClient(world);
    }

    /// <summary>The player leads in an event and in a season of the festival, and has not taken the rewards for coming.</summary>
    public async ValueTask InitializeAsync()
    {
        // The world has to be in the time of the event before the player begins and the points are
        // given, since the season is taken from the world's present time.
        world.GoTo(Championship);
        account = world.Accounts.Find(long.Parse((await client.Begin()).Uid))!;
        await client.Send("home");
        account.Get<Purse>().Change((int)ItemType.EventPoint, Championship, 1_000_000);
        account.Get<FestivalBook>().now = new() { season = Season.Now(world).Id, grade = 3, score = 1_000_000 };
    }

    public ValueTask DisposeAsync()
    {
        server.Dispose();
        return ValueTask.CompletedTask;
    }

    /// <summary>All that is saved of the player.</summary>
    private string[] Records()
    {
        // Get is generic and the types are known only at run time, so it is called by reflection
        // for each of them.
        var get = typeof(Account).GetMethod(nameof(Account.Get))!;
        return Array.ConvertAll(SavedTypes, type => $"{type.Name} {Json.Write(get.MakeGenericMethod(type).Invoke(account, null)!)}");
    }

    [Theory]
    [InlineData(1)] // an event of points
    [InlineData(3)] // live shows
    [InlineData(4)] // the event of the festival
    [InlineData(31)] // a campaign for stamina
    [InlineData(10001)] // the mini-game
    public void Asking_changes_nothing_whatever_is_due(int held)
    {
        world.GoTo(held);
        // Another day makes new things due that nobody has collected yet, which is when a careless
        // question would change the records.
        world.TimeOffset += Day;
        var before = Records();
        Ask(new Call(world, account, default));
        Assert.Equal(before, Records());
    }

    /// <summary>
    /// Reads everything that can be shown to the player, straight from the classes behind the
    /// commands. Going through a command could settle what is due and so hide a change made by the
    /// question. The results are thrown away, as only their side effects matter.
    /// </summary>
    private static void Ask(Call call)
    {
        var (missions, festival) = (new Missions(call), new Festival(call));
        _ = (Notices.For(call), missions.Index, missions.Beginning, festival.Entry, festival.PlaceOf(1), FestivalEvent.Find(call)?.Tell(), Slope.Ranking(call));
        foreach (var round in call.World.Events)
        {
            _ = (missions.Of(round.Id), Fair.PartOf(call, round));
            if (Fair.Find(call, round.Id) is { } fair)
                _ = new FairBox(fair, Master).TellAll();
            if (round.IsLiveShow && LiveShow.Of(call, round.Id) is var show)
                _ = (show.Schedule, Array.ConvertAll(show.Evenings, show.StampsOf));
        }
    }

    [Theory]
    [InlineData("home")]
    [InlineData("deck/lesson_rename")]
    public async Task What_is_due_comes_once_and_in_its_order_with_whatever_the_player_does_first(string command)
    {
        var presents = account.Get<PresentBox>();
        // Presents are numbered upwards, so those with a higher id than this one have come during
        // the test.
        var last = presents.last_id;
        // After 40 days both the event and the season are over. Whichever command comes first must
        // bring the rewards in the order listed below, and the second must add none.
        world.TimeOffset += 40 * Day;
        await Send("first");
        var due = New();
        // Distinct keeps the order of first appearance, so several presents with one description
        // count as one here. The full list is compared after the second command.
        Assert.Equal(
            ["「早口ことば選手権」1位のごほうび", "演技祭 1位 クラスCの報酬", "演技祭 クラスC 初昇格", "課題「おはようの一声」のごほうび", "課題「参加者受付」のごほうび"],
            due.Distinct());
        await Send("second");
        Assert.Equal(due, New());

        async Task Send(string name) => Assert.Equal(0, (await client.Send(command, new JsonObject { ["deck_id"] = 1, ["deck_name"] = name })).Result);
        string[] New() => [.. presents.waiting.Where(present => present.id > last).Select(static present => present.description)];
    }

    /// <summary>Each look at this clock takes an hour, so that midnight falls into every part of a command.</summary>
    [Fact]
    public async Task No_day_ends_between_a_command_and_its_answer()
    {
        var time = new DateTime(2026, 4, 1);
        var slow = new BareClient(server.Open(new WorldOptions { Name = "slow", Master = Master, Seed = 1, Clock = () => time = time.AddHours(1) }));
        await slow.Begin();
        for (var i = 0; i < 24; i++)
        {
            var answer = await slow.Send("mission");
            // The time left must lie between 1 and 86400 seconds. If a command read the clock anew
            // for its answer, a timestamp of 23:00 next to the following day's limit would give
            // about 90000, and one taken after the limit less than 1. The 24 rounds move the start
            // of the command through the hours.
            var today = answer.Data["mission_group_list"]!.AsArray().Single(static group => (int)group!["type"]! == (int)MissionType.Daily)!;
            Assert.All(today["mission_list"]!.AsArray(), mission => Assert.InRange((long)mission!["limit_at"]! - (long)answer.Body["timestamp"]!, 1, Day));
        }
    }
}
