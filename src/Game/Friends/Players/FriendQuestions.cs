namespace BRIO;

/// <summary>Dialogs before the player follows somebody, or does so no longer.</summary>
internal static class FriendQuestions
{
    public static void Follow(this FriendModel friend, Action onCompleted)
    {
        if (UserModelManager.Instance.CheckCanFollow())
            friend.RequestFollow(onCompleted, static error => PopupManager.Instance.Error(error));
        else
            PopupManager.Instance.OpenOKSS("フォロー数が最大です", null);
    }

    public static void AskToRemoveFollower(this FriendModel friend, Action onCompleted) =>
        PopupManager.Instance.OpenYesNo("フォロワー解除確認", "フォロワーから外します。\nよろしいですか？",
            () => friend.RequestFollowerRemove(onCompleted, static error => PopupManager.Instance.Error(error)), null, false);
}
