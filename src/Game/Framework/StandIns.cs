namespace Quill;

// The least of what belongs to other areas that lets the framework run. Whoever builds the real thing deletes it here.

#region By DevTools: the viewer that shows the debug log
public static class LogViewerManager
{
    private static readonly RunLocal<List<QuillDebug>> Channels = new(static () => []);
    private static readonly RunLocal<int> Focus = new(static () => -1);

    public static List<QuillDebug> DebugList => Channels.Value;

    /// <summary>The channel that is being read; -1 for none.</summary>
    public static int FocusLogIndex { get => Focus.Value; set => Focus.Value = value; }

    public static QuillDebug? FocusLog => (uint)FocusLogIndex < (uint)DebugList.Count ? DebugList[FocusLogIndex] : null;

    public static void AddLog(QuillDebug debug) => DebugList.Add(debug);
    public static void RemoveLog(QuillDebug debug) => DebugList.Remove(debug);
}
#endregion
