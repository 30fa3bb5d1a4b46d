/*
 * Checks the id and password, then opens a session and answers with its key and the player's
 * standing. An unreadable id, an unknown account and a wrong password get the same refusal.
 */
namespace LocalServer;

internal sealed class UserLogin() : Handler("user/login")
{
    public override bool IsForPlayers => false;

    public override Api.UserLogin.Answer Answer(Call call)
    {
        var user = call["user"];
        if (!long.TryParse(user.GetProperty("uid").GetString(), out var id)
            || call.World.Accounts.Find(id) is not { } account
            || !account.Get<Login>().IsRight(user.GetProperty("pwd").GetString()!))
            throw new Refusal(Refusal.NoAccount, "ログインに失敗しました");
        // Only a login with the right password may end a transfer: the new device has then
        // received its password, and the transfer password is cleared.
        account.Get<Login>().Arrive();
        // A player who closed the game before the end of these news hears them again.
        account.Get<FestivalBook>().is_told = account.Get<FestivalEventBook>().is_told = false;
        var (session, key) = call.World.Accounts.LogIn(account, call.World.Time);
        var standing = account.Get<Standing>();
        return new()
        {
            sessionid = session,
            shared_key = key,
            is_tutorial_end = standing.is_tutorial_end,
            policy_version = call.World.PolicyVersion,
            user_code = account.Id.ToString(),
            user_name = standing.name,
            transfer_code = call.World.Accounts.TransferCodeOf(account),
        };
    }
}
