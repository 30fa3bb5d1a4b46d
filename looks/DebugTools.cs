/*
 * Opens the game's debug board, console and log viewers, and screens that are shown with debug
 * mode on. Start forces debug mode on, starts the title and waits for the board, which the looks
 * then open and tap through.
 */
using BRIO;
using Engine;
using Quill;

namespace Looks;

/// <summary>What developers have at hand when the game runs with its tools.</summary>
public static class DebugTools
{
    /// <summary>Starts the game with them.</summary>
    public static void Start(Run run)
    {
        // Debug mode goes on before the game starts, and the wait below gives the board time to
        // appear.
        BasicConfig.Instance.ForceDebugOn();
        Playing.Start(run, SceneType.Title);
        run.Until(static () => Board.Exists());
    }

    /// <summary>The board that a swipe opens.</summary>
    public static DebugViewer? Board => Run.Scenes.FindObjects(nameof(DebugViewer)).Select(static found => found.Get<DebugViewer>()).FirstOrDefault();

    [Look("Debug/Log")]
    public static void Log(Run run)
    {
        Start(run);
        DebugProfiler.Create();
        // Start has waited for the board, so it is not null here.
        Board!.StartDebugMode();
        new Hand(run).Tap("BasicLog");
    }

    /// <summary>Screens of events have a button of their own.</summary>
    [Look("Debug/Event")]
    public static void Event(Run run)
    {
        // Set before Events.Top starts the game, which opens the page with debug mode already on.
        BasicConfig.Instance.ForceDebugOn();
        Events.Top(run);
        new Hand(run).Tap("デバッグ");
        run.Frames(20);
    }

    [Look("Debug/Card")]
    public static void Card(Run run)
    {
        BasicConfig.Instance.ForceDebugOn();
        Cards.Own(run);
    }

    [Look("Debug/Console")]
    public static void Console(Run run)
    {
        Start(run);
        Board!.StartDebugMode();
        var hand = new Hand(run);
        hand.Tap("DebugCommand");
        hand.Tap(" - アイテム - ");
        hand.Type("line", "api lesson");
    }

    [Look("Debug/SimpleLog")]
    public static void SimpleLog(Run run)
    {
        Start(run);
        var viewer = LogViewerGUI.GetInstance();
        LogViewerManager.SetViewer(viewer);
        run.Frames(2);
        // A swipe from the left to 20 short of the right edge. The frames between the steps let
        // the game see press, move and release one after another.
        Run.Input.Down(new(50, 400));
        run.Frames(2);
        Run.Input.Move(new(Run.Screen.Width - 20, 400));
        run.Frames(2);
        Run.Input.Up(new(Run.Screen.Width - 20, 400));
        new Hand(run).Tap("BasicLog");
    }
}
