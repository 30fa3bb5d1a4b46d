/*
 * Builds the story menu and the lists behind it. The command "story" gives chapters and totals for
 * all kinds at once, and the list commands then give the single stories of one kind. Each request
 * makes a new Library from the call and shapes its entries into the reply, in which Row is the
 * master data and Story the part sent to the player. Only "story" also passes through
 * StoryBook.Announce; the list commands declare OnlyLooks.
 */
using BRIO;

namespace LocalServer;

internal sealed class Story() : Handler("story")
{
    public override Api.Story.Answer Answer(Call call)
    {
        var library = new Library(call);
        var (main, links) = (library.Main, library.Links);
        // Only unlocked main stories are handed to the book. The rows that it returns become
        // unlock_main_story_list.
        var announced = call.Account.Get<StoryBook>().Announce(main.Where(static story => story.Story.is_unlock).Select(static story => story.Row));
        // All main chapters are put under part 1, so a main story needs 1 as its row's Id to be
        // found by story/main_list for that part. Links have no chapters: one unlocked link opens
        // their entry, and without links it stays locked with 0 unread.
        return new()
        {
            main_part_list = [new() { part_id = 1, chapter_list = Library.Chapters(main) }],
            card_list = Library.Chapters(library.Cards),
            lesson_list = Library.Chapters(library.Lessons),
            link_info = new()
            {
                is_unlock = Array.Exists(links, static story => story.Story.is_unlock), unread_count = links.Count(static story => story.IsNew),
            },
            event_list = Library.Chapters(library.Events),
            broadcast_list = Archive.Events(call, library),
            unlock_item = Keys.Of(call),
            unlock_main_story_list =
            [
                .. from story in announced
                   select new Api.Story.Answer.UnlockMainStoryData { story_id = story.Id, chapter_no = story.ChapterId, story_no = story.ScenarioId },
            ],
        };
    }
}

internal sealed class StoryMainList() : Handler<Api.StoryMainList.RequestBody>("story/main_list")
{
    public override bool OnlyLooks => true;

    protected override Api.StoryMainList.Answer Answer(Call call, Api.StoryMainList.RequestBody asked)
    {
        var (part, chapter) = (asked.part_id, asked.chapter_id);
        // Part and chapter must both match. Unknown numbers give an empty list, not a refusal.
        var stories = new Library(call).Main.Where(story => story.Row.Id == part && story.Chapter == chapter);
        return new() { story_list = [.. stories.Select(static story => story.Story)] };
    }
}

internal sealed class StoryCardList() : Handler<Api.StoryCardList.RequestBody>("story/card_list")
{
    public override bool OnlyLooks => true;

    protected override Api.StoryCardList.Answer Answer(Call call, Api.StoryCardList.RequestBody asked)
    {
        var heroine = asked.heroine_id;
        // The chapter of a card story is its heroine, so this filter gives the stories of one
        // heroine.
        return new() { story_list = [.. new Library(call).Cards.Where(story => story.Chapter == heroine).Select(static story => story.Story)] };
    }
}

internal sealed class StoryLessonList() : Handler<Api.StoryLessonList.RequestBody>("story/lesson_list")
{
    public override bool OnlyLooks => true;

    protected override Api.StoryLessonList.Answer Answer(Call call, Api.StoryLessonList.RequestBody asked)
    {
        // The keys are looked up once for the whole list. With one key and three stories, of which
        // one is unlocked, the other two are both marked as open to a key.
        var (heroine, hasKey) = (asked.heroine_id, Keys.Of(call).quantity > 0);
        return new()
        {
            story_list =
            [
                .. new Library(call).Lessons.Where(story => story.Chapter == heroine).Select(story => new Api.StoryLessonList.Answer.StoryData
                {
                    story = story.Story, lesson_id = story.Row.ProductId, lesson_chapter_id = story.Row.LessonChapterId,
                    is_item_unlock = hasKey && !story.Story.is_unlock,
                }),
            ],
        };
    }
}

internal sealed class StoryLinkList() : Handler("story/link_list")
{
    public override bool OnlyLooks => true;

    /// <summary>
    /// Takes no filter: all links are sent together, each with its LinkBonusId under the name
    /// link_skill_id.
    /// </summary>
    public override Api.StoryLinkList.Answer Answer(Call call) => new()
    {
        story_list = Array.ConvertAll(new Library(call).Links, static story =>
            new Api.StoryLinkList.Answer.StoryData { link_skill_id = story.Row.LinkBonusId, story = story.Story }),
    };
}

internal sealed class StoryEventList() : Handler<Api.StoryEventList.RequestBody>("story/event_list")
{
    public override bool OnlyLooks => true;

    protected override Api.StoryEventList.Answer Answer(Call call, Api.StoryEventList.RequestBody asked)
    {
        // A key is offered as for lessons, only on stories still locked. The chapter compared
        // below is the event's id.
        var (id, hasKey) = (asked.event_id, Keys.Of(call).quantity > 0);
        return new()
        {
            story_list =
            [
                .. new Library(call).Events.Where(story => story.Chapter == id)
                    .Select(story => new Api.StoryEventList.Answer.StoryData { story = story.Story, is_item_unlock = hasKey && !story.Story.is_unlock }),
            ],
        };
    }
}
