/*
 * Replays short scripts of touches on one button and notes the frames at which its streams are
 * heard. Play feeds the steps of each frame to Do and then runs that frame, while Hear and the
 * repeat's action write frame numbers, counted from start, into one list. A stream must be
 * subscribed before Play, or its events are missed. At 30 frames a second, half a second is 15
 * frames.
 */
using System.Numerics;
using Engine;
using R3;
using Xunit;

namespace Game.Tests.Framework;

/// <summary>A button in the middle of the screen, used frame by frame.</summary>
public sealed class ClickTests : FrameworkTest
{
    /// <summary>
    /// The button is 200 wide, so a move of 30 to the side stays on it and one of 300 leaves it.
    /// </summary>
    private static readonly Vector2 Middle = new(667, 375);

    private readonly Button button;
    private readonly List<long> heard = [];
    private readonly long start;

    public ClickTests()
    {
        var item = new SceneObject("Button") { Parent = new SceneObject("Canvas").Add<Canvas>().Object };
        item.Place.Size = new Vector2(200, 100);
        button = item.Add<Button>();
        Run.Frames(1);
        // Input given now is handled in the next frame, so that one counts as frame 0.
        start = Run.Clock.Frame + 1;
    }

    /// <summary>Presses and lets go at these frames, the first of which is 0, and runs on to the last one.</summary>
    private void Play(string script, int until = 80)
    {
        // "5:m30" becomes the step m30 under frame 5. A lookup gives an empty sequence for a frame
        // without steps, and several steps in one frame keep their order.
        var steps = script.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static step => step.Split(':'))
            .ToLookup(static step => int.Parse(step[0]), static step => step[1]);
        for (var frame = 0; frame <= until; frame++)
        {
            foreach (var step in steps[frame])
                Do(step[0], step.Length > 1 ? int.Parse(step[1..]) : 0);
            Run.Frames(1);
        }
    }

    /// <summary>
    /// The distance is measured from Middle, not from the last position, so a plain u lifts the
    /// finger at Middle even after a move. The second finger touches a corner, away from the
    /// button.
    /// </summary>
    private void Do(char what, int by)
    {
        switch (what)
        {
            case 'd': Run.Input.Down(Middle); break;
            case 'm': Run.Input.Move(Middle + new Vector2(by, 0)); break;
            case 'u': Run.Input.Up(Middle + new Vector2(by, 0)); break;
            case 'D': Run.Input.Down(Vector2.One, finger: 1); break;
            case 'U': Run.Input.Up(Vector2.One, finger: 1); break;
            case 'x': button.Interactable = false; break;
        }
    }

    private void Hear<T>(Observable<T> stream) => stream.Subscribe(_ => heard.Add(Run.Clock.Frame - start));

    /// <summary>A tap counts when the finger leaves.</summary>
    [Theory]
    [InlineData("0:d 1:u 10:d 11:u", "1")]
    [InlineData("0:d 1:u 14:d 15:u", "1")]
    [InlineData("0:d 1:u 15:d 16:u", "1 16")]
    [InlineData("0:d 1:u 14:d 15:u 17:d 18:u", "1 18")]
    [InlineData("0:d 1:u 20:d 21:u", "1 21")]
    public void After_a_click_there_is_none_for_half_a_second(string script, string expected)
    {
        // After a click at 1, one at 15 comes 14 frames later and is dropped, while one at 16 is
        // heard. A dropped click does not start the wait anew: with 15 dropped, 18 still counts.
        Hear(button.OnClickAsObservableWithTime(0.5f));
        Play(script);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    /// <summary>
    /// 0.6 seconds are 18 frames, and the press is told once, at 19, while the finger is still
    /// down. A second finger holds up the count without starting it over, so 19 becomes 25. A move
    /// of 29 is forgiven; one of 30 spoils this press but not the next, which begins at 40 and is
    /// told at 59.
    /// </summary>
    [Theory]
    [InlineData("0:d 18:u", "")]
    [InlineData("0:d 19:u", "")]
    [InlineData("0:d 20:u", "19")]
    [InlineData("0:d 70:u", "19")]
    [InlineData("0:d 5:D 10:U 40:u", "25")]
    [InlineData("0:d 5:m29 40:u", "19")]
    [InlineData("0:d 5:m30 60:u", "")]
    [InlineData("0:d 5:m30 30:u 40:d 70:u", "59")]
    public void A_long_press_is_held_in_one_place_by_one_finger(string script, string expected)
    {
        Hear(button.OnLongPressAsObservable(0.6f));
        Play(script);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    /// <summary>
    /// A shift of 29 or a release at 29 passes, and 31 is too much for either. A second click 20
    /// frames after the first is dropped, and one 35 frames after is heard.
    /// </summary>
    [Theory]
    [InlineData("0:d 5:u", "5")]
    [InlineData("0:d 3:m29 5:u29", "5")]
    [InlineData("0:d 3:m31 5:u31", "")]
    [InlineData("0:d 29:u", "29")]
    [InlineData("0:d 31:u", "")]
    [InlineData("0:d 5:u 20:d 25:u", "5")]
    [InlineData("0:d 5:u 35:d 40:u", "5 40")]
    [InlineData("0:x 1:d 5:u", "")]
    public void A_click_without_a_drag_is_short_and_stays_in_place(string script, string expected)
    {
        Hear(button.OnNoDragClickAsObservable(30, 30, true, 1));
        Play(script);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    /// <summary>
    /// The action runs at the press, then after 20 + 4 frames and every 4 from there: 0, 24, 28,
    /// 32. A new press starts the same pattern again, so one at 20 gives 20, 44 and 48.
    /// </summary>
    [Theory]
    [InlineData("0:d 10:u", "0")]
    [InlineData("0:d 33:u", "0 24 28 32")]
    [InlineData("0:d 26:m300 50:u", "0 24")]
    [InlineData("0:d 26:x 50:u", "0 24")]
    [InlineData("0:d 10:u 20:d 50:u", "0 20 44 48")]
    public void A_held_button_repeats_until_it_is_let_go_or_left(string script, string expected)
    {
        button.SetRepeat(() => heard.Add(Run.Clock.Frame - start), 4, 20);
        Play(script);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void Presses_count_in_a_paused_game_too()
    {
        // With the scale at 0 the game's time stands still, but the wait must run out all the
        // same: the press at 10 falls within its 15 frames, the one at 20 does not.
        Run.Clock.Scale = 0;
        Hear(button.OnPressAsObservableWithTime(0.5f));
        Play("0:d 2:u 10:d 12:u 20:d 22:u");
        Assert.Equal([0, 20], heard);
    }

    [Fact]
    public void A_filter_is_made_when_it_is_first_needed()
    {
        Image? Filter() => button.Object.GetAllBelow<Image>(inactiveToo: true).Find(image => image.Object.Name == "Filter");
        // Switching off a filter that was never there must not make one. Once made, it is hidden
        // and used again.
        button.SetFilter(false, 0.5f);
        Assert.False(Filter().Exists());
        button.SetFilter(true, 0.5f);
        button.SetFilter(false, 0.5f);
        Assert.False(Filter()!.IsActive);
        button.SetFilter(true, 0.8f);
        var filter = Filter()!;
        // The 0.8 is not taken over: the filter keeps the 0.5 it was made with. It is as large as
        // the button.
        Assert.Equal((true, new Color(0, 0, 0, 0.5f), new Vector2(200, 100)), (filter.IsActive, filter.Color, filter.Place.Size));
        Hear(button.Clicks);
        // The filter lies over the button but must let the click through to it.
        Play("0:d 2:u", until: 3);
        Assert.Single(heard);
    }
}
