/*
 * Turns the same few questions about a recording into the server commands of each kind.
 * RecordingModel picks the kind by the type of the chosen work and calls it for guests,
 * preparation, successes and the recording itself. The usual, event, extra and festival kinds keep
 * no state and read the choice from the RecordingModel they are given. SetStage therefore has to
 * come first, and Record also needs a guest, except at the festival.
 */
using BRIO.Menu.Event;
using BRIO.Menu.GradeFes;
using Quill.Network;

namespace BRIO.Menu.Recording;

/// <summary>A kind of recording: what its screens ask the server, and where it is chosen. Another kind is another class like these.</summary>
internal abstract class RecordingKind
{
    /// <summary>
    /// The tutorial is checked before the type, so until it ends the type has no say. A type
    /// without a case of its own, such as Normal, gets UsualRecordings.
    /// </summary>
    public static RecordingKind Of(RecordingType type) => !GameModel.IsTutorialEnd ? new TutorialRecordings() : type switch
    {
        RecordingType.Event => new EventRecordings(),
        RecordingType.Extra => new ExtraRecordings(),
        RecordingType.GradeFes => new FestivalRecordings(),
        _ => new UsualRecordings(),
    };

    /// <summary>The scene in which the player chooses a recording, and to which they come back.</summary>
    public abstract SceneType SelectScene { get; }

    public abstract Task<CommonRecording.GuestData[]> GetGuests(RecordingModel chosen);

    /// <summary>Finds out what the chosen stage takes.</summary>
    public abstract Task<RecordingPreparationSceneModel> Prepare(RecordingModel chosen);
    /// <summary>
    /// The stage is passed in, so it need not be the chosen one, but the kind still follows the
    /// chosen work.
    /// </summary>
    public abstract Task<CommonRecording.SuccessInfoData[]> GetSuccesses(RecordingStageMasterModel stage);

    /// <summary>Records. Whoever has paid gets to see it: a start that got lost on its way is sent until its answer arrives.</summary>
    public abstract Task<RecordingResultModel> Record(RecordingModel chosen, RecordingDeckModel deck);
}

internal sealed class UsualRecordings : RecordingKind
{
    public override SceneType SelectScene => SceneType.RecordingSelect;

    public override async Task<CommonRecording.GuestData[]> GetGuests(RecordingModel chosen)
    {
        // Recording, chapter and level together name the stage to the server; the level travels as
        // the number of its enum value.
        var stage = chosen.SelectStage!.Master;
        return (await new RecordingGuestList(stage.RecordingId, stage.ChapterId, (int)stage.Level).Send()).guest_list;
    }

    public override async Task<RecordingPreparationSceneModel> Prepare(RecordingModel chosen)
    {
        var stage = chosen.SelectStage!.Master;
        var answer = await new RecordingDetail(stage.RecordingId, stage.ChapterId, (int)stage.Level).Send();
        // The cost is passed on as the server gave it. The campaign is kept beside it and applied
        // only in GetCost of the preparation.
        return new(chosen, answer.cost, chosen.GetStaminaReduceCampaign());
    }

    public override async Task<CommonRecording.SuccessInfoData[]> GetSuccesses(RecordingStageMasterModel stage) =>
        (await new RecordingSuccessList(stage.RecordingId, stage.ChapterId, (int)stage.Level).Send()).success_list;

    public override async Task<RecordingResultModel> Record(RecordingModel chosen, RecordingDeckModel deck)
    {
        // A guest is required here, while a boost is optional: none is sent as 0.
        var (stage, guest, boost) = (chosen.SelectStage!.Master, chosen.SelectGuest!, chosen.SelectBoost?.Id ?? 0);
        var command = new RecordingStart(stage.RecordingId, stage.ChapterId, (int)stage.Level, deck.Id, guest.UserCode, guest.GuestCard.Id, boost);
        return new(await command.Send(isForceRetry: true), chosen, deck);
    }
}

internal class EventRecordings : RecordingKind
{
    public override SceneType SelectScene => SceneType.EventRecordingSelect;

    public override async Task<CommonRecording.GuestData[]> GetGuests(RecordingModel chosen)
    {
        var stage = chosen.SelectStage!.Master;
        // An event stage is named by its event in place of a recording id, and by its recording
        // type in addition.
        return (await new EventRecordingGuestList(stage.EventId, stage.ChapterId, (int)stage.Level, (int)stage.EventRecordingType).Send()).guest_list;
    }

    public override async Task<RecordingPreparationSceneModel> Prepare(RecordingModel chosen)
    {
        var stage = chosen.SelectStage!.Master;
        var answer = await new EventRecordingDetail(stage.EventId, stage.ChapterId, (int)stage.Level, (int)stage.EventRecordingType).Send();
        // The campaign comes from the event's own model and is looked up by kind of content, not
        // by the chosen work as for usual recordings.
        var campaign = EventModel.Instance.RecordingCampaign.GetStaminaReduce(CampaignContentsType.EventRecording);
        return new(chosen, answer.cost, campaign) { EventModel = new(stage.EventId, answer.ticket_consume) };
    }

    public override async Task<CommonRecording.SuccessInfoData[]> GetSuccesses(RecordingStageMasterModel stage) =>
        (await new EventRecordingSuccessList(stage.EventId, stage.ChapterId, (int)stage.Level, (int)stage.EventRecordingType).Send()).success_list;

    public override async Task<RecordingResultModel> Record(RecordingModel chosen, RecordingDeckModel deck)
    {
        var (stage, guest, boost) = (chosen.SelectStage!.Master, chosen.SelectGuest!, chosen.SelectBoost?.Id ?? 0);
        var command = new EventRecordingStart(stage.EventId, stage.ChapterId, (int)stage.Level, (int)stage.EventRecordingType, deck.Id,
            guest.UserCode, guest.GuestCard.Id, boost);
        return new(await command.Send(isForceRetry: true), chosen, deck);
    }
}

/// <summary>An event that is a single recording. Its screen knows already what the recording takes.</summary>
internal sealed class ExtraRecordings : EventRecordings
{
    public override SceneType SelectScene => SceneType.EventExtraRecordingTop;

    /// <summary>
    /// Nothing is asked here: the cost is already in the stage, so a finished task is returned.
    /// Guests and successes are still requested as for other events.
    /// </summary>
    public override Task<RecordingPreparationSceneModel> Prepare(RecordingModel chosen)
    {
        var (stage, campaign) = (chosen.SelectStage!, chosen.Campaign.GetStaminaReduce(CampaignContentsType.EventRecording));
        return Task.FromResult(new RecordingPreparationSceneModel(chosen, stage.Cost, campaign) { EventModel = new(stage.Master.EventId) });
    }

    public override async Task<RecordingResultModel> Record(RecordingModel chosen, RecordingDeckModel deck)
    {
        var (stage, guest, boost) = (chosen.SelectStage!.Master, chosen.SelectGuest!, chosen.SelectBoost?.Id ?? 0);
        // This command takes neither chapter nor recording type; event and level are enough to
        // name the stage.
        var command = new EventExtraStart(stage.EventId, (int)stage.Level, deck.Id, guest.UserCode, guest.GuestCard.Id, boost);
        return new(await command.Send(isForceRetry: true), chosen, deck);
    }
}

/// <summary>The one recording of a season of the festival, with a card more in place of a guest.</summary>
internal sealed class FestivalRecordings : RecordingKind
{
    public override SceneType SelectScene => SceneType.GradeFesTop;

    // The festival has neither guests nor examples of others.
    public override Task<CommonRecording.GuestData[]> GetGuests(RecordingModel chosen) => Task.FromResult<CommonRecording.GuestData[]>([]);

    /// <summary>
    /// An empty array, rather than null, lets RequestSuccessList convert it like any other answer.
    /// The empty guest list works the same way: FindGuest finds none in it, and SelectGuest stays
    /// null.
    /// </summary>
    public override Task<CommonRecording.SuccessInfoData[]> GetSuccesses(RecordingStageMasterModel stage) =>
        Task.FromResult<CommonRecording.SuccessInfoData[]>([]);

    /// <summary>
    /// As with an extra recording, the stage brings its cost along and no request is made.
    /// </summary>
    public override Task<RecordingPreparationSceneModel> Prepare(RecordingModel chosen) => Task.FromResult(new RecordingPreparationSceneModel(
        chosen, chosen.SelectStage!.Cost, chosen.Campaign.GetStaminaReduce(CampaignContentsType.GradefesRecording)));

    /// <summary>
    /// The chosen stage has to be a GradeFesStageModel, or the cast throws. Only season and deck
    /// are sent, so guest and boost are not read and the guest may be null.
    /// </summary>
    public override async Task<RecordingResultModel> Record(RecordingModel chosen, RecordingDeckModel deck) =>
        new(await new GradefesStart(((GradeFesStageModel)chosen.SelectStage!).Festival.Season.Id, deck.Id).Send(isForceRetry: true), chosen, deck);
}
