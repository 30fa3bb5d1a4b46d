using BRIO;

namespace LocalServer;

/// <summary>The events that are on. Each lasts a fortnight and then comes again, for there is no calendar.</summary>
internal static class Events
{
    public const int Fortnight = 14;

    private const int DaysToReceive = 3, DaysToTell = 2;
    private const int LiveShow = 6, LiveHour = 19;
    private const int Hour = 3600, SecondsOfDay = 24 * Hour, Japan = 9 * Hour;

    public static bool HaveJustBegun(World world) => world.Day % Fortnight < DaysToTell;

    /// <summary>When those that are on end, in Unix seconds.</summary>
    public static long EndAt(World world) => (world.Day / Fortnight + 1) * Fortnight * SecondsOfDay - Japan;

    public static CommonEvent.InfoData Info(World world, EventMasterModel row) => Fill(new CommonEvent.InfoData(), world, row);

    public static T Fill<T>(T info, World world, EventMasterModel row) where T : CommonEvent.InfoData
    {
        var end = EndAt(world);
        (info.id, info.type, info.end_at, info.close_at) = (row.Id, row.EventType, end, end + DaysToReceive * SecondsOfDay);
        info.banner = Pictures.Banner(world, $"event_{row.Id}", LinkType.Event, $"{row.Id}");
        if (row.EventType == LiveShow)
        {
            // On air for an hour each evening.
            var live = world.Day * SecondsOfDay - Japan + LiveHour * Hour;
            if (live + Hour < world.Time)
                live += SecondsOfDay;
            info.broadcast_info = new() { start_at = live, end_at = live + Hour, next_live_start_at = live >= world.Time ? live : live + SecondsOfDay };
        }
        return info;
    }
}
