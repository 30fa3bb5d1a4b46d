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

    /// <param name="model">The scene's.</param>
    /// <param name="type">The kind that was read last.</param>
    /// <param name="onSameTabSelect">The tab that is on is tapped.</param>
    public void Init(StorySceneModel model, ScenarioType type, Action onSameTabSelect)
    {
        for (var i = 0; i < Tabs.Length; i++)
            badgeIcons[i].SetBadgeNum(Tabs[i].CountUnread(model));
        tabManager.OnStart<Component>(Math.Max(0, Array.FindIndex(Tabs, tab => tab.Type == (type == ScenarioType.RealEvent ? ScenarioType.Broadcast : type))), (index, _, change) =>
        {
            var tab = Tabs[index];
            model.SelectListIndex = 0;
            SequenceManager.Instance.ChangePresenter(tab.Screen, () =>
            {
                ScenarioModel.Instance.SetScenarioType(tab.Type);
                change();
            });
        }, isCallFirstSelect: false, onSameTabSelect);
    }
}
