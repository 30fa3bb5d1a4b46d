/*
 * Starts the game with a sample account, goes to the portal scene and taps a chain of buttons
 * until one of its states is on screen. Visit is the short way in for the Weeks account and puts
 * one heroine's button before the others. It and the looks that need another account or an hour
 * meet in the last Open, which starts, sets the clock, enters, changes the scene and taps, in that
 * order.
 */
using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The heroines' rooms, and what can be done there.</summary>
public static class Portal
{
    [Look("Portal")] public static void Top(Run run) => Open(run, SampleAccount.Weeks);
    [Look("Portal/Room")] public static void Room(Run run) => Visit(run);
    [Look("Portal/Room/Evening")] public static void Evening(Run run) => Open(run, SampleAccount.Weeks, 17, "甘利こなつ");
    [Look("Portal/Room/Night")] public static void Night(Run run) => Open(run, SampleAccount.Weeks, 22, "灯坂ひより");
    [Look("Portal/Rewards")] public static void Rewards(Run run) => Visit(run, "レベル報酬");
    [Look("Portal/Bonuses")] public static void Bonuses(Run run) => Visit(run, "レベル特典");
    [Look("Portal/Ranking")] public static void Ranking(Run run) => Visit(run, "ランキング");
    [Look("Portal/Gift")] public static void Gift(Run run) => Visit(run, "差し入れ");
    [Look("Portal/Gift/Count")] public static void Count(Run run) => Visit(run, "差し入れ", "ScrollItem0");
    [Look("Portal/Skills")] public static void Skills(Run run) => Visit(run, "絆スキル", "plusButton");
    [Look("Portal/Costumes")] public static void Costumes(Run run) => Visit(run, "きがえ");
    [Look("Portal/Voices")] public static void Voices(Run run) => Visit(run, "ボイス");
    [Look("Portal/Places")] public static void Places(Run run) => Visit(run, "背景");
    [Look("Portal/Memories")] public static void Memories(Run run) => Visit(run, "思い出");
    [Look("Portal/Studio")] public static void Studio(Run run) => Visit(run, "撮影");
    [Look("Portal/Studio/Picture")] public static void Picture(Run run) => Visit(run, "撮影", "screenShotButton");
    /// <summary>
    /// Calls Open and not Visit, which is bound to the Weeks account, so the heroine's button has
    /// to be given here.
    /// </summary>
    [Look("Portal/Skills/Reset")] public static void Reset(Run run) => Open(run, SampleAccount.Everything, "灯坂ひより", "絆スキル", "リセット");
    [Look("Portal/Gift/TooMuch")] public static void TooMuch(Run run) => Open(run, SampleAccount.Everything, "灯坂ひより", "差し入れ", "ScrollItem0", "わたす");

    /// <summary>The middle of the celebration.</summary>
    [Look("Portal/Gift/LevelUp")]
    public static void LevelUp(Run run)
    {
        Visit(run, "差し入れ", "ScrollItem0", "plusButton", "plusButton", "plusButton");
        // The frames after this tap decide which moment is seen: 75 of them are 2.5 seconds at 30
        // a second.
        new Hand(run).Tap("わたす");
        run.Frames(75);
    }

    private static void Visit(Run run, params ReadOnlySpan<string> buttons) => Open(run, SampleAccount.Weeks, ["灯坂ひより", .. buttons]);

    /// <summary>The doors, and on by these buttons.</summary>
    public static void Open(Run run, SampleAccount account, params ReadOnlySpan<string> buttons) => Open(run, account, null, buttons);

    /// <summary>
    /// The buttons are tapped in the order given, each on the screen that the one before it has
    /// left. Without an hour the world keeps its own time.
    /// </summary>
    private static void Open(Run run, SampleAccount account, int? hour, params ReadOnlySpan<string> buttons)
    {
        var world = Playing.Start(run, SceneType.Title, account);
        // Moves the clock by whole hours within the same Japanese day, so minutes stay as they
        // are. At 14:20 an hour of 17 adds 3 * 3600 = 10800 seconds, and at 20:20 it takes 10800
        // away.
        if (hour is { } at)
            world.TimeOffset += (at - DateTimeOffset.FromUnixTimeSeconds(world.Time).ToOffset(TimeManager.UTCJapan).Hour) * 3600;
        Playing.Enter(run);
        GameModel.IsTutorialEnd = true;
        SequenceManager.Instance.ChangeScene(SceneType.Portal, SceneLoadMode.Additive, Quill.AssetBundle.LoadType.Auto, null);
        Playing.Await(run, SceneType.Portal);
        Playing.Tap(run, buttons);
    }
}
