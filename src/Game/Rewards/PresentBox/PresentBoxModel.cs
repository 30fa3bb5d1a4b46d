namespace BRIO.Menu.PresentBox;

/// <summary>The presents that wait for the player, and those taken of late. It lives as long as the box is open.</summary>
public sealed class PresentBoxModel(PresentTimeFilter timeFilter)
{
    public PresentFilterModel PresentFilter { get; } = new(timeFilter);
    public PresentFilterModel HistoryFilter { get; } = new();

    /// <summary>From 1, of the list that is shown.</summary>
    public int CurrentPage { get; private set; } = 1;
    public int TotalCount { get; private set; }
    public int HistoryTotalCount { get; private set; }
    public int InPageCount { get; private set; }

    /// <summary>The most that the server lists.</summary>
    public int MaxCount { get; private set; }
    public PresentModel[] PresentList { get; private set; } = [];
    public PresentHistoryModel[]? HistoryList { get; private set; }

    /// <summary>Kinds of which something new has come out of the box.</summary>
    public ItemType[] AddedItemTypeList { get; private set; } = [];
    public ItemType[] UpdatedItemTypeList { get; private set; } = [];

    public int PageCount => CountPages(TotalCount);
    public int HistoryPageCount => CountPages(HistoryTotalCount);
    private int CountPages(int total) => InPageCount == 0 ? 1 : 1 + (total - 1) / InPageCount;

    /// <summary>Asks for the page of the list.</summary>
    public async Task RequestIndex()
    {
        if (CurrentPage > 1)
            MovePage(0, isPresent: true);
        SetData(await new Api.Present(CurrentPage, (int)PresentFilter.Order, (int)PresentFilter.TimeFilter, Numbers(PresentFilter)).Send());
    }

    /// <summary>The same after some were taken. When the filter shows nothing any more, it goes off.</summary>
    public async Task RequestRest()
    {
        await RequestIndex();
        if (TotalCount > 0 || !PresentFilter.IsOn)
            return;
        PresentFilter.SwitchOff();
        await RequestIndex();
    }

    public void SetData(Api.Present.Answer data)
    {
        (TotalCount, InPageCount, MaxCount) = (data.total_count, data.page_count, data.max_count);
        PresentList = Array.ConvertAll(data.present_list, static present => new PresentModel(present));
        MovePage(0, isPresent: true);
        UserModelManager.Instance.SetPresentCount(data.present_count);
    }

    public async Task RequestHistory() => SetHistoryData(await new Api.PresentHistory(CurrentPage, Numbers(HistoryFilter)).Send());

    public void SetHistoryData(Api.PresentHistory.Answer data)
    {
        HistoryList = Array.ConvertAll(data.history_list, static entry => new PresentHistoryModel(entry));
        (HistoryTotalCount, InPageCount, MaxCount) = (data.total_count, data.page_count, data.max_count);
        MovePage(0, isPresent: false);
    }

    private static int[] Numbers(PresentFilterModel filter) => Array.ConvertAll(filter.GetItemTypeFilter(), static type => (int)type);

    /// <summary>Takes presents. The server may leave some, and the result says why.</summary>
    public async Task<PresentGetResultModel> RequestGet(PresentModel[] presents)
    {
        var result = PresentGetResultModel.Take(presents, await new Api.PresentGet(Array.ConvertAll(presents, static present => present.Id)).Send());
        TotalCount -= result.GetItemList.Length;
        if (result is { IsGet: true, ItemGetResult: { } got })
        {
            got.AddExtraItemType(Array.ConvertAll(presents, static present => present.Item));
            AddedItemTypeList = [.. AddedItemTypeList.Union(got.AddedItemTypeList)];
            UpdatedItemTypeList = [.. UpdatedItemTypeList.Union(got.UpdatedItemTypeList)];
        }
        return result;
    }

    public void ShowFirstPage() => CurrentPage = 1;

    /// <summary>Turns pages, as far as there are any.</summary>
    public void MovePage(int add, bool isPresent) => CurrentPage = Math.Clamp(CurrentPage + add, 1, isPresent ? PageCount : HistoryPageCount);
}

/// <summary>A present that waits.</summary>
public sealed class PresentModel(Api.Present.Answer.PresentData data)
{
    public long Id => data.id;

    /// <summary>The reason for the present.</summary>
    public string Description => data.description;
    public ItemModel Item { get; } = new(data.item);

    /// <summary>In Unix seconds, like the limit, which is 0 for presents that wait for ever.</summary>
    public long GetAt => data.get_at;
    public long LimitAt => data.limit_at;
}

/// <summary>A present that the player has taken.</summary>
public sealed class PresentHistoryModel(Api.PresentHistory.Answer.HistoryData data)
{
    public long Id => data.id;
    public string Description => data.description;
    public ItemModel Item { get; } = new(data.item);
    public long ReceivedAt => data.received_at;
}

/// <summary>The result of taking presents.</summary>
public sealed class PresentGetResultModel
{
    private PresentGetResultModel(PresentModel[] requestItemList, Api.PresentGet.Answer data, ItemGetResultModel? result)
    {
        (RequestItemList, ItemGetResult, HasLimitOver, HasExpired) = (requestItemList, result, data.is_limit_over, data.is_expired);
        GetItemList = [.. requestItemList.Where(present => data.get_present_ids.Contains(present.Id)).Select(static present => present.Item)];
        GetStatckedItemList = ItemModel.Total(GetItemList);
    }

    /// <summary>Gives the player what an answer says that they have taken.</summary>
    public static PresentGetResultModel Take(PresentModel[] presents, Api.PresentGet.Answer data)
    {
        var result = new PresentGetResultModel(presents, data, ItemGetResultModel.Create(data.item_get_result));
        if (result.IsGet)
            UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.Add(data.app_notification);
        return result;
    }

    public PresentModel[] RequestItemList { get; }
    public ItemModel[] GetItemList { get; }

    /// <summary>A sum for each kind of item.</summary>
    public ItemModel[] GetStatckedItemList { get; }
    public ItemGetResultModel? ItemGetResult { get; }

    /// <summary>Some presents stayed, for the player can't hold more.</summary>
    public bool HasLimitOver { get; }
    public bool HasExpired { get; }
    public bool IsGet => GetItemList.Length > 0;
    public bool IsAllGet => GetItemList.Length == RequestItemList.Length;
}
