namespace BRIO;

/// <summary>
/// Some of an item: what the player owns, or what a reward brings. The player's own ones are shared, so that whoever holds
/// one sees it change.
/// </summary>
public class ItemModel
{
    public const int IdBitSize = 32;

    public ItemModel() { }

    public ItemModel(Api.Common.ItemData data) => SetData(data);

    public ItemModel(ItemTypeId typeId, int quantity) : this((ItemType)((long)typeId >> IdBitSize), (int)typeId, quantity) { }

    public ItemModel(ItemType type, int id, int quantity)
    {
        (Type, Id, Quantity) = (type, id, quantity);
        RefreshMaster();
    }

    /// <summary>Each item once, with all that there is of it.</summary>
    public static ItemModel[] Total(IEnumerable<ItemModel> items) =>
        [.. items.GroupBy(static item => item.TypeId, static (id, same) => new ItemModel(id, same.Sum(static item => item.Quantity)))];

    public ItemType Type { get; private set; }
    public ItemKind Kind => ItemKind.Of(Type);
    public int Id { get; private set; }
    public int Quantity { get; private set; }
    public ItemTypeId TypeId => CreateTypeId(Type, Id);

    /// <summary>None for cards, and for what the tables do not know.</summary>
    public ItemMasterModel? Master { get; private set; }

    /// <summary>The card that the item is, as a preview.</summary>
    public CardModel? Card { get; private set; }

    public ResourceCommand<Sprite> IconResourceCmd => new(ResourceType.ItemIcon, (int)Type, Id);

    /// <summary>The effect around the item in lists of rewards.</summary>
    public int EffectId { get; private set; }

    public string Name => Card is { } card ? card.HeroineMaster.FullName : Master?.Name ?? "";

    public bool IsEmpty => Quantity < 1;
    public bool IsValid => Type != ItemType.Invalid;

    /// <summary>In Unix seconds; 0 for never.</summary>
    public long ExpireAt => Master?.ExpireAt ?? 0;
    public bool IsExpiredDateValid => ExpireAt > 0;
    public bool IsExpired => IsExpiredDateValid && ExpireAt < TimeManager.Instance.GetCurrentTime();

    /// <summary>The page about what a box can hold; empty if there is none.</summary>
    public string ItemBoxDetailURL => Type == ItemType.RandomItemBox && EffectValue != 0 ? $"{GameModel.WebviewServerAddress}lootbox?id={Id}" : "";

    /// <summary>The page about the gacha that a ticket is for; empty if there is none.</summary>
    public string GachaDetailURL => Type == ItemType.GachaTicket && EffectValue != 0 ? $"{GameModel.WebviewServerAddress}gacha?id={EffectValue}" : "";

    public bool IsGachaDetailURLValid => GachaDetailURL != "";
    public bool IsItemDetailURLValid => IsGachaDetailURLValid || ItemBoxDetailURL != "";

    /// <summary>Whether the game itself shows what is in it.</summary>
    public bool IsSpecialDetailValid => Kind.ShowContents is not null;

    private int EffectValue => Master?.EffectValue ?? 0;

    public static ItemTypeId CreateTypeId(ItemType type, int id) => (ItemTypeId)((long)type << IdBitSize | (long)id);
    public static ItemTypeId CreateTypeId(Api.Common.ItemData data) => CreateTypeId((ItemType)data.type, data.id);

    /// <summary>An item; nothing for a record without an id.</summary>
    public static ItemModel? Create(Api.Common.ItemData? data) => data is null or { id: 0 } ? null : new ItemModel(data);

    public static ItemModel[] Create(Api.Common.ItemData[]? list) => Array.ConvertAll(list ?? [], static data => new ItemModel(data));

    /// <summary>A sum for each kind of item, in the order in which they first appear.</summary>
    public static ItemModel[] CreateStackedList(Api.Common.ItemData[]? list) =>
        [.. (list ?? []).GroupBy(CreateTypeId).Select(static same => new ItemModel(same.Key, same.Sum(static data => data.quantity)))];

    public void SetData(Api.Common.ItemData data)
    {
        (Type, Id, Quantity) = ((ItemType)data.type, data.id, data.quantity);
        RefreshMaster();
    }

    public void RefreshMaster()
    {
        Card = Type == ItemType.Card ? new CardModel(Id, 0, isMax: false, isReserve: false) : null;
        Master = Card is null ? MasterModelManager.Instance.GetItem(TypeId == ItemTypeId.GemTotal ? ItemTypeId.GemFree : TypeId) : null;
    }

    public void SetQuantity(int quantity) => Quantity = quantity;
    public void AddQuantity(int quantity) => Quantity = Math.Max(0, Quantity + quantity);
    public void SetEffectId(int id) => EffectId = id;

    public int GetCardExp() => Type == ItemType.CardExp ? EffectValue : 0;
    public StaminaType GetRecoveryStaminaType() => Master?.EffectType == (int)StaminaType.Recoding ? StaminaType.Recoding : StaminaType.Lesson;

    /// <summary>The way in which it pays for stamina.</summary>
    public StaminaRecoveryCostType StaminaCostType => Type == ItemType.Gem ? StaminaRecoveryCostType.Gem : StaminaRecoveryCostType.Item;

    /// <summary>The coins that it takes to train a skill with it.</summary>
    public int GetCost() => MasterModelManager.Instance.GetItemCost(TypeId)?.Cost ?? 0;

    /// <summary>Whether it is kept among the items. The others are kept where they belong: cards among the cards, titles among the titles.</summary>
    public bool IsPossessionItem() => Kind.IsPossession;
}
