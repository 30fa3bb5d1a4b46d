using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Title;

/// <summary>The whole road of a new player, from the first request to the home screen.</summary>
public sealed class RoadTests
{
    /// <summary>Seconds of game time after which a screen that offers nothing is frozen.</summary>
    private const float Patience = 60;

    [Theory]
    [InlineData("refuses")]
    [InlineData("stands still")]
    public void A_server_that_stops_anywhere_leaves_a_dialog_with_a_way_on(string how)
    {
        var trouble = how == "refuses" ? new WebTrouble { Status = 0 } : new WebTrouble { StallsAt = 0 };
        var steps = Walk("", trouble).Steps;
        Assert.Contains(steps, static step => step.EndsWith("policy/user"));
        var complaints = SideBySide.Play(steps, (step, complain) =>
        {
            if (Walk(step, trouble).Dialogs == 0)
                complain("nobody said that the server stopped there");
        });
        Assert.True(complaints.Count == 0, string.Join("\n", complaints));
    }

    /// <summary>The title has gone by then: the game starts again.</summary>
    [Fact]
    public void A_home_that_does_not_answer_is_told_of_once()
    {
        using var run = Start();
        ResourcesConfig.UseOwnContent();
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Run.Web.Trouble = static address => address.EndsWith("/api/home/") ? new WebTrouble { Status = 0 } : null;
        var hand = new Hand(run);
        hand.Tap("はじめる");
        hand.Tap("同意する");
        hand.Tap("OK");
        Run.Web.Trouble = static _ => null;
        Playing.Await(run, SceneType.Title);
        Playing.Enter(run);
    }

    [Fact]
    public void Who_is_turned_away_at_the_gate_can_write_to_the_support()
    {
        using var run = Start();
        var opened = "";
        Run.Platform.Opener = address => opened = address;
        Playing.Start(run).Refusals.Enqueue(new Refusal(400001, "古いバージョンです"));
        var hand = new Hand(run);
        hand.Tap("お問い合わせ");
        hand.Tap("メールを書く");
        Assert.StartsWith("mailto:", opened);
        Assert.Throws<HandException>(() => new Hand(run) { Patience = 0.5f }.See("お問い合わせの前に"));
    }

    [Fact]
    public void A_full_disk_is_told_until_there_is_room()
    {
        using var run = Start();
        Playing.Start(run);
        Run.Files.Cache.FreeMegabytes = 1;
        var hand = new Hand(run);
        for (var i = 0; i < 2; i++)
        {
            hand.See("空き容量が不足しているため\nダウンロードできません");
            hand.Tap("OK");
        }
        Run.Files.Cache.FreeMegabytes = 1000;
        hand.Tap("OK");
        Playing.Await(run, SceneType.Title);
    }

    [Fact]
    public void Pictures_that_the_server_has_lost_keep_nobody_out()
    {
        using var run = Start();
        Playing.Start(run, SceneType.Title);
        Run.Web.Trouble = static address => address.Contains("/live2d/") || address.Contains("/backgrounds/") ? new WebTrouble { Status = 404 } : null;
        Playing.Enter(run);
        new Hand(run).Tap("レッスン");
    }

    [Fact]
    public void What_lies_beside_the_program_is_neither_asked_about_nor_fetched()
    {
        using var run = Start();
        var fetched = new List<string>();
        Playing.Start(run);
        ResourcesConfig.UseOwnContent();
        Run.Web.Trouble = address =>
        {
            if (new[] { ".bundle", ".acb", ".usm" }.Any(new Uri(address).AbsolutePath.EndsWith))
                fetched.Add(address);
            return null;
        };
        Playing.Await(run, SceneType.Title);
        Playing.Enter(run);
        Assert.Empty(fetched);
        Assert.Equal(0, DownloadManager.Instance.GetRestDownloadSize(new DownloadModel(AssetManager.Instance.GetAllAssetBundles())));
    }

    private static Run Start()
    {
        var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
        Run.Log.Printer = static _ => { };
        return run;
    }

    /// <summary>Plays up to the home screen like somebody who presses on.</summary>
    /// <param name="stop">With this request the server stops, until the player has answered the first dialog.</param>
    /// <param name="trouble">How it stops.</param>
    /// <returns>The requests on the way, only the last one where several files come in a row, and how many dialogs told of trouble.</returns>
    private static (List<string> Steps, int Dialogs) Walk(string stop, WebTrouble trouble)
    {
        using var run = Start();
        var world = Playing.Start(run);
        var (steps, dialogs, isDown) = (new List<string>(), 0, false);
        Run.Web.Trouble = address =>
        {
            var step = new Uri(address).AbsolutePath[(world.Name.Length + 2)..];
            // A banner that does not come leaves its place empty, and the player alone.
            if (IsBanner(step))
                return isDown ? trouble : null;
            if (steps is [.., var last] && IsFile(last) && IsFile(step))
                steps.RemoveAt(steps.Count - 1);
            steps.Add(step);
            isDown |= step == stop;
            return isDown ? trouble : null;
        };
        var hand = new Hand(run);
        for (int idle = 0, waited = 0; !IsAt(SceneType.Home); waited++)
        {
            Assert.True(waited < Clock.Frames(Patience), $"The screen is frozen after {steps.LastOrDefault()}");
            run.Frames(1);
            idle = IsAt(SceneType.Title) && UIManager.Instance.IsTouchEnabled && !LoadingManager.Instance.IsLoading ? idle + 1 : 0;
            if (PopupManager.IsValid && PopupManager.Instance.IsOpenPopup)
            {
                if (isDown)
                    (isDown, stop, dialogs) = (false, "", dialogs + 1);
                (idle, waited) = (0, 0);
                hand.Tap("okButton");
            }
            else if (idle > Clock.Frames(1.5f))
            {
                (idle, waited) = (0, 0);
                hand.Tap("はじめる");
            }
        }
        return (steps, dialogs);
    }

    private static bool IsAt(SceneType scene) => SequenceManager.IsValid && SequenceManager.Instance.IsScene(scene);
    private static bool IsBanner(string step) => step.EndsWith(".png") || step.Contains("/eventhomebutton_");
    private static bool IsFile(string step) => step.EndsWith(".bundle");
}
