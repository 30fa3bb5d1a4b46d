namespace Quill;

/// <summary>Shows the debug log. There is one at a time.</summary>
public abstract class LogViewerBase : Component;

/// <summary>The channels of the debug log, the one that is being read, and what shows them. Only debug builds have any.</summary>
public static class LogViewerManager
{
    private static readonly RunLocal<List<QuillDebug>> Channels = new(static () => []);
    private static readonly RunLocal<int> Focus = new(static () => -1);
    private static readonly RunLocal<LogViewerBase?> Viewer = new();

    public static List<QuillDebug> DebugList => Channels.Value;

    /// <summary>The channel that is being read; -1 for none.</summary>
    public static int FocusLogIndex { get => Focus.Value; set => Focus.Value = value; }

    public static QuillDebug? FocusLog => (uint)FocusLogIndex < (uint)DebugList.Count ? DebugList[FocusLogIndex] : null;

    public static void AddLog(QuillDebug debug)
    {
        if (!Viewer.Value.Exists())
            Viewer.Value = LogViewerGUI.GetInstance();
        DebugList.Add(debug);
    }

    public static void RemoveLog(QuillDebug debug) => DebugList.Remove(debug);

    /// <summary>Takes the place of the viewer before it.</summary>
    public static void SetViewer(LogViewerBase viewer)
    {
        if (Viewer.Value.Exists())
            Viewer.Value.Object.DestroyNow();
        Viewer.Value = viewer;
    }
}
