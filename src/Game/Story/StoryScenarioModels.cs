/*
 * Wraps the stories of the server's answers for display, each joined with its master data. The
 * base class holds what a list needs: title, caption and whether the story is open, unread or can
 * be opened with a key. Each subclass passes the base the master entry found by its own numbers
 * and keeps those numbers for later requests. Apart from IsUnlock, which UpdateUnlock changes once
 * a key has been spent, the properties follow the answer the model was built from.
 */
using StoryData = Quill.Network.CommonStory.StoryData;

namespace BRIO.Menu.Story;

/// <summary>A story in a list. Whether it can be read, the server says.</summary>
public abstract class StoryScenarioModel(StoryData data, IStoryMaster? master)
{
    protected static MasterModelManager Masters => MasterModelManager.Instance;

    /// <summary>Counts within its chapter.</summary>
    public int ScenarioId => data.id;
    /// <summary>
    /// Copied out of the answer so that it can change without a new request; StoryListItem watches
    /// it to take the lock away.
    /// </summary>
    public bool IsUnlock { get; private set; } = data.is_unlock;
    public bool IsUnread => data.is_unread;
    /// <summary>
    /// A closed story is not new even if unread. When a key opens an unread one, this turns true by
    /// itself.
    /// </summary>
    public bool IsNew => IsUnlock && IsUnread;

    /// <summary>The story before it has been read.</summary>
    public bool IsPrevRead => data.is_prev_read;

    /// <summary>A key opens it.</summary>
    public bool IsItemUnlock { get; protected init; }

    /// <summary>
    /// A story without a master entry gets an empty title here, while the Master properties of the
    /// subclasses expect the entry to exist.
    /// </summary>
    public string Title => master?.Title ?? "";

    /// <summary>The story's number, or its origin.</summary>
    public virtual string Caption => $"第{ScenarioId}話";

    public void UpdateUnlock(bool isUnlock) => IsUnlock = isUnlock;
}

/// <summary>
/// The story's id counts only within its chapter, so part and chapter are needed to find the master
/// entry.
/// </summary>
public sealed class StoryMainScenarioModel(int partId, int chapterId, StoryData data)
    : StoryScenarioModel(data, Masters.GetMainStory(partId, chapterId, data.id))
{
    public int PartId => partId;
    public int ChapterId => chapterId;
    public StoryMainMasterModel Master => Masters.GetMainStory(partId, chapterId, ScenarioId)!;
}

public sealed class StoryCardScenarioModel(int heroineId, StoryData data) : StoryScenarioModel(data, Masters.GetCardStory(heroineId, data.id))
{
    public int HeroineId => heroineId;
    public StoryCardMasterModel Master => Masters.GetCardStory(heroineId, ScenarioId)!;
    public override string Caption => "";
    public CardMasterModel CardMaster => Masters.GetCard(Master.CardMasterId)!;
}

public sealed class StoryLessonScenarioModel : StoryScenarioModel
{
    private readonly Api.StoryLessonList.Answer.StoryData data;

    public StoryLessonScenarioModel(int heroineId, Api.StoryLessonList.Answer.StoryData data) : base(data.story, Masters.GetLessonStory(data.story.id)) =>
        (HeroineId, this.data, IsItemUnlock) = (heroineId, data, data.is_item_unlock);

    public int HeroineId { get; }

    /// <summary>
    /// LessonName reads lesson_id as the number of an event when IsEvent is set and of a product
    /// otherwise. If neither is found the name is empty and only the chapter part remains.
    /// </summary>
    public override string Caption => $"{LessonName}　Chapter{LessonChapterId}";

    /// <summary>Whether the story comes from the lessons of an event.</summary>
    public bool IsEvent => data.is_event;
    public int LessonChapterId => data.lesson_chapter_id;
    public StoryLessonMasterModel Master => Masters.GetLessonStory(ScenarioId)!;

    /// <summary>The work or the event that was rehearsed.</summary>
    public string LessonName => (IsEvent ? Masters.GetEventMaster(data.lesson_id)?.Name : Masters.GetProduct(data.lesson_id)?.Name) ?? "";
}

public sealed class StoryLinkScenarioModel(int linkSkillId, StoryData data) : StoryScenarioModel(data, Masters.GetLinkStory(linkSkillId, data.id))
{
    public int LinkSkillId => linkSkillId;
    public override string Caption => LinkSkillMaster.Name;
    public LinkBonusMasterModel LinkSkillMaster => Masters.GetLinkBonus(linkSkillId)!;
}

public sealed class StoryEventScenarioModel : StoryScenarioModel
{
    /// <summary>
    /// Takes the key permission from the answer. The other constructor leaves IsItemUnlock false,
    /// so a closed story built by it leads to the release info and not to the key popup.
    /// </summary>
    public StoryEventScenarioModel(int storyEventId, Api.StoryEventList.Answer.StoryData data)
        : base(data.story, Masters.GetEventStory(storyEventId, data.story.id)) =>
        (StoryEventId, IsItemUnlock) = (storyEventId, data.is_item_unlock);

    /// <summary>A story that opens with points, in an event or by a recording.</summary>
    public StoryEventScenarioModel(int storyEventId, StoryData data) : base(data, Masters.GetEventStory(storyEventId, data.id)) => StoryEventId = storyEventId;

    public int StoryEventId { get; }
    public StoryEventMasterModel Master => Masters.GetEventStory(StoryEventId, ScenarioId)!;
}

/// <summary>An evening of live shows, to be heard again.</summary>
public sealed class StoryBroadcastScenarioModel : StoryScenarioModel
{
    private readonly Api.StoryBroadcastList.Answer.BroadcastData data;

    /// <summary>
    /// The base needs a StoryData, which an evening's answer does not have, so the static DataOf
    /// builds one before the fields are set. IsItemUnlock is true for each evening, without asking
    /// the answer.
    /// </summary>
    public StoryBroadcastScenarioModel(int chapterId, int eventId, Api.StoryBroadcastList.Answer.BroadcastData data)
        : base(DataOf(data), Masters.GetBroadcastSchedule(eventId, data.day_count)) =>
        (ChapterId, EventId, this.data, IsItemUnlock) = (chapterId, eventId, data, true);

    /// <summary>
    /// The day serves as the story's id and visibility as its unlock state. is_prev_read is not
    /// set, so IsPrevRead keeps the default.
    /// </summary>
    private static StoryData DataOf(Api.StoryBroadcastList.Answer.BroadcastData data) =>
        new() { id = data.day_count, is_unlock = data.is_visible, is_unread = data.is_unread };

    /// <summary>The number of the event, among the stories.</summary>
    public int ChapterId { get; }
    public int EventId { get; }
    /// <summary>
    /// The same number as ScenarioId, because DataOf put day_count there; day 3 has the caption 3日目
    /// with a larger 3.
    /// </summary>
    public int DayCount => ScenarioId;
    public override string Caption => $"<size=55>{DayCount}</size>日目";
    public int PartCount => data.part_count;
    public int[] HeroineIds => data.heroine_id_list;
}
