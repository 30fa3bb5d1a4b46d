/*
 * Tests the log board that lies over the game in debug runs, the plain viewer that can stand in
 * for it, and that an ordinary run has neither. Text goes into a named QuillDebug channel, and the
 * board shows a channel's latest lines with the newest on top. Swipe opens the log through real
 * touch input, Lines reads what is shown, and Hand works the buttons. Much of the state is static,
 * such as the board, the input block and the focused channel, so closing and restarting are
 * checked too.
 */
using System.Numerics;
using BRIO;
using Engine;
using Game.Tests.Framework;
using Looks;
using Quill;
using Xunit;

namespace Game.Tests.DevTools;

/// <summary>The log over the running game, as a developer reads it.</summary>
public sealed class DebugLogViewerTests : ScreenTest
{
    public DebugLogViewerTests() : base(isDebug: true) => Run.Until(static () => DebugTools.Board.Exists());

    /// <summary>
    /// Looked up on each use, because a restart puts a new board in place of the old one.
    /// </summary>
    private static DebugViewer Board => DebugTools.Board!;

    private static string[] Lines =>
        [.. Board.Object.GetBelow<DebugLogList>()!.Object.GetAllBelow<DebugLogLine>().Select(static line => line.Object.GetBelow<Label>()!.Text)];

    /// <summary>
    /// Moves a finger sideways at a fixed height. Frames run between the steps so that each is
    /// noticed, and 20 more let the board finish moving.
    /// </summary>
    private void Swipe(float from, float to)
    {
        Run.Input.Down(new Vector2(from, 300));
        Run.Frames(2);
        Run.Input.Move(new Vector2(to, 300));
        Run.Frames(2);
        Run.Input.Up(new Vector2(to, 300));
        Run.Frames(20);
    }

    [Fact]
    public void A_swipe_from_the_edge_opens_the_log_which_can_be_searched_and_copied()
    {
        var channel = QuillDebug.GetQuillDebug("Test", true);
        for (var i = 1; i <= 250; i++)
            channel.AddLog($"line {i}");
        // The first swipe is long but begins too far from the edge, at 60. The second begins at 10
        // but covers 290, which is too short; the third covers 310 and opens the log.
        Swipe(60, 900);
        Swipe(10, 300);
        Assert.False(Board.IsDebugMode);
        Swipe(10, 320);
        Assert.True(Board.IsDebugMode);

        // Touches reach the board whatever waits below it.
        UI.ForceBlock(true);
        Hand.ScrollTo("Test");
        Hand.Tap("Test");
        // Of 250 lines the newest 100 are shown, 250 down to 151.
        Assert.Equal(("line 250", "line 151", 100), (Lines[0], Lines[^1], Lines.Length));
        channel.AddLogError("two\nrows");
        Run.Frames(2);
        // An entry of several rows is folded to its first row, which also cuts off the closing
        // colour tag. A tap shows it whole.
        Assert.Equal(("▼ <color=red>two ▼", 100), (Lines[0], Lines.Length));
        Hand.Tap("▼ <color=red>two ▼");
        Assert.Equal("▲ <color=red>two\nrows</color>", Lines[0]);

        Hand.Type("search", "LINE 7");
        // The search ignores case and covers the whole channel: none of these lines was among the
        // 100 shown before.
        Assert.Equal(["line 79", "line 78", "line 77", "line 76", "line 75", "line 74", "line 73", "line 72", "line 71", "line 70", "line 7"], Lines);
        Hand.Tap("コピー");
        // Copying puts the oldest line first, the reverse of the list. The 23 characters are the
        // first three lines with their line breaks: 7 + 8 + 8.
        Assert.Equal("\nline 7\nline 70\nline 71", Run.Input.Clipboard[..23]);

        Hand.Tap("別ウィンドウ");
        Hand.Tap("BasicLog");
        var window = Board.Object.GetBelow<DebugWindow>()!;
        // The separate window keeps its channel when the board changes to another, and it shows
        // 100 lines because the board's search does not apply to it.
        Assert.Equal("Test", window.Object.GetBelow<Label>()!.Text);
        Assert.Equal(100, window.Object.GetAllBelow<DebugLogLine>().Count);
        Hand.Drag(window.Object.GetAllBelow<Button>().Find(static button => button.Object.Name == "resizeButton")!, new Vector2(-900, 600));
        // The drag goes far beyond the window's size, so this is the smallest size it can get.
        Assert.Equal(new Vector2(100), window.Place.Size);

        Hand.Tap("closeButton");
        Run.Frames(20);
        Assert.Equal((false, false, -1), (Board.IsDebugMode, UI.IsForceApply, LogViewerManager.FocusLogIndex));
        // The block is static and would otherwise stay on after the test.
        UI.ForceBlock(false);
    }

    [Fact]
    public void What_the_engine_complains_about_is_kept_with_its_place_and_a_restart_brings_the_tools_anew()
    {
        var log = QuillDebug.GetQuillDebug("DebugLog", true);
        // Emptied so that the exception begins at index 0; the plain message logged next must not
        // appear.
        log.Clear();
        Run.Log.Info("fine");
        try
        {
            // It is really thrown because an exception gets its stack trace by being thrown, and
            // the trace is what is checked here.
            throw new InvalidOperationException("broken");
        }
        catch (InvalidOperationException e)
        {
            Run.Log.Exception(e);
        }
        Assert.Equal("<color=red>InvalidOperationException: broken</color>", log.Logs[0]);
        Assert.StartsWith("<color=red>    at ", log.Logs[1]);
        Assert.InRange(log.Logs.Count, 2, 4);

        var before = Board;
        GameManager.Instance.Restart();
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        // Existing is not enough, as the old board might still be there; it has to be a different
        // one.
        Run.Until(() => DebugTools.Board.Exists() && DebugTools.Board != before);
        Assert.False(before.Exists());
        Swipe(10, 400);
        Hand.Tap("BasicLog");
        Assert.Contains("ServerTime: 2026/04/01", Board.Object.GetBelow<DebugLogList>()!.Text);
        DebugProfiler.Create();
        Run.Until(static () => DebugProfiler.IsShowing);
        Hand.Tap("DebugProfiler\n起動/停止");
        Assert.False(DebugProfiler.IsShowing);
    }

    [Fact]
    public void Where_nothing_can_be_fetched_a_pull_across_the_window_shows_the_log()
    {
        var viewer = LogViewerGUI.GetInstance();
        LogViewerManager.SetViewer(viewer);
        // The constructor waited for a board, but with the other viewer set there is none any
        // more.
        Assert.Null(DebugTools.Board);
        // Both pulls end at 1300, so the start decides: 120 is too far in, 50 is near enough.
        Swipe(120, 1300);
        Assert.False(viewer.IsShowing);
        Swipe(50, 1300);
        Hand.Tap("BasicLog");
        Run.Frames(2);
        Assert.Contains(viewer.Object.GetAllBelow<Label>(), static label => label.Text.StartsWith("GateOpen") || label.Text == QuillDebug.BasicLogOutput);
        Hand.Tap("Close");
        Assert.False(viewer.IsShowing);
    }
}

/// <summary>
/// Runs without isDebug and asks for the profiler all the same, then lets ten frames pass so that
/// anything started late would be noticed.
/// </summary>
public sealed class PlayersDebugLogTests : ScreenTest
{
    [Fact]
    public void Players_carry_none_of_it()
    {
        Playing.Enter(Run);
        DebugProfiler.Create();
        Run.Frames(10);
        Assert.Equal((false, false, 0, null), (GameLog.IsValid, DebugProfiler.IsShowing, LogViewerManager.DebugList.Count, DebugTools.Board));
    }
}
