/*
 * Shows the popups for items received, item details and stamina, mostly straight from their
 * templates and without the screens that would lead to them. Each look enters the game first,
 * because popups and gauges draw on the user's data, and loads a template's group before finding
 * the template in it. Announce does this for the popups of received items and OpenRecovery for the
 * list of ways to recover; the looks then add what they show or tap.
 */
using BRIO;
using BRIO.Menu;
using Engine;

namespace Looks;

/// <summary>Items that the player gets and uses, and how stamina comes back.</summary>
public static class Items
{
    /// <summary>
    /// Made anew at each read. With an ItemTypeId the number after it is the amount, as in 12345
    /// coins; with an ItemType the id comes first, so 4, 3 is three of item 4.
    /// </summary>
    private static ItemModel[] Drops =>
    [
        new(ItemTypeId.CurrencyCoin, 12345), new(ItemType.Card, 1203, 1), new(ItemType.StaminaRecovery, 4, 3), new(ItemType.FixedItemBox, 1, 1),
        new(ItemType.Overlimit, 1, 2), new(ItemTypeId.GemFree, 300),
    ];

    /// <summary>
    /// Announce hands over Drops as well, but only GetList uses them.
    /// </summary>
    [Look("Items/Get")]
    public static void Get(Run run) => Announce(run, static (controller, _) => controller.Open([new ItemModel(ItemTypeId.GemFree, 12345)], null));

    [Look("Items/GetCard")]
    public static void GetCard(Run run) => Announce(run, static (controller, _) => controller.OpenGift([new ItemModel(ItemType.Card, 1403, 1)], null));

    [Look("Items/GetList")]
    public static void GetList(Run run) => Announce(run, static (controller, list) =>
        controller.OpenPresent(list, "※持ちきれない分は、プレゼントに残っています。", null));

    [Look("Items/Detail")]
    public static void Detail(Run run)
    {
        Cards.Enter(run);
        Cards.Open<ItemDetailPopup>("Items/ItemDetailPopup").Init(new ItemModel(ItemType.StaminaRecovery, 4, 3), false);
    }

    /// <summary>The popup behind the button beside an item in a list.</summary>
    [Look("Items/Chances")]
    public static void Chances(Run run)
    {
        Cards.Enter(run);
        Cards.Load("Items");
        // The button is made outside its usual list, so it needs a canvas of its own to be drawn
        // and tapped.
        var table = new SceneObject("Table");
        table.Add<Canvas>().Order = 90;
        Run.Assets.Find<Template>("Items/ItemDetailButton")!.Make<BRIO.Menu.Item.ItemDetailButton>(table).Init(new ItemModel(ItemType.RandomItemBox, 2, 1));
        new Hand(run).Tap("くわしく");
        run.Until(static () => PopupManager.Instance.IsOpenPopup);
    }

    [Look("Items/Gauges")]
    public static void Gauges(Run run)
    {
        Cards.Enter(run);
        Cards.Load("Gallery/Gauges");
        var gauges = Run.Assets.Find<Template>("Gallery/Gauges")!.Make().GetAllBelow<Stamina>();
        // Gauges and types are paired in order, the first with Lesson and the second with
        // Recoding. Zip ends with the shorter side, so a third gauge would stay unset.
        foreach (var (gauge, type) in gauges.Zip([StaminaType.Lesson, StaminaType.Recoding]))
            gauge.SetData(UserModelManager.Instance.GetStamina(type)!);
    }

    [Look("Items/Recovery")] public static void Recovery(Run run) => OpenRecovery(run, StaminaType.Lesson);

    [Look("Items/RecoveryByItem")]
    public static void RecoveryByItem(Run run)
    {
        // The list is already open and settled when 使う is tapped, as OpenRecovery waits for both.
        OpenRecovery(run, StaminaType.Lesson);
        new Hand(run).Tap("使う");
    }

    [Look("Items/RecoveryByGems")]
    public static void RecoveryByGems(Run run)
    {
        Cards.Enter(run);
        Cards.Open<StaminaRecoveryGemPopup>("Items/StaminaRecoveryGemPopup").Init(UserModelManager.Instance.GetItem(ItemTypeId.GemTotal), StaminaType.Recoding);
    }

    [Look("Items/Recovered")]
    public static void Recovered(Run run)
    {
        // Needs the gem popup that RecoveryByGems leaves open.
        RecoveryByGems(run);
        new Hand(run).Tap("回復する");
        run.Frames(30);
    }

    /// <summary>
    /// The look's own action chooses which of the controller's ways to open is used, and gets a new
    /// controller each time.
    /// </summary>
    private static void Announce(Run run, Action<ItemGetPopupController, ItemModel[]> open)
    {
        Cards.Enter(run);
        Cards.Load("Items");
        open(Run.Assets.Find<Template>("Items/ItemGetPopupController")!.Make<ItemGetPopupController>(), Drops);
    }

    private static void OpenRecovery(Run run, StaminaType type)
    {
        Cards.Enter(run);
        Cards.Load("Items");
        Run.Assets.Find<Template>("Items/StaminaRecoveryListPopup")!.Root.Get<StaminaRecoveryListPopup>()!.Request(type);
        // Request does not have to open the popup at once, so the run waits for it and then lets
        // it settle for 30 frames.
        run.Until(static () => PopupManager.Instance.IsOpenPopup);
        run.Frames(30);
    }
}
