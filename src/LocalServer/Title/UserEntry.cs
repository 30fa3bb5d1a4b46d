namespace LocalServer;

internal sealed class UserEntry() : Handler("user/entry")
{
    public override bool IsForPlayers => false;

    public override CommandBase.ResponseDataBase Answer(Call call)
    {
        var account = call.World.Accounts.Add();
        NewPlayer.Equip(account, call.World);
        Samples.Advance(account, call.World, call.World.NewPlayers);
        return new() { uid = account.Id.ToString(), pwd = account.Get<Login>().Renew() };
    }
}
