/*
 * Runs the server as a child process on a temporary folder, kills it or takes away its disk space,
 * and checks what it still knows afterwards. Start launches the program and hands back its address
 * and key, and Kill ends it. Both work on the process field, through which Dispose ends whatever
 * still runs before it deletes the folder.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;
using System.Xml.Linq;
using Xunit;

namespace LocalServer.Tests;

/// <summary>The server as a program of its own, and what is left when it is killed at work.</summary>
public sealed class KilledServerTests : IDisposable
{
    private static readonly string Root = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../.."));

    private static JsonObject OnePoint => new() { ["event_id"] = 3, ["add_point"] = 1 };

    private readonly string folder = Directory.CreateTempSubdirectory("world").FullName;

    private Process? server;

    public void Dispose()
    {
        Kill();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Waits for the end as well, so that the folder is free for the next start or for deletion.
    /// </summary>
    private void Kill()
    {
        server?.Kill();
        server?.WaitForExit();
    }

    private (string Address, string Key) Start(params string[] under)
    {
        // Words in under come first: with env in front, env is the program started and the server
        // its argument. Port 0 lets the system choose a free port, which is why the address has to
        // be read from the output.
        string[] command = [.. under, Path.Combine(AppContext.BaseDirectory, "LocalServer"), "--port", "0", "--data", folder, "--debug"];
        server = Process.Start(new ProcessStartInfo(command[0], command[1..])
        {
            WorkingDirectory = Root, RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        // Blocks until the first line is out and takes its last word; null means that the output
        // ended without one. The settings are read after that, as they must have been written by
        // then.
        var address = server.StandardOutput.ReadLine()?.Split(' ')[^1] ?? throw new InvalidOperationException("The server did not start");
        var settings = XDocument.Load(Path.Combine(folder, "settings.xml"));
        return (address, (string)settings.Descendants("item").Single().Attribute("initialSharedKey")!);
    }

    /// <summary>Each command adds one point, so that what is lost shows as well as what counts twice.</summary>
    [Fact]
    public async Task Whatever_was_answered_is_kept_and_may_be_asked_for_again()
    {
        const int Players = 4, Kills = 3;
        var counts = new int[Players];
        var (answered, unanswered) = (new byte[]?[Players], new byte[]?[Players]);
        BareClient[]? clients = null;
        for (var kill = 0; kill <= Kills; kill++)
        {
            var (address, key) = Start();
            if (clients is null)
            {
                clients = [.. counts.Select(_ => new BareClient(address, key))];
                foreach (var client in clients)
                    await client.Begin();
            }
            foreach (var client in clients)
                client.Address = address;
            // Round 0 waits until each count is at least 1, round 3 until it is at least 4, hence
            // the final check against Kills. A player who stops early, as by a failed assertion,
            // ends the waiting, and WhenAll then reports it.
            var playing = Enumerable.Range(0, Players).Select(Play).ToArray();
            // On a busy machine the first answers take their time.
            while (counts.Any(count => count <= kill) && !playing.Any(static player => player.IsCompleted))
                await Task.Delay(10, TestContext.Current.CancellationToken);
            await Task.Delay(50 * kill, TestContext.Current.CancellationToken);
            Kill();
            await Task.WhenAll(playing);
        }
        Assert.All(counts, static count => Assert.True(count > Kills));

        async Task Play(int i)
        {
            try
            {
                // The answer that came last may as well have got lost.
                if (answered[i] is { } last)
                    Assert.Equal(counts[i], await Send(i, last));
                while (true)
                {
                    // A request without an answer is kept and sent again byte for byte. If the
                    // count was 5 and the server died after storing the sixth point, the repeat
                    // must answer 6, not 7.
                    var request = unanswered[i] ??= clients[i].Seal(OnePoint);
                    Assert.Equal(counts[i] + 1, await Send(i, request));
                    (counts[i], answered[i], unanswered[i]) = (counts[i] + 1, request, null);
                }
            }
            catch (HttpRequestException)
            {
                // Killed
            }
        }

        async Task<int> Send(int i, byte[] request) => (int)(await clients[i].Post("debug/event_point", request)).Data["total_point"]!;
    }

    [Fact]
    public void A_game_is_open_in_one_program_at_a_time()
    {
        Start();
        using var second = new GameServer();
        Assert.Throws<ClosedWorldException>(() => second.Open(new WorldOptions { DataFolder = folder }));
    }

    [Fact]
    public async Task What_finds_no_room_on_the_disk_has_not_happened()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there can the room be taken away from a program");
        // Past its file size limit a process would be ended by this signal; when it is ignored,
        // the write fails with an error instead.
        var (address, key) = Start("env", "--ignore-signal=XFSZ");
        var client = new BareClient(address, key);
        await client.Begin();
        Assert.Equal(1, await Add());

        Limit("1");
        for (var i = 0; i < 3; i++)
            Assert.Equal(Refusal.Failed, await Add());
        Assert.Contains("ディスクの空き", (string)(await client.Send("debug/event_point", OnePoint)).Body["message"]!);
        Assert.Equal(Refusal.Failed, (await client.Send("user/transfer_play", new JsonObject { ["transfer_code"] = "", ["transfer_pwd"] = "" })).Result);
        Assert.Equal(0, (await client.Send("player")).Result);
        Limit("unlimited");
        // The four points refused in between left no trace, so the total goes from 1 to 2.
        Assert.Equal(2, await Add());

        async Task<int> Add() => await client.Send("debug/event_point", OnePoint) is { Result: 0 } answer ? (int)answer.Data["total_point"]! : Refusal.Failed;

        // Lowers or lifts the soft limit while the hard one stays unlimited, so that the room can
        // be given back later.
        void Limit(string size) => Process.Start("prlimit", ["--pid", $"{server!.Id}", $"--fsize={size}:unlimited"]).WaitForExit();
    }
}
