/*
 * Serves an event that consists of one recording. The top page marks the recording as open in the
 * player's part of the event and describes it, and the start plays it and answers with the
 * outcome.
 */
using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>An event that is a single recording, open to all who come.</summary>
internal sealed class EventExtraTop() : Handler<Api.EventExtraTop.RequestBody>("event/extra_top")
{
    protected override Api.EventExtraTop.Answer Answer(Call call, Api.EventExtraTop.RequestBody asked)
    {
        // Find doesn't ask whether the event is still held, so this page can be shown after its
        // end. Starting goes through ToPlay, which does ask.
        var (world, round) = (call.World, Calendar.Find(call, asked.event_id, EventType.ExtraRecording));
        Fair.PartOf(call, round).is_recording_open = true;
        return new()
        {
            event_info = Events.Info(world, round), manual = Manuals.Of(world, ManualId.ExtraRecordingEvent, 1),
            product_id = round.Row.ProductId, recording_product = Studio.ProductOfEvent(call, round.Id, EventRecordingType.Normal),
            campaign = Campaigns.At(world, CampaignContentsType.EventRecording), mission = new Missions(call).Of(round.Id), boost = Studio.BoostsFor(call),
        };
    }
}

internal sealed class EventExtraStart() : Handler<Api.EventExtraStart.RequestBody>("event/extra_start")
{
    private const int Chapter = 1;

    protected override Api.EventExtraStart.Answer Answer(Call call, Api.EventExtraStart.RequestBody asked)
    {
        // ToPlay reads event_id from the call and takes events of any type, so the type has to be
        // checked here before the stage is looked up.
        if (Calendar.ToPlay(call).Row.EventType != EventType.ExtraRecording)
            throw Fair.IsOver;
        var stage = Studio.Stage(call, recording: 0, asked.event_id, Chapter, asked.level);
        return new() { start = RecordingStart.Record(call, stage).start };
    }
}
