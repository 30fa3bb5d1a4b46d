using BRIO.Menu.Story;

namespace BRIO.Menu.Event;

/// <summary>Stories that the last recording's points have opened.</summary>
public sealed class EventUnlockStoryPopup : BasePopup
{
    private readonly ScrollAssistant<EventUnlockStoryListItem> scroll = new();
    [Authored] private Button okButton;
    [Authored] private ScrollView scrollRect;
    [Authored] private EventUnlockStoryListItem listItem;

    public void Init()
    {
        var stories = EventModel.Instance.UnlockStoryList;
        AddCloseEvent(static _ => EventModel.Instance.SetUnlockStory(null));
        this.OnTap(okButton, () => Close(static _ => EventTopPresenter.ReadStories()));
        scroll.Init(scrollRect, listItem, bIsCheck: true, isStopTutorial: true, needPositionResetWhenClear: true);
        scroll.Load(stories.Length, (row, i) => row.Init(stories[i]));
    }
}

public sealed class EventUnlockStoryListItem : Component
{
    [Authored] private Label description;
    [Authored] private Label storyNumber;
    [Authored] private Label storyName;

    public void Init(StoryEventScenarioModel model) => (description.Text, storyNumber.Text, storyName.Text) =
        (MasterModelManager.Instance.GetEventMaster(EventModel.Instance.EventId)?.Name ?? "", model.Caption, $"「{model.Title}」");
}
