/*
 * Wraps the server's chapter data for the lists, with one type for each kind of owner. The base
 * passes on the id, the lock and the unread count, and the subclasses add a title and a picture,
 * usually found through that id. What ChapterId stands for therefore depends on the type: a
 * chapter, a heroine or an entry that leads to an event. The performance and the broadcast events
 * build their own ChapterData, so that the same list can show them.
 */
namespace BRIO.Menu.Story;

/// <summary>The owner of stories: a chapter, a heroine or an event.</summary>
public abstract class StoryChapterModel(Api.CommonStory.ChapterData data)
{
    protected static MasterModelManager Masters => MasterModelManager.Instance;

    public int ChapterId => data.id;
    public bool IsUnlock => data.is_unlock;
    public int UnreadCount => data.unread_count;

    public abstract string Title { get; }

    /// <summary>Each read makes a new handle, which its reader loads and releases.</summary>
    public abstract ResourceCommand<Sprite> ImageResourceCmd { get; }
}

/// <summary>
/// The part is passed in separately because the master data finds a chapter by part and id
/// together. An unknown chapter gets an empty title instead of an exception.
/// </summary>
public sealed class StoryMainChapterModel(int partId, Api.CommonStory.ChapterData data) : StoryChapterModel(data)
{
    public int PartId => partId;
    public override string Title => Masters.GetMainStoryChapter(partId, ChapterId)?.Title ?? "";
    public override ResourceCommand<Sprite> ImageResourceCmd => new(ResourceType.Story, ChapterId);
}

public abstract class StoryHeroineModel(Api.CommonStory.ChapterData data) : StoryChapterModel(data)
{
    /// <summary>
    /// For heroines the server's chapter id is the heroine's id.
    /// </summary>
    public int HeroineId => ChapterId;
    /// <summary>
    /// The heroine must be in the master data, because Title reads her name without a check.
    /// </summary>
    public HeroineMasterModel HeroineMaster => Masters.GetHeroine(HeroineId)!;
    public override string Title => HeroineMaster.FullName;
}

public sealed class StoryCardHeroineModel(Api.CommonStory.ChapterData data) : StoryHeroineModel(data)
{
    public override ResourceCommand<Sprite> ImageResourceCmd => new(ResourceType.StoryCardHeroineSprite, HeroineId);
}

public sealed class StoryLessonHeroineModel(Api.CommonStory.ChapterData data) : StoryHeroineModel(data)
{
    public override ResourceCommand<Sprite> ImageResourceCmd => new(ResourceType.StoryLessonHeroineSprite, HeroineId);
}

public sealed class StoryEventChapterModel(Api.CommonStory.ChapterData data) : StoryChapterModel(data)
{
    /// <summary>
    /// Takes two steps: ChapterId finds the story event's entry, and that entry names the event
    /// whose title and picture are used. Both entries must exist.
    /// </summary>
    public int EventId => Masters.GetStoryEventManager(ChapterId)!.EventId;
    public override string Title => Masters.GetEventMaster(EventId)!.Name;
    public override ResourceCommand<Sprite> ImageResourceCmd => new(ResourceType.EventStory, EventId);
}

/// <summary>The stories of all links, which have no chapters.</summary>
public sealed record StoryLinkSkillModel(bool IsUnlock, int UnreadCount);

/// <summary>The agency before an audience, which can be heard at any time.</summary>
public sealed class StoryPerformanceModel() : StoryChapterModel(new Api.CommonStory.ChapterData { is_unlock = true })
{
    // Written out here, since this chapter has no id of its own to look a title up by.
    public override string Title => "公開録音「雨の、おりた駅」";
    public override ResourceCommand<Sprite> ImageResourceCmd => new(ResourceType.BroadcastThumbnail, 0, 1);
}

/// <summary>An event whose live shows can be heard again.</summary>
public sealed class StoryBroadcastEventModel(Api.Story.Answer.BroadcastData data)
    : StoryChapterModel(new Api.CommonStory.ChapterData { id = data.story_event_id, is_unlock = true, unread_count = data.unread_count })
{
    // ChapterId is the story_event_id given to the base, so it has to be translated to the event
    // here too.
    public int EventId => Masters.GetStoryEventManager(ChapterId)!.EventId;
    public override string Title => Masters.GetEventMaster(EventId)!.Name;
    public override ResourceCommand<Sprite> ImageResourceCmd => new(ResourceType.EventStory, EventId);
}
