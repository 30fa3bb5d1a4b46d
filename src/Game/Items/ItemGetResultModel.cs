namespace BRIO;

/// <summary>The items that a command has granted.</summary>
public sealed class ItemGetResultModel
{
    private ItemGetResultModel(ItemModel[] gifts, ItemType[] added, ItemModel[] updated) =>
        (GiftList, AddedItemTypeList, UpdateItemList, UpdatedItemTypeList) = (gifts, added, updated, [.. updated.Select(static item => item.Type).Distinct()]);

    /// <summary>Gives the player what an answer grants: once for each answer.</summary>
    public static ItemGetResultModel Take(Api.Common.ItemGetResultData data)
    {
        var added = UserModelManager.Instance.CheckNewItemType(data.player);
        return new(ItemModel.Create(data.gift_item_list), added, [.. UserModelManager.Instance.SetItemGetResult(data.player).OfType<ItemModel>()]);
    }

    /// <summary>The same, unless the answer does not say what the player has now: then nothing was granted.</summary>
    public static ItemGetResultModel? Create(Api.Common.ItemGetResultData? data) => data?.player?.stamina_list is { Length: > 0 } ? Take(data) : null;

    /// <summary>The items that wait in the present box instead.</summary>
    public ItemModel[] GiftList { get; }

    /// <summary>The player's own items, with their new numbers.</summary>
    public ItemModel[] UpdateItemList { get; }

    /// <summary>Kinds of which something is new to the player.</summary>
    public ItemType[] AddedItemTypeList { get; private set; }
    public ItemType[] UpdatedItemTypeList { get; }

    /// <summary>Adds the kinds that are kept elsewhere than among the items.</summary>
    public void AddExtraItemType(ItemModel[] list) =>
        AddedItemTypeList = [.. AddedItemTypeList, .. list.Where(static item => item.Kind.IsExtra).Select(static item => item.Type).Distinct()];

    public void AddExtraItemType(ItemType type) => AddedItemTypeList = [.. AddedItemTypeList, type];
}
