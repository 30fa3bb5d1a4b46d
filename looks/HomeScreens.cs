/*
 * Takes the game to the home screen, to the menus around it, or to what meets the player on
 * arrival. Open starts a sample account at the title and enters; Tap does so with
 * SampleAccount.Weeks and then taps buttons in order. Arrive sets the world's Welcome between
 * starting and entering, then waits for the scene it is told to expect. The manuals and the voice
 * popup are opened by direct calls once the player is in.
 */
using BRIO;
using BRIO.Menu.Home;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The home screen, and the frame of the menus around it.</summary>
public static class HomeScreens
{
    [Look("Home")] public static void Open(Run run) => Open(run, SampleAccount.Weeks);
    [Look("Home/New")] public static void New(Run run) => Open(run, SampleAccount.New);
    [Look("Home/Notices")] public static void Notices(Run run) => Tap(run, "できること");
    [Look("Home/Focus")] public static void Focus(Run run) => Tap(run, "ようすを見る");
    [Look("Home/Cards")] public static void Cards(Run run) => Tap(run, "ようすを見る", "カード");
    [Look("Home/CardDeck")] public static void CardDeck(Run run) => Tap(run, "ようすを見る", "カード", "カードをえらぶ");
    [Look("Home/Edit")] public static void Edit(Run run) => Tap(run, "ようすを見る", "編集");
    /// <summary>
    /// The two もどる step back out after the choice, while Four stops right after its own.
    /// </summary>
    [Look("Home/One")] public static void One(Run run) => Tap(run, "ようすを見る", "編集", "1人", "近く", "もどる", "もどる");
    [Look("Home/Two")] public static void Two(Run run) => Tap(run, "ようすを見る", "編集", "2人", "もどる", "もどる");
    [Look("Home/Four")] public static void Four(Run run) => Tap(run, "ようすを見る", "編集", "4人");
    [Look("Home/Heroine")] public static void Heroine(Run run) => Tap(run, "ようすを見る", "編集", "交代");
    [Look("Home/Costume")] public static void Costume(Run run) => Tap(run, "ようすを見る", "編集", "きがえ");
    [Look("Home/Background")] public static void Background(Run run) => Tap(run, "ようすを見る", "編集", "背景");

    /// <summary>
    /// Two seconds are 60 frames here, counted from the arrival in the Cutin scene.
    /// </summary>
    [Look("Home/Cutin")] public static void Cutin(Run run) => Arrive(run, Welcome.Cutins, SceneType.Cutin, seconds: 2);
    [Look("Home/Cutin/Movie")]
    public static void Movie(Run run)
    {
        // Welcome values are flags and can be joined. Three seconds, or 90 frames, pass before つぎへ
        // is tapped.
        Arrive(run, Welcome.Cutins | Welcome.AtOnce, SceneType.Cutin, seconds: 3);
        Playing.Tap(run, "つぎへ");
        run.Frames(60);
    }

    /// <summary>
    /// Greet starts from this look, so a change here also moves Valentine and Brio.
    /// </summary>
    [Look("Home/Greeting")] public static void Greeting(Run run) => Arrive(run, Welcome.Greetings | Welcome.AtOnce, SceneType.Surprise, seconds: 1);
    [Look("Home/Greeting/Valentine")] public static void Valentine(Run run) => Greet(run, pages: 1);
    [Look("Home/Greeting/Brio")] public static void Brio(Run run) => Greet(run, pages: 2);
    /// <summary>
    /// The scene awaited is Home itself, unlike the cut-ins and greetings, which have scenes of
    /// their own.
    /// </summary>
    [Look("Home/Appeal")] public static void Appeal(Run run) => Arrive(run, Welcome.Appeals, SceneType.Home, seconds: 1);

    [Look("Presents")] public static void Presents(Run run) => Tap(run, "プレゼント");
    [Look("Presents/Filter")] public static void PresentFilter(Run run) => Tap(run, "プレゼント", "filterButton", "育成");
    [Look("Presents/Received")] public static void PresentsReceived(Run run) => Tap(run, "プレゼント", "まとめて受け取る");
    /// <summary>
    /// Goes on from where PresentsReceived stops: OK comes before the history is tapped.
    /// </summary>
    [Look("Presents/History")] public static void PresentHistory(Run run) => Tap(run, "プレゼント", "まとめて受け取る", "OK", "受け取り履歴");
    [Look("Presents/Alert")] public static void PresentAlert(Run run) => Arrive(run, Welcome.Presents, SceneType.Home, seconds: 1);

    [Look("Menu")] public static void Menu(Run run) => Tap(run, "メニュー");
    [Look("Menu/Locked")] public static void Locked(Run run)
    {
        // Tap would start SampleAccount.Weeks, so the new account is opened here by hand.
        Open(run, SampleAccount.New);
        Playing.Tap(run, "メニュー");
    }

    [Look("Menu/Recording")] public static void Recording(Run run) => Tap(run, "メニュー", "RecordingMenu");
    [Look("Menu/News")]
    public static void News(Run run)
    {
        // By winter there is something to read.
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).TimeOffset = 260 * 86400;
        // The clock is already 260 days, or 22,464,000 seconds, ahead when the player enters; set
        // later, it would miss whatever is read on entering.
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "お知らせ");
    }

    [Look("Menu/Help")] public static void Help(Run run) => Tap(run, "メニュー", "ヘルプ");
    [Look("Menu/HelpContents")] public static void HelpContents(Run run) => Tap(run, "メニュー", "ヘルプ", "レッスン");
    [Look("Menu/Options")] public static void Options(Run run) => Tap(run, "メニュー", "オプション");
    [Look("Menu/Album")] public static void Album(Run run) => Tap(run, "メニュー", "アルバム");
    [Look("Menu/Support")] public static void Support(Run run) => Tap(run, "メニュー", "サポート");
    [Look("Menu/Other")] public static void Other(Run run) => Tap(run, "メニュー", "その他");
    [Look("Menu/Rights")] public static void Rights(Run run) => Tap(run, "メニュー", "その他", "権利表記");
    [Look("Menu/Soon")] public static void Soon(Run run) => Tap(run, "メニュー", "ショップ");

    [Look("Manual")]
    public static void Manual(Run run)
    {
        Open(run);
        ManualPopup.Show(ManualId.Lesson, forceShow: true, null);
        // Show may return before the popup is up, so the run goes on until the manager reports
        // one.
        run.Until(static () => PopupManager.Instance.IsOpenPopup);
    }

    [Look("Manual/Several")]
    public static void Manuals(Run run)
    {
        Open(run);
        // The list comes from the user's model, so the account has to be entered first.
        MultiManualPopup.Show(UserModelManager.Instance.ManualList, null);
        run.Until(static () => PopupManager.Instance.IsOpenPopup);
    }

    [Look("Menu/Voices", Downloads = true)]
    public static void Voices(Run run)
    {
        Open(run);
        // Both the template and the component on its root must exist, as neither is checked.
        PopupManager.Instance.Open(Run.Assets.Find<Template>("Main/VoiceDownloadPopup")!.Root.Get<BRIO.Menu.VoiceDownloadPopup>()!).Init();
    }

    private static void Open(Run run, SampleAccount account)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
    }

    /// <summary>
    /// The welcome must be set before Enter, because it decides which scene the player lands in. A
    /// scene that does not fit the welcome would leave the run waiting for the wrong one.
    /// </summary>
    private static void Arrive(Run run, Welcome welcome, SceneType scene, float seconds)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks).Welcome = welcome;
        Playing.Enter(run, scene);
        // Thirty frames make a second, so 2 gives 60; the cast drops any part of a frame.
        run.Frames((int)(seconds * 30));
    }

    private static void Greet(Run run, int pages)
    {
        // Each tap on nextButton turns one page from the greeting: one leads to Valentine, two to
        // Brio.
        Greeting(run);
        for (var i = 0; i < pages; i++)
            new Hand(run).Tap("nextButton");
        run.Frames(30);
    }

    /// <summary>
    /// Starts afresh with SampleAccount.Weeks each time, so no look depends on where another ended.
    /// </summary>
    private static void Tap(Run run, params ReadOnlySpan<string> buttons)
    {
        Open(run);
        Playing.Tap(run, buttons);
    }
}
