/*
 * Answers HTTP requests on loopback from bundles and files held in memory, and gives tests a
 * client that is set up to use it. Serve accepts connections in the background and hands each to a
 * task of its own, which notes the name asked for, finds the catalogue or a file, and sends it
 * unless Lie supplies other bytes. DeliveryTest points the game's configuration at the server's
 * address; a test adds its bundles, calls Start if it needs the catalogue, and then makes
 * requests.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;
using BRIO;
using Engine;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Assets;

/// <summary>
/// A resource server on loopback that keeps bundles in memory, and can send anything in place of what was asked for.
/// </summary>
internal sealed class ResourceServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, so servers of several tests can run side by side.
    /// Address can tell it only after the listener has started.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly Dictionary<string, byte[]> files = [];
    private readonly CustomAssetBundleManifest catalogue = new();

    public ResourceServer()
    {
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";

    /// <summary>Last parts of the paths that were asked for, in their order.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>The raw answer to a request in place of the right one.</summary>
    public Func<string, byte[], byte[]?> Lie { get; set; } = static (_, _) => null;

    /// <summary>Adds a bundle that holds one text.</summary>
    public void Add(string name, string text = "", params string[] needs)
    {
        var memory = new MemoryStream();
        // A zip archive writes its directory when it is disposed, so this block has to end before
        // the bytes are taken.
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            Write("bundle.xml", $"""<bundle name="{name}" needs="{string.Join(' ', needs)}"><text path="{name}"/></bundle>""");
            Write(name + ".txt", text);

            void Write(string entry, string content)
            {
                // An archive that is being created allows one open entry at a time, so the writer
                // has to close before the next entry begins.
                using var writer = new StreamWriter(archive.CreateEntry(entry).Open());
                writer.Write(content);
            }
        }
        var bytes = memory.ToArray();
        // Bundles are kept in lower case while Answer looks names up exactly, so a request for "A"
        // gets a 404. Hash and length are taken from the very bytes that will be served.
        files[name.ToLowerInvariant()] = bytes;
        catalogue.Add(name.ToLowerInvariant(), [.. needs.Select(static need => need.ToLowerInvariant())], BundleHash.Of(bytes), bytes.Length, false);
    }

    public byte[] FileOf(string bundle) => files[bundle];

    /// <summary>Adds a file of its own, by the last part of its address.</summary>
    public void AddFile(string name, byte[] bytes) => files[name] = bytes;

    /// <summary>
    /// A length that differs from the body's makes an answer that contradicts itself, as a broken
    /// connection would.
    /// </summary>
    public static byte[] Answer(byte[] body, int? length = null, string status = "200 OK") =>
        [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {length ?? body.Length}\r\nConnection: close\r\n\r\n"), .. body];

    private async Task Serve()
    {
        while (true)
        {
            TcpClient client;
            try
            {
                client = await listener.AcceptTcpClientAsync();
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                // Stopping the listener makes the pending accept throw, which is how the loop
                // ends.
                return;
            }
            _ = Task.Run(() => Answer(client));
        }
    }

    private async Task Answer(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            var (text, buffer) = ("", new byte[4096]);
            // Headers may come in several pieces, so it reads up to the blank line or until the
            // client closes.
            while (!text.Contains("\r\n\r\n") && await stream.ReadAsync(buffer) is > 0 and var count)
                text += Encoding.Latin1.GetString(buffer, 0, count);
            // At most five parts are made, so /movie/7/x/a?v=1 gives "a" and a deeper path keeps
            // its slashes after the fourth.
            var name = text.Split(' ')[1].Split('?')[0].Split("/", 5)[^1];
            // Connections are answered at the same time, and a List can't take adds from several
            // threads.
            lock (Requests)
                Requests.Add(name);
            // The catalogue is written when it is asked for; a bundle added later is unknown to a
            // client that has fetched it already.
            var file = name == AssetBundleUtil.ManifestName(AssetBundleUtil.PlatformFolderForAssetBundles) ? catalogue.Save() : files.GetValueOrDefault(name);
            await stream.WriteAsync(Lie(name, file ?? []) ?? (file is null ? Answer([], status: "404 Not Found") : Answer(file)));
        }
    }

    public void Dispose() => listener.Stop();
}

/// <summary>A client that downloads from a server of its own.</summary>
public abstract class DeliveryTest : IDisposable
{
    private readonly ServerRun game = new();

    private protected ResourceServer Server { get; } = new();

    protected Run Run => game.Run;
    private protected List<(string Text, Action Press)> Dialogs => game.Dialogs;

    protected DeliveryTest()
    {
        Run.Assets.Add("Config/Quill.AssetBundle.Config", Markup.Read("""
            <asset class="Quill.AssetBundle.AssetBundleConfig" loadType="Network" byPlatformLoadType="Network"
                assetBundleFolderName="bundles" timeOutSeconds="3"/>
            """, "config"));
        GameModel.SetServerData(new() { ep_res = Server.Address, res_ver = "7" });
    }

    /// <summary>Fetches the catalogue.</summary>
    protected void Start()
    {
        var isReady = false;
        Exception? error = null;
        AssetManager.Instance.Initialize(() => isReady = true, e => error = e);
        Run.Until(() => isReady || error is not null);
        Assert.Null(error);
    }

    protected void PressLast()
    {
        Run.Until(() => Dialogs.Count > 0);
        // The list is emptied before the press, because the press may itself bring up a new dialog
        // that must be kept.
        var press = Dialogs[^1].Press;
        Dialogs.Clear();
        press();
    }

    public virtual void Dispose()
    {
        game.Dispose();
        Server.Dispose();
        GC.SuppressFinalize(this);
    }
}
