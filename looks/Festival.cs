/*
 * Brings a player to the grade festival or its event and stops at a chosen moment. Open does the
 * groundwork for the season and OpenEvent for the event, both in the same order: start a world,
 * move its clock, let the player in, change the account, then go to the screen. The looks tap on
 * from the Hand they return. Recordings go through Record, and the event's results build on one
 * another, from FinishInEvent to Border to Passed and TapBorder.
 */
using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The grade festival: a season, its recording, and what becomes of the player.</summary>
public static class Festival
{
    private const int Week = 7 * 24 * 3600;

    [Look("GradeFesTop")] public static void Top(Run run) => Open(run, static (account, world) => Score(account, world, 16_500));
    [Look("GradeFesTop/New")] public static void New(Run run) => Open(run);
    [Look("GradeFesTop/FirstHours")] public static void FirstHours(Run run) => Open(run, after: 600);
    [Look("GradeFesTop/Ranking")] public static void Ranking(Run run) => Open(run, static (account, world) => Score(account, world, 16_500)).Tap(run, "ランキング");
    [Look("GradeFesTop/Rewards")] public static void Rewards(Run run) => Open(run).Tap(run, "gradeRewardButton");
    [Look("GradeFesTop/Next")] public static void Next(Run run) => Open(run).Tap(run, "nextGradeFesButton");

    /// <summary>
    /// Week - 2 * 3600 is 597,600 seconds after the season's start, two hours short of a full week.
    /// </summary>
    [Look("GradeFesTop/Counting")] public static void Counting(Run run) => Open(run, static (account, world) => Score(account, world, 16_500), Week - 2 * 3600);
    [Look("GradeFesTop/Highest")] public static void Highest(Run run) => Open(run, static (account, world) => InGrade(account, world, 7));
    [Look("GradeFesTop/Lowest")] public static void Lowest(Run run) => Open(run, static (account, world) => InGrade(account, world, 1));

    /// <summary>
    /// The shares 200, 110 and 50 are per cent of the grade's own score: with 15,000 in the master
    /// row, End stores 30,000, 16,500 and 7,500.
    /// </summary>
    [Look("GradeFesTop/Up")] public static void Up(Run run) => End(run, 200);
    [Look("GradeFesTop/Stay")] public static void Stay(Run run) => End(run, 110);
    [Look("GradeFesTop/Down")] public static void Down(Run run) => End(run, 50);

    [Look("GradeFesPreparation")] public static void Prepare(Run run) => Open(run).Tap(run, "収録へ");

    [Look("RecordingAction/Festival")]
    public static void Result(Run run)
    {
        var hand = Open(run);
        hand.Tap(run, "収録へ");
        Record(run, hand);
    }

    /// <summary>Goes from the preparation to the first panel behind the points.</summary>
    private static void Record(Run run, Hand hand)
    {
        hand.Tap(run, "収録スタート");
        Playing.Await(run, SceneType.RecordingAction);
        run.Frames(60);
        hand.Tap("結果へ");
        run.Frames(400);
        hand.Tap("proceedButton");
        run.Frames(40);
    }

    [Look("EventGradeFesTop")] public static void Event(Run run) => OpenEvent(run);
    /// <summary>
    /// daysIn: 14 moves the clock right up to the stored end, which lies 14 days after the same
    /// starting time.
    /// </summary>
    [Look("EventGradeFesTop/Over")] public static void Over(Run run) => OpenEvent(run, daysIn: 14, points: 30_000, best: 200_000);
    [Look("EventGradeFesTop/Borders")] public static void Borders(Run run) => OpenEvent(run).Tap(run, "ボーダー報酬");
    [Look("EventGradeFesTop/Requests")] public static void Requests(Run run) => OpenEvent(run).Tap(run, "リクエスト");
    [Look("EventGradeFesTop/Request")] public static void Request(Run run) => OpenEvent(run).Tap(run, "リクエスト", "detailButton");
    [Look("EventGradeFesTop/Levels")] public static void Levels(Run run) => OpenEvent(run).Tap(run, "報酬");
    [Look("GradeFesPreparation/Event")] public static void PrepareEvent(Run run) => OpenEvent(run).Tap(run, "演技祭へ", "収録へ");
    [Look("GradeFesPreparation/Requests")] public static void Applied(Run run) => OpenEvent(run).Tap(run, "演技祭へ", "収録へ", "requestButton");
    [Look("RecordingAction/FestivalLevel")] public static void Level(Run run) => FinishInEvent(run, 70);

    [Look("RecordingAction/FestivalBorder")]
    public static void Border(Run run)
    {
        var hand = FinishInEvent(run, 150);
        // Closes however many popups have come up, or none; nextButton is tapped only when the
        // last is gone.
        while (PopupManager.Instance.IsOpenPopup)
            hand.Tap(run, "closeButtonList");
        hand.Tap("nextButton");
        run.Frames(40);
    }

    [Look("RecordingAction/FestivalPassed")]
    public static void Passed(Run run)
    {
        Border(run);
        new Hand(run).Tap("nextButton");
        run.Frames(60);
    }

    [Look("RecordingAction/FestivalPoints")] public static void Points(Run run) => TapBorder(run, "内訳");
    [Look("RecordingAction/FestivalRequests")] public static void Fulfilled(Run run) => TapBorder(run, "リクエスト");

    private static void TapBorder(Run run, string button)
    {
        Border(run);
        new Hand(run).Tap(run, button);
    }

    /// <summary>
    /// The frames set how long to wait after nextButton, and so which moment is reached: Level
    /// stops after 70, Border waits 150 before it closes the popups.
    /// </summary>
    private static Hand FinishInEvent(Run run, int frames)
    {
        var hand = OpenEvent(run);
        hand.Tap(run, "演技祭へ", "収録へ");
        Record(run, hand);
        hand.Tap("nextButton");
        run.Frames(frames);
        return hand;
    }

    /// <summary>On the fifth day of the festival's event, or another one.</summary>
    private static Hand OpenEvent(Run run, int daysIn = 4, int points = 1100, int best = 15_000)
    {
        const int spring = 4, day = 24 * 3600, days = 14;
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        world.GoTo(spring);
        // The end is taken before the clock moves on, so it stays 14 days from the start whatever
        // daysIn is: with 4, ten days are left.
        var end = world.Time + days * day;
        world.TimeOffset += daysIn * day;
        Playing.Enter(run);
        Playing.Change(account =>
        {
            var book = account.Get<FestivalEventBook>();
            (book.end, book.points, book.best, book.requests, book.achieved) = (end, points, best, [1, 2, 4, 5, 21, 24], [1, 2]);
        });
        Go.To(new BRIO.Menu.Event.EventGradeFesTop.To(spring));
        Playing.Await(run, SceneType.EventGradeFesTop);
        run.Frames(60);
        var hand = new Hand(run);
        while (PopupManager.Instance.IsOpenPopup)
            hand.Tap(run, "nextButton", "closeButton");
        run.Frames(150);
        return hand;
    }

    /// <summary>
    /// Replaces the player's whole record of the current season. The season is worked out from the
    /// world's clock, so the clock must be set first; seasonsAgo: 1 stores the Id before the
    /// present one. The grade is read from Career at this moment.
    /// </summary>
    private static void Score(Account account, World world, int score, int seasonsAgo = 0) => account.Get<FestivalBook>().now = new()
    {
        season = Season.Now(world).Id - seasonsAgo, grade = account.Get<Career>().grade, score = score, rank = 2,
    };

    /// <summary>
    /// The grade goes in first, because Score copies it from Career into the record.
    /// </summary>
    private static void InGrade(Account account, World world, int grade)
    {
        account.Get<Career>().grade = grade;
        Score(account, world, 4000);
    }

    /// <summary>A season has ended with so many per cent of the usual score in the player's grade.</summary>
    private static void End(Run run, int share) => Open(run, (account, world) =>
    {
        // First throws if no master row has the player's grade.
        var grade = world.Master.GradeFesGradeMasterAsset.ModelList.First(row => row.Id == account.Get<Career>().grade);
        // Multiplied before it is divided, since whole numbers would turn 50 / 100 into 0.
        Score(account, world, grade.Score * share / 100, seasonsAgo: 1);
    });

    /// <summary>In the middle of a season, or so many seconds after its start.</summary>
    private static Hand Open(Run run, Action<Account, World>? prepare = null, int after = Week / 2)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        // Shifts the clock by the difference between the wanted time and the present one. With a
        // start at 1,000, after at 600 and a time of 5,000, the offset changes by -3,400 and the
        // time becomes 1,600.
        world.TimeOffset += Season.Now(world).StartAt + after - world.Time;
        Playing.Enter(run);
        if (prepare is not null)
            Playing.Change(account => prepare(account, world));
        Go.To(SceneType.GradeFesTop);
        Playing.Await(run, SceneType.GradeFesTop);
        run.Frames(180);
        return new Hand(run);
    }
}
