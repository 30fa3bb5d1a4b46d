using BRIO;

namespace LocalServer;

/// <summary>The events that are on, as players are told of them.</summary>
internal static class Events
{
    private const int DaysToTell = 2;
    private const int MostImprovements = 4, MorePoints = 2, MoreCoins = 3;

    public static bool HaveJustBegun(World world) => Array.Exists(world.Events, round => world.Time < round.StartAt + DaysToTell * Round.SecondsOfDay);

    /// <summary>Whether the usual lessons drop things of an event now.</summary>
    public static bool AreInLessons(World world) => Array.Exists(world.Events, round => round.IsInLessons && round.IsHeld(world));

    public static CommonEvent.InfoData Info(World world, Round round) => Fill(new CommonEvent.InfoData(), world, round);

    public static T Fill<T>(T info, World world, Round round) where T : CommonEvent.InfoData
    {
        (info.id, info.type, info.end_at, info.close_at) = (round.Id, (int)round.Row.EventType, round.EndAt, round.CloseAt);
        info.banner = Pictures.Banner(world, $"event_{round.Id}", LinkType.Event, $"{round.Id}");
        info.proper_list = [.. world.Master.EventProperMasterAsset.ModelList.Where(row => row.EventId == round.Id).Select(Tell)];
        if (Array.FindAll(Evening.Of(world, round), evening => evening.EndAt >= world.Time) is [var first, .. var later])
        {
            // While one is on air, the next one is that after it. The last one has nobody after it, and stands for itself.
            var next = first.IsOnAir(world.Time) ? later.FirstOrDefault(first) : first;
            info.broadcast_info = new() { start_at = first.StartAt, end_at = first.EndAt, next_live_start_at = next.StartAt };
        }
        return info;
    }

    /// <summary>Tells of an aptitude, and how much a card with it brings each time that it was improved.</summary>
    private static CommonEvent.InfoData.ProperData Tell(EventProperMasterModel row) => new()
    {
        proper_id = row.ProperId, display_type = row.PointRate > 0 ? MorePoints : MoreCoins,
        effect_list =
        [
            .. from times in Enumerable.Range(0, MostImprovements + 1)
               select new CommonEvent.InfoData.ProperData.EffectData
               {
                   overlimit = times, point_value = row.PointRate * (1 + times), drop_value = row.CoinRate * (1 + times),
               },
        ],
    };
}
