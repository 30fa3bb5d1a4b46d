/*
 * Runs the developers' board from the opening swipe to the end of its closing motion. Updated
 * follows the pointer while the board is closed, and StartDebugMode shows it, lists the channels
 * and tools as buttons and slides it in. A tap on a channel goes through Read, which sets the
 * focus in LogViewerManager and hands the channel to the list. The buttons of the channels come
 * first and in the order of DebugList, because Read matches them by index.
 */
using Quill;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>
/// The board of the developers: a swipe from the left edge of the window opens it over any screen. It shows the channels of the
/// log, searches and copies them, and has a few tools at hand.
/// </summary>
public sealed class DebugViewer : LogViewerBase
{
    public enum AreaType { Log, DebugCommand }

    private const float MoveTime = 0.3f;
    private const float EdgeWidth = 50;

    // In screen pixels
    private const float LogOpenDistance = 300;

    [Authored] private Image background;
    [Authored] private Sprite[] backgroundSprites;
    [Authored] private Mover mainBoard;
    [Authored] private Mover blurBoard;
    [Authored] private DebugLogList list;
    [Authored] private DebugCommandArea debugCommandArea;
    [Authored] private TextInput search;
    [Authored] private Button logButtonBase;
    [Authored] private ScrollView logButtonTarget;
    [Authored] private DebugWindow debugWindowBase;
    [Authored] private SceneObject debugWindowTarget;
    [Authored] private Button updateButton;
    [Authored] private Button resetButton;
    [Authored] private Button copyButton;
    [Authored] private Button outputButton;
    [Authored] private Button closeButton;

    /// <summary>The areas, by <see cref="AreaType"/>.</summary>
    [Authored] private SceneObject[] areaList;

    private readonly List<Button> createdLogButtons = [];
    private float? swipeStart;
    private IDisposable? touches;

    /// <summary>Whether the board is open.</summary>
    public bool IsDebugMode { get; private set; }

    public static DebugViewer GetInstance(DebugViewer template)
    {
        var viewer = template.Copy();
        Run.Scenes.Keep(viewer.Object);
        return viewer;
    }

    protected override void Created()
    {
        ShowBoard(false);
        this.OnTap(updateButton, Refresh);
        this.OnTap(resetButton, static () => LogViewerManager.FocusLog?.Clear());
        this.OnTap(copyButton, () => PluginManager.SetClipBoard(mainBoard.Object.GetBelow<DebugLogList>()!.Text));
        this.OnTap(outputButton, OpenWindow);
        this.OnTap(closeButton, Close);
        search.Changes.Subscribe(word => list.Word = word).AddTo(this);
        ChangeArea(AreaType.Log);
    }

    protected override void Updated()
    {
        if (IsDebugMode || !QuillDebug.IsActiveLog)
            return;
        var pointer = Run.Input.Pointer;
        // The start is the first position within 50 of the left edge while the pointer is held.
        // From a start at 20 the board opens once the pointer is beyond 320. Without a start the
        // difference is null, and the comparison is false.
        if (!pointer.IsDown)
            swipeStart = null;
        else if (swipeStart is null && pointer.Position.X < EdgeWidth)
            swipeStart = pointer.Position.X;
        else if (pointer.Position.X - swipeStart > LogOpenDistance)
            StartDebugMode();
    }

    public void StartDebugMode()
    {
        // A second call would overwrite the subscription in touches, and Close could then no
        // longer end the first one.
        if (IsDebugMode)
            return;
        (IsDebugMode, swipeStart) = (true, null);
        ShowBoard(true);
        Refresh();
        mainBoard.PlayIn(MoveTime);
        blurBoard.PlayIn(MoveTime);
        // Stays null where there is no UIManager; Close allows for that.
        touches = UIManager.IsValid ? UIManager.Instance.Apply(this) : null;
    }

    public void ChangeArea(AreaType type)
    {
        // The entries of areaList must stand in the order of AreaType, since the index is compared
        // with the enum's value.
        for (var i = 0; i < areaList.Length; i++)
            areaList[i].Active = i == (int)type;
    }

    /// <summary>Lists all channels and tools anew. None of the channels is being read then.</summary>
    public void Refresh()
    {
        createdLogButtons.ForEach(static button => button.Object.Destroy());
        createdLogButtons.Clear();
        background.Sprite = backgroundSprites[Run.Random.Range(0, backgroundSprites.Length)];
        // A channel that is added later gets its button at the next Refresh.
        foreach (var log in LogViewerManager.DebugList)
            AddButton(log.LogName, () => Read(log));
        AddButton("DebugCommand", () =>
        {
            // Has to come first: Read goes back to the log area and clears the focus, which would
            // undo the two steps after it.
            Read(null);
            ChangeArea(AreaType.DebugCommand);
            // IndexOf answers -1 for a channel that is not in the list, which counts as no focus.
            LogViewerManager.FocusLogIndex = LogViewerManager.DebugList.IndexOf(debugCommandArea.Show());
        });
        AddButton("UnloadUnusedAssets", () =>
        {
            Run.Log.Info("UnloadUnusedAssets実行");
            MemoryInfo.Unload(this);
        });
        AddButton("DebugProfiler\n起動/停止", static () =>
        {
            if (DebugProfiler.IsShowing)
                DebugProfiler.Release();
            else
                DebugProfiler.Create();
        });
        AddButton("強制キャッシュクリア", static () => GameManager.Instance.DeleteAssetCacheVersion());
        AddButton("Restart", static () => GameManager.Instance.Restart());
        // Runs after all buttons exist, so that each of them can be tapped and no channel has the
        // focus.
        Read(null);
    }

    private void Read(QuillDebug? log)
    {
        ChangeArea(AreaType.Log);
        LogViewerManager.FocusLogIndex = log is null ? -1 : LogViewerManager.DebugList.IndexOf(log);
        list.Log = log;
        // Turns off only the button of the channel being read. With three channels the tools start
        // at index 3, so they stay on whichever channel is chosen.
        for (var i = 0; i < createdLogButtons.Count; i++)
            createdLogButtons[i].Interactable = log is null || i != LogViewerManager.FocusLogIndex;
    }

    private void AddButton(string text, Action tapped)
    {
        var button = logButtonBase.Copy(logButtonTarget.Content);
        button.Text = text;
        this.OnTap(button, tapped);
        createdLogButtons.Add(button);
    }

    private void OpenWindow()
    {
        if (LogViewerManager.FocusLog is { } log)
            debugWindowBase.Copy(debugWindowTarget).SetLog(log);
    }

    private void Close()
    {
        // IsDebugMode stays true until the main board has slid out, so neither a swipe nor
        // StartDebugMode can open the board during the motion. The hold on touches ends at the
        // same point.
        blurBoard.PlayOut(MoveTime);
        mainBoard.PlayOut(MoveTime, () =>
        {
            touches?.Dispose();
            IsDebugMode = false;
            LogViewerManager.FocusLogIndex = -1;
            ShowBoard(false);
        });
    }

    /// <summary>A closed board costs nothing.</summary>
    private void ShowBoard(bool isShown) => mainBoard.Object.Active = blurBoard.Object.Active = isShown;
}
