namespace Engine;

/// <summary>The log as a file, for whoever looks into some trouble later. The console gets it too.</summary>
public sealed class LogFile : IDisposable
{
    private const long Most = 1 << 20; // bytes, before it begins anew

    private readonly Lock turn = new();
    private readonly StreamWriter? writer;

    /// <param name="folder">Gets the file, beside the one before it.</param>
    public LogFile(string folder)
    {
        var file = System.IO.Path.Combine(folder, "log.txt");
        try
        {
            Directory.CreateDirectory(folder);
            if (new FileInfo(file) is { Exists: true, Length: > Most })
                File.Move(file, System.IO.Path.Combine(folder, "log.old.txt"), overwrite: true);
            // A second program that can't start says so in the same place.
            writer = new StreamWriter(new FileStream(file, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete)) { AutoFlush = true };
            Path = file;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Print($"There will be no log file: {e.Message}");
        }
    }

    /// <summary>None where nothing can be written.</summary>
    public string? Path { get; }

    public void Write(LogLine line) => Write(line.Trace.Length == 0 ? $"{line.Kind}: {line.Text}" : $"{line.Kind}: {line.Text}\n{line.Trace}");

    /// <summary>From any thread. A full disk stops nobody.</summary>
    public void Write(string text)
    {
        Log.Print(text);
        lock (turn)
            try
            {
                writer?.WriteLine($"{DateTime.UtcNow:u} {text}");
            }
            catch (IOException)
            {
            }
    }

    public void Dispose()
    {
        lock (turn)
            writer?.Dispose();
    }
}
