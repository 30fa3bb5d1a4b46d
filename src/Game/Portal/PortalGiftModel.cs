namespace BRIO.Menu.Portal;

/// <summary>The gifts that the player can bring a heroine, and how much she likes them.</summary>
public sealed class PortalGiftModel(int heroineId)
{
    private PortalFavoriteGiftMasterModel[] favoriteGiftMasterList = [];

    public int HeroineId => heroineId;

    /// <summary>The player's own items, what she likes most first.</summary>
    public ItemModel[] GiftList { get; private set; } = [];

    /// <summary>The factor of the gift that she likes most.</summary>
    public float FavoritePointRate { get; private set; }

    public void SetFavorites(PortalFavoriteGiftMasterModel[] rows) => favoriteGiftMasterList = rows;

    public void SetGift(ItemModel[] totalGiftList) => GiftList = Sort(totalGiftList.Where(gift => !gift.IsEmpty && IsGiftable(gift.Id)));

    /// <summary>Whether she may have it. Gifts that no row names are for everybody.</summary>
    private bool IsGiftable(int itemId) =>
        Array.TrueForAll(favoriteGiftMasterList, row => row.ItemId != itemId) || Array.Exists(favoriteGiftMasterList, row => row.IsGiftable(HeroineId, itemId));

    public void SetData(Api.PortalHeroineInfo.Answer.GiftData data)
    {
        FavoritePointRate = data.favorite_point_rate / 1000f;
        GiftList = Sort(GiftList);
    }

    private ItemModel[] Sort(IEnumerable<ItemModel> gifts) => [.. gifts.OrderByDescending(IsFavorite)];

    public bool IsFavorite(ItemModel gift) => IsFavorite(gift.Id);
    public bool IsFavorite(int itemId) => IsFavorite(HeroineId, itemId);
    public bool IsFavorite(int heroineId, int itemId) => Array.Exists(favoriteGiftMasterList, row => row.HeroineId == heroineId && row.ItemId == itemId);

    /// <summary>Whether the gift is for her alone, liked by somebody, or neither.</summary>
    public PortalGiftFavoriteType GetFavoriteType(int itemId) =>
        Array.Find(favoriteGiftMasterList, row => row.HeroineId == HeroineId && row.ItemId == itemId) is { FavoriteType: PortalGiftFavoriteType.Personal }
            ? PortalGiftFavoriteType.Personal
            : Array.Find(favoriteGiftMasterList, row => row.ItemId == itemId)?.FavoriteType ?? PortalGiftFavoriteType.None;

    public float GetExpRate(int itemId) => Array.Exists(favoriteGiftMasterList, row => row.IsGenericFavorite(HeroineId, itemId)) ? FavoritePointRate : 1;

    /// <summary>The experience of so many gifts.</summary>
    public int GetExp(ItemModel? item) => item?.Master is { } master ? (int)(GetExpRate(item.Id) * (master.EffectValue * item.Quantity)) : 0;
}

/// <summary>The result of a gift.</summary>
public sealed class PortalGiftResultModel(Api.PortalGift.Answer data, int beforeLevel, int usedItemId, bool isFavorite)
{
    public int AfterLevel => data.level;
    public int GetExp => data.get_exp;
    public int TotalExp => data.total_exp;
    public int GetBondsPoint => data.get_bonds_point;
    public int TotalBondsPoint => data.total_bonds_point;
    public int GetSkillPoint => data.get_skill_point;
    public int SkillPoint => data.skill_point;

    /// <summary>For the levels that were reached.</summary>
    public ItemModel[] BondsRewardList { get; } = ItemModel.Create(data.bonds_reward_list);

    /// <summary>Coins for what the last level had no use for.</summary>
    public ItemModel? GetItemModel { get; } = ItemModel.Create(data.get_item);

    public PortalReturnGiftModel? ReturnGift { get; } = data.return_gift is { voice_id: > 0 } thanks
        ? new PortalReturnGiftModel(ItemModel.Create(thanks.item_list), thanks.voice_id) : null;

    public bool IsLevelup => beforeLevel < AfterLevel;
    public int UsedItemId => usedItemId;
    public bool IsFavorite => isFavorite;
}

/// <summary>The gift that a heroine gives back, and the line with which she does.</summary>
public sealed record PortalReturnGiftModel(ItemModel[] ItemList, int VoiceId);
