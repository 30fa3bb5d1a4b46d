using Engine;

namespace LocalServer;

/// <summary>
/// All that a world knows of one player, in records that each area of the game defines for itself. A record is a plain class
/// with public fields; whoever asks for it may change it, and what has changed is saved when the command is answered.
/// </summary>
public sealed class Account
{
    private readonly Dictionary<Type, Part> parts = [];
    private readonly HashSet<Part> asked = [];
    private readonly Database database;

    private sealed class Part(object record, byte[] saved)
    {
        public readonly object Record = record;
        public byte[] Saved = saved;
    }

    internal Account(long id, Database database) => (Id, this.database) = (id, database);

    /// <summary>Eleven digits: the code under which other players find this one.</summary>
    public long Id { get; }

    public T Get<T>() where T : class, new()
    {
        if (!parts.TryGetValue(typeof(T), out var part))
            parts.Add(typeof(T), part = Read<T>());
        asked.Add(part);
        return (T)part.Record;
    }

    /// <summary>Begins a record anew.</summary>
    public void Reset<T>() where T : class, new()
    {
        Get<T>();
        asked.Remove(parts[typeof(T)]);
        asked.Add(parts[typeof(T)] = new Part(new T(), parts[typeof(T)].Saved));
    }

    /// <summary>Forgets everything but one record.</summary>
    public void ResetAllBut<T>() where T : class, new()
    {
        var kept = new Part(Get<T>(), []);
        parts.Clear();
        asked.Clear();
        asked.Add(parts[typeof(T)] = kept);
        database.Do("DELETE FROM parts WHERE account = $1", Id);
    }

    private Part Read<T>() where T : class, new()
    {
        var saved = database.Value<byte[]>("SELECT record FROM parts WHERE account = $1 AND name = $2", Id, SavedAsAttribute.NameOf(typeof(T)));
        var record = saved is null ? new T() : Json.ReadSaved<T>(saved);
        // A field that an earlier version wrote differently is no change of the player's.
        return new Part(record, Json.WriteBytes(record));
    }

    /// <summary>Writes what has changed since the last time.</summary>
    internal void Save()
    {
        foreach (var part in asked)
        {
            var now = Json.WriteBytes(part.Record);
            if (!now.AsSpan().SequenceEqual(part.Saved))
                database.Do("INSERT OR REPLACE INTO parts VALUES ($1, $2, $3)", Id, SavedAsAttribute.NameOf(part.Record.GetType()), part.Saved = now);
        }
        asked.Clear();
    }
}
