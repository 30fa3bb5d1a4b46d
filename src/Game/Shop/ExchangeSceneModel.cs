using BRIO.Menu.Shop;
using BRIO.Sound;

namespace BRIO.Menu.Exchange;

/// <summary>All that there is at the exchange during one visit.</summary>
public sealed class ExchangeSceneModel
{
    public ExchangeModel[] ExchangeList { get; private set; } = [];

    /// <summary>Shops that sell something else besides, in their order. Their pages come first.</summary>
    public ExchangeShopModel[] ExtraShopList { get; private set; } = [];

    /// <summary>Whether something here will be gone at some time.</summary>
    public bool HasEndTime => Array.Exists(ExchangeList, static exchange => exchange.EndAt != 0);

    public void SetData(Api.Exchange.Answer data)
    {
        ExchangeList = Array.ConvertAll(data.exchange_list, static exchange => new ExchangeModel(exchange));
        ExchangeShopModel[] shops = [new ExchangeSpecialItemShopModel(data.special_shop), new ExchangeCostumeShopModel(data.costume_shop)];
        ExtraShopList = [.. shops.Where(static shop => shop.HasItem).OrderBy(static shop => shop.DisplayOrder)];
        NoticeModel.Instance.Remove(NoticeId.NewExchange);
        NoticeModel.Instance.Remove(NoticeId.UpdateExchange);
    }

    /// <summary>The page that a visit begins with. What is not there any more leads to the first one of its kind.</summary>
    public int PageOf(Exchange.To to) => to switch
    {
        { Link: LinkType.ExchangeCostume } => PageOf<ExchangeCostumeShopModel>(),
        { Link: LinkType.SpecialShop } => PageOf<ExchangeSpecialItemShopModel>(),
        { Shop: 0 } => 0,
        _ => ExtraShopList.Length + Math.Max(0, Array.FindIndex(ExchangeList, exchange => exchange.Id == to.Shop)),
    };

    private int PageOf<T>() where T : ExchangeShopModel => Math.Max(0, Array.FindIndex(ExtraShopList, static shop => shop is T));
}

public sealed class ExchangeSceneSoundManager() : ClerkSoundManager(CueSheetType.ExchangeVoice)
{
    public static ExchangeSceneSoundManager? Instance => CriSoundManager.Find<ExchangeSceneSoundManager>();
}
