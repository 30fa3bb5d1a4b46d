namespace BRIO.Menu.Gacha;

public enum GachaType { Invalid, Default, Normal, Choice, Ticket, Beginner, Box, Stepup, Tutorial = 9, Stamp, Panel }

/// <summary>A gacha: a page of its screen, with a button for each way to draw.</summary>
public sealed class GachaDataModel
{
    /// <summary>The page that all gachas for tickets share.</summary>
    public const int TicketPageId = 99999;

    public GachaDataModel(Api.CommonGacha.GachaData data)
    {
        (Id, Name, Type, EndAt, DisplayOrder) = (data.id, data.name, (GachaType)data.type, data.end_at, data.display_order);
        PickupList = data.pickup_list.Length == 0 ? null : Array.ConvertAll(data.pickup_list, static pickup => new GachaPickupModel(pickup));
        PackageList = Type switch
        {
            GachaType.Choice => [new GachaPackageModel(data.choice_id)],
            GachaType.Stamp => PayableWay(Array.ConvertAll(data.package_list, static package => new GachaPackageModel(package))),
            _ => [.. data.package_list.OrderBy(static package => package.display_order).Select(static package => new GachaPackageModel(package))],
        };
        (Stepup, Stamp, Panel) = (GachaStepupModel.Create(data.stepup), GachaStampModel.Create(data.stamp), GachaPanelModel.Create(data.panel));
        Bonus = data.bonus.package_id == 0 ? null : new GachaBonusModel(data.bonus);
        BannerList = Array.ConvertAll(data.banner_list, static banner => new BannerModel(banner));
        (ExchangeId, ManualId) = (data.exchange.id, (ManualId)data.manual_id);
        if (HasExchange)
            ExchangeItem = UserModelManager.Instance.SetItemData(data.exchange.item);
        DetailURL = $"{GameModel.WebviewServerAddress}gacha?id={Id}" + (Type == GachaType.Stepup ? $"&no={Stepup?.StepNumber ?? 0}" : "");
        if (IsReloadable)
            ReloadTicket = UserModelManager.Instance.GetItem(ItemTypeId.GachaReloadTicket);
    }

    /// <summary>The page of all tickets.</summary>
    public GachaDataModel(GachaDataModel[] tickets) => (Id, Type, GachaDataList) = (TicketPageId, tickets[0].Type, tickets);

    public int Id { get; }
    public string Name { get; } = "";
    public GachaType Type { get; }

    /// <summary>In Unix seconds; 0 if it has no end.</summary>
    public long EndAt { get; }

    public int DisplayOrder { get; }
    public GachaPickupModel[]? PickupList { get; }
    public GachaPackageModel[] PackageList { get; } = [];
    public GachaStepupModel? Stepup { get; }
    public GachaStampModel? Stamp { get; }
    public GachaPanelModel? Panel { get; private set; }
    public GachaBonusModel? Bonus { get; }
    public BannerModel[] BannerList { get; } = [];

    /// <summary>The page that tells by which odds cards are drawn.</summary>
    public string DetailURL { get; } = "";

    /// <summary>On the page for tickets, the gachas that it shows.</summary>
    public GachaDataModel[]? GachaDataList { get; }

    public int ExchangeId { get; }
    public ItemModel? ExchangeItem { get; }
    public ManualId ManualId { get; }
    public ItemModel? ReloadTicket { get; }

    public BannerModel? LogoBanner => BannerList.FirstOrDefault();
    public BannerModel[] BackgroundList => [.. BannerList.Skip(1)];

    public bool IsChoice => Type == GachaType.Choice;
    public bool IsTicket => Type is GachaType.Choice or GachaType.Ticket;
    public bool HasTimeLimit => EndAt != 0;
    public bool IsTimeEnd => HasTimeLimit && TimeManager.Instance.GetCurrentTime() >= EndAt;
    public bool HasFreeGacha => Array.Exists(PackageList, static package => package.HasFreeGacha);
    public bool IsReloadable => Array.Exists(PackageList, static package => package.IsReloadable);
    public bool HasReloadTicket => ReloadTicket is { IsEmpty: false };
    public bool IsStampActive => Type == GachaType.Stamp && Stamp is not null;
    public bool IsPanelActive => Type == GachaType.Panel && Panel is not null;
    public bool HasExchange => ExchangeId != 0;
    public bool HasManual => ManualId != ManualId.None;
    public GachaPackageModel? StampPackage => PackageList.FirstOrDefault();
    public GachaPackageModel? PanelPackage => PackageList.FirstOrDefault();

    /// <summary>Stamps are paid for with a ticket by who has one, otherwise with gems.</summary>
    private static GachaPackageModel[] PayableWay(GachaPackageModel[] ways)
    {
        var byTicket = Array.Find(ways, static way => way.CostItem.Type == ItemType.GachaTicket && way.HasItem);
        return (byTicket ?? Array.Find(ways, static way => way.IsCostGem)) is { } way ? [way] : [];
    }

    public bool IsExist() => PackageList.Length > 0 && !IsTimeEnd && (!IsTicket || HasPlayableTicketGacha());

    public bool HasPlayableTicketGacha() =>
        GachaDataList is { } members ? Array.Exists(members, static member => member.HasPlayableTicketGacha())
        : IsTicket && Array.Exists(PackageList, static package => package.HasItem);

    /// <summary>Whether this page shows that gacha. Who has drawn with one ticket comes back to the others.</summary>
    public bool IsMatchGacha(GachaDataModel? gacha) => gacha is not null
        && (!gacha.IsTicket ? gacha.Id == Id : IsTicket && Array.Exists(GachaDataList ?? [], static member => member.IsExist()));

    public string CreateEndAtString() =>
        !HasTimeLimit ? ""
        : Type == GachaType.Beginner ? $"あと {TimeManager.Instance.GetTimeToTargetTimeString(EndAt, TimeStringType.Days, TimeStringType.Minutes, "{0}{1}")}"
        : TimeManager.Instance.GetLongEndTimeString(EndAt);

    /// <summary>Calls back when all its pictures have come, or are known to be missing.</summary>
    public IDisposable LoadResource(Action onCompleted)
    {
        var pending = BannerList.Length;
        if (pending == 0)
        {
            onCompleted();
            return Disposable.Empty;
        }
        foreach (var banner in BannerList)
            banner.LoadBanner(_ => pending--);
        return PopupManager.Instance.Once(() => pending == 0, onCompleted);
    }

    /// <summary>Lets go of its pictures; whoever shows them again loads them again.</summary>
    public void Release()
    {
        foreach (var banner in BannerList.Concat(PickupList?.Select(static pickup => pickup.Banner) ?? []))
            banner.Release();
        foreach (var ticket in GachaDataList ?? [])
            ticket.Release();
    }

    /// <summary>Chooses the card below the panels, which all close.</summary>
    public async Task RequestPanelReset(int cardMasterId) => Panel = new GachaPanelModel((await new Api.GachaPanelReset(Id, cardMasterId).Send()).panel);
}
