namespace LocalServer;

/// <summary>
/// The time of a world, which never goes back. Where the computer's clock was put back since somebody played last, the world goes
/// on from where it was, until that clock has caught up with it.
/// </summary>
internal sealed class WorldClock
{
    private readonly Database database;
    private readonly Func<DateTime> clock;
    private readonly long ahead;
    private long moment; // at which a command is being carried out; 0 for none

    public WorldClock(Database database, Func<DateTime> clock)
    {
        (this.database, this.clock) = (database, clock);
        var (now, left, leftBy) = (Own, database.Value<long>("SELECT world FROM clock"), database.Value<long>("SELECT own FROM clock"));
        ahead = now >= left ? 0 : left + Math.Max(0, now - leftBy) - now;
    }

    /// <summary>In Unix seconds.</summary>
    public long Now => moment != 0 ? moment : Own + ahead;

    private long Own => new DateTimeOffset(clock(), TimeSpan.Zero).ToUnixTimeSeconds();

    /// <summary>Stands still while a command is carried out: no day ends between its beginning and its answer.</summary>
    public T AtOneMoment<T>(Func<T> command)
    {
        moment = Now;
        try
        {
            return command();
        }
        finally
        {
            moment = 0;
        }
    }

    /// <summary>Notes that something has happened now, which must stay in the past.</summary>
    public void Note() => database.Do("UPDATE clock SET world = $1, own = $2", Now, Own);
}
