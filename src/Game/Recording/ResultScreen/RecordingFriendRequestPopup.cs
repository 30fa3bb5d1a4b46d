/*
 * Shows the lender of a guest card and lets the player follow them. Init fills the view and binds
 * the button; a tap checks the player's own limit, then sends the request. Success and final
 * refusals lead to closing, and the caller's callback hangs on the popup's release.
 */
using Quill.Network;

namespace BRIO.Menu.Recording;

/// <summary>Offers to follow the manager who lent a card.</summary>
public sealed class RecordingFriendRequestPopup : BasePopup
{
    [Authored] private CardIcon cardIcon;
    [Authored] private Label playerName;
    [Authored] private Label rank;
    [Authored] private Label message;
    [Authored] private Button followButton;

    public void Init(RecordingGuestModel guest, Action onCompleteEvent)
    {
        AddReleasedEvent(_ => onCompleteEvent());
        cardIcon.Init(guest.GuestCard, ShowDetailType.LongPress, isNeedFade: true);
        (playerName.Text, rank.Text, message.Text) = (guest.Name, $"RANK {guest.Rank}", guest.Message);
        // Bound to the guest's state rather than set once, so the button turns off when IsFollow
        // becomes true.
        this.Watch(() => guest.IsFollow, isFollow => followButton.Interactable = !isFollow);
        this.OnTap(followButton, async () =>
        {
            if (!UserModelManager.Instance.CheckCanFollow())
            {
                PopupManager.Instance.OpenOKSS("フォロー数が最大です", null);
                // Nothing was sent, and the popup stays open.
                return;
            }
            try
            {
                await guest.RequestFollow();
                // Reached only if the request didn't throw. Errors that IsFinal doesn't list pass
                // the filter and leave this handler without closing the popup.
                Close();
            }
            catch (NetworkException error) when (IsFinal(error.ResultCode))
            {
                PopupManager.Instance.Error(error, () => Close());
            }
        });
    }

    /// <summary>Whether following can't succeed, so that there is nothing more to ask.</summary>
    private static bool IsFinal(NetworkResultCode code) =>
        code is NetworkResultCode.FriendFollowMaxLimit or NetworkResultCode.FriendFollowerMaxLimit or NetworkResultCode.FriendIsFriendFollower;
}
