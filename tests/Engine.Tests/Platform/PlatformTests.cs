/*
 * Checks the platform services as they behave without a device: browser, mail, pictures,
 * notifications, location, clock, posts and pausing. The constructor replaces the opener with a
 * list, so addresses are collected there and not opened. Many services answer through callbacks
 * during a later frame, which is why tests run frames between a call and its check.
 */
using System.Diagnostics;
using System.Text;
using R3;
using Xunit;

namespace Engine.Tests.Platform;

public sealed class PlatformTests : IDisposable
{
    private readonly Run run = new();
    private readonly List<string> opened = [];

    public PlatformTests()
    {
        Run.Log.Printer = static _ => { };
        Run.Platform.Opener = opened.Add;
    }

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData("https://example.jp/ニュース?a=1", true)]
    [InlineData("http://127.0.0.1:8080/", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("mailto:a@b.jp", false)]
    [InlineData("/help", false)]
    [InlineData("--version", false)]
    [InlineData("", false)]
    public void The_browser_gets_pages_only(string address, bool isPage)
    {
        // The answer and the opener must agree: a refused address returns false and never reaches
        // the list.
        Assert.Equal(isPage, Run.Platform.Browse(address));
        Assert.Equal(isPage ? 1 : 0, opened.Count);
    }

    [Fact]
    public void A_mail_keeps_its_text()
    {
        Run.Platform.Mail("support@example.jp", "お問い合わせ & more", "1\n2?&subject=x");
        var mail = new Uri(opened.Single());
        Assert.Equal(("mailto", "support", "example.jp"), (mail.Scheme, mail.UserInfo, mail.Host));
        // Splits before unescaping. Had the & in the subject or body not been escaped, there would
        // be more than two parts, for instance a second "subject=x" out of the body.
        var parts = mail.Query[1..].Split('&').Select(static part => Uri.UnescapeDataString(part));
        Assert.Equal(["subject=お問い合わせ & more", "body=1\n2?&subject=x"], parts);
    }

    [Fact]
    public void A_picture_is_reported_once_it_is_there()
    {
        string? path = null;
        Exception? refused = null;
        Run.Platform.SavePicture("BRIO_1.png", [1, 2], saved => path = saved, static e => throw e);
        // A name that leads out of the folder is refused through the failure callback with an
        // ArgumentException, not thrown at the caller.
        Run.Platform.SavePicture("../x.png", [1, 2], static _ => Assert.Fail(), e => refused = e);
        // Even a successful save is not reported within the call; the callback waits for a frame.
        Assert.Null(path);
        run.Frames(1);
        Assert.Equal([1, 2], File.ReadAllBytes(path!));
        Assert.IsType<ArgumentException>(refused);
    }

    [Fact]
    public void Notifications_come_when_they_are_due_unless_cleared()
    {
        var shown = new List<string>();
        Run.Platform.Notifications.Show = (title, text) => shown.Add($"{title}: {text}");
        Run.Platform.Notifications.Set(1, "BRIO", "old", 1);
        // The same number replaces the earlier notification. After 45 frames, or 1.5 seconds,
        // "old" would have been shown had it survived; "new" is due at 2 seconds and comes within
        // the next 20 frames.
        Run.Platform.Notifications.Set(1, "BRIO", "new", 2);
        Run.Platform.Notifications.Set(2, "BRIO", "cleared", 2);
        Run.Platform.Notifications.Set(7, "BRIO", "later", 3600);
        Run.Platform.Notifications.Clear(2);
        run.Frames(45);
        Assert.Empty(shown);
        run.Frames(20);
        Assert.Equal(["BRIO: new"], shown);
        // A shown or cleared notification is no longer pending, so just the one due in an hour is
        // left.
        Assert.Equal([7], Run.Platform.Notifications.Pending);
    }

    [Fact]
    public void The_place_is_known_some_frames_after_the_start()
    {
        var location = Run.Platform.Location;
        Assert.Equal(LocationState.Stopped, location.State);
        location.Start();
        Assert.Equal(LocationState.Initializing, location.State);
        run.Frames(3);
        Assert.Equal(LocationState.Running, location.State);
        // Unlike the start, which takes frames, switching the service off shows in the state at
        // once.
        location.IsEnabled = false;
        Assert.Equal(LocationState.Failed, location.State);
    }

    [Fact]
    public void The_steady_clock_begins_with_the_computers_date_and_goes_as_fast_as_time()
    {
        var (date, clock) = (DateTime.UtcNow, new SteadyClock());
        // The clock is read just before the watch starts, so its span can be slightly longer. The
        // 5 milliseconds allow for that.
        var (first, watch) = (clock.Elapsed, Stopwatch.StartNew());
        Thread.Sleep(60);
        Assert.InRange((clock.Elapsed - first).TotalMilliseconds, 55, watch.Elapsed.TotalMilliseconds + 5);
        // The date was taken before the clock was made, so it is the lower bound.
        Assert.InRange(clock.Read(), date, date + watch.Elapsed + TimeSpan.FromSeconds(1));
    }

    [Fact]
    public void Posts_stay_on_this_machine_and_are_not_repeated()
    {
        var answers = new List<string>();
        // A code that isn't accepted gives null, not an exception.
        Assert.Null(Run.Platform.Posting.SignIn("abcd"));
        var account = Run.Platform.Posting.SignIn("1234")!;
        Run.Platform.Posting.Post(account, "やった!", [9], () => answers.Add("posted"), code => answers.Add($"{code}"));
        // The same text again is refused with code 187, although this time it has no picture.
        Run.Platform.Posting.Post(account, "やった!", null, () => answers.Add("posted"), code => answers.Add($"{code}"));
        run.Frames(1);
        Assert.Equal(["posted", "187"], answers);
        var files = Run.Files.Data.List("posts");
        // Both files come from the first post; the refused one leaves none. The second in the list
        // holds the text.
        Assert.Equal(2, files.Count);
        Assert.Contains("やった!", Encoding.UTF8.GetString(Run.Files.Data.Read("posts/" + files[1])!));
    }

    [Fact]
    public void Going_to_the_background_pauses_between_frames()
    {
        var pauses = new List<bool>();
        using var watch = Run.Application.Pauses.Subscribe(pauses.Add);
        Assert.True(Run.Application.SendToBackground());
        // The request is accepted at once but told with the next frame, so listeners aren't paused
        // in the middle of one. Pause, called directly, tells them immediately.
        Assert.Empty(pauses);
        run.Frames(1);
        Assert.True(Run.Application.IsPaused);
        Run.Application.Pause(false);
        Assert.Equal([true, false], pauses);
    }
}
