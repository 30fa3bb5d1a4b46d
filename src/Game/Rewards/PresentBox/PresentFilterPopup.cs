/*
 * Lets the player edit a copy of a filter and writes it back on OK. Show opens the popup and hands
 * Initialize the step that copies the choice into the caller's filter and then calls onCompleted.
 * Until then the taps change only the copy, and the buttons are drawn from it.
 */
namespace BRIO.Menu.PresentBox;

/// <summary>The player chooses what the list shows. Only its OK changes anything.</summary>
public sealed class PresentFilterPopup : BasePopup
{
    public sealed class TimeFilterButton
    {
        public PresentTimeFilter Filter = PresentTimeFilter.All;
        public PresentFilterButton Button = null!;
    }

    public sealed class TypeFilterButton
    {
        public PresentTypeFilter Filter = PresentTypeFilter.All;
        public PresentFilterButton Button = null!;
    }

    [Authored] private TimeFilterButton[] timeFilterButtonList = [];
    [Authored] private TypeFilterButton[] typeFilterButtonList = [];
    [Authored] private Button okButton;

    /// <summary>Changes the filter and goes on, if the player says OK.</summary>
    public static void Show(PresentFilterPopup template, PresentFilterModel filter, Action? onCompleted) =>
        PopupManager.Instance.Open(template).Initialize(filter, chosen =>
        {
            // Copies into the caller's object instead of replacing it, so whoever holds that
            // filter sees the choice, and does so before onCompleted runs.
            filter.SetData(chosen);
            onCompleted?.Invoke();
        });

    public void Initialize(PresentFilterModel originalModel, Action<PresentFilterModel>? onCompleted)
    {
        var model = new PresentFilterModel(originalModel);
        this.OnTap(okButton, () => Close(_ => onCompleted?.Invoke(model)));
        foreach (var entry in timeFilterButtonList)
        {
            entry.Button.OnClickAsObservable.Subscribe(_ => model.SetTimeFilter(entry.Filter)).AddTo(this);
            this.Watch(() => model.TimeFilter == entry.Filter, entry.Button.SetOn);
        }
        foreach (var entry in typeFilterButtonList)
            entry.Button.OnClickAsObservable.Subscribe(_ =>
            {
                // One tap can change two buttons, so all are redrawn: with All on, tapping Gem
                // switches All off and Gem on, and tapping Gem again brings All back.
                model.SwitchType(entry.Filter);
                UpdateTypeFilter(model);
            }).AddTo(this);
        UpdateTypeFilter(model);
    }

    public void UpdateTypeFilter(PresentFilterModel model)
    {
        foreach (var entry in typeFilterButtonList)
            entry.Button.SetOn(model.TypeFilterList.Contains(entry.Filter));
    }
}

public sealed class PresentFilterButton : Component
{
    [Authored] private Button button;
    [Authored] private SceneObject onObject;
    [Authored] private SceneObject offObject;

    public Observable<Unit> OnClickAsObservable => button.Clicks.AsUnitObservable();
    /// <summary>
    /// Just one of the two objects is active at a time.
    /// </summary>
    public void SetOn(bool on) => (onObject.Active, offObject.Active) = (on, !on);
}
