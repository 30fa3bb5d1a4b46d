/*
 * Shows the cycling event's page and moments of its ride. Top starts the game and visits the page,
 * and Ride goes on from there into the game scene; Air, High and Fall then run frames until the
 * ride reaches the state they want. High lets a CyclingPilot press and release, while Fall gives
 * no input. Debug enters the ride without the event page.
 */
using BRIO;
using BRIO.AprilFool;
using BRIO.Menu.Cycling;
using BRIO.Menu.Event;
using BRIO.Menu.Home;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The mini-game of the first of April.</summary>
public static class Cyclings
{
    [Look("CyclingTop")]
    public static void Top(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        Visit(run);
    }

    /// <summary>The event comes again, with snow.</summary>
    [Look("CyclingTop/Winter")]
    public static void Winter(Run run)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        // 200 days are 17,280,000 seconds. Both moves of the clock come before Enter, so that the
        // home screen already finds the event of the later date.
        world.TimeOffset += (long)TimeSpan.FromDays(200).TotalSeconds;
        world.GoTo(CyclingModel.DefaultEventId);
        Playing.Enter(run);
        Visit(run);
    }

    [Look("CyclingGame")] public static void Start(Run run) => Ride(run, seconds: 0.2f);

    [Look("CyclingGame/Air")]
    public static void Air(Run run)
    {
        Ride(run, seconds: 0);
        // Waits for a flight above a height of 40, not just for any hop off the ground.
        run.Until(static () => Game.Ride.Character is { Phase: EPlayerPhase.Air, Position.Y: > 40 }, seconds: 60);
    }

    /// <summary>A run of somebody who can ride.</summary>
    [Look("CyclingGame/High")]
    public static void High(Run run)
    {
        Ride(run, seconds: 0);
        // A step to a frame.
        Run.Clock.FrameRate = (int)(1 / CyclingRun.StepTime);
        // The fixed seed gives the pilot the same choices in each run. The pilot counts its own
        // calls of Step, so it must be asked just once a frame.
        var (pilot, isHeld) = (new CyclingPilot(Game.Ride, new SeededRandom(1)), false);
        // Ends at a total combo of 3 or when the ride is over. The frame runs in the loop's last
        // clause, so it also passes after the continue below.
        for (var lines = 0; lines < 3 && Game.Ride.Phase != EGamePhase.Result; run.Frames(1))
        {
            lines = Game.Ride.Model.TotalCombo;
            // Input is sent only when the button changes between held and free.
            if (pilot.Step() == isHeld)
                continue;
            isHeld = !isHeld;
            if (isHeld)
                Run.Input.Down(new(667, 200));
            else
                Run.Input.Up(new(667, 200));
        }
        run.Frames(6);
    }

    /// <summary>The ride as developers open it, from the title.</summary>
    [Look("CyclingGame/Debug")]
    public static void Debug(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        Go.To(new CyclingGame.To(IsDebug: true));
        Playing.Await(run, SceneType.CyclingGame);
        run.Until(static () => Game.Ride.Character is { Phase: EPlayerPhase.Air, Position.Y: > 40 }, seconds: 60);
    }

    /// <summary>The post with which players share a run.</summary>
    [Look("CyclingTop/Share")]
    public static void Share(Run run)
    {
        Top(run);
        // The token is generated before the tap, so that sharing finds one.
        TwitterManager.Instance.GenerateAccessToken("1234567");
        new Hand(run).Tap("シェア");
        run.Frames(30);
    }

    [Look("CyclingGame/Fall")]
    public static void Fall(Run run)
    {
        Ride(run, seconds: 0);
        // Nobody holds the button, so the ride comes to its result by itself.
        run.Until(() => Game.Ride.Phase == EGamePhase.Result, seconds: 60);
        run.Frames(20);
    }

    [Look("CyclingGame/Result")]
    public static void Result(Run run)
    {
        Fall(run);
        new Hand(run).See("もう一回！");
        run.Frames(60);
    }

    /// <summary>
    /// Looked up anew at each use, so it follows the scene that is open now. It can be used only
    /// once the CyclingGame scene is there.
    /// </summary>
    public static CyclingGame Game => Look.Root("CyclingGame").GetBelow<CyclingGame>()!;

    /// <summary>Opens the ride from the home screen for the first time, so that it explains itself.</summary>
    public static void Visit(Run run)
    {
        // The second argument calls its continuation at once, because no list popup is open here
        // that would have to close first.
        EventListPopup.Jump(HomeModel.Instance.GetEventInfoModel(CyclingModel.DefaultEventId)!, static after => after());
        Playing.Await(run, SceneType.CyclingTop);
        new Hand(run).Tap("とじる");
        run.Frames(30);
    }

    private static void Ride(Run run, float seconds)
    {
        Top(run);
        new Hand(run).Tap("こぎだす！");
        Playing.Await(run, SceneType.CyclingGame);
        // Adds a second to what is asked: at 30 frames a second, 0.2 gives 36 frames and 0 gives
        // 30. It reads the clock's frame rate, so High changes that rate only afterwards.
        run.Frames((int)((seconds + 1) * Run.Clock.FrameRate));
    }
}
