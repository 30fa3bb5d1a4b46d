/*
 * Fits the lessons of an event into the common lesson code. An event's lesson is found under
 * LessonPlay.OfEvents plus the event's number, and with that stage LessonPlay, LessonResult and
 * LessonRetry do the work. Listing, starting and retrying take the event from Fair.ToPlay, while
 * the result goes by the request's own number.
 */
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>The lessons of an event, which begin as the others do.</summary>
internal sealed class EventLessonSelectList() : Handler("event/lesson_select_list")
{
    public override Api.EventLessonSelectList.Answer Answer(Call call)
    {
        var (fair, book) = (Fair.ToPlay(call), call.Account.Get<LessonBook>());
        // Leave comes before the answer is built, so the modes and tension below are those that
        // remain after it.
        book.Leave(); // to look for another
        return new()
        {
            lesson_mode = book.lesson_mode, mode_type = book.mode_type, tension = book.tension, training_mode = book.training,
            campaign = Campaigns.At(call.World, CampaignContentsType.EventLesson),
            lesson_info = new()
            {
                id = fair.Row.Id, is_unlock = true,
                lesson_stage_list = Array.ConvertAll(LessonPlay.OfEvent(call.World.Master, fair.Row.Id), stage => Lesson.Chapter(call, stage)),
            },
            heroine_bonds_list = Lesson.BondsOf(call),
        };
    }
}

internal sealed class EventLessonStart() : Handler<Api.EventLessonStart.RequestBody>("event/lesson_start")
{
    protected override Api.EventLessonStart.Answer Answer(Call call, Api.EventLessonStart.RequestBody asked)
    {
        // Campaigns.StaminaFor gets the event's number back as the remainder by OfEvents, so both
        // places must keep to the same sum.
        var stage = LessonPlay.Stage(call, LessonPlay.OfEvents + Fair.ToPlay(call).Row.Id, asked.character_id, asked.chapter_no);
        return new() { start = LessonPlay.Start(call, stage, asked.deck_id) };
    }
}

internal sealed class EventLessonResult() : Handler<Api.EventLessonResult.RequestBody>("event/lesson_result")
{
    // A lesson that was begun in time may end after the event.
    protected override Api.EventLessonResult.Answer Answer(Call call, Api.EventLessonResult.RequestBody asked) =>
        new() { result = LessonResult.Take(call, LessonPlay.Stage(call, LessonPlay.OfEvents + asked.event_id, asked.character_id, asked.chapter_no)) };
}

internal sealed class EventLessonRetry() : Handler<Api.EventLessonRetry.RequestBody>("event/lesson_retry")
{
    protected override Api.EventLessonRetry.Answer Answer(Call call, Api.EventLessonRetry.RequestBody asked)
    {
        // Giving up is handled before the event is looked up, so a player can still close a failed
        // lesson when the event can no longer be played.
        if (asked.is_retry == 0)
            return new() { retry = LessonRetry.Close(call) };
        var stage = LessonPlay.Stage(call, LessonPlay.OfEvents + Fair.ToPlay(call).Row.Id, asked.character_id, asked.chapter_no);
        return new() { retry = LessonRetry.Next(call, stage, asked.deck_id) };
    }
}
