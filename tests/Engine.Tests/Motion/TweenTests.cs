/*
 * Tweens are started on one Image and checked after an exact number of frames, each 1/30 s long,
 * so 0.1 s is three frames. Values are read back from the panel's Place and Alpha, while Say puts
 * a word into story when a chain reaches that step, which shows order and timing together. The Run
 * is made before the panel and is disposed after each test.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests.Motion;

public sealed class TweenTests : IDisposable
{
    private readonly Run run = new();
    private readonly Image panel = new SceneObject("panel").Add<Image>();
    private readonly List<string> story = [];

    public void Dispose() => run.Dispose();

    private Action Say(string word) => () => story.Add(word);

    [Fact]
    public void A_tween_takes_its_time_to_the_frame_and_ends_exactly()
    {
        panel.MoveTo(new Vector2(0, 84), 0.3f).Ease(Curve.Linear).Then(Say("there"));
        run.Frames(3);
        // Three of nine frames are done: 84 * 0.1 / 0.3 = 28.
        Assert.Equal(28, panel.Place.OffsetY, 3);
        run.Frames(5);
        Assert.Empty(story);
        run.Frames(1);
        Assert.Equal(new Vector2(0, 84), panel.Place.Offset);
        Assert.Equal(["there"], story);
    }

    [Fact]
    public void Two_axes_move_by_themselves_and_the_last_to_write_wins()
    {
        panel.MoveXTo(100, 0.1f);
        panel.MoveYTo(50, 0.2f);
        // Both fades run side by side. The shorter ends at frame three, the longer writes until
        // frame six, and so its 0 stays.
        panel.FadeTo(0, 0.2f);
        panel.FadeTo(1, 0.1f);
        run.Frames(6);
        Assert.Equal(new Vector2(100, 50), panel.Place.Offset);
        Assert.Equal(0, panel.Alpha);
    }

    [Fact]
    public void A_story_is_told_in_one_line()
    {
        // With waits for the longer of the two, so "refill" comes at frame six. A function that
        // returns a tween holds the chain until that tween ends, here at frame nine.
        panel.FadeTo(0, 0.1f).With(panel.MoveYTo(-40, 0.2f))
            .Then(Say("refill"))
            .Then(() => panel.FadeTo(1, 0.1f))
            .Then(Say("done"));
        run.Frames(5);
        Assert.Empty(story);
        run.Frames(1);
        Assert.Equal(["refill"], story);
        run.Frames(2);
        Assert.InRange(panel.Alpha, 0.1f, 0.99f);
        run.Frames(1);
        Assert.Equal(["refill", "done"], story);
    }

    [Fact]
    public void Time_that_one_step_leaves_over_goes_to_the_next()
    {
        Run.Clock.Scale = 20;
        panel.MoveXTo(10, 0.25f).Then(() => panel.MoveXTo(20, 0.25f)).Then(() => panel.MoveXTo(30, 0.5f).Ease(Curve.Linear));
        // The step is worth 20 / 26.6666 = 0.75 s: two moves use 0.25 s each, and the last 0.25 s
        // carry the third halfway from 20 to 30.
        run.Step(1 / 26.6666);
        Assert.Equal(25, panel.Place.OffsetX, 2);
    }

    [Fact]
    public void A_time_of_nothing_is_over_at_once()
    {
        panel.ScaleTo(2, 0).Then(Say("first")).Then(() => panel.ScaleTo(3, 0)).Then(Say("second"));
        Assert.Equal(3, panel.Place.Zoom);
        Assert.Equal(["first", "second"], story);
        panel.ScaleTo(4, 0, delay: 0.1f);
        Assert.Equal(3, panel.Place.Zoom);
        run.Frames(3);
        Assert.Equal(4, panel.Place.Zoom);
    }

    [Fact]
    public void Stopping_leaves_things_as_they_are_or_brings_all_to_the_end()
    {
        var moving = panel.MoveXTo(100, 1).Then(Say("never"));
        run.Frames(3);
        moving.Stop();
        var left = panel.Place.OffsetX;
        run.Frames(30);
        Assert.Equal(left, panel.Place.OffsetX);
        Assert.Empty(story);

        // Completing passes over the delay of 5 s, runs the callbacks and also finishes the turn
        // that one of them starts.
        panel.MoveXTo(100, 1, delay: 5).With(panel.FadeTo(0, 1)).Then(Say("then")).Then(() => panel.TurnTo(90, 1)).Then(Say("turned"));
        panel.Object.ScaleTo(2, 1);
        panel.StopTweens(complete: true);
        Assert.Equal((100, 0, 90, 2), (panel.Place.OffsetX, panel.Alpha, panel.Place.Angle, panel.Place.Zoom));
        Assert.Equal(["then", "turned"], story);
    }

    [Fact]
    public void Real_time_runs_while_the_game_is_paused()
    {
        Run.Clock.Scale = 0;
        // The second fade is not marked itself; it takes over real time from the chain that starts
        // it.
        panel.FadeTo(0, 0.1f).InRealTime().Then(() => panel.FadeTo(0.5f, 0.1f));
        panel.MoveXTo(100, 0.1f);
        run.Frames(6);
        Assert.Equal((0.5f, 0), (panel.Alpha, panel.Place.OffsetX));
    }

    private sealed class Follower : Component
    {
        public Placement Leader = null!;
        protected override void LateUpdated() => Place.Offset = Leader.Offset;
    }

    [Fact]
    public void The_late_pass_has_the_last_word()
    {
        var follower = new SceneObject().Add<Follower>();
        follower.Leader = panel.Place;
        // The leader stands at 0, so LateUpdated would wipe out what a tween wrote before it; the
        // late pass writes after it.
        follower.MoveXTo(30, 0.1f).InLatePass();
        run.Frames(3);
        Assert.Equal(30, follower.Place.OffsetX);
    }

    [Fact]
    public void Everything_ends_silently_with_its_object_but_not_with_its_hiding()
    {
        var counted = 0f;
        panel.Tween(0, 100, 0.1f, value => counted = value).Then(Say("counted"));
        panel.Object.Active = false;
        run.Frames(3);
        Assert.Equal(100, counted);

        var cancelled = false;
        _ = Wait();
        // Starting writes the first value at once, which turns counted from 100 to 0; after
        // Destroy nothing more is written.
        panel.Tween(0, 100, 0.1f, value => counted = value).Then(Say("never"));
        panel.Object.Destroy();
        run.Frames(5);
        Assert.Equal(0, counted);
        Assert.Equal(["counted"], story);
        Assert.True(cancelled);

        async Task Wait()
        {
            try
            {
                await panel.MoveXTo(10, 0.1f);
            }
            catch (OperationCanceledException)
            {
                cancelled = true;
            }
        }
    }

    [Fact]
    public void A_round_without_end_neither_grows_nor_hangs()
    {
        var rounds = 0;
        Tween Beat() => panel.ScaleTo(1.1f, 0.1f).Then(() => panel.ScaleTo(1, 0.1f)).Then(() => rounds++).Then(Beat);
        var beating = Beat();
        run.Frames(6 * 1000);
        // A round takes six frames, so 6000 frames give about 1000 rounds.
        Assert.InRange(rounds, 990, 1000);
        Run.Log.Printer = line => story.Add(line.Text);
        // Completing a chain that keeps starting itself anew would not finish, so it is given up
        // with one logged line.
        beating.Stop(complete: true);
        Assert.Contains("for ever", story.Single());
        Assert.True(beating.Ended);
    }
}
