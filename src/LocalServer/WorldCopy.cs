using Microsoft.Data.Sqlite;

namespace LocalServer;

/// <summary>A world as it was about a day ago: what is left when the world itself is lost or damaged.</summary>
internal sealed class WorldCopy(string folder, DateTime now)
{
    private readonly string path = Path.Combine(folder, Database.FileName);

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

    /// <summary>Keeps a damaged world, with the changes that were under way in it, under another name.</summary>
    public static void PutAside(string file)
    {
        foreach (var end in (string[])["", "-wal"])
            if (File.Exists(file + end))
                File.Move(file + end, $"{file}.damaged{end}", overwrite: true);
    }

    /// <summary>Copies a world that somebody has played in, once a day.</summary>
    public void Update(Database world)
    {
        if (!world.HasPlayers || MadeAt is { } last && (now - last).Duration() < TimeSpan.FromDays(1))
            return;
        try
        {
            var draft = Path.Combine(Directory.CreateDirectory(folder).FullName, "unfinished");
            File.Delete(draft);
            Database.MakePrivate(draft);
            world.Do("VACUUM INTO $1", draft);
            File.SetLastWriteTimeUtc(draft, now);
            File.Move(draft, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
        {
            // Without room for a new copy the older one stays.
        }
    }
}
