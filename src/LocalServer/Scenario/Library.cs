using BRIO;

namespace LocalServer;

/// <summary>The story menus of a player: all that is written, whether it is open, and whether they have read it.</summary>
internal sealed class Library(Call call)
{
    private readonly MasterAssets master = call.World.Master;
    private readonly OpenStories open = OpenStories.Of(call);
    private readonly StoryBook book = call.Account.Get<StoryBook>();

    public sealed record Entry<TRow>(TRow Row, CommonStory.StoryData Story) where TRow : IStoryMaster
    {
        public int Chapter => Row.Address.ChapterId;
        public bool IsNew => Story.is_unlock && Story.is_unread;
    }

    public Entry<StoryMainMasterModel>[] Main => Tell(master.StoryMainMasterAsset.ModelList, open.Main);
    public Entry<StoryCardMasterModel>[] Cards => Tell(master.StoryCardMasterAsset.ModelList, open.Cards);
    public Entry<StoryLessonMasterModel>[] Lessons => Tell(master.StoryLessonMasterAsset.ModelList, open.Lessons);
    public Entry<StoryLinkMasterModel>[] Links => Tell(master.StoryLinkMasterAsset.ModelList, open.Links);
    public Entry<StoryEventMasterModel>[] Events => Tell(master.StoryEventMasterAsset.ModelList, open.Events);

    /// <summary>Evenings of live shows, which can be heard again.</summary>
    public Entry<BroadcastScheduleMasterModel>[] Broadcasts => Tell(master.BroadcastScheduleMasterAsset.ModelList, open.Broadcasts);

    public bool HasNew => HasNewIn(Main) || HasNewIn(Cards) || HasNewIn(Lessons) || HasNewIn(Links) || HasNewIn(Events);

    /// <summary>Keeps the stories of events open: what an event has opened can be read when the event is over, too.</summary>
    public void KeepEvents() => book.opened.AddRange([.. open.Events.Select(static story => story.Address.AssetPath).Except(book.opened)]);

    private static bool HasNewIn<TRow>(Entry<TRow>[] stories) where TRow : IStoryMaster => Array.Exists(stories, static story => story.IsNew);

    /// <summary>The chapters, heroines or events to which stories belong.</summary>
    public static CommonStory.ChapterData[] Chapters<TRow>(Entry<TRow>[] stories) where TRow : IStoryMaster =>
    [
        .. stories.GroupBy(static story => story.Chapter).OrderBy(static chapter => chapter.Key).Select(static chapter => new CommonStory.ChapterData
        {
            id = chapter.Key, is_unlock = chapter.Any(static story => story.Story.is_unlock), unread_count = chapter.Count(static story => story.IsNew),
        }),
    ];

    private Entry<TRow>[] Tell<TRow>(TRow[] rows, TRow[] open) where TRow : IStoryMaster
    {
        var before = (Chapter: 0, IsRead: false);
        return [.. rows.Where(row => Content.Has(call.World, row.Address.AssetPath)).Select(row =>
        {
            var (story, isRead) = (row.Address, book.HasRead(row.Address));
            var told = new CommonStory.StoryData
            {
                id = story.StoryId, is_unlock = open.Contains(row), is_unread = !isRead, is_prev_read = before.IsRead && before.Chapter == story.ChapterId,
            };
            before = (story.ChapterId, isRead);
            return new Entry<TRow>(row, told);
        })];
    }
}
