namespace Quill.Network;

partial class FriendDetail(string user_code) : CommandBase("friend/detail")
{
    partial class Answer { public CommonFriend.FriendDetailData friend_detail; }
}

partial class FriendFollow(string user_code) : CommandBase("friend/follow")
{
    partial class Answer { public Common.AppNotificationData app_notification; }
}

partial class FriendFollowCancel(string user_code) : CommandBase("friend/follow_cancel");

/// <summary>The managers whom the player follows, from the given place on, counted from 1.</summary>
partial class FriendFollowList(int start_number) : CommandBase("friend/follow_list")
{
    partial class Answer
    {
        public int follow_count, follow_max;
        public FollowData[] follow_list;

        partial class FollowData : CommonFriend.FriendData { public bool is_new; }
    }
}

/// <summary>The managers who follow the player, from the given place on, counted from 1.</summary>
partial class FriendFollowerList(int start_number) : CommandBase("friend/follower_list")
{
    partial class Answer
    {
        public int follower_count, follower_max;
        public FollowerData[] follower_list;

        partial class FollowerData : CommonFriend.FriendData { public bool is_new; }
    }
}

partial class FriendFollowerRemove(string user_code) : CommandBase("friend/follower_remove");

partial class FriendSearch(string user_code) : CommandBase("friend/search")
{
    partial class Answer
    {
        public SearchFriendData search_friend;

        partial class SearchFriendData : CommonFriend.FriendData { public CommonFriend.FriendDetailData friend_detail; }
    }
}

/// <summary>Some managers whom one might follow.</summary>
partial class FriendSearchRandom() : CommandBase("friend/search_random")
{
    partial class Answer { public CommonFriend.FriendData[] search_friend_list; }
}
