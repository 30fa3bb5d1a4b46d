/*
 * Talks to worlds over their own protocol and checks the answers: login, damaged and repeated
 * requests, moving an account, the flow of time, files and pages, and what is stored. Most tests
 * open a world through Open, make a client for it, and let Begin or Enter create an account before
 * anything else is asked. Those that restart or look into the saved file give the world the
 * temporary folder and close it first, since it has to be free by then.
 */
using System.Net;
using System.Text.Json.Nodes;
using BRIO;
using ContentBuilder.Master;
using Microsoft.Data.Sqlite;
using Xunit;

namespace LocalServer.Tests;

public sealed class ServerTests : IDisposable
{
    private static readonly MasterAssets Master = MasterTables.Build(Path.Combine(AppContext.BaseDirectory, "../../../../../content")).Assets;

    private readonly GameServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("world").FullName;

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The time is fixed when the world is opened and its clock then stands still. Tests that need
    /// a moving clock or a content folder bring their own options. Without data no folder is given.
    /// </summary>
    private World Open(string name = "a", string? data = null, DateTime? time = null) => server.Open(new WorldOptions
    {
        Name = name, DataFolder = data, Master = Master, Seed = 1, NewPlayers = SampleAccount.Beginner,
        Clock = () => time ?? new DateTime(2026, 4, 1), Log = static _ => { },
    });

    [Fact]
    public async Task A_new_player_gets_from_the_gate_to_the_home_screen()
    {
        var world = Open();
        var client = new BareClient(world);

        var gate = await client.Send("gate/open");
        Assert.Equal("", (string)gate.Body["res_ver"]!);
        // Address ends in a slash, as the paths are simply appended to it.
        Assert.Equal((world.Address + "api/", world.Address + "res/", "1"),
            ((string)gate.Data["ep_api"]!, (string)gate.Data["ep_res"]!, (string)gate.Data["res_ver"]!));
        Assert.Equal(world.Time, (long)gate.Body["timestamp"]!);

        var (uid, pwd) = await client.Enter();
        var login = await client.LogIn(uid, pwd);
        Assert.Matches(@"^\d{11}$", (string)login.Data["user_code"]!);
        Assert.Matches("^.{8}$", (string)login.Data["transfer_code"]!);

        var player = (await client.Send("player")).Data;
        var cards = player["card_list"]!.AsArray().Select(static card => (long)card!["id"]!).ToHashSet();
        // The home deck may hold nothing but cards that the player owns.
        Assert.All(player["home_deck"]!["card_ids"]!.AsArray(), id => Assert.Contains((long)id!, cards));
        Assert.Equal([1, 2], player["master"]!["stamina_list"]!.AsArray().Select(static kind => (int)kind!["type"]!));
        Assert.Single(player["lesson_deck_list"]!.AsArray(), static deck => (bool)deck!["is_main"]!);

        await client.Send("player/navigation_completed", new JsonObject { ["navigation_id"] = 1 });
        player = (await client.Send("player")).Data;
        // A new player starts with 1, 2 and 4; completing 1 takes it off the list.
        Assert.Equal([2, 4], player["navigation_id_list"]!.AsArray().Select(static id => (int)id!));
        Assert.Equal(0, (await client.Send("home")).Result);

        world.PolicyVersion++;
        Assert.Equal((int)login.Data["policy_version"]! + 1, (int)(await client.LogIn(uid, pwd)).Data["policy_version"]!);
    }

    [Fact]
    public async Task What_is_not_there_yet_is_an_error_for_the_screen_that_asked()
    {
        var client = new BareClient(Open());
        await client.Begin();
        foreach (var path in new[] { "nowhere/at_all", "debug/get_item_all" })
        {
            var answer = await client.Send(path);
            // Integer division leaves the first of six digits: 390003 gives 3, and so does any
            // result from 300000 to 399999.
            Assert.Equal(3, answer.Result / 100000);
            Assert.Contains(path, (string)answer.Body["message"]!);
        }
    }

    [Fact]
    public async Task A_damaged_request_is_refused_and_changes_nothing()
    {
        var world = Open();
        var client = new BareClient(world);
        await client.Begin();
        var request = client.Seal(new JsonObject { ["navigation_id"] = 1 });
        // A copy, so that request itself stays whole and can be handed over as what was signed.
        // One bit is then turned over, 20 bytes before the end.
        var changed = request.ToArray();
        changed[^20] ^= 1;

        // One changed bit, ten missing bytes and an empty body all count as damaged. The last body
        // has 2097152 bytes and is refused for its size with a result of its own.
        foreach (var (body, result) in new[] { (changed, 200001), (request[..^10], 200001), ([], 200001), (new byte[2 << 20], 200002) })
        {
            var answer = await client.Post("player/navigation_completed", body, signed: request);
            Assert.Equal(result, answer.Result);
            Assert.NotEmpty((string)answer.Body["message"]!);
        }
        // Well signed, but nonsense inside
        Assert.Equal(3, (await client.Send("player/navigation_completed")).Result / 100000);
        Assert.Equal(3, (await client.Send("player/navigation_completed", new JsonObject { ["navigation_id"] = "x" })).Result / 100000);
        // Still three entries: had one of the refused requests been carried out, navigation 1
        // would be gone and two would be left.
        Assert.Equal(3, (await client.Send("player")).Data["navigation_id_list"]!.AsArray().Count);
    }

    [Fact]
    public async Task The_same_request_counts_once_even_after_the_server_was_restarted()
    {
        var client = new BareClient(Open(data: folder));
        // Sealed once and posted as the same bytes each time; sealing anew would make it another
        // request.
        var request = client.Seal([]);
        var first = await client.Post("user/entry", request);
        // Eight repeats at the same time, so that they may overlap. If one of them created a
        // second account, its answer would differ from the first.
        var again = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => client.Post("user/entry", request)));
        Assert.All(again, answer => Assert.Equal(first.Body.ToJsonString(), answer.Body.ToJsonString()));

        server.Dispose();
        using var next = new GameServer();
        // This server knows the old one by the folder alone, so the key and the remembered answer
        // have to come from there. The folder is free because the first server was disposed.
        var world = next.Open(new WorldOptions { Name = "a", DataFolder = folder, Master = Master });
        Assert.Equal(client.Key, world.InitialKey);
        var late = new BareClient(world);
        Assert.Equal(first.Body.ToJsonString(), (await late.Post("user/entry", request)).Body.ToJsonString());
        Assert.Equal(0, (await late.LogIn((string)first.Data["uid"]!, (string)first.Data["pwd"]!)).Result);
    }

    [Fact]
    public async Task The_same_request_counts_once_however_busy_others_are()
    {
        var world = Open();
        var (client, other) = (new BareClient(world), new BareClient(world));
        await client.Begin();
        await other.Begin();
        var request = client.Seal(new JsonObject { ["manager_id"] = 4 });
        var first = await client.Post("home/background_update", request);
        for (var i = 0; i < 520; i++)
            await other.Send("home/background_update", new JsonObject { ["manager_id"] = 4 + i % 2 });
        // After 520 requests from another player the background is set to 5, and then the first
        // request, which asked for 4, comes again. It must get its old answer, and the 5 below
        // shows that it was not carried out a second time.
        await client.Send("home/background_update", new JsonObject { ["manager_id"] = 5 });
        Assert.Equal(first.Body.ToJsonString(), (await client.Post("home/background_update", request)).Body.ToJsonString());
        Assert.Equal(5, (int)(await client.Send("home")).Data["background_detail"]!["manager_id"]!);
    }

    [Fact]
    public void A_damaged_world_stays_as_it_is_and_says_where_it_lies()
    {
        var file = Path.Combine(folder, "world.db");
        File.WriteAllText(file, new string('x', 5000));
        // No copy folder is given, so there is nothing to go back to: opening throws, and the file
        // keeps its 5000 bytes.
        Assert.Contains(folder, Assert.Throws<ClosedWorldException>(() => Open(data: folder)).Message);
        Assert.Equal(5000, new FileInfo(file).Length);
    }

    [Fact]
    public async Task Worlds_share_nothing_but_the_server()
    {
        var (one, other) = (new BareClient(Open("one")), new BareClient(Open("other")));
        // Both worlds are opened with the same seed, and still their keys must differ.
        Assert.NotEqual(one.Key, other.Key);
        var (uid, pwd) = await one.Begin();
        Assert.Equal(900002, (await other.LogIn(uid, pwd)).Result);
    }

    [Fact]
    public async Task An_account_moves_to_another_device_with_its_code_and_password()
    {
        var world = Open();
        var (old, device) = (new BareClient(world), new BareClient(world));
        var (uid, pwd) = await old.Enter();
        var code = (string)(await old.LogIn(uid, pwd)).Data["transfer_code"]!;
        await old.Send("user/transfer_register", new JsonObject { ["transfer_pwd"] = "secret" });
        Assert.True((bool)(await old.Send("user/transfer_info")).Data["is_publish"]!);

        await device.Begin();
        var wrong = (await device.Send("user/transfer_confirm", Guess("wrong!"))).Data;
        // Five tries less the wrong one leave four. The right password below also brings a look at
        // the player it belongs to.
        Assert.Equal((false, 4), ((bool)wrong["is_succeeded"]!, (int)wrong["rest_challenge_count"]!));
        Assert.Equal(3, (await device.Send("user/transfer_play", Guess("wrong!"))).Result / 100000);
        var right = (await device.Send("user/transfer_confirm", Guess("secret"))).Data;
        Assert.Equal((true, 1), ((bool)right["is_succeeded"]!, (int)right["player"]!["rank"]!));

        // An answer that never came is no reason to lose the account.
        await device.Send("user/transfer_play", Guess("secret"));
        // The first transfer has already moved the account, yet a second one with the same code
        // and password still succeeds as long as the device has not logged in with its new
        // password.
        var moved = (await device.Send("user/transfer_play", Guess("secret"))).Data;
        Assert.Equal(uid, (string)moved["uid"]!);
        // The old device loses both its running session and its password, each with its own
        // result.
        Assert.Equal(800001, (await old.Send("player")).Result);
        Assert.Equal(900002, (await old.LogIn(uid, pwd)).Result);
        Assert.Equal(code, (string)(await device.LogIn(uid, (string)moved["pwd"]!)).Data["transfer_code"]!);
        // Now that the device has logged in, the same code and password no longer open the
        // account, although the code itself is unchanged.
        Assert.False((bool)(await device.Send("user/transfer_confirm", Guess("secret"))).Data["is_succeeded"]!);

        JsonObject Guess(string password) => new() { ["transfer_code"] = code, ["transfer_pwd"] = password };
    }

    [Fact]
    public async Task Passwords_can_be_guessed_five_times_a_day()
    {
        // The clock lambda captures this variable, so assigning it later moves the time of the
        // open world.
        var time = new DateTime(2026, 4, 1, 14, 0, 0);
        var world = server.Open(new WorldOptions { Name = "a", Master = Master, Clock = () => time });
        var (owner, thief) = (new BareClient(world), new BareClient(world));
        var (uid, pwd) = await owner.Enter();
        var code = (string)(await owner.LogIn(uid, pwd)).Data["transfer_code"]!;
        await owner.Send("user/transfer_register", new JsonObject { ["transfer_pwd"] = "secret" });
        await thief.Begin();

        // A wrong password for the transfer itself counts as well, once however often it is sent.
        var transfer = thief.Seal(new JsonObject { ["transfer_code"] = code, ["transfer_pwd"] = "wrong!" });
        // The same sealed request three times costs one try, so four are left and the first guess
        // below answers 3.
        for (var i = 0; i < 3; i++)
            Assert.Equal(390003, (await thief.Post("user/transfer_play", transfer)).Result);
        for (var left = 3; left >= 0; left--)
            Assert.Equal(left, await Guess("wrong!"));
        // With no tries left even the right password answers 0.
        Assert.Equal(0, await Guess("secret"));

        // Other thieves have their own tries, but not without end.
        for (var i = 0; i < 3; i++)
        {
            // Begin gives the thief a new account with five tries of its own, all used up here.
            // With the five of the first thief that makes 20 wrong guesses at one code.
            await thief.Begin();
            for (var left = 4; left >= 0; left--)
                Assert.Equal(left, await Guess("wrong!"));
        }
        await thief.Begin();
        // The right password normally costs no try, as the 5 after midnight shows. The 4 here
        // means that it was counted like a wrong one, because too many had been made at this code
        // that day.
        Assert.Equal(4, await Guess("secret"));
        time = time.AddHours(1); // midnight in Japan
        Assert.Equal(5, await Guess("secret"));

        async Task<int> Guess(string password) => (int)(await thief.Send("user/transfer_confirm",
            new JsonObject { ["transfer_code"] = code, ["transfer_pwd"] = password })).Data["rest_challenge_count"]!;
    }

    /// <summary>Hours by the computer's clock when the game is opened, one time after the other, and by the world's.</summary>
    [Theory]
    [InlineData("0 7 31", "0 7 31")]
    [InlineData("24 0 8", "24 24 32")] // what was too far ahead goes on from there
    [InlineData("0 -24 -16 9", "0 0 8 9")] // until the clock has caught up
    [InlineData("0 -90000 5 -90000 6", "0 0 5 5 6")] // one that forgets the date without power
    public async Task The_time_of_a_world_never_goes_back_and_never_stands_still(string opened, string expected)
    {
        var start = new DateTime(2026, 4, 1);
        List<double> times = [];
        // In the third case the clock falls back by 24 hours and the world stays at 0. Eight hours
        // later by the clock, from -24 to -16, the world is at 8. At 9 the clock itself is ahead
        // again and is simply followed. In the second case the world stays at 24 when the clock
        // falls to 0, and 8 hours later it is at 32.
        foreach (var hours in opened.Split(' ').Select(int.Parse))
        {
            var world = Open(data: folder, time: start.AddHours(hours));
            // Turns the world's Unix seconds into hours since start, which is read as UTC just
            // like the clock.
            times.Add((world.Time - new DateTimeOffset(start, TimeSpan.Zero).ToUnixTimeSeconds()) / 3600.0);
            // Something is played and the world closed in each round, so that the next opening
            // finds a saved time to compare its clock with.
            await new BareClient(world).Begin();
            server.Close(world);
        }
        Assert.Equal(expected, string.Join(' ', times));
    }

    [Fact]
    public async Task A_device_that_takes_over_its_own_account_can_ask_for_a_lost_answer_again()
    {
        var client = new BareClient(Open());
        var (uid, pwd) = await client.Enter();
        var code = (string)(await client.LogIn(uid, pwd)).Data["transfer_code"]!;
        await client.Send("user/transfer_register", new JsonObject { ["transfer_pwd"] = "secret" });

        var request = client.Seal(new JsonObject { ["transfer_code"] = code, ["transfer_pwd"] = "secret" });
        var lost = await client.Post("user/transfer_play", request);
        // The first answer has already changed the password of the very account that asks. The
        // repeat must bring that same password, since a device that lost the answer would
        // otherwise be locked out.
        var again = await client.Post("user/transfer_play", request);
        Assert.Equal((string)lost.Data["pwd"]!, (string)again.Data["pwd"]!);
        Assert.Equal(0, (await client.LogIn(uid, (string)again.Data["pwd"]!)).Result);
    }

    [Fact]
    public async Task An_oversized_request_of_an_ended_session_is_told_that_the_session_is_over()
    {
        var world = Open();
        var (client, other) = (new BareClient(world), new BareClient(world));
        var (uid, pwd) = await client.Begin();
        await other.LogIn(uid, pwd);
        // The second login ended the first session. In a running session the same body would be
        // refused for its size with 200002, but here the client has to learn that it must log in
        // again.
        Assert.Equal(800001, (await client.Post("player", new byte[2 << 20])).Result);
    }

    [Fact]
    public async Task Files_come_from_the_content_and_pages_know_their_reader()
    {
        // Two steps up from news lead back to the content folder. The secret file lies beside that
        // folder, not in it.
        var content = Directory.CreateDirectory(Path.Combine(folder, "content", "pages", "news")).Parent!.Parent!.FullName;
        File.WriteAllText(Path.Combine(folder, "secret.txt"), "secret");
        File.WriteAllText(Path.Combine(content, "a.bundle"), "0123456789");
        File.WriteAllText(Path.Combine(content, "pages", "news", "3.html"), "{player} {code}!");
        File.WriteAllText(Path.Combine(content, "pages", "news", "week.png"), "a picture");
        var world = server.Open(new WorldOptions { Name = "a", Master = Master, ContentFolder = content });
        var (uid, pwd) = await new BareClient(world).Enter();

        Assert.Equal("0123456789", await Get("res/a.bundle?t=5"));
        // Two encoded ways of climbing out of the content folder; neither may bring the text of
        // the file.
        Assert.Equal("", await Get("res/%2e%2e/secret.txt"));
        Assert.Equal("", await Get("res/..%2fsecret.txt"));
        // The first ten characters of the password prove who reads. With another hash the page
        // still comes, but both placeholders are left empty. Decoding is needed because the name
        // may arrive as HTML entities.
        Assert.Equal($"マネージャー {uid}!", WebUtility.HtmlDecode(await Get($"web/news?id=3&user_code={uid}&hash={pwd[..10]}")));
        Assert.Equal(" !", await Get($"web/news?id=3&user_code={uid}&hash=0"));
        Assert.Equal("", await Get("web/news?id=4"));
        Assert.Equal("a picture", await Get("web/news/week.png"));

        // Answers an empty text for any status that is not a success, so a missing page and a
        // refused path look alike here.
        async Task<string> Get(string path)
        {
            using var http = new HttpClient();
            using var answer = await http.GetAsync(world.Address + path);
            return answer.IsSuccessStatusCode ? await answer.Content.ReadAsStringAsync() : "";
        }
    }

    [Fact]
    public async Task No_password_can_be_read_from_the_saved_world()
    {
        var client = new BareClient(Open(data: folder));
        var (_, pwd) = await client.Begin();
        await client.Send("user/transfer_register", new JsonObject { ["transfer_pwd"] = "sesame" });
        // Closes the world, so that what was played is in the file before it is read.
        server.Dispose();

        using var file = new SqliteConnection($"Data Source={folder}/world.db;Pooling=false");
        file.Open();
        // Each entry is a table and a column, split at the dot for the query. The cast lets binary
        // columns be read as text too.
        foreach (var column in new[] { "parts.record", "answers.answer", "keys.value", "sessions.key" })
        {
            using var rows = file.CreateCommand();
            rows.CommandText = $"SELECT CAST({column.Split('.')[1]} AS TEXT) FROM {column.Split('.')[0]}";
            using var reader = rows.ExecuteReader();
            // An empty table would prove nothing, so there has to be at least one row.
            Assert.True(reader.Read());
            do
            {
                // Looks for the first ten characters, so that a stored beginning of the password
                // is found as well as the whole.
                Assert.DoesNotContain(pwd[..10], reader.GetString(0));
                Assert.DoesNotContain("sesame", reader.GetString(0));
            }
            while (reader.Read());
        }
    }
}
