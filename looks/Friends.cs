/*
 * Leads a player from the title through the menu to the friend or profile page, then taps the
 * given buttons in order. Two Open overloads carry the looks: the short one fills in the account
 * Weeks, the long one starts the game, enters, follows the menu and waits for the scene. A look is
 * therefore mainly a list of button names, in which each tap depends on the ones before it.
 */
using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Other managers, and how the player presents themselves to them.</summary>
public static class Friends
{
    /// <summary>
    /// Without button names the look stays on the page as it opens.
    /// </summary>
    [Look("Friend")] public static void Follows(Run run) => Open(run, SceneType.Friend);
    [Look("Friends/Followers")] public static void Followers(Run run) => Open(run, SceneType.Friend, "フォロワー");
    [Look("Friends/Offers")] public static void Offers(Run run) => Open(run, SceneType.Friend, "おすすめ");
    [Look("Friends/New")] public static void New(Run run) => Open(run, SceneType.Friend, SampleAccount.New);
    [Look("Friends/Detail")] public static void Detail(Run run) => Open(run, SceneType.Friend, "detailButton");
    [Look("Friends/Detail/Guests")] public static void Guests(Run run) => Open(run, SceneType.Friend, "detailButton", "ゲスト");
    [Look("Friends/Detail/Titles")] public static void DetailTitles(Run run) => Open(run, SceneType.Friend, "detailButton", "称号");

    [Look("Friends/Search")]
    public static void Search(Run run)
    {
        // The search tab has to be open before its field can be typed into, and the number must
        // stand there before さがす is tapped.
        Open(run, SceneType.Friend, "ID検索");
        new Hand(run).Type("useId", "48368787619"); // a manager on a hill
        Playing.Tap(run, "さがす");
    }

    [Look("Profile")] public static void Profile(Run run) => Open(run, SceneType.Profile);
    [Look("Profile/New")] public static void NewProfile(Run run) => Open(run, SceneType.Profile, SampleAccount.New);
    [Look("Profile/Name")] public static void Name(Run run) => Open(run, SceneType.Profile, "名前をかえる");
    [Look("Profile/Greeting")] public static void Greeting(Run run) => Open(run, SceneType.Profile, "書きかえる");
    [Look("Profile/Id")] public static void Id(Run run) => Open(run, SceneType.Profile, "IDをコピー");
    [Look("Titles")] public static void Titles(Run run) => Open(run, SceneType.Profile, "称号をかえる");
    [Look("Titles/Event")] public static void EventTitles(Run run) => Open(run, SceneType.Profile, "称号をかえる", "イベント");
    [Look("Titles/Own")] public static void OwnTitles(Run run) => Open(run, SceneType.Profile, "称号をかえる", "持っている称号");
    [Look("Titles/One")] public static void Title(Run run) => Open(run, SceneType.Profile, "称号をかえる", "ScrollItem2");
    /// <summary>
    /// ScrollItem5 is looked for after the switch to 持っている称号, so it means an entry of that list,
    /// not of the one shown first.
    /// </summary>
    [Look("Titles/Growing")] public static void Growing(Run run) => Open(run, SceneType.Profile, "称号をかえる", "持っている称号", "ScrollItem5");

    [Look("BusinessCard")] public static void Card(Run run) => Open(run, SceneType.Profile, "名刺をつくる");
    [Look("BusinessCard/Left")] public static void Left(Run run) => Open(run, SceneType.Profile, "名刺をつくる", "写真の位置");
    [Look("BusinessCard/Preview")] public static void Preview(Run run) => Open(run, SceneType.Profile, "名刺をつくる", "大きく見る");
    [Look("BusinessCard/Comment")] public static void Comment(Run run) => Open(run, SceneType.Profile, "名刺をつくる", "ひとこと");
    [Look("BusinessCard/Saved")] public static void Saved(Run run) => Open(run, SceneType.Profile, "名刺をつくる", "画像にする");

    private static void Open(Run run, SceneType scene, params ReadOnlySpan<string> buttons) => Open(run, scene, SampleAccount.Weeks, buttons);

    private static void Open(Run run, SceneType scene, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        // Anything but Friend goes through プロフィール, so scene must be Friend or Profile: the wait
        // below expects the page that this menu entry opens.
        Playing.Tap(run, "メニュー", scene == SceneType.Friend ? "フレンド" : "プロフィール");
        Playing.Await(run, scene);
        run.Frames(20);
        Playing.Tap(run, buttons);
    }
}
