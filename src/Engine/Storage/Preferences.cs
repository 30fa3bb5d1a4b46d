using System.Buffers;
using System.Text.Json;
using R3;

namespace Engine;

/// <summary>
/// Texts by key that outlast the program. The file is replaced as a whole and beside the frame loop, so that a record may be
/// saved in every frame; a run without a data folder keeps them in memory.
/// </summary>
public sealed class Preferences
{
    private const string FileName = "preferences.json";

    private static readonly TimeSpan NextTry = TimeSpan.FromSeconds(10);

    private readonly Run run = Run.Current;
    private readonly Folder? folder;
    private readonly SortedDictionary<string, string> values = new(StringComparer.Ordinal);
    private KeyValuePair<string, string>[]? next;
    private Task writing = Task.CompletedTask;
    private bool changed;

    internal Preferences(string? path)
    {
        if (path is null)
            return;
        folder = new Folder(path, Run.Clock);
        if (folder.Read(FileName) is not { } saved)
            return;
        try
        {
            Load(saved);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            values.Clear();
            folder.Write(FileName + ".damaged", saved, isPrivate: true);
            Run.Log.Error($"The preferences were damaged and are kept as {folder.PathOf(FileName)}.damaged: {e.Message}");
        }
    }

    public string Get(string key, string missing = "") => values.GetValueOrDefault(key, missing);

    public bool Has(string key) => values.ContainsKey(key);

    public void Set(string key, string value)
    {
        if (values.TryGetValue(key, out var old) && old == value)
            return;
        values[key] = value;
        changed = true;
    }

    public void Delete(string key) => changed |= values.Remove(key);

    /// <summary>Sends what has changed to the disk without waiting for it.</summary>
    public void Flush()
    {
        if (!changed || folder is null)
            return;
        changed = false;
        // A write under way takes the newest state along when it is done with its own.
        if (Interlocked.Exchange(ref next, [.. values]) is null)
            writing = writing.ContinueWith(_ => Save(folder), TaskScheduler.Default);
    }

    /// <summary>Returns when everything is on the disk.</summary>
    internal void Settle()
    {
        Flush();
        writing.Wait();
    }

    private void Save(Folder target)
    {
        var snapshot = Interlocked.Exchange(ref next, null)!;
        try
        {
            var buffer = new ArrayBufferWriter<byte>();
            using (var writer = new Utf8JsonWriter(buffer, new JsonWriterOptions { Indented = true }))
            {
                writer.WriteStartObject();
                foreach (var (key, value) in snapshot)
                    writer.WriteString(key, value);
                writer.WriteEndObject();
            }
            target.Write(FileName, buffer.WrittenSpan, isPrivate: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            run.Post(() =>
            {
                changed = true;
                Run.Log.Error($"The preferences could not be saved: {e.Message}");
                Observable.Timer(NextTry, run.RealTime).Subscribe(_ => Flush());
            });
        }
    }

    private void Load(byte[] saved)
    {
        var reader = new Utf8JsonReader(saved);
        reader.Read();
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var key = reader.GetString()!;
            reader.Read();
            values[key] = reader.GetString() ?? "";
        }
    }
}
