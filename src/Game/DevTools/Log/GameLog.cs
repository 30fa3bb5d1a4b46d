/*
 * Feeds the debug log for as long as one run of the game lasts. Created writes the facts of the
 * device once and then sets up the rest: engine messages as they come, the server's time each
 * second, memory every three seconds. Once the asset bundles are initialized it loads the board,
 * which takes over from the viewer that LogViewerManager had until then. Destroyed takes the board
 * away again.
 */
using Quill;

namespace BRIO;

/// <summary>
/// Brings the board of the developers, copies what the engine complains about into its log, and keeps the facts of the device
/// and the running game there. Only debug builds have one, and each start of the game a new one.
/// </summary>
public sealed class GameLog : SingletonComponent<GameLog>
{
    private const string TemplateName = "Debug/DebugViewer";
    private const int DisplayStackTraceCount = 3;
    private const int MaxMemoryWarnings = 2;
    private const int SecondsOfMemoryReport = 3;

    private readonly PrefabRequestCommand<DebugViewer> debugViewerCommand = new(TemplateName);
    private readonly QuillDebug errorDebug = QuillDebug.GetQuillDebug("DebugLog", true);
    private readonly MemoryInfo memoryInfo = new();
    private readonly FrameRate rate = new();
    private DebugViewer? viewer;
    private int memoryWarningCount;

    /// <summary>In the place of the one before it, if this is a debug build.</summary>
    public static void Renew(SceneObject home)
    {
        // The old one goes even if logging is off by now; only the new one depends on that.
        if (IsValid)
            Instance.Remove();
        if (QuillDebug.IsActiveLog)
            home.Add<GameLog>();
    }

    protected override void Created()
    {
        base.Created();
        Run.Log.Lines.Subscribe(OnLogMessage).AddTo(this);
        WriteDeviceFacts();
        GameManager.Instance.StateAsObservableOnce(GameManager.State.AssetBundleInitialized).Subscribe(_ => LoadViewer()).AddTo(this);
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => WriteTime()).AddTo(this);
        Observable.Interval(TimeSpan.FromSeconds(SecondsOfMemoryReport)).Subscribe(_ => WriteMemory()).AddTo(this);
    }

    protected override void Updated()
    {
        // Count has to run in every frame, but it answers true only about twice a second, so the
        // key is rewritten no more often than that.
        if (rate.Count())
            QuillDebug.LogKey("FPS", $"<color={ColorOf(rate.PerSecond)}>{rate.PerSecond:F2}</color>");
    }

    protected override void Destroyed()
    {
        // The board was handed to Run.Scenes.Keep and is not a child of this object, so it is
        // destroyed by hand. It may not exist yet if the loading hasn't ended.
        if (viewer.Exists())
            viewer.Object.Destroy();
        debugViewerCommand.Release(true);
        base.Destroyed();
    }

    /// <summary>
    /// The arms are tried in order: 9.9 is red, 10 is yellow and 20 is white.
    /// </summary>
    private static string ColorOf(float framesPerSecond) => framesPerSecond switch { < 10 => "red", < 20 => "yellow", _ => "white" };

    private void LoadViewer() => debugViewerCommand.RequestAsObservable().Subscribe(template =>
    {
        // SetViewer destroys the viewer before it at once, so the copy is made first and there is
        // one to take its place.
        viewer = DebugViewer.GetInstance(template);
        LogViewerManager.SetViewer(viewer);
    }, static end =>
    {
        if (end.IsFailure)
            Run.Log.Exception(end.Exception);
    }).AddTo(this);

    private void OnLogMessage(LogLine line)
    {
        // Everything but plain information is copied.
        if (line.Kind == LogKind.Info)
            return;
        errorDebug.AddLogError(line.Text);
        // Empty rows are dropped before counting, so a message with a trace of ten rows makes four
        // entries: itself and three indented rows.
        foreach (var trace in line.Trace.Split('\n', StringSplitOptions.RemoveEmptyEntries).Take(DisplayStackTraceCount))
            errorDebug.AddLogError(" " + trace);
    }

    private static void WriteDeviceFacts()
    {
        var (device, screen) = (Run.Platform.Device, Run.Screen);
        QuillDebug.LogKey("DeviceModel", device.Model);
        QuillDebug.LogKey("DeviceName", device.System);
        QuillDebug.LogKey("SystemMemory", device.Memory);
        QuillDebug.LogKey("Graphics", device.Graphics);
        QuillDebug.LogKey("ScreenArea", $"{screen.Width} x {screen.Height}");
        QuillDebug.LogKey("SafeArea", $"{screen.SafeArea.X} {screen.SafeArea.Y} {screen.SafeArea.Width} {screen.SafeArea.Height}");
    }

    private static void WriteTime() => QuillDebug.LogKey("ServerTime", $"{TimeManager.Instance.GetCurrentDateTime():yyyy/MM/dd HH:mm:ss}");

    private void WriteMemory()
    {
        // Memory is read only while the basic channel has the focus, so the warning below comes
        // only then too.
        if (LogViewerManager.FocusLog != QuillDebug.BasicLogObject)
            return;
        memoryInfo.UpdateMemoryInfo();
        QuillDebug.LogKey("MemoryInfo", $"""

            ==========
            Json {memoryInfo.JsonText}
            Ram: {memoryInfo.DeviceRam}
            <color={(memoryInfo.IsLowMemory ? "#ff0000" : "#ffffff")}>LowMemory: {memoryInfo.IsLowMemory}</color>
            UsedMemory (MB): {memoryInfo.UsedMemoryMB:0}
            ==========
            """);
        // The count goes up only when memory is low, as the second condition isn't evaluated
        // otherwise. The first two low readings warn, later ones don't.
        if (memoryInfo.IsLowMemory && memoryWarningCount++ < MaxMemoryWarnings)
            QuillDebug.LogWarning($"メモリなくなりそう 使用メモリ{memoryInfo.UsedMemoryMB:0} MB");
    }
}
