/*
 * Holds another player's profile as the server sent it; of its values only IsFollow changes later,
 * through RequestFollow.
 */
namespace BRIO;

/// <summary>Another player.</summary>
public class FriendModel(Api.CommonFriend.FriendData data)
{
    public string UserCode { get; } = data.user_code;
    public string Name { get; } = data.player_name;
    public string Message { get; } = data.player_message;
    public int Rank { get; } = data.rank;

    /// <summary>The card that stands for them.</summary>
    public int CardMasterId { get; } = data.card_master_id;

    /// <summary>Whether the player follows them.</summary>
    public bool IsFollow { get; private set; } = data.is_follow;
    public bool IsFollower { get; } = data.is_follower;
    public bool IsFollowable { get; } = data.is_followable;

    /// <summary>
    /// Returns at once, and the answer comes through one of the callbacks. Count and flag are
    /// updated before onCompleted, so it already sees the new state. On an error neither changes.
    /// </summary>
    public void RequestFollow(Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.FriendFollow(UserCode);
        command.Play(() =>
        {
            UserModelManager.Instance.UpdateFollowCount(isAdd: true);
            IsFollow = true;
            AppNotificationModel.Add(command.ResponseData.app_notification);
            onCompleted();
        }, onError);
    }
}
