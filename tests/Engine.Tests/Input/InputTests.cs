/*
 * Feeds raw pointer and key events into Run.Input and reads what frames and fixed steps make of
 * them. Events wait until a frame takes them in, so the tests queue some, run frames and compare.
 * Diver stands for a component that polls the pointer in its fixed step, which may come several
 * times in a frame or not at all.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests.Input;

public sealed class InputTests : IDisposable
{
    private readonly Run run = new();

    public void Dispose() => run.Dispose();

    private static string Touches => string.Join(", ", Run.Input.Touches.Select(touch => $"{touch.Id} {touch.Phase} {touch.Position.X}"));

    [Fact]
    public void What_comes_faster_than_frames_is_spread_over_them_and_keeps_its_places()
    {
        var (a, b) = (new Vector2(1), new Vector2(2));
        Run.Input.Down(a);
        Run.Input.Move(b);
        Run.Input.Up(b);
        Run.Input.Move(a);
        Run.Input.Down(a);
        Run.Input.Down(b, 3);
        // Down, up and down again of finger 0 need a frame each, while finger 3 can begin in the
        // same frame as another. The first contact is told at 1, although a move to 2 was already
        // waiting.
        string[] expected = ["0 Began 1", "0 Ended 2", "0 Began 1, 3 Began 2", "0 Stationary 1, 3 Stationary 2"];
        foreach (var frame in expected)
        {
            run.Frames(1);
            Assert.Equal(frame, Touches);
        }
    }

    [Fact]
    public void The_primary_pointer_is_the_first_finger_down()
    {
        Run.Input.Move(new Vector2(5));
        run.Frames(1);
        Assert.Equal(new PrimaryPointer(false, false, false, new Vector2(5)), Run.Input.Pointer);
        Run.Input.Down(new Vector2(1), 4);
        Run.Input.Down(new Vector2(2), 9);
        run.Frames(1);
        Assert.Equal(new PrimaryPointer(true, true, false, new Vector2(1)), Run.Input.Pointer);
        Run.Input.Up(new Vector2(1), 4);
        run.Frames(1);
        // Finger 9 is still down, but it doesn't take over: the pointer goes up with finger 4 and
        // stays up in the next frame.
        Assert.Equal(new PrimaryPointer(false, false, true, new Vector2(1)), Run.Input.Pointer);
        run.Frames(1);
        Assert.False(Run.Input.Pointer.IsDown);
    }

    private sealed class Diver : Component
    {
        public List<string> Seen { get; } = [];

        protected override void FixedStep()
        {
            var pointer = Run.Input.Pointer;
            // The press is asked for first, then the release, so each step writes a single word.
            Seen.Add(pointer.WentDown ? "down" : pointer.WentUp ? "up" : pointer.IsDown ? "held" : "-");
        }
    }

    /// <summary>
    /// At scale 1 the three frames hold five fixed steps, so "held" comes twice. At scale 0.2 seven
    /// frames hold two steps, and a press made in a frame without a step has to be kept until the
    /// next one.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 1, "down held held up -")]
    [InlineData(0.2f, 4, 3, "down up")]
    public void Each_press_and_release_is_seen_by_one_fixed_step(float scale, int held, int after, string expected)
    {
        Run.Clock.Scale = scale;
        var diver = new SceneObject().Add<Diver>();
        Run.Input.Down(default);
        run.Frames(held);
        Run.Input.Up(default);
        run.Frames(after);
        Assert.Equal(expected, string.Join(' ', diver.Seen));
    }

    [Fact]
    public void What_happens_during_a_pause_is_no_steps_business()
    {
        var diver = new SceneObject().Add<Diver>();
        Run.Clock.Scale = 0;
        Run.Input.Down(default);
        Run.Input.Up(default);
        run.Frames(3);
        Run.Clock.Scale = 1;
        run.Frames(3);
        // A press and release that began and ended while no step ran must not reach the steps
        // after the pause.
        Assert.DoesNotContain("up", diver.Seen);
    }

    [Fact]
    public void The_back_key_belongs_to_a_text_that_is_being_composed()
    {
        Run.Input.Press(Key.Back);
        run.Frames(1);
        Assert.True(Run.Input.WentDown(Key.Back));
        Run.Input.Compose("かな", 2);
        Run.Input.Press(Key.Back);
        run.Frames(1);
        // While a text is being composed, the key isn't reported to the game. Type ends the
        // composing, so the press after it counts again.
        Assert.False(Run.Input.WentDown(Key.Back));
        Run.Input.Type("仮名");
        Run.Input.Press(Key.Back);
        run.Frames(1);
        Assert.True(Run.Input.WentDown(Key.Back));
        Run.Input.Press(Key.Back, repeated: true);
        run.Frames(1);
        // A repeat from a key held down is no new press.
        Assert.False(Run.Input.WentDown(Key.Back));
    }
}
