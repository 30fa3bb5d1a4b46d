/*
 * Makes callbacks throw from many kinds of place the engine calls into, and reads what the log's
 * printer collected. The main theory picks an entry of Callbacks by name, puts it between two
 * watchers of the frame count, and expects both to be called as if nothing had happened. The other
 * tests cover an errand that runs out of time, a wait whose owner is destroyed, and a scene that
 * three callers load in vain.
 */
using System.Collections;
using R3;
using Xunit;

namespace Engine.Tests.Frames;

/// <summary>A callback that throws is logged with its place; the frames go on, and so does everybody else in them.</summary>
public sealed class FaultTests : IDisposable
{
    /// <summary>
    /// Initialisers run from top to bottom, so the run exists before the scene object is made.
    /// </summary>
    private readonly Run run = new();
    private readonly List<LogLine> log = [];
    private readonly Group owner = new SceneObject().Add<Group>();

    public FaultTests() => Run.Log.Printer = log.Add;

    public void Dispose() => run.Dispose();

    private static void Fail() => throw new InvalidOperationException("a fault");

    /// <summary>
    /// Where a callback is also called with 0, as in the watches and the tween, a guard lets that
    /// call pass, so that the fault comes out of the running frames and not out of the set-up.
    /// </summary>
    private static readonly Dictionary<string, Action<Group>> Callbacks = new()
    {
        ["a watched value"] = static owner => Watches.Watch(static () => Run.Clock.Frame > 0 ? throw new InvalidOperationException("a fault") : 0).Subscribe(),
        ["who watches"] = static owner => owner.Watch(static () => Run.Clock.Frame, static frame => { if (frame > 0) Fail(); }),
        ["a stream"] = static owner => Observable.EveryUpdate().Take(1).Subscribe(static _ => Fail()),
        ["a timer"] = static owner => Observable.Timer(TimeSpan.FromSeconds(0.05)).Subscribe(static _ => Fail()),
        ["a wait"] = static owner => owner.After(0.05f, Fail),
        ["a condition"] = static owner => owner.Once(static () => throw new InvalidOperationException("a fault"), static () => { }),
        ["a routine"] = static owner => Routine.Start(owner, Steps()),
        ["a tween"] = static owner => owner.Tween(0, 1, 0.1f, static value => { if (value > 0) Fail(); }),
        ["what follows a tween"] = static owner => owner.FadeTo(0, 0.05f).Then(Fail),
        ["a posted call"] = static owner => Run.Current.Post(Fail),
        ["an answer"] = static owner => Run.Errands.Send("work", static () => 1, static _ => Fail(), static _ => { }),
        ["a failure's answer"] = static owner => Run.Errands.Send<int>("work", static () => throw new IOException(), static _ => { }, static _ => Fail()),
        ["a method that waits"] = static owner => Wait(owner),
        ["the system's notifications"] = static owner =>
        {
            Run.Platform.Notifications.Show = static (_, _) => Fail();
            Run.Platform.Notifications.Set(1, "title", "text", -5);
        },
        ["a layout"] = static owner => owner.GetOrAdd<Untidy>(),
        ["what ends with its owner"] = static owner =>
        {
            // A second owner is destroyed here, because the end of the shared one would also end
            // the two watchers that the test counts.
            var other = new SceneObject().Add<Group>();
            Disposable.Create(Fail).AddTo(other);
            other.Object.Destroy();
        },
        ["who hears of its owner's end"] = static owner =>
        {
            var other = new SceneObject().Add<Group>();
            other.Life.Register(Fail);
            other.Object.Destroy();
        },
        ["a phase of the frame"] = static owner => Run.Current.Late.Register(new Faulty()),
        ["the log's listener"] = static owner =>
        {
            Run.Log.Lines.Subscribe(static _ => Fail());
            Run.Log.Info("heard");
        },
    };

    private static IEnumerator Steps()
    {
        yield return null;
        Fail();
    }

    /// <summary>
    /// An async void method hands its caller no task, so what it throws after the await goes to the
    /// synchronization context that was current when it began.
    /// </summary>
    private static async void Wait(Group owner)
    {
        await owner.Frames();
        Fail();
    }

    private sealed class Untidy : Arranger
    {
        protected override void OnArrange() => Fail();
    }

    private sealed class Faulty : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame) => throw new InvalidOperationException("a fault");
    }

    /// <summary>
    /// The rows carry names instead of delegates; the test looks the action up again by its name.
    /// </summary>
    public static TheoryData<string> Names => [.. Callbacks.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Whoever_throws_is_logged_with_the_place_and_stops_nobody_else(string who)
    {
        var (before, after) = (0, 0);
        owner.Watch(static () => Run.Clock.Frame, _ => before++);
        Callbacks[who](owner);
        owner.Watch(static () => Run.Clock.Frame, _ => after++);
        run.Frames(5);
        // One call with frame 0 and one for each of the five frames make 6.
        Assert.Equal((6, 6), (before, after));
        // Searched by kind, since an entry may log something else as well, as the log's listener
        // does with its "heard".
        var line = log.Find(static line => line.Kind == LogKind.Exception);
        Assert.Equal("InvalidOperationException: a fault", line.Text);
        Assert.Contains(nameof(FaultTests), line.Trace);
    }

    [Fact]
    public void What_does_not_come_in_time_has_failed_and_the_run_goes_on()
    {
        using var busy = new ManualResetEventSlim();
        Exception? error = null;
        Run.Errands.Patience = TimeSpan.FromMilliseconds(20);
        Run.Errands.Send("read a film", () => busy.Wait(10_000), static _ => Fail(), e => error = e);
        run.Frames(3);
        // Lets the blocked work finish after its 20 ms of patience. Its answer would be Fail, so
        // the empty log shows that a late result is dropped.
        busy.Set();
        run.Frames(3);
        Assert.IsType<TimeoutException>(error);
        Assert.Empty(log);
    }

    [Fact]
    public void To_wait_for_what_was_given_up_is_no_fault()
    {
        Wait(owner);
        owner.Object.Destroy();
        run.Frames(3);
        // Had the method gone on after the end of its owner, Fail would have left an exception
        // here.
        Assert.Empty(log);
    }

    [Fact]
    public void All_who_wait_for_a_bundle_hear_of_its_end_even_if_one_of_them_throws()
    {
        var heard = 0;
        for (var i = 0; i < 3; i++)
            Run.Scenes.Load("Missing", alone: false, static _ => { }, _ =>
            {
                // Counted before it throws, so that a handler that fails is still among the three.
                heard++;
                Fail();
            });
        run.Frames(2);
        Assert.Equal(3, heard);
    }
}
