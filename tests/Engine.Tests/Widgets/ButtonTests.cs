/*
 * Checks buttons as a player meets them: taps, presses, looks under finger and mouse, and being
 * disabled. Each test shows markup, finds the button by name, acts through `Hand` or directly
 * through `Run.Input`, and steps frames before it checks, since looks change over several frames.
 * Clicks are counted by subscribing to the button's streams.
 */
using System.Numerics;
using R3;
using Xunit;

namespace Engine.Tests.Widgets;

public sealed class ButtonTests : WidgetTest
{
    /// <summary>
    /// Markup reaches this component through the full type name given to `Show`. `click='Choose 3'`
    /// calls the private method and turns the 3 into its `int` argument.
    /// </summary>
    public sealed class Menu : Component
    {
        public List<int> Chosen { get; } = [];
        private void Choose(int number) => Chosen.Add(number);
    }

    private int clicks;

    private Button ShowButton()
    {
        Show("<button name='ok' style='plain' text='OK' size='100 60'/>");
        var button = Find<Button>("ok");
        button.Clicks.Subscribe(_ => clicks++);
        return button;
    }

    [Fact]
    public void A_tap_reaches_streams_and_the_method_that_markup_names()
    {
        var root = Show("<button name='ok' style='plain' text='OK' size='100 60' click='Choose 3'/>", typeof(Menu).FullName!);
        Find<Button>("ok").Clicks.Subscribe(_ => clicks++);
        // The first tap finds the button by its name and the second by its label, so both ways
        // lead to a click.
        Hand.Tap("ok");
        Hand.Tap("OK");
        Assert.Empty(Log);
        Assert.Equal((2, "3 3"), (clicks, string.Join(' ', root.Get<Menu>()!.Chosen)));
    }

    [Fact]
    public void One_that_cannot_be_used_swallows_the_tap()
    {
        // The point tapped below, the middle of the screen, lies on the small button and on the
        // large one behind it, so a tap that was let through would count in `rows`.
        Show("<button name='row' size='300'><group name='group'><button name='ok' size='100 60'/></group></button>");
        var rows = 0;
        Find<Button>("row").Clicks.Subscribe(_ => rows++);
        var button = Find<Button>("ok");
        button.Clicks.Subscribe(_ => clicks++);
        var presses = 0;
        button.Presses.Subscribe(_ => presses++);

        void Tap()
        {
            Run.Input.Down(new Vector2(667, 375));
            Run.Input.Up(new Vector2(667, 375));
            Frames(2);
        }

        button.Interactable = false;
        Tap();
        button.Interactable = true;
        Find<Group>("group").Interactable = false;
        Tap();
        Assert.Equal((0, 0, 0), (clicks, presses, rows));
        Find<Group>("group").Interactable = true;
        Tap();
        Assert.Equal((1, 1, 0), (clicks, presses, rows));
        // Here the tap does go through to the row: a button that is switched off no longer takes
        // it, unlike one that merely cannot be used.
        button.Enabled = false;
        Tap();
        Assert.Equal((1, 1), (clicks, rows));
    }

    [Fact]
    public void The_edge_still_counts_when_the_button_gives_way_under_the_finger()
    {
        var button = ShowButton();
        // Half a pixel inside the corner of 100 × 60. Pressed, the button shrinks to 0.96, so its
        // half width becomes 48 and the finger at 49.5 is outside what is drawn. It must neither
        // count as leaving nor lose the click.
        var edge = new Vector2(667 + 49.5f, 375 + 29.5f);
        var left = 0;
        button.Leaves.Subscribe(_ => left++);
        Run.Input.Down(edge);
        Frames(20);
        Assert.True(button.Place.WorldScale.X < 0.97f);
        Assert.Equal(0, left);
        Run.Input.Up(edge);
        Frames(20);
        Assert.Equal((1, 1f), (clicks, button.Place.WorldScale.X));
    }

    [Fact]
    public void Its_looks_move_on_while_the_game_is_paused_and_are_not_copied()
    {
        Run.Clock.Scale = 0;
        var button = ShowButton();
        Run.Input.Down(new Vector2(667, 375));
        Frames(20);
        Assert.Equal(0.96f, button.Place.WorldScale.X, 3);
        // The copy is made while the original is pressed at 0.96, and must start at its full size.
        Assert.Equal(1, button.Copy(button.Object.Parent).Place.WorldScale.X);
        button.Interactable = false;
        Frames(20);
        Assert.Equal(button.DisabledTint, button.Label!.Tint);
        button.Interactable = true;
        // Switching the object off puts size and tint back at once; a single frame would be too
        // short for the usual fade.
        button.Object.Active = false;
        Frames(1);
        Assert.Equal((1f, Color.White), (button.Place.Squeeze, button.Label.Tint));
    }

    [Fact]
    public void A_mouse_that_rests_on_it_lifts_it_a_little()
    {
        var button = ShowButton();
        Run.Input.Move(new Vector2(667, 375));
        Frames(20);
        Assert.Equal(1.02f, button.Place.Squeeze);
        // At width 100 the lift of 1.02 adds 2. At 1000 it would add 20, but the gain stops at 4,
        // hence 1004. The mouse leaves and returns so that the lift is worked out for the new
        // width.
        button.Place.Width = 1000;
        Run.Input.Move(new Vector2(5, 5));
        Frames(20);
        Run.Input.Move(new Vector2(667, 375));
        Frames(20);
        Assert.Equal(1004, button.Place.Width * button.Place.Squeeze, 0.1f);
        Run.Input.Move(new Vector2(5, 5));
        Frames(20);
        Assert.Equal(1, button.Place.Squeeze);
    }

    [Fact]
    public void A_press_is_told_once_within_the_frame_of_the_contact()
    {
        var button = ShowButton();
        var frames = new List<long>();
        button.Presses.Subscribe(_ => frames.Add(Run.Clock.Frame));
        var start = Run.Clock.Frame;
        Hand.Hold(button, frames: 20);
        Hand.Tap(button);
        // Twenty frames of holding add one entry, in the frame after the start; the other entry
        // belongs to the tap.
        Assert.Equal([start + 1, start + 23], frames);
    }

    [Fact]
    public void Idle_buttons_cost_nothing()
    {
        Show(string.Concat(Enumerable.Repeat("<button style='plain' text='OK' size='100 60'/>", 50)));
        Frames(1);
        // All fifty buttons together must leave nothing in the lists of work that is done each
        // frame.
        Assert.Equal(0, Run.Current.Animate.Count + Run.Current.Update.Count + Run.Current.EndOfFrame.Count);
    }
}
