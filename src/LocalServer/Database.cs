using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace LocalServer;

/// <summary>The records of a world, in one file. Statements name their values $1, $2 and so on.</summary>
internal sealed class Database : IDisposable
{
    public const string FileName = "world.db";
    private const string InMemory = ":memory:";
    private const int NoSpaceOnUnix = 28, NoSpaceOnWindows = unchecked((int)0x80070070);
    private const int HeldOnLinux = 11, HeldOnMac = 35, HeldOnWindows = unchecked((int)0x80070020);

    /// <summary>The steps from each version to the next. One that has been part of the game stays as it is.</summary>
    private static readonly string[] Steps =
    [
        // Worlds from before versions were counted have these already.
        """
        CREATE TABLE IF NOT EXISTS keys (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS accounts (id INTEGER PRIMARY KEY, transfer_code TEXT NOT NULL UNIQUE);
        CREATE TABLE IF NOT EXISTS parts (account INTEGER, name TEXT, record BLOB NOT NULL, PRIMARY KEY (account, name)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions (id TEXT PRIMARY KEY, account INTEGER NOT NULL, key TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answers (number INTEGER PRIMARY KEY, hash TEXT NOT NULL UNIQUE, answer BLOB NOT NULL);
        """,
        """
        ALTER TABLE accounts ADD COLUMN login_at INTEGER NOT NULL DEFAULT 0;
        UPDATE accounts SET login_at = 1 WHERE id IN (SELECT account FROM sessions);
        ALTER TABLE answers ADD COLUMN account INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX answers_of_account ON answers (account, number);
        """,
        """
        CREATE TABLE clock (world INTEGER NOT NULL, own INTEGER NOT NULL);
        INSERT INTO clock VALUES (0, 0);
        """,
        "ALTER TABLE clock ADD COLUMN opening TEXT NOT NULL DEFAULT '';",
    ];

    private const int WithOpenings = 4;

    /// <summary>Counts the records that are no objects with fields.</summary>
    private const string BrokenRecords =
        "SELECT count(*) FROM parts WHERE NOT json_valid(CAST(record AS TEXT)) OR CAST(record AS TEXT) NOT LIKE '{%:%'";

    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> statements = [];

    /// <param name="folder">Without one, all is gone when the world ends.</param>
    /// <param name="copy">The copy that takes the file's place if it is lost or damaged.</param>
    public static Database Open(string? folder, WorldCopy? copy = null)
    {
        var file = folder is null ? InMemory : Path.Combine(Directory.CreateDirectory(folder).FullName, FileName);
        try
        {
            // Two starts at once must not both put a copy in the place of a damaged world: one would play in a file that is gone.
            using var turn = copy is null ? null : TakeTurn(file);
            var world = copy is null ? new Database(file) : Recover(file, copy);
            try
            {
                copy?.Update(world);
                world.Upgrade(file);
                if (copy is not null)
                    world.Mark($"{Guid.NewGuid()}");
                return world;
            }
            catch
            {
                world.Dispose();
                throw;
            }
        }
        catch (SqliteException e) when (e.SqliteErrorCode == raw.SQLITE_READONLY)
        {
            throw new UnauthorizedAccessException($"Nothing can be written in {folder}", e);
        }
        catch (Exception e) when (e is SqliteException or IOException and not ClosedWorldException)
        {
            var isInUse = e is SqliteException { SqliteErrorCode: raw.SQLITE_BUSY };
            var reason = isInUse ? "is open in another window already" : $"can't be opened: {e.Message}";
            throw new ClosedWorldException($"The game in {folder} {reason}")
            {
                IsInUse = isInUse, IsDiskFull = IsDiskFull(e),
            };
        }
    }

    /// <summary>While it is open, nobody else opens the world.</summary>
    private static FileStream TakeTurn(string file)
    {
        try
        {
            return new FileStream(file + ".opening", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (e.HResult is HeldOnLinux or HeldOnMac or HeldOnWindows)
        {
            throw new ClosedWorldException($"{file} is being opened in another window") { IsInUse = true };
        }
    }

    /// <summary>Opens the world in the file, or its copy if that has what the file lost. Where neither can be read, a new world begins.</summary>
    private static Database Recover(string file, WorldCopy copy)
    {
        var mayHoldMore = true;
        try
        {
            var world = new Database(file);
            mayHoldMore = world.HasPlayers;
            if (mayHoldMore && !copy.Continues(world) || copy.MadeAt is null)
                return world;
            world.Dispose();
        }
        catch (SqliteException e) when (e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB)
        {
            // What can be rescued from it may be more than the copy holds.
        }
        var madeAt = copy.MadeAt;
        if (madeAt is null)
            copy.GiveUp(file);
        else
            copy.Restore(file, mayHoldMore);
        return new Database(file) { Loss = new WorldLoss(madeAt) };
    }

    private Database(string file, bool isReadOnly = false)
    {
        if (file != InMemory && !isReadOnly)
            MakePrivate(file);
        var mode = isReadOnly ? SqliteOpenMode.ReadOnly : SqliteOpenMode.ReadWriteCreate;
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            connection.Open();
            if (!isReadOnly)
            {
                // Nobody else may open the file: they would not see what this world remembers, and write over it.
                Do("PRAGMA locking_mode = EXCLUSIVE");
                // A killed process loses nothing that was committed; the machine may lose its last moment with the power.
                Do("PRAGMA journal_mode = WAL");
                Do("PRAGMA synchronous = NORMAL");
            }
            if (Value<string>("PRAGMA integrity_check(1)") is not "ok" || Has("parts") && Value<long>(BrokenRecords) > 0)
                throw new SqliteException($"{file} is damaged", raw.SQLITE_CORRUPT);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>What happened to the world before it was opened, if its file was lost or damaged.</summary>
    public WorldLoss? Loss { get; private init; }

    public bool HasPlayers => Has("accounts") && Value<long>("SELECT count(*) FROM accounts") > 0;

    /// <summary>The mark that each opening gives to the world and its copies, until the world is closed.</summary>
    public string Opening => Value<long>("PRAGMA user_version") < WithOpenings ? "" : Value<string>("SELECT opening FROM clock")!;

    /// <summary>In Unix seconds.</summary>
    public long ChangedAt => Value<long>("SELECT world FROM clock");

    /// <summary>Marks the file itself, not only what is written beside it while the world is open.</summary>
    public void Mark(string opening)
    {
        Do("UPDATE clock SET opening = $1", opening);
        Do("PRAGMA wal_checkpoint(TRUNCATE)");
    }

    /// <summary>Whether a file can be read and is as asked. It stays as it is.</summary>
    public static bool Is(string file, Predicate<Database> asked)
    {
        if (!File.Exists(file))
            return false;
        try
        {
            using var world = new Database(file, isReadOnly: true);
            return asked(world);
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <summary>Whether something failed because no more can be written.</summary>
    public static bool IsDiskFull(Exception error) =>
        error is SqliteException { SqliteErrorCode: raw.SQLITE_FULL } or SqliteException { SqliteExtendedErrorCode: raw.SQLITE_IOERR_WRITE }
            or IOException { HResult: NoSpaceOnUnix or NoSpaceOnWindows };

    private bool Has(string table) => Value<long>("SELECT count(*) FROM sqlite_master WHERE name = $1", table) > 0;

    private void Upgrade(string file)
    {
        var version = (int)Value<long>("PRAGMA user_version");
        if (version > Steps.Length)
            throw new ClosedWorldException($"{file} was last played with a newer version of the game") { IsNewer = true };
        for (; version < Steps.Length; version++)
            Do($"BEGIN; {Steps[version]} PRAGMA user_version = {version + 1}; COMMIT");
    }

    /// <summary>Makes a file that nobody else may read, for it is going to hold keys. One that is there stays.</summary>
    public static void MakePrivate(string file)
    {
        // Another window may be playing in it: the database tells that better than the file system.
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        new FileStream(file, options).Dispose();
    }

    /// <summary>The number of rows that were ever written.</summary>
    public long Changes => Value<long>("SELECT total_changes()");

    /// <summary>Undoes what was written since BEGIN, if a full disk has not done so already.</summary>
    public void Undo()
    {
        if (raw.sqlite3_get_autocommit(connection.Handle) == 0)
            Do("ROLLBACK");
    }

    public int Do(string sql, params ReadOnlySpan<object> values) => Statement(sql, values).ExecuteNonQuery();

    /// <summary>The first value of the first row, if there is one.</summary>
    public T? Value<T>(string sql, params ReadOnlySpan<object> values) => Statement(sql, values).ExecuteScalar() is T value ? value : default;

    /// <summary>The first value of each row.</summary>
    public List<T> Values<T>(string sql, params ReadOnlySpan<object> values)
    {
        using var rows = Statement(sql, values).ExecuteReader();
        List<T> found = [];
        while (rows.Read())
            found.Add(rows.GetFieldValue<T>(0));
        return found;
    }

    private SqliteCommand Statement(string sql, ReadOnlySpan<object> values)
    {
        if (!statements.TryGetValue(sql, out var statement))
        {
            statement = connection.CreateCommand();
            statement.CommandText = sql;
            for (var i = 1; i <= values.Length; i++)
                statement.Parameters.Add(new SqliteParameter { ParameterName = $"${i}" });
            statements.Add(sql, statement);
        }
        for (var i = 0; i < values.Length; i++)
            statement.Parameters[i].Value = values[i];
        return statement;
    }

    public void Dispose()
    {
        foreach (var statement in statements.Values)
            statement.Dispose();
        connection.Dispose();
    }
}

/// <summary>A world that was lost or damaged, and has been put back from its copy.</summary>
/// <param name="CopiedAt">When the copy was made, in UTC. Without a copy that can be read, the world begins anew.</param>
public sealed record WorldLoss(DateTime? CopiedAt);

/// <summary>Why nobody can play in a world.</summary>
public sealed class ClosedWorldException(string message) : IOException(message)
{
    /// <summary>Another program has the file open.</summary>
    public bool IsInUse { get; init; }

    /// <summary>This program is too old for the file.</summary>
    public bool IsNewer { get; init; }

    /// <summary>The disk has no room to write in the file.</summary>
    public bool IsDiskFull { get; init; }
}
