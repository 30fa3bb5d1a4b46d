using BRIO;

namespace LocalServer;

/// <summary>Live shows that were on air: who has heard them, or has a key, can hear them again.</summary>
internal static class Archive
{
    /// <summary>The live event that is found under this number among the stories; nothing if that is an event with stories to read.</summary>
    public static int? EventOf(World world, int storyEvent)
    {
        var isToRead = Array.Exists(world.Master.StoryEventMasterAsset.ModelList, story => story.Id == storyEvent);
        return isToRead ? null : Array.Find(world.Master.StoryEventManagerMasterAsset.ModelList, stories => stories.Id == storyEvent)?.EventId;
    }

    /// <summary>For the sample account of a year, which has heard nearly all evenings.</summary>
    public static void Advance(Account account, MasterAssets master)
    {
        const int missed = 2;
        var evenings = master.BroadcastScheduleMasterAsset.ModelList;
        account.Get<BroadcastBook>().seasons = [.. evenings.DistinctBy(static evening => evening.Id).Select(static evening => new BroadcastBook.Season
        {
            held = evening.Id, has_visited = true,
        })];
        foreach (var evening in evenings.Where(static evening => evening.StoryId != missed))
            account.Get<StoryBook>().Open(evening.Address);
    }

    /// <summary>Events of which the player can know.</summary>
    public static Api.Story.Answer.BroadcastData[] Events(Call call, Library library) =>
    [
        .. from stories in call.World.Master.StoryEventManagerMasterAsset.ModelList
           where EventOf(call.World, stories.Id) is not null
           let evenings = Aired(call, library, stories.EventId).ToArray()
           where evenings.Length > 0
           select new Api.Story.Answer.BroadcastData { story_event_id = stories.Id, unread_count = evenings.Count(static evening => evening.IsNew) },
    ];

    /// <summary>The evenings that were on air while the player knew of the event, and those that they have heard before.</summary>
    public static IEnumerable<Library.Entry<BroadcastScheduleMasterModel>> Aired(Call call, Library library, int held)
    {
        var season = call.Account.Get<BroadcastBook>().seasons.Find(season => season.held == held && season.has_visited);
        return library.Broadcasts.Where(evening => evening.Chapter == held && (evening.Story.is_unlock || WasOnAir(evening.Row)));

        bool WasOnAir(BroadcastScheduleMasterModel row) => season is not null && new Evening(row, season.start).StartAt <= call.World.Time;
    }
}

internal sealed class StoryBroadcastList() : Handler<Api.StoryBroadcastList.RequestBody>("story/broadcast_list")
{
    protected override Api.StoryBroadcastList.Answer Answer(Call call, Api.StoryBroadcastList.RequestBody asked) => new()
    {
        broadcast_list = Archive.EventOf(call.World, asked.story_event_id) is not { } held ? [] :
        [
            .. Archive.Aired(call, new Library(call), held).Select(static evening => new Api.StoryBroadcastList.Answer.BroadcastData
            {
                day_count = evening.Row.StoryId, part_count = evening.Row.PartCount, heroine_id_list = evening.Row.HeroineIds,
                is_visible = evening.Story.is_unlock, is_unread = evening.Story.is_unread,
            }),
        ],
    };
}
