/*
 * Lets the player page through heroines and choose one, whose list of stories then opens. The
 * abstract presenter cuts the heroines into pages and hands each slice to a StoryHeroineListItem,
 * which fills its stands; a tap on a stand travels back through the onClicked delegate to Choose.
 * The two sealed presenters take the heroines from the shared scene model, so SetSceneModel has to
 * run before OnAwake. Their Choose stores the heroine there and in ScenarioModel before it changes
 * the screen.
 */
using BRIO.Menu.Scenario;

namespace BRIO.Menu.Story;

/// <summary>The heroines who have stories, four on a page.</summary>
public abstract class StoryHeroineSelectPresenter : StoryPresenterBase
{
    private const int PageSize = 4;

    [Authored] private Button leftPageButton;
    [Authored] private Button rightPageButton;
    [Authored] private StoryHeroineListItem contents;
    [Authored] private PageSwipeController swipe;
    private int maxPage;

    protected abstract StoryHeroineModel[] Heroines { get; }

    /// <summary>The heroine whose stories were read last.</summary>
    protected abstract StoryHeroineModel? Selected { get; }

    protected abstract void Choose(StoryHeroineModel heroine);

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // Read once and captured by OnPage, so the slices and maxPage rest on the same array.
        var heroines = Heroines;
        // Opens the page of the last heroine: index 5 gives 5 / 4 = page 1. FindIndex gives -1
        // when none is selected or found, and Max turns that into page 0.
        var page = Math.Max(0, Array.FindIndex(heroines, heroine => heroine.HeroineId == Selected?.HeroineId)) / PageSize;
        // Rounds up, so that a part-filled page counts: 9 heroines give 12 / 4 = 3 pages, 8 give
        // 2, none give 0.
        maxPage = (heroines.Length + PageSize - 1) / PageSize;
        swipe.Init(contents, page, maxPage, (view, index, _) => view.SetData(OnPage(index), Choose), GoTo, isInstantiateMain: false);
        this.OnTap(leftPageButton, () => GoTo(swipe.CurrentPage - 1));
        this.OnTap(rightPageButton, () => GoTo(swipe.CurrentPage + 1));
        SetPageButton(page);
        completedEvent();

        StoryHeroineModel[] OnPage(int index) => [.. heroines.Skip(index * PageSize).Take(PageSize)];
    }

    /// <summary>
    /// Does not check the range itself; SetPageButton hides the button that would lead past either
    /// end. A call during a page change is dropped before the buttons are touched, so they keep
    /// matching the page.
    /// </summary>
    private void GoTo(int page)
    {
        if (swipe.IsChanging)
            return;
        SetPageButton(page);
        swipe.DoMove(page);
    }

    /// <summary>
    /// Pages run from 0 to maxPage - 1. Without heroines maxPage is 0 and both buttons are hidden.
    /// </summary>
    private void SetPageButton(int page) => (leftPageButton.Object.Active, rightPageButton.Object.Active) = (page > 0, page < maxPage - 1);
}

public sealed class StoryCardHeroineSelectPresenter : StoryHeroineSelectPresenter
{
    protected override StoryHeroineModel[] Heroines => Model.StoryCardHeroineList;
    protected override StoryHeroineModel? Selected => Model.SelectCardModel;

    protected override void Choose(StoryHeroineModel heroine)
    {
        (Model.SelectCardModel, Model.SelectListIndex) = ((StoryCardHeroineModel)heroine, 0);
        ScenarioModel.Instance.SetSelectModel(Model.SelectCardModel);
        SequenceManager.Instance.ChangePresenter(Story.Scene.CardScenario);
    }
}

public sealed class StoryLessonHeroineSelectPresenter : StoryHeroineSelectPresenter
{
    protected override StoryHeroineModel[] Heroines => Model.StoryLessonHeroineList;
    protected override StoryHeroineModel? Selected => Model.SelectLessonModel;

    /// <summary>
    /// The index goes back to 0 because the story list scrolls to it, and a place from another
    /// heroine's list means nothing here. The cast holds since Heroines comes from
    /// StoryLessonHeroineList.
    /// </summary>
    protected override void Choose(StoryHeroineModel heroine)
    {
        (Model.SelectLessonModel, Model.SelectListIndex) = ((StoryLessonHeroineModel)heroine, 0);
        ScenarioModel.Instance.SetSelectModel(Model.SelectLessonModel);
        SequenceManager.Instance.ChangePresenter(Story.Scene.LessonScenario);
    }
}

/// <summary>A page of heroines.</summary>
public sealed class StoryHeroineListItem : Component
{
    [Authored] private StoryHeroineStand[] heroineStands = [];

    public void SetData(StoryHeroineModel[] heroines, Action<StoryHeroineModel> onClicked)
    {
        // Runs over the stands, not the heroines, so that a short last page hides the stands left
        // over from a fuller one.
        for (var i = 0; i < heroineStands.Length; i++)
        {
            heroineStands[i].Object.Active = i < heroines.Length;
            if (i < heroines.Length)
                heroineStands[i].Init(heroines[i], onClicked);
        }
    }
}

/// <summary>A heroine's portrait, which is a button.</summary>
public sealed class StoryHeroineStand : Component
{
    [Authored] private Image standImage;
    [Authored] private Button button;
    [Authored] private Label nameText;
    [Authored] private Image namePlate;
    [Authored] private BadgeIcon badgeIcon;
    /// <summary>
    /// Init can run again on the same stand with another heroine. The old subscription is disposed
    /// there first, or one tap would also choose the earlier heroine.
    /// </summary>
    private IDisposable? clicks;

    public void Init(StoryHeroineModel model, Action<StoryHeroineModel> onClicked)
    {
        (nameText.Text, namePlate.Color) = (model.Title, model.HeroineMaster.ImageColor);
        badgeIcon.SetBadgeNum(model.UnreadCount);
        standImage.Show(model.ImageResourceCmd);
        clicks?.Dispose();
        clicks = button.OnClickAsObservableWithTime(0.5f).Subscribe(_ => onClicked(model)).AddTo(this);
    }
}
