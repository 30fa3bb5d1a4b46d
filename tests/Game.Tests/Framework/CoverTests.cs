/*
 * Checks what keeps touches away from the screen and, above all, how it lets go of them again: the
 * cover of TransitionManager, the counted blocks of UI, and blurs. Most tests raise something, run
 * some frames so the framework can react, and read BlockCount, IsTouchEnabled or the cover's
 * alpha. At 30 frames a second, 30 * 22 frames are 22 seconds.
 */
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework;

public sealed class CoverTests : ScreenTest
{
    private static Group Cover => TransitionManager.Instance.Object.GetBelow<Group>()!;

    /// <summary>Fades with their seconds, and rests of some frames between them.</summary>
    [Theory]
    [InlineData("in 0.3, rest 20", 1)]
    [InlineData("in 0.3, in 0.1, out 0.1, rest 20", 0)]
    [InlineData("in 1, rest 3, in 0.1, out 0.1, rest 40", 0)]
    [InlineData("in 1, rest 3, out 0.1, in 0.1, rest 40", 1)]
    [InlineData("in 0, rest 1, out 1, rest 3, in 0.1, rest 40", 1)]
    [InlineData("out 0, in 0, out 0", 0)]
    public void The_latest_fade_decides_and_every_caller_is_called_once(string steps, int shown)
    {
        // Counts the fades asked for and the callbacks made. They must be equal at the end, so a
        // fade overtaken by a later one still calls back, and none does so twice.
        var (asked, called) = (0, 0);
        foreach (var step in steps.Split(", "))
        {
            var (what, time) = (step.Split(' ')[0], float.Parse(step.Split(' ')[1]));
            if (what == "rest")
            {
                // For a rest the number means frames, not seconds.
                Run.Frames((int)time);
                continue;
            }
            asked++;
            if (what == "in")
                TransitionManager.Instance.FadeIn(TransitionType.White, time, () => called++);
            else
                TransitionManager.Instance.FadeOut(TransitionType.Normal, time, () => called++);
        }
        // In the fourth case three fades are asked for and the last one is an in, so three calls
        // are due and the cover is opaque and catches touches. The last case has no rest, so fades
        // of 0 seconds must be done within the call itself.
        Assert.Equal((asked, shown, shown == 1), (called, Cover.Alpha, Cover.CatchesTouches));
    }

    [Fact]
    public void A_cover_that_nobody_takes_away_goes_by_itself()
    {
        TransitionManager.Instance.FadeIn(TransitionType.Normal, 0);
        // Nobody calls FadeOut here; 22 seconds are enough for the cover to give up.
        Run.Frames(30 * 22);
        Assert.Equal(0, Cover.Alpha);
    }

    [Fact]
    public void Touches_come_back_when_the_finger_is_lifted_or_the_owner_is_gone()
    {
        Run.Input.Down(new(5, 5));
        UI.ForceBlock(true);
        Run.Frames(2);
        UI.ForceBlock(false);
        // Lifting the block twice must not take the count below zero. With the finger still down
        // it stays at 1, and reaches 0 after the finger is lifted.
        UI.ForceBlock(false);
        Run.Frames(5);
        Assert.Equal(1, UI.BlockCount);
        Run.Input.Up(new(5, 5));
        Run.Frames(3);
        Assert.Equal((0, true), (UI.BlockCount, UI.IsTouchEnabled));

        var owner = new SceneObject().Add<Camera>();
        UI.Block(owner);
        // The forced pass lasts as long as the using block; the owner's block itself stays in
        // force after it.
        using (UI.Apply(owner))
            Assert.True(UI.IsForceApply);
        Run.Frames(2);
        Assert.Equal((1, false, false), (UI.BlockCount, UI.IsForceApply, UI.IsTouchEnabled));
        // What UI.Block returned was never disposed of, so it is the owner's end that frees the
        // touches.
        owner.Object.Destroy();
        Run.Frames(2);
        Assert.Equal((0, true), (UI.BlockCount, UI.IsTouchEnabled));
    }

    [Fact]
    public void A_forgotten_block_gives_way_to_a_player_who_taps()
    {
        UI.ForceBlock(true);
        Run.Frames(30 * 22);
        // Unlike the cover, a block does not go by time alone. It is still there after 22 seconds,
        // and the tap that follows takes it away.
        Assert.False(UI.IsTouchEnabled);
        Run.Input.Down(new(5, 5));
        Run.Input.Up(new(5, 5));
        Run.Frames(3);
        Assert.Equal((0, true), (UI.BlockCount, UI.IsTouchEnabled));
    }

    private sealed class Listener : Component
    {
        public int Asked { get; private set; }

        /// <summary>
        /// Returning true marks the key as handled, so no popup opens as long as this is asked.
        /// </summary>
        public bool OnBack()
        {
            Asked++;
            return true;
        }
    }

    [Fact]
    public void The_back_key_asks_a_screen_only_while_it_shows()
    {
        var screen = new SceneObject().Add<Listener>();
        UI.SetBackButtonEvent(screen.OnBack);
        Hand.Press(Key.Back);
        Assert.Equal((1, false), (screen.Asked, Popups.IsOpenPopup));
        // The event stays set, but a hidden screen is passed over and the key opens a popup
        // instead.
        screen.Object.Active = false;
        Hand.Press(Key.Back);
        Assert.Equal((1, true), (screen.Asked, Popups.IsOpenPopup));
    }

    [Fact]
    public void After_a_fresh_start_nobody_lowers_what_others_raise()
    {
        var owner = new SceneObject().Add<Camera>();
        var old = UI.Block(owner);
        UI.Refresh();
        UI.ForceBlock(true);
        // This block was taken before Refresh, which has already dropped it. Disposing of it now
        // must not lower the count that ForceBlock raised since.
        old.Dispose();
        Assert.Equal(1, UI.BlockCount);
    }

    [Fact]
    public void A_blur_that_has_gone_keeps_no_touch_from_the_screen()
    {
        var taps = 0;
        UI.EnableBlurObject(BlurParam.CreateBackgroundParam(false));
        UI.EnableBlurObject(BlurParam.CreatePopupParam(false, () => taps++));
        Run.Frames(12);
        // With no patience the hand fails at once, which shows that the blurs keep the button out
        // of reach.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.Tap("はじめる"));
        Run.Input.Down(new(600, 100));
        Run.Frames(2);
        Run.Input.Up(new(600, 100));
        Run.Frames(2);
        Assert.Equal(1, taps);
        // Blurs are stacked: the first call takes away the popup's and the background's becomes
        // the current one, the second takes away that one too.
        UI.DisableCurrentBlurObject();
        Run.Frames(12);
        Assert.Equal((5, true), (CameraManager.Instance.BlurCamera.Depth, UI.CurrentBlur!.IsActive));
        UI.DisableCurrentBlurObject();
        Run.Frames(12);
        Assert.DoesNotContain(UI.Object.GetAllBelow<BlurController>(inactiveToo: true), static blur => blur.IsActive);
        Hand.Tap("はじめる");
    }
}
