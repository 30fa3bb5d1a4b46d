using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>An event, this year's time. All times are in Unix seconds.</summary>
internal sealed record Round(EventMasterModel Row, long StartAt, long EndAt, long CloseAt)
{
    public const int SecondsOfDay = 24 * 3600;

    public int Id => Row.Id;

    /// <summary>Players earn points in it, and get something for them.</summary>
    public bool IsFair => Row.EventType is EventType.Marathon or EventType.Ranking or EventType.Scenarioless;

    /// <summary>Players listen, and like.</summary>
    public bool IsLiveShow => Row.EventType == EventType.Broadcast;

    /// <summary>The exchange of events is open with it.</summary>
    public bool OpensExchange => IsFair || IsLiveShow;

    /// <summary>The usual lessons drop its things.</summary>
    public bool IsInLessons => Row.EventType is EventType.Scenarioless or EventType.Broadcast or EventType.GradeFes;

    /// <summary>Players find it in their list; of the others they see only what is easier.</summary>
    public bool IsListed => Row.EventType is not (EventType.DropCampaign or EventType.WeekLessonCampaign);

    /// <summary>Whether the event can be played; later it only gives out what it owes.</summary>
    public bool IsHeld(World world) => world.Time < EndAt;
}

/// <summary>When what is on. Events come again each year.</summary>
internal static class Calendar
{
    /// <summary>The events that players can still go to, the next to end first.</summary>
    public static Round[] At(World world) =>
    [
        .. from round in Rounds(world)
           where round.StartAt <= world.Time && world.Time < round.CloseAt
           orderby round.IsHeld(world) descending, round.EndAt
           select round,
    ];

    /// <summary>The event that a request names, of points or not, as long as it can be played.</summary>
    public static Round ToPlay(Call call)
    {
        var id = call["event_id"].GetInt32();
        return Array.Find(call.World.Events, round => round.Id == id && round.IsHeld(call.World)) ?? throw Fair.IsOver;
    }

    /// <summary>The event of a kind that a request names, also when only its rewards are left.</summary>
    public static Round Find(Call call, int id, EventType type) =>
        Array.Find(call.World.Events, round => round.Id == id && round.Row.EventType == type) ?? throw Fair.IsOver;

    /// <summary>The present or the next time of an event.</summary>
    public static Round Next(World world, int id) =>
        Rounds(world).Where(round => round.Id == id && world.Time < round.EndAt).MinBy(static round => round.StartAt)!;

    /// <summary>The events that have yet to begin.</summary>
    public static IEnumerable<Round> Coming(World world) => Rounds(world).Where(round => round.StartAt > world.Time);

    private static IEnumerable<Round> Rounds(World world) =>
        from row in world.Master.CalendarMasterAsset.ModelList
        let held = world.Master.EventMasterAsset.ModelList.Get(held => held.Id == row.EventId)
        from days in Days(world, row.Month, row.Day, row.Days)
        select new Round(held, days.StartAt, days.EndAt, days.EndAt + row.DaysToReceive * Round.SecondsOfDay);

    /// <summary>Days that come again each year: last year's, this one's and the next one's.</summary>
    public static IEnumerable<(long StartAt, long EndAt)> Days(World world, int month, int day, int days) =>
        from year in Enumerable.Range(world.Now.Year - 1, 3)
        let start = new DateTimeOffset(year, month, day, 0, 0, 0, TimeManager.UTCJapan).ToUnixTimeSeconds()
        select (start, start + (long)days * Round.SecondsOfDay);
}
