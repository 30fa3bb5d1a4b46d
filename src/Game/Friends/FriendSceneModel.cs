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

    /// <param name="start">The place from which on to ask, counted from 1.</param>
    public async Task RequestFollowList(int start)
    {
        var data = await new FriendFollowList(start).Send();
        (FollowCount, FollowMax) = (data.follow_count, data.follow_max);
        Add(FollowList, data.follow_list.Select(static friend => ((CommonFriend.FriendData)friend, friend.is_new)));
    }

    /// <inheritdoc cref="RequestFollowList"/>
    public async Task RequestFollowerList(int start)
    {
        var data = await new FriendFollowerList(start).Send();
        FollowerCount = DisplayFollowerCount = data.follower_count;
        FollowerMax = data.follower_max;
        Add(FollowerList, data.follower_list.Select(static friend => ((CommonFriend.FriendData)friend, friend.is_new)));
    }

    private void Add(List<FriendModel> list, IEnumerable<(CommonFriend.FriendData Data, bool IsNew)> page)
    {
        known.Clear();
        foreach (var (data, isNew) in page)
            if (!list.Exists(friend => friend.UserCode == data.user_code))
                list.Add(AddFriendModel(data, isNew));
    }

    /// <summary>Asks for some managers whom the player might like.</summary>
    public async Task RequestSearchList() => SearchFriendList = NetworkManager.Config.IsConnectServer
        ? Array.ConvertAll((await new FriendSearchRandom().Send()).search_friend_list, data => AddFriendModel(data, isNew: false)) : [];

    public async Task RequestSearch(string userCode)
    {
        var data = (await new FriendSearch(userCode).Send()).search_friend;
        SearchFriend = AddFriendModel(data, isNew: false);
        SearchFriend.SetDetail(data.friend_detail);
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
