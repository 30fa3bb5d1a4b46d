/*
 * Shows how much the player holds of the items that the current gacha takes. ChangeGacha turns on
 * the groups made for the gacha's kind, fills the first match place by place, and watches the
 * quantities until the next change. The watches live in compositeDisposable.
 */
namespace BRIO.Menu.Gacha;

/// <summary>The player's means to pay in a gacha, and in the exchange that belongs to it.</summary>
public sealed class GachaPlayerItem : Component
{
    [Authored] private PlayerItemGroup[] groupList = [];
    [Authored] private Item exchange = new();

    private readonly CompositeDisposable compositeDisposable = [];

    /// <summary>The places for what some kinds of gachas take.</summary>
    public sealed class PlayerItemGroup
    {
        public GachaType[] Types = [];
        public SceneObject Root = null!;
        public Item[] ItemList = [];
    }

    public sealed class Item
    {
        public Image Icon = null!;
        public Label Quantity = null!;
    }

    public void ChangeGacha(GachaDataModel gacha)
    {
        // Clear ends the former gacha's watches and leaves the container usable; after Dispose,
        // new ones would end at once, so that waits for Destroyed.
        compositeDisposable.Clear();
        if (gacha.ExchangeItem is { } forExchange)
            SetItem(exchange, forExchange);
        // A stamp gacha paid in gems has no third item to show, so it uses the default group.
        var kind = gacha is { Type: GachaType.Stamp, StampPackage.IsCostGem: true } ? GachaType.Default : gacha.Type;
        foreach (var group in groupList)
            group.Root.Active = group.Types.Contains(kind);
        if (Array.Find(groupList, group => group.Types.Contains(kind)) is not { } shown)
            return;
        ItemTypeId[] items = kind switch
        {
            GachaType.Default or GachaType.Stepup or GachaType.Tutorial or GachaType.Panel => [ItemTypeId.GemCharge, ItemTypeId.GemFree],
            GachaType.Normal => [ItemTypeId.CurrencyFriend],
            GachaType.Ticket when gacha.PackageList is [var package, ..] => [package.CostItem.TypeId],
            GachaType.Stamp when gacha.StampPackage is { } package => [ItemTypeId.GemCharge, ItemTypeId.GemFree, package.CostItem.TypeId],
            _ => [],
        };
        // Matched by order, and the shorter side decides: 2 items in a group of 3 places fill the
        // first two.
        foreach (var (place, item) in shown.ItemList.Zip(items))
            SetItem(place, UserModelManager.Instance.GetItem(item));
    }

    private void SetItem(Item place, ItemModel item)
    {
        place.Icon.Show(item.IconResourceCmd);
        Watches.Watch(() => item.Quantity).Subscribe(quantity => place.Quantity.Text = quantity.ToString("#,0")).AddTo(compositeDisposable);
    }

    protected override void Destroyed() => compositeDisposable.Dispose();
}
