/*
 * Creates an account, lets Begin equip and advance it, and answers with its id and a new password,
 * which can't be read again because Login keeps only hashes.
 */
namespace LocalServer;

internal sealed class UserEntry() : Handler("user/entry")
{
    public override bool IsForPlayers => false;

    public override CommandBase.ResponseDataBase Answer(Call call)
    {
        var account = Begin(call.World.Accounts.Add(), call.World);
        return new() { uid = account.Id.ToString(), pwd = account.Get<Login>().Renew() };
    }

    public static Account Begin(Account account, World world)
    {
        NewPlayer.Equip(account, world);
        Samples.Advance(account, world, world.NewPlayers);
        return account;
    }
}
