/*
 * Gathers messages about lessons in one debug channel, which a RunLocal holds and the first use of
 * Debug creates.
 */
using Quill;

namespace BRIO;

/// <summary>The developers' channel about lessons.</summary>
public static class LessonLog
{
    private static readonly RunLocal<QuillDebug?> Channel = new();

    public static QuillDebug Debug => Channel.Value ??= QuillDebug.GetQuillDebug("LessonLog", true);
    /// <summary>
    /// Reads the channel without creating it, so the answer is empty until Debug has been used.
    /// </summary>
    public static string Output => Channel.Value?.Output ?? "";

    public static void Add(object log)
    {
        // The run's log gets the message while IsActiveLog holds; the channel gets it either way.
        if (QuillDebug.IsActiveLog)
            Run.Log.Info($"{log}");
        Debug.AddLog(log);
    }

    public static void AddError(object log) => Debug.AddLogError($"{log}");

    public static void RegisterLog(string cueSheetName) => Debug.AddLog(cueSheetName + " 登録");
    public static void RegisterOverwriteLog(string cueSheetName) => Debug.AddLog(cueSheetName + " 上書き登録");
    public static void UnregisterLog(string cueSheetName) => Debug.AddLog(cueSheetName + " 登録解除");
}
