namespace BRIO;

/// <summary>What a command has granted. Making one gives it to the player, so each answer makes exactly one.</summary>
public sealed class ItemGetResultModel
{
    private static readonly ItemType[] ExtraTypes = [ItemType.Card, ItemType.Costume, ItemType.Degree, ItemType.Voice];

    public ItemGetResultModel(Api.Common.ItemGetResultData data)
    {
        GiftList = ItemModel.Create(data.gift_item_list);
        AddedItemTypeList = UserModelManager.Instance.CheckNewItemType(data.player);
        UpdateItemList = [.. UserModelManager.Instance.SetItemGetResult(data.player).OfType<ItemModel>()];
        UpdatedItemTypeList = [.. UpdateItemList.Select(static item => item.Type).Distinct()];
    }

    /// <summary>What waits in the present box instead.</summary>
    public ItemModel[] GiftList { get; }

    /// <summary>The player's own items, with their new numbers.</summary>
    public ItemModel[] UpdateItemList { get; }

    /// <summary>Kinds of which something is new to the player.</summary>
    public ItemType[] AddedItemTypeList { get; private set; }
    public ItemType[] UpdatedItemTypeList { get; }

    /// <summary>Nothing, and nothing is given, unless the answer says what the player has now.</summary>
    public static ItemGetResultModel? Create(Api.Common.ItemGetResultData? data) =>
        data?.player?.stamina_list is { Length: > 0 } ? new ItemGetResultModel(data) : null;

    /// <summary>Adds the kinds that are kept elsewhere than among the items.</summary>
    public void AddExtraItemType(ItemModel[] list) =>
        AddedItemTypeList = [.. AddedItemTypeList, .. list.Select(static item => item.Type).Where(ExtraTypes.Contains).Distinct()];

    public void AddExtraItemType(ItemType type) => AddedItemTypeList = [.. AddedItemTypeList, type];
}
