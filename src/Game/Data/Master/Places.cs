using System.Numerics;

namespace BRIO;

/// <summary>Where and when a background is used by itself. Among those open, the highest priority wins.</summary>
public sealed partial record BackgroundMasterModel(
    int Id, int Priority, bool HasHousing, bool HasLesson, bool HasEventLesson,
    long BeginAt, long EndAt, // Unix seconds; 0 leaves that side open
    int Month, int Day, int Days) // each year; 0 days are the whole of it
{
    private const int Default = 1;

    public static int GetHousingId(IEnumerable<BackgroundMasterModel> rows, long time) => Pick(rows.Where(static row => row.HasHousing), time);
    public static int GetLessonId(IEnumerable<BackgroundMasterModel> rows, long time) => Pick(rows.Where(static row => row.HasLesson), time);
    public static int GetEventLessonId(IEnumerable<BackgroundMasterModel> rows, long time) => Pick(rows.Where(static row => row.HasEventLesson), time);

    private static int Pick(IEnumerable<BackgroundMasterModel> rows, long time) =>
        rows.Where(row => row.IsOpen(time)).MaxBy(static row => row.Priority)?.Id ?? Default;

    private bool IsOpen(long time) => (BeginAt == 0 || BeginAt <= time) && (EndAt == 0 || time <= EndAt) && (Days == 0 || IsInSeason(time));

    private bool IsInSeason(long time)
    {
        var now = TimeManager.GetDateTimeFromUnixTime(time);
        var start = new DateTime(now.Year, Month, Day);
        return now >= start && now < start.AddDays(Days) || now < start.AddYears(-1).AddDays(Days);
    }
}

/// <summary>How a background lies behind the preview of a costume.</summary>
public sealed partial record MenuBackgroundMasterModel(int BackgroundId, int XPos, int YPos, float BackgroundScale)
{
    public Vector2 BackgroundPos => new(XPos, YPos);
}

/// <summary>How to get the item that opens a background.</summary>
public sealed partial record BackgroundUnlockItemMasterModel(int ItemId, string HowToGet);

/// <summary>A machine of the agency building, which makes items.</summary>
public sealed partial record HousingEquipmentMasterModel(int Id, string Name, string Description);

/// <summary>A level of a machine of the agency building: what it can do, and what it takes to get there.</summary>
/// <param name="Cycle">Seconds for one piece.</param>
/// <param name="Most">Pieces that it can hold.</param>
/// <param name="Quality">How good they are; 0 where there is only one kind.</param>
public sealed partial record MachineLevelMasterModel(int Id, int Level, int Cycle, int Most, int Quality, int NeedRank, int Price)
{
    public long FillTime => (long)Cycle * Most;
}

/// <summary>A record for the agency's music player.</summary>
public sealed partial record HousingMusicMasterModel(int Id, string Title, string SubTitle, string Description)
{
    /// <summary>The jacket. Made anew by each read; the reader releases it.</summary>
    public ResourceCommand<Sprite> ResourceCmd => new(ResourceType.HousingMusicJacket, Id);
}
