namespace BRIO;

/// <summary>The keys by which a list of cards is sorted.</summary>
public enum SortType
{
    None, CardId, Rarity, Level, TreeStep, Overlimit, Intimacy, Date, Voice, Technic, Mental, Charisma, RecordingTotal, ReserveCount,
}

public enum SortOrder { Ascending, Descending }

/// <summary>The groups by which a list of cards is filtered.</summary>
public enum FilterType { Event, Rarity, Level, TreeStep, Overlimit, Intimacy, Attribute, Heroine, Follow, Proper }

/// <summary>The kinds of lists. Each begins with an order of its own.</summary>
public enum SortControllerType
{
    Invalid, HomeEdit, LessonEdit, RecordingEdit, RecordingMain, RecordingSub, RecordingExtra, RecordingGuest, RecordingMulti,
    Enhance, CardList, ReserveCardList, Sell, CardAlbum,
}

/// <summary>How the player wants one list of cards, saved with the settings.</summary>
public sealed class CardListSortData
{
    /// <summary>Settings of other versions begin anew.</summary>
    public const int SaveDataVersion = 6;

    private const int NoFilter = -1;

    public string Key = "";
    public int Version;

    /// <summary>The main key, and the one for cards that are equal by it.</summary>
    public SortData[] SortDataList = [new(), new()];

    /// <summary>The bits that pass, for each kind of filter.</summary>
    public int[] FilterList = NoFilters();
    public bool IsReverse;

    public sealed class SortData
    {
        public SortType SortType;
        public SortOrder SortOrder;

        public void SwitchOrder() => SortOrder = SortOrder == SortOrder.Descending ? SortOrder.Ascending : SortOrder.Descending;
    }

    private CardListSortData() { }

    public CardListSortData(string key, SortControllerType controllerType)
    {
        (Key, SortControllerType) = (key, controllerType);
        SetDefault();
    }

    public CardListSortData(CardListSortData data) => Copy(data);

    public SortControllerType SortControllerType { get; private set; }
    public bool IsVersionChanged => Version != SaveDataVersion;

    /// <summary>Whether all keys and filters are there: another version may have saved fewer.</summary>
    internal bool IsWhole => SortDataList.Length == 2 && FilterList.Length == Enum.GetValues<FilterType>().Length;

    public bool IsFiltered => Array.Exists(FilterList, static bits => bits != NoFilter);
    public bool IsSortEmpty => GetMainSortType() == SortType.None;

    public void SetSortControllerType(SortControllerType type) => SortControllerType = type;
    public void UpdateVersion() => Version = SaveDataVersion;
    public void SwitchReserve() => IsReverse = !IsReverse;

    /// <summary>The order that the kind of list begins with, and no filter.</summary>
    public void SetDefault()
    {
        SortDataList = [new(), new()];
        SetDefaultSort(SortControllerType);
        FilterList = NoFilters();
    }

    public void SetDefaultSort(SortControllerType type)
    {
        const SortOrder up = SortOrder.Ascending, down = SortOrder.Descending;
        switch (type)
        {
            case SortControllerType.HomeEdit or SortControllerType.CardList:
                Sort(SortType.Date, down, SortType.CardId, down);
                break;
            case SortControllerType.LessonEdit:
                Sort(SortType.Intimacy, down, SortType.Rarity, down);
                break;
            case SortControllerType.RecordingEdit:
                Sort(SortType.Level, down, SortType.Rarity, down);
                break;
            case SortControllerType.RecordingMain or SortControllerType.RecordingSub
                or SortControllerType.RecordingExtra or SortControllerType.RecordingMulti:
                Sort(SortType.RecordingTotal, down, SortType.Rarity, down);
                break;
            case SortControllerType.RecordingGuest:
                Sort(SortType.None, up, SortType.None, up);
                break;
            case SortControllerType.Enhance:
                Sort(SortType.Rarity, down, SortType.Level, down);
                break;
            case SortControllerType.ReserveCardList:
                Sort(SortType.Rarity, down, SortType.CardId, down);
                break;
            case SortControllerType.Sell:
                Sort(SortType.Rarity, up, SortType.Date, down);
                break;
            case SortControllerType.CardAlbum:
                Sort(SortType.Rarity, down, SortType.CardId, up);
                break;
        }

        void Sort(SortType main, SortOrder mainOrder, SortType sub, SortOrder subOrder)
        {
            (SortDataList[0].SortType, SortDataList[0].SortOrder) = (main, mainOrder);
            (SortDataList[1].SortType, SortDataList[1].SortOrder) = (sub, subOrder);
        }
    }

    /// <summary>The first key that there is.</summary>
    public SortType GetMainSortType() => Array.Find(SortDataList, static data => data.SortType != SortType.None)?.SortType ?? SortType.None;

    /// <summary>-1 if it is neither key.</summary>
    public int GetSortTypeIndex(SortType type) => Array.FindIndex(SortDataList, data => data.SortType == type);

    /// <summary>Takes how another list is sorted and filtered.</summary>
    public void Copy(CardListSortData data)
    {
        SortDataList = Array.ConvertAll(data.SortDataList, static data => new SortData { SortType = data.SortType, SortOrder = data.SortOrder });
        (FilterList, SortControllerType, IsReverse) = ([.. data.FilterList], data.SortControllerType, data.IsReverse);
    }

    public static string GetSortName(SortType type) => type switch
    {
        SortType.None => "-",
        SortType.CardId => "ID順",
        SortType.Rarity => "レア",
        SortType.Level => "レベル",
        SortType.TreeStep => "ステップ",
        SortType.Overlimit => "限界突破回数",
        SortType.Intimacy => "好感度",
        SortType.Date => "加入日",
        SortType.Voice => "ボイス",
        SortType.Technic => "テクニック",
        SortType.Mental => "メンタル",
        SortType.Charisma => "カリスマ",
        SortType.RecordingTotal => "収録合計",
        SortType.ReserveCount => "控え数",
        _ => "",
    };

    /// <summary>The heroines of the agency, without those who only teach.</summary>
    public static int[] GetDefaultHeroineIdList() =>
        [.. MasterModelManager.Instance.HeroineMasterList.Where(static heroine => heroine.UnitId != 0).Select(static heroine => heroine.Id)];

    private static int[] NoFilters() => [.. Enumerable.Repeat(NoFilter, Enum.GetValues<FilterType>().Length)];
}
