namespace BRIO;

/// <summary>
/// Stands above a list of cards and says how it is sorted and filtered. What the player changes is remembered under the
/// list's key.
/// </summary>
public sealed class CardListSortController : Component
{
    private const int FramesBetweenPopups = 30;

    private static readonly string[] FilterName = ["すべて", "フィルター"];
    private static readonly string[] FilterOnlyName = ["絞り込みOFF", "絞り込みON"];

    [Authored] private Button sortButton;
    [Authored] private Button orderButton;
    [Authored] private Label sortStatusText;
    [Authored] private SceneObject sortOrderAscendingObject;
    [Authored] private SceneObject sortOrderDescendingObject;
    [Authored] private CardListSortPopup sortPopup;
    private readonly CompositeDisposable taps = [];
    private bool isFilterOnly;

    /// <summary>The saved setting itself.</summary>
    public CardListSortData Data { get; private set; } = null!;

    /// <param name="controllerType">The kind of the list.</param>
    /// <param name="onListChange">Fills the list as the player wants it now.</param>
    /// <param name="isFirstUpdate">Whether it is filled at once.</param>
    /// <param name="key">Lists with the same key share their setting.</param>
    public void Init(SortControllerType controllerType, Action<CardListSortData> onListChange, bool isFirstUpdate, string key)
    {
        Data = GameManager.Instance.SaveData.GetCardListSortData(key, controllerType);
        if (Data.IsVersionChanged)
            Data.SetDefault();
        isFilterOnly = controllerType == SortControllerType.RecordingGuest;
        orderButton.Object.Active = !isFilterOnly;

        taps.Clear();
        taps.Add(sortButton.OnClickAsObservableWithFrame(FramesBetweenPopups).Subscribe(_ =>
            PopupManager.Instance.Open(sortPopup).Init(PopupTypeOf(controllerType), Data, edited =>
            {
                Data.Copy(edited);
                Change();
            }, isFilterOnly)));
        taps.Add(orderButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ =>
        {
            Data.SwitchReserve();
            Change();
        }));
        if (isFirstUpdate)
            onListChange(Data);
        UpdateDisp();

        void Change()
        {
            GameManager.Instance.SaveData.SetCardListSortData(key, Data);
            UpdateDisp();
            onListChange(Data);
        }
    }

    private static CardListSortPopupType PopupTypeOf(SortControllerType type) =>
        Enum.TryParse<CardListSortPopupType>(type.ToString(), out var popupType) ? popupType : CardListSortPopupType.Default;

    private void UpdateDisp()
    {
        var filter = Data.IsFiltered ? 1 : 0;
        sortStatusText.Text = isFilterOnly ? FilterOnlyName[filter] : $"{CardListSortData.GetSortName(Data.GetMainSortType())}/{FilterName[filter]}";
        sortOrderAscendingObject.Active = !Data.IsReverse;
        sortOrderDescendingObject.Active = Data.IsReverse;
    }

    protected override void Destroyed() => taps.Dispose();
}
