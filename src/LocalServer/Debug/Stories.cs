using BRIO;

namespace LocalServer;

/// <summary>Opens all that is written, read or not.</summary>
internal sealed class DebugStoryFullopen() : Handler<Api.DebugStoryFullopen.RequestBody>("debug/story_fullopen")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.DebugStoryFullopen.RequestBody asked)
    {
        var (book, master) = (call.Account.Get<StoryBook>(), call.World.Master);
        IStoryMaster[] all =
        [
            .. master.StoryMainMasterAsset.ModelList, .. master.StoryCardMasterAsset.ModelList, .. master.StoryLessonMasterAsset.ModelList, .. master.StoryLinkMasterAsset.ModelList,
            .. master.StoryEventMasterAsset.ModelList, .. master.BroadcastScheduleMasterAsset.ModelList,
        ];
        var written = all.Select(static story => story.Address).Where(story => Content.Has(call.World, story.AssetPath)).ToArray();
        book.opened = [.. book.opened.Union(written.Select(static story => story.AssetPath))];
        if (asked.is_read != 0)
            book.read.AddRange(written.Where(story => !book.HasRead(story)).Select(story => new StoryBook.Entry { story = story.AssetPath, at = call.World.Time }).ToArray());
        return null;
    }
}
