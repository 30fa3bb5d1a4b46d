namespace Quill;

/// <summary>
/// A named channel of the log that debug builds show on top of the game: lines, and a table of values that are
/// overwritten. In other builds it records nothing.
/// </summary>
public sealed class QuillDebug
{
    private const int MaxLogCount = 100;
    private const string WarningFormat = "<color=yellow>{0}</color>";
    private const string ErrorFormat = "<color=red>{0}</color>";

    private static readonly RunLocal<QuillDebug> Basic = new(static () => GetQuillDebug("BasicLog", true));
    private static readonly string Separator = new('-', 57);

    private readonly Dictionary<string, string> keyLogs = [];

    /// <param name="logName">Also its name in the viewer.</param>
    /// <param name="isShowGUI">Registers the channel with the viewer.</param>
    public QuillDebug(string logName, bool isShowGUI)
    {
        LogName = logName;
        if (IsActiveLog && isShowGUI)
            LogViewerManager.AddLog(this);
    }

    public static bool IsActiveLog => BasicConfig.Instance is { IsDebugMode: true };

    /// <summary>The channel for everything that has none of its own.</summary>
    public static QuillDebug BasicLogObject => Basic.Value;

    public static string BasicLogOutput => BasicLogObject.Output;

    public string LogName { get; }

    /// <summary>All lines, the oldest first.</summary>
    public List<string> Logs { get; } = [];

    /// <summary>How many lines there ever were, cleared ones included.</summary>
    public int LatestLogIndex { get; private set; }

    /// <summary>The last lines.</summary>
    public string LogString => string.Join('\n', Logs.Skip(Logs.Count - MaxLogCount));

    public string Output => LogString;

    public string KeyLogs => string.Concat(keyLogs.Select(static line => $"{line.Key}: {line.Value}\n"));

    /// <summary>The viewer's channel of this name, or a new one.</summary>
    public static QuillDebug GetQuillDebug(string logName, bool isShowGUI) =>
        LogViewerManager.DebugList.Find(channel => channel.LogName == logName) ?? new QuillDebug(logName, isShowGUI);

    public static void Log(object? log) => BasicLogObject.AddLog(log);
    public static void LogFormat(string format, params object?[] logs) => BasicLogObject.AddLogFormat(format, logs);
    public static void LogWarning(object? log) => BasicLogObject.AddLogWarning(log);
    public static void LogWarningFormat(string format, params object?[] logs) => BasicLogObject.AddLogWarningFormat(format, logs);
    public static void LogError(object? log) => BasicLogObject.AddLogError(log);
    public static void LogErrorFormat(string format, params object?[] logs) => BasicLogObject.AddLogErrorFormat(format, logs);
    public static void LogKey(string key, object? log) => BasicLogObject.AddKey(key, log);

    /// <summary>Writes the basic channel's last lines into a file below the data folder.</summary>
    public static void WriteLogsToFile(string path, bool isAdditive)
    {
        if (!IsActiveLog)
            return;
        var old = isAdditive ? Run.Files.Data.Read(path) ?? [] : [];
        Run.Files.Data.Write(path, [.. old, .. System.Text.Encoding.UTF8.GetBytes(BasicLogOutput + "\n")]);
    }

    public void AddLog(object? log) => Add("{0}", log);
    public void AddLogFormat(string format, params object?[] logs) => AddFilled("{0}", format, logs);
    public void AddLogWarning(object? log) => Add(WarningFormat, log);
    public void AddLogWarningFormat(string format, params object?[] logs) => AddFilled(WarningFormat, format, logs);
    public void AddLogError(object? log) => Add(ErrorFormat, log);
    public void AddLogErrorFormat(string format, params object?[] logs) => AddFilled(ErrorFormat, format, logs);
    public void AddLine() => Add("{0}", Separator);

    /// <summary>Sets a value of the table.</summary>
    public void AddKey(string key, object? log)
    {
        if (IsActiveLog)
            keyLogs[key] = log?.ToString() ?? "";
    }

    public void RemoveKey(string key)
    {
        if (IsActiveLog)
            keyLogs.Remove(key);
    }

    public void Clear()
    {
        Logs.Clear();
        keyLogs.Clear();
    }

    /// <summary>Takes the channel out of the viewer.</summary>
    public void RemoveLog()
    {
        if (IsActiveLog)
            LogViewerManager.RemoveLog(this);
    }

    /// <summary>Records a line in any build.</summary>
    public void AppendString(string message)
    {
        Logs.Add(message);
        LatestLogIndex++;
    }

    private void Add(string frame, object? log)
    {
        if (IsActiveLog)
            AppendString(string.Format(frame, log));
    }

    private void AddFilled(string frame, string format, object?[] logs)
    {
        if (IsActiveLog)
            AppendString(string.Format(frame, string.Format(format, logs)));
    }
}
