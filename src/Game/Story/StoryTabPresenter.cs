using BRIO.Menu.Scenario;

namespace BRIO.Menu.Story;

/// <summary>A tab for each kind of story, with the number of those that wait to be read.</summary>
public sealed class StoryTabPresenter : Component
{
    private static readonly (Story.Scene Screen, ScenarioType Type, Func<StorySceneModel, int> CountUnread)[] Tabs =
    [
        (Story.Scene.MainChapter, ScenarioType.Main, static model => StorySceneModel.CountUnread(model.StoryMainChapterList)),
        (Story.Scene.CardSelect, ScenarioType.Card, static model => StorySceneModel.CountUnread(model.StoryCardHeroineList)),
        (Story.Scene.LessonSelect, ScenarioType.LessonTalk, static model => StorySceneModel.CountUnread(model.StoryLessonHeroineList)),
        (Story.Scene.LinkScenario, ScenarioType.LinkSkill, static model => model.StoryLinkSkill.UnreadCount),
        (Story.Scene.EventChapter, ScenarioType.Event, static model => StorySceneModel.CountUnread(model.StoryEventChapterList)),
        (Story.Scene.BroadcastSelect, ScenarioType.Broadcast, static model => StorySceneModel.CountUnread(model.StoryBroadcastEventList)),
    ];

    [Authored] private TabManager tabManager;
    [Authored] private BadgeIcon[] badgeIcons = [];
    private StorySceneModel model = null!;

    /// <param name="model">The scene's.</param>
    /// <param name="type">The kind that was read last.</param>
    /// <param name="onSameTabSelect">The tab that is on is tapped.</param>
    public void Init(StorySceneModel model, ScenarioType type, Action onSameTabSelect)
    {
        this.model = model;
        for (var i = 0; i < Tabs.Length; i++)
            badgeIcons[i].SetBadgeNum(Tabs[i].CountUnread(model));
        var first = Array.FindIndex(Tabs, tab => tab.Type == (type == ScenarioType.RealEvent ? ScenarioType.Broadcast : type));
        tabManager.OnStart<Component>(Math.Max(0, first), (index, _, change) => Change(index, change), isCallFirstSelect: false, onSameTabSelect);
    }

    /// <summary>Leads to the chapters of the main story, as their tab does, and on from there.</summary>
    public void OpenMain(Action next) => Change(0, () =>
    {
        tabManager.ChangePage(0);
        this.AfterFrames(1, next);
    });

    private void Change(int index, Action change)
    {
        var tab = Tabs[index];
        model.SelectListIndex = 0;
        SequenceManager.Instance.ChangePresenter(tab.Screen, () =>
        {
            ScenarioModel.Instance.SetScenarioType(tab.Type);
            change();
        });
    }
}
