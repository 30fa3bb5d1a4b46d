/*
 * Times the wire between client and server in two parts. Codec compares sealing, signing and
 * opening a megabyte with the bare cipher, compression and hash; Server starts a local game
 * server, signs a player in, fills the account and times whole requests. Most requests go through
 * Play, which runs frames until the answer has come, while Ask goes round the game's client to
 * send many at once.
 */
using System.Buffers.Text;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using BRIO;
using ContentBuilder.Master;
using Engine;
using LocalServer;
using Quill.Network;
using Api = Quill.Network;

namespace Benchmarks;

internal static class NetworkFigures
{
    /// <summary>
    /// Its 32 ASCII characters become 32 bytes, which makes the cipher below AES-256.
    /// </summary>
    private const string Key = "0123456789abcdef0123456789abcdef";

    public static IEnumerable<Figure> Measure()
    {
        foreach (var figure in Codec())
            yield return figure;
        foreach (var figure in Server())
            yield return figure;
    }

    private static IEnumerable<Figure> Server()
    {
        using var server = new GameServer();
        using var run = new Run();
        var world = server.Open(new WorldOptions { Master = MasterTables.Build("content").Assets });
        Configure(world);
        // The order matters: entry creates the user whose id is looked up in the next step, and
        // the account is filled before the login.
        Play(run, new GateOpen());
        Play(run, new UserEntry());
        PlaySomeWeeks(world.Accounts.Find(long.Parse(NetworkManager.SaveData.UserId))!, world.Master.CardMasterAsset.ModelList);
        Play(run, new UserLogin());
        // Both sides of the wire have to run warm.
        for (var i = 0; i < 1000; i++)
            Play(run, new Api.Player());
        yield return Figure.Lasting("player, from the call to its answer", () => Play(run, new Api.Player()), 3);
        yield return Figure.Lasting("player/manual_completed, which is saved", () => Play(run, new PlayerManualCompleted(100)), 3);
        yield return Figure.Lasting("1,000 player requests, eight at a time", () => Ask(1000, lanes: 8), 1000, rounds: 5);
    }

    private static void Configure(World world)
    {
        // Both assets are registered before NetworkManager is first touched. Host and key then
        // come from the world just opened, so the client talks to this server only.
        Run.Assets.Add("Config/Quill.Basic.Config", Markup.Read("""<asset class="Quill.BasicConfig" encryptHashKey="0123456789abcdef"/>""", "Basic"));
        Run.Assets.Add("Config/Quill.Network.Config", Markup.Read("""<asset class="Quill.Network.NetworkConfig" timeoutSeconds="10"/>""", "Network"));
        NetworkManager.Config.Use(world.ApiHost, world.InitialKey);
        NetworkManager.CreateInstance();
        NetworkManager.Instance.Initialize();
    }

    private static void PlaySomeWeeks(Account account, CardMasterModel[] cards)
    {
        var box = account.Get<CardBox>();
        // The cards are repeated so that fewer than 150 in the tables still fill the box: 60 of
        // them give 60 + 60 + 30. Under 50, the box stays smaller.
        foreach (var master in cards.Concat(cards).Concat(cards).Take(150))
        {
            var card = box.Add(master, 1_700_000_000);
            (card.level, card.exp, card.intimacy) = (50, 123_456, 789);
        }
        for (var id = 1; id <= 60; id++)
            box.link_bonuses.Add(new() { id = id, level = 3, exp = 500 });
    }

    private static void Play(Run run, CommandBase command)
    {
        // The answer arrives through a callback while frames run, so the call blocks by running
        // them. An error is thrown on and ends the benchmark.
        var hasEnded = false;
        command.Play(() => hasEnded = true, static error => throw error);
        run.Until(() => hasEnded);
    }

    /// <summary>Sends the same request again and again, for whoever only looks is answered anew.</summary>
    private static void Ask(int times, int lanes)
    {
        using var http = new HttpClient();
        var sender = new Sender { ClientVersion = "", Uuid = "", UserId = "", Password = "" };
        // Built once and shared by all lanes, so that sealing is not timed again for each request.
        // The message around it has to be new each time, because HttpClient refuses to send one
        // twice.
        var request = new NetworkRequest(new Api.Player(), sender, NetworkManager.Instance.Activity);
        Task.WaitAll([.. Enumerable.Range(0, lanes).Select(_ => Task.Run(async () =>
        {
            // Each lane sends its whole share, 1000 / 8 = 125. A remainder would be dropped: 1003
            // requests would also make 125 a lane.
            for (var i = 0; i < times / lanes; i++)
            {
                using var message = new HttpRequestMessage(HttpMethod.Post, request.Url) { Content = new ByteArrayContent(request.Body) };
                // Headers that describe the body, such as its content type, are refused by the
                // message and go to the content instead.
                foreach (var (name, value) in request.Headers)
                    if (!message.Headers.TryAddWithoutValidation(name, value))
                        message.Content.Headers.TryAddWithoutValidation(name, value);
                using var answer = await http.SendAsync(message);
                await answer.Content.ReadAsByteArrayAsync();
                // A missing or repeated header throws as well, so a failed request can't pass for
                // a fast one.
                if (answer.Headers.GetValues("QUILLF_RESULT").Single() != "0")
                    throw new InvalidOperationException("The server refused");
            }
        }))]);
    }

    /// <summary>One megabyte there and back again.</summary>
    private static IEnumerable<Figure> Codec()
    {
        var json = new byte[1 << 20]; // what it says makes no difference once it is enciphered
        var body = Envelope.Seal(json, Key);
        // Base64 makes four characters of three bytes: 1,048,576 + 32 bytes give 1,398,144
        // characters. Reading an answer below fills this buffer exactly, so the body must unpack
        // to at least as much.
        var text = new byte[Base64.GetMaxEncodedToUtf8Length(json.Length + 32)];
        // Random letters of the Base64 alphabet pack about as badly as real ciphertext does; a
        // uniform text would make the bare side too quick.
        RandomNumberGenerator.GetItems("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789+/"u8, text);
        var key = Encoding.UTF8.GetBytes(Key);
        using var aes = Aes.Create();
        aes.Key = key;
        var iv = new byte[16];
        // A megabyte is a multiple of 16, so the padding adds one whole block.
        var enciphered = new byte[json.Length + 16];
        var plain = new byte[json.Length + 16];
        var packed = new MemoryStream(body.Length);
        var options = new ZLibCompressionOptions { CompressionLevel = 1, CompressionStrategy = ZLibCompressionStrategy.HuffmanOnly };
        yield return Figure.Against("1 MB of JSON made into a request", () =>
        {
            var request = Envelope.Seal(json, Key);
            Envelope.Sign(request, Key);
        }, () =>
        {
            aes.EncryptCbc(json, iv, enciphered);
            packed.Position = 0;
            // Closing the gzip stream writes its last bytes, so it must happen before the hash.
            // The memory stream stays open for the next round, and only the part up to its
            // position is hashed, not the whole buffer.
            using (var gzip = new GZipStream(packed, options, leaveOpen: true))
                gzip.Write(text);
            HMACSHA256.HashData(key, packed.GetBuffer().AsSpan(0, (int)packed.Position));
        }, 1.3);
        yield return Figure.Against("1 MB of JSON read out of an answer", () =>
        {
            Envelope.Sign(body, Key);
            Envelope.Open(body, Key);
        }, () =>
        {
            HMACSHA256.HashData(key, body);
            using (var gzip = new GZipStream(new MemoryStream(body), CompressionMode.Decompress))
                gzip.ReadExactly(text);
            // Deciphers what the bare side of the request figure left in this array, so that
            // figure has to be measured first.
            aes.DecryptCbc(enciphered, iv, plain);
        }, 1.3);
    }
}
