/*
 * Follows a cue sheet from its name through loading, holding and releasing to its download and its
 * place in the cache, and movies as far as they share that path. Some tests load straight from the
 * test's folder. Others call Serve, which switches loading to the network and lets FileServer hand
 * out the same folder while it notes each path asked for. A released sheet is looked at only after
 * two frames, because letting go does not show at once.
 */
using System.Net;
using BRIO;
using BRIO.Load;
using BRIO.Movie;
using BRIO.Sound;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Sound;

public sealed class CueSheetTests : SoundTest
{
    private const string Song = "bgm/BGM_001";

    /// <summary>
    /// The name goes into ended when the request is over, whether it succeeded or not. With
    /// register false the sheet is loaded but not held.
    /// </summary>
    private static CueSheetCommand Load(int song, List<string>? ended = null, bool register = true)
    {
        var command = new CueSheetCommand(CueSheetType.Bgm, song);
        command.LoadRequest(name => ended?.Add(name), register);
        return command;
    }

    /// <summary>
    /// Song numbers are padded to three digits, yet 1234 keeps all four. LessonBgm takes no notice
    /// of its argument, and None gives an empty name whatever it is given.
    /// </summary>
    [Theory]
    [InlineData(CueSheetType.Bgm, "bgm/BGM_1234", 1234)]
    [InlineData(CueSheetType.LessonBgm, "bgm/LessonBGM", 5)]
    [InlineData(CueSheetType.ScenarioMain, "voice/scenario/Main_01/Main_01_02/Main_01_02_03", 1, 2, 3)]
    [InlineData(CueSheetType.CardHomeVoice, "voice/system/card_home/Voice_CardHome_0000042", 42)]
    [InlineData(CueSheetType.LesssonNpcVoice, "voice/system/lesson/Voice_LessonNPC_2", 2)]
    [InlineData(CueSheetType.VoiceArchive, "voice/system/archive/012/Voice_Archive_012_003", 12, 3)]
    [InlineData(CueSheetType.VoiceCycling, "voice/system/Voice_Cycling")]
    [InlineData(CueSheetType.None, "", 1)]
    public void Names_follow_from_the_kind(CueSheetType type, string name, params int[] args) =>
        Assert.Equal(name, new CueSheetCommand(type, args).CueSheetName);

    [Fact]
    public void A_sheet_stays_as_long_as_somebody_holds_it()
    {
        Start();
        var (first, second) = (Load(1), Load(1));
        first.Release();
        // A second Release of the same command must not count: two holds go down to one and stay
        // there, so second still keeps the sheet.
        first.Release();
        Run.Frames(2);
        Assert.True(IsHeld(Song));
        // A scene that leaves and one that comes may want the same in one frame.
        second.Release();
        // The last hold is gone, but the new request comes before a frame has passed, so the sheet
        // must outlive the change.
        var third = Load(1);
        Run.Frames(2);
        Assert.True(IsHeld(Song));
        third.Release();
        Run.Frames(2);
        Assert.False(IsHeld(Song));
    }

    [Fact]
    public void A_preload_gives_back_only_what_it_took()
    {
        Start();
        var preload = Load(1, register: false);
        Assert.False(IsHeld(Song));
        Load(1);
        // The preload took no hold, so its Release must leave alone the one that the plain Load
        // took.
        preload.Release();
        Run.Frames(2);
        Assert.True(IsHeld(Song));
    }

    [Fact]
    public void A_missing_or_damaged_sheet_ends_its_request_and_stands_in_the_log()
    {
        // Three ways to fail: a file that is no sheet, a file that is gone and, with 99, a song
        // that is not there at all. The files are spoiled before Start.
        File.WriteAllText(Path.Combine(Folder, "sound/bgm/BGM_002.acb"), "noise");
        File.Delete(Path.Combine(Folder, "sound/bgm/BGM_003.acb"));
        Start();
        var ended = new List<string>();
        foreach (var song in new[] { 2, 3, 99 })
            Assert.False(Load(song, ended).IsLoaded);
        Run.Frames(2);
        // Each failed request still calls back, once and in the order of asking, so nobody who
        // waits for it hangs.
        Assert.Equal(["bgm/BGM_002", "bgm/BGM_003", "bgm/BGM_099"], ended);
        Assert.All(ended, name => Assert.Contains(Log, line => line.Contains(name)));
    }

    [Fact]
    public void What_was_fetched_is_kept_until_it_is_damaged_or_out_of_date()
    {
        using var server = Serve();
        Assert.False(Manager.IsAlreadyDownloaded(Song));
        // The common effects come with the program and count as downloaded without a request.
        Assert.True(Manager.IsAlreadyDownloaded("se/SE_Common"));

        LoadAndRelease();
        Assert.True(Manager.IsAlreadyDownloaded(Song));
        LoadAndRelease();
        // The second load was served from the cache, so the server has seen one request.
        Assert.Equal(["/sound/7/bgm/BGM_001.acb"], server.Asked);

        var file = Assert.Single(Directory.GetFiles(Run.Files.Cache.Path, "*.acb", SearchOption.AllDirectories));
        // One byte less: the length alone gives the damage away, and the sheet is fetched a second
        // time.
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..^1]);
        LoadAndRelease();
        Assert.Equal(2, server.Asked.Count);

        // The length is right now but the content is all zeros, so a check of the size would not
        // do. This makes the third request.
        File.WriteAllBytes(file, new byte[new FileInfo(file).Length]);
        LoadAndRelease();
        Assert.Equal(3, server.Asked.Count);

        // The server has another version than this device.
        var model = Manager.Manifest.Find(Song)!;
        // The manifest now names version "new", while the record of downloads is set to the
        // version of the file on disk, which is the folder above /bgm.
        model.Update([new CriSoundFileModel(Song, ".acb", "new", model.Files[0].FileSize, false, false)]);
        var version = Path.GetFileName(file[..file.LastIndexOf("/bgm", StringComparison.Ordinal)]);
        var cached = new CriSoundFileModel(Song, ".acb", version, 1, false, false);
        GameManager.Instance.DownloadData.SetCriSoundCache(new CriSoundModel(Song, [cached]));
        LoadAndRelease();
        // Single also proves that the outdated file was removed and not just joined by the new
        // one.
        Assert.Contains("/new/", Assert.Single(Directory.GetFiles(Run.Files.Cache.Path, "*.acb", SearchOption.AllDirectories)));

        void LoadAndRelease()
        {
            var ended = new List<string>();
            var command = Load(1, ended);
            Run.Until(() => ended.Count > 0);
            Assert.True(command.IsLoaded);
            // Without the release and the two frames the sheet would still be held, and the next
            // load would not have to look at the file.
            command.Release();
            Run.Frames(2);
        }
    }

    /// <summary>The catalogue of the program and the files of the server need not be of the same day.</summary>
    [Fact]
    public void What_the_server_lacks_is_done_without_and_the_next_sound_comes()
    {
        using var server = Serve();
        // In Production no logo stands in for a missing movie, so the request below ends with
        // null.
        Run.Assets.Add("Config/Quill.Network.Config", Markup.Read("""<asset class="Quill.Network.NetworkConfig" networkType="Production"/>""", "Config"));
        // The files go only after Serve has called Start, so the catalogue was there before them.
        File.Delete(Path.Combine(Folder, "sound/bgm/BGM_002.acb"));
        File.Delete(Path.Combine(Folder, "movie/opening.usm"));
        var ended = new List<string>();
        // Starts as an empty string, so that null later proves that the callback ran.
        string? movie = "";
        new CriMovieRequestCommand("opening", path => movie = path).Request();
        var (missing, there) = (Load(2, ended), Load(1, ended));
        new CriSoundDownloadOnlyRequestCommand("bgm/BGM_002").Request();
        // The callbacks cover the two sheets. The movie and the download without a callback are
        // covered by waiting until LoadManager is idle.
        Run.Until(() => ended.Count == 2 && !LoadManager.Instance.IsLoading);
        Assert.Null(movie);
        Assert.Equal([false, true], [missing.IsLoaded, there.IsLoaded]);
        Assert.False(LoadManager.Instance.IsError);
        Assert.Contains(Log, static line => line.Contains("opening"));
        Assert.Contains(Log, static line => line.Contains("bgm/BGM_002"));
    }

    [Fact]
    public void A_movie_that_can_not_be_read_is_fetched_anew_the_next_time()
    {
        using var server = Serve();
        Play();
        var file = Assert.Single(Directory.GetFiles(Run.Files.Cache.Path, "*.usm", SearchOption.AllDirectories));
        File.WriteAllBytes(file, new byte[new FileInfo(file).Length]);
        Play();
        // Still one request: the second Play took the spoiled file from the cache and found out
        // only while reading it. The third one fetches it again.
        Assert.Single(server.Asked);
        Play();
        Assert.Equal(2, server.Asked.Count);

        static void Play()
        {
            var screen = new SceneObject("Screen").Add<TextureImage>();
            var player = new CriMovieControllerForUI(new CriMovieForUIParam(["opening"], screen, 1, loop: false, autoPlay: false));
            player.Initialize();
            // A player becomes ready even if its movie can't be read, so this wait ends in all
            // three rounds.
            Run.Current.Until(() => player.IsReady);
            player.Release();
        }
    }

    [Fact]
    public void A_name_that_leads_out_of_the_cache_is_refused()
    {
        Start();
        // The name climbs out of the cache folder. The request must end unloaded and still call
        // back once.
        Manager.Manifest.Find(Song)!.Update([new CriSoundFileModel("../../data/preferences", ".acb", "x", 1, false, false)]);
        var ended = new List<string>();
        Assert.False(Load(1, ended).IsLoaded);
        Assert.Single(ended);
    }

    /// <summary>Starts with a server from which everything is fetched that does not come with the program.</summary>
    private FileServer Serve()
    {
        var server = new FileServer(Folder);
        // Load type, address and version are set before Start. The caller owns the server and must
        // dispose it.
        Run.Assets.Add("Config/ResourcesConfig", Markup.Read("""<asset class="BRIO.ResourcesConfig" loadType="Network"/>""", "Config"));
        (ResourcesConfig.ResourceServerAddress, ResourcesConfig.ResourceServerVersion) = (server.Address, "7");
        Start();
        return server;
    }

    /// <summary>Hands out a folder, whatever the version in the address.</summary>
    private sealed class FileServer : IDisposable
    {
        private readonly HttpListener listener = Pages.Listen();

        public FileServer(string folder)
        {
            // Answers one request after another. Nobody awaits the task, so what GetContextAsync
            // throws when the listener is closed ends the loop without reaching the test.
            _ = Task.Run(async () =>
            {
                while (listener.IsListening)
                {
                    var context = await listener.GetContextAsync();
                    var path = context.Request.Url!.AbsolutePath;
                    // Noted before the answer goes out, so a test that has its file finds the path
                    // here, and a 404 counts as well.
                    Asked.Add(path);
                    // Drops the version: /sound/7/bgm/BGM_001.acb is read from
                    // sound/bgm/BGM_001.acb in the folder.
                    var file = folder + path.Replace("/7/", "/");
                    if (File.Exists(file))
                        await context.Response.OutputStream.WriteAsync(File.ReadAllBytes(file));
                    else
                        context.Response.StatusCode = 404;
                    context.Response.Close();
                }
            });
        }

        public string Address => listener.Prefixes.Single();
        public List<string> Asked { get; } = [];
        public void Dispose() => listener.Close();
    }
}
