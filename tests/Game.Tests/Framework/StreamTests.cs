/*
 * Checks when timed streams, awaited streams and delayed actions speak and when they end. Hear
 * writes values and endings into heard, and Run.Frames moves time on by a thirtieth of a second a
 * frame, so the entries also show the order within a frame. The timed streams belong to a
 * component, mostly owner, and fall silent once its object is destroyed.
 */
using BRIO;
using Engine;
using R3;
using Xunit;

namespace Game.Tests.Framework;

public sealed class StreamTests : FrameworkTest
{
    private readonly List<string> heard = [];
    private readonly Image owner;

    public StreamTests() => owner = new SceneObject("Owner").Add<Image>();

    private void Hear<T>(Observable<T> stream) =>
        stream.Subscribe(value => heard.Add($"{value:0.##}"), end => heard.Add(end.IsSuccess ? "end" : "failure"));

    [Fact]
    public void Progress_stops_short_of_its_end_and_then_completes()
    {
        // 0.2 seconds are six frames: five give 1/6 to 5/6, which Hear rounds to two decimals, and
        // the sixth completes without a value of 1.
        Hear(owner.CountupAsObservable(0.2f));
        Run.Frames(10);
        Assert.Equal(["0.17", "0.33", "0.5", "0.67", "0.83", "end"], heard);
        heard.Clear();
        Hear(owner.CountupFrameAsObservable(3));
        Hear(owner.NumberCountAsObservable(10, 20, 0.1f));
        // Both take three frames and speak in the order of their subscription; 10 to 20 passes
        // 13.33 and 16.67.
        Run.Frames(4);
        Assert.Equal(["0.33", "13.33", "0.67", "16.67", "end", "end"], heard);
    }

    [Fact]
    public void Nothing_to_count_completes_at_once()
    {
        var gone = new SceneObject().Add<Image>();
        gone.Object.Destroy();
        Hear(owner.CountupAsObservable(0));
        Hear(owner.LateCountupAsObservable(-1));
        Hear(owner.CountupFrameAsObservable(0));
        Hear(gone.CountupAsObservable(1));
        Hear(gone.NumberCountAsObservable(0, 1, 1));
        Assert.Equal(["end", "end", "end", "end", "end"], heard);
        heard.Clear();
        // These two need a frame before they end, while those above end during Subscribe.
        Hear(owner.NumberCountAsObservable(0, 1, 0));
        Hear(owner.CountupFrameAsObservable(1));
        Assert.Empty(heard);
        Run.Frames(1);
        Assert.Equal(["end", "end"], heard);
    }

    [Fact]
    public void Real_time_runs_on_in_a_paused_game()
    {
        Run.Clock.Scale = 0;
        Hear(owner.CountupAsObservable(0.1f));
        Hear(owner.CountupAsObservable(0.1f, isRealtime: true));
        Run.Frames(5);
        // The scaled stream says 0 in each of the five frames and does not end; the other needs
        // three frames as usual.
        Assert.Equal(["0", "0.33", "0", "0.67", "0", "end", "0", "0"], heard);
    }

    [Fact]
    public void What_belongs_to_a_destroyed_object_falls_silent()
    {
        Hear(owner.CountupAsObservable(1));
        Hear(owner.DelayFrame(3));
        // 0.05 seconds are over in the second frame, which gives "0" and "end". DelayFrame is
        // still waiting when owner goes, and is not heard of, not even with an end.
        Hear(owner.DelayTime(0.05f));
        Run.Frames(2);
        Assert.Equal(["0.03", "0.07", "0", "end"], heard);
        owner.Object.Destroy();
        Run.Frames(40);
        Assert.Equal(4, heard.Count);
    }

    [Fact]
    public void Code_awaits_the_first_value_of_a_stream()
    {
        var source = new Subject<int>();
        async Task Wait()
        {
            try
            {
                heard.Add($"{await Observable.Return(1)}");
                heard.Add($"{await source}");
                await source;
            }
            catch (Exception e)
            {
                heard.Add(e.GetType().Name);
            }
        }

        // Runs up to the await of source before it returns. The code after an await continues
        // inside OnNext, so source is awaited again before the error comes.
        _ = Wait();
        source.OnNext(2);
        source.OnErrorResume(new ArgumentException());
        _ = Wait();
        // The second Wait has had no value from source yet, so the completion cancels its await.
        source.OnCompleted();
        Assert.Equal(["1", "2", "ArgumentException", "1", "TaskCanceledException"], heard);
    }

    [Fact]
    public void Delayed_actions_wait_for_ends_of_frames()
    {
        Run.Current.Late.Register(new Probe(() => heard.Add("late")));
        Run.Current.EndOfFrame.Register(new Probe(() => heard.Add("end")));
        for (var frames = 0; frames < 3; frames++)
            Routine.Start(owner, owner.DelayActionF(frames, heard.Add, $"after {frames}"));
        Routine.Start(owner, owner.DelayAction(0.05f, (a, b) => heard.Add(a + b), "se", "cond"));
        Run.Frames(2);
        // A delay in frames is over after the end-of-frame work, a delay in seconds before the
        // late work: 0.05 seconds end in the second frame, ahead of its "late".
        Assert.Equal(["after 0", "late", "end", "after 1", "second", "late", "end", "after 2"], heard);
    }

    private sealed class Probe(Action action) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame)
        {
            // The answer true keeps the probe registered, so it speaks again in the next frame.
            action();
            return true;
        }
    }
}
