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
    public PresentGetResultModel? Result { get; private set; }

    /// <summary>Kinds of which something new has come out of the box.</summary>
    public ItemType[] AddedItemTypeList { get; private set; } = [];
    public ItemType[] UpdatedItemTypeList { get; private set; } = [];

    public int PageCount => CountPages(TotalCount);
    public int HistoryPageCount => CountPages(HistoryTotalCount);
    private int CountPages(int total) => InPageCount == 0 ? 1 : 1 + (total - 1) / InPageCount;

    /// <param name="onCompleted">The list is there.</param>
    /// <param name="onError">It is not, and the player knows.</param>
    public void RequestIndex(Action? onCompleted, Action? onError = null)
    {
        if (CurrentPage > 1)
            MovePage(0, isPresent: true);
        var command = new Api.Present(CurrentPage, (int)PresentFilter.Order, (int)PresentFilter.TimeFilter, Numbers(PresentFilter));
        command.Play(() =>
        {
            SetData(command.ResponseData);
            onCompleted?.Invoke();
        }, error =>
        {
            PopupManager.Instance.Error(error.Message);
            onError?.Invoke();
        });
    }

    /// <summary>The same after some were taken. When the filter shows nothing any more, it goes off.</summary>
    public void RequestRest(Action? onCompleted) => RequestIndex(() =>
    {
        if (TotalCount > 0 || !PresentFilter.IsOn)
        {
            onCompleted?.Invoke();
            return;
        }
        PresentFilter.SwitchOff();
        RequestIndex(onCompleted);
    });

    public void SetData(Api.Present.Answer data)
    {
        (TotalCount, InPageCount, MaxCount) = (data.total_count, data.page_count, data.max_count);
        PresentList = Array.ConvertAll(data.present_list, static present => new PresentModel(present));
        MovePage(0, isPresent: true);
        UserModelManager.Instance.SetPresentCount(data.present_count);
    }

    public void RequestHistory(Action? onCompleted)
    {
        var command = new Api.PresentHistory(CurrentPage, Numbers(HistoryFilter));
        command.Play(() =>
        {
            SetHistoryData(command.ResponseData);
            onCompleted?.Invoke();
        }, static error => PopupManager.Instance.Error(error));
    }

    public void SetHistoryData(Api.PresentHistory.Answer data)
    {
        HistoryList = Array.ConvertAll(data.history_list, static entry => new PresentHistoryModel(entry));
        (HistoryTotalCount, InPageCount, MaxCount) = (data.total_count, data.page_count, data.max_count);
        MovePage(0, isPresent: false);
    }

    private static int[] Numbers(PresentFilterModel filter) => Array.ConvertAll(filter.GetItemTypeFilter(), static type => (int)type);

    /// <summary>Takes presents. The server may leave some, and <see cref="Result"/> says why.</summary>
    public void RequestGet(PresentModel[] presents, Action? onCompleted, Action<Exception>? onError)
    {
        var command = new Api.PresentGet(Array.ConvertAll(presents, static present => present.Id));
        command.Play(() =>
        {
            Result = new PresentGetResultModel(presents, command.ResponseData);
            TotalCount -= Result.GetItemList.Length;
            if (Result is { IsGet: true, ItemGetResult: { } got })
            {
                got.AddExtraItemType(Array.ConvertAll(presents, static present => present.Item));
                AddedItemTypeList = [.. AddedItemTypeList.Union(got.AddedItemTypeList)];
                UpdatedItemTypeList = [.. UpdatedItemTypeList.Union(got.UpdatedItemTypeList)];
            }
            onCompleted?.Invoke();
        }, error => onError?.Invoke(error));
    }

    public void ShowFirstPage() => CurrentPage = 1;

    /// <summary>Turns pages, as far as there are any.</summary>
    public void MovePage(int add, bool isPresent) => CurrentPage = Math.Clamp(CurrentPage + add, 1, isPresent ? PageCount : HistoryPageCount);
}

/// <summary>One that waits.</summary>
public sealed class PresentModel(Api.Present.Answer.PresentData data)
{
    public long Id => data.id;

    /// <summary>What it is for.</summary>
    public string Description => data.description;
    public ItemModel Item { get; } = new(data.item);

    /// <summary>In Unix seconds, like the limit, which is 0 for presents that wait for ever.</summary>
    public long GetAt => data.get_at;
    public long LimitAt => data.limit_at;
}

/// <summary>One that the player has taken.</summary>
public sealed class PresentHistoryModel(Api.PresentHistory.Answer.HistoryData data)
{
    public long Id => data.id;
    public string Description => data.description;
    public ItemModel Item { get; } = new(data.item);
    public long ReceivedAt => data.received_at;
}

/// <summary>What came of taking presents. Making one gives them to the player.</summary>
public sealed class PresentGetResultModel
{
    public PresentGetResultModel(PresentModel[] requestItemList, Api.PresentGet.Answer data)
    {
        RequestItemList = requestItemList;
        GetItemList = [.. requestItemList.Where(present => data.get_present_ids.Contains(present.Id)).Select(static present => present.Item)];
        GetStatckedItemList = [.. GetItemList.GroupBy(static item => item.TypeId).Select(static same => new ItemModel(same.Key, same.Sum(static item => item.Quantity)))];
        ItemGetResult = ItemGetResultModel.Create(data.item_get_result);
        if (IsGet)
            UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.Add(data.app_notification);
        (HasLimitOver, HasExpired) = (data.is_limit_over, data.is_expired);
    }

    public PresentModel[] RequestItemList { get; }
    public ItemModel[] GetItemList { get; }

    /// <summary>One for each kind of item.</summary>
    public ItemModel[] GetStatckedItemList { get; }
    public ItemGetResultModel? ItemGetResult { get; }

    /// <summary>Some stayed, for the player can't hold more.</summary>
    public bool HasLimitOver { get; }
    public bool HasExpired { get; }
    public bool IsGet => GetItemList.Length > 0;
    public bool IsAllGet => GetItemList.Length == RequestItemList.Length;
}
