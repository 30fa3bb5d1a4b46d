namespace BRIO.Menu;

/// <summary>Takes an account to another device, by its code and a password that the player chooses.</summary>
public sealed class UserTransferModel
{
    public const int PasswordLength = 6;
    public const int CodeLength = 8;

    private const int Unknown = -1;

    /// <summary>This player's own code, then the one that was tried last.</summary>
    public string Code { get; private set; } = UserModelManager.Instance.TransferCode;

    public string Password { get; private set; } = "";

    /// <summary>Whether this account has a password for the transfer already.</summary>
    public bool IsPublush { get; private set; }

    // The account behind the last code and password

    public bool IsSucceeded { get; private set; }
    public int RestChallengeCount { get; private set; } = Unknown;
    public string UserName { get; private set; } = "";
    public int Rank { get; private set; }
    public int ChargeGem { get; private set; }
    public int FreeGem { get; private set; }

    public bool IsTryable => RestChallengeCount != 0;

    public async Task RequestUserTransferInfo() => IsPublush = (await new Api.UserTransferInfo().Send()).is_publish;

    public async Task RequestUserTransferRegister(string password)
    {
        AppNotificationModel.Add((await new Api.UserTransferRegister(password).Send()).app_notification);
        Password = password;
    }

    /// <summary>Looks whose account it is. A wrong password is an answer, not an error.</summary>
    public async Task RequestUserTransferConfirm(string transferCode, string password)
    {
        var data = await new Api.UserTransferConfirm(transferCode, password).Send();
        (Code, Password) = (transferCode, password);
        (IsSucceeded, RestChallengeCount) = (data.is_succeeded, data.rest_challenge_count);
        (UserName, Rank, ChargeGem, FreeGem) = (data.player.name, data.player.rank, data.player.charge_gem, data.player.free_gem);
    }

    /// <summary>Makes the account that was found this device's own. Answers whether it is.</summary>
    public async Task<bool> RequestUserTransfer()
    {
        var before = Api.NetworkManager.SaveData.Password;
        await new Api.UserTransferPlay(Code, Password).Send();
        // Each transfer comes with a new password. Without one, this device still holds its old account.
        if (Api.NetworkManager.SaveData.Password != before)
            return true;
        PopupManager.Instance.Error("引き継ぎを確認できませんでした。\nもう一度お試しください。");
        return false;
    }
}
