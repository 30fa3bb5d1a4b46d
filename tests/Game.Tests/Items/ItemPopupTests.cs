/*
 * Checks the popups that tell of items received, recover stamina and describe what an item
 * contains. The constructor logs in with known items and stamina and opens the "Items" bundle,
 * from which the tests then make their popups directly, without the inventory screen. Taps go
 * through the same hand as in play, and the outcome is read from the labels and from the user
 * model. The expected amounts follow from the purse set up at the start: five sweets of 50 points
 * and 32 of 100 stamina.
 */
using BRIO;
using BRIO.Menu;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Items;

public sealed class ItemPopupTests : ScreenTest
{
    public ItemPopupTests()
    {
        Playing.LogIn(Run, World, account =>
        {
            var purse = account.Get<Purse>();
            purse.items = [new() { type = (int)ItemType.StaminaRecovery, id = 1, quantity = 5 }];
            // Thirty seconds of the current point have already passed, so the next one is due in
            // 150 seconds and not in a full 180.
            purse.staminas[0] = new() { type = 1, current = 32, max = 100, recovery_at = World.Time + 68 * 180 - 30 };
        });
        // The bundle opens over several frames, and no template can be found in it before that, so
        // the constructor waits.
        var isOpen = false;
        Run.Bundles.Open("Items", () => isOpen = true, static error => throw error);
        Run.Until(() => isOpen);
    }

    private static StaminaModel LP => UserModelManager.Instance.GetStamina(StaminaType.Lesson)!;

    private static T Make<T>(string path) where T : Component => Run.Assets.Find<Template>(path)!.Make<T>();

    /// <summary>
    /// Reads the labels of the last popup of that type; one must be open, or the index fails.
    /// </summary>
    private static List<string> Texts<T>() where T : Component =>
        [.. Popups.Object.GetAllBelow<T>()[^1].Object.GetAllBelow<Label>().Select(static label => label.Text)];

    [Fact]
    public void One_thing_is_told_by_itself_more_as_a_list_and_none_not_at_all()
    {
        var (controller, closed) = (Make<ItemGetPopupController>("Items/ItemGetPopupController"), 0);
        // An empty list opens no popup but still calls back at once, so that a caller waiting for
        // the end goes on.
        controller.OpenGift([], () => closed++);
        Assert.Equal((1, false), (closed, Popups.IsOpenPopup));

        var gems = new ItemModel(ItemTypeId.GemFree, 12345);
        controller.Open([gems], "", "warning", () => closed++);
        Assert.Contains("×12,345", Texts<ItemGetPopup>());
        // The warning belongs to the list and is not shown when a single item is told by itself.
        Assert.DoesNotContain("warning", Texts<ItemGetPopup>());
        Tap("OK");
        Assert.Equal(2, closed);

        controller.Open([gems, new ItemModel(ItemType.Card, 103, 1)], "", "warning", () => closed++);
        Run.Frames(5);
        Assert.Contains("warning", Texts<ItemListGetPopup>());
        Assert.Equal(2, Popups.Object.GetAllBelow<ItemListGetListItem>().Count);
        // Closing twice must call back once only: the count goes from 2 to 3.
        controller.ClosePopup();
        controller.ClosePopup();
        Assert.Equal(3, closed);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Stamina_is_recovered_for_items_and_then_for_gems_and_the_gauge_follows()
    {
        var gauge = Make<Stamina>("Items/Stamina");
        gauge.SetData(LP);
        string[] Shown() => [.. gauge.Object.GetAllBelow<Label>().Select(static label => label.Text)];
        // The remainder by 180 turns the time until full into the time until the next point:
        // 12,210 seconds leave 150, shown as 2:30.
        var next = TimeSpan.FromSeconds((LP.RecoveryAt - TimeManager.Instance.GetCurrentTime()) % 180);
        Assert.Equal(["LP", "32", "/100", $"あと {next:m\\:ss}"], Shown());

        Run.Assets.Find<Template>("Items/StaminaRecoveryListPopup")!.Root.Get<StaminaRecoveryListPopup>()!.Request(StaminaType.Lesson);
        Run.Until(() => Popups.IsOpenPopup);
        Tap("使う");
        Assert.Contains("82", Texts<StaminaRecoveryPopup>());
        Tap("plusButton");
        // Two sweets are foretold as 32 + 2 × 50 = 132. Recovery may go beyond the 100 up to which
        // stamina refills by itself, and the gauge then shows no countdown.
        Assert.Contains("132", Texts<StaminaRecoveryPopup>());
        Tap("回復する");
        Run.Until(() => LP.Current == 132);
        gauge.SetData(LP);
        Assert.Equal(["LP", "132", "/100", ""], Shown());
        Assert.Equal(3, UserModelManager.Instance.GetItem(ItemTypeId.StaminaLP50).Quantity);
        Run.Until(() => Popups.Object.GetAllBelow<StaminaRecoveryResultPopup>().Count > 0);
        Assert.Contains("LPを回復しました", Texts<StaminaRecoveryResultPopup>());
        Tap("OK");

        // A hundred more would be too much: the row of the gems can't be used any longer.
        var buttons = Popups.Object.GetAllBelow<Button>().FindAll(static button => button.Object.Name == "useButton");
        // One more sweet would make 132 + 50 = 182, which still fits, so the first row stays
        // usable; 232 would not.
        Assert.Equal([true, false, false], buttons.Select(static button => button.Interactable));

        var (rp, gems) = (UserModelManager.Instance.GetStamina(StaminaType.Recoding)!, UserModelManager.Instance.GetItem(ItemTypeId.GemTotal));
        Assert.Equal((5, 500, 50), (rp.Current, gems.Quantity, rp.GetGemRecoveryCost()));
        Popups.Open(Run.Assets.Find<Template>("Items/StaminaRecoveryGemPopup")!.Root.Get<StaminaRecoveryGemPopup>()!).Init(gems, StaminaType.Recoding);
        Tap("回復する");
        Run.Until(() => rp.Current == 10);
        // The first recovery costs 50 of the 500 gems and brings five points, and the next one
        // costs twice as much.
        Assert.Equal((450, 100), (gems.Quantity, rp.GetGemRecoveryCost()));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(ItemType.RandomItemBox, 1, "ちなみのおまけ袋詳細")]
    [InlineData(ItemType.RandomItemBox, 2, "たまきの宝箱詳細")]
    [InlineData(ItemType.FixedItemBox, 1, "新人応援セットのなかみ")]
    [InlineData(ItemType.ItemChoice, 1, "入手可能アイテム一覧")]
    [InlineData(ItemType.CostumeTicket, 1, "[仕立て券]ラインナップ")]
    [InlineData(ItemType.GachaTicket, 1, "スカウトチケット詳細")]
    [InlineData(ItemType.Currency, 1, null)]
    public void What_is_in_an_item_is_told_where_its_name_does_not(ItemType type, int id, string? title)
    {
        var table = new SceneObject("Table");
        table.Add<Canvas>().Order = 90;
        var button = Run.Assets.Find<Template>("Items/ItemDetailButton")!.Make<BRIO.Menu.Item.ItemDetailButton>(table);
        // The button is set up twice on purpose: only the second item may show, and one tap must
        // open one popup.
        button.Init(new ItemModel(type, 2, 1));
        button.Init(new ItemModel(type, id, 1));
        if (title is null)
        {
            // Without patience the hand gives up at once, so the absence of the button is found
            // without waiting.
            Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("くわしく"));
            return;
        }
        Tap("くわしく");
        Hand.See(title);
        Assert.Single(Popups.Object.GetAllBelow<BasePopup>());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_the_server_refuses_leaves_the_popup_open()
    {
        var popup = Popups.Open(Run.Assets.Find<Template>("Items/StaminaRecoveryGemPopup")!.Root.Get<StaminaRecoveryGemPopup>()!);
        popup.Init(UserModelManager.Instance.GetItem(ItemTypeId.GemTotal), StaminaType.Lesson);
        World.Refusals.Enqueue(new Refusal(300001, "いまは回復できません"));
        Tap("回復する");
        // Thirty frames give the refusal time to arrive; checked earlier, the popup would be open
        // in any case.
        Run.Frames(30);
        Assert.True(popup.Exists());
        Assert.Equal((32, 500), (LP.Current, UserModelManager.Instance.GetItem(ItemTypeId.GemTotal).Quantity));
    }
}
