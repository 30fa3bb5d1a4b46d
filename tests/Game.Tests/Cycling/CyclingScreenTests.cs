/*
 * Plays the cycling event through its screens, from the top page to the ride, the result and the
 * way out, with the local server keeping the records. Each test enters the game first and then
 * waits for the scene or phase it needs, since falls, answers and popups come in their own time.
 * Server state is read through Book, and trouble is made by bending the connection or the server's
 * clock.
 */
using BRIO;
using BRIO.AprilFool;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Cycling;

/// <summary>From the home screen into the air, and once more.</summary>
public sealed class CyclingScreenTests() : ScreenTest(SampleAccount.Weeks, downloads: false)
{
    private CyclingBook Book => Account.Get<CyclingBook>();

    [Fact]
    public void A_fall_leads_to_a_result_and_the_next_run_is_one_press_away()
    {
        Playing.Enter(Run);
        Cyclings.Visit(Run);
        Hand.Tap("こぎだす！");
        Playing.Await(Run, SceneType.CyclingGame);
        Run.Until(static () => Cyclings.Game.Ride.Phase == EGamePhase.Result, seconds: 120);
        // Kept so that the next ride can be told from this one; the phase alone would not show
        // that a new one has begun.
        var fallen = Cyclings.Game.Ride;
        Hand.See("もう一回！");
        Assert.Equal((fallen.Model.TotalScore, fallen.Model.MaxHeight), (Book.best_score, Book.best_height));
        Assert.True(Book.best_height > 0);
        // A reward popup may follow the result. It gets 90 frames to appear and is closed if it
        // does, as it would cover the buttons.
        Run.Frames(90);
        if (PopupManager.Instance.IsOpenPopup)
            Hand.Tap("OK");
        Hand.Tap("もう一回！");
        Run.Until(() => Cyclings.Game.Ride != fallen && Cyclings.Game.Ride.Phase == EGamePhase.InGame, seconds: 20);
        Run.Until(static () => Cyclings.Game.Ride.Phase == EGamePhase.Result, seconds: 120);
        Hand.See("トップへ");
        Run.Frames(90);
        if (PopupManager.Instance.IsOpenPopup)
            Hand.Tap("OK");
        Hand.Tap("トップへ");
        Playing.Await(Run, SceneType.CyclingTop);
        Assert.Equal(30, Run.Clock.FrameRate);
        Assert.True(UI.IsBackButtonEnable);
        // The height is shown with separators: 12345 reads "12,345".
        Hand.See($"{Book.best_height:#,0}<size=24> m</size>");
    }

    [Fact]
    public void A_run_outlives_a_broken_connection_and_its_rewards_are_told_before_the_player_goes()
    {
        Playing.Enter(Run);
        Cyclings.Visit(Run);
        Hand.Tap("こぎだす！");
        Playing.Await(Run, SceneType.CyclingGame);
        // Gives the ride 700 points by hand, so that the rewards do not depend on how it goes.
        Cyclings.Game.Ride.Model.Cross(new() { Score = 700 }, static _ => 100);
        // Only the request for the result fails, with status 0 for no answer at all.
        Run.Web.Trouble = static address => address.Contains("cycling/result") ? new WebTrouble { Status = 0 } : null;
        // The long patience covers the rest of the ride, as the message comes only after the fall.
        new Hand(Run) { Patience = 120 }.Tap("OK");
        Hand.See("いまの記録は、まだ届いていません。\nもう一度、送りますか？\n<size=22>「いいえ」で、記録をあきらめます。</size>");
        // The connection is mended before the player agrees to send again, so the second try gets
        // through.
        Run.Web.Trouble = static _ => null;
        Hand.Tap("はい");
        new Hand(Run) { Patience = 30 }.Tap("もう一回！");
        Assert.True(Book.best_score >= 700);
        Hand.See("達成報酬をプレゼントボックスに送りました。");
        Hand.Tap("OK");
        Run.Until(static () => Cyclings.Game.Ride.Phase == EGamePhase.InGame, seconds: 20);

        // She waits while the player reads the question, and rides on when it is closed without an answer.
        Hand.Tap("leaveButton");
        Assert.Equal(0, Ridden());
        Hand.Press(Key.Back);
        Run.Frames(30);
        Assert.True(Ridden() > 0);

        // The back key leads out too: nobody has to fall.
        Hand.Press(Key.Back);
        Hand.Tap("はい");
        Playing.Await(Run, SceneType.CyclingTop);

        float Ridden()
        {
            // Measures how far she gets in 30 frames; 0 means the ride stands still.
            var start = Cyclings.Game.Ride.Character.Position.X;
            Run.Frames(30);
            return Cyclings.Game.Ride.Character.Position.X - start;
        }
    }

    [Fact]
    public void Whoever_falls_after_the_end_of_the_event_gets_home()
    {
        Playing.Enter(Run);
        Cyclings.Visit(Run);
        Hand.Tap("こぎだす！");
        Playing.Await(Run, SceneType.CyclingGame);
        // The server's clock jumps 40 days during the ride, so the result arrives when the event
        // is over.
        World.TimeOffset += 40 * 24 * 3600;
        for (var dialogs = 0; !SequenceManager.Instance.IsScene(SceneType.Home); dialogs++)
        {
            // Up to four dialogs may be answered on the way home; a fifth round fails the test
            // instead of looping without end.
            Assert.True(dialogs < 4, "The player is not let go");
            Run.Until(static () => Popups.IsOpenPopup || SequenceManager.Instance.IsScene(SceneType.Home), seconds: 120);
            if (Popups.IsOpenPopup)
                Hand.Tap("OK");
            Run.Frames(60);
        }
        Playing.Await(Run, SceneType.Home);
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void Developers_ride_beside_the_numbers_and_the_server_hears_nothing_of_it()
    {
        Playing.Enter(Run);
        Go.To(new CyclingGame.To(IsDebug: true));
        Playing.Await(Run, SceneType.CyclingGame);
        var logger = Cyclings.Game.Object.GetBelow<GameLogger>()!;
        logger.SetValue("BestScore", 12);
        Run.Until(static () => Cyclings.Game.Ride.Phase == EGamePhase.Result, seconds: 120);
        // A value keeps its line.
        Assert.StartsWith("BestScore : 12\nGround Total Length X : ", logger.Object.GetBelow<Label>()!.Text);
        Hand.See("もう一回！");
        // The server's best is still 0 after a finished ride, and the clock runs at normal speed
        // again.
        Assert.Equal((0, 1f), (Book.best_height, Run.Clock.Scale));
    }
}
