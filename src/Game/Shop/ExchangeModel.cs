namespace BRIO.Menu.Exchange;

/// <summary>A page of goods that are paid for with one kind of item.</summary>
public sealed class ExchangeModel
{
    public ExchangeModel(Api.Exchange.Answer.ExchangeData data)
    {
        (Id, Name, Banner) = (data.id, data.name, new BannerModel(data.banner));
        (EndAt, ResetAt, IsEvent, IsNew) = (data.end_at, data.reset_at, data.is_event, data.is_new);
        MainItem = UserModelManager.Instance.SetItemData(data.main_item) ?? new ItemModel();
        var goods = data.goods_list.OrderBy(static goods => goods.display_order).Select(static goods => new ExchangeGoodsModel(goods));
        GooldsList = [.. goods.OrderBy(static goods => goods.IsEmpty)];
    }

    public int Id { get; }
    public string Name { get; }
    public BannerModel Banner { get; }

    // In Unix seconds; 0 for never
    public long EndAt { get; }
    public long ResetAt { get; }

    public bool IsEvent { get; }
    public bool IsNew { get; }

    /// <summary>The player's own item that pays here.</summary>
    public ItemModel MainItem { get; private set; }

    /// <summary>The goods. Those that were sold out on arrival stand at the end.</summary>
    public ExchangeGoodsModel[] GooldsList { get; }

    /// <summary>Trades so many times. Answers with what that brings, and what of it waits in the present box.</summary>
    public async Task<(ItemModel Item, ItemModel[] Gifts)> RequestGet(ExchangeGoodsModel goods, int count)
    {
        var data = await new Api.ExchangeGet(goods.Id, count).Send();
        MainItem = UserModelManager.Instance.SetItemData(data.update_item) ?? MainItem;
        var result = ItemGetResultModel.Take(data.item_get_result);
        goods.Consume(count);
        UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.Add(data.app_notification);
        return (new ItemModel(data.get_item), result.GiftList);
    }

    /// <summary>The time that is left, as the banner tells it.</summary>
    public string GetLimitText() => EndAt != 0 ? $"終了まであと{TimeTo(EndAt)}" : ResetAt != 0 ? $"あと{TimeTo(ResetAt)}で更新" : "";

    /// <summary>The time that is left, as the page tells it.</summary>
    public string GetLimitMessage() => EndAt != 0 && IsEvent ? TimeManager.Instance.GetLongEndTimeString(EndAt)
        : EndAt != 0 ? $"※終了まであと{TimeTo(EndAt)}です。"
        : ResetAt != 0 ? $"あと{TimeTo(ResetAt)}でリストが更新されます。" : "";

    private static string TimeTo(long time) => TimeManager.Instance.GetTimeToTargetTimeString(time, TimeStringType.Days, TimeStringType.Seconds, "{0}{1}");
}

/// <summary>Something that can be had at an exchange.</summary>
public sealed class ExchangeGoodsModel(Api.Exchange.Answer.ExchangeData.GoodsData data)
{
    private const int MostAtOnce = 999;

    public int Id => data.id;

    /// <summary>The price of one trade.</summary>
    public ItemModel CostItem { get; } = new(data.cost_item);

    /// <summary>The item that one trade brings.</summary>
    public ItemModel GetItem { get; } = new(data.get_item);

    /// <summary>The player's stock of the item that pays.</summary>
    public ItemModel PlayerItem { get; } = UserModelManager.Instance.GetItem(ItemModel.CreateTypeId(data.cost_item));

    public bool HasCountLimit { get; } = data.limit_count >= 0;

    /// <summary>The number of trades that are left.</summary>
    public int LimitCount { get; private set; } = data.limit_count < 0 ? MostAtOnce : data.limit_count;

    /// <summary>In Unix seconds; 0 for never.</summary>
    public long EndAt => data.end_at;
    public bool IsEmpty => HasCountLimit && LimitCount == 0;

    /// <summary>How many trades the player can make now.</summary>
    public int GetGettableCount() => CostItem.Quantity == 0 ? 0 : Math.Min(LimitCount, PlayerItem.Quantity / CostItem.Quantity);

    public bool HasItem(int count) => PlayerItem.Quantity >= (long)count * CostItem.Quantity;

    public string GetName() => GetItem.Quantity < 2 ? GetItem.Name
        : GetItem.Type == ItemType.Currency ? $"{GetItem.Name}×{GetItem.Quantity:#,0}" : $"{GetItem.Name}×{GetItem.Quantity}";

    public string GetCurrentLimitDay() => EndAt == 0 ? "" : $"あと<size=23>{TimeManager.Instance.GetTimeToTargetTime(EndAt).Days}</size>日";

    public void Consume(int count)
    {
        if (HasCountLimit)
            LimitCount -= count;
    }
}
