/*
 * Checks the streams that tell when an animator's state is seen, progresses or ends. The
 * constructor builds a door with two short states and leaves it switched off, so each test chooses
 * when it begins to run. Hear writes values and endings into one list, whose order is then
 * compared. The game runs at 30 frames a second, which makes Open 6 frames long and Close 3.
 */
using Engine;
using R3;
using Xunit;

namespace Game.Tests.Framework;

public sealed class AnimatorStreamTests : FrameworkTest
{
    private readonly List<string> heard = [];
    private readonly Animator animator;

    public AnimatorStreamTests()
    {
        Run.Assets.Add("Door", Markup.Read("""
            <animation>
              <state name="Open"><animate alpha="0 0, 0.2 1"/></state>
              <state name="Close"><animate alpha="0 1, 0.1 0"/></state>
            </animation>
            """, "Door"));
        var door = new SceneObject("Door") { Active = false };
        door.Add<Group>();
        animator = door.Add<Animator>();
        animator.Animation = Run.Assets.Find<Animation>("Door");
    }

    /// <summary>
    /// A value is written as the name and the value, with at most two decimals, and the end of the
    /// stream as the name and a dot.
    /// </summary>
    private void Hear<T>(string name, Observable<T> stream) =>
        stream.Subscribe(value => heard.Add($"{name} {value:0.##}"), _ => heard.Add($"{name}."));

    [Fact]
    public void The_end_of_a_state_is_told_once_whether_it_is_played_out_or_left()
    {
        animator.Object.Active = true;
        Hear("open", animator.PlayAsObservable("Open").Select(static state => state.Name));
        Run.Frames(5);
        Assert.Empty(heard);
        Run.Frames(3);
        Assert.Equal(["open Open", "open."], heard);

        heard.Clear();
        // Open is left after 2 of its 6 frames. The stream still gives one value and ends, but the
        // state it passes on is the new one, Close.
        Hear("open", animator.PlayAsObservable("Open").Select(static state => state.Name));
        Run.Frames(2);
        animator.WaitForAction("Close", () => heard.Add("closed"));
        animator.Play("Close");
        Run.Frames(5);
        Assert.Equal(["open Close", "open.", "closed"], heard);
    }

    [Fact]
    public void An_animator_that_is_switched_off_ends_the_wait_without_a_value()
    {
        // The door is still switched off here, so the stream ends at once.
        Hear("hidden", animator.PlayAsObservable("Open"));
        Assert.Equal(["hidden."], heard);
        heard.Clear();
        // Whoever waits for one that has not begun yet is told all the same.
        Hear("first", animator.EndAsObservable("Open").Select(static state => state.Name));
        Hear("seen", animator.WaitAsObservable("Open").Select(static state => state.Name));
        Run.Frames(3);
        animator.Object.Active = true;
        animator.Play("Open");
        Run.Frames(10);
        Assert.Empty(Log);
        // The wait heard the state before the other stream heard its end, although it subscribed
        // later.
        Assert.Equal(["seen Open", "seen.", "first Open", "first."], heard);

        heard.Clear();
        Hear("open", animator.PlayAsObservable("Open"));
        Run.Frames(1);
        // Switched off in the middle of the state, the stream ends without a value, as it does for
        // an animator that never ran.
        animator.Object.Active = false;
        Run.Frames(10);
        Assert.Equal(["open."], heard);
        Assert.Empty(Log);
    }

    [Fact]
    public void Progress_is_told_until_the_state_has_ended()
    {
        animator.Object.Active = true;
        Hear("", animator.PlayProgressAsObservable("Open"));
        animator.DestroyWhenFinished("Open");
        Run.Frames(20);
        // Steps of one sixth for 6 frames. The last value is 5/6: the end is told by the stream
        // ending, not by a 1.
        Assert.Equal([" 0", " 0.17", " 0.33", " 0.5", " 0.67", " 0.83", "."], heard);
        Assert.False(animator.Exists());
    }
}
