namespace BRIO;

// Items and stamina. Those that the player owns are changed in place, so that all who hold one see it.
partial class UserModelManager
{
    private readonly Dictionary<ItemTypeId, ItemModel> itemDictionary = [];

    /// <summary>The player's item; there is one with quantity 0 of what they do not have.</summary>
    public ItemModel GetItem(ItemTypeId typeId)
    {
        if (!itemDictionary.TryGetValue(typeId, out var item))
            itemDictionary.Add(typeId, item = new ItemModel(typeId, 0));
        return item;
    }

    public ItemModel GetItem(ItemType type, int id) => GetItem(ItemModel.CreateTypeId(type, id));
    public ItemModel[] GetItemList(ItemType type) => [.. itemDictionary.Values.Where(item => item.Type == type)];

    public ItemModel SetItemQuantity(ItemTypeId typeId, int quantity)
    {
        var item = GetItem(typeId);
        item.SetQuantity(quantity);
        return item;
    }

    public ItemModel AddItemQuantity(ItemTypeId typeId, int quantity)
    {
        var item = GetItem(typeId);
        item.AddQuantity(quantity);
        return item;
    }

    public ItemModel AddItemQuantity(ItemModel item) => AddItemQuantity(item.TypeId, item.Quantity);

    public ItemModel SetTotalGem(int chargeGem, int freeGem)
    {
        SetItemQuantity(ItemTypeId.GemCharge, chargeGem);
        SetItemQuantity(ItemTypeId.GemFree, freeGem);
        return SetItemQuantity(ItemTypeId.GemTotal, chargeGem + freeGem);
    }

    /// <summary>Takes what the player now has of an item. Nothing for an empty record.</summary>
    public ItemModel? SetItemData(Api.Common.ItemData? data)
    {
        if (data is null or { type: 0 })
            return null;
        var typeId = ItemModel.CreateTypeId(data);
        if (itemDictionary.TryGetValue(typeId, out var item))
            item.SetData(data);
        else if ((item = new ItemModel(data)).IsPossessionItem())
            itemDictionary.Add(typeId, item);
        if (item.Type == ItemType.Gem)
            SetItemQuantity(ItemTypeId.GemTotal, GetItem(ItemTypeId.GemFree).Quantity + GetItem(ItemTypeId.GemCharge).Quantity);
        return item;
    }

    public ItemModel?[] SetItemData(Api.Common.ItemData[]? list) => Array.ConvertAll(list ?? [], SetItemData);

    /// <summary>The kinds of which something in a grant is new to the player. To be asked before the grant is taken.</summary>
    public ItemType[] CheckNewItemType(Api.Common.ItemGetResultData.PlayerData data) =>
    [
        .. (data.add_card_list.Length > 0 ? [ItemType.Card] : Array.Empty<ItemType>())
            .Concat(data.item_list.Where(item => item.type != 0 && GetItem(ItemModel.CreateTypeId(item)).IsEmpty).Select(static item => (ItemType)item.type))
            .Distinct(),
    ];

    /// <summary>Takes what the player has after a grant, and returns the items of its list.</summary>
    public ItemModel?[] SetItemGetResult(Api.Common.ItemGetResultData.PlayerData data)
    {
        SetTotalGem(data.charge_gem, data.free_gem);
        UpdateStamina(data.stamina_list);
        SetItemQuantity(ItemTypeId.CurrencyFriend, data.friend_point);
        SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
        AddCard(data.add_card_list);
        return SetItemData(data.item_list);
    }

    public StaminaModel? GetStamina(StaminaType type) => staminaList.Find(stamina => stamina.Type == type);

    /// <summary>An empty record changes nothing.</summary>
    public void UpdateStamina(Api.Common.StaminaData data)
    {
        if (data.type == 0)
            return;
        if (GetStamina((StaminaType)data.type) is { } stamina)
            stamina.UpdateStamina(data);
        else
            staminaList.Add(new StaminaModel(data));
    }

    public void UpdateStamina(Api.Common.StaminaData[]? list) => Array.ForEach(list ?? [], UpdateStamina);
}
