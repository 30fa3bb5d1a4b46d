/*
 * Shows the title screen and what can be reached from it: its menu, the terms, the transfer of an
 * account, maintenance and the debug tools. The private helpers start the game at the title and
 * then differ: Tap presses buttons, At changes the background, and Close brings up the maintenance
 * scene. Some looks skip the buttons and open a popup directly, with the model it needs. Others
 * run a simpler look first and go on from there, as Registered does with Register.
 */
using BRIO;
using BRIO.Menu;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The road from the start to the main scene, and what lies beside it.</summary>
public static class Title
{
    [Look("Title")] public static void Screen(Run run) => Playing.Start(run, SceneType.Title);
    [Look("Title/Evening")] public static void Evening(Run run) => At(run, 2);
    [Look("Title/Night")] public static void Night(Run run) => At(run, 3);
    [Look("Title/Menu")] public static void Menu(Run run) => Tap(run, "メニュー");
    [Look("Title/CacheClear")] public static void CacheClear(Run run) => Tap(run, "メニュー", "キャッシュクリア");
    [Look("Title/Reset")] public static void Reset(Run run) => Tap(run, "メニュー", "アカウントの初期化");
    [Look("Title/ResetAgain")] public static void ResetAgain(Run run) => Tap(run, "メニュー", "アカウントの初期化", "はい");
    [Look("Title/LessonDelete")] public static void LessonDelete(Run run) => Tap(run, "メニュー", "レッスンの中断を削除");
    [Look("Title/Terms")] public static void Terms(Run run) => Tap(run, "はじめる");
    [Look("Title/Download", Downloads = true)] public static void Download(Run run) => Tap(run, "はじめる", "同意する");

    [Look("Title/NoPage")]
    public static void NoPage(Run run)
    {
        // Set before the game starts, so that the request for the terms already meets it. Only
        // addresses with policy/user in them get status 500; null leaves the rest alone.
        Run.Web.Trouble = static address => address.Contains("policy/user") ? new WebTrouble { Status = 500 } : null;
        Terms(run);
    }

    [Look("Title/Refresh")]
    public static void Refresh(Run run)
    {
        Playing.Start(run, SceneType.Title);
        // Saved when the title is up but before the taps, which are the same as in Download; what
        // differs here comes from this value.
        new AssetCacheSaveData().Save(0);
        var hand = new Hand(run);
        hand.Tap("はじめる");
        hand.Tap("同意する");
    }

    [Look("Title/Support")]
    public static void Support(Run run)
    {
        Playing.Start(run, SceneType.Title);
        SupportMailPopup.Show();
    }

    [Look("Transfer")] public static void Transfer(Run run) => Tap(run, "データ引き継ぎ");

    [Look("Transfer/Confirm")]
    public static void Confirm(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Tap(run, "データ引き継ぎ");
        var model = new UserTransferModel();
        // Registering comes first, because the confirmation needs the model's Code as well as the
        // same password.
        Playing.Await(run, model.RequestUserTransferRegister("hiyori"));
        Playing.Await(run, model.RequestUserTransferConfirm(model.Code, "hiyori"));
        // The callback finishes at once without doing anything, as the look ends with the popup
        // open.
        Open<TransferConfirmPopup>().Init(model, static () => Task.CompletedTask);
    }

    [Look("Transfer/Register")]
    public static void Register(Run run)
    {
        Playing.Start(run, SceneType.Title);
        Playing.Enter(run);
        Open<TransferRegistPopup>().Init();
    }

    /// <summary>
    /// The path comes from the name of the type: TransferConfirmPopup is loaded from
    /// Title/Transfer/TransferConfirmPopup. Renaming a class therefore needs its resource renamed
    /// too.
    /// </summary>
    private static T Open<T>() where T : BasePopup => PopupManager.Instance.OpenPopupFromResources<T>($"Title/Transfer/{typeof(T).Name}");

    [Look("Transfer/Registered")]
    public static void Registered(Run run)
    {
        Register(run);
        var hand = new Hand(run);
        // The spelling has to match the name of the object in the popup.
        hand.Type("passwordIntpuField", "hiyori");
        hand.Tap("登録する");
    }

    [Look("Maintenance")]
    public static void Maintenance(Run run) => Close(run, isRelease: false, "ただいまメンテナンスをおこなっています。\n終了予定：本日 17:00\n\nご不便をおかけしますが、しばらくお待ちください。");

    [Look("Maintenance/Winter")] public static void Winter(Run run) => Decorate(run, 12);
    [Look("Maintenance/Summer")] public static void Summer(Run run) => Decorate(run, 7);
    [Look("Maintenance/Autumn")] public static void Autumn(Run run) => Decorate(run, 10);

    [Look("Maintenance/Release")]
    public static void Release(Run run) => Close(run, isRelease: true, "まもなく、あたらしい季節がはじまります。\n開場まで、もうすこしだけお待ちください！");

    [Look("Maintenance/Update")]
    public static void Update(Run run)
    {
        Playing.Start(run, SceneType.Title);
        AppUpdatePopup.Show();
    }

    /// <summary>The developers' tools that a debug game lays over the title.</summary>
    [Look("Title/Debug")] public static void Debug(Run run) => OpenDebug(run);
    [Look("Title/DebugCopy")] public static void DebugCopy(Run run) => OpenDebug(run).Tap("アカウント複製");

    [Look("Title/DebugBroadcast")] public static void DebugBroadcast(Run run) => OpenDebug(run).Tap("放送");
    [Look("Title/DebugShowing")] public static void DebugShowing(Run run) => OpenDebug(run).Tap("上映");

    [Look("Title/DebugVoice")]
    public static void DebugVoice(Run run)
    {
        var hand = OpenDebug(run);
        hand.Tap("ボイス");
        hand.Tap("system");
        // Brings the entry into reach before it is tapped.
        hand.ScrollTo("home");
        hand.Tap("home");
        run.Frames(10);
    }

    internal static Hand OpenDebug(Run run)
    {
        // Comes before the start, so that debug is already on when the title is built.
        Quill.BasicConfig.Instance.ForceDebugOn();
        Playing.Start(run, SceneType.Title);
        run.Frames(20);
        return new Hand(run);
    }

    /// <summary>
    /// The hour is not one of the clock: Evening passes 2 and Night 3. The title has to be up
    /// first, since the change is made to its background.
    /// </summary>
    private static void At(Run run, int hour)
    {
        Screen(run);
        BackgroundManager.Instance.Change(9, hour, false, true, 0, null, null);
        run.Frames(30);
    }

    private static void Decorate(Run run, int month)
    {
        Maintenance(run);
        // The view is there only because Maintenance waits for its scene; before that, nothing
        // would be found to decorate.
        Run.Scenes.Active.Roots[0].GetBelow<BRIO.Maintenance.MaintenanceView>()!.SetDeco(month);
        // Six seconds of game time give the decoration time to appear.
        run.Frames(Clock.Frames(6));
    }

    private static void Tap(Run run, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title);
        Playing.Tap(run, buttons);
    }

    /// <summary>
    /// Both kinds of closing, release or not, end in the same scene, so one wait serves them.
    /// </summary>
    private static void Close(Run run, bool isRelease, string message)
    {
        Playing.Start(run, SceneType.Title);
        Quill.Network.ErrorScreens.Instance.Maintenance(isRelease, message);
        Playing.Await(run, SceneType.Maintenance);
    }
}
