namespace BRIO.Menu.Event;

public enum EventType
{
    Marathon = 1, Ranking, DropCampaign, StaminaCampaign, Broadcast = 6, Scenarioless, GradeFes, WeekLessonCampaign, Cycling,
    ExtraRecording = 12, WeekLesson = 99,
}

/// <summary>An event that runs now.</summary>
public sealed class EventInfoModel(Api.CommonEvent.InfoData data)
{
    public int Id { get; } = data.id;
    public EventType Type { get; } = (EventType)data.type;

    /// <summary>Of playing.</summary>
    public DateTime EndAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.end_at);

    /// <summary>Of exchanging and receiving.</summary>
    public DateTime CloseAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.close_at);

    public bool HasEndTime { get; } = data.end_at != 0;
}
