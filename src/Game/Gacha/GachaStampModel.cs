namespace BRIO.Menu.Gacha;

/// <summary>Sheets on which each draw presses a stamp, as they were before the draw.</summary>
public sealed class GachaStampModel
{
    private GachaStampModel(Api.CommonGacha.GachaData.StampData data)
    {
        (CurrentSheetNumber, CurrentStampNumber, IsCompleted) = (data.progress.sheet_number, data.progress.stamp_number + 1, data.progress.is_completed == 1);
        Descripion = data.description;
        SheetList = [.. data.sheet_list.Select((sheet, i) =>
        {
            var stamps = ItemModel.Create(sheet.stamp_list);
            var isFull = i + 1 < CurrentSheetNumber;
            return new GachaStampSheetModel(stamps, isFull, isFull ? stamps.Length : i + 1 == CurrentSheetNumber ? CurrentStampNumber : 0);
        })];
    }

    public GachaStampSheetModel[] SheetList { get; }

    /// <summary>From 1: where the next draw presses its stamp.</summary>
    public int CurrentSheetNumber { get; }
    public int CurrentStampNumber { get; }

    public bool IsCompleted { get; }
    public string Descripion { get; }
    public GachaStampSheetModel CurrentSheet => SheetList[CurrentSheetNumber - 1];

    public static GachaStampModel? Create(Api.CommonGacha.GachaData.StampData? data) =>
        data is null or { sheet_list.Length: 0 } ? null : new GachaStampModel(data);
}

/// <param name="StampList">The reward of each stamp.</param>
/// <param name="IsCompleted">All stamps are there.</param>
/// <param name="CurrentNumber">From 1: the next stamp.</param>
public sealed record GachaStampSheetModel(ItemModel[] StampList, bool IsCompleted, int CurrentNumber)
{
    public ItemModel CurrentStamp => StampList[CurrentNumber - 1];

    /// <summary>Whether the stamp of this number, from 1, is there.</summary>
    public bool HasStamp(int number) => IsCompleted || number < CurrentNumber;
}
