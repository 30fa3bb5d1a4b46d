using BRIO.Sound;

namespace BRIO;

/// <summary>
/// Shows any number of pages in three views, which are copies of one template: the page itself and its two neighbours. A
/// drag or an arrow slides the next one in.
/// </summary>
public sealed class PageSwipeController : Component
{
    private const float ReturnTime = 0.3f;

    // Seconds and design pixels
    [Authored] private float moveTime = 0.4f;
    [Authored] private float pageChangeDragLength = 50;
    [Authored] private float moveLength = 400;
    [Authored] private float nextPagePosition = 400;
    [Authored] private float nextPageStartAlpha;
    [Authored] private float currentPageMoveEndAlpha;

    /// <summary>The first page follows the last.</summary>
    [Authored] private bool loop;

    /// <summary>Lets the page and its neighbours go along with the finger.</summary>
    [Authored] private bool isFollowMain = true;
    [Authored] private bool isFollowSub;

    [Authored] private bool isPlaySwipeSe = true;

    /// <summary>After a change the views take each other's part; otherwise the one in the middle is filled anew.</summary>
    [Authored] private bool isPageSwap = true;

    private readonly CompositeDisposable dragEvents = [];
    private PageSwipeData? mainPage;
    private PageSwipeData? leftPage;
    private PageSwipeData? rightPage;
    private Action<PageSwipeData, int, bool>? setPage;
    private Action<int>? changePage;
    private Tween? slide;
    private int pageCount;
    private int page;

    public bool IsChanging { get; private set; }
    public bool IsDragging { get; private set; }

    // Drags on the views, also told by lists within them
    public Action<PointerEvent>? OnBeginDragEvent { get; set; }
    public Action<PointerEvent>? OnDragEvent { get; set; }
    public Action<PointerEvent>? OnEndDragEvent { get; set; }

    public int CurrentPage => GetCorrectedPageIndex(page);

    public int GetPageIndex(int delta) => GetCorrectedPageIndex(page + delta);

    public T? GetMainPage<T>() where T : Component => (mainPage as PageSwipeDataNew<T>)?.Page;
    public T? GetLeftPage<T>() where T : Component => (leftPage as PageSwipeDataNew<T>)?.Page;
    public T? GetRightPage<T>() where T : Component => (rightPage as PageSwipeDataNew<T>)?.Page;

    /// <summary>Makes the views.</summary>
    /// <param name="page">The template.</param>
    /// <param name="currentPage">The page to begin with.</param>
    /// <param name="pageCount">Pages in all.</param>
    /// <param name="onSetPage">Fills a view with a page, and is told whether it is the one in the middle.</param>
    /// <param name="onChangePage">The player drags to this page: whoever agrees calls <see cref="DoMove"/>.</param>
    /// <param name="isInstantiateMain">Whether the template stays a template; otherwise it becomes the view in the middle.</param>
    public void Init<T>(T page, int currentPage, int pageCount, Action<T, int, bool> onSetPage, Action<int>? onChangePage, bool isInstantiateMain)
        where T : Component
    {
        Clear(page.Object);
        (this.pageCount, this.page) = (pageCount, currentPage);
        setPage = (view, index, isMain) => onSetPage(((PageSwipeDataNew<T>)view).Page, index, isMain);
        changePage = onChangePage;

        page.Object.Active = true;
        leftPage = new PageSwipeDataNew<T>(page.Copy(page.Object.Parent), 0);
        rightPage = new PageSwipeDataNew<T>(page.Copy(page.Object.Parent), 1);
        mainPage = new PageSwipeDataNew<T>(isInstantiateMain ? page.Copy(page.Object.Parent) : page, 2);
        page.Object.Active = !isInstantiateMain;

        (OnBeginDragEvent, OnDragEvent, OnEndDragEvent) = (BeginDrag, Drag, EndDrag);
        foreach (var view in (PageSwipeData[])[mainPage, leftPage, rightPage])
            SetDragEvent(view);
        mainPage.SetPosition(0);
        mainPage.SetAlpha(1);
        RestSides();
        UpdatePage(currentPage);
    }

    /// <summary>Removes the views, save for a template that has become one of them.</summary>
    private void Clear(SceneObject template)
    {
        // A change that is cut off must not lock the new views.
        slide?.Dispose();
        IsChanging = IsDragging = false;
        dragEvents.Clear();
        foreach (var view in (PageSwipeData?[])[mainPage, leftPage, rightPage])
            if (view is not null && view.Object != template)
                view.Destroy();
    }

    public void SetPageCount(int pageCount)
    {
        this.pageCount = pageCount;
        page = GetCorrectedPageIndex(page);
    }

    /// <summary>Fills all views anew.</summary>
    public void UpdatePage() => UpdatePage(CurrentPage);

    public void UpdatePage(int index)
    {
        page = index;
        setPage?.Invoke(mainPage!, GetPageIndex(0), true);
        UpdateSides();
    }

    private void UpdateSides()
    {
        setPage?.Invoke(leftPage!, GetPageIndex(-1), false);
        setPage?.Invoke(rightPage!, GetPageIndex(1), false);
    }

    public void ShowSide(bool isShow)
    {
        leftPage?.SetAlpha(isShow ? 1 : 0);
        rightPage?.SetAlpha(isShow ? 1 : 0);
    }

    private int GetCorrectedPageIndex(int index) =>
        !loop ? Math.Clamp(index, 0, Math.Max(0, pageCount - 1)) : pageCount == 0 ? index : (index % pageCount + pageCount) % pageCount;

    // Changing

    public void DoMoveOffset(int offset, Action? onCompleted = null) => DoMove(page + offset, onCompleted);

    /// <summary>Slides to a page. While another one is coming this does nothing; the page that is there is only filled anew.</summary>
    public void DoMove(int index, Action? onCompleted = null)
    {
        if (IsChanging || mainPage is null)
            return;
        // There is nothing beyond the first and the last page.
        if (!loop)
            index = GetCorrectedPageIndex(index);
        if (index == page)
        {
            UpdatePage();
            return;
        }
        if (isPlaySwipeSe)
            CriSoundManager.CommonSeManager?.Play(CommonSeType.PageSwipe);
        IsChanging = true;
        var isAdd = page < index;
        var incoming = isAdd ? rightPage! : leftPage!;
        incoming.SetSiblingIndex(1);
        MovePage(incoming, isAdd, () => EndMove(index, isAdd, onCompleted));
        setPage!(incoming, GetCorrectedPageIndex(index), false);
    }

    private void MovePage(PageSwipeData incoming, bool isAdd, Action completed)
    {
        slide?.Dispose();
        incoming.SetAlpha(nextPageStartAlpha);
        slide = mainPage!.CanvasGroup.MoveLocalXTo(isAdd ? -moveLength : moveLength, moveTime)
            .With(mainPage.CanvasGroup.FadeTo(currentPageMoveEndAlpha, moveTime))
            .With(incoming.CanvasGroup.MoveLocalXTo(0, moveTime))
            .With(incoming.CanvasGroup.FadeTo(1, moveTime))
            .Then(completed);
    }

    private void EndMove(int index, bool isAdd, Action? onCompleted)
    {
        try
        {
            page = index;
            if (isPageSwap)
                SwitchPage(isAdd);
            mainPage!.SetAlpha(1);
            mainPage.SetPosition(0);
            mainPage.SetSiblingIndex(2);
            RestSides();
            leftPage!.SetSiblingIndex(1);
            rightPage!.SetSiblingIndex(0);
            if (!isPageSwap)
                setPage!(mainPage, GetPageIndex(0), true);
            UpdateSides();
        }
        finally
        {
            IsChanging = false;
            onCompleted?.Invoke();
        }
    }

    private void SwitchPage(bool isAdd)
    {
        if (isAdd)
            (mainPage, rightPage) = (rightPage, mainPage);
        else
            (mainPage, leftPage) = (leftPage, mainPage);
    }

    private void RestSides()
    {
        leftPage!.SetAlpha(nextPageStartAlpha);
        leftPage.SetPosition(-nextPagePosition);
        rightPage!.SetAlpha(nextPageStartAlpha);
        rightPage.SetPosition(nextPagePosition);
    }

    // Dragging

    private void SetDragEvent(PageSwipeData view)
    {
        var target = view.Object.GetOrAdd<PointerTarget>();
        dragEvents.Add(target.DragBegins.Subscribe(e => OnBeginDragEvent?.Invoke(e)));
        // A finger may go on over the arrows that lie on the pages.
        dragEvents.Add(target.DragEnds.Subscribe(e => OnEndDragEvent?.Invoke(e)));
        // The tutorial says itself which page comes next.
        if (GameModel.IsTutorialEnd)
            dragEvents.Add(target.Drags.Where(_ => !IsChanging && IsDragging).Subscribe(e => OnDragEvent?.Invoke(e)));
    }

    private void BeginDrag(PointerEvent e)
    {
        IsDragging = true;
        if (!IsChanging)
            slide?.Dispose();
    }

    private void Drag(PointerEvent e)
    {
        if (IsChanging || !IsDragging)
            return;
        var delta = e.Movement.X;
        if (!loop && (delta > 0 ? page < 1 : page >= pageCount - 1))
            delta = 0;
        if (isFollowMain)
            mainPage!.AddDelta(delta);
        if (isFollowSub)
        {
            leftPage!.AddDelta(delta);
            rightPage!.AddDelta(delta);
        }
        leftPage!.SetAlpha(nextPageStartAlpha);
        rightPage!.SetAlpha(nextPageStartAlpha);
        var x = mainPage!.Position;
        (x > 0 ? leftPage : rightPage).SetSiblingIndex(1);
        if (MathF.Abs(x) <= pageChangeDragLength)
            return;
        IsDragging = false;
        changePage?.Invoke(x < 0 ? page + 1 : page - 1);
    }

    private void EndDrag(PointerEvent e)
    {
        // A page that nobody wanted to change to leaves the middle one where the finger took it.
        var isAstray = mainPage!.Position != 0 && slide is not { Ended: false };
        if (!IsChanging && (IsDragging || isAstray))
        {
            slide?.Dispose();
            slide = mainPage.CanvasGroup.MoveLocalXTo(0, ReturnTime)
                .With(leftPage!.CanvasGroup.MoveLocalXTo(-nextPagePosition, ReturnTime))
                .With(rightPage!.CanvasGroup.MoveLocalXTo(nextPagePosition, ReturnTime));
        }
        IsDragging = false;
    }
}
