/*
 * Shows the mission lists and the beginner's missions by tapping through the game as a player
 * would. The looks of the ordinary missions share Tap, which starts an account and goes through
 * the menu. Those of the beginner's missions build on each other, from Beginner to Rewarded and on
 * to Detail or Locked, while Complete and Wait first let DoEverything change the account on the
 * server.
 */
using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Missions and their rewards.</summary>
public static class Missions
{
    [Look("Missions")] public static void Open(Run run) => Tap(run, SampleAccount.Weeks);
    [Look("Missions/Weekly")] public static void Weekly(Run run) => Tap(run, SampleAccount.Weeks, "ウィークリー");
    [Look("Missions/Total")] public static void Total(Run run) => Tap(run, SampleAccount.Weeks, "つみかさね");
    [Look("Missions/Event")] public static void Event(Run run) => Tap(run, SampleAccount.Weeks, "イベント");
    [Look("Missions/Received")] public static void Received(Run run) => Tap(run, SampleAccount.Weeks, "まとめて受け取る");
    [Look("Missions/New")] public static void New(Run run) => Tap(run, SampleAccount.New, "まとめて受け取る", "OK", "きょうの発声");
    /// <summary>
    /// The whole way is menu, missions, receive all, OK, the total tab and then the history, so the
    /// history holds what was received just before.
    /// </summary>
    [Look("Missions/History")] public static void History(Run run) => Tap(run, SampleAccount.Weeks, "まとめて受け取る", "OK", "つみかさね", "受け取り履歴");

    /// <summary>Of what a new player has done, the first step is stamped when they come.</summary>
    [Look("Missions/Beginner")]
    public static void Beginner(Run run)
    {
        // Without an account named, the player is a new one.
        Playing.Start(run, SceneType.Title);
        Playing.Enter(run);
        new Hand(run).Tap("beginnerMission/button");
        Playing.Await(run, SceneType.BeginnerMission);
    }

    [Look("Missions/Beginner/Rewarded")]
    public static void Rewarded(Run run)
    {
        // Runs the whole look before it, so a change to Beginner also changes this look and those
        // that build on it.
        Beginner(run);
        Playing.Tap(run, "OK");
    }

    [Look("Missions/Beginner/Detail")]
    public static void Detail(Run run)
    {
        Rewarded(run);
        Playing.Tap(run, "とどいています");
    }

    [Look("Missions/Beginner/Locked")]
    public static void Locked(Run run)
    {
        Rewarded(run);
        Playing.Tap(run, "パート2");
        // Gives what the tap sets off time to play out.
        run.Frames(150);
    }

    /// <summary>A player who has done all steps before they look gets all stamps at once.</summary>
    [Look("Missions/Beginner/Complete")]
    public static void Complete(Run run)
    {
        DoEverything(run, Playing.Start(run, SceneType.Title));
        new Hand(run).Tap("beginnerMission/button");
        // The stamps and rewards take their time before each popup, so this hand has a patience of
        // its own. Five popups have to be closed before the closing text can appear.
        var hand = new Hand(run) { Patience = 30 };
        for (var popups = 0; popups < 5; popups++)
            hand.Tap("OK");
        hand.See("ビギナー課題、ぜんぶ達成！");
    }

    /// <summary>Brings a new player home, who takes one present and has done everything else too.</summary>
    public static void DoEverything(Run run, World world)
    {
        // Must come first, since the user code by which the account is found is known only after
        // the login.
        Playing.Enter(run);
        Playing.Tap(run, "プレゼント");
        // Gives each page a new array with a count of 10 for each deed.
        foreach (var page in world.Accounts.Find(long.Parse(UserModelManager.Instance.UserCode))!.Get<MissionBook>().pages)
            page.done = Array.ConvertAll(Enum.GetValues<Deed>(), static _ => 10);
        // The present is received only now, after the counts are set, because the server takes up
        // such a change with the next command that may change something.
        Playing.Tap(run, "receiveButton", "OK", "closeButtonList");
    }

    /// <summary>At home, what a finished part has brought stands over the way there.</summary>
    [Look("Missions/Beginner/Waiting")]
    public static void Wait(Run run)
    {
        DoEverything(run, Playing.Start(run, SceneType.Title));
        // Leaves the home screen and comes back, so that it is entered anew with the finished
        // missions.
        SequenceManager.Instance.ChangeScene(SceneType.Item, SceneLoadMode.Additive, Quill.AssetBundle.LoadType.Auto, null);
        Playing.Await(run, SceneType.Item);
        Playing.Tap(run, "homeButton");
        Playing.Await(run, SceneType.Home);
    }

    /// <summary>
    /// The given buttons follow the two that lead to the missions; without any, the look stays on
    /// the list that opens first.
    /// </summary>
    private static void Tap(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        Playing.Tap(run, ["メニュー", "課題", .. buttons]);
    }
}
