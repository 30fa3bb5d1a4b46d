/*
 * Checks the two ways of fetching files, an installer that works through a list and a loader that
 * keeps copies, against a small HTTP server on the same machine. Both remember a file's version as
 * a preference under its name and fetch it again when another version is wanted. The server's
 * Asked list tells whether a request was really made, and heard collects the loader's answers in
 * order.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;
using Quill;
using Xunit;

namespace Game.Tests.Framework;

public sealed class FileTests : FrameworkTest
{
    private readonly FileServer server = new();
    private readonly List<string> heard = [];

    private static string Folder => Run.Files.Data.Path;

    /// <summary>
    /// Both outcomes go into the same list, so a test can check their order as well as their text.
    /// </summary>
    private void Load(string name, string hash) => BinaryLoader.LoadBinaryOnCache(
        server.Address + name, name, hash, bytes => heard.Add(Encoding.UTF8.GetString(bytes)), error => heard.Add("failed: " + error));

    [Fact]
    public void An_installer_fetches_what_is_missing_or_outdated()
    {
        var installer = new FileInstaller();
        var ends = 0;
        installer.OnEventInstallEnd = _ => ends++;
        Run.Preferences.Set("old", "1");
        Run.Files.Data.Write("in/old", "old"u8);
        Run.Preferences.Set("same", "2");
        Run.Files.Data.Write("in/same", "same"u8);
        server.Files["old"] = "new";
        server.Files["first"] = "first";
        // Five cases: outdated, up to date, new without a version, unknown to the server, and a
        // name that leads out of the folder.
        foreach (var (name, hash) in new[] { ("old", "2"), ("same", "2"), ("first", ""), ("none", "2"), ("../out", "2") })
            installer.RegisterInstallerData(Path.Combine(Folder, "in"), server.Address + name, name, hash);
        Assert.Equal(0, installer.InstallProgress);

        var owner = new SceneObject().Add<Group>();
        Routine.Start(owner, installer.Install());
        // IsInstalled is true while the install is running, so the wait is for it to turn false.
        Run.Until(() => !installer.IsInstalled);
        var installed = installer.InstallFileHandlerList.Select(static file => $"{file.installerData.fileName} {file.bNewData}");
        Assert.Equal(["old True", "same False", "first True"], installed);
        Assert.Equal(["none 404", "../out 0"], installer.ErrorHandlerList.Select(static error => $"{error.installerData.fileName} {error.responseCode}"));
        // The file that was up to date and the one outside the folder were never asked for, which
        // is why the latter has 0 for its response code.
        Assert.Equal(["old", "first", "none"], server.Asked);
        // An empty version is not remembered, so "first" leaves no preference behind.
        Assert.Equal(("2", false, 1), (Run.Preferences.Get("old"), Run.Preferences.Has("first"), ends));

        Assert.True(installer.InstallFileHandlerList[0].OutputBinaryReqder(out var reader, out _));
        using (reader)
            Assert.Equal("new"u8, reader!.ReadBytes(10));
        // With the file gone, the handler gives back false and a message instead of throwing.
        Run.Files.Data.Delete("in");
        Assert.False(installer.InstallFileHandlerList[0].OutputBinaryReqder(out _, out var error));
        Assert.NotEmpty(error);
    }

    [Fact]
    public void A_loader_keeps_a_copy_for_as_long_as_the_same_version_is_wanted()
    {
        server.Files["a"] = "one";
        Load("a", "1");
        Assert.True(BinaryLoader.IsLoading);
        Run.Until(() => !BinaryLoader.IsLoading);
        server.Files["a"] = "two";
        // Version 1 comes from the copy although the server has a new text by now; asking for
        // version 2 is what fetches it.
        Load("a", "1");
        Load("a", "2");
        Run.Until(() => !BinaryLoader.IsLoading);
        Assert.Equal(["one", "one", "two"], heard);

        Load("none", "1");
        Load("../a", "1");
        Run.Until(() => !BinaryLoader.IsLoading);
        Assert.Equal(5, heard.Count);
        Assert.All(heard[3..], static line => Assert.StartsWith("failed: ", line));

        Run.Files.Data.Write("mine", "kept"u8);
        BinaryLoader.DeleteAll();
        // DeleteAll removes the loader's own files with their preferences, and spares a file that
        // something else wrote.
        Assert.Equal((false, true, false), (Run.Files.Data.Has("a"), Run.Files.Data.Has("mine"), Run.Preferences.Has("a")));
    }

    /// <summary>Hands out texts by name, one request after the other.</summary>
    private sealed class FileServer
    {
        /// <summary>
        /// Port 0 lets the system choose a free one, so Address can be read only after Start.
        /// </summary>
        private readonly TcpListener listener = new(IPAddress.Loopback, 0);

        public FileServer()
        {
            listener.Start();
            _ = Serve();
        }

        public string Address => $"http://{listener.LocalEndpoint}/";
        public Dictionary<string, string> Files { get; } = [];
        public List<string> Asked { get; } = [];

        /// <summary>
        /// Runs beside the test without being awaited. ConfigureAwait(false) lets it go on while
        /// the test's thread is busy in Run.Until.
        /// </summary>
        private async Task Serve()
        {
            while (true)
            {
                using var client = await listener.AcceptTcpClientAsync().ConfigureAwait(false);
                using var reader = new StreamReader(client.GetStream());
                // From "GET /old HTTP/1.1" this takes the second word without its slash, "old".
                // The headers are then read up to the blank line and ignored.
                var name = (await reader.ReadLineAsync().ConfigureAwait(false))!.Split(' ')[1].TrimStart('/');
                while (await reader.ReadLineAsync().ConfigureAwait(false) is { Length: > 0 })
                {
                }
                // Noted before the answer is sent, so the name is in the list by the time the
                // client has its file.
                Asked.Add(name);
                var (status, body) = Files.TryGetValue(name, out var text) ? ("200 OK", text) : ("404 Not Found", "");
                // The length is counted in characters, which equals the bytes for the plain ASCII
                // texts used here.
                var answer = $"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n{body}";
                await client.GetStream().WriteAsync(Encoding.UTF8.GetBytes(answer)).ConfigureAwait(false);
            }
        }
    }
}
