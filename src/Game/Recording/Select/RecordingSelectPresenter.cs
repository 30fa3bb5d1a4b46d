/*
 * Runs the screen on which a work, a chapter and a level are chosen. OnAwake starts ShowWorks,
 * which fetches the list and then builds strip, campaign button and pages from it. After that each
 * choice is written to the model first and the views are drawn from the model. Strip and swipe
 * both report to GoTo, while FillPage connects a page to SelectChapter and SelectLevel.
 * GoToPreparation hands the choice to the session and changes the scene.
 */
using Quill.AssetBundle;

namespace BRIO.Menu.Recording;

/// <summary>Works in a strip and as pages, which follow each other. What is chosen there leads on to its preparation.</summary>
public sealed class RecordingSelectPresenter : PresenterBase
{
    [Authored] private RecordingSelectProductSelector productSelector;
    [Authored] private PageSwipeController swipe;
    [Authored] private RecordingSelectContents contents;
    [Authored] private Button toRecordingPrepareButton;
    [Authored] private Button lessonButton;
    [Authored] private Event.CampaignButton campaign;

    /// <summary>Says how a closed work opens.</summary>
    [Authored] private SceneObject lockObject;
    [Authored] private Label lockMessage;

    [Authored] private RecordingShowingUnlockPopup showingUnlockPopup;
    [Authored] private RecordingShowingUnlockAllPopup showingUnlockAllPopup;
    private readonly RecordingSelectSceneModel model = new();

    private static RecordingModel Session => RecordingModel.Instance;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        this.OnTap(toRecordingPrepareButton, GoToPreparation);
        this.OnTap(lessonButton, GoToLesson);
        ScreenStep.Follow(ShowWorks, completedEvent, errorEvent);
    }

    private async Task ShowWorks()
    {
        // This has to come first: until it returns, ProductList is empty and ProductIndex is -1.
        // It also sets the session's campaign, which is used below.
        await model.RequestRecordingIndex();
        productSelector.Init(model.ProductList, Session.Campaign, GoTo);
        productSelector.Select(model.ProductIndex, isAtOnce: true);
        campaign.Init(Session.Campaign, Event.CampaignContentsType.NormalRecording);
        swipe.Init(contents, model.ProductIndex, model.ProductList.Length, FillPage, GoTo, isInstantiateMain: true);
        ShowLock();
    }

    private void ShowLock()
    {
        // Lock and preparation button exclude each other, so a closed work can't be taken to its
        // preparation.
        var product = model.Product;
        (lockObject.Active, toRecordingPrepareButton.Object.Active) = (!product.IsUnlock, product.IsUnlock);
        lockMessage.Text = $"{product.Master?.Name} のいずれかのレッスンの習熟度が100%になると解放されます。";
    }

    // Works

    private void FillPage(RecordingSelectContents page, int index, bool isMain)
    {
        // The page may belong to a neighbour of the chosen work, so the work is looked up by index
        // and not taken from model.Product.
        var product = model.ProductList[index];
        var chapter = product.IsUnlock ? product.GetChapter(model.ChapterId) : product.DefaultChapter;
        (page.OnSelectChapter, page.OnSelectLevel) = (chapter => SelectChapter(page, chapter), level => SelectLevel(page, level));
        page.SetProduct(product, chapter, product.IsUnlock ? chapter.GetLevel(model.LevelType) : chapter.DefaultLevel);
    }

    /// <summary>Strip and pages go there together.</summary>
    private void GoTo(int index)
    {
        // A tap on the chosen work, or one during a move, changes nothing in the model; the strip
        // is set back to the model's choice.
        if (index == model.ProductIndex || swipe.IsChanging)
        {
            productSelector.Select(model.ProductIndex, isAtOnce: false);
            return;
        }
        // The model goes first because ShowLock reads the new work from it.
        model.SetProduct(model.ProductList[index].Id);
        productSelector.Select(index, isAtOnce: false);
        ShowLock();
        // Touches stay blocked until the callback given to DoMove disposes of this.
        var touches = UIManager.Instance.Block(this);
        swipe.DoMove(index, touches.Dispose);
    }

    // Chapters and levels

    private void SelectChapter(RecordingSelectContents page, RecordingChapterModel chapter)
    {
        // This can change the level too, if the old one is closed in the new chapter, so the level
        // is read from the model afterwards.
        model.SetRecordingChapter(chapter);
        page.SetChapter(model.Product, chapter, model.RecordingLevel);
    }

    private void SelectLevel(RecordingSelectContents page, RecordingStageModel level)
    {
        if (level.Level == model.LevelType)
            return;
        model.SetLevel(level);
        page.SetLevel(model.Product, model.RecordingChapter, level);
    }

    private async Task GoToPreparation()
    {
        if (swipe.IsChanging)
            return;
        // RequestDetail reads the stage, so it is set before. Setting the guest to null keeps the
        // code of the last one, by which RequestDetail can look for that manager again. If the
        // request throws, the scene stays.
        Session.SetStage(model.Product, model.RecordingChapter, model.RecordingLevel);
        Session.SetGuest(null);
        await Session.RequestDetail();
        SequenceManager.Instance.ChangeScene(SceneType.RecordingPreparation, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    private void GoToLesson() => Go.To(new Lesson.LessonSelect.To(LessonType.Main, model.ProductId));

    /// <summary>The last recording may have opened something in the theatre.</summary>
    public void TellNews() => RecordingShowingUnlockPopup.TellNews(showingUnlockPopup, showingUnlockAllPopup);
}
