/*
 * Checks how bundles get from the server, the cache or the program's own folder to those who ask
 * for them, and when they are closed again. A test puts files on Server, calls Start and runs
 * frames until the callbacks have come. Server.Requests shows what was really fetched, Run.Bundles
 * what is open, and the cached lists what is still held. Run.Web.Trouble and Server.Lie make
 * connections fail or answers arrive damaged.
 */
using BRIO;
using BRIO.Load;
using Engine;
using Quill.AssetBundle;
using R3;
using Xunit;

namespace Game.Tests.Assets;

public sealed class BundleTests : DeliveryTest
{
    private static ResourceCommand<TextAsset> Handle(string path) => new(ResourceType.ShowingCredit, path);

    /// <summary>
    /// Names are found whatever their case, and dependencies come deepest first, so d stands before
    /// b and c, which need it. The bundle itself is left out even though d leads back to it. The
    /// size of 5,000,000,000 does not fit into 32 bits and must still survive. Half a file or a few
    /// stray bytes must throw and not give a partial catalogue.
    /// </summary>
    [Fact]
    public void The_catalogue_survives_its_file_and_lists_what_is_needed_first()
    {
        var written = new CustomAssetBundleManifest();
        written.Add("a", ["b", "c"], BundleHash.Of("a"u8), 5_000_000_000, true);
        written.Add("b", ["d"], BundleHash.Of("b"u8), 2, false);
        written.Add("c", ["d"], BundleHash.Of("c"u8), 3, false);
        // A ring ends too.
        written.Add("d", ["a"], BundleHash.Of("d"u8), 4, false);
        var file = written.Save();
        var read = new CustomAssetBundleManifest(file);
        Assert.Equal(["d", "b", "c"], read.GetAllDependencies("A"));
        Assert.Equal((BundleHash.Of("a"u8), 5_000_000_000, true), (read.Find("A")!.Hash, read.Find("a")!.FileSize, read.Find("a")!.ByPlatform));
        Assert.Empty(read.GetAllDependencies("x"));
        Assert.ThrowsAny<Exception>(() => new CustomAssetBundleManifest(file[..(file.Length / 2)]));
        Assert.ThrowsAny<Exception>(() => new CustomAssetBundleManifest([1, 2, 3]));
    }

    [Fact]
    public void Two_who_ask_get_one_object_and_the_last_to_leave_closes_it()
    {
        Server.Add("Common/Base", "base");
        Server.Add("Text/One", "hello", "Common/Base");
        List<string> got = [];
        var (one, two) = (Handle("Text/One"), Handle("Text/One"));
        // Asked for before there is a catalogue.
        one.Load(text => got.Add(text.Text));
        two.Load(text => got.Add(text.Text));
        Start();
        Run.Until(() => got.Count == 2);
        Assert.Equal(["hello", "hello"], got);
        // The first request is passed over. After it each bundle is asked for once, although two
        // handles wanted the text and one more bundle was needed for it.
        Assert.Equal(["common/base", "text/one"], Server.Requests.Skip(1).Order()); // they are fetched side by side

        // What is already loaded arrives within the call, with no frame between.
        one.Load(text => got.Add("again"));
        Assert.Equal("again", got[^1]);
        // This handle loaded twice but is released four times. The surplus must not use up the
        // hold of the other one, whose release then closes the bundle and its dependency.
        one.Release();
        one.Release();
        one.Release();
        one.Release();
        Assert.True(Run.Bundles.IsOpen("text/one"));
        two.Release();
        Assert.False(Run.Bundles.IsOpen("text/one") || Run.Bundles.IsOpen("common/base"));
        Assert.Empty(AssetManager.Instance.CachedAssetBundleList);
    }

    /// <summary>
    /// Giving up at once leaves nothing in the list. When two handles share a load, giving up one,
    /// even with a release on top, must not stop the other. The abandoned callbacks add 100, so a
    /// single wrong call would show in the sum.
    /// </summary>
    [Fact]
    public void A_load_that_is_given_up_takes_nothing_from_others()
    {
        Server.Add("Text/One", "hello");
        Start();
        var got = 0;
        var (one, two) = (Handle("Text/One"), Handle("Text/One"));
        one.Load(_ => got += 100).Dispose();
        Assert.Empty(AssetManager.Instance.CachedAssetBundleList);
        var given = one.Load(_ => got += 100);
        two.Load(_ => got++);
        given.Dispose();
        one.Release();
        Run.Until(() => got > 0);
        Run.Frames(5);
        Assert.Equal((1, true), (got, Run.Bundles.IsOpen("Text/One")));
    }

    /// <summary>
    /// All names but the first are on the device, and the first takes at least 20 frames to come.
    /// The others open meanwhile but are handed over in the order they were asked for, so nothing
    /// has arrived after 10 frames. Loads 4 to 7, given up while they wait, are closed again and
    /// missing from the result.
    /// </summary>
    [Fact]
    public void What_is_on_the_device_opens_while_others_are_fetched_and_goes_with_whoever_gives_it_up()
    {
        string[] names = [.. Enumerable.Range(0, 40).Select(static i => $"Text/{i}")];
        foreach (var name in names)
            Server.Add(name, name);
        Start();
        var isHere = false;
        DownloadManager.Instance.Download(new DownloadModel(names[1..]), completedEvent: () => isHere = true);
        Run.Until(() => isHere);
        Run.Web.Trouble = static _ => new WebTrouble { Frames = 20 };
        List<string> got = [];
        var loads = names.Select(name => Handle(name).Load(text => got.Add(text.Text))).ToArray();
        Run.Frames(10);
        Assert.Empty(got);
        Assert.True(Run.Bundles.IsOpen(names[4]));
        foreach (var load in loads[4..8])
            load.Dispose();
        Run.Until(() => got.Count > 0);
        Run.Frames(5);
        Assert.Equal([.. names[..4], .. names[8..]], got);
        Assert.DoesNotContain(names[4..8], Run.Bundles.IsOpen);
    }

    /// <summary>
    /// Asking twice for a missing name gives two errors, one for each request, so the first failure
    /// is not kept as an answer. Neither list holds an entry for what failed.
    /// </summary>
    [Fact]
    public void What_is_missing_is_told_once_and_can_be_asked_for_again()
    {
        Server.Add("Text/One", "hello");
        Start();
        var errors = new List<LoadErrorType>();
        for (var i = 0; i < 2; i++)
            Handle("Text/None").Load(_ => Assert.Fail(), error => errors.Add(error.ErrorType));
        // There, but no picture; the placeholder comes with the program, which is not here.
        new ResourceCommand<Sprite>(ResourceType.Loading, "Text/One").Load(_ => Assert.Fail(), error => errors.Add(error.ErrorType));
        Run.Until(() => errors.Count == 3);
        Assert.Equal([LoadErrorType.NotFound, LoadErrorType.NotFound, LoadErrorType.Null], errors);
        Assert.Empty(AssetManager.Instance.CachedAssetBundleList);
        Assert.Empty(ResourceManager.Instance.CachedResourceList);
    }

    /// <summary>
    /// The first file is sent without its last three bytes, while null lets the server answer as
    /// usual. The download still completes without a dialog, and the damage is reported to whoever
    /// loads that file.
    /// </summary>
    [Fact]
    public void A_picture_that_is_damaged_on_the_server_is_done_without_and_the_others_come()
    {
        Server.Add("Loading/Loading_001", "one");
        Server.Add("Loading/Loading_002", "two");
        Server.Lie = static (name, file) => name.EndsWith("001") ? ResourceServer.Answer(file[..^3]) : null;
        Start();
        var isDone = false;
        string[] names = ["Loading/Loading_001", "Loading/Loading_002"];
        DownloadManager.Instance.Download(new DownloadModel(names), completedEvent: () => isDone = true);
        Run.Until(() => isDone);
        List<string> got = [];
        foreach (var name in names)
            Handle(name).Load(text => got.Add(text.Text), error => got.Add($"{error.ErrorType}"));
        Run.Until(() => got.Count == 2);
        Assert.Equal(["Damaged", "two"], got.Order());
        Assert.Empty(Dialogs);
    }

    /// <summary>
    /// Both files beside the program hold the content of the first bundle. That matches the
    /// catalogue for text/one, so it is read there, but not for text/two, which has to come from
    /// the server.
    /// </summary>
    [Fact]
    public void What_lies_beside_the_program_is_read_there_unless_the_server_has_another_version()
    {
        Server.Add("Text/One", "hello");
        Server.Add("Text/Two", "world");
        Start();
        Run.Bundles.Cache.Beside = Run.Files.Data;
        Run.Files.Data.Write("text/one.bundle", Server.FileOf("text/one"));
        Run.Files.Data.Write("text/two.bundle", Server.FileOf("text/one"));
        List<string> got = [];
        Handle("Text/One").Load(text => got.Add(text.Text));
        Handle("Text/Two").Load(text => got.Add(text.Text));
        Run.Until(() => got.Count == 2);
        Assert.Equal(["hello", "world"], got.Order());
        Assert.Equal(["text/two"], Server.Requests.Skip(1));
    }

    /// <summary>
    /// Goes through three loads: from the server, from the cache without a connection, and from the
    /// server again after the cached file was overwritten. The handle is released each time, so
    /// that the next load has to open the file anew.
    /// </summary>
    [Fact]
    public void Without_a_server_it_plays_on_from_the_cache_and_mends_what_is_damaged()
    {
        Server.Add("Text/One", "hello");
        Start();
        var handle = Handle("Text/One");
        var got = 0;
        handle.Load(_ => got++);
        Run.Until(() => got == 1);
        handle.Release();
        AssetManager.Instance.Release();

        Run.Web.Trouble = static _ => new WebTrouble { Status = 0 };
        Start();
        Assert.True(AssetManager.Instance.IsAlreadyDownloaded("Text/One", true));
        handle.Load(_ => got++);
        Run.Until(() => got == 2);
        handle.Release();

        Run.Web.Trouble = static _ => null;
        var path = BundleCache.PathOf("Text/One", HashOf("text/one"));
        Run.Files.Cache.Write(path, "damaged"u8);
        // A wrong text would add 100, so a total of 3 proves that the damaged file was replaced
        // before it was handed over. The second request for the bundle is that repair.
        handle.Load(text => got += text.Text == "hello" ? 1 : 100);
        Run.Until(() => got > 2);
        Assert.Equal(3, got);
        Assert.Equal(2, Server.Requests.Count(static name => name == "text/one"));
    }

    [Fact]
    public void Tools_load_by_name_and_take_no_bundle_from_others()
    {
        Server.Add("Common/Base", "base");
        Server.Add("Text/One", "hello", "Common/Base");
        Start();
        List<float> shares = [];
        AssetLoader.DownloadAsObservable("Text/One").Subscribe(shares.Add);
        Run.Until(() => shares.Contains(1));
        // The shares must not fall on the way to 1. Downloading alone does not open the bundle.
        Assert.Equal(shares.Order(), shares);
        Assert.False(Run.Bundles.IsOpen("Text/One"));

        List<string> got = [];
        Handle("Text/One").Load(text => got.Add(text.Text));
        AssetLoader.LoadAsObservable<TextAsset>("Text/One").Subscribe(text => got.Add(text.Text));
        new AssetBundleRequestCommand("Text/One", loadedEvent: bundle => got.Add(bundle.Name)).Request();
        Run.Until(() => got.Count == 3);
        Assert.Equal(["hello", "hello", "Text/One"], got);
        // The tool's hold is given back once, and then once more by force. The holds of the handle
        // and of the request command remain, which makes the count of 2.
        AssetLoader.UnloadAsset("text/one");
        AssetLoader.UnloadAsset("text/one", isForceRelease: true);
        Assert.True(Run.Bundles.IsOpen("Text/One"));
        Assert.Equal(2, AssetManager.Instance.CachedAssetBundleList.Single(static entry => entry.AssetBundleName == "Text/One").ReferenceCount);
    }

    [Fact]
    public void A_tool_decides_what_becomes_of_a_bundle_that_fails()
    {
        foreach (var name in new[] { "Text/One", "Text/Two", "Text/Three" })
            Server.Add(name, name);
        Start();
        Run.Web.Trouble = static address => address.Contains("text/one") || address.Contains("text/two") ? new WebTrouble { Status = 0 } : null;
        List<string> heard = [];
        // Does nothing until the handler of the first load puts the real retry here, to be called
        // once the connection is back.
        var retry = () => { };
        void Load(string name, RetryHandlingDelegate? handler) => AssetLoader.LoadAsObservable<TextAsset>(name, retryHandlingEvent: handler)
            .Subscribe(text => heard.Add(text.Text), end => heard.Add(end.Exception is AssetBundleException error ? $"{error.ErrorType}" : "end"));
        Load("Text/One", (_, again, _, _) => retry = again);
        Load("Text/Two", static (_, _, _, ignore) => ignore());
        Load("Text/Three", null);
        // The failed first load holds up the queue until its handler decides. After the retry it
        // succeeds, the second is ignored with its error, and the third follows in turn.
        Run.Until(static () => AssetLoader.Exception is not null);
        Run.Frames(30);
        // The others wait for the decision.
        Assert.Empty(heard);
        Run.Web.Trouble = static address => address.Contains("text/two") ? new WebTrouble { Status = 0 } : null;
        retry();
        Run.Until(static () => !AssetLoader.IsLoading);
        Assert.Equal(["Text/One", "end", "NotConnected", "Text/Three", "end"], heard);
        Assert.Empty(Dialogs);
        AssetLoader.Release();
        Assert.Empty(AssetManager.Instance.CachedAssetBundleList);
    }

    /// <summary>
    /// A cached path is made from the bundle's name and version. The old version of a bundle in the
    /// catalogue goes, while a name the catalogue does not list is left alone.
    /// </summary>
    [Fact]
    public void What_a_new_catalogue_replaces_is_deleted()
    {
        Server.Add("Text/One", "hello");
        var (old, other) = (BundleCache.PathOf("Text/One", BundleHash.OfName("old")), BundleCache.PathOf("Text/Else", BundleHash.OfName("x")));
        Run.Files.Cache.Write(old, "old"u8);
        Run.Files.Cache.Write(other, "of another server"u8);
        Start();
        Run.Frames(2);
        Assert.Equal((false, true), (Run.Files.Cache.Has(old), Run.Files.Cache.Has(other)));
    }

    /// <summary>
    /// Reads the version from the cached file's name, where it follows the hash of the bundle's
    /// name after a dash. Single throws unless exactly one file belongs to the bundle.
    /// </summary>
    private BundleHash HashOf(string name)
    {
        var file = Run.Files.Cache.List("bundles").Single(file => file.StartsWith($"{BundleHash.OfName(name)}-"));
        return BundleHash.TryParse(file.Split('-')[1], out var hash) ? hash : default;
    }

    /// <summary>
    /// Each kind has its own number of digits: 2 and 31 become 02 and 00031 for an item, and 7
    /// becomes 007 for a thumbnail. The last kind, given no numbers, has an empty path.
    /// </summary>
    [Fact]
    public void Paths_are_made_of_kind_and_numbers()
    {
        Assert.Equal("ItemIcon/item_02_00031", new ResourceCommand<Sprite>(ResourceType.ItemIcon, 2, 31).AssetPath);
        Assert.Equal("BackgroundThumbnail/Background_Thumb007", new ResourceCommand<Sprite>(ResourceType.BackgroundThumbnail, 7).AssetPath);
        Assert.Equal("", new ResourceCommand<Sprite>(ResourceType.StoryHeroineSpriteList).AssetPath);
    }
}
