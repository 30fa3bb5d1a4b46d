using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Title;

public sealed class TitleTests : ScreenTest
{
    private readonly List<string> requests = [];

    public TitleTests() => Run.Web.Trouble = address =>
    {
        requests.Add(address);
        return null;
    };

    private static string Password => NetworkManager.SaveData.Password;

    private int Count(string command) => requests.Count(address => address.Contains(command));

    private void AwaitTitleAgain()
    {
        Run.Until(static () => !SequenceManager.Instance.IsScene(SceneType.Title) || !UIManager.Instance.IsTouchEnabled);
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
    }

    [Fact]
    public void Who_does_not_agree_to_the_terms_is_asked_again_and_logged_in_once()
    {
        Hand.Tap("はじめる");
        Hand.Tap("同意しない");
        Hand.Tap("はじめる");
        Hand.Tap("同意する");
        Hand.Tap("OK");
        Playing.Await(Run, SceneType.Home);
        Assert.Equal((1, 2), (Count("user/login"), Count("policy/user")));
        Assert.False(GameManager.Instance.IsNeedPolicy);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(500)]
    [InlineData(404)]
    [InlineData(0)]
    public void Nobody_agrees_to_terms_that_did_not_come(int status)
    {
        Run.Web.Trouble = address => address.Contains("policy/user") ? new WebTrouble { Status = status } : null;
        Hand.Tap("はじめる");
        Hand.Tap("はい");
        Hand.See("ページをひらけませんでした。\nもう一度ためしますか？");
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.5f }.See("同意する"));
        Hand.Tap("いいえ");
        Hand.Tap("はじめる");
        Run.Web.Trouble = static _ => null;
        Hand.Tap("はい");
        Hand.Tap("同意する");
        Hand.See("ダウンロード");
    }

    [Fact]
    public void Only_the_games_own_pages_learn_who_reads_them_and_the_log_never_does()
    {
        var log = new List<string>();
        Run.Log.Printer = line => log.Add(line.Text);
        Hand.Tap("はじめる");
        Hand.See("同意する");
        var hash = Password[..10];
        Assert.Contains(requests, address => address.Contains($"policy/user?user_code={UserModelManager.Instance.UserCode}&hash={Uri.EscapeDataString(hash)}"));

        Run.Errands.Frames = static name => name.Contains("privacy") ? Errands.Silent : 1;
        Run.Web.Trouble = static address => address.Contains("specified") ? new WebTrouble { Status = 0 } : null;
        var template = Run.Assets.BuiltIn<Template>("Title/Web/WebViewPopup")!.Root.Get<WebViewPopup>()!;
        WebViewPopup.Show(template, WebViewType.PolicyPrivacy, null);
        WebViewPopup.Show(template, WebViewType.PaymentSpecified, null);
        Run.Frames(30 * 25);
        Assert.NotEmpty(log);
        Assert.DoesNotContain(log, line => line.Contains(hash) || line.Contains(Uri.EscapeDataString(hash)));

        var server = GameModel.WebviewServerAddress!;
        var player = $"user_code={UserModelManager.Instance.UserCode}&hash={Uri.EscapeDataString(hash)}";
        Assert.Equal($"{server}news?id=1&{player}", WebReader.Introduce(server + "news?id=1"));
        string[] others =
        [
            "https://example.com/web/", "file:///etc/passwd", "",
            server.Replace("127.0.0.1", "127.0.0.1.example.com"), server.Replace("http", "https"),
        ];
        Assert.All(others, static address => Assert.Equal(address, WebReader.Introduce(address)));

        NetworkManager.SaveData.Password = "短い";
        Assert.EndsWith("&hash=%E7%9F%AD%E3%81%84", WebReader.Introduce(server));
    }

    [Fact]
    public void A_link_on_a_page_leads_on_and_there_is_a_way_back()
    {
        var template = Run.Assets.BuiltIn<Template>("Title/Web/WebViewPopup")!.Root.Get<WebViewPopup>()!;
        var popup = WebViewPopup.Show(template, WebViewType.SupportMenu, null);
        Hand.See("お問い合わせの前に");
        var page = popup.Object.GetBelow<WebPage>()!;
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.5f }.See("もどる"));
        page.Load(GameModel.WebviewServerAddress + "support/none");
        Hand.See("ページをひらけませんでした。");
        Hand.Tap("OK");
        Hand.Tap("もどる");
        Run.Frames(20);
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("もどる"));
    }

    [Fact]
    public void Links_that_lead_out_of_the_game_open_nothing_but_pages()
    {
        var opened = new List<string>();
        Run.Platform.Opener = opened.Add;
        UserModelManager.Instance.SetUserData("12&x=1", "", "");
        foreach (var link in new[] { "https://example.com/?code=##user_code##", "file:///bin/sh", "mailto:a@example.com", "/bin/sh", "##user_code##" })
            WebReader.Follow(link);
        Assert.Equal(["https://example.com/?code=12%26x%3D1"], opened);
    }

    [Fact]
    public void The_support_mail_says_what_it_is_about_and_who_writes()
    {
        var opened = "";
        Run.Platform.Opener = address => opened = address;
        SupportMailPopup.Show();
        Hand.Tap("お支払い・ジェム");
        Hand.Tap("メールを書く");
        Assert.StartsWith($"mailto:{ServiceConfig.Instance.SupportMail}?subject={Uri.EscapeDataString("お支払い・ジェム")}&body=", opened);
        Assert.DoesNotContain("[ユーザーコード]", Uri.UnescapeDataString(opened));
        UserModelManager.Instance.SetUserData("123", "ひより", "");
        Run.Frames(20);
        Hand.Tap("メールを書く");
        Assert.Contains("[登録ユーザー名]ひより\n[ユーザーコード]123\n[型番]", Uri.UnescapeDataString(opened));
    }

    [Fact]
    public void A_build_that_packs_differently_clears_the_downloads_first()
    {
        Playing.Enter(Run);
        GameManager.Instance.AssetCacheSaveData.AssetBundleCacheVersion = 0;
        GameManager.Instance.Restart();
        AwaitTitleAgain();
        var known = Count("scenes/home");
        Hand.Tap("はじめる");
        Hand.See("データ更新");
        Hand.Tap("OK");
        AwaitTitleAgain();
        Hand.Tap("はじめる");
        Hand.See("ダウンロード");
        Hand.Tap("OK");
        Playing.Await(Run, SceneType.Home);
        Assert.Equal((1, known + 1), (GameManager.Instance.AssetCacheSaveData.AssetBundleCacheVersion, Count("scenes/home")));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Who_resets_the_account_is_a_new_player_on_a_new_device()
    {
        var (device, user) = (NetworkManager.SaveData.UUID, NetworkManager.SaveData.UserId);
        Hand.Tap("メニュー");
        Hand.Tap("アカウントの初期化");
        Hand.Tap("はい");
        Assert.Equal(user, NetworkManager.SaveData.UserId);
        Hand.Tap("初期化する");
        AwaitTitleAgain();
        Assert.NotEqual((device, user), (NetworkManager.SaveData.UUID, NetworkManager.SaveData.UserId));
        Assert.NotEqual(user, NetworkManager.SaveData.UserId);
        Playing.Enter(Run);
    }

    [Fact]
    public void A_device_that_is_refused_takes_a_new_name_and_starts_again()
    {
        var device = "";
        Run.Web.Trouble = address =>
        {
            if (address.Contains("user/entry") && device.Length == 0)
            {
                device = NetworkManager.SaveData.UUID;
                World.Refusals.Enqueue(new Refusal(301308, "この端末は登録できません"));
            }
            return null;
        };
        NetworkManager.Instance.Reset();
        GameManager.Instance.Restart();
        Hand.See("この端末は登録できません");
        Hand.Tap("OK");
        AwaitTitleAgain();
        Assert.NotEqual(device, NetworkManager.SaveData.UUID);
        Assert.True(NetworkManager.IsEntry);
    }

    [Fact]
    public void The_tutorial_can_be_ended_at_once_under_a_first_name()
    {
        World.Accounts.Find(long.Parse(NetworkManager.SaveData.UserId))!.Get<Standing>().is_tutorial_end = false;
        Await(LoginManager.Instance.Login());
        Await(LoginManager.Instance.TutorialEnd());
        Await(LoginManager.Instance.TutorialEnd());
        GameManager.Instance.Restart();
        AwaitTitleAgain();
        Playing.Enter(Run);
        Assert.Equal((2, 1, "新任マネージャー"), (Count("user/login"), Count("tutorial/end"), UserModelManager.Instance.UserName));
    }

    [Fact]
    public void A_closed_server_and_a_game_that_is_too_old_leave_a_way_on()
    {
        var opened = new List<string>();
        Run.Platform.Opener = opened.Add;
        World.Refusals.Enqueue(new Refusal(500009, "もうすこしお待ちください"));
        Hand.Tap("はじめる");
        Hand.See("もうすこしお待ちください");
        Hand.See("アップデートの準備をしています");
        Hand.Tap("公式サイト");
        Hand.Tap("タイトルへ");
        AwaitTitleAgain();

        World.Refusals.Enqueue(new Refusal(400001, "古いバージョンです"));
        Hand.Tap("はじめる");
        Hand.Tap("更新する");
        Hand.Tap("お問い合わせ");
        Hand.Tap("メールを書く");
        Hand.Tap("とじる");
        Hand.See("更新する");
        Assert.Equal(["https", "https", "mailto"], opened.Select(static address => address.Split(':')[0]));
    }

    [Fact]
    public void The_opening_leads_back_to_the_title()
    {
        Hand.Tap("メニュー");
        Hand.Tap("オープニング");
        Hand.Tap("とめる");
        Hand.Tap("はい");
        AwaitTitleAgain();
        Playing.Enter(Run);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_slow_server_only_takes_longer()
    {
        Run.Web.Trouble = static _ => new WebTrouble { Frames = 20 };
        Playing.Enter(Run);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Escape_opens_nothing_that_could_not_be_answered_while_a_page_is_on_its_way()
    {
        Run.Web.Trouble = static address => address.Contains("policy/user") ? new WebTrouble { StallsAt = 0 } : null;
        Hand.Tap("はじめる");
        Run.Frames(30);
        Hand.Press(Key.Back);
        Run.Frames(15);
        Assert.False(Popups.IsOpenPopup);
        Run.Until(static () => Popups.IsOpenPopup, seconds: 30);
        Hand.Tap("いいえ");
    }

    [Fact]
    public void What_Escape_asks_on_the_way_in_is_not_asked_inside()
    {
        Playing.Enter(Run);
        GameManager.Instance.Restart();
        AwaitTitleAgain();
        Hand.Tap("はじめる");
        SequenceManager.Instance.Back();
        Assert.True(PopupManager.Instance.IsOpenPopup);
        Playing.Await(Run, SceneType.Home);
        Assert.False(PopupManager.Instance.IsOpenPopup);
    }

    /// <param name="isLoggedIn">As a newcomer is who has looked at the transfer of accounts.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_asks_before_it_leaves_the_game(bool isLoggedIn)
    {
        (GameModel.IsTutorialEnd, LoginManager.Instance.IsLogin) = (false, isLoggedIn);
        Hand.Tap("メニュー");
        Run.Frames(15);
        Hand.Press(Key.Back);
        Run.Frames(15);
        Assert.False(Popups.IsOpenPopup);
        Hand.Press(Key.Back);
        Hand.See("アプリケーションを終了して\nよろしいですか？");
    }
}
