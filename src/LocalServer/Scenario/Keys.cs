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
        if (story is not { Story.is_unlock: false })
            throw new Refusal(NetworkResultCode.StoryEventCanNotReleased, "このお話は、鍵では開きません");
        var left = call.Account.Get<Purse>().Take(ItemType.Usable, Id, 1);
        call.Account.Get<StoryBook>().opened.Add(story.Row.Address.AssetPath);
        return left;
    }
}

internal sealed class StoryLessonUnlock() : Handler("story/lesson_unlock")
{
    public override Api.StoryLessonUnlock.Answer Answer(Call call)
    {
        var (heroine, id) = (call["heroine_id"].GetInt32(), call["scenario_id"].GetInt32());
        return new() { unlock_item = Keys.Use(call, Array.Find(new Library(call).Lessons, story => story.Chapter == heroine && story.Row.Id == id)) };
    }
}

internal sealed class StoryEventUnlock() : Handler("story/event_unlock")
{
    public override Api.StoryEventUnlock.Answer Answer(Call call)
    {
        var (id, number, library) = (call["event_id"].GetInt32(), call["scenario_id"].GetInt32(), new Library(call));
        return new()
        {
            unlock_item = Archive.EventOf(call.World, id) is { } held ? Keys.Use(call, Array.Find(library.Broadcasts, evening => evening.Chapter == held && evening.Row.StoryId == number))
                : Keys.Use(call, Array.Find(library.Events, story => story.Chapter == id && story.Row.ScenarioId == number)),
        };
    }
}
