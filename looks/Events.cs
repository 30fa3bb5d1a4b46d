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

    [Look("Events/Box")]
    public static void Box(Run run)
    {
        Top(run);
        HomeScreens.Go(run, "ボックスくじ");
        Playing.Await(run, SceneType.EventGacha);
    }

    [Look("Events/Box/Contents")] public static void Contents(Run run) => InBox(run, "箱のなかみ");
    [Look("Events/Box/All")] public static void All(Run run) => InBox(run, "ぜんぶの箱");
    [Look("Events/Box/Draw")] public static void Draw(Run run) => InBox(run, "gachaPlayNButton");
    [Look("Events/Box/Drawn")] public static void Drawn(Run run) => InBox(run, "gachaPlayNButton", "okButton");
    [Look("Events/Box/ManyDrawn")] public static void ManyDrawn(Run run) => InBox(run, "gachaPlayNButton", "50回まで", "okButton");

    private static void InBox(Run run, params ReadOnlySpan<string> buttons)
    {
        Box(run);
        HomeScreens.Go(run, buttons);
    }

    private static void Go(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        HomeScreens.Go(run, ["メニュー", "イベント", .. buttons]);
    }
}
