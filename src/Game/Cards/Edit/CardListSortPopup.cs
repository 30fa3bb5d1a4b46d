namespace BRIO;

/// <summary>Lists differ in what they can be sorted and filtered by.</summary>
public enum CardListSortPopupType { Default, RecordingMain, RecordingSub, RecordingExtra, RecordingGuest, RecordingMulti, ReserveCardList }

/// <summary>Lets the player say how a list is sorted and filtered. Nothing changes before they agree.</summary>
public sealed class CardListSortPopup : BasePopup
{
    [Authored] private TabManager tabManager;
    [Authored] private SceneObject tabArea;
    [Authored] private Button okButton;
    [Authored] private Button resetButton;
    [Authored] private CardListSortPage sort;
    [Authored] private CardListSortFilterPage filter;

    /// <param name="type">The choices that the popup offers.</param>
    /// <param name="original">The present settings of the list, which stay as they are.</param>
    /// <param name="onCompleted">Gets the edited copy.</param>
    /// <param name="isFilterOnly">The list has an order of its own.</param>
    public void Init(CardListSortPopupType type, CardListSortData original, Action<CardListSortData> onCompleted, bool isFilterOnly)
    {
        var data = new CardListSortData(original);
        sort.Init(data, HiddenKeys(type));
        filter.Init(data, HiddenGroups(type));
        this.OnTap(okButton, () => Close(_ => onCompleted(data)));
        this.OnTap(resetButton, () =>
        {
            data.SetDefault();
            sort.UpdateDisp(data);
            filter.ResetData(data);
        });
        this.Watch(() => isFilterOnly || !data.IsSortEmpty, isPossible => okButton.Interactable = isPossible);

        tabArea.Active = sort.Object.Active = !isFilterOnly;
        if (!isFilterOnly)
            tabManager.OnStart<Component>(0);
    }

    private static SortType[] HiddenKeys(CardListSortPopupType type) => type switch
    {
        CardListSortPopupType.Default => [SortType.RecordingTotal],
        CardListSortPopupType.RecordingGuest => [],
        CardListSortPopupType.ReserveCardList => [SortType.RecordingTotal, SortType.Level, SortType.TreeStep, SortType.Overlimit, SortType.Intimacy],
        _ => [SortType.ReserveCount],
    };

    private static FilterType[] HiddenGroups(CardListSortPopupType type) => type switch
    {
        CardListSortPopupType.RecordingMain => [FilterType.Follow],
        CardListSortPopupType.RecordingGuest =>
            [FilterType.Rarity, FilterType.Level, FilterType.TreeStep, FilterType.Overlimit, FilterType.Intimacy, FilterType.Proper],
        CardListSortPopupType.ReserveCardList =>
            [FilterType.Level, FilterType.TreeStep, FilterType.Overlimit, FilterType.Intimacy, FilterType.Follow, FilterType.Proper],
        _ => [FilterType.Follow, FilterType.Proper],
    };
}

/// <summary>The two keys that a list is sorted by.</summary>
public sealed class CardListSortPage : Component
{
    [Authored] private SortButton[] sortButtonList = [];
    [Authored] private Condition[] conditionList = [];

    public sealed class SortButton
    {
        public SortType Type;
        public CardListSortButton Button = null!;
    }

    /// <summary>The main key, or the one for equal cards.</summary>
    public sealed class Condition
    {
        public Label SortType = null!;
        public Button OrderButton = null!;
        public SceneObject DescendingObject = null!;
        public SceneObject AscendeingObject = null!;
    }

    public void Init(CardListSortData data, SortType[] ignoreSortTypeList)
    {
        foreach (var entry in sortButtonList)
        {
            entry.Button.Object.Active = !ignoreSortTypeList.Contains(entry.Type);
            entry.Button.SetText(CardListSortData.GetSortName(entry.Type));
            entry.Button.ClickAsObservable.Subscribe(_ => Toggle(data, entry.Type)).AddTo(this);
        }
        for (var i = 0; i < conditionList.Length; i++)
        {
            var key = i;
            conditionList[i].OrderButton.Clicks.Subscribe(_ =>
            {
                data.SortDataList[key].SwitchOrder();
                UpdateDisp(data);
            }).AddTo(this);
        }
        UpdateDisp(data);
    }

    /// <summary>A key that is chosen is given up; another takes a free place, if there is one.</summary>
    private void Toggle(CardListSortData data, SortType type)
    {
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Toggle);
        var isChosen = data.GetSortTypeIndex(type) >= 0;
        if (Array.Find(data.SortDataList, key => key.SortType == (isChosen ? type : SortType.None)) is { } place)
            place.SortType = isChosen ? SortType.None : type;
        UpdateDisp(data);
    }

    public void UpdateDisp(CardListSortData data)
    {
        foreach (var entry in sortButtonList)
        {
            var index = data.GetSortTypeIndex(entry.Type);
            entry.Button.SetOn(index >= 0);
            if (index >= 0)
                entry.Button.SetSelectIndex(index);
        }
        foreach (var (row, key) in conditionList.Zip(data.SortDataList))
        {
            row.SortType.Text = CardListSortData.GetSortName(key.SortType);
            row.DescendingObject.Active = key.SortOrder == SortOrder.Descending;
            row.AscendeingObject.Active = key.SortOrder == SortOrder.Ascending;
        }
    }
}

/// <summary>A choice that is on or off.</summary>
public sealed class CardListSortButton : Component
{
    /// <summary>The choice itself, unless given.</summary>
    [Authored] private Button? button;
    [Authored] private SceneObject on;
    [Authored] private Label[] textList = [];
    [Authored] private Label? selectedNumber;

    public Observable<Unit> ClickAsObservable => (button.Exists() ? button : Get<Button>()!).Clicks.AsUnitObservable();

    public void SetText(string text)
    {
        foreach (var label in textList)
            label.Text = text;
    }

    public void SetOn(bool isOn) => on.Active = isOn;

    /// <summary>Counted from 0, shown from 1.</summary>
    public void SetSelectIndex(int index)
    {
        if (selectedNumber.Exists())
            selectedNumber.Text = $"{index + 1}";
    }
}
