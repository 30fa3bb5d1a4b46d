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

    public Account? FindByTransferCode(string code) =>
        Find(database.Value<long>("SELECT id FROM accounts WHERE transfer_code = $1", code.ToUpperInvariant()));

    public string TransferCodeOf(Account account) =>
        database.Value<string>("SELECT transfer_code FROM accounts WHERE id = $1", account.Id)!;

    /// <summary>Players see both codes, so they come from the world's own chance.</summary>
    internal Account Add()
    {
        while (true)
        {
            var id = random.Range(100_000, 1_000_000) * 100_000L + random.Range(0, 100_000);
            var code = string.Concat(Enumerable.Range(0, TransferCodeLength).Select(_ => TransferLetters[random.Range(0, TransferLetters.Length)]));
            if (database.Do("INSERT OR IGNORE INTO accounts VALUES ($1, $2)", id, code) > 0)
                return Find(id)!;
        }
    }

    /// <summary>The account that a session belongs to, if it still lasts.</summary>
    internal Account? LoggedIn(string session) =>
        Find(database.Value<long>("SELECT account FROM sessions WHERE id = $1", session));

    internal string? KeyOf(string session) => database.Value<string>("SELECT key FROM sessions WHERE id = $1", session);

    /// <summary>A player has one session at a time.</summary>
    internal (string Session, string Key) LogIn(Account account)
    {
        LogOut(account);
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

    /// <summary>Goes back to what was saved last.</summary>
    internal void Forget() => known.Clear();
}
