using BRIO;
using BRIO.Menu.Home;
using BRIO.Menu.LoginBonus;
using Engine;
using LocalServer;
using Quill.AssetBundle;

namespace Looks;

/// <summary>What players get for coming: a page of each kind.</summary>
public static class LoginBonuses
{
    private const int Day = 24 * 3600;

    [Look("LoginBonus")] public static void Daily(Run run) => Show(run, LoginBonusType.Normal);
    [Look("LoginBonus/Stamp")] public static void Stamp(Run run) => Show(run, LoginBonusType.Normal, seconds: 0.1f);
    [Look("LoginBonus/LastDay")] public static void LastDay(Run run) => Show(run, LoginBonusType.Normal, days: 2);
    [Look("LoginBonus/Total")] public static void Total(Run run) => Show(run, LoginBonusType.Total, seconds: 5);
    [Look("LoginBonus/Comeback")] public static void Comeback(Run run) => Show(run, LoginBonusType.Comeback, seconds: 5);
    [Look("LoginBonus/Event")] public static void Event(Run run) => Show(run, LoginBonusType.Event, days: 6);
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

    /// <summary>Nothing is sold yet that would bring it.</summary>
    [Look("LoginBonus/Purchase")]
    public static void Purchase(Run run)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        var gems = new Quill.Network.Common.ItemData { type = (int)ItemType.Gem, id = 1, quantity = 100 };
        HomeModel.Instance.SetData(new Quill.Network.Home.Answer
        {
            login_bonus_list =
            [
                new()
                {
                    type = (int)LoginBonusType.PurchaseLoginBonus, bonus_list = [.. Enumerable.Repeat(gems, 10)], get_info = new() { bonus_index = 4, bonus_item = gems },
                    end_at = world.Time + 7 * Day, banner = new() { image_id = "login_pass", image_hash = "sample" },
                },
            ],
        });
        Open(run, seconds: 3);
    }

    /// <summary>Comes back for some days, and opens the pages of this kind alone.</summary>
    private static void Show(Run run, LoginBonusType type, int days = 1, float seconds = 3, int before = 0)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        world.Welcome = Welcome.LoginBonus | Welcome.AtOnce;
        var model = HomeModel.Instance;
        if (before > 0)
            Playing.Change(account => account.Get<Welcomed>().login_days = before);
        for (var day = 0; day < days; day++, world.TimeOffset += Day)
        {
            model.ReleaseData();
            model.RequestIndex(null);
            run.Until(() => model.IsLoaded);
        }
        foreach (var bonus in model.LoginBonus!.LoginBonusList)
            if (bonus.Type != type)
                bonus.End();
        Open(run, seconds);
    }

    private static void Open(Run run, float seconds)
    {
        SequenceManager.Instance.ChangeScene(SceneType.Home, true, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.LoginBonus);
        run.Frames((int)(seconds * 30));
    }
}
