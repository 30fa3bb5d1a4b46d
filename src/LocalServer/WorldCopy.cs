using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace LocalServer;

/// <summary>A world as it was when it was opened, about a day ago: what is left when the world itself is lost or damaged.</summary>
internal sealed class WorldCopy(string folder, DateTime now)
{
    private readonly string path = Path.Combine(folder, Database.FileName);

    /// <summary>Puts the copy where the world should be. Answers whether it is there now.</summary>
    /// <param name="file">The world's file.</param>
    /// <param name="isDamaged">It can't be read, and is kept under another name.</param>
    public bool Replace(string file, bool isDamaged)
    {
        if (!File.Exists(path) || !isDamaged && File.Exists(file))
            return false;
        if (isDamaged)
            File.Move(file, file + ".damaged", overwrite: true);
        // What was under way in the lost file does not fit to this one.
        File.Delete(file + "-wal");
        File.Copy(path, file);
        return true;
    }

    /// <summary>Copies a world that can be read, once a day.</summary>
    public void Update(Database world)
    {
        if ((now - File.GetLastWriteTimeUtc(path)).Duration() < TimeSpan.FromDays(1))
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
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException { SqliteErrorCode: not (raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB) })
        {
            // Without room for it the older one stays.
        }
    }
}
