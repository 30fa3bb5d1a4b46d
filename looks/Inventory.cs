/*
 * Takes the game to the item page and on to what using an item opens. Go follows a link to a tab
 * and waits for the scene; Enter does this with an entered account, and Open also puts off the
 * question that comes first. Use builds on Open to find an item's row and tap its button. Enter,
 * Open and Use return a Hand, so that a look can add its own last tap.
 */
using BRIO;
using BRIO.Menu.Item;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The inventory and what its items do.</summary>
public static class Inventory
{
    [Look("Inventory/Coins")] public static void Coins(Run run) => Open(run, ItemTabType.Consumable);
    [Look("Inventory/Usable")] public static void Usable(Run run) => Open(run, ItemTabType.Usable);
    [Look("Inventory/Material")] public static void Material(Run run) => Open(run, ItemTabType.Material);
    [Look("Inventory/Other")] public static void Other(Run run) => Open(run, ItemTabType.Other);
    /// <summary>
    /// The item is chosen by its place in the list, so it changes with what the tab holds.
    /// </summary>
    [Look("Inventory/Item")] public static void Item(Run run) => Open(run, ItemTabType.Other).Tap("ScrollItem7");

    [Look("Inventory/Empty")]
    public static void Empty(Run run)
    {
        // No account is named, and Open is passed by because its tap on あとで needs the question to
        // be there.
        Playing.Start(run, SceneType.Title);
        Playing.Enter(run);
        Go(run, ItemTabType.Usable);
    }

    /// <summary>
    /// Enter, not Open, leaves the question on screen.
    /// </summary>
    [Look("Inventory/Envelopes")] public static void Envelopes(Run run) => Enter(run, ItemTabType.Usable);
    [Look("Inventory/MoreCoins")] public static void MoreCoins(Run run) => Enter(run, ItemTabType.Usable).Tap("まとめて使用");

    [Look("Inventory/Box")] public static void Box(Run run) => Use(run, ItemType.RandomItemBox, 2);
    [Look("Inventory/BoxOpens")] public static void BoxOpens(Run run) => Use(run, ItemType.RandomItemBox, 2).Tap("あける");

    [Look("Inventory/BoxOpened")]
    public static void BoxOpened(Run run)
    {
        // BestBox stops 40 frames after あける, while animeSkipButton can still be tapped.
        BestBox(run);
        new Hand(run).Tap("animeSkipButton");
    }

    /// <summary>So many boxes that the best is among them.</summary>
    [Look("Inventory/BestBox")]
    public static void BestBox(Run run)
    {
        var hand = Use(run, ItemType.RandomItemBox, 2);
        // The handle is dragged 300 to the right before あける, so that the larger number is what
        // gets opened.
        hand.Drag("handle", new(300, 0));
        hand.Tap("あける");
        run.Frames(40);
    }

    [Look("Inventory/FixedBox")] public static void FixedBox(Run run) => Use(run, ItemType.FixedItemBox, 1).Tap("くわしく");
    [Look("Inventory/Choice")] public static void Choice(Run run) => Use(run, ItemType.ItemChoice, 1);

    [Look("Inventory/ChoiceCount")]
    public static void ChoiceCount(Run run)
    {
        var hand = Use(run, ItemType.ItemChoice, 1);
        run.Frames(20);
        // Takes the fifth icon in the popup, and throws if there are fewer.
        hand.Tap(PopupManager.Instance.Object.GetAllBelow<ItemIcon>()[4]);
    }

    /// <summary>Does what the button beside an item does.</summary>
    private static Hand Use(Run run, ItemType type, int id)
    {
        var hand = Open(run, ItemTabType.Usable);
        // The model is built only for its name, by which the row is found; the label must match it
        // exactly.
        var name = new ItemModel(type, id, 1).Name;
        // The true takes in rows that are switched off, which a plain search would miss.
        var rows = Look.Root("Item").GetAllBelow<ItemUsableItem>(true);
        var row = rows.Find(row => row.Object.GetAllBelow<Label>(true).Exists(label => label.Text == name))!;
        // Out of sight the row itself is switched off.
        hand.ScrollTo(row.Object.Parent!);
        // Gives the scrolled list time to switch the row on, since the next search leaves out
        // buttons that are off.
        run.Frames(5);
        hand.Tap(row.Object.GetAllBelow<Button>()[^1]);
        run.Until(static () => PopupManager.Instance.IsOpenPopup);
        run.Frames(20);
        return hand;
    }

    /// <summary>A page without the question that comes first.</summary>
    private static Hand Open(Run run, ItemTabType tab)
    {
        var hand = Enter(run, tab);
        hand.Tap("あとで");
        run.Frames(30);
        return hand;
    }

    private static Hand Enter(Run run, ItemTabType tab)
    {
        Cards.Enter(run);
        Go(run, tab);
        return new Hand(run);
    }

    private static void Go(Run run, ItemTabType tab)
    {
        // The link carries the tab as the digits of its enum value.
        LinkModel.DoLink(LinkType.Item, $"{(int)tab}", null);
        Playing.Await(run, SceneType.Item);
        run.Frames(40);
    }
}
