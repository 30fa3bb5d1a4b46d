using Quill.Network;

namespace BRIO.Menu.Friend;

/// <summary>Everyone whom the screens show. They share one model for each player, so that a follow shows wherever they stand.</summary>
public sealed class FriendSceneModel
{
    private readonly List<FriendModel> known = [];

    /// <summary>-1 until the first answer.</summary>
    public int FollowCount { get; private set; } = -1;
    public int FollowMax { get; private set; }

    /// <summary>Whom the player follows, and has followed since the list was opened.</summary>
    public List<FriendModel> FollowList { get; } = [];

    /// <summary>As the server has told; -1 until then.</summary>
    public int FollowerCount { get; private set; } = -1;

    /// <summary>Without those whom the player has taken out since.</summary>
    public int DisplayFollowerCount { get; private set; }
    public int FollowerMax { get; private set; }
    public List<FriendModel> FollowerList { get; } = [];
    public int RemainingFollowerCount => FollowerList.Count(static friend => friend.IsFollower);

    public FriendModel? SearchFriend { get; private set; }
    public FriendModel[] SearchFriendList { get; private set; } = [];

    public bool IsNeedFollowListLoad => FollowedCount < FollowCount;
    public int FollowedCount => FollowList.Count(static friend => friend.IsFollow);

    public void AddFollow(FriendModel model) => FollowCount++;
    public void RemoveFollow(FriendModel model) => FollowCount--;
    public void RemoveFollower(FriendModel model) => DisplayFollowerCount--;

    /// <param name="page">The place from which on to ask, counted from 1.</param>
    /// <param name="onCompleted">The list may have grown.</param>
    /// <param name="onError">It is as it was.</param>
    public void RequestFollowList(int page, Action? onCompleted, ErrorDelegate onError)
    {
        var command = new FriendFollowList(page);
        command.Play(() =>
        {
            var data = command.ResponseData;
            (FollowCount, FollowMax) = (data.follow_count, data.follow_max);
            Add(FollowList, data.follow_list.Select(static friend => ((CommonFriend.FriendData)friend, friend.is_new)));
            onCompleted?.Invoke();
        }, onError);
    }

    /// <inheritdoc cref="RequestFollowList"/>
    public void RequestFollowerList(int page, Action? onCompleted, ErrorDelegate onError)
    {
        var command = new FriendFollowerList(page);
        command.Play(() =>
        {
            var data = command.ResponseData;
            FollowerCount = DisplayFollowerCount = data.follower_count;
            FollowerMax = data.follower_max;
            Add(FollowerList, data.follower_list.Select(static friend => ((CommonFriend.FriendData)friend, friend.is_new)));
            onCompleted?.Invoke();
        }, onError);
    }

    private void Add(List<FriendModel> list, IEnumerable<(CommonFriend.FriendData Data, bool IsNew)> page)
    {
        known.Clear();
        foreach (var (data, isNew) in page)
            if (!list.Exists(friend => friend.UserCode == data.user_code))
                list.Add(AddFriendModel(data, isNew));
    }

    /// <summary>Some whom the player might like.</summary>
    public void RequestSearchList(Action? onCompleted, ErrorDelegate onError)
    {
        if (!NetworkManager.Config.IsConnectServer)
        {
            SearchFriendList = [];
            onCompleted?.Invoke();
            return;
        }
        var command = new FriendSearchRandom();
        command.Play(() =>
        {
            SearchFriendList = Array.ConvertAll(command.ResponseData.search_friend_list, data => AddFriendModel(data, isNew: false));
            onCompleted?.Invoke();
        }, onError);
    }

    public void RequestSearch(string userCode, Action? onCompleted, ErrorDelegate onError)
    {
        var command = new FriendSearch(userCode);
        command.Play(() =>
        {
            var data = command.ResponseData.search_friend;
            SearchFriend = AddFriendModel(data, isNew: false);
            SearchFriend.SetDetail(data.friend_detail);
            onCompleted?.Invoke();
        }, onError);
    }

    /// <summary>Answers the model of a player, which is the same however often they are listed.</summary>
    public FriendModel AddFriendModel(CommonFriend.FriendData data, bool isNew)
    {
        if (known.Find(friend => friend.UserCode == data.user_code) is { } same)
            return same;
        var friend = new FriendModel(data, isNew);
        known.Add(friend);
        return friend;
    }
}
