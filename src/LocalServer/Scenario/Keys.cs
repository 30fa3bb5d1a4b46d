/*
 * Opens closed lesson and event stories in exchange for a key from the player's purse. Both
 * handlers look the story up in a new Library and hand it to Keys.Use, which checks it, takes the
 * key and notes the story's address in the StoryBook. OpenStories reads that note, so later
 * requests find the story open.
 */
using BRIO;

namespace LocalServer;

/// <summary>Keys open stories of lessons and events before their time.</summary>
internal static class Keys
{
    private const int Id = 1;

    public static Common.ItemData Of(Call call) => call.Account.Get<Purse>().Find(ItemType.Usable, Id);

    /// <summary>Spends one on a story that is there and still closed, and answers with those that are left.</summary>
    public static Common.ItemData Use<TRow>(Call call, Library.Entry<TRow>? story) where TRow : IStoryMaster
    {
        // Refuses a null story as well as an open one, before a key is spent. Library leaves out
        // stories without content, so those arrive here as null.
        if (story is not { Story.is_unlock: false })
            throw new Refusal(NetworkResultCode.StoryEventCanNotReleased, "このお話は、鍵では開きません");
        var left = call.Account.Get<Purse>().Take(ItemType.Usable, Id, 1);
        call.Account.Get<StoryBook>().Open(story.Row.Address);
        return left;
    }
}

internal sealed class StoryLessonUnlock() : Handler<Api.StoryLessonUnlock.RequestBody>("story/lesson_unlock")
{
    protected override Api.StoryLessonUnlock.Answer Answer(Call call, Api.StoryLessonUnlock.RequestBody asked)
    {
        var (heroine, id) = (asked.heroine_id, asked.scenario_id);
        return new() { unlock_item = Keys.Use(call, Array.Find(new Library(call).Lessons, story => story.Chapter == heroine && story.Row.Id == id)) };
    }
}

internal sealed class StoryEventUnlock() : Handler<Api.StoryEventUnlock.RequestBody>("story/event_unlock")
{
    protected override Api.StoryEventUnlock.Answer Answer(Call call, Api.StoryEventUnlock.RequestBody asked)
    {
        var (id, number, library) = (asked.event_id, asked.scenario_id, new Library(call));
        // An id that Archive.EventOf knows leads to the broadcasts, under the chapter it returns;
        // other ids are looked up as chapters of event stories.
        var left = Archive.EventOf(call.World, id) is { } held
            ? Keys.Use(call, Array.Find(library.Broadcasts, evening => evening.Chapter == held && evening.Row.StoryId == number))
            : Keys.Use(call, Array.Find(library.Events, story => story.Chapter == id && story.Row.ScenarioId == number));
        return new() { unlock_item = left };
    }
}
