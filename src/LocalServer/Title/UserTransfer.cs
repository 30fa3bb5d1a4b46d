namespace LocalServer;

internal sealed class UserTransferInfo() : Handler("user/transfer_info")
{
    public override Api.UserTransferInfo.Answer Answer(Call call) =>
        new() { is_publish = call.Account.Get<Login>().transfer_password_hash.Length > 0 };
}

internal sealed class UserTransferRegister() : Handler<Api.UserTransferRegister.RequestBody>("user/transfer_register")
{
    private const int PasswordLength = 6;

    protected override Api.UserTransferRegister.Answer Answer(Call call, Api.UserTransferRegister.RequestBody asked)
    {
        var password = asked.transfer_pwd;
        if (password.Length != PasswordLength)
            throw new Refusal(Refusal.BadInput, "パスワードは6文字で入力してください");
        call.Account.Get<Login>().transfer_password_hash = Secret.Hash(password);
        return new();
    }
}

internal sealed class UserTransferConfirm() : Handler<Api.UserTransferConfirm.RequestBody>("user/transfer_confirm")
{
    protected override Api.UserTransferConfirm.Answer Answer(Call call, Api.UserTransferConfirm.RequestBody asked)
    {
        var found = Transfer.Find(call, asked.transfer_code, asked.transfer_pwd);
        var answer = new Api.UserTransferConfirm.Answer { is_succeeded = found is not null, rest_challenge_count = Transfer.TriesLeft(call) };
        if (found is null)
            return answer;
        var (standing, purse) = (found.Get<Standing>(), found.Get<Purse>());
        answer.player = new() { name = standing.name, rank = standing.rank, charge_gem = purse.charge_gem, free_gem = purse.free_gem };
        return answer;
    }
}

/// <summary>
/// The account moves with a new password, so the device that it leaves can't log in any more. That answer may get lost, so the
/// transfer can be repeated until the new device has logged in.
/// </summary>
internal sealed class UserTransferPlay() : Handler<Api.UserTransferPlay.RequestBody>("user/transfer_play")
{
    protected override CommandBase.ResponseDataBase Answer(Call call, Api.UserTransferPlay.RequestBody asked)
    {
        if (Transfer.Find(call, asked.transfer_code, asked.transfer_pwd) is not { } found)
            throw new Refusal(Refusal.BadInput, "引き継ぎコードまたはパスワードが違います") { KeepsChanges = true };
        var login = found.Get<Login>();
        login.is_moving = true;
        // A device that takes over its own account must still be able to ask for a lost answer again.
        if (found.Id != call.Account.Id)
            call.World.Accounts.LogOut(found);
        return new() { uid = found.Id.ToString(), pwd = login.Renew() };
    }
}

/// <summary>The account that a code and its password name. Each device has a few tries a day, and each code bears some more from all of them.</summary>
internal static class Transfer
{
    private const int TriesPerDay = 5, TriesForCode = 20;

    public static int TriesLeft(Call call) => Math.Max(0, TriesPerDay - call.Account.Get<Login>().own_mistakes.On(call.World.Day));

    public static Account? Find(Call call, string code, string password)
    {
        if (TriesLeft(call) == 0)
            return null;
        var (found, today) = (call.World.Accounts.FindByTransferCode(code), call.World.Day);
        var login = found?.Get<Login>();
        if (login?.mistakes.On(today) < TriesForCode && Secret.IsRight(password, login.transfer_password_hash))
            return found;
        call.Account.Get<Login>().own_mistakes.Add(today);
        login?.mistakes.Add(today);
        return null;
    }
}
