/*
 * Shows chapters as a scrolling list of pictures and acts on the one that is tapped. The generic
 * base fills the list in OnAwake from the subclass's Chapters and sends each tap to its Choose.
 * Choose stores the selection in the scene model that Story has set, and for events also in
 * ScenarioModel, before it changes to the presenter with the stories.
 */
using BRIO.Menu.Scenario;

namespace BRIO.Menu.Story;

/// <summary>Chapters by their pictures. One that is open leads to its stories.</summary>
public abstract class StoryChapterPresenter<TChapter> : StoryPresenterBase where TChapter : StoryChapterModel
{
    private readonly ScrollAssistant<StoryChapterListItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private StoryChapterListItem listItem;

    protected abstract TChapter[] Chapters { get; }

    protected abstract void Choose(TChapter chapter);

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // Read once and kept, because the property may build a new array each time, as the
        // broadcast list does. The row and its tap then share one model.
        var chapters = Chapters;
        scroll.Init(scrollRect, listItem, bIsCheck: false);
        scroll.Load(chapters.Length, (item, index) =>
        {
            item.Init(chapters[index]);
            // The subscription ends with the item, so no tap reaches a list that is gone.
            item.OnClickAsObservable.Subscribe(_ => Choose(chapters[index])).AddTo(item);
        });
        completedEvent();
    }
}

public sealed class StoryMainChapterPresenter : StoryChapterPresenter<StoryMainChapterModel>
{
    [Authored] private StoryReleaseInfoPopup releaseInfoPopup;

    protected override StoryMainChapterModel[] Chapters => Model.StoryMainChapterList;

    protected override void Choose(StoryMainChapterModel chapter)
    {
        if (!chapter.IsUnlock)
        {
            // The rank is kept with the stories, not the chapter, so it is read from a main story
            // of this chapter, which must exist.
            PopupManager.Instance.Open(releaseInfoPopup).InitRank(MasterModelManager.Instance.GetMainStory(chapter.PartId, chapter.ChapterId, 1)!.UnlockRank);
            return;
        }
        Model.Open(chapter);
    }
}

/// <summary>Events are never closed: their stories are.</summary>
public sealed class StoryEventChapterPresenter : StoryChapterPresenter<StoryEventChapterModel>
{
    protected override StoryEventChapterModel[] Chapters => Model.StoryEventChapterList;

    /// <summary>
    /// The list index goes back to 0, so that a position from another event's list is not carried
    /// over. Both models are set before the presenter changes.
    /// </summary>
    protected override void Choose(StoryEventChapterModel chapter)
    {
        (Model.SelectEventModel, Model.SelectListIndex) = (chapter, 0);
        ScenarioModel.Instance.SetSelectModel(chapter);
        SequenceManager.Instance.ChangePresenter(Story.Scene.EventScenario);
    }
}

public sealed class StoryBroadcastSelectPresenter : StoryChapterPresenter<StoryChapterModel>
{
    /// <summary>
    /// The performance comes last and is added on each read, so this list has an entry even without
    /// broadcast events.
    /// </summary>
    protected override StoryChapterModel[] Chapters => [.. Model.StoryBroadcastEventList, new StoryPerformanceModel()];

    protected override void Choose(StoryChapterModel chapter)
    {
        // Whatever is not a broadcast event is the performance. It has no list of stories, so it
        // is loaded directly, and the scene changes only in the callback.
        if (chapter is not StoryBroadcastEventModel held)
        {
            ScenarioModel.Instance.ReturnTo = new(SceneType.Story, (int)Story.Scene.BroadcastSelect);
            ScenarioModel.Instance.LoadPerformance(1, 1, static () => Go.To(SceneType.LiveScenario));
            return;
        }
        (Model.SelectBroadcastModel, Model.SelectListIndex) = (held, 0);
        ScenarioModel.Instance.SetSelectModel(held);
        SequenceManager.Instance.ChangePresenter(Story.Scene.BroadcastScenario);
    }
}

public sealed class StoryChapterListItem : Component
{
    [Authored] private Image storyImage;
    [Authored] private Label titleText;
    [Authored] private Button button;
    [Authored] private SceneObject lockObj;
    [Authored] private BadgeIcon badgeIcon;

    /// <summary>
    /// The half second keeps a quick double tap from choosing the chapter twice.
    /// </summary>
    public Observable<Unit> OnClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(StoryChapterModel model)
    {
        titleText.Text = model.Title;
        // Only main chapters show the lock, in step with Choose, which checks IsUnlock for them
        // alone.
        lockObj.Active = model is StoryMainChapterModel { IsUnlock: false };
        badgeIcon.SetBadgeNum(model.UnreadCount);
        storyImage.Show(model.ImageResourceCmd);
    }
}
