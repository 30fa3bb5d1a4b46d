namespace BRIO.Menu;

/// <summary>Takes an account to another device, by its code and a password that the player chooses.</summary>
public sealed class UserTransferModel
{
    public const int PasswordLength = 6;
    public const int CodeLength = 8;

    private const int Unknown = -1;

    /// <summary>This player's own, then the one that was tried last.</summary>
    public string Code { get; private set; } = UserModelManager.Instance.TransferCode;

    public string Password { get; private set; } = "";

    /// <summary>Whether this account has a password for the transfer already.</summary>
    public bool IsPublush { get; private set; }

    // What the last code and password led to

    public bool IsSucceeded { get; private set; }
    public int RestChallengeCount { get; private set; } = Unknown;
    public string UserName { get; private set; } = "";
    public int Rank { get; private set; }
    public int ChargeGem { get; private set; }
    public int FreeGem { get; private set; }

    public bool IsTryable => RestChallengeCount != 0;

    public void RequestUserTransferInfo(Action onCompleted)
    {
        var command = new Api.UserTransferInfo();
        command.Play(() =>
        {
            IsPublush = command.ResponseData.is_publish;
            onCompleted();
        }, ShowError);
    }

    public void RequestUserTransferRegister(string password, Action onCompleted)
    {
        var command = new Api.UserTransferRegister(password);
        command.Play(() =>
        {
            AppNotificationModel.Add(command.ResponseData.app_notification);
            Password = password;
            onCompleted();
        }, ShowError);
    }

    /// <summary>Looks whose account it is. A wrong password is an answer, not an error.</summary>
    public void RequestUserTransferConfirm(string transferCode, string password, Action onCompleted)
    {
        var command = new Api.UserTransferConfirm(transferCode, password);
        command.Play(() =>
        {
            var data = command.ResponseData;
            (Code, Password) = (transferCode, password);
            (IsSucceeded, RestChallengeCount) = (data.is_succeeded, data.rest_challenge_count);
            (UserName, Rank, ChargeGem, FreeGem) = (data.player.name, data.player.rank, data.player.charge_gem, data.player.free_gem);
            onCompleted();
        }, static error =>
        {
            // The player has read of all others already.
            if (error.ErrorLevel == Api.ErrorLevel.Others)
                ShowError(error);
        });
    }

    /// <summary>Makes the account that was found this device's own.</summary>
    public void RequestUserTransfer(Action onCompleted)
    {
        var before = Api.NetworkManager.SaveData.Password;
        new Api.UserTransferPlay(Code, Password).Play(() =>
        {
            // Each transfer comes with a new password. Without one, this device still holds its old account.
            if (Api.NetworkManager.SaveData.Password != before)
                onCompleted();
            else
                PopupManager.Instance.Error("引き継ぎを確認できませんでした。\nもう一度お試しください。");
        }, ShowError);
    }

    private static void ShowError(Api.NetworkException error) => PopupManager.Instance.Error(error);
}
