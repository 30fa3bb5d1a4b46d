/*
 * Draws what surrounds the rows of the two lists, while the base class holds the shared parts and
 * the two views below add their own texts and counts. The views only show values and pass taps on
 * as observables; requests and page changes are left to those who subscribe. Both read the same
 * CurrentPage of the model, but each sets it against its own page count.
 */
namespace BRIO.Menu.PresentBox;

/// <summary>The common parts of the box's two lists: a page of rows, and the buttons around them.</summary>
public class PresentListView : Component
{
    [Authored] private ScrollView scrollRect;
    [Authored] private Label filterText;
    [Authored] private Button filterButton;
    [Authored] private Label pageText;
    [Authored] private Button nextPageButton;
    [Authored] private Button prevPageButton;
    [Authored] private Label descriptionText;
    [Authored] private SceneObject emptyObject;

    public ScrollView ScrollRect => scrollRect;

    public Observable<Unit> OnFilterAsObservable => filterButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> OnNextPageAsObservable => nextPageButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> OnPrevPageAsObservable => prevPageButton.OnClickAsObservableWithTime(0.5f);

    /// <summary>
    /// The label is looked up on the empty object itself, which therefore has to carry one.
    /// </summary>
    protected Label EmptyText => emptyObject.Get<Label>()!;

    public void ShowEmpty(bool isEmpty) => emptyObject.Active = isEmpty;

    protected void Describe(string description) => descriptionText.Text = description;
    protected void ShowFilter(bool isOn) => filterText.Text = $"絞り込み{(isOn ? "ON" : "OFF")}";

    protected void ShowPage(int page, int count)
    {
        pageText.Text = $"{page}/{count}";
        // An arrow shows only where there is a page to go to: 1 of 3 has just the next one, 3 of 3
        // just the previous one, and 1 of 1 neither.
        nextPageButton.Object.Active = page < count;
        prevPageButton.Object.Active = page > 1;
    }
}

public sealed class PresentBoxView : PresentListView
{
    [Authored] private Button allGetButton;

    public Observable<Unit> OnAllGetAsObservable => allGetButton.OnClickAsObservableWithTime(0.5f);

    public void Init(PresentBoxModel model)
    {
        Describe($"※{model.MaxCount}件以上は表示できません。");
        UpdateSort(model.PresentFilter);
    }

    public void UpdatePage(PresentBoxModel model) => ShowPage(model.CurrentPage, model.PageCount);
    public void UpdateButton(bool isActive) => allGetButton.Interactable = isActive;
    public void UpdateSort(PresentFilterModel model) => ShowFilter(model.IsOn);

    /// <param name="isEmpty">The list shows no presents.</param>
    /// <param name="isFiltered">The box may hold more than the filter shows.</param>
    public void ShowEmpty(bool isEmpty, bool isFiltered)
    {
        EmptyText.Text = isFiltered ? "絞り込みに合うものは、ありません。" : "いまは、とどいていません。";
        // This is the base method with one parameter, which switches the object.
        ShowEmpty(isEmpty);
    }
}

public sealed class PresentBoxHistoryView : PresentListView
{
    public void Init(PresentBoxModel model)
    {
        Describe($"過去１か月の受け取り履歴を{model.MaxCount}件まで確認することが出来ます。");
        UpdateSort(model.HistoryFilter);
    }

    public void UpdatePage(PresentBoxModel model) => ShowPage(model.CurrentPage, model.HistoryPageCount);
    /// <summary>
    /// Only the types count here: a filter with HasLimit and all types reads OFF in the history,
    /// but ON in the box, which goes by IsOn.
    /// </summary>
    public void UpdateSort(PresentFilterModel model) => ShowFilter(!model.IsAllTypes);
}
