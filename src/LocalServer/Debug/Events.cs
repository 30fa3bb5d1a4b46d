/*
 * Moves a player's progress in events, broadcasts and missions to a wanted state, for debugging.
 * Each handler finds the part of the account or the event concerned and changes it directly or
 * through that part's own methods. None of them has anything to report, so they answer null.
 */
using BRIO;

namespace LocalServer;

/// <summary>All chapters of its lessons: each opens with the one before.</summary>
internal sealed class DebugEventLessonOpen() : Handler<Api.DebugEventLessonOpen.RequestBody>("debug/event_lesson_open")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugEventLessonOpen.RequestBody asked)
    {
        var (master, book) = (call.World.Master, call.Account.Get<LessonBook>());
        var stages = LessonPlay.OfEvent(master, Fair.ToPlay(call).Row.Id);
        // Clears only chapters that have a next one. Of chapters 1, 2 and 3, the first two are
        // cleared, which opens the third and leaves it to be played.
        foreach (var stage in stages.Where(HasNext))
            book.Find(stage, LessonPlay.Missions(master, stage).Length).progress = stage.ClearProgress;
        return null;

        // The next chapter must be of the same character and numbered exactly one higher; a gap in
        // the numbers ends the chain.
        bool HasNext(LessonStageMasterModel stage) =>
            Array.Exists(stages, next => (next.CharacterId, next.ChapterId) == (stage.CharacterId, stage.ChapterId + 1));
    }
}

internal sealed class DebugEventRecordingOpen() : Handler<Api.DebugEventRecordingOpen.RequestBody>("debug/event_recording_open")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugEventRecordingOpen.RequestBody asked)
    {
        // The flag is kept in the player's part of the event that Fair.ToPlay gives for this call.
        Fair.ToPlay(call).Part.is_recording_open = true;
        return null;
    }
}

/// <summary>The player has heard no evening yet. Their likes stay.</summary>
internal sealed class DebugEventBroadcastTimeReset() : Handler("debug/event_broadcast_time_reset")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        // Goes through the nights of all seasons, not just the latest.
        foreach (var night in call.Account.Get<BroadcastBook>().seasons.SelectMany(static season => season.nights))
            (night.is_heard, night.is_open) = (false, false);
        return null;
    }
}

internal sealed class DebugEventfesBorderReset() : Handler<Api.DebugEventfesBorderReset.RequestBody>("debug/eventfes_border_reset")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugEventfesBorderReset.RequestBody asked)
    {
        FestivalEvent.Of(call, asked.event_id).ResetBorders();
        return null;
    }
}

internal sealed class DebugEventfesRequestEdit() : Handler<Api.DebugEventfesRequestEdit.RequestBody>("debug/eventfes_request_edit")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugEventfesRequestEdit.RequestBody asked)
    {
        var festival = FestivalEvent.Of(call, asked.event_id);
        // The event is looked up before the type is checked. Any number but 1, 2 or 3 is refused,
        // 0 included, and nothing is changed then.
        switch (asked.process_type)
        {
            case 1: festival.TakeFree(); break;
            case 2: festival.DropFree(); break;
            case 3: festival.ForgetAchieved(); break;
            default: throw new Refusal(Refusal.BadInput, "process_typeは、1（入手）、2（削除）、3（未達成）のどれかです");
        }
        return null;
    }
}

internal sealed class DebugMissionClear() : Handler<Api.DebugMissionClear.RequestBody>("debug/mission_clear")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugMissionClear.RequestBody asked)
    {
        var missions = new Missions(call);
        // One Missions serves the whole list, in the order asked. An empty list changes nothing.
        Array.ForEach(asked.mission_id_list, missions.Finish);
        return null;
    }
}
