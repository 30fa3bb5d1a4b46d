/*
 * Takes a player's saved account through several server starts on one data folder, with the master
 * tables changed in between, and checks what the client is told afterwards. Play is the common
 * path: it opens a server on the given tables, enters a new player or takes up a known one, logs
 * in, requests a row of screens and returns the credentials with the player answer. A test hands
 * that result to the next Play call, so the order of the calls is the history under test. Worlds
 * opened within one test share the folder and the list of complaints.
 */
using System.Text.Json.Nodes;
using BRIO;
using ContentBuilder.Master;
using Xunit;

namespace LocalServer.Tests;

/// <summary>Players whose world goes on while the tables of the game change.</summary>
public sealed class UpkeepTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test, so tests do not share a folder, while servers
    /// started one after another in the same test do. That is how an account carries over between
    /// them.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("world").FullName;
    private readonly List<string> complaints = [];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The path climbs five levels from the build output, in the default layout out of framework,
    /// configuration, bin, project and tests, to reach the content folder. A change edits the built
    /// assets in place, before a world is opened on them.
    /// </summary>
    private static MasterAssets Tables(Action<MasterAssets>? change = null)
    {
        var master = MasterTables.Build(Path.Combine(AppContext.BaseDirectory, "../../../../../content")).Assets;
        change?.Invoke(master);
        return master;
    }

    /// <summary>All that needs no further choice.</summary>
    private static readonly string[] Opened =
        ["home", "album/card_list", "profile", "degree", "mission", "portal", "exchange", "gacha", "gacha/history", "item", "event/event_list"];

    /// <summary>Logs a player in, who looks everywhere.</summary>
    private async Task<(string Uid, string Pwd, JsonNode Player)> Play(MasterAssets master, (string Uid, string Pwd, JsonNode Player)? known = null)
    {
        // Disposed when the method returns, so the next call starts another server on the same
        // folder and has to find the player there.
        using var server = new GameServer();
        var client = Open(server, master, SampleAccount.Weeks);
        var (uid, pwd) = known is null ? await client.Enter() : (known.Value.Uid, known.Value.Pwd);
        // Checked before the requests as well as after them, so a complaint about opening the
        // world or entering is not taken for one about a screen.
        Assert.Empty(complaints);
        Assert.Equal(0, (await client.LogIn(uid, pwd)).Result);
        var player = (await client.Send("player")).Data;
        // The path stands on both sides of the comparison only to make a failure name the request
        // that was refused.
        foreach (var path in Opened)
            Assert.Equal((path, 0), (path, (await client.Send(path)).Result));
        foreach (var heroine in player["heroine_list"]!.AsArray())
            Assert.Equal(0, (await client.Send("portal/heroine_info", new JsonObject { ["heroine_id"] = (int)heroine!["id"]! })).Result);
        Assert.Empty(complaints);
        return (uid, pwd, player);
    }

    private BareClient Open(GameServer server, MasterAssets master, SampleAccount newPlayers) => new(OpenWorld(server, master, newPlayers));

    /// <summary>
    /// Seed and clock are the same for every world, so two answers can differ only through the
    /// tables or the saved account, not through the time of the run.
    /// </summary>
    private World OpenWorld(GameServer server, MasterAssets master, SampleAccount newPlayers) => server.Open(new WorldOptions
    {
        DataFolder = folder, Master = master, Seed = 1, NewPlayers = newPlayers,
        Clock = static () => new DateTime(2026, 4, 1), IsDebug = true, Log = complaints.Add,
    });

    /// <summary>
    /// Sorting makes the server's order irrelevant, while duplicates stay and still count. With
    /// "id" the result holds the player's own numbers, with "master_id" the rows of the tables.
    /// </summary>
    private static int[] Ids(JsonNode player, string list, string id = "id") => [.. player[list]!.AsArray().Select(one => (int)one![id]!).Order()];

    [Fact]
    public async Task What_is_new_comes_to_old_players_and_what_went_comes_back_with_the_tables()
    {
        var all = Tables();
        var early = await Play(Tables(static master =>
        {
            master.HeroineMasterAsset.ModelList = Array.FindAll(master.HeroineMasterAsset.ModelList, static row => row.Id != 16);
            master.CardMasterAsset.ModelList = Array.FindAll(master.CardMasterAsset.ModelList, static row => row.HeroineId != 16);
            master.HeroineCostumeMasterAsset.ModelList = Array.FindAll(master.HeroineCostumeMasterAsset.ModelList, static row => row.HeroineId != 16);
            // A bonus goes as soon as 16 is among its heroines, even when its other heroines
            // remain in the tables.
            master.LinkBonusMasterAsset.ModelList = Array.FindAll(master.LinkBonusMasterAsset.ModelList, static row => !row.HeroineIds.Contains(16));
            // One skill fewer, so each heroine the player already owns has to gain one later, not
            // just the new heroine.
            master.HeroineBondsSkillMasterAsset.ModelList = master.HeroineBondsSkillMasterAsset.ModelList[..^1];
        }));
        var now = await Play(all, early);
        // Append puts 16 at the end of a sorted list, which matches only while 16 is the highest
        // heroine id the player has.
        Assert.Equal(Ids(early.Player, "heroine_list").Append(16), Ids(now.Player, "heroine_list"));
        Assert.Equal(all.LinkBonusMasterAsset.ModelList.Length, now.Player["link_bonus_list"]!.AsArray().Count);
        var skills = all.HeroineBondsSkillMasterAsset.ModelList.Length;
        Assert.All(now.Player["heroine_list"]!.AsArray(), heroine => Assert.Equal(skills, heroine!["bonds_skill_list"]!.AsArray().Count));

        // Everybody on the main decks, on the home screen and in the best title is gone.
        var inDecks = now.Player["lesson_deck_list"]!.AsArray().SelectMany(CardsOf).ToHashSet();
        // Decks name cards by the player's own id, but the tables know them by master_id, so the
        // deck entries are first matched to the player's cards and then translated.
        var cards = now.Player["card_list"]!.AsArray().Where(card => inDecks.Contains((int)card!["id"]!));
        var gone = cards.Select(static card => (int)card!["master_id"]!).ToHashSet();
        var late = await Play(Tables(master =>
        {
            master.CardMasterAsset.ModelList = Array.FindAll(master.CardMasterAsset.ModelList, row => !gone.Contains(row.Id));
            master.DegreeMasterAsset.ModelList = master.DegreeMasterAsset.ModelList[..2];
            master.HeroineCostumeMasterAsset.ModelList = Array.FindAll(master.HeroineCostumeMasterAsset.ModelList, Wardrobe.IsUniform);
            master.LessonStageMasterAsset.ModelList = Array.FindAll(master.LessonStageMasterAsset.ModelList, static row => row.ChapterId < 3);
        }), now);
        Assert.DoesNotContain(Ids(late.Player, "card_list", "master_id"), gone.Contains);
        var main = late.Player["lesson_deck_list"]!.AsArray().Single(static deck => (bool)deck!["is_main"]!);
        // The first argument is the larger set: each card on the main deck must be one the player
        // is still shown, so the places of the vanished cards may not keep their old ids.
        Assert.Subset(Ids(late.Player, "card_list").ToHashSet(), CardsOf(main).ToHashSet());

        // The same account, back on the full tables, must list the cards it had before. Cards
        // without a row may therefore be hidden from the player, but not deleted from the save.
        Assert.Equal(Ids(now.Player, "card_list", "master_id"), Ids((await Play(all, late)).Player, "card_list", "master_id"));

        static IEnumerable<int> CardsOf(JsonNode? deck) => deck!["card_ids"]!.AsArray().Select(static id => (int)id!);
    }

    [Fact]
    public async Task Beginners_get_to_their_first_recording_whoever_has_gone()
    {
        (string Uid, string Pwd) player;
        // The first server must be closed before the second opens the same folder, hence the two
        // blocks. The player stops in the middle of the tutorial, after the gacha, and returns to
        // smaller tables.
        using (var server = new GameServer())
        {
            var client = Open(server, Tables(), SampleAccount.Beginner);
            player = await client.Begin();
            Assert.Equal(0, (await client.Send("tutorial/gacha_play", At(TutorialProgress.GachaResult))).Result);
        }
        using (var server = new GameServer())
        {
            // Of the first eight, one is left.
            var left = Tables(static master =>
                master.CardMasterAsset.ModelList = Array.FindAll(master.CardMasterAsset.ModelList, static row => row.HeroineId >= 8));
            var client = Open(server, left, SampleAccount.Beginner);
            Assert.Equal(0, (await client.LogIn(player.Uid, player.Pwd)).Result);
            foreach (var path in new[] { "tutorial/lesson_result", "tutorial/recording", "tutorial/recording_start" })
                Assert.Equal((path, 0), (path, (await client.Send(path, At(TutorialProgress.Recording))).Result));
        }
        Assert.Empty(complaints);

        static JsonObject At(TutorialProgress step) => new() { ["progress"] = (int)step };
    }

    [Fact]
    public async Task While_the_tables_stay_nothing_changes()
    {
        var first = await Play(Tables());
        // Compares the whole player answer as text, so even a changed order of properties or list
        // entries fails.
        Assert.Equal(first.Player.ToJsonString(), (await Play(Tables(), first)).Player.ToJsonString());
    }

    /// <summary>Panels cost a tenth of the pieces then, and the last chapter opened at a lower rank.</summary>
    [Fact]
    public async Task Who_played_at_other_prices_loses_nothing()
    {
        var (master, piece) = (Tables(), (int)ItemType.ActPiece);
        var last = master.StoryMainMasterAsset.ModelList[^1];
        (string Uid, string Pwd) player;
        using (var server = new GameServer())
        {
            var world = OpenWorld(server, master, SampleAccount.New);
            player = await new BareClient(world).Enter();
            world.Accounts.Change(() =>
            {
                var account = world.Accounts.Find(long.Parse(player.Uid))!;
                var purse = account.Get<Purse>();
                // Marks the account as one that still counts in the old, larger pieces. Its
                // amounts are then due to be multiplied by ten: 150,000 in the purse become
                // 1,500,000, and 80 in the waiting present become 800.
                purse.has_small_pieces = false;
                purse.items.Add(new() { type = piece, id = 1, quantity = 150_000 });
                account.Get<PresentBox>().Put(new() { type = piece, id = 2, quantity = 80 }, "", world.Time);
                // Records the last story as already announced to a new account that has not
                // reached the rank for it.
                account.Get<StoryBook>().announced.Add(last.Address.AssetPath);
            });
        }
        // The second visit expects the same amounts as the first, so the conversion must happen
        // once and be remembered; repeated, it would give 15,000,000 pieces.
        for (var visit = 0; visit < 2; visit++)
        {
            using var server = new GameServer();
            var world = OpenWorld(server, master, SampleAccount.New);
            var client = new BareClient(world);
            await client.LogIn(player.Uid, player.Pwd);
            var account = world.Accounts.Find(long.Parse(player.Uid))!;
            Assert.Equal(1_500_000, account.Get<Purse>().items.Single(item => item.type == piece).quantity);
            Assert.Equal(800, account.Get<PresentBox>().waiting.Single(present => present.item.type == piece).item.quantity);
            var chapter = new JsonObject { ["part_id"] = last.Id, ["chapter_id"] = last.ChapterId };
            var stories = (await client.Send("story/main_list", chapter)).Data["story_list"]!.AsArray();
            // The first story of the chapter is still locked for this account, while the announced
            // last one stays open. This needs a chapter of at least two stories, as otherwise both
            // values would come from the same entry.
            Assert.Equal([false, true], [(bool)stories[0]!["is_unlock"]!, (bool)stories[^1]!["is_unlock"]!]);
        }
    }
}
