using BRIO.Menu.Event;

namespace BRIO;

// The events that run now, as the server tells them. Of each there is one record, which all share.
public sealed partial class MasterModelManager
{
    /// <summary>In the order in which they became known.</summary>
    public Dictionary<int, EventInfoModel> EventInfoDictionary { get; set; } = [];

    public bool HasEventInfo => EventInfoDictionary.Count > 0;
    public EventInfoModel[] EventInfoList => [.. EventInfoDictionary.Values];

    public void SetEventMaster(Api.CommonEvent.InfoData[]? eventInfoList)
    {
        foreach (var info in eventInfoList ?? [])
            AddEventMaster(info);
    }

    /// <summary>The event of the record: the one known already, or a new one. None for a record without an id.</summary>
    public EventInfoModel? AddEventMaster(Api.CommonEvent.InfoData? eventInfo)
    {
        if (eventInfo is null or { id: 0 })
            return null;
        if (!EventInfoDictionary.TryGetValue(eventInfo.id, out var known))
            EventInfoDictionary.Add(eventInfo.id, known = new EventInfoModel(eventInfo));
        else
            known.Renew(eventInfo);
        return known;
    }

    public EventInfoModel? GetEventInfo(int eventId) => HasEventInfo ? Get(eventId, EventInfoDictionary) : null;
}
