using System.Diagnostics.CodeAnalysis;
using BRIO.Menu.Recording;

namespace BRIO.Menu.Event;

public enum EventType
{
    Marathon = 1, Ranking, DropCampaign, StaminaCampaign, Broadcast = 6, Scenarioless, GradeFes, WeekLessonCampaign, Cycling,
    ExtraRecording = 12, WeekLesson = 99,
}

/// <summary>The phases of an event: players play, then only exchange and receive, then it is over.</summary>
public enum EventState { Held, Accept, End }

/// <summary>Whether the player has read its stories.</summary>
public enum EventScenarioReadType { Unread, Read, None }

/// <summary>An event, as the server tells it.</summary>
public sealed class EventInfoModel
{
    /// <summary>When an event goes on air. Numbers are in Unix seconds.</summary>
    public sealed class BroadcastInfo(Api.CommonEvent.InfoData.BroadcastInfoData data)
    {
        public long StartAt => data.start_at;
        public long EndAt => data.end_at;
        public long NextLiveStartAt => data.next_live_start_at;
        public DateTime StartDate { get; } = TimeManager.GetDateTimeFromUnixTime(data.start_at);
        public DateTime EndDate { get; } = TimeManager.GetDateTimeFromUnixTime(data.end_at);
        public DateTime NextLiveStartDate { get; } = TimeManager.GetDateTimeFromUnixTime(data.next_live_start_at);

        public bool IsWithinLiveTime => TimeManager.Instance.GetCurrentTime() is var now && now >= StartAt && now <= EndAt;
        public bool HasNextLiveTime => NextLiveStartAt != 0;

        /// <summary>In seconds, less than nothing once it has begun.</summary>
        public long TimeToNextLiveTime => NextLiveStartAt - TimeManager.Instance.GetCurrentTime();
    }

    private Api.CommonEvent.InfoData data;

    public EventInfoModel(Api.CommonEvent.InfoData data) => SetData(data);

    /// <summary>From the list of events, which knows what the player has seen.</summary>
    public EventInfoModel(Api.EventEventList.Answer.EventData data) : this((Api.CommonEvent.InfoData)data) =>
        (IsNew, ScenarioReadType) = (data.is_new, (EventScenarioReadType)data.is_scenario_read);

    public int Id => data.id;
    public EventType Type => (EventType)data.type;

    /// <summary>Points are earned in it, and its first screen is that of all such events.</summary>
    public bool HasTop => Type is EventType.Marathon or EventType.Ranking or EventType.Scenarioless;

    /// <summary>The end of playing.</summary>
    public DateTime EndAt { get; private set; }

    /// <summary>The end of exchanging and receiving.</summary>
    public DateTime CloseAt { get; private set; }

    public bool HasEndTime => data.end_at != 0;
    public BannerModel Banner { get; private set; }

    /// <summary>A new handle each time, for whoever shows it.</summary>
    public ResourceCommand<Sprite> HomeButtonResourceCmd => new(ResourceType.EventHomeButton, Id);
    public bool IsNew { get; }
    public EventScenarioReadType ScenarioReadType { get; } = EventScenarioReadType.None;

    /// <summary>The aptitudes that it rewards in recordings.</summary>
    public RecordingEventProperModel[] RecordingProperList { get; private set; }

    /// <summary>Told anew with each visit to the home screen.</summary>
    public BroadcastInfo? Broadcast { get; private set; }
    public bool IsBroadcastInfoValid => Broadcast is { HasNextLiveTime: true };

    public void SetBroadcastData(Api.CommonEvent.InfoData.BroadcastInfoData info) => Broadcast = new BroadcastInfo(info);

    public bool IsEventHeld => EndAt > TimeManager.Instance.GetCurrentDateTime();

    /// <summary>Until when it is held, and after that until when its rewards wait, for players to read.</summary>
    public string EndText => TimeManager.Instance.GetLongEndTimeString(IsEventHeld ? EndAt : CloseAt);

    public bool IsAccept => CloseAt > TimeManager.Instance.GetCurrentDateTime();
    public bool IsEnd => !IsAccept;
    public EventState State => IsEventHeld ? EventState.Held : IsAccept ? EventState.Accept : EventState.End;

    /// <summary>Takes over the dates of an event that has come again: all who know it learn until when.</summary>
    public void Renew(Api.CommonEvent.InfoData now)
    {
        if ((now.end_at, now.close_at) != (data.end_at, data.close_at))
            SetData(now);
    }

    [MemberNotNull(nameof(data), nameof(Banner), nameof(RecordingProperList))]
    private void SetData(Api.CommonEvent.InfoData now)
    {
        (data, Banner) = (now, new(now.banner));
        (EndAt, CloseAt) = (TimeManager.GetDateTimeFromUnixTime(now.end_at), TimeManager.GetDateTimeFromUnixTime(now.close_at));
        RecordingProperList = Array.ConvertAll(now.proper_list, static proper => new RecordingEventProperModel(proper));
    }
}
