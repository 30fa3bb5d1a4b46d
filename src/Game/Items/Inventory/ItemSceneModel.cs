namespace BRIO.Menu.Item;

/// <summary>The pages of the inventory, in their order.</summary>
public enum ItemTabType { Consumable, Usable, Material, Other }

/// <summary>The lists of the inventory, and the requests to use what is in them. The items are the player's own, so their numbers are always true.</summary>
public sealed class ItemSceneModel
{
    private readonly Dictionary<ItemTypeId, ItemModel>[] tabs = [.. Enum.GetValues<ItemTabType>().Select(static _ => new Dictionary<ItemTypeId, ItemModel>())];
    private ItemModel[] itemList = [];

    /// <summary>Rises when something may have to be listed that was not.</summary>
    public int ItemListVersion { get; private set; } = 1;

    public ItemModel[] CoinGetItemList => Array.FindAll(itemList, static item => item.Type == ItemType.CoinGet);
    public bool HasCoinGetItem => Array.Exists(CoinGetItemList, static item => !item.IsEmpty);

    public async Task RequestIndex()
    {
        itemList = [.. UserModelManager.Instance.SetItemData((await new Api.Item().Send()).item_list).OfType<ItemModel>()];
        AddItems(itemList);
    }

    private void AddItems(ItemModel[] items)
    {
        ItemListVersion++;
        Array.ForEach(items, AddItem);
    }

    /// <summary>Lists an item, unless it is of a kind that the inventory does not show.</summary>
    public void AddItem(ItemModel model)
    {
        if (model.Kind.InventoryPage is { } tab)
            tabs[(int)tab][model.TypeId] = model;
    }

    public List<ItemModel> GetItemList(ItemTabType type) => [.. tabs[(int)type].Values.OrderBy(static item => item.Master?.DisplayOrder ?? 0)];

    // Using

    /// <summary>Turns all that the player has of each item into coins.</summary>
    public static async Task RequestUse(ItemModel[] modelList)
    {
        var user = UserModelManager.Instance;
        var (types, ids) = (Array.ConvertAll(modelList, static item => (int)item.Type), Array.ConvertAll(modelList, static item => item.Id));
        var data = await new Api.ItemUsing(types, ids).Send(isForceRetry: true);
        user.SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
        user.SetItemData(data.item_list);
        user.SetPresentCount(data.present_count);
        if (Array.TrueForAll(user.GetItemList(ItemType.CoinGet), static item => item.IsEmpty))
            NoticeModel.Instance.Remove(NoticeId.CoinGet);
        AppNotificationModel.Add(data.app_notification);
    }

    // Boxes

    /// <summary>The items out of boxes: each draw, the same as one list, and what of it waits in the present box.</summary>
    public sealed record BoxUse(ItemBoxAnimeModel[] Draws, ItemModel[] Items, ItemModel[] Gifts);

    public async Task<BoxUse> RequestItemBoxUse(ItemModel model, int quantity)
    {
        var data = await new Api.ItemBoxUsing((int)model.Type, model.Id, quantity).Send(isForceRetry: true);
        var draws = Array.ConvertAll(data.get_item_list, static draw => new ItemBoxAnimeModel(draw));
        var items = ItemModel.CreateStackedList(data.get_item_list);
        foreach (var item in items)
            item.SetEffectId(Array.Find(draws, draw => draw.TypeId == item.TypeId)!.AnimeRank);
        AppNotificationModel.AddTemprary(data.app_notification);
        return new(draws, items, Take(data.result, data.present_count));
    }

    /// <summary>Exchanges so many choice boxes for as many times the item.</summary>
    public async Task<(ItemModel Item, ItemModel[] Gifts)> RequestChoiceBoxSelect(int boxItemId, ItemModel getItem, int quantity)
    {
        var data = await new Api.ItemChoiceBoxSelect(boxItemId, (int)getItem.Type, getItem.Id, quantity).Send(isForceRetry: true);
        AppNotificationModel.Add(data.app_notification);
        return (new(data.get_item), Take(data.result, data.present_count));
    }

    private ItemModel[] Take(Api.Common.ItemGetResultData data, int presentCount)
    {
        var result = ItemGetResultModel.Take(data);
        AddItems(result.UpdateItemList);
        UserModelManager.Instance.SetPresentCount(presentCount);
        return result.GiftList;
    }

    /// <summary>The items that are always in a box.</summary>
    public static async Task<ItemModel[]> RequestBoxList(ItemModel box) =>
        ItemModel.Create((await new Api.ItemBoxList((int)box.Type, box.Id).Send()).item_list);

    /// <summary>The items for which a choice box can be exchanged.</summary>
    public static async Task<ItemModel[]> RequestChoiceBoxList(int boxItemId) =>
        ItemModel.Create((await new Api.ItemChoiceBoxList(boxItemId).Send()).item_list);
}
