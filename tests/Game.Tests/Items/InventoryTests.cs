/*
 * Plays the inventory screen by hand: its pages, the use of each kind of item, and what happens
 * when the server refuses or falls silent. The constructor fills the purse with known amounts
 * before the game is entered, and the expected numbers in the tests derive from these. Open
 * reaches a page by a link and answers the question about coins, and Use then taps the button in
 * an item's row. Amounts are compared both on the screen and in the user model.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Menu.Item;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Items;

/// <summary>The inventory, played by hand against the server.</summary>
public sealed class InventoryTests : ScreenTest
{
    public InventoryTests()
    {
        Playing.LogIn(Run, World, account =>
        {
            var purse = account.Get<Purse>();
            purse.currency = 1200;
            purse.items =
            [
                Some(ItemType.CoinGet, 1, 2), Some(ItemType.StaminaRecovery, 1, 2), Some(ItemType.RandomItemBox, 1, 3), Some(ItemType.FixedItemBox, 1, 1),
                Some(ItemType.ItemChoice, 1, 5), Some(ItemType.CardExp, 1, 25), Some(ItemType.GachaTicket, 1, 1), Some(ItemType.Costume, 101, 1),
            ];
            // The stamina lacks 100 - 32 = 68 points at 180 seconds each, so it is full 12,240
            // seconds from now.
            purse.staminas[0] = new() { type = 1, current = 32, max = 100, recovery_at = World.Time + 68 * 180 };
        });
        Playing.Enter(Run);
    }

    private static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };

    private static UserModelManager User => UserModelManager.Instance;
    private static SceneObject Scene => Run.Scenes.Find("Item")!.Roots[0];
    private static int Owned(ItemType type, int id = 1) => User.GetItem(type, id).Quantity;
    private static string[] Rows => [.. Scene.GetAllBelow<ItemUsableItem>().Select(static row => Part<Label>(row, "itemName").Text)];

    /// <summary>
    /// The purse holds coin envelopes, so the screen first asks whether to use them all. That
    /// question must be answered before anything else can be tapped: by default they are kept for
    /// later, otherwise they are used at once.
    /// </summary>
    private void Open(string tab, bool keepsCoins = true)
    {
        LinkModel.DoLink(LinkType.Item, tab, null);
        Playing.Await(Run, SceneType.Item);
        Tap(keepsCoins ? "あとで" : "まとめて使用");
    }

    /// <summary>
    /// Finds the row by the item's displayed name, for which a model is built just to read it. The
    /// row is scrolled into view before its last button is tapped, and a few frames let the
    /// scrolling take effect.
    /// </summary>
    private void Use(ItemType type)
    {
        var name = new ItemModel(type, 1, 1).Name;
        var row = Scene.GetAllBelow<ItemUsableItem>(true).Find(row => row.Object.GetAllBelow<Label>(true).Exists(label => label.Text == name))!;
        Hand.ScrollTo(row.Object.Parent!);
        Run.Frames(5);
        Tap(row.Object.GetAllBelow<Button>()[^1]);
    }

    [Theory]
    [InlineData("2", "強化アイテム")]
    [InlineData("3", "その他")]
    [InlineData("4", "消費パラメータ")]
    [InlineData("-1", "消費パラメータ")]
    [InlineData("banana", "消費パラメータ")]
    public void A_link_opens_the_page_that_it_names_if_there_is_one(string location, string title)
    {
        // A location that names no page, be it -1 or a word, ends on the same page as 4 and raises
        // no complaint.
        Open(location);
        Hand.See(title);
        Tap("つかう");
        Hand.See("消費アイテム");
        Assert.Equal(["のどあめ", "小銭の入った封筒", "新人応援セット", "ちなみのおまけ袋"], Rows[..4]);

        // All pages are one step on the way.
        Tap("backButton");
        Playing.Await(Run, SceneType.Home);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Envelopes_become_coins_and_leave_the_list()
    {
        // The notice is set by hand so that the test can see it go once the envelopes are used up.
        NoticeModel.Instance.Add(NoticeId.CoinGet);
        Open("1", keepsCoins: false);
        Hand.See("1,200");
        Hand.See("3,200");
        Tap("OK");
        // Two envelopes at 1,000 coins each turn 1,200 into 3,200.
        Assert.Equal((3200, 0), (Owned(ItemType.Currency), Owned(ItemType.CoinGet)));
        Assert.False(NoticeModel.Instance.HasNotice(NoticeId.CoinGet));
        Assert.DoesNotContain("小銭の入った封筒", Rows);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Sweets_can_be_used_as_long_as_they_fit()
    {
        Open("1");
        var stamina = User.GetStamina(StaminaType.Lesson)!;
        Use(ItemType.StaminaRecovery);
        Tap("回復する");
        Tap("OK");
        // One sweet gives 50 points: 32 + 50 = 82.
        Assert.Equal((82, 1), (stamina.Current, Owned(ItemType.StaminaRecovery)));

        var button = Scene.GetAllBelow<ItemUsableItem>()[0].Object.GetAllBelow<Button>()[^1];
        Assert.True(button.Interactable);
        // With only 49 points of room a sweet of 50 no longer fits, so the button must switch off
        // by itself within two frames, without the page being opened again.
        stamina.UpdateStamina(new() { type = 1, current = stamina.RecoveryMax - 49, max = 100 });
        Run.Frames(2);
        Assert.False(button.Interactable);
    }

    [Fact]
    public void Boxes_open_until_there_are_none()
    {
        Open("1");
        Use(ItemType.RandomItemBox);
        // Raises the number from one to two, which leaves one of the three boxes for the second
        // opening.
        Tap("plusButton");
        Tap("あける");
        Assert.Equal(1, Owned(ItemType.RandomItemBox));
        Hand.Press(Key.Back); // as good as a tap: the show is over, the popup is not
        Run.Frames(20);
        Hand.See("以下のアイテムを獲得しました");
        Tap("OK");
        Tap("あける");
        // The show is not skipped this time, so the test waits until the list of winnings opens
        // after it.
        Run.Until(static () => Popups.Object.GetAllBelow<ItemListGetPopup>().Count > 0);
        Tap("OK");
        Assert.Equal((0, false), (Owned(ItemType.RandomItemBox), Popups.IsOpenPopup));
        Assert.DoesNotContain("ちなみのおまけ袋", Rows);
        Assert.Equal(4, User.PresentCount);

        // Counted again here, because the random boxes may have brought sweets of their own.
        var sweets = Owned(ItemType.StaminaRecovery);
        Use(ItemType.FixedItemBox);
        Tap("くわしく");
        Hand.See("新人応援セットのなかみ");
        Hand.Press(Key.Back);
        Tap("あける");
        Tap("OK");
        Assert.Equal((0, sweets + 5), (Owned(ItemType.FixedItemBox), Owned(ItemType.StaminaRecovery)));
        // Every block on the input that was set during the shows must have been lifted again, or
        // the screen would stay dead.
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(1, 99)]
    [InlineData(99, 1)]
    [InlineData(0, 0)]
    public void What_was_in_a_box_comes_even_if_its_show_does_not(int animeId, int rank)
    {
        Open("1");
        var (resource, isLoaded) = (new ItemBoxUseAnimeResource(), false);
        // A rank of 0 stands for no draws at all; in the other cases either the animation or the
        // rank is one that does not exist.
        ItemBoxAnimeModel[] draws = rank == 0 ? [] : [new(new() { type = 1, id = 1, quantity = 1, anime_id = animeId, anime_rank = rank })];
        resource.Load(UI, new ItemModel(ItemType.RandomItemBox, 1, 1), draws, () => isLoaded = true);
        Run.Until(() => isLoaded);
        // Loading must report its end even though there is no animation, since whoever waits for
        // the callback would otherwise never go on to the winnings.
        Assert.False(resource.Anime.Exists());
        resource.Release();
    }

    [Fact]
    public void What_the_bag_has_no_room_for_waits_in_the_present_box_and_the_player_is_told()
    {
        // 2 + 9,995 = 9,997 sweets leave too little room for the five in the set. They are not
        // split: the count stays and a single present is added.
        Playing.Change(static account => account.Get<Purse>().Change((int)ItemType.StaminaRecovery, 1, 9995));
        Open("1");
        var presents = User.PresentCount;
        Use(ItemType.FixedItemBox);
        Tap("あける");
        Tap("OK");
        Hand.See("差し入れアイテムがプレゼントに送られました");
        Assert.Equal((9997, presents + 1), (Owned(ItemType.StaminaRecovery), User.PresentCount));
    }

    [Fact]
    public void A_choice_box_gives_what_the_player_chooses()
    {
        Open("1");
        Use(ItemType.ItemChoice);
        var choice = Popups.Object.GetAllBelow<ItemChoiceSelectItemPopup>()[0].Object.GetAllBelow<ItemIcon>()[4];
        Tap(choice);
        Hand.See("発声メモ×10");
        // One choice gives ten memos, so the popup foretells 25 + 10 = 35; two more taps on plus
        // make it 25 + 30 = 55.
        Hand.See("35");
        Tap("plusButton");
        Tap("plusButton");
        Hand.See("55");
        // The refusal meets the first attempt only. The popup must survive it with the chosen
        // number, so that the second attempt succeeds and uses three of the five boxes.
        World.Refusals.Enqueue(new Refusal(300001, "いまは交換できません"));
        Tap("受け取る");
        Tap("okButton");
        Hand.See("55");
        Tap("受け取る");
        Tap("OK");
        Run.Until(static () => !Popups.IsOpenPopup);
        Assert.Equal((2, 55), (Owned(ItemType.ItemChoice), Owned(ItemType.CardExp)));
        Tap("そだてる");
        Hand.See("55");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_the_player_gets_elsewhere_appears()
    {
        Open("2");
        // The present reaches the server without the inventory's doing, and the update event is
        // raised by hand to make the open page redraw.
        new DebugPresent((int)ItemType.Overlimit, 1, 7).Play(static () => User.OnItemUpdated!([ItemType.Overlimit], []), static error => throw error);
        Hand.See("7");
        Assert.Equal(2, Scene.GetAllBelow<ItemIcon>().Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_stops_leaves_the_player_where_they_were(bool standsStill)
    {
        Run.Web.Trouble = _ => standsStill ? new WebTrouble { StallsAt = 0 } : new WebTrouble { Status = 0 };
        LinkModel.DoLink(LinkType.Item, "1", null);
        // A server that stands still is only given up after a time limit, hence the long patience.
        Run.Until(static () => Popups.IsOpenPopup, seconds: 60);
        // The connection is mended before the popup is answered, but the next request is then
        // refused, so the player goes through both kinds of failure before landing at home.
        Run.Web.Trouble = static _ => null;
        World.Refusals.Enqueue(new Refusal(300001, "いまは見られません"));
        while (Popups.IsOpenPopup)
            Tap("okButton");
        Playing.Await(Run, SceneType.Home);
        Open("1");
        Assert.NotEmpty(Rows);
    }
}
