using Microsoft.Data.Sqlite;

namespace LocalServer;

/// <summary>A world as it was a minute of play ago: what is left when the world itself is lost or damaged.</summary>
internal sealed class WorldCopy(string folder, Func<DateTime> clock)
{
    private static readonly TimeSpan Interval = TimeSpan.FromMinutes(1);

    private readonly string path = Path.Combine(folder, Database.FileName);
    private DateTime next;

    /// <summary>When the copy was made, if there is one that somebody has played in.</summary>
    public DateTime? MadeAt => Database.IsPlayed(path) ? File.GetLastWriteTimeUtc(path) : null;

    /// <summary>Puts the copy where the world should be. On a full disk all stays as it is.</summary>
    /// <param name="file">The world's file.</param>
    /// <param name="isDamaged">Whether it may hold what the copy lacks, and is kept.</param>
    public void Restore(string file, bool isDamaged)
    {
        var draft = file + ".restored";
        File.Copy(path, draft, overwrite: true);
        if (isDamaged)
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

    /// <summary>Copies a world that somebody has played in, once a minute. It is called when the world opens, after commands and when it closes.</summary>
    public void Update(Database world)
    {
        var (now, draft) = (clock(), Path.Combine(folder, "unfinished"));
        try
        {
            if (now < next || !world.HasPlayers)
                return;
            next = now + Interval;
            Directory.CreateDirectory(folder);
            File.Delete(draft);
            Database.MakePrivate(draft);
            world.Do("VACUUM INTO $1", draft);
            File.SetLastWriteTimeUtc(draft, now);
            // Where the world was damaged while it was open, the older copy stays.
            if (Database.IsPlayed(draft))
                File.Move(draft, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
        {
            // Without room for a new copy the older one stays, and the world itself gets back the last room on the disk.
            if (File.Exists(draft))
                File.Delete(draft);
        }
    }
}
