/*
 * Plays the start of the game while its web requests fail for 45 seconds in one of six ways, then
 * expects it to reach the title or home scene once they work again. Cases pairs each trouble with
 * both goals. Press plays the part of the player: it steps a second and tries at most one button,
 * during the trouble and while the arrival is awaited.
 */
using BRIO;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Framework;

/// <summary>Lines that fail for a while, and a player who presses whatever the game offers.</summary>
public sealed class TroubleTests
{
    private const int Second = 30;
    private const int TroubleTime = 45 * Second;

    private static readonly Dictionary<string, WebTrouble> Troubles = new()
    {
        ["never leaves"] = new WebTrouble { Frames = Errands.Silent },
        ["stands still"] = new WebTrouble { StallsAt = 0.5f },
        ["breaks off"] = new WebTrouble { Cut = true },
        ["is refused"] = new WebTrouble { Status = 0 },
        ["is not found"] = new WebTrouble { Status = 404 },
        ["meets no server"] = new WebTrouble { Status = 502 },
    };

    public static TheoryData<string, SceneType> Cases()
    {
        var cases = new TheoryData<string, SceneType>();
        foreach (var trouble in Troubles.Keys)
        {
            cases.Add(trouble, SceneType.Title);
            cases.Add(trouble, SceneType.Home);
        }
        return cases;
    }

    [Theory, MemberData(nameof(Cases))]
    public void The_player_arrives_when_the_lines_are_good_again_though_each_request(string trouble, SceneType goal)
    {
        using var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
        Run.Log.Printer = static _ => { };
        Playing.Start(run);
        if (goal == SceneType.Home)
        {
            Playing.Await(run, SceneType.Title);
            new Hand(run).Tap("はじめる");
        }
        run.Frames(6);
        Run.Web.Trouble = _ => Troubles[trouble];
        for (var passed = 0; passed < TroubleTime; passed += Second)
            Press(run);
        Run.Web.Trouble = static _ => null;
        run.Until(() =>
        {
            // The condition moves the game on by itself, since popups left from the trouble may
            // still have to be pressed away.
            Press(run);
            return SequenceManager.Instance.IsScene(goal) && UIManager.Instance.BlockCount == 0 && !PopupManager.Instance.IsOpenPopup;
        }, seconds: 120);

        void Press(Run run)
        {
            run.Frames(Second);
            // An open popup comes before the start button. That button is pressed only on the way
            // to Home, as it would lead away from the title when that is the goal. IsValid is
            // asked first because a manager may not exist yet.
            var offers = PopupManager.IsValid && PopupManager.Instance.IsOpenPopup ? "okButton"
                : SequenceManager.IsValid && SequenceManager.Instance.IsScene(SceneType.Title) && goal == SceneType.Home ? "はじめる" : null;
            try
            {
                if (offers is not null)
                    new Hand(run) { Patience = 1 }.Tap(offers);
            }
            catch (HandException)
            {
                // The button has gone again.
            }
        }
    }
}
