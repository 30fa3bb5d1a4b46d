using BRIO.Menu.Shop;
using BRIO.Sound;

namespace BRIO.Menu.Exchange;

/// <summary>All that there is at the exchange during one visit, and the page that whoever leads there wants to be opened.</summary>
public sealed class ExchangeSceneModel
{
    private static readonly RunLocal<(LinkType Type, int ExchangeId)> Link = new(static () => (LinkType.Invalid, 0));

    public static LinkType LinkType => Link.Value.Type;
    public static int ExchangeId => Link.Value.ExchangeId;

    public ExchangeModel[] ExchangeList { get; private set; } = [];

    /// <summary>Shops that sell something else besides, in their order. Their pages come first.</summary>
    public ExchangeShopModel[] ExtraShopList { get; private set; } = [];

    /// <summary>Whether something here will be gone at some time.</summary>
    public bool HasEndTime => Array.Exists(ExchangeList, static exchange => exchange.EndAt != 0);

    /// <summary>Where the next visit begins.</summary>
    public static void SetLinkSetting(LinkType linkType, int exchangeId) => Link.Value = (linkType, exchangeId);

    public void RequestIndex(Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.Exchange();
        command.Play(() =>
        {
            var data = command.ResponseData;
            ExchangeList = Array.ConvertAll(data.exchange_list, static exchange => new ExchangeModel(exchange));
            ExchangeShopModel[] shops = [new ExchangeSpecialItemShopModel(data.special_shop), new ExchangeCostumeShopModel(data.costume_shop)];
            ExtraShopList = [.. shops.Where(static shop => shop.HasItem).OrderBy(static shop => shop.DisplayOrder)];
            NoticeModel.Instance.Remove(NoticeId.NewExchange);
            NoticeModel.Instance.Remove(NoticeId.UpdateExchange);
            onCompleted();
        }, onError);
    }

    /// <summary>The page that the link asks for. What is not there any more leads to the first one of its kind.</summary>
    public int GetLinkedPage() => LinkType switch
    {
        LinkType.ExchangeCostume => PageOf<ExchangeCostumeShopModel>(),
        LinkType.SpecialShop => PageOf<ExchangeSpecialItemShopModel>(),
        LinkType.Exchange when ExchangeId != 0 => ExtraShopList.Length + Math.Max(0, Array.FindIndex(ExchangeList, static exchange => exchange.Id == ExchangeId)),
        _ => 0,
    };

    private int PageOf<T>() where T : ExchangeShopModel => Math.Max(0, Array.FindIndex(ExtraShopList, static shop => shop is T));
}

public sealed class ExchangeSceneSoundManager() : ClerkSoundManager(CueSheetType.ExchangeVoice)
{
    public static ExchangeSceneSoundManager? Instance => CriSoundManager.IsValid ? CriSoundManager.Instance.GetSceneSoundManager<ExchangeSceneSoundManager>() : null;
}
