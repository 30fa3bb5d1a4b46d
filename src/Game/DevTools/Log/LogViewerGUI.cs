/*
 * Provides a plain log viewer that LogViewerManager creates when a channel is added and no viewer
 * exists. LogViewerGUI watches the pointer and switches the page on and off; the page is made from
 * a built-in template at the first opening and only hidden afterwards. LogViewerPage wires its
 * buttons in Init and then keeps itself up to date by watching the channels and the focus.
 */
using BRIO;

namespace Quill;

/// <summary>
/// The viewer that needs nothing but the program itself: it shows the log while the game starts, and where it can't. A pull from
/// the left edge of the window to the right one opens and closes it.
/// </summary>
public sealed class LogViewerGUI : LogViewerBase
{
    private const float Edge = 100;

    private bool isLeftOver;
    private bool isChange;
    private bool isShowLog;
    private LogViewerPage? page;

    public static LogViewerGUI GetInstance()
    {
        var item = new SceneObject(nameof(LogViewerGUI));
        Run.Scenes.Keep(item);
        return item.Add<LogViewerGUI>();
    }

    public bool IsShowing => isShowLog;

    public void Reset()
    {
        isLeftOver = false;
        Show(false);
    }

    protected override void Updated()
    {
        if (!QuillDebug.IsActiveLog)
            return;
        var pointer = Run.Input.Pointer;
        // The release is handled before the check for a held pointer, or the flags would outlast
        // the pull. In a window 1280 wide, a pull has to touch the strip below 100 and then pass
        // 1180. isChange lets it switch only once, even if the pointer lingers there.
        if (pointer.WentUp)
            (isLeftOver, isChange) = (false, false);
        else if (!pointer.IsDown)
            return;
        else if (!isLeftOver)
            isLeftOver = pointer.Position.X < Edge;
        else if (!isChange && pointer.Position.X > Run.Screen.Width - Edge)
        {
            isChange = true;
            Show(!isShowLog);
        }
    }

    private void Show(bool isShown)
    {
        isShowLog = isShown;
        if (isShown && !page.Exists())
        {
            page = Run.Assets.BuiltIn<Template>("Debug/LogViewerGUI")!.Make<LogViewerPage>(Object);
            // The page's close button calls Reset, so isShowLog stays in step with what is
            // visible.
            page.Init(Reset);
        }
        if (page.Exists())
            page.Object.Active = isShown;
    }
}

/// <summary>The page that <see cref="LogViewerGUI"/> shows.</summary>
public sealed class LogViewerPage : Component
{
    private const float LargeFont = 24;

    [Authored] private Button logButton;
    [Authored] private ScrollView logList;
    [Authored] private Label output;
    [Authored] private SceneObject shield;
    [Authored] private Button gcButton;
    [Authored] private Button unloadButton;
    [Authored] private Button fontSizeButton;
    [Authored] private Button appInputButton;
    [Authored] private Button resetButton;
    [Authored] private Button closeButton;

    private IDisposable? cleanUp;

    public void Init(Action close)
    {
        // The size set in the template is kept as the small one; the button switches between it
        // and 24.
        var smallFont = output.FontSize;
        this.OnTap(gcButton, GC.Collect);
        this.OnTap(unloadButton, () =>
        {
            // Cancels the second round of an earlier tap if it is still waiting, so only the
            // latest one is pending.
            cleanUp?.Dispose();
            cleanUp = MemoryInfo.Unload(this);
        });
        this.OnTap(fontSizeButton, () => output.FontSize = output.FontSize == smallFont ? LargeFont : smallFont);
        this.OnTap(appInputButton, () => shield.Active = !shield.Active);
        this.OnTap(resetButton, static () => LogViewerManager.DebugList.ForEach(static log => log.Clear()));
        this.OnTap(closeButton, close);
        // The label follows the shield itself, so the tap above needs only to switch it. An active
        // shield reads as OFF.
        this.Watch(() => shield.Active, isDeaf => appInputButton.Text = $"App Input\n{(isDeaf ? "OFF" : "ON")}");
        this.Watch(static () => LogViewerManager.DebugList.Count, _ => ListLogs());
        // Watches three values together, so the text is fetched anew when the focus moves, a line
        // arrives or the channel is cleared.
        this.Watch(static () => (LogViewerManager.FocusLog, LogViewerManager.FocusLog?.LatestLogIndex, LogViewerManager.FocusLog?.Logs.Count),
            read => output.Text = read.FocusLog?.Output ?? "");
    }

    private void ListLogs()
    {
        foreach (var old in logList.Content.Children)
            old.Destroy();
        foreach (var log in LogViewerManager.DebugList)
        {
            var button = logButton.Copy(logList.Content);
            button.Text = log.LogName;
            // The index is looked up at the tap, since removing a channel shifts those after it.
            this.OnTap(button, () => LogViewerManager.FocusLogIndex = LogViewerManager.DebugList.IndexOf(log));
        }
    }
}
