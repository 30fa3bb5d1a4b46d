/*
 * Plays the festival through the client's screens, tapping buttons and reading the texts that
 * appear. The constructor sets the world's time before the game is entered, so a test begins three
 * days into a season. There are two clocks: World has the server's time and TimeManager the
 * client's, and a test that moves the first must set the second itself if the client is to know.
 * Playing.Change reaches the account behind the screens, to prepare it or to check what was
 * stored. Waiting is done in frames, and the helpers lead from a recording's result back to the
 * season.
 */
using BRIO;
using BRIO.Menu.GradeFes;
using BRIO.Menu.Recording;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.GradeFes;

/// <summary>A season as the player sees it.</summary>
public sealed class FestivalTests : ScreenTest
{
    private const int Day = 24 * 3600;

    public FestivalTests() : base(SampleAccount.Weeks, downloads: false)
    {
        // The distance may be negative: on the sixth day of a season the clock goes back. The
        // current season is used, not the next.
        World.TimeOffset += Season.Now(World).StartAt + 3 * Day - World.Time;
        Playing.Enter(Run);
    }

    /// <summary>
    /// Looks for the name of the label's object, not for its text, and only below the scene's first
    /// root. A missing scene or label ends in a null reference.
    /// </summary>
    private static string TextOf(string label) => Run.Scenes.Find("GradeFesTop")!.Roots[0].GetAllBelow<Label>().Find(text => text.Object.Name == label)!.Text;

    /// <summary>
    /// The frames after the scene's arrival give it time to fill before a text is read or a button
    /// tapped.
    /// </summary>
    private void Await(SceneType scene)
    {
        Playing.Await(Run, scene);
        Run.Frames(60);
    }

    /// <summary>From the points of a recording back to the season.</summary>
    private void LeaveResult()
    {
        Run.Frames(300);
        Tap("proceedButton", "nextButton", "nextButton");
        LeavePopups();
        Await(SceneType.GradeFesTop);
    }

    /// <summary>
    /// How many popups follow depends on what the recording brought, so whatever is open gets
    /// closed, for up to 60 rounds of 30 frames. Running out of rounds is no failure here; the
    /// Await after the call has to find the season's screen.
    /// </summary>
    private void LeavePopups()
    {
        for (var seconds = 0; seconds < 60 && !SequenceManager.Instance.IsScene(SceneType.GradeFesTop); seconds++)
        {
            if (Popups.IsOpenPopup)
                Tap("closeButtonList");
            Run.Frames(30);
        }
    }

    [Fact]
    public void A_recording_celebrates_its_score_and_leads_back_to_the_season()
    {
        Go.To(SceneType.GradeFesTop);
        Await(SceneType.GradeFesTop);
        Assert.Equal("--<size=32>位</size>", TextOf("rankText"));
        Tap("収録へ", "スキル", "closeButtonList", "収録スタート", "結果へ");
        var (result, place) = (RecordingModel.Instance.Result!.ActionSceneModel, RecordingModel.Instance.Result.ActionSceneModel.GradeFesResult!);
        // The season's first recording is also its best, so the score afterwards equals the
        // recording's own points.
        Assert.Equal((result.Result.ResultLog.TotalPoint, true, null), (place.AfterScore, place.IsNeedResult, result.Guest));
        Assert.Equal(5, result.MainCastList.Length);
        LeaveResult();
        // The format groups the thousands and keeps a zero: 12345 becomes 12,345, and 0 stays 0.
        Assert.Equal($"{place.AfterScore:#,0}<size=32>Pt</size>", TextOf("scoreText"));
        Assert.Equal($"{place.AfterRanking:#,0}<size=32>位</size>", TextOf("rankText"));

        Hand.Press(Key.Back);
        Await(SceneType.Home);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_season_that_ends_during_a_recording_is_settled_with_that_recording()
    {
        var (grade, presents) = (0, 0);
        Playing.Change(account => (grade, presents) = (account.Get<Career>().grade, CountPresents(account)));
        Go.To(SceneType.GradeFesTop);
        Await(SceneType.GradeFesTop);
        Tap("収録へ", "収録スタート");
        // The recording counts from its start, so the score is known before the result is looked
        // at. Both values are taken before the clock moves, because Season.Now follows it.
        var (season, score) = (Season.Now(World).Id, RecordingModel.Instance.Result!.ActionSceneModel.GradeFesResult!.AfterScore);
        // Seven days lead from the third day to the same day of the next season, while the
        // recording is still on the screen.
        World.TimeOffset += 7 * Day;
        TimeManager.Instance.SetServerTime(World.Time);
        Tap("結果へ");
        LeaveResult();
        // The screen already shows the new season, in which nothing has been recorded.
        Assert.Equal("0<size=32>Pt</size>", TextOf("scoreText"));
        Playing.Change(account =>
        {
            var last = account.Get<FestivalBook>().last;
            // The settled season is kept as last, with the grade in which it was played, not the
            // one that came of it.
            Assert.Equal((season, grade, score), (last.season, last.grade, last.score));
        });
        Tap("tapButton");
        Run.Frames(60);
        var told = 0;
        // The number of popups is not fixed, so they are counted while they are closed, and one is
        // enough.
        for (; Popups.IsOpenPopup; told++)
        {
            Tap("closeButtonList");
            Run.Frames(20);
        }
        Assert.True(told > 0);

        // To look again brings nothing more.
        var settled = 0;
        Playing.Change(account => settled = CountPresents(account));
        Assert.True(settled > presents);
        Hand.Press(Key.Back);
        Await(SceneType.Home);
        Go.To(SceneType.GradeFesTop);
        Await(SceneType.GradeFesTop);
        Assert.False(Popups.IsOpenPopup);
        Playing.Change(account => Assert.Equal(settled, CountPresents(account)));

        static int CountPresents(Account account) =>
            account.Get<PresentBox>().waiting.Count(static present => present.description.StartsWith("演技祭", StringComparison.Ordinal));
    }

    [Fact]
    public void In_its_event_a_recording_tells_of_levels_requests_and_borders_before_it_leads_back()
    {
        const int spring = 4;
        World.GoTo(spring);
        TimeManager.Instance.SetServerTime(World.Time);
        Go.To(SceneType.GradeFesTop);
        Await(SceneType.GradeFesTop);
        // With 240 points one recording is enough for the second level, and the requests entered
        // here raise its score. Both have to be in the book before the recording starts.
        Playing.Change(static account =>
        {
            var book = account.Get<FestivalEventBook>();
            (book.points, book.requests) = (240, [1, 2, 3, 4, 6, 8, 9, 10]);
        });
        Tap("収録へ", "収録スタート", "結果へ");
        var border = RecordingModel.Instance.Result!.ActionSceneModel.EventFesBorderResult!;
        // Makes sure that there is something to tell, as the taps further down need the popups for
        // requests and borders.
        Assert.True(border is { HasAchievedBorder: true, HasAchievedRequest: true, AppliedRequestList.Length: > 0 });
        Run.Frames(300);
        Tap("proceedButton", "nextButton", "nextButton");
        Run.Frames(200);
        Tap("closeButtonList", "nextButton");

        // Who wants to know more may, and who taps on goes on.
        Run.Frames(60);
        // The detail opens above the list of requests, so two popups have to be closed before the
        // breakdown can be tapped.
        Tap("リクエスト", "detailButton", "closeButtonList", "closeButtonList", "内訳");
        Assert.Contains(Popups.Object.GetAllBelow<Label>(), label => label.Text.StartsWith($"{border.TotalBorderScore:#,0}", StringComparison.Ordinal));
        Tap("closeButtonList", "nextButton", "nextButton");
        // All borders together.
        Assert.Single(Popups.Object.GetAllBelow<Label>(), static label => label.Text == "演技祭メダル");
        Tap("closeButtonList", "closeButtonList");
        LeavePopups();
        Await(SceneType.GradeFesTop);
    }

    [Fact]
    public void The_ranking_is_leafed_through_by_grade_and_season_and_stays_where_a_page_cannot_be_had()
    {
        Go.To(SceneType.GradeFesTop);
        Await(SceneType.GradeFesTop);
        Tap("ランキング");
        // Page gives a tuple of texts, which is compared by value, so coming back to the same page
        // can be checked with one Equal.
        var (season, own) = (Season.Now(World).Id, Page());
        Assert.Equal($"{season}", own.Season);
        Tap("up");
        // Page reads no grade, so a different best score has to show that another grade is open.
        Assert.NotEqual(own.Best, Page().Best);
        Tap("down");
        Assert.Equal(own, Page());
        Tap("before");
        var before = Page();
        Assert.Equal($"{season - 1}", before.Season);
        // Only the server's clock moves. The client still lets the player leaf on to the season
        // that has just ended, is refused, and has to keep the page it shows.
        World.TimeOffset += Season.Now(World).EndAt - World.Time;
        Tap("after");
        Assert.Equal(before, Page());

        // Nobody can see the ranks while they are counted.
        Tap("OK");
        Await(SceneType.GradeFesTop);
        Assert.False(Popups.IsOpenPopup);
        Assert.StartsWith("集計期間", TextOf("endDateText"));

        static (string Season, string Best) Page()
        {
            // Reads the popup that is open at the time of the call. Find takes the first label
            // with the name, so the points are those at the top of the list.
            var labels = Popups.Object.GetAllBelow<Label>();
            return (labels.Find(static label => label.Object.Name == "seasonText")!.Text, labels.Find(static label => label.Object.Name == "point")!.Text);
        }
    }

    [Fact]
    public void Who_comes_back_to_an_event_that_is_over_is_led_home()
    {
        const int spring = 4, month = 30 * Day;
        World.GoTo(spring);
        TimeManager.Instance.SetServerTime(World.Time);
        Go.To(new BRIO.Menu.Event.EventGradeFesTop.To(spring));
        Await(SceneType.EventGradeFesTop);
        // Taps through whatever the event shows on entering, however many popups there are.
        while (Popups.IsOpenPopup)
            Tap("nextButton", "closeButton");
        Tap("演技祭へ");
        Await(SceneType.GradeFesTop);
        World.TimeOffset += month;
        // Back would lead to the event's screen, from which the player came. As the event is over
        // a popup appears instead, and its button leads home.
        Hand.Press(Key.Back);
        Run.Frames(60);
        Assert.True(Popups.IsOpenPopup);
        Tap("OK");
        Await(SceneType.Home);
    }

    [Fact]
    public void Who_waits_for_the_next_season_also_hears_what_became_of_them()
    {
        // Takes the place of a recording, so that there is a result to hear of when the season
        // changes.
        Playing.Change(account => account.Get<FestivalBook>().now = new() { season = Season.Now(World).Id, grade = 3, score = 1_000_000 });
        Go.To(SceneType.GradeFesTop);
        Await(SceneType.GradeFesTop);
        World.TimeOffset += 7 * Day;
        TimeManager.Instance.SetServerTime(World.Time);
        // The scene has the same name before and after the season changes, so the test waits for
        // the sound manager, for at most ten seconds. It is checked again after the frames in
        // Await, so that one which comes and goes is not enough.
        Run.Until(static () => CriSoundManager.Instance.GetSceneSoundManager<GradeFesTopSceneSoundManager>().Exists(), seconds: 10);
        Await(SceneType.GradeFesTop);
        Assert.True(CriSoundManager.Instance.GetSceneSoundManager<GradeFesTopSceneSoundManager>().Exists());
    }

    [Fact]
    public void Who_is_too_late_for_a_season_hears_so_and_what_became_of_them_once()
    {
        Playing.Change(account => account.Get<FestivalBook>().now = new() { season = Season.Now(World).Id, grade = 3, score = 1_000_000 });
        Go.To(SceneType.GradeFesTop);
        Await(SceneType.GradeFesTop);
        Tap("収録へ");
        // Three days and five lead to the second day of the next season, so the start that is
        // tapped next is for a season that is over.
        World.TimeOffset += 5 * Day;
        TimeManager.Instance.SetServerTime(World.Time);
        Tap("収録スタート", "OK");
        Await(SceneType.GradeFesTop);
        Run.Frames(60);
        Tap("tapButton");
        Run.Frames(30);
        Assert.True(Popups.IsOpenPopup);
        while (Popups.IsOpenPopup)
        {
            Tap("closeButtonList");
            Run.Frames(20);
        }
        // The score entered at the beginning has lifted the player from grade 3 to 4.
        Assert.Equal(4, GradeOf());

        // Whoever is there when it ends sees the next one by themselves, and nothing of the last.
        var season = Season.Now(World);
        World.TimeOffset += season.EndAt - World.Time;
        TimeManager.Instance.SetServerTime(World.Time);
        // Nothing is tapped here: the screen has to notice the end by itself within these frames.
        Run.Frames(150);
        Await(SceneType.GradeFesTop);
        Assert.StartsWith("集計期間", TextOf("endDateText"));
        // The result was told above and nothing has been recorded since, so there is no popup.
        Assert.False(Popups.IsOpenPopup);

        // Change hands the account to a callback, so the grade is carried out in a local. The
        // callback has to have run when Change returns.
        int GradeOf()
        {
            var grade = 0;
            Playing.Change(account => grade = account.Get<Career>().grade);
            return grade;
        }
    }
}
