/*
 * Opens the gallery scene and taps through its pages. All does the setup and is a look of its own;
 * Open calls it and then taps the named buttons in order, so a second name is a button within the
 * page opened by the first.
 */
using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The pages of the gallery.</summary>
public static class Gallery
{
    [Look("Gallery/Lists")] public static void Lists(Run run) => Open(run, "ならび");
    [Look("Gallery/Picture")] public static void Picture(Run run) => Open(run, "ならび", "しゃしん");
    [Look("Gallery/Time")] public static void Time(Run run) => Open(run, "ならび", "じかん");
    [Look("Gallery/Items")] public static void Items(Run run) => Open(run, "こもの");
    [Look("Gallery/Texts")] public static void Texts(Run run) => Open(run, "文字");
    [Look("Gallery/Motion")] public static void Motion(Run run) => Open(run, "動き");
    [Look("Gallery/Layers")] public static void Layers(Run run) => Open(run, "かさね");
    [Look("Gallery/Heroines")] public static void Heroines(Run run) => Open(run, "声優");

    [Look("Gallery/Player")] public static void Player(Run run) => Open(run, "もちもの");
    [Look("Gallery/PlayerHeroines")] public static void PlayerHeroines(Run run) => Open(run, "もちもの", "ヒロイン");
    [Look("Gallery/PlayerDecks")] public static void PlayerDecks(Run run) => Open(run, "もちもの", "デッキ");
    [Look("Gallery/PlayerItems")] public static void PlayerItems(Run run) => Open(run, "もちもの", "アイテム");
    [Look("Gallery/Lesson")] public static void Lesson(Run run)
    {
        Open(run, "もちもの");
        // The player's cards may not be there at once, so the button to the lesson waits for the
        // first.
        run.Until(static () => UserModelManager.Instance.CardCount > 0);
        new Hand(run).Tap("レッスンへ");
    }

    /// <summary>With the agency's web pages for whoever reads on, and a game server for whoever looks what players own.</summary>
    [Look("Gallery")]
    public static void All(Run run)
    {
        Look.OpenScene(run, "Gallery");
        // The page may be inactive while another one is shown, so the search takes in inactive
        // objects too.
        Run.Scenes.Active.Roots[0].GetBelow<HeroineShowcase>(inactiveToo: true)!.PageAddress = Pages.Serve(run);
        var players = Run.Scenes.Active.Roots[0].GetBelow<PlayerShowcase>(inactiveToo: true)!;
        // Connected when an account is first chosen and then kept by the callback: later choices
        // only set NewPlayers on the same world.
        World? world = null;
        players.AccountChosen = account => (world ??= Playing.Connect(run, players)).NewPlayers = (SampleAccount)account;
    }

    private static void Open(Run run, params ReadOnlySpan<string> pages)
    {
        All(run);
        var hand = new Hand(run);
        foreach (var page in pages)
            hand.Tap(page);
    }
}
