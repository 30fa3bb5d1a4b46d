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
    public StoryLinkSkillModel StoryLinkSkill { get; private set; } = new(false, 0);
    public StoryEventChapterModel[] StoryEventChapterList { get; private set; } = [];

    public StoryBroadcastEventModel[] StoryBroadcastEventList { get; private set; } = [];

    // Of the chosen chapter, heroine or event
    public StoryMainScenarioModel[] StoryMainScenarioList { get; private set; } = [];
    public StoryCardScenarioModel[] StoryCardScenarioList { get; private set; } = [];
    public StoryLessonScenarioModel[] StoryLessonScenarioList { get; private set; } = [];
    public StoryLinkScenarioModel[] StoryLinkScenarioList { get; private set; } = [];
    public StoryEventScenarioModel[] StoryEventScenarioList { get; private set; } = [];

    public StoryBroadcastScenarioModel[] StoryBroadcastScenarioList { get; private set; } = [];

    public StoryMainChapterModel? SelectMainModel { get; set; } = Session.SelectMainModel;
    public StoryCardHeroineModel? SelectCardModel { get; set; } = Session.SelectCardModel;
    public StoryLessonHeroineModel? SelectLessonModel { get; set; } = Session.SelectLessonModel;
    public StoryEventChapterModel? SelectEventModel { get; set; } = Session.SelectEventModel;

    public StoryBroadcastEventModel? SelectBroadcastModel { get; set; } = Session.SelectBroadcastModel;

    /// <summary>Where the story that was read last stands in its list.</summary>
    public int SelectListIndex { get; set; } = Session.SelectListIndex;

    /// <summary>The key that opens a story before its time.</summary>
    public ItemModel UnlockItem { get; private set; } = new(ItemTypeId.UsableStoryUnlock, 0);

    /// <summary>Those of the main story that can be read since the last visit.</summary>
    public UnlockedStories NewStories { get; } = new();

    public void RequestIndex(Action onCompleted, Api.ErrorDelegate onError)
    {
        if (!GameModel.IsTutorialEnd)
        {
            onCompleted();
            return;
        }
        var command = new Api.Story();
        command.Play(() =>
        {
            var answer = command.ResponseData;
            StoryMainChapterList = [.. answer.main_part_list.Take(1).SelectMany(static part => part.chapter_list.Select(chapter => new StoryMainChapterModel(part.part_id, chapter)))];
            StoryCardHeroineList = Array.ConvertAll(answer.card_list, static heroine => new StoryCardHeroineModel(heroine));
            StoryLessonHeroineList = Array.ConvertAll(answer.lesson_list, static heroine => new StoryLessonHeroineModel(heroine));
            StoryEventChapterList = Array.ConvertAll(answer.event_list, static held => new StoryEventChapterModel(held));
            StoryBroadcastEventList = Array.ConvertAll(answer.broadcast_list, static held => new StoryBroadcastEventModel(held));
            StoryLinkSkill = new(answer.link_info.is_unlock, answer.link_info.unread_count);
            UnlockItem = new ItemModel(answer.unlock_item);
            NewStories.Add(answer);
            if (StoryLinkSkill.UnreadCount + CountUnread(StoryMainChapterList) + CountUnread(StoryCardHeroineList) + CountUnread(StoryLessonHeroineList) + CountUnread(StoryEventChapterList) == 0)
                NoticeModel.Instance.Remove(NoticeId.UnreadStory);
            onCompleted();
        }, onError);
    }

    /// <summary>Shows the stories of a chapter.</summary>
    public void Open(StoryMainChapterModel chapter)
    {
        (SelectMainModel, SelectListIndex) = (chapter, 0);
        Session.SetSelectModel(chapter);
        SequenceManager.Instance.ChangePresenter(Story.Scene.MainScenario);
    }

    public static int CountUnread(StoryChapterModel[] chapters) => chapters.Sum(static chapter => chapter.UnreadCount);

    // Stories

    public void RequestMainList(Action onCompleted, Api.ErrorDelegate onError)
    {
        if (!GameModel.IsTutorialEnd)
        {
            // Only the one that comes next.
            SelectMainModel = new StoryMainChapterModel(1, new() { is_unlock = true });
            StoryMainScenarioList = [new StoryMainScenarioModel(1, 0, new() { id = TutorialManager.GetStoryId(), is_unlock = true })];
            onCompleted();
            return;
        }
        if ((SelectMainModel ??= FindRead(StoryMainChapterList)) is not { } chapter)
        {
            onCompleted();
            return;
        }
        var command = new Api.StoryMainList(chapter.PartId, chapter.ChapterId);
        command.Play(() =>
        {
            StoryMainScenarioList = Array.ConvertAll(command.ResponseData.story_list, story => new StoryMainScenarioModel(chapter.PartId, chapter.ChapterId, story));
            onCompleted();
        }, onError);
    }

    public void RequestCardList(Action onCompleted, Api.ErrorDelegate onError)
    {
        if ((SelectCardModel ??= FindRead(StoryCardHeroineList)) is not { } heroine)
        {
            onCompleted();
            return;
        }
        var command = new Api.StoryCardList(heroine.HeroineId);
        command.Play(() =>
        {
            StoryCardScenarioList = Array.ConvertAll(command.ResponseData.story_list, story => new StoryCardScenarioModel(heroine.HeroineId, story));
            onCompleted();
        }, onError);
    }

    public void RequestLessonList(Action onCompleted, Api.ErrorDelegate onError)
    {
        if ((SelectLessonModel ??= FindRead(StoryLessonHeroineList)) is not { } heroine)
        {
            onCompleted();
            return;
        }
        var command = new Api.StoryLessonList(heroine.HeroineId);
        command.Play(() =>
        {
            StoryLessonScenarioList = Array.ConvertAll(command.ResponseData.story_list, story => new StoryLessonScenarioModel(heroine.HeroineId, story));
            onCompleted();
        }, onError);
    }

    public void RequestLinkList(Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.StoryLinkList();
        command.Play(() =>
        {
            StoryLinkScenarioList = Array.ConvertAll(command.ResponseData.story_list, static story => new StoryLinkScenarioModel(story.link_skill_id, story.story));
            onCompleted();
        }, onError);
    }

    public void RequestEventList(Action onCompleted, Api.ErrorDelegate onError)
    {
        if ((SelectEventModel ??= FindRead(StoryEventChapterList)) is not { } held)
        {
            onCompleted();
            return;
        }
        var command = new Api.StoryEventList(held.ChapterId);
        command.Play(() =>
        {
            StoryEventScenarioList = Array.ConvertAll(command.ResponseData.story_list, story => new StoryEventScenarioModel(held.ChapterId, story));
            onCompleted();
        }, onError);
    }

    public void RequestBroadcastList(Action onCompleted, Api.ErrorDelegate onError)
    {
        if ((SelectBroadcastModel ??= FindRead(StoryBroadcastEventList)) is not { } held)
        {
            onCompleted();
            return;
        }
        var command = new Api.StoryBroadcastList(held.ChapterId);
        command.Play(() =>
        {
            StoryBroadcastScenarioList = Array.ConvertAll(command.ResponseData.broadcast_list, evening => new StoryBroadcastScenarioModel(held.ChapterId, held.EventId, evening));
            onCompleted();
        }, onError);
    }

    /// <summary>Nobody has chosen here: the player comes back from a story, or from an event.</summary>
    private static T? FindRead<T>(T[] chapters) where T : StoryChapterModel =>
        Array.Find(chapters, static chapter => chapter.ChapterId == Session.ChapterId) ?? chapters.FirstOrDefault();

    // Keys

    public void RequestLessonUnlock(StoryLessonScenarioModel story, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.StoryLessonUnlock(story.HeroineId, story.ScenarioId);
        command.Play(() => Unlock(story, command.ResponseData.unlock_item, onCompleted), onError);
    }

    public void RequestEventUnlock(StoryEventScenarioModel story, Action onCompleted, Api.ErrorDelegate onError) => RequestEventUnlock(story.StoryEventId, story, onCompleted, onError);
    public void RequestBroadcastUnlock(StoryBroadcastScenarioModel evening, Action onCompleted, Api.ErrorDelegate onError) => RequestEventUnlock(evening.ChapterId, evening, onCompleted, onError);

    private void RequestEventUnlock(int storyEventId, StoryScenarioModel story, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.StoryEventUnlock(storyEventId, story.ScenarioId);
        command.Play(() => Unlock(story, command.ResponseData.unlock_item, onCompleted), onError);
    }

    private void Unlock(StoryScenarioModel story, Api.Common.ItemData keys, Action onCompleted)
    {
        UnlockItem = new ItemModel(keys);
        UserModelManager.Instance.SetItemData(keys);
        story.UpdateUnlock(true);
        onCompleted();
    }
}
