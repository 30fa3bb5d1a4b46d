/*
 * Drives a WebPage against a small local server and reads what happened from one shared list of
 * events. The constructor leads log lines, opened browser addresses, loads, failures and messages
 * into that list, in the order they occur. A test opens a path, taps or scrolls, lets frames pass
 * and compares the list, so an unexpected log line can fail it too.
 */
using System.Numerics;
using System.Text;
using Engine.Tests.Drawing;
using Engine.Tests.Web;
using R3;
using Xunit;
using static Engine.Tests.Drawing.Studio;

namespace Engine.Tests.Pages;

public sealed class WebPageTests : IDisposable
{
    private static readonly string Long = string.Concat(Enumerable.Repeat("<p>長い</p>", 50));

    private readonly Run run = new(new RunOptions { Width = 400, Height = 300 });
    private readonly List<string> events = [];
    private readonly WebPage page;
    /// <summary>
    /// Paths are matched with their query, so "/first" without "?user=7" would get the empty page
    /// at the bottom.
    /// </summary>
    private readonly RawServer server = new(static (path, _) => path switch
    {
        "/first?user=7" => Page("200 OK", "<a class=button href='deep/second'>つぎへ</a>"),
        "/deep/second" => Page("404 Not Found", "<a class=button href='external:open?url=https%3A%2F%2Fa.example%2F%3Fb%3D1%2B2&amp;x=%E3%81%82'>開く</a>"),
        "/away" => Page("200 OK", "<a class=button href='https://other.example/x'>よそへ</a>"),
        "/evil" => Page("200 OK", "<a class=button href='file:///etc/passwd'>押すな</a>"),
        "/long" => Page("200 OK", $"<a class=button href='#end'>末尾へ</a>{Long}<h2 id=end>末尾</h2><a class=button href='/away'>away</a>"),
        "/picture" => Page("200 OK", "<img src='red.png'><img src='http://127.0.0.1:1/tracker.png'>"),
        "/red.png" => Answer("200 OK", Studio.Texture("r").ToPng()),
        _ => Page("200 OK", ""),
    });

    public WebPageTests()
    {
        Run.Log.Printer = line => events.Add(line.Text);
        Run.Platform.Opener = address => events.Add($"browser {address}");
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Reference = new Vector2(400, 300);
        page = Add<WebPage>(canvas.Object, Vector2.Zero, Vector2.Zero);
        page.Place.Fill();
        // Notes the path alone. The query is left out here and for failures, so "user=7" can't
        // enter the list by these two ways.
        page.Loaded.Subscribe(loaded => events.Add($"{loaded.Status} {new Uri(loaded.Address).AbsolutePath}"));
        page.Failed.Subscribe(address => events.Add($"failed {new Uri(address).AbsolutePath}"));
        page.Messages.Subscribe(message =>
        {
            var arguments = message.Arguments.Select(static pair => $"{pair.Key}={pair.Value}");
            events.Add($"{message.Name} {string.Join(' ', arguments)}");
        });
    }

    public void Dispose()
    {
        run.Dispose();
        server.Dispose();
    }

    private static byte[] Page(string status, string body) => Answer(status, Encoding.UTF8.GetBytes(body));

    /// <summary>
    /// The length counts bytes, not characters: つぎへ counts as 9.
    /// </summary>
    private static byte[] Answer(string status, byte[] body) =>
        [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"), .. body];

    /// <summary>
    /// Clears the list first, so afterwards it tells of this load and what follows it.
    /// </summary>
    private void Open(string path)
    {
        events.Clear();
        page.Load(server.Address + path);
        run.Frames(4);
    }

    /// <summary>Taps what stands at the top.</summary>
    private void Tap()
    {
        // Heights count from the bottom, so this is 55 below the top edge. The frames after the
        // release give a followed link time to load.
        Run.Input.Down(new Vector2(200, 300 - 55));
        run.Frames(2);
        Run.Input.Up(new Vector2(200, 300 - 55));
        run.Frames(5);
    }

    [Fact]
    public void Links_stay_on_the_server_or_go_to_the_game_or_to_the_browser()
    {
        // The load starts while the object is switched off and must still be there to tap once it
        // is on again.
        page.Object.Active = false;
        Open("/first?user=7");
        page.Object.Active = true;
        run.Frames(1);
        Tap();
        Tap();
        // The relative link is resolved against /first, and a 404 counts as a loaded page, not as
        // a failure. The external: link becomes a message whose values are unescaped: %2B turns
        // into + and %E3%81%82 into あ.
        Assert.Equal(["200 /first", "404 /deep/second", "open url=https://a.example/?b=1+2 x=あ"], events);
        Open("/away");
        Tap();
        Assert.Equal("browser https://other.example/x", events[^1]);
        Open("/evil");
        Tap();
        Assert.DoesNotContain(events, static line => line.StartsWith("browser"));
    }

    [Fact]
    public void A_page_that_does_not_come_is_told_once_and_leaves_the_old_one()
    {
        Open("/away");
        Run.Web.Trouble = static _ => new WebTrouble { Frames = Errands.Silent };
        page.Load(server.Address + "/first?user=7");
        // At 30 frames a second this is 19 seconds of silence, with nothing but the load of /away
        // in the list. The failure has to come within the next five seconds.
        run.Frames(30 * 19);
        Assert.Single(events);
        run.Frames(30 * 5);
        Assert.Equal("failed /first", events[^1]);
        Assert.DoesNotContain(events, static line => line.Contains("user=7"));
        Run.Web.Trouble = static _ => new WebTrouble { Status = 0 };
        page.Load(server.Address + "/first?user=7");
        page.Load("data:text/html,hello");
        run.Frames(3);
        // Counts everything since Open, so a failure told twice would raise the number.
        Assert.Equal(5, events.Count);
        // The button of /away still answers, because failed loads leave the shown page in place.
        Tap();
        Assert.Equal("browser https://other.example/x", events[^1]);
    }

    [Fact]
    public void A_long_page_scrolls_by_finger_wheel_and_name()
    {
        Open("/long");
        // 1 is the top of the page and 0 its end.
        Assert.Equal(1, page.VerticalPosition);
        Run.Input.Wheel(new Vector2(200, 150), -3);
        run.Frames(40);
        Assert.InRange(page.VerticalPosition, 0.5f, 0.95f);
        page.VerticalPosition = 1;
        Tap();
        // The tapped link leads to #end. It scrolls within the page and loads nothing, so the list
        // keeps its single entry.
        Assert.Equal(0, page.VerticalPosition, 0.01f);
        Assert.Single(events);
        // A drag that begins on a link does not follow it.
        new Hand(run).Drag(page, new Vector2(0, -400));
        Assert.InRange(page.VerticalPosition, 0.03f, 0.1f);
        Assert.Single(events);
    }

    [Fact]
    public void Pictures_come_from_the_page_s_own_server_only()
    {
        Open("/picture");
        run.Frames(6);
        Assert.Equal(["200 /picture"], events);
        // One request for the page and one for red.png. The other picture has the same host but
        // port 1, and nothing about it enters the list.
        Assert.Equal(2, server.Requests.Count);
    }
}
