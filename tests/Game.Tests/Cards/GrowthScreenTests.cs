/*
 * Walks through the card growth screen by taps and checks the card that CardEnhanceModel holds as
 * its target. Each test calls Open, which enters the game, makes one of the player's cards the
 * target and waits for the scene. The taps then train, step up, break limits or strengthen skills.
 */
using BRIO;
using BRIO.Menu.Card;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Cards;

/// <summary>A player who has been here for some weeks goes where cards grow.</summary>
public sealed class GrowthScreenTests() : ScreenTest(SampleAccount.Weeks, downloads: false)
{
    /// <summary>
    /// Read anew each time; there is no target once the scene has been left, and using it then
    /// throws.
    /// </summary>
    private static CardModel Card => CardEnhanceModel.Instance.Target!;

    private void Open(int master)
    {
        Playing.Enter(Run);
        Tap("声優");
        // The card is looked up only after the game was entered, and the callback lets the change
        // of scene go ahead at once.
        CardEnhanceModel.Instance.Open(User(master), static go => go());
        Playing.Await(Run, SceneType.CardEnhance);
    }

    [Fact]
    public void What_the_server_does_not_name_the_player_has_no_more()
    {
        var notes = ItemModel.CreateTypeId(ItemType.CardExp, 2);
        // The five exist only on the player's side. Opening the screen brings the server's list,
        // which lacks them, so the count falls to 0 while the item stays listed.
        UserModelManager.Instance.SetItemQuantity(notes, 5);
        Open(101);
        Assert.Equal(0, UserModelManager.Instance.GetItem(notes).Quantity);
        Assert.Equal([1, 2, 3, 4], CardEnhanceModel.Instance.Training!.MaterialList.Select(static item => item.Id));
    }

    private static CardModel User(int master) => UserModelManager.Instance.GetCardFromMasterId(master)!;

    [Fact]
    public void A_card_grows_in_all_four_ways()
    {
        Open(101);
        // The order matters: training first takes the card to its limit of 30, which the limit
        // break then raises to 35.
        Tap("おまかせ", "自主練スタート", "OK");
        Assert.Equal((30, true), (Card.Level, Card.IsLevelLimit));
        Hand.See("levelMaxObject");

        Tap("ステップアップ", "panelList", "習得する");
        Assert.Single(CardEnhanceModel.Instance.Stepup!.CurrentStep.PanelList, static panel => panel.IsUnlock);
        Tap("ブローチで全部", "習得する", "はい");
        Assert.Equal(1, Card.Step);

        Tap("限界突破", "emptyButton", "ScrollItem0", "決定", "playButton");
        Assert.Equal((1, 35), (Card.Overlimit, Card.LimitLevel));

        Tap("スキル強化", "heroineSkillContent/object/button", "おまかせ", "強化する");
        Assert.Equal(2, Card.MainSkill.Level);
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_copy_chosen_for_a_limit_break_can_be_put_back_also_after_presents_came()
    {
        Open(202);
        Tap("限界突破", "emptyButton", "ScrollItem0", "決定");
        var broken = Card.Overlimit;
        Assert.NotEmpty(Card.CreateReserveCardList());
        // Asks for the materials again while a copy is chosen but not yet used; the choice must
        // survive that.
        Await(CardEnhanceModel.Instance.RequestMaterialInfo());
        Settle();
        Tap("materialList");
        Hand.See("選択中");
        // The first tap puts the chosen copy back and the second takes another, so the limit rises
        // by one only.
        Tap("ScrollItem0", "ScrollItem1", "決定", "playButton");
        Assert.Equal(broken + 1, Card.Overlimit);
    }

    [Fact]
    public void Who_comes_back_finds_the_card_and_the_page_again()
    {
        Open(202);
        Tap("限界突破", "メニュー", "アイテム");
        Playing.Await(Run, SceneType.Item);
        Assert.Null(CardEnhanceModel.Instance.Target);
        Tap("あとで", "backButton");
        Playing.Await(Run, SceneType.CardEnhance);
        Assert.Equal((202, 2), (Card.CardMasterId, CardEnhanceModel.Instance.SelectedTabIndex));
    }

    [Fact]
    public void A_training_that_fails_leaves_the_choice_as_it_was()
    {
        Open(101);
        Tap("おまかせ");
        // Refuses the next request. The second start works without choosing again, which shows
        // that the materials stayed selected.
        World.Refusals.Enqueue(new Refusal(Refusal.BadInput, "いまは自主練ができません"));
        Tap("自主練スタート");
        Hand.See("いまは自主練ができません");
        Tap("OK", "自主練スタート");
        Assert.Equal(30, Card.Level);
    }
}
