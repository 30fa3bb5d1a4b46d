/*
 * Collects the stories that several server answers report as opened, so that they can be shown
 * later. The Add overloads bring each kind of answer to one private method, which appends to the
 * lists. Only the server's keys are stored; the public properties look the master rows up anew on
 * each read.
 */
using Unlocked = Quill.Network.CommonLesson.ResultData;

namespace BRIO.Menu.Lesson;

/// <summary>The stories that results have opened, until the player has heard of them. They are kept as the server names them.</summary>
public sealed class UnlockedStories
{
    [Stored] private List<Unlocked.UnlockMainStoryData> main = [];
    [Stored] private List<Unlocked.UnlockStoryScenarioData> cards = [];
    [Stored] private List<Unlocked.UnlockStoryLinkSkillData> links = [];
    [Stored] private int lesson;

    private static MasterModelManager Master => MasterModelManager.Instance;

    /// <summary>
    /// The result can be shorter than the stored list, as keys without a master row are left out.
    /// </summary>
    public StoryMainMasterModel[] Main => Known(main, static story => Master.GetMainStory(story.story_id, story.chapter_no, story.story_no));
    public StoryCardMasterModel[] Cards => Known(cards, static story => Master.GetCardStory(story.character_id, story.scenario_no));
    public StoryLinkMasterModel[] Links => Known(links, static story => Master.GetLinkStory(story.link_skill_id, story.scenario_no));
    public StoryLessonMasterModel? Lesson => lesson == 0 ? null : Master.GetLessonStory(lesson);
    /// <summary>
    /// Only whether the sum is above 0 matters; the lesson's id merely stands in for a count.
    /// </summary>
    public bool HasAny => main.Count + cards.Count + links.Count + lesson > 0;

    public void Add(Unlocked data) =>
        Add(data.unlock_main_story_list, data.unlock_story_scenario_list, data.unlock_story_link_skill_list, data.unlock_story_lesson_id);

    public void Add(Api.LessonAutoResult.Answer data) =>
        Add(data.unlock_main_story_list, data.unlock_story_scenario_list, data.unlock_story_link_skill_list, data.unlock_story_lesson_id);

    /// <summary>
    /// This answer brings main stories only; the 0 leaves a lesson story from an earlier result in
    /// place.
    /// </summary>
    public void Add(Api.Story.Answer data) => Add(data.unlock_main_story_list, [], [], 0);

    private void Add(
        IEnumerable<Unlocked.UnlockMainStoryData> newMain, IEnumerable<Unlocked.UnlockStoryScenarioData> newCards,
        IEnumerable<Unlocked.UnlockStoryLinkSkillData> newLinks, int newLesson)
    {
        // Nothing is checked for repeats, so a story reported twice is listed twice.
        main.AddRange(newMain);
        cards.AddRange(newCards);
        links.AddRange(newLinks);
        if (newLesson != 0)
            lesson = newLesson;
    }

    /// <summary>
    /// OfType drops the nulls that a failed lookup gives and keeps the order of the rest.
    /// </summary>
    private static TRow[] Known<TData, TRow>(List<TData> stories, Func<TData, TRow?> find) where TRow : class =>
        [.. stories.Select(find).OfType<TRow>()];
}
