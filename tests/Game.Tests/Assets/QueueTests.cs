/*
 * Drives the queues of LoadManager frame by frame against a ResourceServer on loopback. Requests
 * made by File and Bundle write their name to ends when they succeed, and the name with the error
 * type when they fail, so that list shows who was answered, how often and in which order. Faults
 * come from Server.Lie, which replaces the raw answer, or from Run.Web.Trouble, which disturbs
 * requests by address. Dialogs holds what the player would be asked, and PressLast answers it,
 * which makes the queue try again.
 */
using BRIO.Load;
using Engine;
using Xunit;

namespace Game.Tests.Assets;

public sealed class QueueTests : DeliveryTest
{
    private static LoadManager Queues => LoadManager.Instance;
    private readonly List<string> ends = [];

    /// <summary>
    /// The second path is the place in the cache: a file that already lies at Movie/name is taken
    /// from there without a request.
    /// </summary>
    private LoadCriMovieRequest File(string name) => new(name, new FileLoaderFromWebRequest($"{Server.Address}movie/7/x/{name}", $"Movie/{name}"),
        _ => ends.Add(name), error => ends.Add($"{name} {error.ErrorType}"));

    /// <summary>A bundle without which nothing goes on.</summary>
    private DownloadAssetBundleRequest Bundle(string name)
    {
        // The hash comes from the name and not from contents, so no catalogue has to be fetched
        // first. That is enough for bundles that the server does not have.
        var downloader = new AssetBundleDownloader($"{Server.Address}bundles/7/x/{name}", name, BundleHash.OfName(name));
        return new(name, downloader, _ => ends.Add(name), error => ends.Add($"{name} {error.ErrorType}"));
    }

    [Theory]
    [InlineData("cut off")]
    [InlineData("longer than it says")]
    [InlineData("another file")]
    [InlineData("busy")]
    public void Half_a_bundle_or_a_wrong_one_is_fetched_again_and_never_used(string lie)
    {
        Server.Add("Text/One", "hello");
        // The catalogue has to be fetched before Lie is set, since Lie would spoil that answer
        // too.
        Start();
        var isLying = true;
        // The first two lies contradict their own Content-Length by five bytes, one with too short
        // a body and one with too long. The third is a well-formed answer whose length is right,
        // so nothing but its content gives it away.
        Server.Lie = (_, file) => !isLying ? null : lie switch
        {
            "cut off" => ResourceServer.Answer(file[..^5], file.Length),
            "longer than it says" => ResourceServer.Answer(file, file.Length - 5),
            "another file" => ResourceServer.Answer("<html>"u8.ToArray()),
            _ => ResourceServer.Answer([], status: "503 Busy"),
        };
        // A success counts 1 and an error 100, so the final 1 proves one success and no error.
        var got = 0;
        new BRIO.AssetRequestCommand<TextAsset>("Text/One", loadedEvent: _ => got++, errorEvent: _ => got += 100).Request();
        Run.Until(() => Dialogs.Count == 1);
        // Sixty more frames show that the queue waits for the player: no second dialog, no end of
        // loading and nothing stored in the cache.
        Run.Frames(60);
        Assert.Equal((0, 1, true), (got, Dialogs.Count, Queues.IsLoading));
        Assert.Empty(Run.Files.Cache.List("bundles"));
        isLying = false;
        PressLast();
        Run.Until(() => got > 0);
        Assert.Equal((1, 0, false), (got, Dialogs.Count, Queues.IsLoading));
    }

    /// <summary>
    /// The dialog comes once the failures reach half of the workers, but at least one: 1 of 1, 1 of
    /// 2, 2 of 4.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(4, 2)]
    public void Half_of_the_workers_may_fail_before_the_player_is_asked(int workers, int failures)
    {
        for (var i = 0; i < 12; i++)
            Server.Add($"f{i}");
        Queues.Initialize(workers);
        var asked = 0;
        // The first requests, as many as failures says, are cut, and later ones go through, so the
        // retry after the dialog succeeds.
        Run.Web.Trouble = _ => asked++ < failures ? new WebTrouble { Cut = true } : null;
        Queues.AddRequestDownloadOnly(Enumerable.Range(0, 12).Select(i => File($"f{i}")));
        Run.Until(() => Dialogs.Count > 0);
        Assert.Equal("通信状況が悪いです", Dialogs[0].Text.Split('\n')[0]);
        PressLast();
        Run.Until(() => !Queues.IsLoading);
        // Twelve different entries among twelve: the requests that failed were taken up again, and
        // none was reported twice.
        Assert.Equal(12, ends.Distinct().Count());
        Assert.Equal((12, 0), (ends.Count, Dialogs.Count));
    }

    [Fact]
    public void Standing_still_is_a_timeout_and_being_slow_is_none()
    {
        Server.Add("slow");
        Server.Add("silent");
        // 400 frames is far longer than the silent download below is given, so what counts is the
        // time without progress and not the whole duration.
        Run.Web.Trouble = address => address.Contains("slow") ? new WebTrouble { Frames = 400 } : null;
        Queues.AddRequest([File("slow")]);
        Run.Until(() => ends.Count > 0);
        Assert.Equal(["slow"], ends);
        Run.Web.Trouble = static _ => new WebTrouble { StallsAt = 0.5f };
        Queues.AddRequest([File("silent")]);
        // The limit is enclosed from both sides: no dialog after 80 frames, but one within a
        // further second.
        Run.Frames(80);
        Assert.Empty(Dialogs);
        Run.Until(() => Dialogs.Count > 0, 1);
        Assert.StartsWith("タイムアウト", Dialogs[0].Text);
        // Half of the file has come by now, yet it must not be listed under its final name, where
        // it would pass for a whole one.
        Assert.DoesNotContain("silent", Run.Files.Cache.List("Movie"));
        Run.Web.Trouble = static _ => null;
        PressLast();
        Run.Until(() => ends.Count == 2);
    }

    [Fact]
    public void Small_bundles_come_faster_than_frames_and_a_stalled_one_is_offered_anew()
    {
        for (var i = 0; i < 100; i++)
            Server.Add($"b{i}", $"{i}");
        // Bundles have to be added before this, because the requests below are created from the
        // catalogue fetched here.
        Start();
        Queues.Initialize(4);
        void Ask(IEnumerable<int> which) =>
            Queues.AddRequestDownloadOnly(which.Select(static i => BRIO.AssetManager.Instance.CreateDownloadOnlyAssetBundleRequest($"b{i}")!));
        var frame = Run.Clock.Frame;
        Ask(Enumerable.Range(0, 90));
        Run.Until(static () => !Queues.IsLoading);
        // Four workers that took one bundle per frame would need 23 frames for 90, so a limit of
        // 10 demands that a worker starts its next one within the same frame.
        Assert.InRange(Run.Clock.Frame - frame, 1, 10);
        Run.Web.Trouble = static _ => new WebTrouble { StallsAt = 0.5f };
        Ask(Enumerable.Range(90, 10));
        Run.Until(() => Dialogs.Count > 0, 5);
        Assert.StartsWith("タイムアウト", Dialogs[0].Text);
        Run.Web.Trouble = static _ => null;
        PressLast();
        Run.Until(static () => !Queues.IsLoading);
        Assert.True(Enumerable.Range(0, 100).All(static i => BRIO.AssetManager.Instance.IsAlreadyDownloaded($"b{i}", false)));
    }

    [Fact]
    public void Without_a_dialog_it_tries_again_by_itself_ever_more_seldom()
    {
        var attempts = new List<float>();
        Run.Web.Trouble = _ =>
        {
            attempts.Add(Run.Clock.RealTime);
            // The attempt is already counted here, so the first five fail and the sixth goes
            // through. That makes five pauses.
            return new WebTrouble { Status = attempts.Count < 6 ? 0 : null };
        };
        Server.Add("a");
        Queues.SetIsDisplayTimeoutPopup(false);
        Queues.AddRequest([File("a")]);
        Run.Until(() => ends.Count > 0, 60);
        Assert.Equal((0, 6), (Dialogs.Count, attempts.Count));
        var pauses = attempts.Zip(attempts.Skip(1), static (a, b) => b - a).ToArray();
        // Equal to its own sorted copy means that no pause is shorter than the one before it; the
        // last must exceed seven seconds.
        Assert.Equal(pauses.Order(), pauses);
        Assert.True(pauses[^1] > 7);
    }

    [Fact]
    public void Who_withdraws_hears_nothing_and_others_go_on()
    {
        Server.Add("a");
        Server.Add("b");
        // Names that differ only in case share one download. The server knows just the lower-case
        // a, so "A" can succeed only through the request made for "a", which has to survive the
        // withdrawal of first.
        var (first, second, other) = (File("a"), File("A"), File("b"));
        Queues.AddRequest([first, second, other]);
        Queues.RemoveRequest([first]);
        Run.Until(() => !Queues.IsLoading);
        Assert.Equal(["A", "b"], ends);
        Assert.Equal(["a", "b"], Server.Requests);

        ends.Clear();
        Run.Web.Trouble = static address => address.Contains("/c") ? new WebTrouble { Frames = Errands.Silent } : null;
        Server.Add("d");
        var silent = File("c");
        Queues.AddRequest([silent, File("d")]);
        // Three frames let the silent download begin, so this withdraws one that is under way and
        // not one still waiting. It must free the queue for the end.
        Run.Frames(3);
        Queues.RemoveRequest([silent]);
        Run.Until(() => !Queues.IsLoading);
        Assert.Equal(["d"], ends);
    }

    [Fact]
    public void What_can_never_come_is_told_to_all_who_asked_and_once_to_the_player()
    {
        LoadManager.CheckCriticalErrorDelegate = static error => error.ErrorType == LoadErrorType.NotFound;
        var critical = 0;
        LoadManager.CriticalErrorDelegate = _ => critical++;
        Queues.AddRequest([Bundle("none"), Bundle("none")]);
        Queues.AddRequestDownloadOnly([Bundle("other")]);
        Run.Until(() => ends.Count == 3);
        // All three callers have been told by now; ten more frames would reveal a second critical
        // call or a repeated answer. The error state lasts until Release.
        Run.Frames(10);
        Assert.Equal((1, true, 3), (critical, Queues.IsError, ends.Count));
        Queues.Release();
        Assert.False(Queues.IsError || Queues.IsLoading);
    }

    [Fact]
    public void Many_files_of_this_device_need_no_frame_and_no_deep_stack()
    {
        var files = Enumerable.Range(0, 5000).Select(static i => $"f{i}").ToList();
        foreach (var name in files)
            Run.Files.Cache.Write($"Movie/{name}", "x"u8);
        // No frame is run after this call, so all 5000 callbacks have to come before it returns. A
        // queue that started the next request from within the last one's callback would nest 5000
        // levels deep.
        Queues.AddRequestDownloadOnly(files.Select(File));
        Assert.Equal((5000, false), (ends.Count, Queues.IsLoading));
    }

    [Fact]
    public void A_name_that_leads_out_of_the_cache_is_refused()
    {
        var loader = new FileLoaderFromWebRequest(Server.Address, "../../x");
        Queues.AddRequest([new LoadCriMovieRequest("x", loader, _ => ends.Add("x"), error => ends.Add($"{error.ErrorType}"))]);
        Run.Frames(10);
        // The refusal reaches the caller as an ordinary error. No request is sent and no dialog
        // shown, as trying again could not help.
        Assert.Equal(["Other"], ends);
        Assert.Empty(Dialogs);
        Assert.Empty(Server.Requests);
    }

    [Fact]
    public void A_sheet_arrives_when_all_its_files_have_and_asks_again_for_all()
    {
        Server.Add("s.acb");
        Server.Add("s.awb");
        var isCut = true;
        // The acb arrives while the awb is cut, so the callback has to wait until the retry brings
        // the second file, and then runs once with both paths.
        Run.Web.Trouble = address => isCut && address.Contains("awb") ? new WebTrouble { Cut = true } : null;
        LoaderBase<string> Loader(string name) => new FileLoaderFromWebRequest($"{Server.Address}sound/7/x/{name}", $"Sound/{name}");
        Queues.AddRequest([new LoadCriSoundRequest("s", [Loader("s.acb"), Loader("s.awb")], (acb, awb) => ends.Add($"{acb} {awb}"), null)]);
        Run.Until(() => Dialogs.Count > 0);
        isCut = false;
        PressLast();
        Run.Until(() => ends.Count > 0);
        Assert.Equal(["Sound/s.acb Sound/s.awb"], ends);
    }

    [Fact]
    public void A_window_counts_the_downloads_that_it_was_given()
    {
        Run.Assets.Add("View", Markup.Read("""
            <object component="BRIO.DownloadingView">
              <object field="downloadWindowGroup">
                <with class="Group"/><image field="bar"/><label field="downloadingText"/><label field="downloadCountText"/>
              </object>
              <object field="downloadImageGroup"><with class="Group"/><image field="downloadingImage"/></object>
            </object>
            """, "view"));
        var view = Run.Assets.Find<Template>("View")!.Make().Get<BRIO.DownloadingView>()!;
        Server.Add("a");
        Run.Web.Trouble = static address => address.Contains("/b") ? new WebTrouble { Frames = Errands.Silent } : null;
        LoadRequestBase[] requests = [File("a"), File("b")];
        Assert.False(view.IsDownloadWindowActive);
        // The window is given the same request objects that the queue works on. With a done and b
        // silent it counts 1 of 2, which is 50 %.
        view.InitDownloadWindow(requests);
        Queues.AddRequestDownloadOnly(requests);
        Run.Until(() => ends.Count > 0);
        view.UpdateDownloadWindow();
        Assert.Equal(["50 %", "1/2"], view.Object.GetAllBelow<Label>(inactiveToo: true).Select(static label => label.Text));
    }
}
