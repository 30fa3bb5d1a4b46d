using Microsoft.Data.Sqlite;

namespace LocalServer;

/// <summary>A world as it was a minute of play ago: what is left when the world itself is lost or damaged.</summary>
internal sealed class WorldCopy(string folder, Func<DateTime> clock)
{
    private static readonly TimeSpan Interval = TimeSpan.FromMinutes(1);

    private readonly string path = Path.Combine(folder, Database.FileName);
    private DateTime next;

    /// <summary>When the copy was made, if there is one that somebody has played in.</summary>
    public DateTime? MadeAt => Database.Is(path, IsPlayed) ? File.GetLastWriteTimeUtc(path) : null;

    private static bool IsPlayed(Database world) => world.HasPlayers;

    /// <summary>
    /// Whether the copy was made later in the same opening as what is in the world's file. Then the game was killed, and the last
    /// changes, which lie beside that file until the world is closed, are gone. A file that a player has put back is of another opening.
    /// </summary>
    public bool Continues(Database world) =>
        world.Opening is { Length: > 0 } opening && Database.Is(path, copy => copy.Opening == opening && copy.ChangedAt > world.ChangedAt);

    /// <summary>Puts the copy where the world should be. On a full disk all stays as it is.</summary>
    /// <param name="file">The world's file.</param>
    /// <param name="mayHoldMore">Whether that file may hold what the copy lacks, and is kept.</param>
    public void Restore(string file, bool mayHoldMore)
    {
        var draft = file + ".restored";
        File.Copy(path, draft, overwrite: true);
        if (mayHoldMore)
            PutAside(file);
        File.Move(draft, file, overwrite: true);
    }

    /// <summary>Keeps what can't be read, the copy too, for whoever may rescue something from it. A new world can begin.</summary>
    public void GiveUp(string file)
    {
        PutAside(file);
        PutAside(path);
    }

    /// <summary>Keeps a damaged world, with the changes that were under way in it, under another name.</summary>
    private static void PutAside(string file)
    {
        foreach (var end in (string[])["", "-wal"])
            if (File.Exists(file + end))
                File.Move(file + end, $"{file}.damaged{end}", overwrite: true);
    }

    /// <summary>Copies a world that somebody has played in, once a minute. It is called when the world opens and after commands.</summary>
    public void Update(Database world)
    {
        if (clock() >= next)
            Write(world);
    }

    /// <summary>Copies a world that is about to close.</summary>
    public void Finish(Database world)
    {
        try
        {
            world.Mark("");
        }
        catch (SqliteException)
        {
            // Without room on the disk it looks like a killed game, of which nothing is missing.
        }
        Write(world);
    }

    private void Write(Database world)
    {
        var (now, draft) = (clock(), Path.Combine(folder, "unfinished"));
        try
        {
            if (!world.HasPlayers)
                return;
            next = now + Interval;
            Directory.CreateDirectory(folder);
            File.Delete(draft);
            Database.MakePrivate(draft);
            world.Do("VACUUM INTO $1", draft);
            File.SetLastWriteTimeUtc(draft, now);
            // Where the world was damaged while it was open, the older copy stays.
            if (Database.Is(draft, IsPlayed))
                File.Move(draft, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
        {
            // Without room for a new copy the older one stays, and the world itself gets back the last room on the disk.
            Discard(draft);
        }
    }

    private static void Discard(string draft)
    {
        try
        {
            File.Delete(draft);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Another program holds it, or it belongs to another user. That is no reason to stop the game.
        }
    }
}
