namespace BRIO.Menu.Gacha;

public enum GachaCostType { Invalid, ChargeGemOnly, Gem, FriendPoint, Ticket }

/// <summary>The time for which the number of draws is limited. A free one costs something once it is used up.</summary>
public enum GachaLimitType { NoLimit = 1, Daily, Event, Free, PeriodDailyOnce }

/// <summary>The promise on a draw button.</summary>
public enum GachaBalloonType { None, Rare3, ChoiceTicket, Rare4 }

/// <summary>A way to draw from a gacha: so many cards for a price.</summary>
public sealed class GachaPackageModel
{
    public GachaPackageModel(Api.CommonGacha.PackageData data) => SetData(data);

    /// <summary>A card that the player chooses, for the ticket of this id.</summary>
    public GachaPackageModel(int choiceId) =>
        (Id, GetCardQuantity, CostItem, LimitType) = (choiceId, 1, new ItemModel(ItemType.GachaChoice, choiceId, 1), GachaLimitType.NoLimit);

    public int Id { get; private set; }
    public string Name { get; private set; } = "";
    public string ButtonName { get; private set; } = "";
    public int GetCardQuantity { get; private set; }
    public GachaCostType CostType { get; private set; }

    /// <summary>The price of one draw.</summary>
    public ItemModel CostItem { get; private set; } = new();

    public GachaLimitType LimitType { get; private set; }

    /// <summary>Draws left; below 0 they are not counted.</summary>
    public int LimitCount { get; private set; }

    /// <summary>With a ticket the player may draw again before the cards are theirs.</summary>
    public bool IsReloadable { get; private set; }

    public int Priority { get; private set; }
    public int DisplayOrder { get; private set; }
    public GachaBalloonType BalloonType { get; private set; }
    public bool IsSale { get; private set; }

    /// <summary>In Unix seconds; 0 if it has no end of its own.</summary>
    public long EndAt { get; private set; }

    /// <summary>The last draw was a free one.</summary>
    public bool IsPlayedFreeGacha { get; private set; }

    public bool IsHightLight => IsSale || CostType == GachaCostType.ChargeGemOnly;
    public bool HasLimit => LimitCount >= 0;
    public bool IsLimitEnd => LimitCount == 0;
    public bool HasFreeGacha => LimitType == GachaLimitType.Free && HasLimit;
    public bool IsEndFreeGacha => LimitType == GachaLimitType.Free && !HasLimit;
    public bool HasItem => UserModelManager.Instance.GetItem(CostItem.TypeId).Quantity >= CostItem.Quantity;
    public bool IsCostGem => CostItem.Type == ItemType.Gem;
    public bool HasEndTime => EndAt != 0;
    public bool IsTimeEnd => HasEndTime && TimeManager.Instance.GetCurrentTime() >= EndAt;

    /// <summary>After a draw the same offer may stand differently.</summary>
    public void SetData(Api.CommonGacha.PackageData data)
    {
        (Id, Name, ButtonName, GetCardQuantity) = (data.id, data.name, data.button_name, data.get_card_quantity);
        (LimitType, LimitCount, IsReloadable) = ((GachaLimitType)data.limit_type, data.limit_count, data.is_reloadable);
        (Priority, DisplayOrder, BalloonType) = (data.priority, data.display_order, (GachaBalloonType)data.balloon_type);
        (IsSale, EndAt, CostType) = (data.is_sale == 1, data.end_at, (GachaCostType)data.cost_type);
        CostItem = CostType switch
        {
            GachaCostType.ChargeGemOnly => new ItemModel(ItemTypeId.GemCharge, data.cost_item_quantity),
            GachaCostType.Gem => new ItemModel(ItemTypeId.GemTotal, data.cost_item_quantity),
            GachaCostType.FriendPoint => new ItemModel(ItemTypeId.CurrencyFriend, data.cost_item_quantity),
            GachaCostType.Ticket => new ItemModel(ItemType.GachaTicket, data.cost_item_id, data.cost_item_quantity),
            _ => new ItemModel(),
        };
    }

    public void SetPlayedFreeGacha(bool isPlay) => IsPlayedFreeGacha = isPlay;
}
