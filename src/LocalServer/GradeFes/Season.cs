using BRIO;

namespace LocalServer;

/// <summary>A week of the grade festival: recordings count from Monday to Sunday evening, then they are added up until midnight.</summary>
/// <param name="Id">The number of the season. The one after it has the next.</param>
public sealed record Season(int Id)
{
    private const int Week = 7, FirstMonday = -3, First = 2610; // the very first season began in January 2020
    private const int HoursToCount = 3, Hour = 3600;

    public static Season Now(World world) => new((int)((world.Day - FirstMonday) / Week) - First + 1);

    public Season Next => new(Id + 1);
    public Season Previous => new(Id - 1);

    public long StartAt => World.StartOf((Id + First - 1L) * Week + FirstMonday);

    /// <summary>The last moment of recording.</summary>
    public long EndAt => CloseAt - HoursToCount * Hour;

    /// <summary>The end of the season, from which on all know what became of them.</summary>
    public long CloseAt => Next.StartAt;

    public bool IsOpen(World world) => StartAt <= world.Time && world.Time < EndAt;

    /// <summary>How much of its time for recording is over, from 0 to 1.</summary>
    public double Progress(long time) => Math.Clamp((double)(time - StartAt) / (EndAt - StartAt), 0, 1);

    /// <summary>The stage of the season. The stages take turns.</summary>
    public RecordingStageMasterModel Stage(MasterAssets master)
    {
        var stages = master.GradeFesRecordingStageMasterAsset.ModelList;
        return stages[(Id % stages.Length + stages.Length) % stages.Length];
    }

    public CommonGradefes.SeasonData Tell(MasterAssets master) => new() { season_id = Id, stage_id = Stage(master).Id, start_at = StartAt, end_at = EndAt };
}
