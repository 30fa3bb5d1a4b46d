/*
 * Runs the lesson select screen and keeps strip, pages and tabs in step with one
 * LessonSelectSceneModel. The model is loaded first, because the widgets are filled from its list
 * and its index. After that, taps and swipes end in GoTo, ChangeLessonType or OnSelectHeroine,
 * which change the model before they move what is on screen. A tap on a chapter stores the stage
 * in the session and opens the preparation scene. TellNews runs when the screen starts and again
 * after a change of tab.
 */
using BRIO.Menu.Lesson.LessonAction;
using Quill.AssetBundle;

namespace BRIO.Menu.Lesson;

/// <summary>Works of one kind in a strip and as pages, which follow each other. A chapter leads on to its preparation.</summary>
public sealed class LessonSelectPresenter : PresenterBase
{
    private const float PauseBeforeNews = 0.2f;

    /// <summary>
    /// A kind's place here is the index of its tab, so Week is tab 1. Event has no tab;
    /// LessonSelectSceneModel.Choose ignores it, so the lookup in ShowLessons finds its kind.
    /// </summary>
    private static readonly LessonType[] Tabs = [LessonType.Main, LessonType.Week];

    [Authored] private TabManager tab;
    [Authored] private LessonSelectProductSelector productSelector;
    [Authored] private PageSwipeController swipe;
    [Authored] private LessonSelectContents contents;
    [Authored] private Button recordingButton;
    [Authored] private SceneObject recordingButtonBlocker;
    [Authored] private Button requestButton;
    [Authored] private LessonSelectRequestListPopup requestPopup;
    [Authored] private Event.CampaignButton campaign;
    [Authored] private LessonSelectContentsRelease lessonSelectContentsRelease;
    [Authored] private LessonActionUnlockStoryPopup unlockStoryPopup;
    private LessonSelectSceneModel model = null!;

    private static LessonModel Session => LessonModel.Instance;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        model = new LessonSelectSceneModel();
        this.OnTap(recordingButton, GoToRecording);
        // The request model can't be null here, since ShowLessonType shows this button only when
        // there is one.
        this.OnTap(requestButton, () => PopupManager.Instance.Open(requestPopup).Init(Session.RequestModel!));
        ScreenStep.Follow(ShowLessons, completedEvent, errorEvent);
    }

    private async Task ShowLessons()
    {
        await model.RequestLessonIndex(model.LessonType);
        // The tab's own change is handed on as a callback, so that it happens only once the other
        // lessons have been loaded.
        tab.OnStart<Component>(Array.IndexOf(Tabs, model.LessonType), (index, _, change) => this.Perform(() => ChangeLessonType(Tabs[index], change)));
        swipe.Init(contents, model.ProductIndex, model.ProductList.Length, FillPage, GoTo, isInstantiateMain: true);
        ShowLessonType();
    }

    /// <summary>
    /// Needs a loaded model: only then has it settled on a work that is in the list, which makes
    /// Product and ProductIndex valid.
    /// </summary>
    private void ShowLessonType()
    {
        var isMain = model.LessonType == LessonType.Main;
        var campaigns = isMain ? Session.NormalCampaign : Session.WeekCampaign;
        productSelector.Init(model.ProductList, campaigns, GoTo);
        campaign.Init(Session.NormalCampaign, Session.WeekCampaign, model.Product!);
        productSelector.Select(model.ProductIndex, isAtOnce: true);
        recordingButton.Object.Active = isMain;
        recordingButtonBlocker.Active = !UserModelManager.Instance.ContentsLock.IsUnlockRecording;
        requestButton.Object.Active = Session.RequestModel is { HasMoreThanOneRequest: true };
    }

    private async Task ChangeLessonType(LessonType type, Action change)
    {
        // A swipe under way still refers to the old list, so the tab stays where it is until the
        // move is over.
        if (swipe.IsChanging)
            return;
        // Throws when there are no lessons to show. Nothing below runs then, and tab, strip and
        // pages keep the old kind.
        await model.RequestLessonIndex(type);
        change();
        ShowLessonType();
        ChangePages();
        ScreenStep.Show(TellNews);
    }

    // Works

    private void FillPage(LessonSelectContents page, int index, bool isMain)
    {
        var product = model.ProductList[index];
        (page.OnSelectHeroine, page.OnSelectChapter) = (OnSelectHeroine, OnSelectChapter);
        // Only the main page shows the chosen heroine. A neighbour shows its first one, which is
        // also the one that GoTo chooses on arrival.
        page.SelectProduct(product, isMain ? model.HeroineId : product.LessonHeroineGroupList[0].HeroineId);
    }

    /// <summary>Strip and pages go there together.</summary>
    private void GoTo(int index)
    {
        // Nothing to change, or a move still running: the strip is set back to the chosen work, as
        // it may have been scrolled away from it.
        if (index == model.ProductIndex || swipe.IsChanging)
        {
            productSelector.Select(model.ProductIndex, isAtOnce: false);
            return;
        }
        var product = model.ProductList[index];
        model.SetProduct(product.Id);
        // SetProduct leaves the heroine alone. Without this line the page could fall back to the
        // work's first heroine while the model kept the old one, and OnSelectChapter would pass on
        // the wrong one.
        model.SetHeroine(product.LessonHeroineGroupList[0].HeroineId);
        productSelector.Select(index, isAtOnce: false);
        // Touches stay blocked until the move has ended and calls Dispose.
        var touches = UIManager.Instance.Block(this);
        swipe.DoMove(index, touches.Dispose);
    }

    /// <summary>
    /// Runs between the page's way out and its way back in. The other kind may have another number
    /// of works, so the count is set before the page.
    /// </summary>
    private void ChangePages() => swipe.GetMainPage<LessonSelectContents>()!.PlayChangeProductAnime(() =>
    {
        swipe.SetPageCount(model.ProductList.Length);
        swipe.UpdatePage(model.ProductIndex);
    });

    // Heroines and chapters

    private void OnSelectHeroine(int heroineId, LessonSelectContents page)
    {
        if (heroineId == model.HeroineId)
            return;
        model.SetHeroine(heroineId);
        page.PlayChangeHeroineAnime(model.Product!, heroineId);
    }

    private void OnSelectChapter(int chapterNo)
    {
        // The session has to know the stage before the preparation scene is loaded.
        Session.SetSelectLessonStageId(model.LessonType, model.ProductId, model.Product!.LessonId, chapterNo, model.HeroineId);
        SequenceManager.Instance.ChangeScene(SceneType.LessonPreparation, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    /// <summary>A player who is shown the way by a guide arrives at something that can be recorded.</summary>
    private void GoToRecording() => Go.To(new Recording.RecordingSelect.To(TutorialManager.IsPlaying ? 0 : model.ProductId));

    /// <summary>Celebrates what has opened since the last visit, one after another: works, then stories.</summary>
    public async Task TellNews()
    {
        // Looks only at the kind that is shown, so news of the other kind waits until its tab is
        // opened.
        var news = Array.FindAll(model.ProductList, static product => product.IsNew && product.IsUnlock);
        foreach (var product in news)
            product.NewFlgReset();
        // Touches are blocked for one work at a time and are free again before the story popup
        // opens, because the player has to close that.
        foreach (var product in news)
            using (UIManager.Instance.Block(this))
            {
                await this.Seconds(PauseBeforeNews);
                await ScreenStep.AwaitAnimation(this, next => lessonSelectContentsRelease.Copy(Object).Init(product, next));
            }
        if (Session.Lesson.Stories.HasAny)
            await ScreenStep.AwaitAnimation(this, next =>
            {
                // The wait ends when the popup is released, so this task lasts until the player
                // has closed it.
                var popup = PopupManager.Instance.Open(unlockStoryPopup);
                popup.AddReleasedEvent(_ => next());
                popup.Init(Session.Lesson.Stories, Session.UnlockStoryClear, Story.Story.Open);
            });
    }
}
