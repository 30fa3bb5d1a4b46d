namespace BRIO.Menu.Shop;

/// <summary>A shop that has its page at the exchange.</summary>
public abstract class ExchangeShopModel(Api.CommonShop.ShopData data)
{
    public int Id => data.id;
    public string Name => data.name;
    public BannerModel FooterBanner { get; } = new(data.banner);
    public int DisplayOrder => data.display_order;

    /// <summary>Without anything to sell it is not there.</summary>
    public abstract bool HasItem { get; }
    public abstract bool HasNewItem { get; }
}

/// <summary>Sells bundles of items for gems.</summary>
public sealed class ExchangeSpecialItemShopModel(Api.Exchange.Answer.SpecialShopData data) : ExchangeShopModel(data)
{
    public ExchangeSpecialProductModel[] SpecialProductModels { get; } =
        Array.ConvertAll(data.special_product_list ?? [], static product => new ExchangeSpecialProductModel(product));

    public override bool HasItem => SpecialProductModels.Length > 0;
    public override bool HasNewItem => Array.Exists(SpecialProductModels, static product => product.IsNew);
}

/// <summary>Sells costumes for gems or tickets.</summary>
public sealed class ExchangeCostumeShopModel(Api.Exchange.Answer.CostumeShopData data) : ExchangeShopModel(data)
{
    public ExchangeCostumeGroupModel[] CostumeGroupModels { get; } =
        Array.ConvertAll(data.costume_product_group_list ?? [], static group => new ExchangeCostumeGroupModel(group));

    /// <summary>A player who has all costumes that a ticket is good for, in whatever group, needs no more of them.</summary>
    public bool CanSellTicket(ExchangeCostumeGroupModel group) => group.IsExchangeTypeTicket
        && Array.TrueForAll(CostumeGroupModels, other => other.CostTicket != group.CostTicket || other.IsComplete);

    public override bool HasItem => CostumeGroupModels.Length > 0;
    public override bool HasNewItem => Array.Exists(CostumeGroupModels, static group => group.IsNew);
}
