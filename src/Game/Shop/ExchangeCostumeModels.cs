namespace BRIO.Menu.Shop;

/// <summary>Costumes that are paid for in the same way.</summary>
public sealed class ExchangeCostumeGroupModel(Api.CommonShop.CostumeProductGroupData data)
{
    /// <summary>The means that pay for the costumes.</summary>
    public enum ExchangeType { None, ChargeGem, FreeGem, Ticket }

    public int Id => data.id;
    public string Name => data.name;
    public int OwnedCostumeQuantity { get; private set; } = data.owned_costume_quantity;
    public int TotalCostumeQuantity => data.total_costume_quantity;
    public bool IsComplete => OwnedCostumeQuantity == TotalCostumeQuantity;
    public ExchangeType Type => (ExchangeType)data.gem_type;

    /// <summary>The player's own item that pays here, if it is no gem. Groups can share it.</summary>
    public ItemModel CostTicket { get; } = UserModelManager.Instance.SetItemData(data.cost_ticket) ?? new ItemModel();

    /// <summary>The item that a ticket brings when it is sold.</summary>
    public ItemModel TicketSellItem { get; } = new(data.ticket_sell_item);

    public bool IsEndAtValid => data.end_at != 0;
    public string EndText => TimeManager.Instance.GetLongEndTimeString(data.end_at);
    public bool IsNew { get; private set; } = data.is_new;
    public BannerModel IconBannerModel { get; } = new(data.banner);

    // Behind who tries a costume on
    public int Live2dBgId => data.live2d_bg_id;
    public int SpineBgId => data.spine_bg_id;

    public ExchangeCostumeProductModel[] ProductModels { get; } =
        Array.ConvertAll(data.costume_product_list, static product => new ExchangeCostumeProductModel(product));

    public bool IsExchangeTypeJewel => Type is ExchangeType.ChargeGem or ExchangeType.FreeGem;
    public bool IsExchangeTypeTicket => Type == ExchangeType.Ticket;

    public bool HasEnoughTicket(ExchangeCostumeProductModel product) => IsExchangeTypeTicket && CostTicket.Quantity >= product.CostTicket.Quantity;

    public bool HasEnoughJewel(ExchangeCostumeProductModel product) => !IsExchangeTypeTicket
        && UserModelManager.Instance.GetItem(Type == ExchangeType.ChargeGem ? ItemTypeId.GemCharge : ItemTypeId.GemTotal).Quantity >= product.Price;

    public void IncrementOwnedCostumeQuantity() => OwnedCostumeQuantity = Math.Min(OwnedCostumeQuantity + 1, TotalCostumeQuantity);
    public void ClearNew() => IsNew = false;
}

/// <summary>A costume that can be bought.</summary>
public sealed class ExchangeCostumeProductModel
{
    private readonly Api.CommonShop.CostumeProductData data;

    public ExchangeCostumeProductModel(Api.CommonShop.CostumeProductData data)
    {
        (this.data, IsSoldOut, CostTicket, IconBannerModel) = (data, data.is_soldout, new ItemModel(data.cost_ticket), new BannerModel(data.icon_banner));
        if (MasterModelManager.Instance.GetHeroineCostume(data.heroine_costume_id) is not { } master)
            return;
        (HeroineId, CostumeId) = (master.HeroineId, master.CostumeId);
        HeroineName = MasterModelManager.Instance.GetHeroine(HeroineId)?.FullName ?? "";
        VoiceModels = Array.ConvertAll(data.voice_list ?? [], voice => new VoiceModel(HeroineId, voice));
    }

    public int Id => data.id;
    public string Name => data.name;
    public string Description => data.description;
    public int DisplayOrder => data.display_order;

    /// <summary>The player has it.</summary>
    public bool IsSoldOut { get; private set; }

    /// <summary>In gems.</summary>
    public int Price => data.price;
    public ItemModel CostTicket { get; }
    public BannerModel IconBannerModel { get; }

    public int HeroineId { get; }

    /// <summary>The costume's number among hers.</summary>
    public int CostumeId { get; }
    public string HeroineName { get; } = "";

    /// <summary>Her lines while she tries it on.</summary>
    public VoiceModel[] VoiceModels { get; } = [];

    public void SetSoldOut() => IsSoldOut = true;
}
