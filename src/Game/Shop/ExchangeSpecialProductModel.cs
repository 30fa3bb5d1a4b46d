using GemType = BRIO.Menu.Shop.ShopSceneModel.GemType;

namespace BRIO.Menu.Shop;

/// <summary>A bundle of items that is sold for gems.</summary>
public sealed class ExchangeSpecialProductModel
{
    private const int Double = 2;

    private readonly Api.Exchange.Answer.SpecialShopData.SpecialProductData data;

    public ExchangeSpecialProductModel(Api.Exchange.Answer.SpecialShopData.SpecialProductData data)
    {
        (this.data, IsNew) = (data, data.is_new);
        UpdateLimitProduct(data.limit_product);
    }

    public int Id => data.id;
    public string Name => data.name;
    public string Description => data.description;

    /// <summary>Whether the product takes a row for itself.</summary>
    public bool IsDouble => data.display_type == Double;
    public BannerModel IconBannerModel => field ??= new BannerModel(data.icon_banner);
    public GemType GemType => (GemType)data.gem_type;
    public int Price => data.price;
    public ItemModel[] DetailItemList => field ??= ItemModel.Create(data.detail_item_list);
    public bool IsNew { get; private set; }

    /// <summary>How often it can still be bought, of how many times.</summary>
    public int CurrentQuantity { get; private set; }
    public int MaxQuantity { get; private set; }
    public bool IsLimitProduct => MaxQuantity > 0;
    public bool IsPurchasePossible => !IsLimitProduct || CurrentQuantity > 0;

    public bool IsEndAt => data.end_at != 0;
    public string EndText => TimeManager.Instance.GetLongEndTimeString(data.end_at);

    /// <summary>The player's gems that pay for it.</summary>
    public ItemModel Balance => UserModelManager.Instance.GetItem(GemType == GemType.Charge ? ItemTypeId.GemCharge : ItemTypeId.GemTotal);

    /// <summary>Whether the player can pay for one.</summary>
    public bool IsItemQuantity() => Balance.Quantity >= Price;

    /// <summary>The number that the player can buy now.</summary>
    public int GetMaxCount()
    {
        var count = Price == 0 ? 0 : Balance.Quantity / Price;
        return IsLimitProduct ? Math.Min(count, CurrentQuantity) : count;
    }

    /// <summary>Takes how often it can still be bought. A product without a limit gets none.</summary>
    public void UpdateLimitProduct(Api.CommonShop.LimitProductData? limit)
    {
        if (limit is { max_quantity: > 0 })
            (CurrentQuantity, MaxQuantity) = (limit.current_quantity, limit.max_quantity);
    }

    public void ClearNew() => IsNew = false;

    public string GetCurrentLimitDay()
    {
        if (!IsEndAt)
            return "";
        var time = TimeManager.Instance;
        return time.GetTimeToTargetTime(data.end_at).Days > 0 ? $"<size=16>{time.GetSemiLongTimeStaring(data.end_at)}</size>まで!"
            : time.GetTimeToTargetTimeString(data.end_at, TimeStringType.Days, TimeStringType.Seconds, "あと<size=23>{0}</size>{1}");
    }

    /// <summary>Puts products into rows: a large one by itself, others with the one that follows.</summary>
    public static ExchangeSpecialProductModel[][] Pack(ExchangeSpecialProductModel[] products)
    {
        List<ExchangeSpecialProductModel[]> rows = [];
        for (var i = 0; i < products.Length; i += rows[^1].Length)
            rows.Add(products[i].IsDouble || i + 1 == products.Length ? [products[i]] : [products[i], products[i + 1]]);
        return [.. rows];
    }
}
