using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>An event that is a single recording, open to all who come.</summary>
internal sealed class EventExtraTop() : Handler<Api.EventExtraTop.RequestBody>("event/extra_top")
{
    protected override Api.EventExtraTop.Answer Answer(Call call, Api.EventExtraTop.RequestBody asked)
    {
        var round = Calendar.Find(call, asked.event_id, EventType.ExtraRecording);
        Fair.PartOf(call, round).is_recording_open = true;
        return new()
        {
            event_info = Events.Info(call.World, round), product_id = round.Row.ProductId, recording_product = Studio.ProductOfEvent(call, round.Id, EventRecordingType.Normal),
            manual = Manuals.Of(call.World, ManualId.ExtraRecordingEvent, 1), campaign = Campaigns.At(call.World, CampaignContentsType.EventRecording),
            mission = new Missions(call).Of(round.Id), boost = Studio.BoostsFor(call),
        };
    }
}

internal sealed class EventExtraStart() : Handler<Api.EventExtraStart.RequestBody>("event/extra_start")
{
    private const int Chapter = 1;

    protected override Api.EventExtraStart.Answer Answer(Call call, Api.EventExtraStart.RequestBody asked) => Calendar.ToPlay(call).Row.EventType == EventType.ExtraRecording
        ? new() { start = RecordingStart.Record(call, Studio.Stage(call, 0, asked.event_id, Chapter, asked.level)).start }
        : throw Fair.IsOver;
}
