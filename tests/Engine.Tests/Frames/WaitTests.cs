/*
 * Checks how long waits and frame streams live when they hang on a component: they end when it is
 * destroyed, pause while it is hidden, and let go of what they captured once they are over. What
 * the callbacks add to the shared list, and in which order, is the evidence.
 */
using R3;
using Xunit;

namespace Engine.Tests.Frames;

public sealed class WaitTests : IDisposable
{
    private readonly Run run = new();
    private readonly List<string> heard = [];

    public WaitTests() => Run.Log.Printer = static _ => { };

    public void Dispose() => run.Dispose();

    [Fact]
    public void What_waits_ends_with_its_owner_at_once()
    {
        var owner = new SceneObject().Add<Group>();
        owner.AfterFrames(1, () => heard.Add("wait"));
        owner.EachUpdate().Subscribe(_ => heard.Add("update"));
        owner.Object.Destroy();
        run.Frames(2);
        Assert.Empty(heard);
    }

    [Fact]
    public void What_is_over_holds_nothing_in_memory_while_its_owner_lives_on()
    {
        var owner = new SceneObject().Add<Group>();
        var (awaited, _) = Wait(1);
        var (disposed, wait) = Wait(2);
        wait.Dispose();
        run.Frames(3);
        GC.Collect();
        // The wait of one frame has run; the one of two frames was disposed of before any frame
        // and added nothing.
        Assert.Equal(["wait"], heard);
        Assert.False(awaited.IsAlive || disposed.IsAlive);
        // Keeps the owner reachable until here. Were it collected too, the dead references would
        // prove nothing about a living one.
        GC.KeepAlive(owner);

        (WeakReference Screen, IDisposable Wait) Wait(int frames)
        {
            // Made inside a function of its own, so that no local variable of the test still holds
            // the list when the collector runs.
            var screen = new List<string> { "wait" };
            return (new WeakReference(screen), owner.AfterFrames(frames, () => heard.AddRange(screen)));
        }
    }

    [Fact]
    public void The_end_of_a_state_can_be_followed_by_another_wait()
    {
        new SceneObject().Add<Animator>().EndOf("None").SelectMany(static _ => Observable.TimerFrame(2)).Subscribe(_ => heard.Add("then"));
        run.Frames(3);
        Assert.Equal(["then"], heard);
    }

    [Fact]
    public void The_frames_of_a_component_pause_while_it_is_hidden()
    {
        var owner = new SceneObject().Add<Group>();
        owner.EachUpdate().Subscribe(_ => heard.Add($"{Run.Clock.Frame}"));
        owner.EachLateUpdate().Take(1).Subscribe(_ => heard.Add("late"));
        run.Frames(2);
        owner.Object.Active = false;
        run.Frames(2);
        owner.Object.Active = true;
        run.Frames(1);
        // Frames 3 and 4 pass while the object is hidden and are not made up for. The late update
        // of frame 1 comes after its update, and Take(1) ends it there.
        Assert.Equal(["1", "late", "2", "5"], heard);
    }
}
