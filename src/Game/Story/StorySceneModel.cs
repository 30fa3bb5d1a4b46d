/*
 * Holds the state that the screens of the story menu share: the chapters, the stories of the
 * chosen chapter, the choices and the keys. RequestIndex fills the chapter lists, then a screen's
 * list request loads the stories of the selected chapter, falling back on those lists when nothing
 * is selected. Selections start from ScenarioModel, so a new instance takes up where the session
 * stands. The unlock requests change a story and the key count in place, without loading the list
 * again.
 */
using BRIO.Menu.Lesson;
using BRIO.Menu.Scenario;

namespace BRIO.Menu.Story;

/// <summary>All stories, as the server tells of them for each visit, and what the player has chosen among them.</summary>
public sealed class StorySceneModel
{
    private static ScenarioModel Session => ScenarioModel.Instance;

    public StoryMainChapterModel[] StoryMainChapterList { get; private set; } = [];
    public StoryCardHeroineModel[] StoryCardHeroineList { get; private set; } = [];
    public StoryLessonHeroineModel[] StoryLessonHeroineList { get; private set; } = [];
    /// <summary>
    /// Closed and without unread stories until RequestIndex has an answer.
    /// </summary>
    public StoryLinkSkillModel StoryLinkSkill { get; private set; } = new(false, 0);
    public StoryEventChapterModel[] StoryEventChapterList { get; private set; } = [];

    public StoryBroadcastEventModel[] StoryBroadcastEventList { get; private set; } = [];

    // Stories of the chosen chapter, heroine or event
    public StoryMainScenarioModel[] StoryMainScenarioList { get; private set; } = [];
    public StoryCardScenarioModel[] StoryCardScenarioList { get; private set; } = [];
    public StoryLessonScenarioModel[] StoryLessonScenarioList { get; private set; } = [];
    public StoryLinkScenarioModel[] StoryLinkScenarioList { get; private set; } = [];
    public StoryEventScenarioModel[] StoryEventScenarioList { get; private set; } = [];

    public StoryBroadcastScenarioModel[] StoryBroadcastScenarioList { get; private set; } = [];

    /// <summary>
    /// Read from the session when the model is created, not followed afterwards; later choices have
    /// to be written to both, as Open does.
    /// </summary>
    public StoryMainChapterModel? SelectMainModel { get; set; } = Session.SelectMainModel;
    public StoryCardHeroineModel? SelectCardModel { get; set; } = Session.SelectCardModel;
    public StoryLessonHeroineModel? SelectLessonModel { get; set; } = Session.SelectLessonModel;
    public StoryEventChapterModel? SelectEventModel { get; set; } = Session.SelectEventModel;

    public StoryBroadcastEventModel? SelectBroadcastModel { get; set; } = Session.SelectBroadcastModel;

    /// <summary>Where the story that was read last stands in its list.</summary>
    public int SelectListIndex { get; set; } = Session.SelectListIndex;

    /// <summary>The key that opens a story before its time.</summary>
    public ItemModel UnlockItem { get; private set; } = new(ItemTypeId.UsableStoryUnlock, 0);

    /// <summary>Stories of the main story that can be read since the last visit.</summary>
    public UnlockedStories NewStories { get; } = new();

    /// <summary>
    /// Replaces the chapter lists, link state and keys together from one answer. During the
    /// tutorial nothing is sent, so the lists stay empty and the key count stays 0.
    /// </summary>
    public async Task RequestIndex()
    {
        if (!GameModel.IsTutorialEnd)
            return;
        var answer = await new Api.Story().Send();
        // Only the first part is used. The list pattern also covers an answer without parts, which
        // gives an empty list instead of an index error.
        StoryMainChapterList = answer.main_part_list is [var part, ..]
            ? Array.ConvertAll(part.chapter_list, chapter => new StoryMainChapterModel(part.part_id, chapter)) : [];
        StoryCardHeroineList = Array.ConvertAll(answer.card_list, static heroine => new StoryCardHeroineModel(heroine));
        StoryLessonHeroineList = Array.ConvertAll(answer.lesson_list, static heroine => new StoryLessonHeroineModel(heroine));
        StoryEventChapterList = Array.ConvertAll(answer.event_list, static held => new StoryEventChapterModel(held));
        StoryBroadcastEventList = Array.ConvertAll(answer.broadcast_list, static held => new StoryBroadcastEventModel(held));
        StoryLinkSkill = new(answer.link_info.is_unlock, answer.link_info.unread_count);
        UnlockItem = new ItemModel(answer.unlock_item);
        NewStories.Add(answer);
        // Sums link, main, card, lesson and event stories; evenings are not counted. With 1 unread
        // link story and 2 in the main story the sum is 3 and the notice stays.
        var unread = StoryLinkSkill.UnreadCount + CountUnread(StoryMainChapterList) + CountUnread(StoryCardHeroineList)
            + CountUnread(StoryLessonHeroineList) + CountUnread(StoryEventChapterList);
        if (unread == 0)
            NoticeModel.Instance.Remove(NoticeId.UnreadStory);
    }

    /// <summary>Shows the stories of a chapter.</summary>
    public void Open(StoryMainChapterModel chapter)
    {
        (SelectMainModel, SelectListIndex) = (chapter, 0);
        // The session gets the same chapter before the screen changes, so that a scene model
        // created later starts with it.
        Session.SetSelectModel(chapter);
        SequenceManager.Instance.ChangePresenter(Story.Scene.MainScenario);
    }

    /// <summary>
    /// Array covariance lets the lists of each chapter type be passed as they are. An empty list
    /// adds 0.
    /// </summary>
    public static int CountUnread(StoryChapterModel[] chapters) => chapters.Sum(static chapter => chapter.UnreadCount);

    // Stories

    public async Task RequestMainList()
    {
        // Sends no request: an open chapter and one open story are made up locally.
        // SelectMainModel has to be set as well, because the presenter reads the chapter title
        // from it and passes it to the session.
        if (!GameModel.IsTutorialEnd)
        {
            // Only the one that comes next.
            SelectMainModel = new StoryMainChapterModel(1, new() { is_unlock = true });
            // The story belongs to part 1, chapter 0; only its id moves on with the tutorial.
            StoryMainScenarioList = [new StoryMainScenarioModel(1, 0, new() { id = TutorialManager.GetStoryId(), is_unlock = true })];
        }
        else if ((SelectMainModel ??= FindRead(StoryMainChapterList)) is { } chapter)
            StoryMainScenarioList = Array.ConvertAll((await new Api.StoryMainList(chapter.PartId, chapter.ChapterId).Send()).story_list,
                story => new StoryMainScenarioModel(chapter.PartId, chapter.ChapterId, story));
    }

    /// <summary>
    /// As in the other requests with a selection, the operator stores what FindRead returns, so the
    /// screen finds its heroine afterwards. FindRead looks for the session's ChapterId: if that is
    /// 4 and the list holds 1 to 3, the first entry is taken. With an empty list nothing is sent
    /// and the story list stays as it was.
    /// </summary>
    public async Task RequestCardList()
    {
        if ((SelectCardModel ??= FindRead(StoryCardHeroineList)) is { HeroineId: var id })
            StoryCardScenarioList = Array.ConvertAll((await new Api.StoryCardList(id).Send()).story_list, story => new StoryCardScenarioModel(id, story));
    }

    public async Task RequestLessonList()
    {
        if ((SelectLessonModel ??= FindRead(StoryLessonHeroineList)) is { HeroineId: var id })
            StoryLessonScenarioList = Array.ConvertAll((await new Api.StoryLessonList(id).Send()).story_list, story => new StoryLessonScenarioModel(id, story));
    }

    /// <summary>
    /// Needs no selection, since one answer covers the stories of all link skills; each story
    /// brings the skill id that its master lookup needs.
    /// </summary>
    public async Task RequestLinkList()
    {
        var answer = await new Api.StoryLinkList().Send();
        StoryLinkScenarioList = Array.ConvertAll(answer.story_list, static story => new StoryLinkScenarioModel(story.link_skill_id, story.story));
    }

    public async Task RequestEventList()
    {
        if ((SelectEventModel ??= FindRead(StoryEventChapterList)) is { ChapterId: var id })
            StoryEventScenarioList = Array.ConvertAll((await new Api.StoryEventList(id).Send()).story_list, story => new StoryEventScenarioModel(id, story));
    }

    public async Task RequestBroadcastList()
    {
        // The request goes by ChapterId, but the evenings also need EventId, with which the
        // broadcast schedule is looked up.
        if ((SelectBroadcastModel ??= FindRead(StoryBroadcastEventList)) is { } held)
            StoryBroadcastScenarioList = Array.ConvertAll((await new Api.StoryBroadcastList(held.ChapterId).Send()).broadcast_list,
                evening => new StoryBroadcastScenarioModel(held.ChapterId, held.EventId, evening));
    }

    /// <summary>The chapter of the last story, or the first chapter, for a player who has chosen none here.</summary>
    private static T? FindRead<T>(T[] chapters) where T : StoryChapterModel =>
        Array.Find(chapters, static chapter => chapter.ChapterId == Session.ChapterId) ?? chapters.FirstOrDefault();

    // Keys

    public async Task RequestLessonUnlock(StoryLessonScenarioModel story) =>
        Unlock(story, (await new Api.StoryLessonUnlock(story.HeroineId, story.ScenarioId).Send()).unlock_item);

    /// <summary>
    /// The presenter calls this through the confirm popup. If Send throws, Unlock is not reached,
    /// so story and keys keep their state.
    /// </summary>
    public async Task RequestEventUnlock(StoryEventScenarioModel story) =>
        Unlock(story, (await new Api.StoryEventUnlock(story.StoryEventId, story.ScenarioId).Send()).unlock_item);

    /// <summary>
    /// Evenings share the request of the event stories: ChapterId takes the place of the story
    /// event and ScenarioId, which is the day, that of the story.
    /// </summary>
    public async Task RequestBroadcastUnlock(StoryBroadcastScenarioModel evening) =>
        Unlock(evening, (await new Api.StoryEventUnlock(evening.ChapterId, evening.ScenarioId).Send()).unlock_item);

    /// <summary>
    /// Common end of the three key requests, run only once the server has answered.
    /// </summary>
    private void Unlock(StoryScenarioModel story, Api.Common.ItemData keys)
    {
        // The count comes from the answer and is not reduced by one here. A new object is stored,
        // so callers have to read UnlockItem afresh, as the list rows do through their hasKey
        // delegate.
        UnlockItem = new ItemModel(keys);
        // Keeps the player's general item data in step with the key count of this menu.
        UserModelManager.Instance.SetItemData(keys);
        // Changes the model that the list already shows, so its row can drop the lock without a
        // new request.
        story.UpdateUnlock(true);
    }
}
