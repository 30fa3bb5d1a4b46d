/*
 * Small components record or check their hooks while objects are made, switched, reordered and
 * destroyed, which pins down the order and the moment of the calls. Diary notes a word for each
 * hook, and Take hands over the words since it was last called. The other components look at a
 * neighbour from within a hook, or throw. Some hooks run inside the call that causes them and
 * others wait for run.Frames, so results are read both before and after a frame.
 */
using Xunit;

namespace Engine.Tests.Objects;

public sealed class LifecycleTests : IDisposable
{
    private readonly Run run = new();

    public void Dispose() => run.Dispose();

    private sealed class Diary : Component
    {
        public readonly List<string> Lines = [];

        protected override void Created() => Lines.Add("created");
        protected override void Activated() => Lines.Add("activated");
        protected override void Started() => Lines.Add("started");
        protected override void Updated() => Lines.Add("updated");
        protected override void LateUpdated() => Lines.Add("late");
        protected override void Deactivated() => Lines.Add("deactivated");
        protected override void Destroyed() => Lines.Add("destroyed");

        public string Take()
        {
            var text = string.Join(' ', Lines);
            Lines.Clear();
            return text;
        }
    }

    [Fact]
    public void Hooks_run_in_their_order()
    {
        var diary = new SceneObject().Add<Diary>();
        // Adding runs two hooks at once. Started waits for the first frame and does not come again
        // after the object is switched off and on.
        Assert.Equal("created activated", diary.Take());
        run.Frames(1);
        Assert.Equal("started updated late", diary.Take());
        diary.Object.Active = false;
        run.Frames(1);
        Assert.Equal("deactivated", diary.Take());
        diary.Object.Active = true;
        run.Frames(1);
        Assert.Equal("activated updated late", diary.Take());
        diary.Object.Destroy();
        // Destroy makes the component absent at once, while its last hooks wait for the next
        // frame.
        Assert.False(diary.Exists());
        Assert.Equal("", diary.Take());
        run.Frames(1);
        Assert.Equal("deactivated destroyed", diary.Take());
    }

    [Fact]
    public void An_object_made_inactive_is_created_when_it_is_first_switched_on()
    {
        var parent = new SceneObject { Active = false };
        var child = new SceneObject { Parent = parent };
        var diary = child.Add<Diary>();
        run.Frames(1);
        Assert.Equal("", diary.Take());
        parent.Active = true;
        // No hook ran while the parent was off; switching it on creates the child's component
        // within the call.
        Assert.Equal("created activated", diary.Take());
        // Off again before the next frame: it never started.
        parent.Active = false;
        run.Frames(1);
        Assert.Equal("deactivated", diary.Take());
    }

    private sealed class Finder : Component
    {
        public bool FoundCreated;
        protected override void Activated() => FoundCreated = Object.Parent!.GetBelow<Diary>()!.Lines.Contains("created");
    }

    [Fact]
    public void All_below_an_object_is_created_before_any_of_it_is_activated()
    {
        var parent = new SceneObject { Active = false };
        // The finder comes before the diary, so creating and activating object by object would let
        // it look too soon.
        var finder = new SceneObject { Parent = parent }.Add<Finder>();
        new SceneObject { Parent = parent }.Add<Diary>();
        parent.Active = true;
        Assert.True(finder.FoundCreated);
    }

    private sealed class Thrower : Component
    {
        protected override void Created() => throw new InvalidOperationException("on purpose");
        protected override void Updated() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void A_hook_that_throws_is_logged_and_stops_nobody_else()
    {
        var logged = 0;
        // Created throws on adding and Updated in the frame, which makes 2. A Created that failed
        // does not keep the component from being updated.
        Run.Log.Printer = line => logged += line.Text.Contains("on purpose") ? 1 : 0;
        new SceneObject().Add<Thrower>();
        var diary = new SceneObject().Add<Diary>();
        run.Frames(1);
        Assert.Equal(2, logged);
        Assert.Contains("updated", diary.Take());
    }

    [Fact]
    public void Children_can_be_destroyed_while_they_are_walked()
    {
        var parent = new SceneObject();
        for (var i = 0; i < 5; i++)
            new SceneObject($"{i}") { Parent = parent };
        // DestroyNow shortens the list during the walk, which must neither throw nor skip a child.
        foreach (var child in parent.Children)
            child.DestroyNow();
        Assert.Equal(0, parent.Children.Count);
        Assert.Empty(parent.ChildList);
    }

    [Fact]
    public void What_is_destroyed_has_no_place_among_its_siblings()
    {
        var parent = new SceneObject();
        var children = Enumerable.Range(0, 4).Select(i => new SceneObject($"{i}") { Parent = parent }).ToArray();
        children[1].Destroy();
        // The destroyed child is not counted although no frame has passed: 0, 2 and 3 remain, so
        // child 3 stands at index 2.
        Assert.Equal(2, children[3].SiblingIndex);
        children[3].SiblingIndex = 1;
        Assert.Same(children[3], parent.Children[1]);
        Assert.Equal(1, children[3].SiblingIndex);
    }

    private sealed class Witness : Component
    {
        public Witness? Other;
        /// <summary>
        /// Null until the hook has run, so a missed call differs from an absent neighbour.
        /// </summary>
        public bool? SawOther;
        protected override void Destroyed() => SawOther = Other.Exists();
    }

    [Fact]
    public void All_of_a_closed_scene_is_absent_before_any_of_it_hears_so()
    {
        var scene = Run.Scenes.Open("Scene", new Template { Root = new SceneObject("Root", null) }, alone: true);
        // Objects made now land in the scene just opened, so closing it destroys both.
        var (first, second) = (new SceneObject().Add<Witness>(), new SceneObject().Add<Witness>());
        (first.Other, second.Other) = (second, first);
        Run.Scenes.Close(scene);
        Assert.Equal((false, false), (first.SawOther, second.SawOther));
    }

    [Fact]
    public void What_belongs_to_a_component_ends_with_it()
    {
        var owner = new SceneObject().Add<Diary>();
        var seen = new List<int>();
        var value = 1;
        // Watch reports the present value at once, which is why 1 is seen before value becomes 2.
        owner.Watch(() => value, seen.Add);
        var late = false;
        owner.After(0.1f, () => late = true);
        var cancelled = false;
        _ = Wait();
        value = 2;
        run.Frames(1);
        // Only one frame has passed, well before the call at 0.1 s and the end of the 1 s wait;
        // the change to 3 comes too late to be seen.
        owner.Object.Destroy();
        run.Frames(1);
        value = 3;
        run.Frames(10);
        Assert.Equal([1, 2], seen);
        Assert.False(late);
        Assert.True(cancelled);

        async Task Wait()
        {
            try
            {
                await owner.Seconds(1);
            }
            catch (OperationCanceledException)
            {
                cancelled = true;
            }
        }
    }
}
