using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The events that run, and what there is to do in them.</summary>
public static class Events
{
    [Look("Events")] public static void List(Run run) => Go(run, SampleAccount.Weeks);

    [Look("Events/Top")]
    public static void Top(Run run)
    {
        Go(run, SampleAccount.Weeks, "scrollRect/button");
        Playing.Await(run, SceneType.EventTop);
        HomeScreens.Go(run, "nextButton", "closeButton");
    }

    [Look("Events/Rewards")]
    public static void Rewards(Run run)
    {
        Top(run);
        HomeScreens.Go(run, "報酬");
    }

    private static void Go(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        HomeScreens.Go(run, ["メニュー", "イベント", .. buttons]);
    }
}
