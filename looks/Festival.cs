using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The grade festival: a season, its recording, and what becomes of the player.</summary>
public static class Festival
{
    private const int Week = 7 * 24 * 3600;

    [Look("GradeFesTop")] public static void Top(Run run) => Open(run, static (account, season) => Score(account, season, 16_500));
    [Look("GradeFesTop/New")] public static void New(Run run) => Open(run);
    [Look("GradeFesTop/Ranking")] public static void Ranking(Run run) => Open(run, static (account, season) => Score(account, season, 16_500)).Tap(run, "ランキング");
    [Look("GradeFesTop/Rewards")] public static void Rewards(Run run) => Open(run).Tap(run, "gradeRewardButton");
    [Look("GradeFesTop/Next")] public static void Next(Run run) => Open(run).Tap(run, "nextGradeFesButton");

    [Look("GradeFesTop/Up")] public static void Up(Run run) => End(run, 1_000_000);
    [Look("GradeFesTop/Stay")] public static void Stay(Run run) => End(run, 14_500);
    [Look("GradeFesTop/Down")] public static void Down(Run run) => End(run, 100);

    [Look("GradeFesPreparation")] public static void Prepare(Run run) => Open(run).Tap(run, "収録へ");

    [Look("RecordingAction/Festival")]
    public static void Result(Run run)
    {
        var hand = Open(run);
        hand.Tap(run, "収録へ", "収録スタート");
        Playing.Await(run, SceneType.RecordingAction);
        run.Frames(60);
        hand.Tap("結果へ");
        run.Frames(400);
        hand.Tap("proceedButton");
        run.Frames(40);
    }

    private static void Score(Account account, int season, int score) =>
        account.Get<FestivalBook>().now = new() { season = season, grade = account.Get<Career>().grade, score = score, rank = 2 };

    /// <summary>A season has ended with this score.</summary>
    private static void End(Run run, int score) => Open(run, (account, season) => Score(account, season - 1, score));

    /// <summary>In the middle of a season.</summary>
    private static Hand Open(Run run, Action<Account, int>? prepare = null)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        world.TimeOffset += Season.Now(world).StartAt + Week / 2 - world.Time;
        Playing.Enter(run);
        if (prepare is not null)
            Playing.Change(account => prepare(account, Season.Now(world).Id));
        Go.To(SceneType.GradeFesTop);
        Playing.Await(run, SceneType.GradeFesTop);
        run.Frames(180);
        return new Hand(run);
    }
}
