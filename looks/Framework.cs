/*
 * Shows the boot screen and the things that can lie over a screen: popups, errors, the posting
 * window and a notification. Most looks go through Show, which opens the home screen first and
 * then hands the popup manager to a callback. Boot does without the home screen, and News opens it
 * itself.
 */
using BRIO;
using Engine;

namespace Looks;

/// <summary>The start of the game, and what stands over all its screens.</summary>
public static class Framework
{
    [Look("Boot")]
    public static void Boot(Run run)
    {
        Playing.Start(run);
        // The logo comes after two seconds.
        run.Frames(Engine.Clock.Frames(2.5f));
    }

    [Look("Framework/OK")]
    public static void OK(Run run) =>
        Show(run, static popups => popups.OpenOK("お知らせ", "レッスンの予約を受けつけました。\n明日の 10:00 に、第 2 スタジオでお待ちしています。", null));

    [Look("Framework/YesNo")] public static void YesNo(Run run) => Show(run, static popups => popups.OpenYesNo("", "タイトル画面に戻りますか？", null, null, false));
    [Look("Framework/Download", Downloads = true)] public static void Download(Run run) =>
        Show(run, static popups => popups.OpenDownloadConfirm(new DownloadModel(["Card/0000101/Card_0000101_1_b", "Backgrounds/Background008_1"]), null, null));
    [Look("Framework/Error")] public static void Error(Run run) => Show(run, static popups => popups.Error("[200001]\n通信エラーが発生しました\nタイトルに戻ります"));

    [Look("Framework/LongError")]
    public static void LongError(Run run)
    {
        // The lines are numbered, so one that is cut off can be told by its number.
        var lines = Enumerable.Range(1, 20).Select(static line => $"{line} 行目：サーバーからの長いおしらせも、ぜんぶ読めて、とじられます。");
        Show(run, popups => popups.Error(string.Join('\n', lines)));
    }

    [Look("Framework/ErrorYesNo")]
    public static void ErrorYesNo(Run run) =>
        Show(run, static popups => popups.ErrorYesNo("保存できませんでした。\nもう一度ためしますか？", null, null));

    /// <summary>
    /// Opened in this order, the second popup lies over the first, which lies over the home screen.
    /// </summary>
    [Look("Framework/Stacked")]
    public static void Stacked(Run run) => Show(run, static popups =>
    {
        popups.OpenOK("一枚目", "うしろの画面も、この一枚も、\nあとからひらいた一枚のうしろではぼんやり見えます。", null);
        popups.OpenYesNo("二枚目", "いちばん上だけが、はっきり見えます。", null, null, true);
    });

    /// <summary>
    /// Unlike Post, this look generates no access token before it asks for the posting window.
    /// </summary>
    [Look("Framework/SignIn")] public static void SignIn(Run run) => Show(run, static _ => TwitterManager.Instance.TweetWithPostPopup("", Texture, null, null));

    [Look("Framework/Post")]
    public static void Post(Run run) => Show(run, static _ =>
    {
        TwitterManager.Instance.GenerateAccessToken("1234");
        TwitterManager.Instance.TweetWithPostPopup("新しい名刺ができました！ #BRIO", Texture, null, null);
    });

    /// <summary>
    /// Looked up anew at each use, and only once the home screen has been opened, as just the
    /// callbacks given to Show read it.
    /// </summary>
    private static Texture Texture => Run.Assets.BuiltIn<Sprite>("Loading/Loading_000")!.Texture;

    [Look("Framework/News")]
    public static void News(Run run)
    {
        HomeScreens.Open(run);
        AppNotificationModel.CreateDebugNotification();
    }

    /// <summary>
    /// The manager is read only after HomeScreens.Open has returned.
    /// </summary>
    private static void Show(Run run, Action<PopupManager> open)
    {
        HomeScreens.Open(run);
        open(PopupManager.Instance);
    }
}
