using Engine;

namespace LocalServer;

/// <summary>The players of a world, and the sessions in which they are logged in.</summary>
public sealed class Accounts
{
    private const int TransferCodeLength = 8;
    private const string TransferLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    private readonly Dictionary<long, Account> known = [];
    private readonly Database database;
    private readonly SeededRandom random;

    internal Accounts(Database database, SeededRandom random) => (this.database, this.random) = (database, random);

    public long Count => database.Value<long>("SELECT count(*) FROM accounts");

    /// <summary>The player of this code, if there is one.</summary>
    public Account? Find(long id)
    {
        if (!known.TryGetValue(id, out var account) && database.Value<object>("SELECT 1 FROM accounts WHERE id = $1", id) is not null)
            known.Add(id, account = new Account(id, database));
        return account;
    }

    /// <summary>The account of the player who logged in last, if anybody has.</summary>
    internal Account? Latest => Find(database.Value<long>("SELECT id FROM accounts WHERE login_at > 0 ORDER BY login_at DESC LIMIT 1"));

    /// <summary>The others who were here last, the latest first.</summary>
    internal IEnumerable<Account> LatestBut(Account account, int most) =>
        database.Values<long>("SELECT id FROM accounts WHERE id <> $1 AND login_at > 0 ORDER BY login_at DESC LIMIT $2", account.Id, most)
            .Select(id => Find(id)!);

    /// <summary>In Unix seconds.</summary>
    internal long LoginAt(Account account) => database.Value<long>("SELECT login_at FROM accounts WHERE id = $1", account.Id);

    public Account? FindByTransferCode(string code) =>
        Find(database.Value<long>("SELECT id FROM accounts WHERE transfer_code = $1", code.ToUpperInvariant()));

    public string TransferCodeOf(Account account) =>
        database.Value<string>("SELECT transfer_code FROM accounts WHERE id = $1", account.Id)!;

    /// <summary>Players see both codes, so they come from the world's own chance.</summary>
    /// <param name="known">The number of somebody who has played here before.</param>
    internal Account Add(long known = 0)
    {
        while (true)
        {
            var id = known != 0 ? known : random.Range(100_000, 1_000_000) * 100_000L + random.Range(0, 100_000);
            var code = string.Concat(Enumerable.Range(0, TransferCodeLength).Select(_ => TransferLetters[random.Range(0, TransferLetters.Length)]));
            if (database.Do("INSERT OR IGNORE INTO accounts (id, transfer_code) VALUES ($1, $2)", id, code) > 0)
                return Find(id)!;
        }
    }

    /// <summary>Fits all accounts to the present tables. One that fails stays as it was.</summary>
    internal void Fit(World world)
    {
        foreach (var id in database.Values<long>("SELECT id FROM accounts"))
        {
            try
            {
                Change(() => Upkeep.Fit(Find(id)!, world));
            }
            catch (Exception e)
            {
                world.Log($"{id} does not fit to the tables: {e}");
            }
            known.Remove(id);
        }
    }

    /// <summary>Saves all that some work has changed, or nothing if it fails.</summary>
    public void Change(Action work)
    {
        database.Do("BEGIN");
        try
        {
            work();
            Save();
            database.Do("COMMIT");
        }
        catch
        {
            known.Clear();
            database.Undo();
            throw;
        }
    }

    /// <summary>The account that a session belongs to, if it still lasts.</summary>
    internal Account? LoggedIn(string session) =>
        Find(database.Value<long>("SELECT account FROM sessions WHERE id = $1", session));

    internal string? KeyOf(string session) => database.Value<string>("SELECT key FROM sessions WHERE id = $1", session);

    /// <summary>A player has one session at a time.</summary>
    internal (string Session, string Key) LogIn(Account account, long now)
    {
        LogOut(account);
        database.Do("UPDATE accounts SET login_at = $2 WHERE id = $1", account.Id, now);
        var (session, key) = (Secret.NewText(32), Secret.NewKey());
        database.Do("INSERT INTO sessions VALUES ($1, $2, $3)", session, account.Id, key);
        return (session, key);
    }

    internal void LogOut(Account account) => database.Do("DELETE FROM sessions WHERE account = $1", account.Id);

    internal void Save()
    {
        foreach (var account in known.Values)
            account.Save();
    }
}
