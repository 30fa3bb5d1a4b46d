/*
 * Tells the player which stories the points of a recording opened, and lets them go and read. Init
 * takes the list from EventModel, fills the rows and decides what follows the popup: the caller's
 * next step, or the stories if OK is tapped.
 */
using BRIO.Menu.Story;

namespace BRIO.Menu.Event;

/// <summary>Stories that the last recording's points have opened.</summary>
public sealed class EventUnlockStoryPopup : BasePopup
{
    private readonly ScrollAssistant<EventUnlockStoryListItem> scroll = new();
    [Authored] private Button okButton;
    [Authored] private ScrollView scrollRect;
    [Authored] private EventUnlockStoryListItem listItem;

    /// <param name="closeEvent">What there is to tell next. Who goes to read hears of it when they come back.</param>
    public void Init(Action closeEvent)
    {
        var (stories, next) = (EventModel.Instance.UnlockStoryList, closeEvent);
        // Closing empties the model's list, so the same stories are not told again; the rows keep
        // the array taken above, which SetUnlockStory replaces and does not alter.
        AddCloseEvent(static _ => EventModel.Instance.SetUnlockStory(null));
        AddReleasedEvent(_ => next());
        this.OnTap(okButton, () =>
        {
            // The release handler reads next only when it runs, so this swap before Close replaces
            // the caller's step.
            next = EventTopPresenter.ReadStories;
            Close();
        });
        scroll.Init(scrollRect, listItem);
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
