using BRIO.Menu.Scenario;
using Quill.AssetBundle;
using RefineType = BRIO.UserSaveData.StoryRefineType;

namespace BRIO.Menu.Story;

/// <summary>A list of stories. One that is open is read, and then the player comes back to it; a closed one says how it opens.</summary>
public abstract class StoryListPresenter<TStory> : StoryPresenterBase where TStory : StoryScenarioModel
{
    private readonly ScrollAssistant<StoryListItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private StoryListItem listItem;

    /// <summary>Shows only what can be read and has not been.</summary>
    [Authored] private TabButtonBase refineButton;
    [Authored] private SceneObject noneDataObj;
    [Authored] private Image? chapterImage;
    [Authored] private Label? chapterTitle;
    [Authored] private StoryReleaseInfoPopup releaseInfoPopup;
    [Authored] private StoryEventUnlockConfirmPopup? unlockConfirmPopup;

    protected static ScenarioModel Session => ScenarioModel.Instance;

    protected abstract Story.Scene Screen { get; }
    protected abstract RefineType Refine { get; }

    /// <summary>All of them, as the server tells them.</summary>
    protected abstract TStory[] Stories { get; }

    /// <summary>The chapter, heroine or event to which all stories of the list belong.</summary>
    protected virtual StoryChapterModel? Chapter => null;

    protected abstract Task Request();

    /// <summary>Hands a story over; when it has been loaded, it is read.</summary>
    protected abstract void Load(TStory story, int listIndex, Action onCompleted);

    /// <summary>Opens the scene of a story that was handed over.</summary>
    protected virtual void Read(TStory story) => SequenceManager.Instance.ChangeScene(SceneType.Scenario, SceneLoadMode.Additive, LoadType.Auto, null);

    /// <summary>Whether it stays when the player looks for what is new.</summary>
    protected virtual bool IsWorthALook(TStory story) => story.IsNew;

    protected abstract void Explain(StoryReleaseInfoPopup popup, TStory story);

    /// <summary>Chooses and sorts what is shown.</summary>
    protected virtual IEnumerable<TStory> Arrange(IEnumerable<TStory> stories) => stories;

    /// <summary>Opens a story with a key.</summary>
    protected virtual Task Unlock(TStory story) => Task.CompletedTask;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        refineButton.ClickAsObservableWithTime.Subscribe(_ =>
        {
            var saved = GameManager.Instance.SaveData;
            saved.SetStoryRefine(Refine, !saved.IsStoryRefine(Refine));
            CreateList();
        }).AddTo(this);
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent) => ScreenStep.Follow(Request, () =>
    {
        CreateList();
        SetScrollPosition();
        if (Chapter is { } chapter)
        {
            chapterTitle!.Text = chapter.Title;
            chapterImage!.Show(chapter.ImageResourceCmd);
        }
        completedEvent();
    }, errorEvent);

    protected void CreateList()
    {
        var isRefined = GameManager.Instance.SaveData.IsStoryRefine(Refine);
        refineButton.SetOn(isRefined);
        TStory[] shown = [.. Arrange(Stories.Where(story => !isRefined || IsWorthALook(story)))];
        noneDataObj.Active = shown.Length == 0;
        scroll.Init(scrollRect, listItem, bIsCheck: false);
        scroll.Add(shown.Length);
        scroll.ForLoop((item, index) =>
        {
            item.Init(shown[index], () => Model.UnlockItem.Quantity > 0);
            item.OnClickAsObservable.Subscribe(_ => Choose(shown[index])).AddTo(item);
        });
    }

    /// <summary>Brings the story that was read last to the top, as far as the list goes.</summary>
    private void SetScrollPosition()
    {
        if (Model.SelectListIndex == 0)
            return;
        LayoutQueue.Rebuild(scrollRect.Content);
        var (rows, step) = (scrollRect.Content.Get<Column>()!, listItem.Place.Height);
        var most = Math.Max(0, scrollRect.Content.Place.Height - scrollRect.Place.Height);
        var place = scrollRect.Content.Place;
        place.Position = place.Position with { Y = Math.Min((rows.Spacing + step) * Model.SelectListIndex, most) };
    }

    private void Choose(TStory story)
    {
        if (story.IsUnlock)
        {
            Session.ReturnTo = new(SceneType.Story, (int)Screen);
            Load(story, Array.IndexOf(Stories, story), () => Read(story));
        }
        else if (story.IsItemUnlock && Model.UnlockItem.Quantity > 0)
            PopupManager.Instance.Open(unlockConfirmPopup!).Init(story, Model.UnlockItem, () => Unlock(story));
        else
        {
            var popup = PopupManager.Instance.Open(releaseInfoPopup);
            Explain(popup, story);
            popup.SetPrevInfoObject(story.IsPrevRead);
        }
    }
}

/// <summary>A story in a list.</summary>
public class StoryListItem : Component
{
    /// <summary>The story's number, or its origin.</summary>
    [Authored] private Label captionText;
    [Authored] private Label titleText;
    [Authored] private Button button;
    [Authored] private SceneObject newObj;
    [Authored] private SceneObject lockObj;

    /// <summary>The player has a key that opens it.</summary>
    [Authored] private SceneObject itemUnlockIcon;

    public Observable<Unit> OnClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    /// <param name="story">The story.</param>
    /// <param name="hasKey">Whether the player could open it before its time.</param>
    public void Init(StoryScenarioModel story, Func<bool> hasKey)
    {
        (captionText.Text, titleText.Text) = (story.Caption, story.Title);
        Show(story);
        this.Watch(() => (story.IsUnlock, HasKey: hasKey()), now =>
        {
            (newObj.Active, lockObj.Active) = (story.IsNew, !now.IsUnlock);
            itemUnlockIcon.Active = story.IsItemUnlock && !now.IsUnlock && now.HasKey;
        });
    }

    /// <summary>Shows the parts that only stories of one kind have.</summary>
    protected virtual void Show(StoryScenarioModel story) { }
}
