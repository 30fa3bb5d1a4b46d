/*
 * Edits the filter part of a CardListSortData in place. The page hands one data object to its
 * groups, and a tap in a group writes a new bit mask to the FilterList entry at that group's type,
 * then redraws the group. The album popup therefore passes in a separate instance and gives it to
 * its caller only on OK. The team filter works apart from this: it keeps its own list of heroine
 * ids, which is read back through SelectedHeroineId.
 */
namespace BRIO;

/// <summary>The filters for a list of cards.</summary>
public sealed class CardListSortFilterPage : Component
{
    [Authored] private CardListFilterGroup[] filterGroupList = [];

    public void Init(CardListSortData data, FilterType[]? ignoreFilterTypeList)
    {
        foreach (var group in filterGroupList)
        {
            // A null list hides nothing, as null is not true either. Hidden groups are not
            // initialised, so their entry in the data keeps its value.
            group.Object.Active = ignoreFilterTypeList?.Contains(group.Type) != true;
            if (group.Object.Active)
                group.Init(data);
        }
    }

    public void UpdateDisp(CardListSortData data)
    {
        foreach (var group in filterGroupList)
            group.UpdateDisp(data);
    }

    /// <summary>
    /// Only redraws; the caller has to put the defaults into the data first.
    /// </summary>
    public void ResetData(CardListSortData data) => UpdateDisp(data);
}

/// <summary>A kind of filter: everything passes, or what the player chooses.</summary>
public sealed class CardListFilterGroup : Component
{
    /// <summary>
    /// As an int, -1 has all bits set, so it must be told apart from a mask before single bits are
    /// tested.
    /// </summary>
    private const int All = -1;

    [Authored] private FilterType type = FilterType.Attribute;

    /// <summary>A button for each bit. Bits that no card has hide theirs.</summary>
    [Authored] private CardListSortButton[] buttonList = [];
    [Authored] private CardListSortButton allButton;

    public FilterType Type => type;

    /// <summary>
    /// Each call adds click handlers that last as long as the component. A second call on the same
    /// group would make one tap flip its bit twice.
    /// </summary>
    public void Init(CardListSortData data)
    {
        allButton.ClickAsObservable.Subscribe(_ => Choose(All)).AddTo(this);
        // Read once, so the buttons must be shown or hidden before Init.
        var hidden = Enumerable.Range(0, buttonList.Length).Where(i => !buttonList[i].Object.Active).Sum(static i => 1 << i);
        for (var i = 0; i < buttonList.Length; i++)
        {
            var bit = 1 << i;
            if (type == FilterType.Heroine)
                buttonList[i].SetText(MasterModelManager.Instance.GetHeroine(CardSort.HeroineIdList[i])?.FullName ?? "");
            buttonList[i].ClickAsObservable.Subscribe(_ =>
            {
                // From All the mask starts at 0, so the first tap picks that button alone instead
                // of taking it out.
                var bits = (data.FilterList[(int)type] is All ? 0 : data.FilterList[(int)type]) ^ bit;
                // Hidden buttons count as set, or the player could never complete the mask. With
                // three buttons and the middle one hidden, hidden is 2; choosing the outer two
                // gives 5, and 5 | 2 = 7 is full, so All is stored. An empty mask becomes All as
                // well.
                Choose(bits == 0 || IsFullFilter(bits | hidden, buttonList.Length) ? All : bits);
            }).AddTo(this);
        }
        UpdateDisp(data);

        void Choose(int bits)
        {
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Toggle);
            data.FilterList[(int)type] = bits;
            UpdateDisp(data);
        }
    }

    public void UpdateDisp(CardListSortData data)
    {
        var bits = data.FilterList[(int)type];
        allButton.SetOn(bits == All);
        for (var i = 0; i < buttonList.Length; i++)
            buttonList[i].SetOn(bits != All && (bits & 1 << i) != 0);
    }

    /// <summary>Whether all of the first bits are set.</summary>
    public static bool IsFullFilter(int refine, int length) => (~refine & (1 << length) - 1) == 0;
}

/// <summary>The filters alone, for the album.</summary>
public sealed class CardAlbumFilterPopup : BasePopup
{
    [Authored] private CardListSortFilterPage filter;
    [Authored] private Button okButton;
    [Authored] private Button resetButton;

    public void Init(CardListSortData original, Action<CardListSortData> onCompleted)
    {
        var data = new CardListSortData(original);
        filter.Init(data, null);
        this.OnTap(okButton, () => Close(_ => onCompleted(data)));
        this.OnTap(resetButton, () =>
        {
            // The defaults go in before the redraw, which reads them from the data.
            data.SetDefault();
            filter.ResetData(data);
        });
    }
}

/// <summary>Lets the player choose any number of heroines; nobody chosen means everybody.</summary>
public sealed class CardListSortTeamFilter : Component
{
    [Authored] private CardListSortButton allButton;

    /// <summary>Copied for each heroine.</summary>
    [Authored] private CardListSortButton buttonTemplate;
    private CardListSortButton[] buttons = [];
    /// <summary>
    /// Runs parallel to buttons: both come from modelList in the same order.
    /// </summary>
    private int[] heroines = [];
    private List<int> selected = [];

    /// <summary>
    /// A new array in the order of choosing; when everybody is chosen it holds all ids and is not
    /// empty.
    /// </summary>
    public int[] SelectedHeroineId => [.. selected];

    public void Init(HeroineMasterModel[] modelList, int[] selectedIdList)
    {
        (heroines, selected) = (Array.ConvertAll(modelList, static heroine => heroine.Id), [.. selectedIdList]);
        buttonTemplate.Object.Active = true;
        buttons = Array.ConvertAll(modelList, heroine =>
        {
            var button = buttonTemplate.Copy(buttonTemplate.Object.Parent);
            button.SetText(heroine.FullName);
            button.ClickAsObservable.Subscribe(_ => Toggle(heroine.Id)).AddTo(this);
            return button;
        });
        buttonTemplate.Object.Active = false;
        allButton.ClickAsObservable.Subscribe(_ =>
        {
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Toggle);
            SelectAll();
        }).AddTo(this);
        UpdateDisp();
    }

    private void Toggle(int id)
    {
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Toggle);
        // A full selection is emptied first, so a tap on one heroine while "all" is on leaves just
        // her. Taking out the last one turns "all" on again.
        if (selected.Count == heroines.Length)
            Clear();
        if (!selected.Remove(id))
            selected.Add(id);
        if (selected.Count == 0)
            SelectAll();
        UpdateDisp();
    }

    public void SelectAll()
    {
        selected = [.. heroines];
        UpdateDisp();
    }

    /// <summary>
    /// Leaves the buttons as they are; Toggle redraws once the new choice is complete.
    /// </summary>
    public void Clear() => selected.Clear();

    public void UpdateDisp()
    {
        // Compares counts alone, so the selected ids must be distinct and come from modelList.
        var isAll = selected.Count == heroines.Length;
        allButton.SetOn(isAll);
        for (var i = 0; i < buttons.Length; i++)
            buttons[i].SetOn(!isAll && selected.Contains(heroines[i]));
    }
}
