/*
 * Plays the whole game through restarts, from different moments and under server trouble, and
 * checks what is left over afterwards. The base class has already started the game up to the
 * title, so a test that needs the home screen calls Playing.Enter first. A test then brings about
 * some state, often by setting Run.Web.Trouble or by queueing entries in World.Refusals, calls
 * Restart or sends a request, and waits for the screen that must follow.
 */
using BRIO;
using BRIO.Menu.Broadcast.Scenario;
using Engine;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Quill.Network;
using Xunit;

namespace Game.Tests.Framework;

public sealed class StartTests : ScreenTest
{
    /// <summary>
    /// The text picks the steps before or between the restarts. One that matches no branch, as "at
    /// home" does, restarts from home, so a misspelt text would pass without testing its case.
    /// </summary>
    [Theory]
    [InlineData("at the title")]
    [InlineData("while the terms are on their way")]
    [InlineData("at home")]
    [InlineData("under popups")]
    [InlineData("while a scene changes")]
    [InlineData("while the screen is covered")]
    [InlineData("twice")]
    [InlineData("during a restart")]
    [InlineData("during maintenance")]
    [InlineData("with a forgotten block")]
    public void The_game_starts_again_from_anywhere(string when)
    {
        if (when == "while the terms are on their way")
        {
            // Slow answers keep the request sent by the tap under way when Restart comes.
            Run.Web.Trouble = static _ => new WebTrouble { Frames = 11 };
            Hand.Tap("はじめる");
        }
        else if (when != "at the title")
            Playing.Enter(Run);
        if (when == "under popups")
            for (var i = 0; i < 3; i++)
                Popups.OpenOK("", "", null);
        // No frame runs between this and Restart, while the covered case below lets seven pass.
        if (when == "while a scene changes")
            SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo, SceneLoadMode.Additive, LoadType.Auto, null);
        if (when == "while the screen is covered")
        {
            SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo, SceneLoadMode.Additive, LoadType.Auto, null);
            Run.Frames(7);
        }
        if (when == "during maintenance")
        {
            ErrorScreens.Instance.Maintenance(true, "closed");
            Playing.Await(Run, SceneType.Maintenance);
            Hand.Tap("タイトルへ");
        }
        // Nothing here takes this block back, yet BlockCount must be 0 after the restart.
        if (when == "with a forgotten block")
            UI.ForceBlock(true);
        GameManager.Instance.Restart();
        if (when == "twice")
            GameManager.Instance.Restart();
        if (when == "during a restart")
        {
            Run.Frames(14);
            GameManager.Instance.Restart();
        }
        // In the case "at the title" the title is already there before Restart, so these frames
        // give the restart time to leave it before the wait for it begins.
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        Run.Frames(30);
        Assert.Equal((0, false), (UI.BlockCount, Popups.IsOpenPopup));
        Playing.Enter(Run);
        Run.Frames(60);
        Assert.Equal((0, SceneType.Home), (UI.BlockCount, SequenceManager.Instance.CurrentSceneType));
    }

    [Fact]
    public void It_starts_again_at_any_moment_of_a_start()
    {
        // Twenty restarts: from the second on, each interrupts the start before it, after 14, 16
        // and so on up to 50 frames. The last one is left to finish.
        for (var frames = 14; frames <= 52; frames += 2)
        {
            GameManager.Instance.Restart();
            Run.Frames(frames);
        }
        Playing.Await(Run, SceneType.Title);
        Playing.Enter(Run);
    }

    [Fact]
    public void A_server_that_can_not_be_reached_is_asked_until_it_can()
    {
        Run.Web.Trouble = static _ => new WebTrouble { Status = 0 };
        GameManager.Instance.Restart();
        Run.Until(() => Popups.IsOpenPopup, seconds: 60);
        Hand.Tap("OK");
        Run.Until(() => Popups.IsOpenPopup, seconds: 60);
        // The first OK met the same trouble and brought the popup back. The trouble must end
        // before the second tap, which asks the server again.
        Run.Web.Trouble = static _ => null;
        Hand.Tap("OK");
        Playing.Await(Run, SceneType.Title);
    }

    [Fact]
    public void Who_waits_for_a_slow_server_sees_that_the_game_is_busy()
    {
        Run.Web.Trouble = static _ => new WebTrouble { Frames = 60 };
        GameManager.Instance.Restart();
        // Waits until the old manager is gone, so that the text seen next does not come from it.
        Run.Until(static () => !LoadingManager.IsValid);
        Hand.See("よみこみ中");
        Assert.False(LoadingManager.IsValid);
        Playing.Await(Run, SceneType.Title);
    }

    [Fact]
    public void The_back_key_asks_nothing_while_the_game_starts_again()
    {
        GameManager.Instance.Restart();
        Run.Until(static () => !LoadingManager.IsValid);
        for (var i = 0; i < 10; i++)
            Hand.Press(Key.Back);
        Playing.Await(Run, SceneType.Title);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_closed_server_is_asked_again_until_it_opens()
    {
        // The first refusal meets the restart, the second the tap that asks again; then the queue
        // is empty and the start can go through.
        World.Refusals.Enqueue(new Refusal(500001, "closed"));
        World.Refusals.Enqueue(new Refusal(500009, "still closed"));
        GameManager.Instance.Restart();
        Hand.See("closed");
        Run.Frames(60);
        // Without patience the new hand does not wait for the text but throws, which shows that
        // the busy sign is gone while the message stands.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("よみこみ中"));
        Hand.Tap("タイトルへ");
        Hand.See("still closed");
        Hand.Tap("タイトルへ");
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        Assert.Equal(0, UI.BlockCount);
        Hand.Tap("はじめる");
    }

    [Fact]
    public void Maintenance_takes_the_place_of_every_popup()
    {
        Playing.Enter(Run);
        Popups.OpenYesNo("", "買いますか？", null, null, true);
        Run.Frames(20);
        // The question is already on the screen when the login is refused, so both it and its blur
        // have to go.
        World.Refusals.Enqueue(new Refusal(500001, "closed"));
        new UserLogin().Play(static () => { }, static _ => { });
        Hand.See("closed");
        Run.Frames(20);
        Assert.Empty(Popups.Object.GetAllBelow<BasePopup>(inactiveToo: true));
        Assert.DoesNotContain(UI.Object.GetAllBelow<BlurController>(inactiveToo: true), static blur => blur.IsActive);
        Hand.Tap("タイトルへ");
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
    }

    [Fact]
    public void What_the_player_set_is_there_after_a_restart()
    {
        GameManager.Instance.SaveData.SetPowerSaving(true);
        GameManager.Instance.SaveData.IsDirty = true;
        Run.Frames(1);
        GameManager.Instance.Restart();
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        // Reads the setting with Load instead of asking the SaveData object that was changed
        // above.
        Assert.True(UserSaveData.Load(0).PowerSaving);
    }

    [Theory]
    [InlineData("deletes their data")]
    [InlineData("plays on another device")]
    public void Nobody_comes_back_to_a_lesson_of_a_player_who(string what)
    {
        // Both must exist first, or the check at the end would pass without anything being
        // deleted.
        new LessonSaveData().Save(0);
        new BroadcastSaveData().Save(0);
        if (what == "deletes their data")
            GameManager.Instance.DeleteSaveData();
        else
        {
            World.Refusals.Enqueue(new Refusal(900002, "moved"));
            new UserLogin().Play(static () => { }, static _ => { });
            Run.Until(() => Popups.IsOpenPopup, seconds: 20);
            // The popup alone deletes nothing; the data goes after the player taps OK.
            Assert.True(LessonSaveData.IsExist(0));
            Hand.Tap("OK");
        }
        Assert.Equal((false, false), (LessonSaveData.IsExist(0), BroadcastSaveData.IsExist(0)));
    }
}
