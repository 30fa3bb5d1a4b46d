using Quill.Network;

namespace BRIO.Menu.Friend;

/// <summary>In the order of the tabs, as links name them.</summary>
public enum FriendTabType { Follow, Follower, Offers, Search }

public abstract class FriendPresenterBase : PresenterBase
{
    public abstract string HeaderText { get; }

    protected FriendSceneModel Model { get; private set; } = null!;

    public void SetData(FriendSceneModel model) => Model = model;
}

/// <summary>A list that the server sends in pages. The next one is asked for as soon as the rows of the last one stand.</summary>
public abstract class FriendPagesPresenter : FriendPresenterBase
{
    private const int RowsOfABatch = 12;

    private readonly ScrollAssistant<FriendListItem> list = new();
    private bool isWaiting;

    [Authored] private FriendListItem listItem;
    [Authored] private ScrollView scrollRect;
    [Authored] private Label count;

    /// <summary>Says that there is nobody.</summary>
    [Authored] private SceneObject noneObject;

    protected abstract List<FriendModel> Friends { get; }

    /// <summary>How many there are, how many there can be, and whether there are none.</summary>
    protected abstract (int Count, int Max, bool IsNone) Numbers { get; }

    /// <summary>The place from which the next page is needed, if one is.</summary>
    protected abstract int? NextPage { get; }

    protected abstract Task Request(int start);

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        this.Watch(() => Numbers, numbers =>
        {
            count.Text = $"{Math.Max(0, numbers.Count)}/{numbers.Max}";
            noneObject.Active = numbers.IsNone;
        });
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        Friends.Clear();
        isWaiting = true;
        ScreenStep.Follow(() => Request(1), () =>
        {
            isWaiting = false;
            list.Init(scrollRect, listItem);
            list.Load(Friends.Count, RowsOfABatch, InitRow);
            completedEvent();
        }, errorEvent);
    }

    private void InitRow(FriendListItem row, int index) => row.Init(Model, Friends[index]);

    /// <summary>A page that fails, or that brings nobody new, is the last until the list is opened again.</summary>
    protected override void Updated()
    {
        if (isWaiting || list.IsLoading || NextPage is not { } start)
            return;
        isWaiting = true;
        ScreenStep.Follow(() => Request(start), () =>
        {
            var rows = list.Items.Count;
            isWaiting = Friends.Count <= rows;
            if (!isWaiting)
                list.LoadList(Friends.Count, rows, RowsOfABatch, InitRow);
        }, static error => PopupManager.Instance.Tell(error));
    }
}

public sealed class FriendFollowListPresenter : FriendPagesPresenter
{
    public override string HeaderText => "フォロー";
    protected override List<FriendModel> Friends => Model.FollowList;
    protected override (int, int, bool) Numbers => (Model.FollowCount, Model.FollowMax, Model.FollowCount == 0);

    /// <summary>Managers whom the player has left since are still in the list, but no longer on the server's.</summary>
    protected override int? NextPage => Model.IsNeedFollowListLoad ? Model.FollowedCount + 1 : null;

    protected override Task Request(int start) => Model.RequestFollowList(start);
}

public sealed class FriendFollowerListPresenter : FriendPagesPresenter
{
    public override string HeaderText => "フォロワー";
    protected override List<FriendModel> Friends => Model.FollowerList;
    protected override (int, int, bool) Numbers => (Model.DisplayFollowerCount, Model.FollowerMax, Model.FollowerCount == 0);

    /// <summary>The page behind the followers that are listed. Those who were taken out are no longer on the server's list either.</summary>
    protected override int? NextPage => Model.RemainingFollowerCount < Model.DisplayFollowerCount ? Model.RemainingFollowerCount + 1 : null;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        NoticeModel.Instance.Remove(NoticeId.NewFollower);
        base.OnAwake(completedEvent, errorEvent);
    }

    protected override Task Request(int start) => Model.RequestFollowerList(start);
}

/// <summary>Some whom the player might like to follow, others each time.</summary>
public sealed class FriendSearchListPresenter : FriendPresenterBase
{
    private readonly ScrollAssistant<FriendListItem> list = new();
    [Authored] private FriendListItem listItem;
    [Authored] private ScrollView scrollRect;
    [Authored] private Button reloadButton;

    public override string HeaderText => "おすすめ";

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        this.OnTap(reloadButton, async () =>
        {
            try
            {
                await Load();
            }
            catch (NetworkException error) when (error.ErrorLevel == ErrorLevel.Others)
            {
                PopupManager.Instance.OpenOK("エラー？", error.Message, null);
            }
        });
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent) => ScreenStep.Follow(Load, completedEvent, errorEvent);

    private async Task Load()
    {
        await Model.RequestSearchList();
        list.Init(scrollRect, listItem);
        list.Load(Model.SearchFriendList.Length, (row, i) => row.Init(Model, Model.SearchFriendList[i]));
    }
}

/// <summary>Finds somebody whose ID the player has been told.</summary>
public sealed class FriendSearchPresenter : FriendPresenterBase
{
    private const int IdLength = 11;

    /// <summary>An invisible mark that takes no room, and comes along with texts that are copied.</summary>
    private const string ZeroWidthSpace = "\u200B";

    [Authored] private Button searchButton;
    [Authored] private TextInput useId;
    [Authored] private FriendListItem searchedUserIcon;
    [Authored] private SceneObject searchedRoot;
    private string searchedId = "";

    public override string HeaderText => "ID検索";

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        searchedRoot.Active = false;
        this.OnTap(searchButton, () => Search(useId.Text.Replace(ZeroWidthSpace, "")));
        completedEvent();
    }

    private void Search(string id)
    {
        var mistake = id.Length != IdLength ? "プレイヤーIDは11桁です。"
            : id == UserModelManager.Instance.UserCode ? "自分のプレイヤーIDです。"
            : id == searchedId ? "検索済みのプレイヤーIDです。"
            : null;
        if (mistake is not null)
        {
            PopupManager.Instance.OpenOKSS(mistake, null);
            return;
        }
        this.Perform(async () =>
        {
            try
            {
                await Model.RequestSearch(id);
            }
            catch (NetworkException error) when (error.ErrorLevel == ErrorLevel.Others)
            {
                PopupManager.Instance.OpenOKSS(error.Message, null);
                return;
            }
            searchedId = id;
            searchedRoot.Active = true;
            searchedUserIcon.Init(Model, Model.SearchFriend!);
        });
    }
}
