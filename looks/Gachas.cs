/*
 * Opens the page of a gacha and goes as far into a draw as a look needs. Open starts the game,
 * links to the gacha by its number and taps the given buttons in order, so a longer list stops
 * later in the draw. Show leaves out the page and plays the animation for one card, stopping after
 * a number of seconds.
 */
using BRIO;
using BRIO.Menu.Gacha;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Scouting: the pages, a draw from its question to its cards, and what comes with them.</summary>
public static class Gachas
{
    [Look("Gacha")] public static void Open(Run run) => Open(run, 2);
    [Look("Gacha/Tickets")] public static void Tickets(Run run) => Open(run, 11);
    [Look("Gacha/Odds")] public static void ShowOdds(Run run) => Open(run, 2, "割合");
    /// <summary>
    /// One draw is made and closed with OK first, so that the history has something to show.
    /// </summary>
    [Look("Gacha/History")] public static void History(Run run) => Open(run, 2, "1回スカウト", "スカウト！", "スキップ", "OK", "履歴");
    [Look("Gacha/Confirm")] public static void Confirm(Run run) => Open(run, 2, "10回スカウト");
    [Look("Gacha/Confirm/Full")]
    public static void Full(Run run)
    {
        Open(run, 2);
        // Sets the limit to the number of cards held, so no room is left when the draw is asked
        // for.
        UserModelManager.Instance.UpdateCardMax(UserModelManager.Instance.CardCount);
        Playing.Tap(run, "10回スカウト");
    }

    [Look("Gacha/Result")] public static void Result(Run run) => Open(run, 2, "10回スカウト", "スカウト！", "スキップ");
    [Look("Gacha/Result/One")] public static void One(Run run) => Open(run, 2, "1回スカウト", "スカウト！", "スキップ");
    [Look("Gacha/Redraw")] public static void Redraw(Run run) => Open(run, 3, "10回（引き直しOK）", "スカウト！", "スキップ");
    [Look("Gacha/Stamps")] public static void Stamps(Run run) => Open(run, 5, "1回スカウト", "スカウト！", "スキップ", "OK");

    [Look("Gacha/Panels")] public static void Panels(Run run) => Open(run, 6, "パネル", "えらぶ", "はい");

    [Look("Gacha/Choice")]
    public static void Choice(Run run)
    {
        Open(run, 21);
        // Takes the last ticket row, and further down the last button in it; [^1] throws if there
        // is none.
        var row = Look.Root("Gacha").GetAllBelow<GachaTicketListItem>()[^1];
        var hand = new Hand(run);
        hand.ScrollTo(row.Object.Parent!);
        run.Frames(10);
        hand.Tap(row.Object.GetAllBelow<Button>()[^1]);
        run.Until(static () => PopupManager.Instance.IsOpenPopup);
        run.Frames(40);
    }

    [Look("Gacha/Door")]
    public static void Door(Run run)
    {
        // スキップ is left out here, so the door's animation is not cut short.
        Open(run, 2, "10回スカウト", "スカウト！");
        run.Frames(30);
    }

    [Look("Gacha/Shadow")] public static void Shadow(Run run) => Show(run, 101, 0);
    [Look("Gacha/Two")] public static void Two(Run run) => Show(run, 101, 2.4f);
    [Look("Gacha/Three")] public static void Three(Run run) => Show(run, 302, 4.5f);
    [Look("Gacha/Four")] public static void Four(Run run) => Show(run, 1103, 5);
    [Look("Gacha/Film")] public static void Film(Run run) => Show(run, 1103, 12.1f);

    /// <summary>A player some weeks in, on the page of a gacha.</summary>
    public static World Open(Run run, int gacha, params ReadOnlySpan<string> buttons)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        LinkModel.DoLink(LinkType.Gacha, $"{gacha}", null);
        Playing.Await(run, SceneType.Gacha);
        Playing.Tap(run, buttons);
        return world;
    }

    /// <summary>The arrival of one card, so many seconds after the door has opened.</summary>
    private static void Show(Run run, int card, float seconds)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        GachaModel.Instance.DebugGachaAnime(card);
        Playing.Await(run, SceneType.GachaAnime);
        // The 3 seconds are the time until the door has opened, so Two with 2.4 runs for 5.4
        // seconds and Film with 12.1 for 15.1.
        run.Frames(Clock.Frames(3 + seconds));
    }
}
