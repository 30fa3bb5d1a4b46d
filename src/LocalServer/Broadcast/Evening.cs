using BRIO;

namespace LocalServer;

/// <summary>The live show of an evening, and when it is on air in Unix seconds.</summary>
/// <param name="Row">The row of the schedule.</param>
/// <param name="Begin">The beginning of the event.</param>
internal sealed record Evening(BroadcastScheduleMasterModel Row, long Begin)
{
    private const int Hour = 3600, SecondsOfDay = 24 * Hour;

    public int Number => Row.StoryId;
    public long StartAt => Begin + Row.Day * SecondsOfDay + Row.Hour * Hour;
    public long EndAt => StartAt + Row.Hours * Hour - 1;

    public bool IsOnAir(long now) => now >= StartAt && now <= EndAt;

    /// <summary>The evenings of an event. One without a script is not announced.</summary>
    public static Evening[] Of(World world, Round round) =>
    [
        .. from row in world.Master.BroadcastScheduleMasterAsset.ModelList
           where row.Id == round.Id && row.PartCount > 0
           select new Evening(row, round.StartAt),
    ];
}
