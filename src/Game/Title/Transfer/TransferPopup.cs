/*
 * Takes an account over in two steps that share one UserTransferModel. Code and password are first
 * sent to look the account up; if that succeeds, a second popup shows whose it is, and only its OK
 * button requests the transfer itself. Wrong input leads to a message with the tries that are
 * left, or to the limit message once there are none.
 */
namespace BRIO.Menu;

/// <summary>Brings an account from another device to this one.</summary>
public sealed class TransferPopup : BasePopup
{
    [Authored] private Button okButton;
    [Authored] private TextInput userCodeIntpuField;
    [Authored] private TextInput passwordIntpuField;
    [Authored] private TransferConfirmPopup confirmPopup;

    private readonly UserTransferModel model = new();

    /// <param name="onCompleted">This device has another account now.</param>
    public void Init(Action onCompleted)
    {
        // Only the lengths are compared, and both must match exactly before OK can be tapped;
        // whether the contents are right is left to the request.
        this.Watch(
            () => (userCodeIntpuField.Text.Length, passwordIntpuField.Text.Length) == (UserTransferModel.CodeLength, UserTransferModel.PasswordLength),
            isComplete => okButton.Interactable = isComplete);
        this.OnTap(okButton, async () =>
        {
            // Without a try left, nothing is sent.
            if (!model.IsTryable)
            {
                ShowLimit();
                return;
            }
            await model.RequestUserTransferConfirm(userCodeIntpuField.Text, passwordIntpuField.Text);
            ShowFound(onCompleted);
        });
    }

    private void ShowFound(Action onCompleted)
    {
        // Success is checked first, so a right entry counts even if it was the last try. A wrong
        // one that uses up the last try gets the limit message, not a count.
        if (model.IsSucceeded)
        {
            var confirm = PopupManager.Instance.Open(confirmPopup);
            confirm.Init(model, async () =>
            {
                // On false neither popup is closed here and onCompleted is not called.
                if (await model.RequestUserTransfer())
                    Finish(confirm, onCompleted);
            });
        }
        else if (model.IsTryable)
        {
            PopupManager.Instance.OpenOK("警告",
                $"引き継ぎコード、もしくはパスワードが\n正しくありません。\n\nご確認の上、もう一度入力してください。\nあと{model.RestChallengeCount}回", null);
        }
        else
        {
            ShowLimit();
        }
    }

    private void Finish(TransferConfirmPopup confirm, Action onCompleted)
    {
        // The interrupted lesson belongs to the account that has left.
        Api.ErrorScreens.Instance.ForgetInterrupted();
        // Closing and onCompleted wait for this message to be confirmed, because the caller may
        // restart the game there, as the title does.
        PopupManager.Instance.OpenOKSSNotAllowToCloseOutsidePush("引き継ぎを完了しました。", () =>
        {
            confirm.Close();
            Close();
            onCompleted();
        });
    }

    private static void ShowLimit() => PopupManager.Instance.OpenOKSS("入力制限回数を超えました。\n明日０時以降に再度お試しください。", null);
}

/// <summary>Shows whose account it is before it is taken over.</summary>
public sealed class TransferConfirmPopup : BasePopup
{
    [Authored] private Button okButton;
    [Authored] private Label userName;
    [Authored] private Label userRank;
    [Authored] private Label chargeGem;
    [Authored] private Label freeGem;

    /// <summary>
    /// Gems are shown with separators: 12345 becomes 12,345, and 0 stays 0.
    /// </summary>
    public void Init(UserTransferModel model, Func<Task> onOk)
    {
        (userName.Text, userRank.Text) = (model.UserName, model.Rank.ToString());
        (chargeGem.Text, freeGem.Text) = ($"{model.ChargeGem:#,0}", $"{model.FreeGem:#,0}");
        this.OnTap(okButton, onOk);
    }
}
