/*
 * Puts a check or a question before some of FriendModel's requests and sends them through one
 * Perform; Unfollow goes there directly.
 */
namespace BRIO;

/// <summary>Dialogs before the player follows somebody, or does so no longer.</summary>
internal static class FriendQuestions
{
    public static void Follow(this FriendModel friend, Action onCompleted)
    {
        // RequestFollow doesn't look for room itself, so the check belongs here.
        if (UserModelManager.Instance.CheckCanFollow())
            Perform(friend.RequestFollow, onCompleted);
        else
            PopupManager.Instance.OpenOKSS("フォロー数が最大です", null);
    }

    public static void Unfollow(this FriendModel friend, Action onCompleted) => Perform(friend.RequestFollowCancel, onCompleted);

    public static void AskToRemoveFollower(this FriendModel friend, Action onCompleted) =>
        PopupManager.Instance.OpenYesNo("フォロワー解除確認", "フォロワーから外します。\nよろしいですか？",
            () => Perform(friend.RequestFollowerRemove, onCompleted), null, false);

    private static void Perform(Func<Task> change, Action onCompleted) => PopupManager.Instance.Perform(async () =>
    {
        // If this throws, onCompleted is not reached, so callers don't change their counts for a
        // request that failed.
        await change();
        onCompleted();
    });
}
