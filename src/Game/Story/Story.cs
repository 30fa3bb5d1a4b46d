/*
 * Runs the scene with the lists of stories. Prepare makes one StorySceneModel, waits for its index
 * and sets up the tabs; each presenter gets that same model before it initializes, so a choice
 * made in one list is known to the next. OnStart then shows what the last reading brought, one
 * popup after another: new stories, reward items, a costume. The rewards come from the shared
 * ScenarioModel, and ShowCostume clears them.
 */
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Menu.Scenario;
using Quill.AssetBundle;

namespace BRIO.Menu.Story;

/// <summary>Where all stories are read. After each of them the player comes back to its list.</summary>
public sealed class Story : Screen<Destination>
{
    /// <summary>The screens, in the order of the scene's list.</summary>
    public enum Scene
    {
        /// <summary>
        /// The order matters beyond this enum: StoryBroadcastSelectPresenter casts BroadcastSelect
        /// to its number, 9, as the place to return to.
        /// </summary>
        MainChapter, MainScenario, CardSelect, CardScenario, LessonSelect, LessonScenario, LinkScenario, EventChapter, EventScenario,
        BroadcastSelect, BroadcastScenario,
    }

    [Authored] private Label title;
    [Authored] private StoryTabPresenter tabPresenter;
    [Authored] private ItemGetPopupController itemGetPopup;
    [Authored] private StoryGetRewardCostumePopup costumePopup;
    [Authored] private LessonActionUnlockStoryPopup unlockStoryPopup;
    private StorySceneModel model = null!;

    private static ScenarioModel Session => ScenarioModel.Instance;

    /// <summary>Opens the menu at its beginning.</summary>
    public static void Open()
    {
        // Comes before the change of scene, because Prepare hands the session's type to the tabs.
        Session.SetScenarioTypeDefault();
        SequenceManager.Instance.ChangeScene(SceneType.Story, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    protected override async Task Prepare(Destination to)
    {
        model = new StorySceneModel();
        await model.RequestIndex();
        tabPresenter.Init(model, Session.Type, BackToChapters);
    }

    protected override void OnInitializePresenter(int presenterIndex, Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        ((StoryPresenterBase)CurrentPresenter!).SetSceneModel(model);
        // Comes after the model is set, since chapter presenters read their lists from it in
        // OnAwake.
        base.OnInitializePresenter(presenterIndex, completedEvent, errorEvent);
    }

    protected override void OnPlayPresenterAnime(int presenterIndex) => title.Text = ((StoryPresenterBase)CurrentPresenter!).Heading;

    /// <summary>The tab that is on leads from a list of stories to what they belong to.</summary>
    private void BackToChapters()
    {
        // A new presenter that lies below a chapter list must be added here, or its tab will not
        // lead back. Link stories are left out because they have no chapters.
        var isInChapter = CurrentPresenter is StoryMainScenarioPresenter or StoryCardScenarioPresenter or StoryLessonScenarioPresenter
            or StoryEventScenarioPresenter or StoryBroadcastScenarioPresenter;
        if (isInChapter)
            SequenceManager.Instance.Back();
    }

    // Rewards of the last story

    protected override void OnStart()
    {
        if (!model.NewStories.HasAny)
        {
            ShowRewards();
            return;
        }
        var news = PopupManager.Instance.Open(unlockStoryPopup);
        news.Init(model.NewStories, static () => { }, () =>
        {
            // Goes by the first new main story. If its chapter is not in the list, nothing opens.
            if (Array.Find(model.StoryMainChapterList, chapter => chapter.ChapterId == model.NewStories.Main[0].ChapterId) is not { } chapter)
                return;
            // From any other list the main tab has to open first, so the chapter is opened in its
            // callback.
            if (CurrentPresenter is StoryMainChapterPresenter)
                model.Open(chapter);
            else
                tabPresenter.OpenMain(() => model.Open(chapter));
        });
        // Rewards wait until the news popup is released, so the two do not overlap.
        news.AddReleasedEvent(_ => ShowRewards());
    }

    private void ShowRewards()
    {
        // Without items to show, an existing reward list still goes through ShowCostume, which
        // clears it.
        if (Session.IsRewardItem)
            itemGetPopup.Open(Session.GetRewardItems(), "ストーリー読了報酬が\nプレゼントボックスに送られました。", ShowCostume);
        else if (Session.GetRewardItemList is not null)
            ShowCostume();
    }

    private void ShowCostume()
    {
        if (Session.GetRewardCostumeItem() is { } costume)
            PopupManager.Instance.Open(costumePopup).Init(costume, () => GoToPortal(costume));
        // Cleared even when there is no costume, so that the same rewards are not shown at the
        // next start. The popup's callback holds its own reference to the costume.
        Session.ClearRewardList();
    }

    private static void GoToPortal(ItemModel costume) => SequenceManager.Instance.ChangeScene(
        MasterModelManager.Instance.GetHeroineCostume(costume.Id) is { } worn ? new Portal.Portal.To(worn.HeroineId) : new Destination(SceneType.Portal, 1));
}
