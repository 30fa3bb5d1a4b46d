/*
 * Gathers the stories of six master tables under their common interface and opens in the player's
 * StoryBook those whose asset the world has, marking them as read on request.
 */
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
            .. master.StoryMainMasterAsset.ModelList, .. master.StoryCardMasterAsset.ModelList, .. master.StoryLessonMasterAsset.ModelList,
            .. master.StoryLinkMasterAsset.ModelList, .. master.StoryEventMasterAsset.ModelList, .. master.BroadcastScheduleMasterAsset.ModelList,
        ];
        foreach (var story in all.Select(static story => story.Address).Where(story => Content.Has(call.World, story.AssetPath)))
        {
            book.Open(story);
            // With is_read at 0 stories are opened only. Those read before are passed over, so
            // Read is not called for them again with the present time.
            if (asked.is_read != 0 && !book.HasRead(story))
                book.Read(story, call.World.Time);
        }
        return null;
    }
}
