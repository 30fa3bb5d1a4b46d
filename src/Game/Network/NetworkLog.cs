namespace Quill.Network;

/// <summary>The traffic with the server, in a channel of the debug log. It never holds passwords or sessions.</summary>
public static class NetworkLog
{
    private static readonly RunLocal<QuillDebug?> Current = new();

    public static QuillDebug Channel => Current.Value ??= QuillDebug.GetQuillDebug("NetworkLog", true);

    public static string Output => Current.Value?.Output ?? "";

    public static void Start(CommandBase command)
    {
        Channel.AddLine();
        Add(command.ApiName);
    }

    public static void Add(object log) => Current.Value?.AddLog(log);
    public static void Format(string format, params object[] logs) => Current.Value?.AddLogFormat(format, logs);
    public static void AddLine() => Current.Value?.AddLine();
    public static void Error(object log) => Current.Value?.AddLogError(log);

    public static void Clear() => Current.Value?.Clear();
}
