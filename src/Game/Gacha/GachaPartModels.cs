namespace BRIO.Menu.Gacha;

public enum StepupType { Invalid, Once, Loop }

/// <summary>A card that is drawn more often, and the picture that says so.</summary>
public sealed class GachaPickupModel(Api.CommonGacha.GachaData.PickupData data)
{
    public CardModel Card { get; } = new(data.card_master_id, 0, isMax: true, isReserve: false);
    public BannerModel Banner { get; } = new(data.banner);
}

/// <summary>Ways to draw that follow each other.</summary>
public sealed class GachaStepupModel
{
    private GachaStepupModel(Api.CommonGacha.GachaData.StepupData data)
    {
        (Type, CurrentPackageId) = ((StepupType)data.type, data.current_package_id);
        PackageList = Array.ConvertAll(data.package_list, static package => new GachaPackageModel(package));
    }

    public StepupType Type { get; }
    public int CurrentPackageId { get; }
    public GachaPackageModel[] PackageList { get; }

    /// <summary>From 1; 0 if the present step is not among them.</summary>
    public int StepNumber => Array.FindIndex(PackageList, package => package.Id == CurrentPackageId) + 1;

    public static GachaStepupModel? Create(Api.CommonGacha.GachaData.StepupData? data) => data is null or { type: 0 } ? null : new GachaStepupModel(data);
}

/// <summary>The extra items of one way to draw.</summary>
public sealed class GachaBonusModel(Api.CommonGacha.GachaData.BonusData data)
{
    public int PackageId => data.package_id;
    public ItemModel[] ItemList { get; } = ItemModel.Create(data.item_list);
}

/// <summary>A card that was drawn once.</summary>
public sealed class GachaHistoryModel(Api.CommonGacha.HistoryData data)
{
    public CardModel GetCard { get; } = new(data.card_master_id, 0, isMax: false, isReserve: false);
    public string GachaName => data.gacha_name;
    public long GetAt => data.get_at;
}
