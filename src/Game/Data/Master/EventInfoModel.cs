namespace BRIO.Menu.Event;

public enum EventType
{
    Marathon = 1, Ranking, DropCampaign, StaminaCampaign, Broadcast = 6, Scenarioless, GradeFes, WeekLessonCampaign, Cycling,
    ExtraRecording = 12, WeekLesson = 99,
}

/// <summary>What the player can still do in an event: play, or only exchange and receive.</summary>
public enum EventState { Held, Accept, End }

/// <summary>Whether the player has read its stories.</summary>
public enum EventScenarioReadType { Unread, Read, None }

/// <summary>When an event goes on air.</summary>
public sealed class BroadcastInfo(Api.CommonEvent.InfoData.BroadcastInfoData data)
{
    public bool IsWithinLiveTime => TimeManager.Instance.GetCurrentTime() is var now && now >= data.start_at && now <= data.end_at;
    public bool HasNextLiveTime => data.next_live_start_at != 0;

    /// <summary>In seconds, less than nothing once it has begun.</summary>
    public long TimeToNextLiveTime => data.next_live_start_at - TimeManager.Instance.GetCurrentTime();
}

/// <summary>An event, as the server tells it.</summary>
public sealed class EventInfoModel(Api.CommonEvent.InfoData data)
{
    /// <summary>From the list of events, which knows what the player has seen.</summary>
    public EventInfoModel(Api.EventEventList.Answer.EventData data) : this((Api.CommonEvent.InfoData)data) =>
        (IsNew, ScenarioReadType) = (data.is_new, (EventScenarioReadType)data.is_scenario_read);

    public int Id { get; } = data.id;
    public EventType Type { get; } = (EventType)data.type;

    /// <summary>Of playing.</summary>
    public DateTime EndAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.end_at);

    /// <summary>Of exchanging and receiving.</summary>
    public DateTime CloseAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.close_at);

    public bool HasEndTime { get; } = data.end_at != 0;
    public BannerModel Banner { get; } = new(data.banner);
    public bool IsNew { get; }
    public EventScenarioReadType ScenarioReadType { get; } = EventScenarioReadType.None;

    /// <summary>The aptitudes that it rewards in recordings.</summary>
    public Api.CommonEvent.InfoData.ProperData[] RecordingProperList { get; } = data.proper_list;

    /// <summary>Told anew with each visit to the home screen.</summary>
    public BroadcastInfo? Broadcast { get; private set; }
    public bool IsBroadcastInfoValid => Broadcast is { HasNextLiveTime: true };

    public void SetBroadcastData(Api.CommonEvent.InfoData.BroadcastInfoData info) => Broadcast = new BroadcastInfo(info);

    public bool IsEventHeld => EndAt > TimeManager.Instance.GetCurrentDateTime();
    public bool IsAccept => CloseAt > TimeManager.Instance.GetCurrentDateTime();
    public bool IsEnd => !IsAccept;
    public EventState State => IsEventHeld ? EventState.Held : IsAccept ? EventState.Accept : EventState.End;
}
