/*
 * Opens a world on disk several times in a row, harms its file in between, and checks what is
 * reported as lost and whether the player still gets in. Play is one session: it sets the clock,
 * opens, runs the given steps and closes. Begin is the first such session and leaves both a world
 * and a copy behind. The folder, the server and the clock carry over from one session to the next,
 * so the order of the calls and their hours matters.
 */
using BRIO;
using ContentBuilder.Master;
using Microsoft.Data.Sqlite;
using Xunit;

namespace LocalServer.Tests;

/// <summary>What players keep when something happens to the file that holds their game.</summary>
public sealed class LostWorldTests : IDisposable
{
    private static readonly MasterAssets Master = MasterTables.Build(Path.Combine(AppContext.BaseDirectory, "../../../../../content")).Assets;
    private static readonly DateTime Yesterday = new(2026, 4, 1, 9, 0, 0, DateTimeKind.Utc);

    private readonly GameServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("lost").FullName;

    /// <summary>
    /// The world reads this through its Clock at each call, so a test can move the time while the
    /// game is open.
    /// </summary>
    private DateTime now;

    private string World => Path.Combine(folder, "world", "world.db");
    private string Copy => Path.Combine(folder, "copy", "world.db");

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Opens the game, lets somebody play in it, and closes it. Answers what had been lost before.</summary>
    private async Task<WorldLoss?> Play(Func<World, BareClient, Task>? play = null, int hours = 0)
    {
        // Hours count from Yesterday, not from the last session, so a test passes growing numbers
        // to let time go on.
        now = Yesterday.AddHours(hours);
        var world = server.Open(new WorldOptions
        {
            Name = "a", DataFolder = Path.GetDirectoryName(World), CopyFolder = Path.GetDirectoryName(Copy),
            Master = Master, Clock = () => now, Log = static _ => { },
        });
        try
        {
            if (play is not null)
                await play(world, new BareClient(world));
            return world.Loss;
        }
        finally
        {
            // Closes even when the steps throw, so that the file is free for the next session and
            // for the deletion of the folder.
            server.Close(world);
        }
    }

    /// <summary>The first evening, after which there is a copy already.</summary>
    private async Task<(string Uid, string Password)> Begin()
    {
        var account = ("", "");
        Assert.Null(await Play(async (_, client) => account = await client.Enter()));
        return account;
    }

    /// <summary>
    /// Pages count from 1 and are taken as 4096 bytes: page 12 with a count of 9 writes 36864 bytes
    /// from offset 45056. OpenWrite does not truncate, so what lies around them stays.
    /// </summary>
    private static void Overwrite(string file, int page, int count)
    {
        using var stream = File.OpenWrite(file);
        stream.Position = (page - 1) * 4096;
        stream.Write(Enumerable.Range(0, count * 4096).Select(static i => (byte)(i * 7)).ToArray());
    }

    private static void Do(string file, string sql)
    {
        // Without pooling the file is let go on disposal; a pooled connection could keep it open
        // while the test goes on to open or delete it.
        using var connection = new SqliteConnection($"Data Source={file};Pooling=false");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>
    /// Each is applied to the file of a closed world. The last three leave a readable database with
    /// a record that makes no sense, so the loss can be noticed just from the contents. The keys
    /// name the test cases.
    /// </summary>
    private static readonly Dictionary<string, Action<string>> Mishaps = new()
    {
        ["is gone"] = File.Delete,
        ["is empty"] = static file => File.WriteAllBytes(file, []),
        ["is no database"] = static file => File.WriteAllText(file, new string('x', 5000)),
        ["holds nobody"] = static file => Do(file, "DELETE FROM accounts; DELETE FROM parts"),
        ["has overwritten pages"] = static file => Overwrite(file, page: 12, count: 9),
        ["has a broken record"] = static file => Do(file, "UPDATE parts SET record = substr(record, 1, 20) WHERE name = 'Purse'"),
        ["has a number for a record"] = static file => Do(file, "UPDATE parts SET record = '5' WHERE name = 'Purse'"),
        ["has a record without fields"] = static file => Do(file, "UPDATE parts SET record = '{}' WHERE name = 'Login'"),
    };

    public static TheoryData<string> AllMishaps => [.. Mishaps.Keys];

    [Theory, MemberData(nameof(AllMishaps))]
    public async Task A_world_that_is_lost_comes_back_from_its_copy_and_the_player_hears_of_it(string mishap)
    {
        var (uid, password) = await Begin();
        Mishaps[mishap](World);

        // While there is no room for it, nothing changes for the worse.
        Directory.CreateDirectory(World + ".restored");
        // A directory stands where the restored file would have to go, so opening fails. That the
        // copy from hour 0 serves at hour 30 shows that this attempt did not use it up.
        await Assert.ThrowsAnyAsync<Exception>(() => Play(hours: 2));
        Directory.Delete(World + ".restored");

        Assert.Equal(Yesterday, (await LogIn(hours: 30))?.CopiedAt);
        Assert.Null(await LogIn(hours: 31));
        // The copy has been renewed since, and serves again.
        Mishaps[mishap](World);
        Assert.Equal(Yesterday.AddHours(31), (await LogIn(hours: 32))?.CopiedAt);

        Task<WorldLoss?> LogIn(int hours) => Play(async (_, client) => Assert.Equal(0, (await client.LogIn(uid, password)).Result), hours);
    }

    [Fact]
    public async Task A_device_gets_into_a_copy_that_knows_an_older_password()
    {
        var (uid, _) = await Begin();
        var renewed = "";
        await Play((world, _) => Task.FromResult(renewed = world.Recognize("", "").Password), hours: 2);
        File.Delete(World);
        // The world comes from the copy here, while the device holds the password given out at
        // hour 2. It logs in with what Recognize returns for that password, not with the password
        // itself.
        await Play(async (world, client) => Assert.Equal(0, (await client.LogIn(uid, world.Recognize(uid, renewed).Password)).Result), hours: 3);
    }

    [Fact]
    public async Task Where_the_copy_is_damaged_too_a_new_game_begins_and_the_old_one_is_kept()
    {
        await Begin();
        Overwrite(World, page: 1, count: 3);
        var left = File.ReadAllBytes(World);
        Overwrite(Copy, page: 1, count: 3);

        var loss = await Play(static async (_, client) => await client.Begin(), hours: 2);
        Assert.Equal(new WorldLoss(null), loss);
        // The damaged file is set aside byte for byte, not deleted, so that something may still be
        // saved from it. The null above stands for a loss without a copy to go back to.
        Assert.Equal(left, File.ReadAllBytes(World + ".damaged"));
        Assert.True(File.Exists(Copy + ".damaged"));
        Assert.Null(await Play(hours: 3));
        File.Delete(World);
        Assert.Equal(Yesterday.AddHours(3), (await Play(hours: 4))?.CopiedAt);
    }

    /// <summary>Until a game has ended for the first time, hardly anything is in its own file.</summary>
    [Fact]
    public async Task The_first_evening_has_a_copy_before_it_ends()
    {
        var (uid, password, early) = ("", "", Copy + ".early");
        await Play(async (_, client) =>
        {
            (uid, password) = await client.Enter();
            File.Copy(Copy, early);
        });
        File.Delete(World);
        // The copy taken while the game was still open replaces the one there after closing, so
        // the test cannot pass thanks to a copy made at the end.
        File.Move(early, Copy, overwrite: true);
        Assert.Equal(Yesterday, (await Play(async (_, client) => Assert.Equal(0, (await client.LogIn(uid, password)).Result), hours: 1))?.CopiedAt);
    }

    /// <summary>What has happened since a game was opened lies beside its file until it is closed.</summary>
    [Fact]
    public async Task An_evening_that_is_missing_in_the_file_of_a_killed_game_comes_back_from_the_copy()
    {
        var (uid, password) = await Begin();
        var (killed, copied) = (World + ".killed", Copy + ".killed");
        await Play(hours: 24, play: async (_, client) =>
        {
            await client.LogIn(uid, password);
            // The rename happens at hour 25, which is the time the copy must bear at the end of
            // the test.
            now += TimeSpan.FromHours(1);
            await client.Send("profile/rename", new() { ["player_name"] = "こだま" });
            File.Copy(World, killed);
            File.Copy(Copy, copied);
        });

        // The game was closed since, so whoever puts an older file back means it.
        File.Copy(killed, World, overwrite: true);
        // The world file is old here but the copy is not, and no loss is reported. Below, both
        // files are from the moment of the kill, and the missing rename has to come from the copy.
        Assert.Null(await Play(hours: 26));

        File.Move(killed, World, overwrite: true);
        File.Move(copied, Copy, overwrite: true);
        var loss = await Play(hours: 27, play: async (_, client) =>
        {
            await client.LogIn(uid, password);
            Assert.Equal("こだま", (string?)(await client.Send("profile")).Data["player_name"]);
        });
        Assert.Equal(Yesterday.AddHours(25), loss?.CopiedAt);
    }

    [Fact]
    public async Task Who_played_in_a_world_that_is_gone_hears_of_it_and_a_new_player_does_not() => await Play(async (world, client) =>
    {
        Assert.Equal(("", ""), world.Recognize("", ""));
        Assert.False(world.HasForgotten);

        // A pair this world does not know is remembered as forgotten, yet the answer is a pair
        // that can log in. Recognizing that one clears the mark.
        var gone = world.Recognize("12345678901", "password");
        Assert.True(world.HasForgotten);
        Assert.Equal(0, (await client.LogIn(gone.Uid, gone.Password)).Result);

        world.Recognize(gone.Uid, gone.Password);
        Assert.False(world.HasForgotten);
    });

    [Fact]
    public async Task While_one_start_mends_a_damaged_world_another_leaves_it_alone()
    {
        await Begin();
        Overwrite(World, page: 1, count: 1);
        // FileMode.Open needs the file to be there already, left by the first session. Held
        // without sharing, it stands for another start at work; once it is released, the same
        // damage is still found and mended.
        using (new FileStream(World + ".opening", FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.True((await Assert.ThrowsAsync<ClosedWorldException>(() => Play())).IsInUse);
        Assert.NotNull(await Play());
    }
}
