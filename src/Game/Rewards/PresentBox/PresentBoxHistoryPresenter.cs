/*
 * Connects the history of taken presents to its view. Buttons change the page or filter in
 * PresentBoxModel and request the history anew; the answer replaces HistoryList, and watches on
 * the model redraw the list and page display. So handlers need not call UpdateList themselves.
 */
namespace BRIO.Menu.PresentBox;

/// <summary>The presents that were taken in the last month.</summary>
public sealed class PresentBoxHistoryPresenter : Component
{
    private readonly ScrollAssistant<PresentBoxHistoryItem> list = new();

    [Authored] private PresentBoxHistoryView view;
    [Authored] private PresentBoxHistoryItem item;
    [Authored] private PresentFilterPopup filterPopup;
    private PresentBoxModel model = null!;

    public bool IsInit { get; private set; }

    public void Init(PresentBoxModel model)
    {
        (this.model, IsInit) = (model, true);
        view.Init(model);
        this.Watch(() => (model.CurrentPage, model.HistoryPageCount), _ => view.UpdatePage(model));
        this.Watch(() => model.HistoryList, _ => UpdateList());
        // The sort display is updated after the answer has come, together with the new entries.
        view.OnFilterAsObservable.Subscribe(_ => ShowFilterPopup(model.HistoryFilter, () => this.Perform(async () =>
        {
            await model.RequestHistory();
            view.UpdateSort(model.HistoryFilter);
        }))).AddTo(this);
        view.OnNextPageAsObservable.Subscribe(_ => Turn(1)).AddTo(this);
        view.OnPrevPageAsObservable.Subscribe(_ => Turn(-1)).AddTo(this);
    }

    private void Turn(int pages)
    {
        // Moves first, since RequestHistory sends CurrentPage. The model clamps it: one back from
        // page 1 stays at 1, and the page is requested again.
        model.MovePage(pages, isPresent: false);
        this.Perform(model.RequestHistory);
    }

    public void UpdateList()
    {
        // Null means that no history has been received yet; an empty array is an answer and shows
        // the empty note.
        if (model.HistoryList is not { } entries)
            return;
        list.Init(view.ScrollRect, item);
        list.Load(entries.Length, (row, i) => row.Init(entries[i]));
        view.ShowEmpty(entries.Length == 0);
    }

    public void ShowFilterPopup(PresentFilterModel filter, Action? onCompleted) => PresentFilterPopup.Show(filterPopup, filter, onCompleted);
}

public sealed class PresentBoxHistoryItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label nameText;
    [Authored] private Label descriptionText;
    [Authored] private Label dateText;

    public void Init(PresentHistoryModel model)
    {
        itemIcon.Init(model.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        // The quantity is grouped by thousands, as in 12,000.
        nameText.Text = $"{model.Item.Name}×{model.Item.Quantity:#,0}";
        descriptionText.Text = model.Description;
        dateText.Text = $"受け取り日時 {TimeManager.GetDateTimeFromUnixTime(model.ReceivedAt):M/dd HH:mm}";
    }
}
