/*
 * Registers looks, each a method that brings the game to one state of the shop or the exchange and
 * leaves it there to be drawn. They all reach Open, directly or through another look: it starts a
 * sample account, enters the game and follows a link to the scene, and the Hand that it returns
 * taps further. Deeper looks run shallower ones first on the same run, as Got runs Count and Count
 * runs Notes, so a change to one shows in those that build on it.
 */
using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The shops and exchanges.</summary>
public static class Shops
{
    [Look("Shop")] public static void Shop(Run run) => Open(run, LinkType.Shop);
    [Look("Shop/Balance")] public static void Balance(Run run) => Open(run, LinkType.Shop).Tap("ジェムの履歴");
    [Look("Shop/Practice")] public static void Practice(Run run) => Open(run, LinkType.Shop).Tap("練習用ジェム");
    [Look("Shop/CardMax")] public static void CardMax(Run run) => Room(run);

    [Look("Shop/CardMaxResult")]
    public static void CardMaxResult(Run run)
    {
        Room(run);
        Playing.Tap(run, "ふやす");
    }

    /// <summary>Only who has less room than there are cards is offered more.</summary>
    private static void Room(Run run)
    {
        // Stops at the exchange first, so that the shop is entered only after the limit is 20 in
        // both the account and UserModelManager.
        var hand = Open(run, LinkType.Exchange);
        Playing.Change(static account => account.Get<CardBox>().card_limit = 20);
        UserModelManager.Instance.UpdateCardMax(20);
        Go.To(SceneType.Shop);
        Playing.Await(run, SceneType.Shop);
        run.Frames(30);
        // Takes the last row of the list, whatever its caption, so the offer of more room has to
        // stay last there.
        hand.Tap(Look.Root("Shop").GetAllBelow<BRIO.Menu.Shop.ShopOtherListItem>()[^1].Object.GetBelow<Button>()!);
    }

    [Look("Exchange")] public static void Exchange(Run run) => Open(run, LinkType.Exchange, "1");
    [Look("Exchange/New")] public static void New(Run run) => Open(run, LinkType.Exchange, "1", SampleAccount.New);
    [Look("Exchange/Market")] public static void Market(Run run) => Open(run, LinkType.Exchange, "8");
    [Look("Exchange/Notes")] public static void Notes(Run run) => Open(run, LinkType.Exchange, "2");
    [Look("Exchange/Records")] public static void Records(Run run) => Open(run, LinkType.Exchange, "7");

    [Look("Exchange/Count")]
    public static void Count(Run run)
    {
        Notes(run);
        Trade(run, 3);
    }

    [Look("Exchange/Got")]
    public static void Got(Run run)
    {
        Count(run);
        Playing.Tap(run, "交換する");
    }

    [Look("Exchange/Special")] public static void Special(Run run) => Open(run, LinkType.SpecialShop);

    [Look("Exchange/Special/Buy")]
    public static void Buy(Run run) => Open(run, LinkType.SpecialShop).Tap("buyButton");

    [Look("Exchange/Special/Detail")]
    public static void Detail(Run run) => Open(run, LinkType.SpecialShop).Tap("detailButton");

    [Look("Exchange/Special/Bought")]
    public static void Bought(Run run)
    {
        Buy(run);
        Playing.Tap(run, "購入する");
    }

    [Look("Exchange/Costumes")] public static void Costumes(Run run) => Open(run, LinkType.ExchangeCostume);
    [Look("Exchange/Costumes/Group")] public static void Group(Run run) => Open(run, LinkType.ExchangeCostume).Tap("衣装を見る");

    [Look("Exchange/Costumes/TryOn")]
    public static void TryOn(Run run)
    {
        Group(run);
        Playing.Tap(run, "試着");
        run.Frames(60);
    }

    [Look("Exchange/Costumes/Sell")]
    public static void Sell(Run run)
    {
        Open(run, LinkType.ExchangeCostume, "", SampleAccount.Everything).Tap("衣装を見る");
        Playing.Tap(run, "チケットを売る");
    }

    /// <summary>Does what a tap on a row's price does.</summary>
    private static void Trade(Run run, int row)
    {
        // The row counts from 0, so the 3 from Count is the fourth of the goods. Searching below
        // that row's own object keeps the tap on its button and off those of other rows.
        var goods = Look.Root("Exchange").GetAllBelow<BRIO.Menu.Exchange.ExchangeGoods>()[row].Object;
        new Hand(run).Tap(goods.GetAllBelow<Button>().Find(static button => button.Object.Name == "button")!);
        run.Frames(20);
    }

    private static Hand Open(Run run, LinkType link, string place = "", SampleAccount account = SampleAccount.Weeks)
    {
        Playing.Start(run, SceneType.Title, account);
        GameModel.IsTutorialEnd = true;
        Playing.Enter(run);
        LinkModel.DoLink(link, place, null);
        // Only LinkType.Shop is awaited as the shop; the special shop and the costumes are awaited
        // as the exchange. A link that leads to some other scene needs its own case here.
        Playing.Await(run, link == LinkType.Shop ? SceneType.Shop : SceneType.Exchange);
        run.Frames(30);
        return new Hand(run);
    }
}
