/*
 * Opens the exchange and the shop through links and taps through them as a player would, with a
 * server behind the screens. The constructor brings the game in first, so each test can begin with
 * Open, which follows a link and waits for its scene. Results are read from the labels on the
 * screen and from the client's own models; the server's account serves as the starting point where
 * a test needs one.
 */
using BRIO;
using BRIO.Menu.Exchange;
using BRIO.Menu.Shop;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Shop;

/// <summary>The exchange and the shop, played by hand against the server.</summary>
public sealed class ShopScreenTests : ScreenTest
{
    public ShopScreenTests() : base(SampleAccount.Weeks, downloads: false) => Playing.Enter(Run);

    /// <summary>
    /// This is what the client believes it owns, not what the server has stored.
    /// </summary>
    private static int Owned(ItemType type, int id = 1) => UserModelManager.Instance.GetItem(type, id).Quantity;

    /// <summary>
    /// Only the plain shop has a scene to itself; the other links used here are pages of the
    /// exchange scene. The extra frames run after the scene has come and before the test touches
    /// anything.
    /// </summary>
    private void Open(LinkType link, string place = "")
    {
        LinkModel.DoLink(link, place, null);
        Playing.Await(Run, link == LinkType.Shop ? SceneType.Shop : SceneType.Exchange);
        Run.Frames(20);
    }

    /// <summary>
    /// Rows count from 0 in the order in which the goods hang in the scene.
    /// </summary>
    private static Button Price(int row) => Part<Button>(Run.Scenes.Find("Exchange")!.Roots[0].GetAllBelow<ExchangeGoods>()[row], "button");

    [Fact]
    public void A_trade_whose_answer_gets_lost_counts_once()
    {
        Open(LinkType.Exchange, "1");
        Hand.See("フレンド交換所");
        // Taken from the server's purse before the trade, to compare with the client's count after
        // it.
        var candies = Account.Get<Purse>().Find(ItemType.StaminaRecovery, 1).quantity;
        Tap(Price(0));
        Tap("plusButton");
        var isLost = false;
        // The assignment inside the condition makes this strike once: the first address with
        // exchange/get sets isLost and is cut, and later requests get null and pass, so the
        // repeated request comes through.
        Engine.Run.Web.Trouble = address => isLost || !address.Contains("exchange/get") || !(isLost = true) ? null : new WebTrouble { Cut = true };
        Tap("交換する");
        Run.Until(static () => Popups.Object.GetAllBelow<ItemGetPopup>().Count > 0, seconds: 30);
        Assert.True(isLost);
        Tap("OK");
        Run.Until(static () => !Popups.IsOpenPopup);
        // The plus button made it two trades at 100 each, so 1,340 points become 1,140 and one of
        // three trades is left. A repeat that counted again would show in these numbers.
        Assert.Equal((candies + 2, 1140), (Owned(ItemType.StaminaRecovery), Owned(ItemType.Currency, 2)));
        Hand.See("あと1回");
        Hand.See("1,140");
    }

    [Fact]
    public void The_badge_on_the_menu_leads_on_to_the_new_products()
    {
        // Without this notice at the start, the dark badge further down would prove nothing.
        Assert.True(NoticeModel.Instance.HasNotice(NoticeId.NewShopItem));
        Assert.True(IsLit());
        Open(LinkType.SpecialShop);
        Assert.False(IsLit());

        // Asking moves the player: each call opens the shop anew and so reads a badge that was
        // built after the last visit.
        bool IsLit()
        {
            Open(LinkType.Shop);
            var shop = Run.Scenes.Find("Shop")!.Roots[0].GetBelow<ShopPresenter>()!;
            return Part<BadgeIcon>(shop, "specialShopBadge").Object.Children[0].Active;
        }
    }

    /// <summary>
    /// Exchange 99 falls back to the friend exchange, the page that place 1 opens.
    /// </summary>
    [Theory]
    [InlineData(LinkType.Exchange, "4", "演技祭メダル交換所")]
    [InlineData(LinkType.Exchange, "99", "フレンド交換所")]
    [InlineData(LinkType.SpecialShop, "", "スペシャルショップ")]
    [InlineData(LinkType.ExchangeCostume, "", "衣装ショップ")]
    public void A_link_opens_its_page_and_so_does_the_way_back(LinkType link, string place, string title)
    {
        Open(link, place);
        Hand.See(title);
        // The detour leaves the exchange scene, so the way back has to restore the page as well as
        // the scene. The second step back must then lead home.
        Go.To(SceneType.CardAlbum);
        Playing.Await(Run, SceneType.CardAlbum);
        Tap("backButton");
        Playing.Await(Run, SceneType.Exchange);
        Hand.See(title);
        Tap("backButton");
        Playing.Await(Run, SceneType.Home);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Too_few_gems_lead_to_the_shop()
    {
        Open(LinkType.SpecialShop);
        // Set on the client alone and after the page is open, so the buy button meets a purse with
        // too little in it.
        UserModelManager.Instance.SetTotalGem(0, 20);
        Tap("buyButton");
        Tap("ショップへ");
        Playing.Await(Run, SceneType.Shop);
        Tap("backButton");
        Playing.Await(Run, SceneType.Exchange);
        Assert.Empty(Complaints);
    }

    /// <summary>The old exchange goes only when the new one is there, and both have one clerk's voice.</summary>
    [Fact]
    public void The_clerk_speaks_also_to_players_who_come_from_another_exchange()
    {
        Open(LinkType.Exchange, "4");
        Tap("メニュー", "交換所");
        Hand.See("スペシャルショップ");
        Hand.Tap("talkButton");
        // The voice has to play after the change of exchange, which needs the sound manager to
        // have outlived the first one. Once the last exchange is left, the manager must be gone
        // too.
        Run.Until(static () => ExchangeSceneSoundManager.Instance!.IsVoicePlaying);
        Go.To(SceneType.CardAlbum);
        Playing.Await(Run, SceneType.CardAlbum);
        Assert.Null(ExchangeSceneSoundManager.Instance);
    }

    [Fact]
    public void A_costume_that_was_bought_is_marked_and_costs_one_ticket()
    {
        Open(LinkType.ExchangeCostume);
        Tap("衣装を見る");
        Tap("buyButton");
        Tap("交換");
        Run.Until(static () => Popups.Object.GetAllBelow<ItemGetPopup>().Count > 0);
        Tap("OK");
        Hand.See("持っています");
        // One of eight tickets was spent.
        Assert.Equal(7, Owned(ItemType.CostumeTicket));
        Tap("試着");
        Run.Frames(60);
        Tap("ボイス");
        Tap("うごき");
        Tap("とじる");
        Tap("とじる");
        Hand.See("交換済み　5/8");
        // The other shelf that takes the tickets knows it, too.
        Assert.Equal(2, Run.Scenes.Find("Exchange")!.Roots[0].GetAllBelow<Label>().Count(static label => label.Text == "所持チケット： 7枚"));
        Assert.Empty(Complaints);
    }
}
