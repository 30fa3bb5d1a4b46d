/*
 * Opens the login bonus pages of one kind by letting a player come back on several days. Show
 * enters the home screen, arranges the account, and asks for the home data once a day while it
 * moves the world's clock. From the last answer it ends the bonuses that are not wanted, and Open
 * then goes to the home scene and waits for the login bonus scene. Some looks build on another one
 * and tap further.
 */
using BRIO;
using BRIO.Menu.Home;
using BRIO.Menu.LoginBonus;
using Engine;
using LocalServer;
using Quill.AssetBundle;

namespace Looks;

/// <summary>Login bonuses: a page of each kind.</summary>
public static class LoginBonuses
{
    /// <summary>
    /// In seconds, as the world's TimeOffset counts them.
    /// </summary>
    private const int Day = 24 * 3600;

    [Look("LoginBonus")] public static void Daily(Run run) => Show(run, LoginBonusType.Normal);
    /// <summary>
    /// The short time stops the page after 3 frames, where the default of 3 seconds gives 90.
    /// </summary>
    [Look("LoginBonus/Stamp")] public static void Stamp(Run run) => Show(run, LoginBonusType.Normal, seconds: 0.1f);
    [Look("LoginBonus/LastDay")] public static void LastDay(Run run) => Show(run, LoginBonusType.Normal, days: 2);
    [Look("LoginBonus/Total")] public static void Total(Run run) => Show(run, LoginBonusType.Total, seconds: 5);
    [Look("LoginBonus/Comeback")] public static void Comeback(Run run) => Show(run, LoginBonusType.Comeback, seconds: 5);
    [Look("LoginBonus/Event")] public static void Event(Run run) => Show(run, LoginBonusType.EventScenario, days: 6);
    [Look("LoginBonus/Simple")] public static void Simple(Run run) => Show(run, LoginBonusType.Simple);
    [Look("LoginBonus/Simple/Left")]
    public static void Left(Run run)
    {
        Simple(run);
        new Hand(run).Tap("nextButton");
        run.Frames(90);
    }

    [Look("LoginBonus/Birthday")] public static void Present(Run run) => Show(run, LoginBonusType.Birthday, seconds: 2);
    [Look("LoginBonus/Birthday/Open")]
    public static void Birthday(Run run)
    {
        Present(run);
        new Hand(run).Tap("touchButton");
        run.Frames(120);
    }

    /// <summary>In the second week, after its story.</summary>
    [Look("LoginBonus/Scenario")] public static void Thanks(Run run) => Show(run, LoginBonusType.Scenario, days: 2, before: 7);

    /// <summary>The login bonus of a monthly pass on its fifth day.</summary>
    [Look("LoginBonus/Purchase")] public static void Purchase(Run run) => Show(run, LoginBonusType.PurchaseLoginBonus, days: 5);
    [Look("LoginBonus/Season")] public static void Season(Run run) => Show(run, LoginBonusType.Simple, name: "季節のおすそわけ");
    [Look("LoginBonus/CountDown")] public static void CountDown(Run run) => Show(run, LoginBonusType.CountDown);

    /// <summary>Comes back for some days, and opens the pages of this kind alone.</summary>
    private static void Show(Run run, LoginBonusType type, int days = 1, float seconds = 3, int before = 0, string name = "")
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        // Set only after Enter, so it takes effect for the requests below and not on the way to
        // the home screen.
        world.Welcome = Welcome.LoginBonus | Welcome.AtOnce;
        var model = HomeModel.Instance;
        // Written to the account before the first request, so that the days asked for below count
        // on from it.
        if (before > 0)
            Playing.Change(account => account.Get<Welcomed>().login_days = before);
        if (type == LoginBonusType.PurchaseLoginBonus)
            Playing.Change(account => account.Get<Welcomed>().Extend(1, world));
        // The clock moves on after each request. With two days, the requests come at 0 and 24
        // hours from now, and the clock ends at 48.
        for (var day = 0; day < days; day++, world.TimeOffset += Day)
        {
            model.ReleaseData();
            Playing.Await(run, model.RequestIndex());
        }
        // Must happen before the scene opens. A name narrows the choice within a kind: the
        // season's look keeps only those simple bonuses whose name contains its text.
        foreach (var bonus in model.LoginBonus!.LoginBonusList)
            if (bonus.Type != type || !bonus.Name.Contains(name))
                bonus.End();
        Open(run, seconds);
    }

    /// <summary>
    /// Goes to the home scene but waits for the login bonus scene, so at least one bonus has to be
    /// left. The time is counted at 30 frames a second, and a fraction of a frame is dropped.
    /// </summary>
    private static void Open(Run run, float seconds)
    {
        SequenceManager.Instance.ChangeScene(SceneType.Home, true, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.LoginBonus);
        run.Frames((int)(seconds * 30));
    }
}
