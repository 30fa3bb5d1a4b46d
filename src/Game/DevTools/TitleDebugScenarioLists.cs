/*
 * Shows the stories of a master table in tabs and plays the one that is tapped. The base class
 * does the work; the sealed classes at the end only supply find, which reads a table and groups it
 * with Group.By. OnInit calls find and makes a tab for each group, selecting a tab loads its
 * stories into the one scroll list, and a tap on a row calls Play of the base class.
 */
using BRIO.Menu.Scenario;

namespace BRIO.Title;

/// <summary>The stories of one kind, with a tab for each group of them.</summary>
public abstract class TitleDebugScenarioListPresenter(Func<MasterModelManager, IEnumerable<TitleDebugScenarioListPresenter.Group>> find)
    : TitleDebugScenarioPresenterBase
{
    [Authored] private TabManager tab;
    [Authored] private SceneObject tabParent;
    [Authored] private TabButtonBase tabButton; // copied for each group
    [Authored] private ScrollView scrollRect;
    [Authored] private TitleDebugScenarioListItem listItem;

    private readonly ScrollAssistant<TitleDebugScenarioListItem> scroll = new();

    /// <summary>
    /// By keeps groups in the order in which their keys first appear, and stories in table order.
    /// The name is taken from the first row of a group, so it should rest on what the whole group
    /// shares.
    /// </summary>
    public sealed record Group(string Name, (string Text, ScenarioAddress Story)[] Stories)
    {
        /// <param name="rows">The stories.</param>
        /// <param name="key">Is the same for the stories of a group.</param>
        /// <param name="name">Names the group of a story.</param>
        /// <param name="text">Names the story.</param>
        public static IEnumerable<Group> By<TRow, TKey>(
            IEnumerable<TRow> rows, Func<TRow, TKey> key, Func<TRow, string> name, Func<TRow, string> text) where TRow : IStoryMaster =>
            rows.GroupBy(key).Select(group => new Group(name(group.First()), [.. group.Select(row => (text(row), row.Address))]));
    }

    protected override void OnInit()
    {
        // Put into an array once, because the tabs and the index given to the callback must refer
        // to the same groups.
        Group[] groups = [.. find(MasterModelManager.Instance)];
        // Has to come before a tab is selected, as Show loads into this list.
        scroll.Init(scrollRect, listItem);
        tab.SetTabDataList([.. groups.Select(group => new TabManager.TabData { tabButton = MakeTab(group.Name) })]);
        // An empty table gives no tab that could be selected first, so the list is then left
        // without stories.
        if (groups.Length > 0)
            tab.OnStart<Component>(0, (index, _, change) =>
            {
                Show(groups[index].Stories);
                change();
            }, isCallFirstSelect: true);
    }

    private TabButtonBase MakeTab(string name)
    {
        var button = tabButton.Copy(tabParent);
        button.SetTextAll(name);
        return button;
    }

    /// <summary>
    /// The row and its tap use the same index into the array of the selected group.
    /// </summary>
    private void Show((string Text, ScenarioAddress Story)[] stories) =>
        scroll.Load(stories.Length, (item, index) => item.Init(stories[index].Text, () => Play(stories[index].Story)));
}

public sealed class TitleDebugScenarioListItem : Component
{
    [Authored] private Label titleText;
    [Authored] private Button button;

    public void Init(string text, Action chosen)
    {
        titleText.Text = text;
        this.OnTap(button, chosen);
    }
}

/// <summary>
/// Keyed by both numbers, so chapter 3 of part 1 and chapter 3 of part 2 get separate tabs. A
/// chapter that is not found leaves only the part in the name.
/// </summary>
public sealed class TitleDebugMainScenarioPresenter() : TitleDebugScenarioListPresenter(static master => Group.By(master.StoryMainMasterList,
    key: static story => (story.Id, story.ChapterId),
    name: story => $"{story.Id}部 {master.GetMainStoryChapter(story.Id, story.ChapterId)?.Title}",
    text: static story => $"{story.ScenarioId}話 {story.Title}"));

/// <summary>
/// A tab for each Id, which is looked up as a heroine's. If none is found, the tab has an empty
/// name.
/// </summary>
public sealed class TitleDebugCardScenarioPresenter() : TitleDebugScenarioListPresenter(static master => Group.By(master.StoryCardMasterList,
    key: static story => story.Id,
    name: story => $"{master.GetHeroine(story.Id)?.FullName}",
    text: static story => $"ID:{story.CardMasterId}_{story.Friendship} {story.Title}"));

/// <summary>
/// Whole-number division puts ids that differ only in the last two digits together: 1201 and 1299
/// share key 12, and 1300 begins key 13.
/// </summary>
public sealed class TitleDebugLessonScenarioPresenter() : TitleDebugScenarioListPresenter(static master => Group.By(master.StoryLessonMasterList,
    key: static story => story.Id / 100,
    name: static story => $"{story.ProductId} {story.HeroineMaster?.FullName}",
    text: static story => $"ID:{story.Id} {story.HeroineMaster?.FullName} {story.Title}"));

/// <summary>
/// The constant key gathers all link stories in one tab.
/// </summary>
public sealed class TitleDebugLinkScenarioPresenter() : TitleDebugScenarioListPresenter(static master => Group.By(master.StoryLinkMasterList,
    key: static _ => 0,
    name: static _ => "リンク",
    text: static story => $"ID:{story.LinkBonusId} {story.ScenarioId} {story.Title}"));

/// <summary>
/// Tabs are named by the id with at least three digits: 7 becomes "007".
/// </summary>
public sealed class TitleDebugEventScenarioPresenter() : TitleDebugScenarioListPresenter(static master => Group.By(master.StoryEventMasterList,
    key: static story => story.Id,
    name: static story => $"{story.Id:000}",
    text: static story => $"ID:{story.Id} {story.ScenarioId} {story.Title}"));
